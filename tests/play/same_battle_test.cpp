// The same seed and the same touches give the same battle, whatever was played before.
#include <gtest/gtest.h>

#include "game/app/common_vars.h"
#include "game/app/config.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_score_data.h"
#include "game/battle/entity/battle_playground.h"
#include "tests/play/player.h"

namespace {

using play::Player;

// Where everybody is, and what the battle is worth so far
std::string Describe() {
  // Going through WriteTo puts the score into the compared text, so a battle whose entities match
  // but whose score differs still counts as different.
  BattleScoreData score;
  score.ReadFromCommonVars();
  std::string text;
  score.WriteTo(text);
  text += ", " + std::to_string(CommonVars::GetInt(CommonVars::kGold)) + " gold";
  BattlePlayground::Get()->InquireEntity([&](const BattleEntity* entity) {
    char line[160];
    const engine::Vec2 at = entity->GetPosBase();
    // %a writes each float exactly, in hexadecimal, so positions that differ in their last bit
    // give different texts; rounding to decimals could hide a drift.
    std::snprintf(line, sizeof line, "\n%s %a %a", entity->GetData().template_id.c_str(), at.x, at.y);
    text += line;
    return true;
  });
  return text;
}

std::vector<std::string> Fly(Player& player, const std::string& battle) {
  // The values must be in place before the old battle closes, because the next thing awaited is
  // the loading of the new one.
  Config::Get().battle_test_values = battle;
  if (BattleCoordinator::Get()) BattleCoordinator::Get()->StartCloseBattle();
  // Waiting for the loading scene first keeps the "battle" scene of the previous flight from
  // satisfying the next wait.
  EXPECT_EQ(player.WaitForScene("battle-loading", 10), "");
  EXPECT_EQ(player.WaitForScene("battle", 10), "");
  EXPECT_EQ(player.WaitFor([] { return CommonVars::GetBool(CommonVars::kBattleRuns); }, "the battle"), "");
  std::vector<std::string> moments;
  EXPECT_EQ(player.Press({270, 200}), "");
  for (int i = 0; i < 20; ++i) {
    // Even rounds go right to 420, odd ones left to 120. A round takes 0.5 + 1.5 seconds, so the
    // 20 moments span about 40.
    EXPECT_EQ(player.MoveTo({i % 2 ? 120.f : 420.f, 200}, 0.5f), "");
    EXPECT_EQ(player.Run(1.5f), "");
    moments.push_back(Describe());
  }
  EXPECT_EQ(player.Release(), "");
  return moments;
}

TEST(SameBattle, IsTheSameAfterAnotherOne) {
  host::Options options;
  options.resourceFolder = host::GetProgramFolder() + "../content";
  options.battle.emplace();
  auto player = Player::Begin(options);
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  const std::string battle = "phase=1 character_no=2 use_item1=true seed=7";
  const auto first = Fly(*player, battle);
  const auto other = Fly(*player, "phase=7 character_no=3 seed=8");
  const auto again = Fly(*player, battle);
  // If another seed and phase ended alike, the equality below would prove nothing.
  EXPECT_NE(first.back(), other.back());
  for (size_t i = 0; i < first.size(); ++i) ASSERT_EQ(first[i], again[i]) << "moment " << i;
}

}  // namespace
