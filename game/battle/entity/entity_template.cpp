/*
 * Loads template files, completes each template from the one it builds on, and reads the head of a
 * single template into BattleEntityData. EntityTemplates owns the XML documents, and the nodes it
 * hands out are mere handles into them: they end when their file is loaded again or everything is
 * cleared. Inheritance is settled while loading, by copying, so later lookups need no second step.
 */
#include "game/battle/entity/entity_template.h"

#include <algorithm>
#include <iterator>

#include "engine/base/log.h"
#include "game/app/util_file.h"
#include "game/battle/battle_context.h"

namespace {

// The place in the list is the enum's value, so both must keep the same order: "monster" stands at
// index 4, which is kMonster. The same holds for the two lists below.
constexpr const char* kCategories[] = {"player",
                                       "player_attack",
                                       "player_buff",
                                       "monster_destroyer",
                                       "monster",
                                       "monster_attack",
                                       "attack_controller",
                                       "drop_item",
                                       "decoration",
                                       "monster_visual_slave",
                                       "data"};
constexpr const char* kAttackTypes[] = {"skill", "agent", "basic"};
constexpr const char* kPlayerBuffTypes[] = {"magnet", "power_up", "shield", "reduce_damage_shield"};

// The place of a text in a list, or `otherwise`.
template <class T, size_t N>
T ToEnum(const char* const (&names)[N], const std::string& text, T otherwise) {
  const auto found = std::find(std::begin(names), std::end(names), text);
  return found == std::end(names) ? otherwise : static_cast<T>(found - std::begin(names));
}

constexpr int kMaxDepth = 100;  // no template is that deep; a broken file may be

// Changes `element` inside its document, since a node is only a handle. If the base has a child
// with x=1 and y=2 and the element's own child of that name has x=3, the result is x=3 and y=2.
void Inherit(pugi::xml_node element, const pugi::xml_node& base, int depth = 0) {
  if (depth > kMaxDepth) return;
  for (const pugi::xml_attribute attribute : base.attributes()) {
    if (!element.attribute(attribute.name())) element.append_copy(attribute);
  }
  // Paired before anything is copied: several elements of one name come over as several, unless the element
  // has one of that name itself. Then they all melt into it.
  std::vector<std::pair<pugi::xml_node, pugi::xml_node>> pairs;
  for (const pugi::xml_node child : base.children()) {
    // Only the element's first child of that name is paired; further ones of its own stay as they
    // are.
    if (child.type() == pugi::node_element) pairs.emplace_back(element.child(child.name()), child);
  }
  for (const auto& [own, child] : pairs) {
    if (own) {
      // When several melt into one, the earlier ones win, because the later ones find their
      // attributes taken.
      Inherit(own, child, depth + 1);
    } else {
      element.append_copy(child);
    }
  }
}

}  // namespace

BattleEntityData::Category BattleEntityData::ToCategory(const std::string& text) {
  return ToEnum(kCategories, text, kCategoryCount);
}

bool BattleEntityData::Load(const std::string& templateId) {
  template_id = templateId;
  node = BattleContext::GetEntityTemplate(templateId);
  // By now `template_id` and `node` are already replaced; the other fields keep what they had.
  if (node.empty()) return false;
  const TemplateReader data = GetTemplate();
  category = ToCategory(data.Text("category"));
  if (category == kCategoryCount) {
    engine::LogProblem("Entity template %s has the unknown category \"%s\"", templateId.c_str(),
                       data.Text("category").c_str());
    // kCategoryCount must not stay: the playground has one list per category, and this index would
    // lie behind the last.
    category = kDecoration;
  }
  z_order = std::clamp(data.Integer("z_order"), -kMaxZOrder, kMaxZOrder);
  grade = data.Integer("grade");
  score = data.Integer("score");
  species = data.Text("species");
  if (category == kPlayerAttack) attack_type = ToEnum(kAttackTypes, data.Text("attack_type"), kOtherAttack);
  player_buff_type = ToEnum(kPlayerBuffTypes, data.Text("player_buff_type"), kNoBuff);
  return true;
}

void EntityTemplates::Load(const std::string& name) {
  auto document = std::make_unique<pugi::xml_document>();
  Util::LoadXmlDoc("GameRes/" + name + ".xml", *document);

  const auto old = documents_.find(name);
  if (old != documents_.end()) {
    // The old entries have to go while their document still lives, because root() reads from it.
    // The document itself is freed at the end, when the new one takes its place.
    std::erase_if(templates_, [&](const auto& entry) { return entry.second.root() == *old->second; });
  }
  const pugi::xml_node list = document->child("root").child("entity_template_list");
  for (const pugi::xml_node element : list.children("entity_template")) {
    const std::string base = element.attribute("src_id").value();
    if (!base.empty()) {
      pugi::xml_node source = Find(base);
      // Templates that are already entered come first, from other files or from further up in this
      // one. The search in the list is for a base further down.
      if (!source) source = list.find_child_by_attribute("entity_template", "id", base.c_str());
      // That search can end at the element itself, which has nothing to gain from its own
      // contents.
      if (source && source != element) Inherit(element, source);
    }
    templates_[element.attribute("id").value()] = element;
  }
  documents_[name] = std::move(document);
}

void EntityTemplates::Reload() {
  templates_.clear();
  // The old documents move into a temporary that lives as long as the loop, so Load can fill
  // `documents_` without disturbing the walk.
  for (const auto& [name, document] : std::exchange(documents_, {})) Load(name);
}

void EntityTemplates::Clear() {
  templates_.clear();
  documents_.clear();
}

pugi::xml_node EntityTemplates::Find(const std::string& id) const {
  const auto found = templates_.find(id);
  return found == templates_.end() ? pugi::xml_node() : found->second;
}

std::vector<std::string> EntityTemplates::GetIds() const {
  std::vector<std::string> ids;
  for (const auto& [id, element] : templates_) ids.push_back(id);
  return ids;
}
