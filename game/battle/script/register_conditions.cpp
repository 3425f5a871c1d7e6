// What scripts can ask and wait for: a row for each "type" of condition.
#include <algorithm>

#include "game/app/common_vars.h"
#include "game/app/util_convert.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/battle/script/event_conditions.h"
#include "game/battle/script/find_entity_helper.h"
#include "game/battle/script/interpreters.h"
#include "game/battle/script/state_conditions.h"
#include "game/data/client_db.h"

namespace {

using Entity = BattleEntity;
using Data = TemplateReader;
using Question = BattleStateCond::Question;
using Filter = BattleEventCond::Filter;

// A question to the battle, made from the condition's element.
void Ask(const char* name, BattleStateCond::Reader read) {
  // One row serves every trigger: the entity and the trigger come with each creation, and only
  // read is kept from the registration.
  GetConditionFactory().Add(name, [read](Entity* entity, BattleTriggerComp* trigger) {
    return std::make_unique<BattleStateCond>(entity, trigger, read);
  });
}

// An event of somebody; the element says which ones count.
void Await(const char* name, BattleEventCond::Source source, BattleEventCond::Reader read,
           BattleBaseCondition::Scope scope = BattleBaseCondition::Scope::kAny) {
  // BattleEventCond takes its reader as a plain function pointer, so the lambdas passed here must
  // not capture anything. What they need from the element goes into the Filter they return.
  GetConditionFactory().Add(name, [=](Entity* entity, BattleTriggerComp* trigger) {
    return std::make_unique<BattleEventCond>(entity, trigger, source, read, scope);
  });
}

// An event of the entity itself, whatever its values.
template <class Event>
void Await(const char* name, BattleBaseCondition::Scope scope = BattleBaseCondition::Scope::kAny) {
  // Captures nothing, so that it converts to a Reader; the kind of event is known from the
  // template argument alone. The filter ignores who sent the event, since the condition listens to
  // its own entity only.
  constexpr auto read = [](Entity*, const Data&) -> Filter {
    return [](Entity*, const BattleEntityEventData& event) { return event.Is<Event>(); };
  };
  Await(name, BattleEventCond::kEntity, read, scope);
}

template <class T>
void Add(const char* name) {
  GetConditionFactory().Add<T>(name);
}

// -- Cards and elementals

// The card to which an entity belongs: 0 to 3; 4 without one.
int GetCardSlot(const Entity* entity) {
  const BattleSkillType::Define skillType = entity->GetData().skill_type;
  // Skill types behind kFriendFireCard share its slot. The 4 is no index into the cards, so
  // callers have to test for it before GetCard.
  return skillType == BattleSkillType::kNone ? 4 : std::min<int>(skillType, BattleSkillType::kFriendFireCard);
}

const BattleCardSkillData& GetCard(int slot) {
  // The slot is not checked here and has to be from 0 to 3.
  return BattleContext::GetBattleInitData().card_skills[slot];
}

// The position of a name is the slot of its card, and Elementals also uses it as the number of the
// effect. Reordering the names changes both.
constexpr const char* kCards[] = {"fire", "water", "light", "friend"};

// Elementals by their names: "fire_elemental", "self_elemental" for that of the entity's card,
// "all_elemental".
class Elementals {
 public:
  Elementals(const Entity* entity, const std::string& name) : any_(name == "all_elemental") {
    for (int i = 0; i < 4; ++i) {
      // "water_elemental" is found at i = 1, so effect_ becomes 1; this relies on the elemental
      // effects being numbered like the slots.
      if (name == std::string(kCards[i]) + "_elemental") effect_ = i;
    }
    // For an entity without a card effect_ stays kNone, just as it does for an unknown name.
    if (name == "self_elemental" && GetCardSlot(entity) < 4) effect_ = GetCardSlot(entity);
  }
  bool Has(BattleLooteeEffect::Define effect) const {
    // "all_elemental" relies on the order of the enum: whatever comes up to kFriendElemental
    // counts.
    return any_ ? effect <= BattleLooteeEffect::kFriendElemental : effect == effect_;
  }
  bool HasAny() const { return any_; }

 private:
  bool any_;
  int effect_ = BattleLooteeEffect::kNone;
};

Filter ReadLoot(Entity* entity, const Data& data) {
  const std::string check = data.Text("check_type");
  const bool isStrong = check.ends_with("_ex");
  // The length of the ending to cut off: "fire_elemental_ex" loses 3 characters and
  // "fire_elemental_normal" loses 7, and both leave "fire_elemental" for Elementals.
  const size_t ending = isStrong ? 3 : check.ends_with("_normal") ? 7 : 0;
  return [isStrong, elementals = Elementals(entity, check.substr(0, check.size() - ending))](
             Entity*, const BattleEntityEventData& event) {
    const auto* loot = event.As<Looted>();
    // An amount of 2 or more is the strong kind. "fire_elemental_ex" takes 2 but not 1, and
    // "fire_elemental", with or without "_normal", takes 1 but not 2. For "all_elemental" the
    // amount does not matter.
    return loot && elementals.Has(loot->effect) && (elementals.HasAny() || isStrong == (loot->amount >= 2));
  };
}

Filter ReadSpawnedDropItem(Entity* entity, const Data& data) {
  return [elementals = Elementals(entity, data.Text("check_type"))](Entity*,
                                                                    const BattleEntityEventData& event) {
    // Here the name is used whole and the amount is not asked, so an ending such as "_ex" would
    // match no elemental.
    const auto* item = event.As<LooteePrepared>();
    return item && elementals.Has(item->effect);
  };
}

// What was settled before the battle has the same answer all the time.
Question Always(bool answer) {
  // The answer is computed while the element is read, and the question only repeats it.
  return [answer] { return answer; };
}

Question ReadEquipCard(Entity*, const Data& data) {
  bool fits = true;
  for (int slot = 0; slot < 4; ++slot) {
    const int wanted = data.Integer((std::string(kCards[slot]) + "_card_no").c_str());
    // A 0 asks nothing of its slot. With 7 for water and 0 for the others, only the card in slot 1
    // has to be number 7.
    fits = fits && (wanted == 0 || wanted == GetCard(slot).card_no);
  }
  return Always(fits);
}

Question ReadCardGrade(Entity*, const Data& data) {
  const std::string type = data.Text("card_type");
  // An unknown type is found at the end of the array, which gives slot 4.
  const auto slot = static_cast<int>(std::ranges::find(kCards, type) - kCards);
  // The order matters: the slot is tested before GetCard uses it as an index, and an empty slot is
  // ruled out before its grade is compared, so even "<" does not hold for a missing card.
  return Always(slot < 4 && GetCard(slot).skill_type != BattleSkillType::kNone &&
                ComparedWith(data, "rhs")(static_cast<float>(GetCard(slot).grade)));
}

Question ReadMagicStone(Entity* entity, const Data& data) {
  const int slot = GetCardSlot(entity), number = data.Integer("magic_stone_no");
  // Without a card the slot is 4, and the test in front keeps it from being used as an index. One
  // matching ability on the entity's own card is enough.
  return Always(slot < 4 && std::ranges::any_of(GetCard(slot).abilities, [&](const auto& ability) {
                  return ability.ability_no == number;
                }));
}

Question ReadCharacterBase(Entity*, const Data& data) {
  const int character = BattleContext::GetBattleInitData().character_no;
  // Compares the base and not the character itself, so all characters with the same
  // base_character_idx fit.
  return Always(data.Integer("character_base_id") ==
                ClientDb::GetDBAttribute("character", character, "base_character_idx").ToInt());
}

// -- Others in the battle

Question ReadCategoryCount(Entity*, const Data& data) {
  const auto category = BattleEntityData::ToCategory(data.Text("category"));
  // A text that yields kCategoryCount makes the answer false for good, and no list is asked for
  // it.
  if (category == BattleEntityData::kCategoryCount) return Always(false);
  return [category, rhs = ComparedWith(data, "rhs")] {
    const auto& entities = BattlePlayground::Get()->GetEntityList(category);
    // The list can hold entities that are not in the battle, so they are filtered here, at every
    // question.
    return rhs(static_cast<float>(std::ranges::count_if(entities, &Entity::IsInBattle)));
  };
}

Question ReadDistance(Entity* entity, const Data& data) {
  return [entity, target = FindEntityHelper(entity, data), distance = ComparedWith(data, "distance")] {
    const Entity* other = target.Get();
    // Only the horizontal distance counts, whichever side the other is on: 100 and 130 are 30
    // apart. Once the target is gone the answer is false, even for ">".
    return other && distance(std::abs(other->GetPositionX() - entity->GetPositionX()));
  };
}

void AddQuestions() {
  // -- The entity
  Add<BattleTimeElapsedCond>("time_elapsed");
  Add<BattlePosYApproachCond>("pos_y_approach");
  Add<BattleEntityXMoveCond>("move_check");
  Ask("pos_x_approach", [](Entity* entity, const Data& data) -> Question {
    // The bounds belong to the range: if x is 200 and range 10, positions from 190 to 210 hold.
    return [entity, x = data.Length("pos_x"), range = data.Length("range", 1)] {
      return std::abs(x - entity->GetPositionX()) <= range;
    };
  });
  Ask("hp_expr", [](Entity* entity, const Data& data) -> Question {
    // Scripts give hit points in percent: a rate of 0.5 is compared as 50.
    return [entity, hp = ComparedWith(data, "hp")] { return hp(entity->GetHpRate() * 100); };
  });
  // Also holds for an entity that never had a master, because only the present state is asked. The
  // same goes for "maker_disappear".
  Ask("master_disappear",
      [](Entity* entity, const Data&) -> Question { return [entity] { return !entity->GetMaster(); }; });
  Ask("maker_disappear",
      [](Entity* entity, const Data&) -> Question { return [entity] { return !entity->GetMaker(); }; });
  Ask("root_spawner_disappear", [](Entity* entity, const Data&) -> Question {
    // The root is taken once, when the element is read, and the reference then tells whether that
    // entity is still there. Master and maker are asked anew each time.
    return [root = EntityRef(entity->GetRoot())] { return !root; };
  });
  Ask("magic_stone_check", ReadMagicStone);

  // -- The battle
  Ask("phase_expr", [](Entity*, const Data& data) -> Question {
    // The phase is a whole number, turned into a float because ComparedWith compares floats.
    return [rhs = ComparedWith(data, "rhs")] {
      return rhs(static_cast<float>(CommonVars::GetInt(CommonVars::kPhase)));
    };
  });
  Ask("play_gauge_expr", [](Entity*, const Data& data) -> Question {
    // Compared as it is stored, without the factor 100 of "hp_expr"; "refill_play_gauge" sets it
    // to 1, so limits are written on that scale.
    return [rhs = ComparedWith(data, "rhs")] { return rhs(CommonVars::GetFloat(CommonVars::kPlayGauge)); };
  });
  Ask("stage_grade_expr", [](Entity*, const Data& data) -> Question {
    return [rhs = ComparedWith(data, "rhs")] {
      return rhs(static_cast<float>(BattleCoordinator::Get()->GetStageGrade()));
    };
  });
  Ask("count_entity_species", [](Entity*, const Data& data) -> Question {
    return [species = data.Text("species"), count = ComparedWith(data, "count")] {
      return count(static_cast<float>(BattlePlayground::Get()->CountSpecies(species)));
    };
  });
  Ask("count_entity_category", ReadCategoryCount);
  Ask("pos_x_distance", ReadDistance);
  // The function itself is the question; the element has nothing to add.
  Ask("close_battle", [](Entity*, const Data&) -> Question { return &Util::IsBattleClosing; });
  Ask("stage_clear", [](Entity*, const Data&) -> Question {
    return [] { return CommonVars::GetBool(CommonVars::kStageCleared); };
  });
  Ask("basic_weapon_fire_state", [](Entity*, const Data& data) -> Question {
    // Compares with the wanted state, so "state" can also ask for the weapon to be off.
    return [state = data.Flag("state")] { return CommonVars::GetBool(CommonVars::kBasicWeaponOn) == state; };
  });
  Ask("battle_type_check", [](Entity*, const Data& data) -> Question {
    // The text is turned into a type once, while the type of the battle is read at each question.
    return [type = Util::GetBattlePlayType(data.Text("battle_type"))] {
      return CommonVars::GetInt(CommonVars::kPlayType) == type;
    };
  });
  Ask("character_base", ReadCharacterBase);
  Ask("equip_card", ReadEquipCard);
  Ask("card_grade_expr", ReadCardGrade);

  // -- Variables
  Ask("compare", [](Entity* entity, const Data& data) -> Question {
    // The expression is parsed once here; its variables are looked up for this entity at each
    // question, so "hits >= 3" begins to hold as soon as hits reaches 3.
    return [entity, comparison = ScriptComparisonInterpretor(data.Text("expression"))] {
      return comparison.CompareResult(entity);
    };
  });
  // This row and the next differ only in the last argument. They are written out because Add names
  // just a type and has no place for it.
  GetConditionFactory().Add("exist", [](Entity* entity, BattleTriggerComp* trigger) {
    return std::make_unique<BattleExistCondition>(entity, trigger, true);
  });
  GetConditionFactory().Add("not_exist", [](Entity* entity, BattleTriggerComp* trigger) {
    return std::make_unique<BattleExistCondition>(entity, trigger, false);
  });
}

void AddEvents() {
  // -- The entity's life
  Await<AddedToPlayground>("init");
  Await<EntranceFinished>("entrance_finish");
  Await<Damaged>("damaged");
  Await<AlivePlayerDamaged>("alive_player_damaged");
  Await<HpReachedZero>("hp_zero");
  // This event and the next belong to the end of the entity, so their scope keeps a group with
  // them from counting only while the entity is in the battle.
  Await<Destroyed>("destroyed", BattleBaseCondition::Scope::kBeyond);
  Await<Removed>("disappear", BattleBaseCondition::Scope::kBeyond);
  Add<BattleMoreThanDamagedCond>("more_than_damaged");
  Add<BattleAttackCond>("attack");
  Await("custom_event", BattleEventCond::kEntity, [](Entity*, const Data& data) -> Filter {
    return [name = data.Text("name")](Entity*, const BattleEntityEventData& event) {
      const auto* custom = event.As<CustomEvent>();
      // Names must be equal to the letter. The event comes from "broadcast_custom_event", which
      // may run in the script of another entity that targets this one.
      return custom && custom->name == name;
    };
  });
  Await("get_gold", BattleEventCond::kEntity, [](Entity*, const Data& data) -> Filter {
    return [level = data.Integer("gold_level")](Entity*, const BattleEntityEventData& event) {
      const auto* loot = event.As<Looted>();
      // The amount of a gold loot is compared as its level and has to be equal: with "gold_level"
      // 2, an amount of 3 does not count.
      return loot && loot->effect == BattleLooteeEffect::kGold && loot->amount == static_cast<float>(level);
    };
  });

  // -- The player and his cards
  Await("loot", BattleEventCond::kPlayer, ReadLoot);
  Await("spawned_drop_item", BattleEventCond::kPlayer, ReadSpawnedDropItem);
  Await("card_skill_hit", BattleEventCond::kAnybody, [](Entity*, const Data&) -> Filter {
    return [](Entity* sender, const BattleEntityEventData& event) {
      // The hitter is the sender, and it needs a skill type. It can be any entity that the
      // coordinator reports, not just the one whose script waits.
      return event.Is<AttackHit>() && sender->GetData().skill_type != BattleSkillType::kNone;
    };
  });
  Add<BattleTutoPopupUiClosedCond>("tuto_popup_ui_close");
}

}  // namespace

// Made at the first call, like the factory of the actions, so it exists whenever a row is added.
BattleConditionFactory& GetConditionFactory() {
  static BattleConditionFactory factory;
  return factory;
}

// Has to run before scripts are read, since a condition is found by the name of its row.
void RegisterConditions() {
  AddQuestions();
  AddEvents();
}
