/*
 * Builds an entity's magic-stone abilities from its data and lends them to whoever asks.
 * Component::Prepare walks the "ability" entries and picks the cards each one counts for; Add
 * looks up what the stone rolled and lets Factory make the ability, which is then stored by skill
 * type and Type. The makers must be registered before that, since an entry without a maker or a
 * stone is dropped without a message. Update and Finalize run over everything stored, and both Get
 * overloads leave the ownership here.
 */
#include "game/battle/ability/ability_component.h"

#include "game/app/util_text.h"
#include "game/battle/entity/battle_playground.h"

Battle::Ability::Component* BattleEntity::GetAbilityComp() const {
  // The cast is unchecked, so the kAbilities slot must hold nothing but this component type.
  return static_cast<Battle::Ability::Component*>(GetComponent(BattleComponent::kAbilities));
}

namespace Battle::Ability {

// -- Reading

float AbilityGet::Float(const char* name) const {
  const float* rolled = FindRolled(name);
  return rolled ? *rolled : Number(name);
}

int AbilityGet::Int(const char* name) const {
  const float* rolled = FindRolled(name);
  return rolled ? ToInt(*rolled) : Integer(name);
}

float AbilityGet::Rate(const char* name) const {
  const float* rolled = FindRolled(name);
  // A rolled 15 becomes 0.15, while 0.15 written in the data is returned as it stands.
  return rolled ? *rolled / 100 : Number(name);
}

std::vector<int> AbilityGet::Indices(const char* name) const {
  std::vector<int> indices;
  if (const std::string text = Text(name); !text.empty()) Util::FillIndices(text, indices);
  return indices;
}

const float* AbilityGet::FindRolled(const char* name) const {
  const std::string text = Text(name);
  // The result points into the stone itself, so it is valid only as long as the stone is.
  return text == "value1" ? &stone_.value1 : text == "value2" ? &stone_.value2 : nullptr;
}

// -- Making

FactoryByName<Base, BattleEntity*, BattleSkillType::Define>& Factory::GetMakers() {
  static FactoryByName<Base, BattleEntity*, BattleSkillType::Define> makers;
  return makers;
}

std::unique_ptr<Base> Factory::Create(BattleEntity* entity, const BattleMagicStoneData::Ability& stone,
                                      const TemplateReader& data, BattleSkillType::Define skillType) {
  std::unique_ptr<Base> ability = GetMakers().Create(data.Text("type"), entity, skillType);
  // The reader is a temporary that refers to the stone, so an ability must copy its numbers in
  // Prepare and not keep the reader.
  if (ability) ability->Prepare(AbilityGet(stone, data));
  return ability;
}

const BattleMagicStoneData::Ability* Component::FindAbilityData(int abilityNo,
                                                                BattleSkillType::Define skillType) {
  const BattlePlayground::AbilityList* list = BattlePlayground::Get()->GetAbilityList(skillType);
  if (!list) return nullptr;
  for (const BattleMagicStoneData::Ability& stone : *list) {
    if (stone.ability_no == abilityNo) return &stone;
  }
  return nullptr;
}

// -- The component

void Component::Prepare(const TemplateReader& data) {
  const BattleEntityData& owner = GetEntity()->GetData();
  for (const TemplateReader& entry : data.Children("ability")) {
    const bool ofAllCards = entry.Text("property") == "normal";
    // Only the player has those; on anybody else they end the list.
    if (ofAllCards && owner.category != BattleEntityData::kPlayer) break;
    // An entry that isn't "normal" gets equal bounds, so the loop runs once, with the owner's own
    // skill type.
    const int first = ofAllCards ? BattleSkillType::kFireCard : owner.skill_type;
    const int last = ofAllCards ? BattleSkillType::kFriendLightCard : owner.skill_type;
    for (int card = first; card <= last; ++card) Add(entry, static_cast<BattleSkillType::Define>(card));
  }
}

void Component::Add(const TemplateReader& entry, BattleSkillType::Define skillType) {
  const BattleMagicStoneData::Ability* stone = FindAbilityData(entry.Integer("index"), skillType);
  std::unique_ptr<Base> ability = stone ? Factory::Create(GetEntity(), *stone, entry, skillType) : nullptr;
  if (!ability) return;
  const Type type = ability->GetType();
  // A list comes into being only together with its first ability, so a list that Get returns is
  // not empty.
  abilities_[skillType][type].push_back(std::move(ability));
}

template <class Use>
void Component::ForEach(Use use) const {
  // The order is by skill type, then by Type, then as added. The callback must not add abilities,
  // as that could move the list being walked.
  for (const auto& [skillType, types] : abilities_) {
    for (const auto& [type, list] : types) {
      for (const auto& ability : list) use(*ability);
    }
  }
}

void Component::Update(float dt) {
  ForEach([&](Base& ability) { ability.Update(dt); });
}

void Component::Finalize() {
  // Every ability is finalized while the others still exist; only then are they destroyed, and
  // pointers from Get end with them.
  ForEach([](Base& ability) { ability.Finalize(); });
  abilities_.clear();
}

const Component::List* Component::Get(BattleSkillType::Define skillType, Type type) const {
  const auto types = abilities_.find(skillType);
  if (types == abilities_.end()) return nullptr;
  const auto list = types->second.find(type);
  return list == types->second.end() ? nullptr : &list->second;
}

void Component::Get(Type type, std::vector<Base*>& out) const {
  for (const auto& [skillType, types] : abilities_) {
    const auto list = types.find(type);
    if (list == types.end()) continue;
    for (const auto& ability : list->second) out.push_back(ability.get());
  }
}

}  // namespace Battle::Ability
