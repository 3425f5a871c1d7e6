/*
 * Turns entity events into satisfied conditions. The constructors subscribe to a sender, Prepare
 * reads from the element what counts, and HandleBattleEntityEvent tests each event and calls
 * SatisfyNow, so the trigger is evaluated while the event is being handled. The popup condition
 * listens for a UI command instead and only sets its flag.
 */
#include "game/battle/script/event_conditions.h"

#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/attack.h"
#include "game/battle/entity/battle_playground.h"
#include "game/ui/ui_command_type.h"

BattleEventCond::BattleEventCond(BattleEntity* entity, BattleTriggerComp* trigger, Source source, Reader read,
                                 Scope scope)
    : BattleBaseCondition(entity, trigger), read_(read), scope_(scope) {
  // Without a coordinator at this moment nothing is registered, and the condition never hears an
  // event.
  if (source == kAnybody) {
    if (BattleCoordinator* battle = BattleCoordinator::Get()) battle->RegisterEntityEventHandler(this);
    return;
  }
  BattleEntity* from = source == kPlayer ? BattlePlayground::Get()->GetPlayerEntity() : entity;
  if (from) from->RegisterEventHandler(this);
}

void BattleEventCond::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  // The subscription starts in the constructor, but accepts_ is empty until Prepare, and calling
  // an empty function would throw.
  if (accepts_ && accepts_(sender, event)) SatisfyNow();
}

BattleMoreThanDamagedCond::BattleMoreThanDamagedCond(BattleEntity* entity, BattleTriggerComp* trigger)
    : BattleBaseCondition(entity, trigger) {
  entity->RegisterEventHandler(this);
}

void BattleMoreThanDamagedCond::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* hurt = event.As<Damaged>();
  if (!hurt) return;
  sum_ += hurt->damage;
  // The sum has to exceed the limit: with damage 10, hits of 4 and 6 only reach it, and a further
  // 1 makes 11 and fires.
  if (damage_ >= sum_) return;
  SatisfyNow();
  // What went beyond the limit is dropped, not carried into the next count.
  sum_ = 0;
}

BattleAttackCond::BattleAttackCond(BattleEntity* entity, BattleTriggerComp* trigger)
    : BattleBaseCondition(entity, trigger) {
  entity->RegisterEventHandler(this);
}

void BattleAttackCond::Prepare(const TemplateReader& data) {
  // The texts stand in the order of the enum, because the index becomes the check. An unknown text
  // leaves kNoHit, which Fits never grants.
  constexpr const char* kChecks[] = {"", "target_death", "target_survived", "first_attack_on_target"};
  const std::string check = data.Text("check_type");
  check_ = kNoHit;
  for (int i = 0; i < kNoHit; ++i) {
    if (check == kChecks[i]) check_ = static_cast<decltype(check_)>(i);
  }
  onPlayerOnly_ = data.Text("target") == "player";
}

void BattleAttackCond::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (const auto* hit = event.As<AttackHit>()) OnHit(hit->targetId, hit->damage);
  if (const auto* forgotten = event.As<ForgetAttackedEntity>()) knownTargets_.erase(forgotten->entityId);
}

void BattleAttackCond::OnHit(int targetId, int damage) {
  BattleEntity* target = EntityRef(targetId).Get();
  if (onPlayerOnly_ && (!target || target != BattlePlayground::Get()->GetPlayerEntity())) return;
  if (check_ == kAnyHit) {
    SatisfyNow();
    return;
  }
  if (!target || !target->GetAttackeeComp()) return;
  if (Fits(target, damage)) SatisfyNow();
  // Must come after Fits, or no target would ever be new to kFirstAttackOnTarget.
  knownTargets_.insert(targetId);
}

// The target has not lost its hit points yet.
bool BattleAttackCond::Fits(BattleEntity* target, int damage) const {
  // Damage equal to the hit points kills: 5 against 5 is a death.
  const bool dies = target->GetAttackeeComp()->GetHp() <= damage;
  switch (check_) {
    case kTargetDeath: return dies;
    case kTargetSurvived: return !dies;
    case kFirstAttackOnTarget: return !knownTargets_.contains(target->GetTag());
    default: return false;
  }
}

void BattleTutoPopupUiClosedCond::Prepare(const TemplateReader&) {
  Hear(UiCommandType::kHideBattleTutorialPopup, this, &BattleTutoPopupUiClosedCond::OnClosed);
}
