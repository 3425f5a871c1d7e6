/*
 * Runs a monster through its entrance, if it has one, and then hands each frame in battle to Act.
 * The sweep is started either in Prepare or when the entrance ends, so it has a start and a side
 * before Act first runs.
 */
#include "game/battle/content/movement/side_monster.h"

#include "engine/base/window_size.h"
#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_entity.h"

void SideMonster::Prepare() {
  const TemplateReader data = ReadData();
  sweep_.Prepare(data.Child(BattleCaretMoveModule::kElement));
  entrance_ = MakeModule<BattleEntranceModule>(GetEntity(), data);
  if (!entrance_) sweep_.Start(GetEntity()->GetPosition(), FlipCoin());
}

void SideMonster::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  lastTimer_ = timer_;
  timer_ += dt;
  if (entrance_) {
    Enter(dt);
  } else {
    Act(dt);
  }
}

void SideMonster::Enter(float dt) {
  entrance_->Update(dt);
  if (!entrance_->IsFinished()) return;
  sweep_.Start(entrance_->GetPos(), arrival_.toRandomSide ? FlipCoin() : IsInLeftHalf());
  timer_ = arrival_.keepsSurplus ? entrance_->GetSurplus() : 0;
  entrance_.reset();
  OnArrived();
  // With entrance_ gone this goes to Act, still in the same frame. A dt of 0 adds no time, and
  // leaves lastTimer_ equal to timer_.
  if (arrival_.actsAtOnce) UpdateControl(0);
}

void SideMonster::Sweep(float dt) {
  sweep_.Update(dt);
  GetEntity()->SetPosition(sweep_.GetPos());
}

bool SideMonster::IsInLeftHalf() const {
  return GetEntity()->GetPositionX() < engine::GetWindowSize().width / 2;
}
