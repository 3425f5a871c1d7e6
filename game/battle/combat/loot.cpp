/*
 * Covers the way of an item from a destroyed monster to the player. The drop component asks the
 * generator for something when its entity is destroyed, the lootee component reads from its
 * template what it gives, and the looter component turns a pick-up into a Looted event for its own
 * entity and a Destroyed event for the item. What the effect does is left to whoever handles
 * Looted.
 */
#include "game/battle/combat/loot.h"

#include "game/battle/battle_context.h"
#include "game/battle/combat/drop_item_generator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/data/client_db.h"

namespace {

// The position is the effect's number, so the order must match BattleLooteeEffect, with kNone
// directly after the last name.
constexpr const char* kEffects[] = {"elemental_fire",
                                    "elemental_water",
                                    "elemental_light",
                                    "elemental_friend",
                                    "magnet",
                                    "power_up",
                                    "shield",
                                    "bomb",
                                    "gold"};

// "magnet" stops at index 4. An unknown name runs on to kNone, and testing for that first keeps
// the loop from reading past the table.
BattleLooteeEffect::Define ToEffect(const std::string& type) {
  int effect = BattleLooteeEffect::kFireElemental;
  while (effect < BattleLooteeEffect::kNone && type != kEffects[effect]) ++effect;
  return static_cast<BattleLooteeEffect::Define>(effect);
}

bool LastsByCharacter(BattleLooteeEffect::Define effect) {
  return effect == BattleLooteeEffect::kMagnet || effect == BattleLooteeEffect::kPowerUp ||
         effect == BattleLooteeEffect::kShield;
}

int GetCharacterBase() {
  const int character = BattleContext::GetBattleInitData().character_no;
  return ClientDb::GetDBAttribute("character", character, "base_character_idx").ToInt();
}

}  // namespace

BattleLooterComp* BattleEntity::GetLooterComp() const {
  return static_cast<BattleLooterComp*>(GetComponent(BattleComponent::kLooter));
}
BattleLooteeComp* BattleEntity::GetLooteeComp() const {
  return static_cast<BattleLooteeComp*>(GetComponent(BattleComponent::kLootee));
}

bool BattleLooterComp::CanLoot() const {
  return GetEntity()->IsInBattle();
}

void BattleLooterComp::Loot(BattleLooteeComp* lootee) {
  if (!CanLoot() || !lootee->CanBeLooted()) return;
  float random = Uniform();
  while (random == 0) random = Uniform();
  GetEntity()->BroadCastEvent(Looted{lootee->GetEffectType(), lootee->GetEffectAmount(), random});
  lootee->GetEntity()->BroadCastEvent(Destroyed{});
}

void BattleLooteeComp::Prepare(const TemplateReader& data) {
  effect_ = ToEffect(data.Text("type"));
  amount_ = data.Number("amount");
  if (LastsByCharacter(effect_)) {
    const int character = GetCharacterBase();
    // The general amount stays unless an entry fits the base character. With 5 in general and 8
    // for base character 2, that character gets 8 and others 5. If several entries fit, the last
    // one wins.
    for (const TemplateReader& effect : data.Children("effect")) {
      if (effect.Integer("base_character_idx") == character) amount_ = effect.Number("amount");
    }
  }
  BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  // Sent after effect_ is set, since the event carries it. Without a player it is simply left out.
  if (player) player->BroadCastEvent(LooteePrepared{effect_});
}

bool BattleLooteeComp::CanBeLooted() const {
  return GetEntity()->IsInBattle();
}

BattleItemDropComp::BattleItemDropComp(BattleEntity* entity) : BattleComponent(entity) {
  entity->RegisterEventHandler(this);
}

void BattleItemDropComp::Prepare(const TemplateReader& data) {
  dropItemGroupId_ = data.Text("drop_item_group_id");
}

void BattleItemDropComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity() || !event.Is<Destroyed>()) return;
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  // Nothing is left without a player, or when the monster is level with or below it: with the
  // player at y 200, a monster at 200 leaves nothing and one at 201 may.
  if (!player || player->GetPositionY() >= sender->GetPositionY()) return;
  BattleContext::GetDropItemGenerator()->ProcessDropItemGeneration(sender, dropItemGroupId_);
}
