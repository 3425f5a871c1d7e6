/*
 * Lets a caster interfere with items while they fly. Action runs during a cast: it looks for an
 * item by age or place, marks it through a state variable on the item, and returns true once the
 * cast is over. That variable is the shared memory between all magics, since an item that carries
 * it is passed over by every later search. The dwindle magic ends at once, the change magic needs
 * several frames, and the stop magic keeps hold of its item after the cast has ended.
 */
#include "game/battle/combat/drop_item_magic.h"

#include "game/battle/battle_const.h"
#include "game/battle/combat/drop_item.h"
#include "game/battle/combat/loot.h"
#include "game/battle/entity/battle_playground.h"

namespace {

constexpr float kWindow = 0.1f;  // seconds in which a magic can catch an item

}  // namespace

BattleDropItemMagic::BattleDropItemMagic(BattleEntity* caster, const TemplateReader& data)
    : BattleObject(caster),
      dwindlingScale_(data.Number("dwindling_scale")),
      effectTemplateId_(data.Text("effect_template_id")) {
  const BattleConst& rules = BattleConst::Get();
  // An item thrown up at speed v under gravity -g is highest after v / g seconds, hence the minus
  // sign. With speed 300, gravity -600 and a "magic_start_time" of 0.1, the magic starts at an age
  // of 0.5 + 0.1 = 0.6 seconds.
  const float apexTime = Ratio(rules.drop_item_init_speed_y, -rules.drop_item_gravity_acceleration, 0);
  startTime_ = apexTime + data.Number("magic_start_time");
}

template <class Test>
BattleEntity* BattleDropItemMagic::FindItem(Test test) const {
  for (BattleEntity* item : BattlePlayground::Get()->GetEntityList(BattleEntityData::kDropItem)) {
    if (!item->IsInBattle() || item->OutOfWindow()) continue;
    // The mere existence of the variable counts, not its value, so a released item is not caught a
    // second time.
    if (VariableStorageHelper::IsExist(BattleDropItem::kStateVariable, item)) continue;
    if (test(item)) return item;
  }
  return nullptr;
}

// Measured by the item's own age, not by the cast. With a start time of 0.6 it holds from 0.6 to
// 0.7 seconds, both ends included.
bool BattleDropItemMagic::IsAtApex(const BattleEntity* item) const {
  const float time = item->GetElapsedtime() - startTime_;
  return time >= 0 && time <= kWindow;
}

// Setting the state is what hides the item from further searches, so it is done even if no effect
// can be spawned. The effect starts at the caster, is turned towards the item and gets the item's
// tag to aim at.
void BattleDropItemMagic::Enchant(BattleEntity* item, int state) {
  item->GetVariables().Set(BattleDropItem::kStateVariable, state);
  BattleEntity* caster = GetEntity();
  const engine::Vec2 from = caster->GetPosition();
  BattleEntity* effect = SpawnEntity({.templateId = effectTemplateId_,
                                      .maker = caster,
                                      .position = from,
                                      .rotation = AngleTo(from, item->GetPosition(), 0)});
  if (effect) effect->BroadCastEvent(AimAtTarget{item->GetTag(), false, caster->GetTag()});
}

void BattleDropItemMagic::Shrink(BattleEntity* item, int state) {
  item->GetVariables().Set(BattleDropItem::kScaleVariable, dwindlingScale_);
  Enchant(item, state);
}

// Returns true so that an Action can end the cast and report it in one statement.
bool BattleDropItemMagic::EndCast() {
  phase = kWaiting;
  return true;
}

bool BattleDwindleMagicData::Action() {
  BattleEntity* item = FindItem([this](const BattleEntity* item) { return IsAtApex(item); });
  if (!item) return false;
  Shrink(item, BattleDropItem::kDwindle);
  return EndCast();
}

BattleChangeMagicData::BattleChangeMagicData(BattleEntity* caster, const TemplateReader& data)
    : BattleDropItemMagic(caster, data), spawnTemplateId_(data.Text("spawn_template_id")) {}

bool BattleChangeMagicData::Action() {
  // The id tells "nothing chosen yet" from "chosen, but gone": a lost target still has an id while
  // Get gives null. The loop below ends because Shrink marks each item, and FindItem then skips
  // it.
  if (target_.GetId() == EntityRef::kNoId) {
    // It catches all that are there, but only the last one changes.
    while (BattleEntity* item = FindItem([this](const BattleEntity* item) { return IsAtApex(item); })) {
      Shrink(item, BattleDropItem::kDwindleForChange);
      target_ = item;
    }
    return false;
  }
  BattleEntity* item = target_.Get();
  // If the target vanished while shrinking, forgetting it lets the next frame search again within
  // the same cast. Otherwise the cast waits until the item's scale is exactly the one that Shrink
  // stored, and only then swaps it.
  if (!item) target_ = EntityRef();
  if (!item || item->GetScale() != dwindlingScale_) return false;
  target_ = EntityRef();
  item->BroadCastEvent(Destroyed{});
  SpawnEntity({.templateId = spawnTemplateId_, .maker = GetEntity(), .position = item->GetPosition()});
  return EndCast();
}

// The three flags must stay in the order of the elemental effects, because CanStop uses the effect
// type as their index.
BattleStopMagicData::BattleStopMagicData(BattleEntity* caster, const TemplateReader& data)
    : BattleDropItemMagic(caster, data),
      stopperTemplateId_(data.Text("stopper_helper_template_id")),
      minY_(data.Length("min_stop_pos_y")),
      maxY_(data.Length("max_stop_pos_y")),
      stopsElemental_{data.Flag("stop_fire_elemental"), data.Flag("stop_water_elemental"),
                      data.Flag("stop_light_elemental")} {
  caster->RegisterEventHandler(this);
}

bool BattleStopMagicData::CanStop(const BattleEntity* item) const {
  constexpr float kFlightBefore = 0.5f;
  const BattleLooteeComp* lootee = item->GetLooteeComp();
  const float y = item->GetPositionY();
  // The range check must come before the array access: friend elementals, magnets and the like lie
  // beyond the three flags and are refused here.
  return lootee && lootee->GetEffectType() <= BattleLooteeEffect::kLightElemental &&
         stopsElemental_[lootee->GetEffectType()] && y >= minY_ && y <= maxY_ &&
         item->GetElapsedtime() >= kFlightBefore;
}

bool BattleStopMagicData::Action() {
  const BattleEntity* held = heldItem_.Get();
  // One item at a time: while the earlier one is still in battle the cast goes on without result.
  // An item that has left the battle no longer blocks, even if it was never released.
  if (held && held->IsInBattle()) return false;
  BattleEntity* item = FindItem([this](const BattleEntity* item) { return CanStop(item); });
  if (!item) return false;
  Enchant(item, BattleDropItem::kHeld);
  heldItem_ = item;
  SpawnEntity({.templateId = stopperTemplateId_, .maker = GetEntity(), .position = item->GetPosition()});
  return EndCast();
}

// Both events count only when the magician is their sender, so the stopper's release has to reach
// this handler through the magician.
void BattleStopMagicData::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender == GetEntity() && (event.Is<Destroyed>() || event.Is<StopperReleased>())) ReleaseDropItem();
}

void BattleStopMagicData::ReleaseDropItem() {
  BattleEntity* item = heldItem_.Get();
  if (item && item->IsInBattle())
    item->GetVariables().Set(BattleDropItem::kStateVariable, BattleDropItem::kReleased);
  heldItem_ = EntityRef();
  phase = kWaiting;
}

std::unique_ptr<BattleDropItemMagic> BattleMagicFactory::Create(BattleEntity* caster) {
  // The reader is a local, so the magics must copy what they need from it in their constructors
  // and keep no reference.
  const TemplateReader data = caster->GetTemplate().Child("drop_item_magician_control_data");
  const std::string type = data.Text("magic_type");
  if (type == "dwindle") return std::make_unique<BattleDwindleMagicData>(caster, data);
  if (type == "change") return std::make_unique<BattleChangeMagicData>(caster, data);
  if (type == "stop") return std::make_unique<BattleStopMagicData>(caster, data);
  return nullptr;
}
