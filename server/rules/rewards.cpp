/*
 * Turns the outcome of a battle into pay. GiveRandomReward goes from the kind of battle to a phase
 * set, by score to a bracket, by lot to a group and again by lot to a row, whose asset it hands
 * over itself. TodayReward and StageReward merely work out an asset and leave the giving to the
 * caller.
 */
#include "server/rules/rewards.h"

#include <algorithm>
#include <array>
#include <string>

#include "server/rules/cards.h"
#include "server/rules/new_player.h"

namespace loopback {
namespace {

// The play data is the number of the boss or of the today battle; for other kinds it isn't looked
// at.
int PhaseSetOf(const Content& content, BattlePlayType type, int playData) {
  switch (type) {
    case kPlayBossBattle: return content.Get("boss").Find(playData).Int("phase_set");
    case kPlayTodayBattle: return content.Get("today_battle").Find(playData).Int("phase_set");
    case kPlayNormalBattle2: return 10;
    case kPlayNormalBattle1Insane: return 11;
    case kPlayNormalBattle2Insane: return 12;
    default: return 1;
  }
}

// The first bracket of the phase set whose bound is above the score, or its last one
const ContentRow* FindBracket(const Content& content, int phaseSet, int score) {
  std::vector<const ContentRow*> brackets;
  for (const ContentRow& row : content.Get("battle_reward").Rows()) {
    if (row.Int("phase_set") == phaseSet) brackets.push_back(&row);
  }
  if (brackets.empty()) return nullptr;
  // The search goes by row number, so the bounds have to rise with it. With bounds of 1000 and
  // 2000, a score of 999 falls into the first bracket and 1000 into the second; 5000 gets the
  // second too, as the last one.
  std::sort(brackets.begin(), brackets.end(), [](auto* a, auto* b) { return a->No() < b->No(); });
  for (const ContentRow* bracket : brackets) {
    if (bracket->Int("score") > score) return bracket;
  }
  return brackets.back();
}

// Negative weights count as 0. With weights of 50, 30 and 20, a draw of 60 falls to 10 after "a"
// and to -20 after "b", so the group is that of "b".
std::string DrawGroup(Random& random, const ContentRow& bracket) {
  static constexpr std::array<const char*, 5> kGroups = {"a", "b", "c", "d", "e"};
  int sum = 0;
  for (const char* group : kGroups) sum += std::max(0, bracket.Int(std::string("weight_") + group));
  int drawn = random.Below(sum);
  for (const char* group : kGroups) {
    drawn -= std::max(0, bracket.Int(std::string("weight_") + group));
    if (drawn < 0) return bracket.Text(std::string("asset_rs_group_name_") + group);
  }
  return "";
}

}  // namespace

// Whole steps of 500 points count: 1499 gives 20 + 2 = 22.
int ExpFor(int score) {
  return 20 + score / 500;
}

// Returns the number of the drawn row, not of the asset; 0 means that nothing was given.
int GiveRandomReward(Call& call, BattlePlayType type, int playData, int score, const BattleBonus& bonus) {
  Game& game = call.game;
  const ContentRow* bracket = FindBracket(game.content, PhaseSetOf(game.content, type, playData), score);
  if (!bracket) return 0;
  // The first guided flight has a group of its own, so CountFlight must not have run for it yet.
  const std::string group = IsFirstFlight(call.Me()) ? "first_flight" : DrawGroup(game.random, *bracket);
  std::vector<const ContentRow*> choice;
  for (const ContentRow& row : game.content.Get("asset_random_selection").Rows()) {
    bool isOnSale = row.Text("asset_type") != "character" ||
                    game.content.Get("character").Find(row.Int("asset_no")).Flag("on_sale");
    if (row.Text("group_name") == group && isOnSale) choice.push_back(&row);
  }
  if (choice.empty()) return 0;
  const ContentRow& drawn = *game.random.OneOf(choice);
  Asset reward = ReadAsset(drawn);
  if (reward.type == AssetType::kGold) reward.quantity = bonus.RewardGold(reward.quantity);
  Give(game, call.Me(), reward, "random_battle_reward");
  return drawn.No();
}

Asset TodayReward(Game& game, int todayBattle) {
  // These names go into the keys of the lobby constants letter by letter: day 3 of the normal
  // battle reads "today_battle_normal_wednseday_reward_min".
  static constexpr const char* kDays[] = {"monday", "tuseday", "wednseday", "thursday", "friday"};
  static constexpr const char* kDifficulties[] = {"easy", "normal", "hard"};
  const ContentRow& battle = game.content.Get("today_battle").Find(todayBattle);
  int day = std::clamp(battle.Int("type", 5), 1, 5);
  int difficulty = std::clamp(battle.Int("difficulty", 1), 1, 3);

  std::string key =
      std::string("today_battle_") + kDifficulties[difficulty - 1] + "_" + kDays[day - 1] + "_reward_";
  int least = game.content.LobbyConstant(key + "min", 1);
  // A maximum that is missing or below the minimum counts as the minimum.
  int drawn = game.random.Between(least, std::max(least, game.content.LobbyConstant(key + "max", least)));

  // What was drawn is a quantity on days 1 and 5, but the grade of the spirit on days 2 to 4.
  if (day == 1) {  // crystals, in the hard battle philosopher's stones
    const char* item = difficulty == 3 ? "philosopher_stone" : "crystal_low";
    return {AssetType::kItem, game.content.Get("item").Find(std::string_view(item)).No(), 0, drawn};
  }
  if (day == 5) return {AssetType::kGold, 0, 0, drawn};
  // A spirit of this grade. The game shows one reward only, so a second spirit would come unseen.
  return {AssetType::kCard, game.random.OneOf(DrawableCards(game.content, 1 << (day - 2))), drawn, 1};
}

// Grade 2 reads the columns "grade2_asset_type", "grade2_asset_idx" and so on.
Asset StageReward(const Game& game, int stage, int grade) {
  const ContentRow& row = game.content.Get("stage").Find(stage);
  std::string prefix = "grade" + std::to_string(grade) + "_asset_";
  return {ToAssetType(row.Text(prefix + "type")), row.Int(prefix + "idx"), row.Int(prefix + "grade"),
          row.Int(prefix + "quantity", 1)};
}

void OpenStage(Game& game, Player& player, int stage) {
  bool exists = game.content.Get("stage").Find(stage).No() == stage;
  // A stage that is open already keeps its row.
  if (exists && !player.FindWhere("tbl_stage", "stage_idx", stage)) {
    player.AddRow("tbl_stage", {{"stage_idx", stage}});
  }
}

}  // namespace loopback
