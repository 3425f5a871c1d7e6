/*
 * Casts a spell on drops whenever the cool time is up, sweeping meanwhile; timer_ restarts from
 * zero once Action() returns true.
 */
#include "game/battle/content/monsters/drop_item_magician.h"

void BattleDropItemMagician::Prepare() {
  SideMonster::Prepare();
  magic_ = BattleMagicFactory::Create(GetEntity());
  magicCoolTime_ = ReadData().Number("magic_cool_time");
}

void BattleDropItemMagician::Act(float dt) {
  if (magic_ && magic_->phase == BattleDropItemMagic::kWaiting && timer_ >= magicCoolTime_) {
    timer_ -= magicCoolTime_;
    magic_->phase = BattleDropItemMagic::kCasting;
    // The phase is kCasting by now, so a nested pass cannot enter this branch again.
    return UpdateControl(0);
  }
  if (magic_ && magic_->phase == BattleDropItemMagic::kCasting && magic_->Action()) timer_ = 0;
  Sweep(dt);
}
