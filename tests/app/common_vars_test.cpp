/*
 * Checks a store of floats, ints and bools that is shared by the whole process, so the test
 * empties it with Release before its first read and again at the end.
 */
#include "game/app/common_vars.h"

#include <gtest/gtest.h>

namespace {

TEST(CommonVars, GroupsDoNotOverlapAndOutliveNothing) {
  CommonVars::Release();
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kPlayGauge), 0);
  EXPECT_FALSE(CommonVars::GetBool(CommonVars::kBattleRuns));

  CommonVars::SetFloat(CommonVars::kSlowMotionBlackout, 1);
  CommonVars::ModifyInt(CommonVars::kBattlesSinceLogin, 2);
  CommonVars::SetBool(CommonVars::kMonsterGeneratorOn, true);
  CommonVars::GetIntRef(CommonVars::kBattlesSinceLogin) += 1;
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBattlesSinceLogin), 3);
  // A neighbour of the same kind must not move along.
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBasicScore), 0);
  CommonVars::Release();
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBattlesSinceLogin), 0);
}

}  // namespace
