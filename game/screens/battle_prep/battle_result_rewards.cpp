/*
 * Chooses what lies under the three tiles of the result page and shows it there. SetRewardData
 * must come first: it covers the tiles, fills the box with what was won, keeps the gold factor and
 * returns three rows of the reward table. The owner keeps these rows and hands them back to
 * TurnOver or ShowTurned together with the chosen slot. The reward itself is settled in the
 * summary before the choice; the two others are drawn here just to be shown.
 */
#include "game/screens/battle_prep/battle_result_rewards.h"

#include <algorithm>
#include <map>

#include "engine/base/log.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/table_asset.h"
#include "game/platform/platform_game_service.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kRewards = "asset_random_selection";
// The letters complete the column names of "battle_reward", such as "weight_a" and
// "asset_rs_group_name_a".
constexpr const char* kGroups[] = {"a", "b", "c", "d", "e"};

// The phase set whose rewards and leaderboard a battle has.
int GetPhaseSet(const EndPlaySummary& summary) {
  // A boss battle is recognised before the play type is looked at, and takes its set from the
  // boss.
  if (summary.IsBossBattle()) return ClientDb::GetDBAttribute("boss", summary.playData, "phase_set").ToInt();
  switch (summary.playType) {
    case kPlayTodayBattle:
      return ClientDb::GetDBAttribute("today_battle", summary.playData, "phase_set").ToInt();
    case kPlayNormalBattle2: return 10;
    case kPlayNormalBattle1Insane: return 11;
    case kPlayNormalBattle2Insane: return 12;
    default: return 1;
  }
}

// The first row of "battle_reward" whose score lies above this one, else the last; 0 when the set has none.
int FindBracket(int phaseSet, int totalScore) {
  // The map sorts by row number, so the order in which the rows arrive does not matter. The search
  // needs bounds that rise with the row number.
  std::map<int, int> bounds;  // by row
  for (const DBRow& row : ClientDb::GetRows("battle_reward")) {
    if (row["phase_set"].ToInt() != phaseSet) continue;
    bounds[row.GetNo()] = row["score"].ToInt();
  }
  for (const auto& [no, bound] : bounds) {
    // A bound belongs to the next row. With bounds of 1000, 5000 and 20000 in rows 1 to 3, a score
    // of 4999 finds row 2, 5000 finds row 3, and so does 90000, which lies above them all.
    if (bound > totalScore) return no;
  }
  return bounds.empty() ? 0 : bounds.rbegin()->first;
}

// What is switched off or not on sale is never drawn.
bool CanBeDrawn(const Asset& asset) {
  switch (asset.type) {
    case AssetType::kCard: return !LobbyContext::IsDisableCard(asset.idx);
    case AssetType::kMagicStone: return !LobbyContext::IsDisableMagicStone(asset.idx);
    case AssetType::kCharacter: return ClientDb::GetDBAttribute("character", asset.idx, "on_sale").ToBool();
    default: return true;
  }
}

std::string GetEventBadge(int goldMultiplier) {
  // A multiplier other than 2 or 3 has no badge, and the empty path tells SetRewardData to hide
  // the sprite.
  const char* name = goldMultiplier == 2 ? "event_double" : goldMultiplier == 3 ? "event_triple" : nullptr;
  return name ? std::string("Graphics/Lobby/UI/Image/Result_of_combat/") + name + ".png" : "";
}

}  // namespace

Asset GetBattleReward(int selection) {
  return ReadAsset(kRewards, selection);
}

bool IsPremiumReward(int selection) {
  return ClientDb::GetDBAttribute(kRewards, selection, "is_premium").ToInt() == 1;
}

std::vector<int> DrawBattleRewards(int phaseSet, int totalScore, int won) {
  const int bracket = FindBracket(phaseSet, totalScore);
  int weights[std::size(kGroups)] = {}, sum = 0;
  for (size_t i = 0; i < std::size(kGroups); ++i) {
    const std::string field = std::string("weight_") + kGroups[i];
    // A negative weight counts as 0, or it would upset the sum and the walk through the groups.
    weights[i] = std::max(ClientDb::GetDBAttribute("battle_reward", bracket, field).ToInt(), 0);
    sum += weights[i];
  }

  // The won reward comes first, and ShowFaces relies on that. It is not put to CanBeDrawn, which
  // filters the other two alone.
  std::vector<int> drawn = {won};
  while (drawn.size() < 3) {
    // Without any weight there is nothing to draw from, and a remainder by 0 must not be taken.
    // The won reward fills the places, so the result still has three entries.
    if (sum == 0) {
      drawn.push_back(won);
      continue;
    }
    // A weighted draw: with weights 50, 30, 20, 0 and 0 the number lies from 0 to 99. 65 is not
    // below 50, so 15 remains, which is below 30: group b. As the number is less than the sum, the
    // walk ends inside the table.
    int rest = lrand48() % sum;
    size_t group = 0;
    while (rest >= weights[group]) rest -= weights[group++];
    const std::string name = ClientDb::GetDBAttribute("battle_reward", bracket,
                                                      std::string("asset_rs_group_name_") + kGroups[group])
                                 .ToString();
    // Within the group each row that may be drawn and is not there yet has the same chance.
    std::vector<int> candidates;
    for (const DBRow& row : ClientDb::GetRows(kRewards)) {
      const int no = row.GetNo();
      if (row["group_name"].ToString() == name && CanBeDrawn(GetBattleReward(no)) &&
          std::find(drawn.begin(), drawn.end(), no) == drawn.end()) {
        candidates.push_back(no);
      }
    }
    // A group with nothing left gives the won reward again, so the three rows can repeat.
    drawn.push_back(candidates.empty() ? won : candidates[lrand48() % candidates.size()]);
  }
  return drawn;
}

void BattleResultRewards::Bind(LayoutBinder& layout) {
  for (int i = 0; i < 3; ++i) {
    // The layout counts from 1, the arrays from 0.
    const std::string no = std::to_string(i + 1);
    layout.Bind("reward_item_btn_" + no, tiles_[i]);
    layout.Bind("premium_reward_effect_image" + no, premiumLights_[i]);
    layout.Sequence("card_select_play_" + no);
  }
  layout.Bind("selected_reward_item_btn", inBox_);
  layout.Bind("sprite_event_bonus", goldEvent_);
  for (const char* name : {"box_intro", "card_intro", "card_premium_effect"}) layout.Sequence(name);
}

void BattleResultRewards::OnNodesLoaded(std::function<void(int slot)> onChosen) {
  for (int i = 0; i < 3; ++i) {
    // Every kind of control event counts as a choice, and the slot is told from 1 on.
    tiles_[i]->SetCallbackFunc([onChosen, i](BattleResultRewardButtonUi*, unsigned) { onChosen(i + 1); });
    premiumLights_[i]->SetVisible(false);
  }
}

std::vector<int> BattleResultRewards::SetRewardData(const EndPlaySummary& summary, int totalScore) {
  const int phaseSet = GetPhaseSet(summary);
  const std::string board = ClientDb::GetDBAttribute("leaderboard", phaseSet, "aos_id").ToString();
  // Sets without a leaderboard id submit nothing.
  if (!board.empty()) PlatformGameService::SubmitScore(board, totalScore);

  for (const auto& tile : tiles_) {
    tile->ShowBlindPatch();
    // ShowBlindPatch has just turned the button on. It stays off until LetChoose, so that no tile
    // is taken during the intro.
    tile->SetButtonTouchEnable(false);
  }
  const Asset won = GetBattleReward(summary.reward);
  if (won.type == AssetType::kNone) engine::LogProblem("No table has the battle's reward %d", summary.reward);
  inBox_->SetOfferData(won);
  const std::string badge =
      won.type == AssetType::kGold ? GetEventBadge(summary.goldMultiplier) : std::string();
  goldEvent_->SetVisible(!badge.empty());
  if (!badge.empty()) ShowPicture(goldEvent_, badge);
  // ShowFaces multiplies gold by this factor, which is 1 until this method has run.
  goldFactor_ = summary.GetRewardGoldFactor();
  return DrawBattleRewards(phaseSet, totalScore, summary.reward);
}

void BattleResultRewards::LetChoose() {
  for (const auto& tile : tiles_) tile->SetButtonTouchEnable(true);
}

void BattleResultRewards::TurnOver(const std::vector<int>& rewards, int slot) {
  // The faces are filled while the covers still hide them. Then each tile posts the command at its
  // end, so it comes three times for one choice.
  ShowFaces(rewards, slot);
  for (const auto& tile : tiles_) tile->PlayTurnOverAction(UiCommandType::kRewardTileTurned);
}

void BattleResultRewards::ShowTurned(const std::vector<int>& rewards, int slot) {
  // The same end as TurnOver, but at once: no flip is played and no command is posted.
  ShowFaces(rewards, slot);
  for (const auto& tile : tiles_) {
    tile->HideBlindPatch();
    tile->SetButtonTouchEnable(false);
  }
}

// What was won lies under the chosen tile, the others in their order.
void BattleResultRewards::ShowFaces(const std::vector<int>& rewards, int slot) {
  // Needs three rewards and a slot from 1 to 3; with another slot the index would run past the
  // third reward. For rewards 7, 12 and 30 and slot 2, the tiles show 12, 7 and 30.
  size_t next = 1;
  for (int i = 0; i < 3; ++i) {
    const int reward = i + 1 == slot ? rewards[0] : rewards[next++];
    Asset face = GetBattleReward(reward);
    // The face is a copy, so the factor changes what the tile shows and not the table.
    if (face.type == AssetType::kGold) face.quantity *= goldFactor_;
    tiles_[i]->SetOfferData(face);
    premiumLights_[i]->SetVisible(IsPremiumReward(reward));
  }
}
