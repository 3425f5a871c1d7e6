/*
 * Works out which pictures, layouts and sounds each category may need in battle. Finder first
 * indexes the templates and looks of all files, then Run sets the current category and follows
 * every entity through its base templates, its looks and the templates it mentions. Whatever is
 * found goes through Add, which files it under the category set at that moment. Finally the
 * backgrounds are gathered, each as a category of its own.
 */
#include "content/tool/preload_lists.h"

#include <sstream>

namespace content {
namespace {

// Others take what they need of it; by itself nothing of it is seen.
constexpr const char* kStock = "behaviours";

// An empty list gives no names, and a name given twice counts once.
std::set<std::string> Split(const std::string& list) {
  std::istringstream words(list);
  std::set<std::string> names;
  for (std::string name; std::getline(words, name, ',');) names.insert(name);
  return names;
}

// What these kinds of entities play by themselves, and with the ship what its display plays; no template
// names it.
const std::multimap<std::string, std::string> kOwnSounds = {
    {"player", "pick_up_item"}, {"player", "star_lost"},           {"player", "count"},
    {"puffer", "puffer_ready"}, {"father_puffer", "puffer_ready"}, {"mother_puffer", "puffer_ready"}};

class Finder {
 public:
  // Everything is indexed before the search, since a base or a look may stand in another file than
  // the entity that uses it. If an id occurs twice, the one from the later path wins.
  explicit Finder(const std::map<std::string, pugi::xml_node>& files) : files_(files) {
    for (const auto& [path, root] : files) {
      for (auto entity : root.child("entity_template_list"))
        templates_[entity.attribute("id").value()] = entity;
      for (auto look : root.child("visualizer_list")) looks_[look.attribute("id").value()] = look;
    }
  }

  PreloadLists Run() {
    for (const auto& [path, root] : files_) {
      const pugi::xml_node list = root.child("entity_template_list");
      // "GameRes/monsters.xml" becomes "monsters": the part after the last slash, up to its first
      // dot.
      category_ = path.substr(path.rfind('/') + 1);
      category_ = category_.substr(0, category_.find('.'));
      // Forgotten for each category, because a template that two categories use must be listed
      // under both.
      seen_.clear();
      // Its templates are still in the index, so others reach them through their references.
      if (category_ == kStock) continue;
      for (auto entity : list) AddEntity(entity);
    }
    const auto constants = files_.find("GameRes/battle_const.xml");
    if (constants != files_.end()) {
      for (auto land : constants->second.child("background_list")) {
        category_ = land.attribute("id").value();
        AddLook(land);
      }
    }
    return std::move(lists_);
  }

 private:
  void AddEntity(pugi::xml_node entity) {
    // The set also ends circles: if A mentions B and B mentions A, the second visit to A stops
    // here.
    if (!entity || !seen_.insert(entity.attribute("id").value()).second) return;
    pugi::xml_node dressed = entity;  // a template without a look has that of its base
    while (dressed && !dressed.attribute("visualizer_id"))
      dressed = Find(dressed.attribute("src_id").value());
    // When no base has a look, dressed is a null node, whose attribute reads as empty, and nothing
    // is added. An unknown look gives a null node too, which AddLook passes through without adding
    // anything.
    for (const std::string& look : Split(dressed.attribute("visualizer_id").value())) AddLook(looks_[look]);
    // The base's own look may never be seen, but what its parts name comes along.
    for (pugi::xml_node part = entity; part; part = Find(part.attribute("src_id").value())) AddParts(part);
  }

  void AddParts(pugi::xml_node node) {
    // The kind is read from the node itself, the rest from its children at any depth.
    const auto own = kOwnSounds.equal_range(node.attribute("control_class").value());
    for (auto sound = own.first; sound != own.second; ++sound)
      Add("battle_loading_sound_list", sound->second);
    for (auto child : node.children()) {
      for (auto attribute : child.attributes()) {
        const std::string name = attribute.name();
        if (name.find("template_id") != std::string::npos) {
          // A template mentioned in a part can appear in battle as well, so it is followed like an
          // entity of this category.
          for (const std::string& id : Split(attribute.value())) AddEntity(Find(id));
        }
        if (name.ends_with("sound_res_id")) Add("battle_loading_sound_list", attribute.value());
      }
      AddParts(child);
    }
  }

  // The ending of the file decides the list. A node without a file adds nothing itself, but its
  // children are still visited.
  void AddLook(pugi::xml_node node) {
    const std::string file = node.attribute("file").value();
    if (file.ends_with(".plist")) {
      Add("battle_loading_atlas_plists", file);
    } else if (file.ends_with(".ccbi")) {
      Add("battle_loading_ccbs", file.substr(0, file.size() - 1));  // the list names their sources
      AddSounds(file);
    } else {
      Add("battle_loading_images", file);
    }
    for (auto child : node.children()) AddLook(child);
  }

  // Those of a layout's sequences: time and name in turn
  void AddSounds(const std::string& layout) {
    const auto found = files_.find(layout);
    // A layout that isn't among the made files is listed without sounds.
    if (found == files_.end()) return;
    for (auto sequence : found->second.children("sequence")) {
      std::istringstream words(sequence.attribute("sounds").value());
      for (std::string time, sound; words >> time >> sound;)
        Add("battle_loading_sound_list", sound.substr(0, sound.find(';')));
    }
  }

  void Add(const std::string& list, const std::string& file) {
    // category_ must be set before anything is gathered. The set of categories absorbs repeated
    // finds.
    if (!file.empty()) lists_[list][file].insert(category_);
  }

  // An unknown or empty id gives a null node, which is what ends the walks along src_id.
  pugi::xml_node Find(const std::string& id) const {
    const auto found = templates_.find(id);
    return found == templates_.end() ? pugi::xml_node() : found->second;
  }

  const std::map<std::string, pugi::xml_node>& files_;
  std::map<std::string, pugi::xml_node> templates_, looks_;
  std::string category_;
  // Belongs to the entity files; the backgrounds don't use it.
  std::set<std::string> seen_;  // templates of this category
  PreloadLists lists_;
};

}  // namespace

PreloadLists FindPreloads(const std::map<std::string, pugi::xml_node>& files) {
  return Finder(files).Run();
}

}  // namespace content
