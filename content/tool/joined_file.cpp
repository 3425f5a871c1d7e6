/*
 * Merges the XML pieces of several areas into one tree, while a side table of places remembers
 * where each node came from, so that a clash can name both sides. Nested files go through
 * JoinPiece piece by piece. Tables go through AddRows for each piece and then once through
 * FinishTable, which must wait for the last piece because a row marked add may extend a row that
 * comes later. Places are keyed by pugixml's node objects, so a copied node has no place until one
 * is entered for it.
 */
#include "content/tool/joined_file.h"

#include <algorithm>
#include <map>
#include <string>

#include "content/tool/problem.h"
#include "engine/storage/languages.h"

namespace content {
namespace {

std::string PlaceOf(pugi::xml_node node, const Places& places) {
  auto place = places.find(node.internal_object());
  return place != places.end() ? place->second : "?";
}

bool HoldsElements(pugi::xml_node node) {
  for (auto child : node.children()) {
    if (child.type() == pugi::node_element) return true;
  }
  return false;
}

// The first attribute of the list that is present decides, so its order matters: an item with
// name="b" and type="a" gets the key item type="a". Without any of them the bare element name is
// the key.
std::string Key(pugi::xml_node node) {
  std::string key = node.name();
  for (const char* name : {"id", "no", "ui_name", "scene_type", "type", "action_name", "name", "idx"}) {
    if (auto attribute = node.attribute(name)) {
      key += std::string(" ") + name + "=\"" + attribute.value() + "\"";
      break;
    }
  }
  return key;
}

// The copy has the same shape as the original, so both trees are walked in step and each known
// place is entered again under the copied node.
void CopyWithPlaces(pugi::xml_node from, pugi::xml_node to, Places& places) {
  pugi::xml_node copy = to.append_copy(from);
  auto walk = [&](auto& self, pugi::xml_node a, pugi::xml_node b) -> void {
    if (auto place = places.find(a.internal_object()); place != places.end()) {
      std::string text = place->second;
      places[b.internal_object()] = std::move(text);
    }
    for (a = a.first_child(), b = b.first_child(); a; a = a.next_sibling(), b = b.next_sibling())
      self(self, a, b);
  };
  walk(walk, from, copy);
}

}  // namespace

void JoinPiece(pugi::xml_node whole, pugi::xml_node piece, Places& places) {
  // Filled before the piece is added and not extended afterwards, so siblings with the same key
  // inside one piece stay side by side.
  std::map<std::string, pugi::xml_node> present;
  for (auto child : whole.children()) present.emplace(Key(child), child);
  for (auto child : piece.children()) {
    auto found = present.find(Key(child));
    if (found == present.end()) {
      CopyWithPlaces(child, whole, places);
      continue;
    }
    // An element with an id, no or ui_name is a definition of its own and is refused when it comes
    // twice, even if it holds others. A container, or an element with neither children nor text,
    // may repeat.
    const bool row = child.attribute("id") || child.attribute("no") || child.attribute("ui_name");
    const bool empty = !HoldsElements(child) && child.text().empty() && !child.attribute("ui_name");
    if (row || (!HoldsElements(child) && !empty)) {
      throw Problem(PlaceOf(child, places) + ": " + found->first + " stands already at " +
                    PlaceOf(found->second, places));
    }
    JoinPiece(found->second, child, places);
  }
}

// An item with id="key" category="2" eng="Key" becomes a row with the attribute id and the child
// elements category (2) and content_eng (Key).
void AddRows(pugi::xml_node table, pugi::xml_node piece, Places& places) {
  for (auto row : piece.children()) {
    pugi::xml_node made = table.append_child(row.name());
    places[made.internal_object()] = std::string(PlaceOf(row, places));
    for (auto attribute : row.attributes()) {
      std::string name = attribute.name();
      if (name == "id" || name == "no" || name == "add") {
        made.append_copy(attribute);
        continue;
      }
      if (std::ranges::count(engine::kLanguages, name, &engine::Language::folder) > 0)
        name = "content_" + name;
      if (*attribute.value() == '\0') continue;
      pugi::xml_node field = made.append_child(name.c_str());
      field.text().set(attribute.value());
      places[field.internal_object()] = std::string(PlaceOf(row, places));
    }
    for (auto field : row.children()) CopyWithPlaces(field, made, places);
  }
}

void FinishTable(pugi::xml_node table, const Places& places) {
  std::map<std::string, pugi::xml_node> rows;
  // Ordinary rows are collected first, so a row marked add may stand before its base.
  for (auto row : table.children()) {
    if (!row.attribute("add")) rows.emplace(row.attribute("id").value(), row);
  }
  for (auto row = table.first_child(); row;) {
    // Taken before the row may be removed, since a removed node no longer leads to its sibling.
    const auto next = row.next_sibling();
    if (row.attribute("add")) {
      const std::string id = row.attribute("id").value();
      auto base = rows.find(id);
      if (base == rows.end())
        throw Problem(PlaceOf(row, places) + ": there is no row '" + id + "' to add to");
      for (auto field : row.children()) {
        // This also catches a field that an earlier add row has just brought.
        if (base->second.child(field.name())) {
          throw Problem(PlaceOf(row, places) + ": '" + id + "' has its " + field.name() + " already from " +
                        PlaceOf(base->second, places));
        }
        base->second.append_copy(field);
      }
      table.remove_child(row);
    }
    row = next;
  }
  // Checked after the add rows are gone, as they repeat the id of their base. Rows without the
  // attribute are passed over.
  for (const char* key : {"id", "no"}) {
    std::map<std::string, pugi::xml_node> seen;
    for (auto row : table.children()) {
      const std::string value = row.attribute(key).value();
      if (value.empty()) continue;
      auto [first, isNew] = seen.emplace(value, row);
      if (!isNew) {
        throw Problem(PlaceOf(row, places) + ": " + key + " \"" + value + "\" stands already at " +
                      PlaceOf(first->second, places));
      }
    }
  }
}

}  // namespace content
