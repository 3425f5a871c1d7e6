/*
 * Keeps a stack of burns on an entity and pays out their damage in small ticks. A Burn event from
 * the entity itself reaches CatchFire, which adds an entry to burns_ or, when the stack is full,
 * swaps out a weaker one. Update spends the entries, sends their damage as Damaged events and
 * drops those used up. The number left picks a display entity, which follows the burning one until
 * it is replaced or Finalize removes it.
 */
#include "game/battle/combat/burn.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

namespace {

constexpr float kTickTime = 0.134f;
constexpr int kMaxDisplayLevel = 5;

}  // namespace

BattleBurnComp* BattleEntity::GetBurnComp() const {
  return static_cast<BattleBurnComp*>(GetComponent(BattleComponent::kBurn));
}

// Only whole seconds count.
BattleBurnComp::BurnDamageData::BurnDamageData(int attackerId, int damage, float seconds)
    : attacker_id(attackerId),
      ticks(ToInt(static_cast<float>(ToInt(seconds)) / kTickTime)),
      tick_damage(ticks > 0 ? static_cast<float>(damage) / static_cast<float>(ticks) : 0) {}

// A burn of 110 damage over 3 seconds has 22 ticks (3 / 0.134 = 22.4) of 5 damage each; after 12
// ticks this gives 50, the strength that CatchFire and Replace compare.
int BattleBurnComp::BurnDamageData::GetRemainingDamage() const {
  return ToInt(static_cast<float>(ticks) * tick_damage);
}

float BattleBurnComp::BurnDamageData::PopBurnDamage() {
  if (ticks <= 0) return 0;
  --ticks;
  return tick_damage;
}

BattleBurnComp::BattleBurnComp(BattleEntity* entity) : BattleComponent(entity) {
  entity->RegisterEventHandler(this);
}

void BattleBurnComp::Prepare(const TemplateReader& data) {
  displayScale_ = data.Number("display_scale", 1);
  const BattleEntity* maker = GetEntity()->GetMaker();
  const BattleBurnComp* heritage = maker && data.Flag("inherit_from_maker") ? maker->GetBurnComp() : nullptr;
  // The copy takes ticks and timers as they stand; from then on both entities burn separately.
  if (heritage) burns_ = heritage->burns_;
}

void BattleBurnComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity()) return;
  if (const auto* burn = event.As<Burn>()) CatchFire(*burn);
}

void BattleBurnComp::CatchFire(const Burn& fire) {
  const BurnDamageData burn(fire.attackerId, fire.damage, fire.seconds);
  // The limit comes with the new fire, and a first burn is taken even if that limit is 0.
  if (burns_.empty() || static_cast<int>(burns_.size()) < fire.stackLimit) {
    burns_.push_back(burn);
  } else if (fire.stackLimit < 2) {
    Replace(0, burn);
  } else {
    // Of equal ones the youngest goes.
    size_t weakest = 0;
    for (size_t i = 1; i < burns_.size(); ++i) {
      if (burns_[i].GetRemainingDamage() <= burns_[weakest].GetRemainingDamage()) weakest = i;
    }
    Replace(weakest, burn);
  }
}

void BattleBurnComp::Replace(size_t place, const BurnDamageData& burn) {
  if (burns_[place].GetRemainingDamage() >= burn.GetRemainingDamage()) return;
  // Removing the old entry and adding the new one at the end keeps burns_ in order of arrival, on
  // which the tie rule in CatchFire rests.
  burns_.erase(burns_.begin() + static_cast<std::ptrdiff_t>(place));
  burns_.push_back(burn);
}

void BattleBurnComp::Update(float dt) {
  if (!GetEntity()->IsInBattle() || burns_.empty()) return;
  // Whoever hears of the damage may set new fires.
  for (size_t i = 0; i < burns_.size(); ++i) {
    burns_[i].timer += dt;
    if (burns_[i].timer <= kTickTime) continue;
    burns_[i].timer = 0;
    // The tick is spent before the check below, so a burn runs down without harm while the entity
    // can't be attacked.
    const int damage = ToInt(burns_[i].PopBurnDamage());
    if (!GetEntity()->CanBeAttacked()) continue;
    GetEntity()->BroadCastEvent(Damaged{damage, true, burns_[i].attacker_id});
  }
  std::erase_if(burns_, [](const BurnDamageData& burn) { return burn.ticks < 1; });

  const int level = std::min(static_cast<int>(burns_.size()), kMaxDisplayLevel);
  // The update that spends the last burn gets here with level 0 and clears the display; later ones
  // return at the top.
  if (level != displayLevel_) MakeDisplayEntity(level);
  if (BattleEntity* display = display_.Get()) display->SetPosition(GetEntity()->GetAttackeeCenter());
}

void BattleBurnComp::Finalize() {
  RemoveDisplayEntity();
}

void BattleBurnComp::MakeDisplayEntity(int level) {
  RemoveDisplayEntity();
  // Must follow RemoveDisplayEntity, which sets the level back to 0.
  displayLevel_ = level;
  if (level == 0) return;
  display_ = SpawnEntity({.templateId = "burn_debuf_display_" + std::to_string(level),
                          .maker = GetEntity(),
                          .position = GetEntity()->GetAttackeeCenter(),
                          .scale = displayScale_});
}

void BattleBurnComp::RemoveDisplayEntity() {
  if (BattleEntity* display = display_.Get()) display->BroadCastEvent(Destroyed{});
  display_ = EntityRef();
  displayLevel_ = 0;
}
