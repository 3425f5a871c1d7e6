/*
 * Follows monsters of a group by their events and pays a bonus once the watched ones have all come
 * and fallen. The control's own entity receives the group's news, from which HearGroup() learns
 * the indices and the births; Watch() then registers with each monster. HearMonster() strikes out
 * those that die or leave. UpdateControl() compares the counts, pays if nothing has terminated the
 * bonus, and removes the entity in either case.
 */
#include "game/battle/spawn/group_kill_bonus.h"

#include <algorithm>

#include "game/app/common_vars.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/data/client_db.h"

BattleMonsterGroupKillBonus::BattleMonsterGroupKillBonus(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleMonsterGroupKillBonus::Prepare() {
  const TemplateReader data = ReadData();
  timeBonus_ = data.Number("time_bonus");
  includeSpawned_ = data.Flag("include_spawned");
  noDisappearTermination_ = data.Flag("no_disappear_termination");
  targetIsChampion_ = data.Flag("target_is_champion");
  customGoldMaking_ = data.Flag("custom_gold_making");
  goldAmount_ = data.Integer("gold_ammount");
}

void BattleMonsterGroupKillBonus::HandleBattleEntityEvent(BattleEntity* sender,
                                                          const BattleEntityEventData& event) {
  if (sender == GetEntity()) {
    HearGroup(event);
  } else {
    HearMonster(sender, event);
  }
}

void BattleMonsterGroupKillBonus::HearGroup(const BattleEntityEventData& event) {
  if (const auto* group = event.As<GroupMembers>()) watchedIndices_ = group->indices;
  if (event.Is<GroupOutOfPhase>()) isTerminated_ = true;
  const auto* news = event.As<GroupMemberSpawned>();
  if (!news || std::ranges::count(watchedIndices_, news->index) == 0) return;
  ++appearedCount_;
  if (BattleEntity* monster = EntityRef(news->entityId).Get()) {
    Watch(monster);
  } else {
    // The birth was refused, so this member can never be killed and the bonus can't be earned any
    // more.
    isTerminated_ = true;
  }
}

void BattleMonsterGroupKillBonus::HearMonster(BattleEntity* monster, const BattleEntityEventData& event) {
  if (const auto* birth = event.As<ChildAdded>()) {
    BattleEntity* child = includeSpawned_ ? EntityRef(birth->childId).Get() : nullptr;
    if (child && child->GetData().category == BattleEntityData::kMonster) Watch(child);
  }
  if (!alive_.contains(monster->GetTag())) return;
  // Forget() also unregisters, so a Removed that follows the death is not taken for an escape.
  if (event.Is<Destroyed>()) {
    lastKillPoint_ = monster->GetPosition();
    Forget(monster);
  } else if (event.Is<Removed>()) {
    // A monster without an attackee component may leave without ending the bonus.
    if (!noDisappearTermination_ && monster->GetAttackeeComp()) isTerminated_ = true;
    Forget(monster);
  }
}

void BattleMonsterGroupKillBonus::Watch(BattleEntity* monster) {
  // insert() tells whether the tag is new, so the handler is registered only once while a monster
  // is watched.
  if (alive_.insert(monster->GetTag()).second) monster->RegisterEventHandler(this);
}

void BattleMonsterGroupKillBonus::Forget(BattleEntity* monster) {
  alive_.erase(monster->GetTag());
  monster->UnregisterEventHandler(this);
}

void BattleMonsterGroupKillBonus::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  // appearedCount_ keeps a gap between two births from winning: with 2 watched and the first dead
  // before the second comes, alive_ is empty, but 1 < 2. Children of monsters don't raise the
  // count; they only keep alive_ filled.
  const bool isWon = alive_.empty() && appearedCount_ >= watchedIndices_.size();
  if (!isTerminated_ && !isWon) return;
  if (!isTerminated_ && !Util::IsBattleClosing()) Pay();
  GetEntity()->BroadCastEvent(Remove{});
}

void BattleMonsterGroupKillBonus::Pay() {
  BattleCoordinator::Get()->ApplyTimeBonus(timeBonus_, lastKillPoint_);
  if (targetIsChampion_) return;
  PayGold();
  SpawnEntity({.templateId = "time_bonus", .position = lastKillPoint_});
  CommonVars::ModifyInt(CommonVars::kGroupKills, 1);
  PayScore();
}

void BattleMonsterGroupKillBonus::PayGold() const {
  BattleCoordinator* battle = BattleCoordinator::Get();
  if (customGoldMaking_) {
    battle->MakeGroupKillGold(goldAmount_, lastKillPoint_);
  } else {
    battle->MakeGroupKillGold(timeBonus_, lastKillPoint_);
  }
}

// A phase's score for groups grows with the time that they gave, up to its best.
void BattleMonsterGroupKillBonus::PayScore() const {
  const int phase = CommonVars::GetInt(CommonVars::kPhase);
  const float best = ClientDb::GetDBAttribute("phase", phase, "best_group_kill_time_bonus").ToFloat();
  float& total = CommonVars::GetFloatRef(CommonVars::kGroupKillGaugeTime);
  // Only what still fits below the best counts: with a total of 90, a bonus of 20 and a best of
  // 100 the gain is 10, and for a score of 5000 that pays 10 / 100 * 5000 = 500. Once the best is
  // reached the gain is 0 and no score is added.
  const float gain = std::min(total + timeBonus_, best) - total;
  if (gain > 0) {
    const float score = ClientDb::GetDBAttribute("phase", phase, "score_by_group_kill").ToFloat();
    CommonVars::ModifyInt(CommonVars::kGroupKillScore, ToInt(gain / best * score));
  }
  total += gain;
}
