/*
 * Owns the single BattleContext between Init and Uninit and keeps the next battle's data in it;
 * without one, setting does nothing.
 */
#include "game/battle/battle_context.h"

namespace {

std::unique_ptr<BattleContext> instance;

}  // namespace

void BattleContext::Init() {
  instance = std::make_unique<BattleContext>();
}

void BattleContext::Uninit() {
  instance.reset();
}

BattleContext* BattleContext::Get() {
  return instance.get();
}

void BattleContext::SetBattleInitData(const BattleInitData& data) {
  if (!instance) return;
  instance->initData_ = data;
  // Works on the stored data, after the assignment that would overwrite its choice.
  instance->initData_.SelectBackground();
}

const BattleInitData& BattleContext::GetBattleInitData() {
  static const BattleInitData nothing;
  return instance ? instance->initData_ : nothing;
}
