/*
 * Drifts a cloud between the window's sides and makes it strike when the player collects a fitting
 * element. Looted events go through IsStruckBy to LightningSpawn, which changes the look and fires
 * the spawners. UpdateControl catches up on a postponed change of look, lets dark clouds strike by
 * themselves, moves the cloud and removes it once it has been outside long enough. Clouds of one
 * maker share a variable there, which a big cloud sets and the others read in Prepare.
 */
#include "game/battle/content/weapons/cloud.h"

#include "engine/base/window_size.h"
#include "game/battle/ability/ability.h"
#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

namespace {

const std::string kBadWeather = "transform";  // a variable of the big cloud's maker
const std::string kTransform = "transform", kDark = "dark_idle", kRedLightning = "red_lightning";

}  // namespace

void BattleCloudControl::Prepare() {
  const TemplateReader data = ReadData();
  swing_.Prepare(data.Child(BattleCaretMoveModule::kElement));
  canTransform_ = !data.Flag("transform_disable");
  turnGap_ = data.Length("x_pos_gap");
  speed_ = data.Length("speed");
  strikesAlways_ = data.Flag("unlimited_spawn");
  lifeTime_ = data.Number("life_time", 8);
  const auto* longer = Battle::Ability::GetFirstOwn<Battle::Ability::CloudLifeTimeChange>(GetEntity());
  if (longer && longer->probability > Uniform()) lifeTime_ = longer->lifeTime;
  leaveDelay_ = data.Number("disappear_delay_time", 1);
  isBig_ = data.Flag("big_cloud");
  transformDelay_ = data.Number("min_transform_time");
  appear_ = MakeModule<BattleAppearScaleModule>(GetEntity(), data);
  // A big cloud stays without a direction until UpdateControl finds that its maker is gone.
  if (!isBig_) BeginToDrift();

  const BattleEntity* maker = GetEntity()->GetMaker();
  // Read once, so a cloud prepared before the variable was set doesn't turn dark later.
  isDark_ = maker && maker->GetVariables().GetInt(kBadWeather) == 1;
  BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  if (player) player->RegisterEventHandler(this);
}

void BattleCloudControl::BeginToDrift() {
  const engine::Vec2 position = GetEntity()->GetPosition();
  // Heads for the nearer side first: in a window 720 wide, a cloud at 200 goes left.
  direction_ = position.x <= engine::GetWindowSize().width / 2 ? kLeft : kRight;
  swing_.Start(position, direction_ == kLeft);
}

void BattleCloudControl::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* loot = event.As<Looted>();
  if (!loot || (hasStruck_ && !strikesAlways_)) return;
  if (Util::LeftWindow(GetEntity()) || Util::RightWindow(GetEntity())) return;
  if (IsStruckBy(loot->effect)) LightningSpawn();
}

bool BattleCloudControl::IsStruckBy(BattleLooteeEffect::Define loot) const {
  const auto* trigger = Battle::Ability::GetFirstOwn<Battle::Ability::CloudAttackTrigger>(GetEntity());
  // For the ability's own element the roll alone decides, even where the card would have answered.
  // Other elements fall through to the rules of the card.
  if (trigger && trigger->lootElement == loot) return trigger->probability > Uniform();
  const BattleSkillType::Define card = GetEntity()->GetData().skill_type;
  const bool isFriends =
      card == BattleSkillType::kFriendWaterCard || card == BattleSkillType::kFriendLightCard;
  if (loot == BattleLooteeEffect::kWaterElemental) return isFriends || card == BattleSkillType::kLightCard;
  if (loot == BattleLooteeEffect::kLightElemental) return isFriends || card == BattleSkillType::kWaterCard;
  return false;
}

void BattleCloudControl::LightningSpawn() {
  // Comes before the check of the position, so a cloud whose centre is outside changes its look
  // without striking, and keeps its strike.
  Transform();
  const float x = GetEntity()->GetPositionX();
  if (x < 0 || x >= engine::GetWindowSize().width) return;
  // hasStruck_ also holds back a dark cloud that can't transform, for which UpdateControl calls
  // this in every frame.
  if (strikesAlways_ || !hasStruck_) {
    hasStruck_ = true;
    Fire(SwitchSpawner::kAll);
  }
  if (strikesAlways_) GetEntity()->BroadCastEvent(RunSequenceWithTween{kRedLightning, 0});
  BattleEntity* maker = GetEntity()->GetMaker();
  if (isBig_ && maker) maker->GetVariables().Set(kBadWeather, 1);
}

void BattleCloudControl::Transform() {
  if (!canTransform_ || hasTransformed_) return;
  // A big cloud has to be old enough to change. If it is struck at 0.5 seconds with a minimum of
  // 2, shallTransform_ stays set and UpdateControl tries again until 2 seconds are reached. The
  // strike itself isn't put off.
  shallTransform_ = isBig_ && elapsed_ < transformDelay_;
  if (shallTransform_) return;
  hasTransformed_ = true;
  PlaySequence(strikesAlways_ || isDark_ ? kDark : kTransform);
}

void BattleCloudControl::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  elapsed_ += dt;
  if (appear_) appear_->Update(dt);
  if (shallTransform_) Transform();
  if (isDark_ && !hasTransformed_ && !strikesAlways_) LightningSpawn();
  if (strikesAlways_) Transform();
  if (direction_ == kNone && !GetEntity()->GetMaker()) BeginToDrift();
  if (direction_ != kNone) Drift(dt);
  LeaveInTime(dt);
}

void BattleCloudControl::Drift(float dt) {
  swing_.Update(dt);
  const float x = GetEntity()->GetPositionX() + (direction_ == kLeft ? -speed_ : speed_) * dt;
  // The sideways movement comes from the speed, so just the height is taken from the swing.
  GetEntity()->SetPosition({x, swing_.GetPos().y});
  // After its life time the cloud no longer turns, so it drifts out and LeaveInTime can remove it.
  if (elapsed_ >= lifeTime_) return;
  // Testing the direction too keeps a cloud beyond the edge from turning back and forth. With a
  // gap of 50 and a width of 720, it turns at 50 and at 670.
  if (direction_ == kLeft && x - turnGap_ <= 0) {
    direction_ = kRight;
  } else if (direction_ == kRight && x + turnGap_ >= engine::GetWindowSize().width) {
    direction_ = kLeft;
  }
}

void BattleCloudControl::LeaveInTime(float dt) {
  const float x = GetEntity()->GetPositionX();
  const bool isOutside = Util::LeftWindow(x) || Util::RightWindow(x);
  // Counts one unbroken stay outside, and coming back in starts it anew.
  outsideTime_ = isOutside ? outsideTime_ + dt : 0;
  if (outsideTime_ > leaveDelay_) GetEntity()->BroadCastEvent(Remove{});
}
