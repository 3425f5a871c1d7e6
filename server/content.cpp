/*
 * Loads the game's XML tables and constants with pugixml and answers lookups in them. Each file is
 * read at its first use and kept in a map, also when nothing could be loaded. Fields stay text
 * until a getter converts them.
 */
#include "server/content.h"

#include <cstdlib>
#include <pugixml.hpp>
#include <stdexcept>

namespace loopback {
namespace {

// Shared by all failed lookups, so that they can return a reference.
const ContentRow kNoRow;

ContentRow ReadFields(const pugi::xml_node& node) {
  std::map<std::string, std::string, std::less<>> fields;
  // If a field occurs twice, emplace keeps the first.
  for (const pugi::xml_node& child : node.children()) fields.emplace(child.name(), child.child_value());
  return ContentRow(node.attribute("no").as_int(), node.attribute("id").value(), std::move(fields));
}

}  // namespace

int ContentRow::Int(std::string_view field, int otherwise) const {
  auto found = fields_.find(field);
  // A field that is present but empty gives 0, not the default.
  return found == fields_.end() ? otherwise : std::atoi(found->second.c_str());
}

double ContentRow::Number(std::string_view field, double otherwise) const {
  auto found = fields_.find(field);
  return found == fields_.end() ? otherwise : std::atof(found->second.c_str());
}

std::string ContentRow::Text(std::string_view field) const {
  auto found = fields_.find(field);
  return found == fields_.end() ? "" : found->second;
}

bool ContentRow::Flag(std::string_view field, bool otherwise) const {
  auto found = fields_.find(field);
  // Unlike in Int, an empty field counts as absent here.
  if (found == fields_.end() || found->second.empty()) return otherwise;
  // Only the first character decides: "True" and "yes" are true, "0" and "false" are not.
  return std::string_view("1tTyY").find(found->second[0]) != std::string_view::npos;
}

const ContentRow& ContentTable::Find(int no) const {
  for (const ContentRow& row : rows_) {
    if (row.No() == no) return row;
  }
  return kNoRow;
}

const ContentRow& ContentTable::Find(std::string_view id) const {
  for (const ContentRow& row : rows_) {
    if (row.Id() == id) return row;
  }
  return kNoRow;
}

const ContentRow& ContentTable::FindWhere(std::string_view field, std::string_view value) const {
  for (const ContentRow& row : rows_) {
    // A row without the field reads as "", so a search for "" finds it too.
    if (row.Text(field) == value) return row;
  }
  return kNoRow;
}

const ContentTable& Content::Get(const std::string& name) const {
  // The entry is made before loading, so a missing file isn't tried again. References into a
  // std::map stay valid as other tables join it.
  auto [entry, isNew] = tables_.try_emplace(name);
  if (isNew) {
    pugi::xml_document document;
    document.load_file((folder_ / "GameRes/Db" / (name + ".xml")).c_str());
    for (const pugi::xml_node& node : document.child("root").children()) entry->second.Add(ReadFields(node));
  }
  return entry->second;
}

int Content::Constant(std::string_view key) const {
  const std::string value = Constants("shared_config.xml").Text(key);
  // Text gives "" for an absent key as well, so both cases throw.
  if (value.empty()) throw std::runtime_error("\"GameRes/shared_config.xml\" lacks " + std::string(key));
  return std::atoi(value.c_str());
}

int Content::LobbyConstant(std::string_view key, int otherwise) const {
  return Constants("lobby_const.xml").Int(key, otherwise);
}

const ContentRow& Content::Constants(const std::string& file) const {
  auto [entry, isNew] = constants_.try_emplace(file);
  if (isNew) {
    pugi::xml_document document;
    document.load_file((folder_ / "GameRes" / file).c_str());
    entry->second = ReadFields(document.child("root"));
  }
  return entry->second;
}

}  // namespace loopback
