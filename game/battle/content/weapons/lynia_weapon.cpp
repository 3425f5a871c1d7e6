/*
 * Listens to the player's loot and remembers the last element for a limited time; the shots fired
 * at each interval take their template from it. When the time is up, element_ falls back to kNone
 * and with it to the default shot.
 */
#include "game/battle/content/weapons/lynia_weapon.h"

#include "game/app/common_vars.h"
#include "game/app/util_convert.h"
#include "game/battle/battle_context.h"
#include "game/battle/content/movement/fire_gate.h"
#include "game/battle/entity/battle_playground.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"

BattleLyniaWeapon::BattleLyniaWeapon(BattleEntity* entity) : BattleEntityControl(entity) {
  // Loot events are heard from the player, not from the weapon's own entity. Without a player at
  // this moment only default shots come.
  if (BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity()) player->RegisterEventHandler(this);
}

void BattleLyniaWeapon::Prepare() {
  const TemplateReader data = ReadData();
  // element_ is the index, so the order must match the values of Element, with the default last.
  shotIds_ = {data.Text("fire_template_id"), data.Text("water_template_id"), data.Text("light_template_id"),
              data.Text("default_template_id")};
  elementDuration_ = data.Number("element_duration", 4);
  interval_ = data.Number("delay_before", 2);
  isPowerUp_ = data.Flag("power_up");
}

void BattleLyniaWeapon::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  shotTime_ += dt;
  elementTime_ += dt;
  if (elementTime_ > elementDuration_) element_ = kNone;
  // While firing is not possible shotTime_ runs on, so a shot can follow as soon as it is.
  if (shotTime_ <= interval_ || !BattleIsPossibleFiredModule::IsPossibleFired()) return;
  // Restarted before the turn is checked, so a turn of the other kind costs a whole interval.
  shotTime_ = 0;
  if (!BattleIsPossibleFiredModule::IsTurnOf(isPowerUp_)) return;
  SpawnEntity(
      {.templateId = shotIds_[element_], .maker = GetEntity(), .position = GetEntity()->GetPosition()});
}

void BattleLyniaWeapon::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* loot = event.As<Looted>();
  if (!loot) return;
  Element element = kNone;
  switch (loot->effect) {
    case BattleLooteeEffect::kFireElemental: element = kFire; break;
    case BattleLooteeEffect::kWaterElemental: element = kWater; break;
    case BattleLooteeEffect::kLightElemental: element = kLight; break;
    case BattleLooteeEffect::kFriendElemental: element = GetFriendElement(); break;
    default: break;
  }
  if (element == kNone) return;
  element_ = element;
  // Durations do not add up: with 4 seconds, collecting again after 3 leaves 4, not 5.
  elementTime_ = 0;
}

// The friends who can be hired bring a card of tomorrow's element.
BattleLyniaWeapon::Element BattleLyniaWeapon::GetFriendElement() {
  CardType type = CardType::kNone;
  if (LobbyContext::IsLoadedTodayCard()) {
    type = LobbyContext::GetTomorrowCardType();
  } else if (CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToBattleTest) {
    // back() needs at least one card in the list.
    const int card = BattleContext::GetBattleInitData().card_skills.back().card_no;
    type = Util::ToCardType(ClientDb::GetDBAttribute("card", card, "today_card_type").ToString());
  }
  switch (type) {
    case CardType::kFire: return kFire;
    case CardType::kWater: return kWater;
    case CardType::kLight: return kLight;
    default: return kNone;
  }
}
