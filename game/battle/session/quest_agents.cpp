/*
 * Follows quests through a battle with agents made for the kind of condition. Create reads the
 * condition from the quest's row, turns away scores that belong to another kind of battle and lets
 * the factory build the matching agent by name. Agents then learn of progress from entity events
 * or from the shared battle variables in Update. They report through SetProgress, which caps the
 * value, marks the change and announces the quest when its target is reached.
 */
#include "game/battle/session/quest_agents.h"

#include <algorithm>
#include <array>

#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/battle_math.h"
#include "game/data/lobby_context.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

bool Contains(const auto& list, const auto& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

// Monsters of certain kinds, in one phase or in any.
class BattleMonsterKillQuestAgent : public BattleQuestAgent {
 public:
  BattleMonsterKillQuestAgent(int questIdx, int progress) : BattleQuestAgent(questIdx, progress) {
    Util::Split(Read("condition_sub_data_1").ToString(), ",", templateIds_);
    phase_ = Read("condition_sub_data_2").ToInt();
  }
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    const BattleEntityData& data = sender->GetData();
    if (!event.Is<Destroyed>() || data.category != BattleEntityData::kMonster) return;
    // The phase in which the monster was created counts, not the one in which it dies; 0 stands
    // for any phase.
    if (phase_ != 0 && sender->GetCreatedPhase() != phase_) return;
    if (Contains(templateIds_, data.template_id)) Advance();
  }

 private:
  std::vector<std::string> templateIds_;
  int phase_;
};

// Sets progress from the running number of group kills instead of adding to it, so repeated
// updates count nothing twice: a start of 3 and 2 kills give 5 however often it runs.
class BattleGroupKillQuestAgent : public BattleQuestAgent {
 public:
  BattleGroupKillQuestAgent(int questIdx, int progress)
      : BattleQuestAgent(questIdx, progress), before_(progress) {}
  void Update(float) override { SetProgress(before_ + CommonVars::GetInt(CommonVars::kGroupKills)); }

 private:
  int before_;
};

// Phases of a list that end with a grade, or a better one.
class BattleGetGradeQuestAgent : public BattleQuestAgent {
 public:
  BattleGetGradeQuestAgent(int questIdx, int progress) : BattleQuestAgent(questIdx, progress) {
    Util::SplitToInt(Read("condition_sub_data_1").ToString(), ",", phases_);
    const std::string letter = Read("condition_sub_data_2").ToString();
    // An index into the letters from best to worst: S gives 2, so R, SS and S count.
    worst_ = std::find(kLetters.begin(), kLetters.end(), letter) - kLetters.begin();
    if (worst_ == kLetters.size()) worst_ = 0;  // only the best grade counts for anything else
    // Grades already counted when the agent is made are the baseline and earn nothing.
    counts_ = ReadCounts();
  }
  void Update(float) override {
    const Counts before = std::exchange(counts_, ReadCounts());
    // The counter that rose is taken to belong to the phase before the current one, so the phase
    // number must have moved on by the time this runs.
    const int graded = CommonVars::GetInt(CommonVars::kPhase) - 1;
    for (size_t grade = 0; grade < counts_.size(); ++grade) {
      if (counts_[grade] <= before[grade]) continue;
      if (grade <= worst_ && Contains(phases_, graded)) Advance();
      // The loop ends at the first counter that rose, whether it earned progress or not, so one
      // update advances by one at most.
      return;
    }
  }

 private:
  // ReadCounts must list its counters in this same order, since worst_ is compared with an index
  // into them.
  static constexpr std::array<std::string_view, 5> kLetters = {"R", "SS", "S", "A", "B"};
  using Counts = std::array<int, 5>;  // of the phases that ended with each
  static Counts ReadCounts() {
    return {CommonVars::GetInt(CommonVars::kRGradeCount), CommonVars::GetInt(CommonVars::kSsGradeCount),
            CommonVars::GetInt(CommonVars::kSGradeCount), CommonVars::GetInt(CommonVars::kAGradeCount),
            CommonVars::GetInt(CommonVars::kBGradeCount)};
  }

  std::vector<int> phases_;
  size_t worst_;
  Counts counts_;
};

// Elementals collected, each of which fires a skill; `strong`: only the strong ones.
template <bool strong>
class BattleUseSkillAgent : public BattleQuestAgent {
 public:
  using BattleQuestAgent::BattleQuestAgent;
  void HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) override {
    const auto* loot = event.As<Looted>();
    // Relies on the order of the enum: effects up to kFriendElemental count as elementals.
    if (!loot || loot->effect > BattleLooteeEffect::kFriendElemental) return;
    if (!strong || loot->amount > 1) Advance();
  }
};

// A score, with everything that the player adds to it.
class BattleScoreQuestAgent : public BattleQuestAgent {
 public:
  BattleScoreQuestAgent(int questIdx, int progress)
      : BattleQuestAgent(questIdx, progress), score_(Read("condition_number").ToInt()) {
    // The score wanted is kept in score_, and the target becomes 1: reached or not.
    SetTarget(1);
    const UserData& me = Me();
    const auto& clothes = LobbyContext::GetUserCharacerWeaponInfo();
    bonus_ = me.GetScoreBonusByRank() +
             static_cast<float>(clothes.GetBestBonus(me.GetSelectedCharacterIndex()).score);
  }
  void Update(float) override {
    BattleScoreData now;
    now.ReadFromCommonVars();
    // With a bonus of 20 percent a total of 10000 is compared as 12000.
    if (ToInt(now.GetTotalScore() * (1 + bonus_ / 100)) >= score_) SetProgress(1);
  }

 private:
  int score_;
  float bonus_;  // percent
};

// Which score counts in this battle; "" for none.
std::string GetScoreCondition(int phaseSetNo) {
  switch (CommonVars::GetInt(CommonVars::kPlayType)) {
    case kPlayNormalBattle1: return "normal_battle_1_score";
    case kPlayNormalBattle2: return "normal_battle_2_score";
    case kPlayTodayBattle: return "today_battle_score";
    case kPlayBossBattle: return ClientDb::ToId("phase_set", phaseSetNo) + "_score";
    default: return "";
  }
}

BattleQuestAgent::Factory MakeFactory() {
  BattleQuestAgent::Factory agents;
  agents.Add<BattleMonsterKillQuestAgent>("monster_kill");
  agents.Add<BattleGroupKillQuestAgent>("group_kill");
  agents.Add<BattleGetGradeQuestAgent>("get_grade");
  agents.Add<BattleUseSkillAgent<false>>("use_skill");
  agents.Add<BattleUseSkillAgent<true>>("use_ex_skill");
  for (const char* battle : {"normal_battle_1", "normal_battle_2", "today_battle", "raid_battle_1",
                             "raid_battle_2", "raid_battle_3"}) {
    agents.Add<BattleScoreQuestAgent>(battle + std::string("_score"));
  }
  return agents;
}

}  // namespace

const BattleQuestAgent::Factory& BattleQuestAgent::GetFactory() {
  // Built on the first call and shared by later ones.
  static const Factory kFactory = MakeFactory();
  return kFactory;
}

std::unique_ptr<BattleQuestAgent> BattleQuestAgent::Create(int questIdx, int progress, int phaseSetNo) {
  const std::string condition = ClientDb::GetDBAttribute("quest", questIdx, "condition_type").ToString();
  // A quest for normal_battle_2_score, for example, is turned away in the first normal battle.
  if (condition.ends_with("_score") && condition != GetScoreCondition(phaseSetNo)) return nullptr;
  return GetFactory().Create(condition, questIdx, progress);
}

BattleQuestAgent::BattleQuestAgent(int questIdx, int progress) : questIdx_(questIdx), progress_(progress) {
  target_ = Read("condition_number").ToInt();
}

DBAttribute BattleQuestAgent::Read(const char* column) const {
  return ClientDb::GetDBAttribute("quest", questIdx_, column);
}

void BattleQuestAgent::SetProgress(int progress) {
  if (CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToCharacterSelect) return;
  progress = std::min(progress, target_);
  // A quest that has reached its target stays there, so one finished before the battle isn't
  // announced again. With a target of 10, going from 9 to 12 gives 10 and one announcement.
  if (progress_ >= target_ || progress == progress_) return;
  progress_ = progress;
  isChanged_ = true;
  if (progress_ == target_) DisplayAccomplishment();
}

void BattleQuestAgent::DisplayAccomplishment() const {
  PostUiCommand(UiCommandType::kQuestAccomplished, ClientDb::ToId("quest", questIdx_));
}
