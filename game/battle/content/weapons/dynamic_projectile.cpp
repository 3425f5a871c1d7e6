/*
 * Lets generators among the monsters change a projectile's push and spin in flight. UpdateControl
 * registers with a generator of each kind once one is in battle, and their events then alter
 * flight_, which the base class uses to move the shot. The shot's own push and spin are kept
 * aside, to be restored when a generator switches off.
 */
#include "game/battle/content/weapons/dynamic_projectile.h"

#include <algorithm>

#include "game/battle/entity/battle_playground.h"

namespace {

const std::string kForceGenerator = "dynamic_force_generator", kSpinGenerator = "dynamic_spin_generator";

}  // namespace

void BattleDynamicProjectile::Prepare() {
  const TemplateReader data = ReadData();
  PrepareFlight(data);
  // Has to follow PrepareFlight, which fills flight_ from the template.
  ownPush_ = flight_.push;
  ownSpin_ = flight_.spinSpeed;
  minSpin_ = data.Number("min_spin_speed");
  maxSpin_ = data.Number("max_spin_speed", 360);
}

void BattleDynamicProjectile::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  RegisterOnce<RegisterWithForceGenerator>(knowsForceGenerator_, kForceGenerator);
  RegisterOnce<RegisterWithSpinGenerator>(knowsSpinGenerator_, kSpinGenerator);
  if (isSpun_) Spin(dt);
  BattleProjectile::UpdateControl(dt);
}

template <class Registration>
void BattleDynamicProjectile::RegisterOnce(bool& isRegistered, const std::string& species) {
  const BattlePlayground* playground = BattlePlayground::Get();
  // Tried again in each frame until a generator is in battle. After that the flag stays set, so
  // the shot never registers with a second one of that species.
  if (isRegistered || playground->CountSpecies(species) < 1) return;
  const auto& monsters = playground->GetEntityList(BattleEntityData::kMonster);
  const auto generator = std::ranges::find_if(monsters, [&](const BattleEntity* monster) {
    return monster->IsInBattle() && monster->GetData().species == species;
  });
  if (generator == monsters.end()) return;
  isRegistered = true;
  (*generator)->BroadCastEvent(Registration{GetEntity()->GetTag()});
}

void BattleDynamicProjectile::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* force = event.As<DynamicForce>();
  if (force && ownPush_.acceleration > 0) {  // only shots with a push of their own feel others
    // The generator's push replaces the shot's own instead of adding to it.
    flight_.push = force->on ? FlightLaw::Push{force->angle, force->acceleration, true} : ownPush_;
  }
  if (const auto* spin = event.As<DynamicSpin>()) {
    isSpun_ = spin->on;
    spinAcceleration_ = spin->acceleration;
    // Each spin event starts again from the shot's own spin, whether it switches the generator on
    // or off.
    gainedSpin_ = 0;
    flight_.spinSpeed = ownSpin_;
  }
}

void BattleDynamicProjectile::Spin(float dt) {
  gainedSpin_ += spinAcceleration_ * dt;
  // With an own spin of 90 and an acceleration of 100, half a second gives 140. At 3 seconds the
  // sum of 390 is cut to the default limit of 360.
  flight_.spinSpeed = std::max(minSpin_, std::min(maxSpin_, ownSpin_ + gainedSpin_));
}
