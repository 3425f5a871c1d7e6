#include "game/battle/battle_coordinator.h"

#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_event_handler.h"

struct BattleCoordinator::State {
  BattleEventHandlerList handlers;
};

BattleCoordinator* BattleCoordinator::Get() {
  return BattleContext::GetCoordi();
}

BattleCoordinator::BattleCoordinator() : state_(std::make_unique<State>()) {}
BattleCoordinator::~BattleCoordinator() = default;

void BattleCoordinator::HandleBattleEntityEvent(BattleEntity* entity, const BattleEntityEventData& event) {
  state_->handlers.Deliver(entity, event);
}
void BattleCoordinator::RegisterEntityEventHandler(BattleEntityEventHandler* handler) {
  state_->handlers.Add(handler);
}
void BattleCoordinator::UnregisterEntityEventHandler(BattleEntityEventHandler* handler) {
  state_->handlers.Remove(handler);
}

// Still to come: the course of a battle.
void BattleCoordinator::OnEnter() {
  Layer::OnEnter();
}
void BattleCoordinator::OnExit() {
  Layer::OnExit();
}
void BattleCoordinator::HandleUiCommand(const UiCommand&) {}
float BattleCoordinator::GetSlotMotionTimeScale() const {
  return 1;
}
void BattleCoordinator::ConsumeOneOffManaRecovery(bool) {}
bool BattleCoordinator::IsPaused() const {
  return false;
}
const BattleCardCombinationData* BattleCoordinator::FindUniqueCardCombinationData(
    BattleCardCombinationData::Type) const {
  return nullptr;
}
float BattleCoordinator::GetSuperpositionDamageRate(BattleSkillType::Define) const {
  return 0;
}
BattleCoordinator::FriendElementalBonus BattleCoordinator::GetFriendElementalBonus() const {
  return {};
}
