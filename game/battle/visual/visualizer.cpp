#include "game/battle/visual/visualizer.h"

#include "game/battle/entity/battle_playground.h"

// Still to come: looks.
void BattleEntity::MakeLook(const std::string&) {}
void BattleEntity::UpdateLook(float) {}
bool BattleEntity::IsLookCleared() const {
  return true;
}
bool BattleEntity::NeedNodeRender() const {
  return false;
}
engine::Size BattleEntity::GetBoundingBoxSize() const {
  return {};
}
uint8_t BattleEntity::GetOpacity() const {
  return 255;
}
void BattleEntity::SetOpacity(uint8_t) {}

void BattlePlayground::UpdateEffects(float) {}
void BattlePlayground::EndEffects() {}
