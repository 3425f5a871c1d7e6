#include "game/app/common_vars.h"

#include <gtest/gtest.h>

namespace {

TEST(CommonVars, GroupsDoNotOverlapAndOutliveNothing) {
  CommonVars::Release();
  for (int type = 1; type <= 24; ++type) EXPECT_EQ(CommonVars::GetFloat(CommonVars::Type(type)), 0);
  for (int type = 27; type <= 44; ++type) EXPECT_EQ(CommonVars::GetInt(CommonVars::Type(type)), 0);
  for (int type = 47; type <= 70; ++type) EXPECT_FALSE(CommonVars::GetBool(CommonVars::Type(type)));

  CommonVars::SetFloat(CommonVars::kSlowMotionBlackout, 1);
  CommonVars::ModifyInt(CommonVars::kBattlesSinceLogin, 2);
  CommonVars::SetBool(CommonVars::kMonsterGeneratorOn, true);
  CommonVars::GetIntRef(CommonVars::kBattlesSinceLogin) += 1;
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBattlesSinceLogin), 3);
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBasicScore), 0);
  CommonVars::Release();
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBattlesSinceLogin), 0);
}

}  // namespace
