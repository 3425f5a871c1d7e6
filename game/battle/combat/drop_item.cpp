/*
 * Moves a drop item from its throw to the ship's height and shrinks or holds it on demand.
 * InitializeSpeed works out a start velocity that leads to a chosen landing place. In each update
 * ObeyMagic first turns the state variable into a mode, then the item flies, shrinks or stays put
 * accordingly. While flying, gravity and drag shape the free step, and a magnet may bend it
 * towards the player. A separate helper tells its maker when it is destroyed.
 */
#include "game/battle/combat/drop_item.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/common_const.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_const.h"
#include "game/battle/combat/loot.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

namespace {

constexpr float kRelaunchTime = 0.1f;

// The fallback makes the height in InitializeSpeed 0 when there is no player, so the item then
// gets no sideways speed.
float GetPlayerY(float otherwise) {
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  return player ? player->GetPositionY() : otherwise;
}

}  // namespace

BattleDropItem::BattleDropItem(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleDropItem::Prepare() {
  const TemplateReader data = ReadData();
  speedYRandomize_ = data.Flag("speed_y_randomize");
  posXRandomize_ = data.Flag("pos_x_randomize");
  dwindlingEnable_ = data.Flag("dwindling_enable", true);
  launchPos_ = GetEntity()->GetPosition();
  InitializeSpeed();
}

void BattleDropItem::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  const auto* launch = event.As<SetDropSpeedScale>();
  if (!launch || sender != GetEntity()) return;
  speedScale_ = launch->scale;
  InitializeSpeed();
}

// So that it arrives at the ship's height somewhere in the window.
void BattleDropItem::InitializeSpeed() {
  const BattleConst& rules = BattleConst::Get();
  float speedY = rules.drop_item_init_speed_y * speedScale_;
  if (speedYRandomize_) speedY = Vary(speedY, speedY / 3);
  velocity_ = {0, speedY};

  const engine::Vec2 position = GetEntity()->GetPosition();
  const float height = position.y - GetPlayerY(position.y);
  if (height <= 0) return;
  const float gravity = rules.drop_item_gravity_acceleration;
  // Solves the fall for time, leaving out drag; gravity has to be negative. With speed 200,
  // gravity -400 and height 400 the root is 600, so the flight takes (200 + 600) / 400 = 2
  // seconds.
  flightTime_ = Ratio(speedY + std::sqrt(std::max(0.f, speedY * speedY - 2 * gravity * height)), -gravity, 0);
  // The sideways way is spread over 15% more time: 2 seconds become 2.3, so without drag the item
  // has covered about 87% of it at the ship's height.
  const float time = 1.15f * flightTime_;
  velocity_.x = Ratio(PickTarget(time * rules.drop_item_init_speed_x) - position.x, time, 0);
}

// Where it comes down: rather towards the middle.
float BattleDropItem::PickTarget(float reach) const {
  const float window = engine::GetWindowSize().width, x = GetEntity()->GetPositionX();
  const float width = GetEntity()->GetBoundingBoxSize().width;
  // Keeps the landing place within reach and at least one item width away from both sides.
  const float low = std::max(width, x - reach), high = std::min(window - width, x + reach);
  if (posXRandomize_) return low + (high - low) * Uniform();

  const float eccentricity = std::min(std::abs(x - window / 2) / (window / 2), 1.f);
  // The chance of heading for the middle grows from one half at the centre to 1 at the edge. In a
  // window 640 wide, x 480 has eccentricity 0.5 and so a chance of 0.75.
  const bool toMiddle = Uniform() < (eccentricity + 1) / 2;
  const float end = toMiddle == (x > window / 2) ? low : high;
  const float chance = Uniform();
  // Squaring favours places near the chosen end: a chance of 0.5 goes only a quarter of the way
  // back to x. The limits matter when x itself lies outside them.
  return std::max(low, std::min(end + chance * chance * (x - end), high));
}

void BattleDropItem::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  modeTimer_ += dt;
  if (dwindlingEnable_) ObeyMagic();
  if (mode_ == Mode::kFlying) UpdatePos(dt);
  if (mode_ != Mode::kDwindling) return;
  // Runs before the time check, so the last step lands exactly on the final scale.
  UpdateDwindlingScale();
  if (modeTimer_ < BattleConst::Get().drop_item_dwindle_time) return;
  BattleVariableStorage& variables = GetEntity()->GetVariables();
  if (variables.IsExist(kStateVariable)) {
    // The variable itself has to change, or ObeyMagic would read the old wish in the next update
    // and shrink the item again.
    variables.Set(kStateVariable, kFly);
  } else {
    mode_ = Mode::kFlying;
  }
}

void BattleDropItem::ObeyMagic() {
  if (!VariableStorageHelper::IsExist(kStateVariable, GetEntity())) return;
  const Mode before = mode_;
  switch (VariableStorageHelper::GetInt(kStateVariable, GetEntity())) {
    case kFly: mode_ = Mode::kFlying; break;
    case kDwindle:
    case kDwindleForChange:
      mode_ = Mode::kDwindling;
      dwindleScale_ = VariableStorageHelper::GetFloat(kScaleVariable, GetEntity());
      break;
    case kHeld: mode_ = Mode::kHeld; break;
    case kReleased:
      mode_ = Mode::kFlying;
      // Throws the item anew in each update until the time is over. In the update of the release
      // the timer still counts the earlier mode, so after a longer hold the throw starts one
      // update later.
      if (modeTimer_ < kRelaunchTime) InitializeSpeed();
      break;
    default: break;
  }
  if (mode_ != before) modeTimer_ = 0;
}

void BattleDropItem::UpdateDwindlingScale() {
  const float time = BattleConst::Get().drop_item_dwindle_time;
  const float left = std::max(0.f, 1 - Ratio(modeTimer_, time, 1));
  // Goes from full size to the wanted one: towards 0.5, half the time gives 0.75.
  const float scale = dwindleScale_ + left * (1 - dwindleScale_);
  GetEntity()->SetScale(scale);
  GetEntity()->SetCollisionScale(scale);
}

void BattleDropItem::UpdatePos(float dt) {
  BattleEntity* item = GetEntity();
  velocity_.y += BattleConst::Get().drop_item_gravity_acceleration * dt;
  velocity_ = velocity_ - velocity_ * (GetAirResistance() * dt);
  engine::Vec2 step = velocity_ * dt;
  if (const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity()) {
    magnetLocked_ |= CommonVars::GetFloat(CommonVars::kMagnetTime) > 0 || IsInGoldMagnet(*player);
    if (magnetLocked_ && !Util::IsBattleClosing()) step = PullToPlayer(*player, step);
  }
  item->SetPosition(item->GetPosition() + step);
  if (Util::UnderWindow(item)) item->BroadCastEvent(Remove{});
}

// In later phases things fall faster. What was shrunk falls freely.
float BattleDropItem::GetAirResistance() const {
  if (dwindlingEnable_ && GetEntity()->GetScale() < 1) return 0;
  const BattleConst& rules = BattleConst::Get();
  const int low = rules.drop_item_air_resist_phase_low, high = rules.drop_item_air_resist_phase_high;
  const int phase = CommonVars::GetInt(CommonVars::kPhase);
  float share = 1;
  // Up to the low phase the drag is greatest, from the high one on it is least. With 2 and 6,
  // phase 3 gives a share of 0.75. Testing for the high phase first also avoids dividing by zero
  // when both are equal.
  if (phase > low)
    share = phase >= high ? 0 : 1 - static_cast<float>(phase - low) / static_cast<float>(high - low);
  return std::lerp(rules.drop_item_air_resist_coeff_min, rules.drop_item_air_resist_coeff_max, share);
}

// One pilot attracts gold that comes near.
bool BattleDropItem::IsInGoldMagnet(const BattleEntity& player) const {
  const BattleLooteeComp* lootee = GetEntity()->GetLooteeComp();
  if (!CommonVars::GetBool(CommonVars::kAttractsGold) || !lootee) return false;
  if (lootee->GetEffectType() != BattleLooteeEffect::kGold) return false;
  const BattleConst& rules = BattleConst::Get();
  const float scale = CommonConst::Get().lengthScale;
  const engine::Vec2 way = player.GetPosition() - GetEntity()->GetPosition();
  const float x = Ratio(way.x, rules.player_gold_magnet_range_x * scale, 1);
  const float y = Ratio(way.y, rules.player_gold_magnet_range_y * scale, 1);
  // The range is an ellipse: 0.5 of it on both axes gives 0.5 and is inside, 0.8 on both gives
  // 1.28 and is outside.
  return x * x + y * y < 1;
}

// From its free way over to one that ends at the ship, in half the time of its fall.
engine::Vec2 BattleDropItem::PullToPlayer(const BattleEntity& player, engine::Vec2 step) const {
  // Counts from the item's own age, not from when the magnet took hold, so one caught late is
  // pulled with full force at once.
  const float share = std::min(1.f, Ratio(GetEntity()->GetElapsedtime(), flightTime_ * 0.5f, 1));
  const engine::Vec2 aim = launchPos_ + (player.GetPosition() - launchPos_) * share;
  const engine::Vec2 way = step + (aim - GetEntity()->GetPosition());
  const float length = std::hypot(way.x, way.y);
  // The pull is a quarter longer than the free step, whatever the distance. It is blended in by
  // the square of the share: halfway to full pull it has a weight of 0.25.
  const engine::Vec2 pull = way * (Ratio(std::hypot(step.x, step.y), length, 0) * 1.25f);
  return step + (pull - step) * (share * share);
}

BattleDropItemStopperHelper::BattleDropItemStopperHelper(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleDropItemStopperHelper::HandleBattleEntityEvent(BattleEntity* sender,
                                                          const BattleEntityEventData& event) {
  BattleEntity* maker = GetEntity()->GetMaker();
  if (maker && sender == GetEntity() && event.Is<Destroyed>()) maker->BroadCastEvent(StopperReleased{});
}
