/*
 * Runs an entity through a set of states: an entrance if it has one, attacks at intervals while
 * idle, and after a large enough loss of hit points a move by way of vanishing, moving and
 * appearing. Damage events begin the move, and UpdateControl carries it on, one state a call.
 * Where a state ends with UpdateControl(0), the next one runs in the same frame and no time is
 * added. Intervals, rests and moves are all measured on elapsed_, which stands still outside
 * battle.
 */
#include "game/battle/content/movement/teleport_move_control.h"

#include <algorithm>

#include "game/battle/combat/companions.h"
#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_entity.h"

BattleTeleportMoveControl::BattleTeleportMoveControl(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleTeleportMoveControl::Prepare() {
  const TemplateReader data = ReadData();
  vanishSequence_ = data.Text("teleport_start_sequence_name");
  appearSequence_ = data.Text("teleport_end_sequence_name");
  restTime_ = data.Number("min_teleport_time");
  moveDuration_ = data.Number("teleport_move_duration");
  hpPercentToMove_ = data.Integer("hp_percent_on_teleport_start");
  firstAttack_ = {data.Text("first_idle_pattern_template_id"), data.Number("first_idle_pattern_interval")};
  for (const TemplateReader& pattern : data.Child("pattern_group").Children("pattern")) {
    places_.push_back({{pattern.Length("pos_x"), pattern.Length("pos_y")},
                       {pattern.Text("template_id"), pattern.Number("interval")}});
  }
  hpRate_ = GetEntity()->GetHpRate();
  entrance_ = MakeModule<BattleEntranceModule>(GetEntity(), data);
  if (entrance_) state_ = kEntering;
}

void BattleTeleportMoveControl::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  // moveTime_ is 0 until the first move, so the rest time holds that one back too. Without places
  // PickOtherThan would have nothing to draw from.
  if (!event.Is<Damaged>() || places_.empty() || elapsed_ < moveTime_ + restTime_) return;
  const float hpRate = GetEntity()->GetHpRate();
  // Small losses add up, since hpRate_ changes only when a move begins. With 10 percent to lose
  // and a last move at 80, it stays at 75 and goes at 65.
  if (hpRate * 100 >= hpRate_ * 100 - hpPercentToMove_) return;
  hpRate_ = hpRate;
  if (entrance_) entrance_->BreakOff();
  entrance_.reset();
  state_ = kVanishing;
  UpdateControl(0);
}

void BattleTeleportMoveControl::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  elapsed_ += dt;
  switch (state_) {
    case kEntering: return Enter(dt);
    case kIdle: return Idle();
    case kVanishing: return Vanish();
    case kMoving: return Move();
    case kAppearing: return Appear();
  }
}

void BattleTeleportMoveControl::Enter(float dt) {
  entrance_->Update(dt);
  if (!entrance_->IsFinished()) return;
  entrance_.reset();
  state_ = kIdle;
  UpdateControl(0);
}

void BattleTeleportMoveControl::Idle() {
  const Attack& attack = place_ < 0 ? firstAttack_ : places_[place_].attack;
  // The clock of the attacks runs on through entrance and moves, so one may be due as soon as it
  // is idle again.
  if (elapsed_ - lastAttackTime_ <= attack.interval) return;
  lastAttackTime_ = elapsed_;
  SpawnEntity(
      {.templateId = attack.templateId, .maker = GetEntity(), .position = GetEntity()->GetAttackeeCenter()});
}

void BattleTeleportMoveControl::Vanish() {
  moveTime_ = elapsed_;
  SetVisible(false);
  if (!vanishSequence_.empty()) PlaySequence(vanishSequence_);
  state_ = kMoving;
  moveStart_ = GetEntity()->GetPosition();
  ChoosePlace();
}

void BattleTeleportMoveControl::ChoosePlace() {
  // The first move draws its place now. Later ones take what was drawn a move ahead, already
  // different from the place they leave.
  place_ = place_ < 0 ? PickOtherThan(-1) : nextPlace_;
  nextPlace_ = PickOtherThan(place_);
}

// Where there is only one, that one.
int BattleTeleportMoveControl::PickOtherThan(int place) const {
  const int count = static_cast<int>(places_.size());
  if (place < 0) return *PickIndex(count);
  // Draws from one fewer and steps over the given place: of 4 places without place 1, the draws 0,
  // 1, 2 become 0, 2, 3. With a single place the draw is empty, and it stays.
  const int other = PickIndex(count - 1).value_or(place);
  return count > 1 && other >= place ? other + 1 : other;
}

void BattleTeleportMoveControl::Move() {
  const engine::Vec2 goal = places_[place_].position;
  const float time = elapsed_ - moveTime_;
  // A duration of 0 is never divided by: it goes on to the goal at once.
  if (time < moveDuration_) {
    GetEntity()->SetPosition(moveStart_ + (goal - moveStart_) * (time / moveDuration_));
    return;
  }
  GetEntity()->SetPosition(goal);
  state_ = kAppearing;
  UpdateControl(0);
}

void BattleTeleportMoveControl::Appear() {
  SetVisible(true);
  if (!appearSequence_.empty()) PlaySequence(appearSequence_);
  state_ = kIdle;
}

// Its gauge goes with it; for the rest there are the sequences.
void BattleTeleportMoveControl::SetVisible(bool visible) {
  GetEntity()->BroadCastEvent(SetAttackeeActive{visible});
  const BattleHPGaugeComp* gauge = GetEntity()->GetHPGuageComp();
  if (BattleEntity* shown = gauge ? gauge->GetHPGauge() : nullptr) shown->SetOpacity(visible ? 255 : 0);
}
