// Names for everything that battles can do the first place where a player meets it, and fails when there is
// none, or when data ask for something that the game does not know.
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>
#include <sstream>
#include <string>

#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/app/util_file.h"
#include "game/battle/ability/ability_component.h"
#include "game/battle/battle_context.h"
#include "game/battle/card_combination_data.h"
#include "game/battle/content/movement/move_component.h"
#include "game/battle/entity/entity_control.h"
#include "game/battle/script/action.h"
#include "game/battle/script/condition.h"
#include "game/battle/session/quest_agents.h"
#include "game/data/client_db.h"
#include "tests/support/temporary_folder.h"

namespace {

using Names = std::set<std::string>;

// What the game's code asks for by name, without a list of its own.
const Names kModules = {"entrance_module",    "caret_move_module",   "pattern_change_by_hp_rate_module",
                        "tilt_module",        "follow_module",       "revolve_module",
                        "wave_scale_module",  "appear_scale_module", "circular_floating_module",
                        "scale_by_hp_module", "replace_spawn_module"};
const Names kMagics = {"dwindle", "change", "stop"};
const Names kLobbyQuests = {"league_rank", "league_per"};
const Names kLobbyEmblems = {"fire_attack_power_up",
                             "water_attack_power_up",
                             "light_attack_power_up",
                             "fire_attack_power_up_by_possession",
                             "water_attack_power_up_by_possession",
                             "light_attack_power_up_by_possession",
                             "today_card_power_up",
                             "attack_power_up_by_grade",
                             "attack_power_up_by_cost",
                             "cost_up",
                             "unlimited_cost",
                             "wing_increase",
                             "card_composition_time_decrease"};

// What the code itself brings into every battle.
const Names kEverywhere = {"bomb_attack",
                           "lynia_bomb_attack",
                           "magnet_buff",
                           "shield_buff",
                           "burn_debuf_display_1",
                           "time_bonus",
                           "r_grade",
                           "s_grade",
                           "mana_enhancer_icon",
                           "one_off_mana_recovery",
                           "ticket1_step1",
                           "ticket1_free_use_step1",
                           "drop_item_gold_lv1"};

// Takes any container of pairs and keeps the names alone, since the makers differ in type from
// factory to factory.
template <class Makers>
Names GetNames(const Makers& makers) {
  Names names;
  for (const auto& [name, maker] : makers) names.insert(name);
  return names;
}

// Goes wherever a player can go, in the order in which he does.
class Journey {
 public:
  Journey();
  void Travel();
  int Report() const;  // gives how much is wrong

 private:
  void Expect(const char* kind, const Names& names);
  void Meet(const char* kind, const std::string& name);
  void VisitPhases(int first, int last);
  void VisitWaves(const std::string& file, int phase);
  void VisitRows(const char* table, const char* kind = nullptr, const char* column = nullptr);
  void VisitTemplate(const std::string& id);
  void VisitElement(pugi::xml_node element);
  void VisitDrops(const std::string& file, const char* list);

  // By its kind and name: where it was met first
  std::map<std::string, std::map<std::string, std::string>> things_;
  // A set, so a thing asked for twice at the same place is told once.
  Names unknown_;  // things, and where they are asked for
  // Keeps templates that refer to one another from being followed for ever.
  Names visited_;  // templates
  // The idx of each row of magic_stone_ability as text, to be compared with an attribute.
  Names stoneAbilities_;
  // Where the journey is now: the phase or table row, and the template being walked through, which
  // is empty outside of templates. Meet joins both into a place.
  std::string place_, template_;
  // Wave files by name, kept because several phases may share one.
  std::map<std::string, pugi::xml_document> files_;
};

// Fills the lists before the journey starts, because Meet takes whatever is not in them for
// unknown.
Journey::Journey() {
  const std::vector<std::string> controls = BattleEntityControlFactory::Get().GetNames();
  Expect("control class", {controls.begin(), controls.end()});
  Expect("move control", GetNames(GetMoveControlFactory().GetMakers()));
  Expect("module", kModules);
  Expect("ability", GetNames(Battle::Ability::Factory::GetMakers().GetMakers()));
  Expect("emblem", kLobbyEmblems);
  const auto emblems = BattleCardCombinationData::GetTypeNames();
  // Adds to the emblems above; a second call for the same kind replaces nothing.
  Expect("emblem", Names(emblems.begin(), emblems.end()));
  Expect("drop-item magic", kMagics);
  Expect("quest condition", GetNames(BattleQuestAgent::GetFactory().GetMakers()));
  Expect("quest condition", kLobbyQuests);
  Expect("trigger condition", GetNames(GetConditionFactory().GetMakers()));
  Expect("action", GetNames(GetActionFactory().GetMakers()));
  // Without this it would be reported as never met. Data that do use it will now be reported as
  // unknown.
  things_["action"].erase("print_variable");  // for developers only
  for (const DBRow& row : ClientDb::GetRows("magic_stone_ability")) {
    stoneAbilities_.insert(row["idx"].ToString());
  }
}

void Journey::Expect(const char* kind, const Names& names) {
  // The bare index expression creates the entry with an empty place, which stands for "not met
  // yet".
  for (const std::string& name : names) things_[kind][name];
}

// Records the first place of a known name and puts an unknown one aside. In phase 12 within a
// template "x" the place reads "phase 12: x".
void Journey::Meet(const char* kind, const std::string& name) {
  // An attribute that is not there reads as empty text, so callers may pass it on unchecked.
  if (name.empty()) return;
  const std::string place = place_ + (template_.empty() ? "" : ": " + template_);
  const auto found = things_[kind].find(name);
  if (found == things_[kind].end()) {
    unknown_.insert(kind + (" \"" + name + "\", ") + place);
  } else if (found->second.empty()) {
    // Later meetings change nothing, which is why the order in Travel matters.
    found->second = place;
  }
}

// The order decides what the report says: a thing found both in phase 3 and in phase 5000 is
// listed under phase 3, because that range is visited earlier.
void Journey::Travel() {
  VisitPhases(0, 0);
  place_ = "every battle";
  for (const std::string& id : kEverywhere) VisitTemplate(id);
  // The list name must match the element in the file letter by letter. The place is still "every
  // battle" here.
  VisitDrops("drop_item_group_table", "drop_item_gruop");
  VisitDrops("battle_const", "elemental_list");
  VisitPhases(1, 999);
  VisitRows("character");
  VisitRows("card");
  VisitRows("card_combination", "emblem", "type");
  VisitRows("quest", "quest condition", "condition_type");
  VisitPhases(5000, 6999);  // stages, today's battles, giants, and what only few reach
  VisitPhases(4000, 4999);
  VisitPhases(7000, 7999);
  VisitPhases(1000, 3999);
}

// Takes the phases from first to last, both included, in the order of the table's rows.
void Journey::VisitPhases(int first, int last) {
  for (const DBRow& row : ClientDb::GetRows("phase")) {
    const int phase = row.GetNo();
    if (phase < first || phase > last) continue;
    place_ = "phase " + std::to_string(phase);
    // A phase leads to its phase_set, and that row names the file with the waves.
    const int set = row["phase_set"].ToInt();
    VisitWaves(ClientDb::GetDBAttribute("phase_set", set, "monster_spawn_groups").ToString(), phase);
  }
}

void Journey::VisitWaves(const std::string& file, int phase) {
  const auto [waves, isNew] = files_.try_emplace(file);
  // Parsed only on the first visit; later phases find the document in files_.
  if (isNew) Util::LoadXmlDoc("GameRes/" + file + ".xml", waves->second);
  for (const pugi::xml_node group : waves->second.child("root").children("monster_spawn_group")) {
    // A file can hold groups of several phases. A group without the attribute reads as 0 and so
    // belongs to phase 0.
    if (group.attribute("phase").as_int() == phase) VisitElement(group);
  }
}

// Every template that a row names; `column` names a thing itself.
void Journey::VisitRows(const char* table, const char* kind, const char* column) {
  for (const DBRow& row : ClientDb::GetRows(table)) {
    place_ = std::string(table) + " " + row.GetId();
    // Tables without a thing of their own pass neither kind nor column.
    if (kind) Meet(kind, row[column].ToString());
    // Every field is tried as a template id; VisitTemplate drops texts that are none, such as
    // numbers or captions.
    for (const pugi::xml_node field : row.GetElement().children()) VisitTemplate(field.text().get());
  }
}

void Journey::VisitDrops(const std::string& file, const char* list) {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/" + file + ".xml", document);
  for (const pugi::xml_node drops : document.child("root").children(list)) VisitElement(drops);
}

void Journey::VisitTemplate(const std::string& id) {
  const pugi::xml_node element = BattleContext::GetEntityTemplate(id);
  // An id without a template is passed over quietly, since callers also try ordinary text. The id
  // is marked before its content is walked, so a template that leads back to itself ends here.
  if (element.empty() || !visited_.insert(id).second) return;
  // Templates nest: the outer name is put back below, so that the rest of the outer template is
  // reported under its own name.
  const std::string before = std::exchange(template_, id);
  const std::string control = element.attribute("control_class").value();
  Meet("control class", control);
  // The selector is followed for every dragon, whether or not its template mentions it.
  if (control == "dragon") VisitTemplate("dragon_fear_pattern_selector");
  VisitElement(element);
  template_ = before;
}

// Checks one element against the lists, follows the templates it names, then does the same for its
// children.
void Journey::VisitElement(pugi::xml_node element) {
  const std::string name = element.name(), type = element.attribute("type").value();
  for (const std::string& module : kModules) {
    // The end of the name is enough, so an element with something in front of "tilt_module" counts
    // too. Only names from kModules get to Meet, so a module can turn out unmet but not unknown.
    if (name.ends_with(module)) Meet("module", module);
  }
  // Whatever stands directly in a <move> is a move control by its element name. The std::string
  // makes this compare text, not pointers.
  if (element.parent().name() == std::string("move")) Meet("move control", name);
  if (name == "condition") Meet("trigger condition", type);
  if (name == "action") Meet("action", type);
  // Abilities whose index is not in magic_stone_ability are left out, so a type used only by those
  // still counts as unmet.
  if (name == "ability" && stoneAbilities_.contains(element.attribute("index").value())) {
    Meet("ability", type);
  }
  Meet("drop-item magic", element.attribute("magic_type").value());

  for (const pugi::xml_attribute attribute : element.attributes()) {
    const bool isItself = name == "entity_template";
    // The word may stand in the element's name or in the attribute's: for an element with
    // "template" in its name, every attribute is tried.
    const bool isTemplate = (name + attribute.name()).find("template") != std::string::npos;
    // The attributes of an entity_template describe the template itself, so they are not followed.
    if (isTemplate && !isItself) VisitTemplate(attribute.value());
  }
  // Some elements name a template by their text; other text finds none and is dropped.
  VisitTemplate(element.text().get());
  for (const pugi::xml_node child : element.children()) {
    if (child.type() == pugi::node_element) VisitElement(child);
  }
}

// Prints what was met and where, then what nobody meets, then what the game does not know. The
// last two are counted together: two unmet names and one unknown give 3.
int Journey::Report() const {
  int missing = 0;
  for (const auto& [kind, names] : things_) {
    for (const auto& [name, place] : names) {
      if (!place.empty()) std::printf("%-18s %-42s %s\n", kind.c_str(), name.c_str(), place.c_str());
    }
  }
  for (const auto& [kind, names] : things_) {
    for (const auto& [name, place] : names) {
      if (place.empty()) std::printf("Nobody meets %s %s\n", kind.c_str(), name.c_str()), ++missing;
    }
  }
  for (const std::string& thing : unknown_) std::printf("The game knows no %s\n", thing.c_str()), ++missing;
  return missing;
}

}  // namespace

int main() {
  // Lets SDL run without a sound device. It has to be set before anything opens the audio.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  // Private files go into a folder of this run, which must live until main ends, after the Uninit
  // calls.
  const TemporaryFolder ownFiles;
  // Found from the place of the program itself, so it can be started from any working directory.
  engine::SetResourceFolder(std::filesystem::canonical("/proc/self/exe").parent_path() / "../content");
  engine::SetPrivateFolder(ownFiles.GetPath());
  engine::Director::Get().SetDesignSize(640, 960);
  // The contexts start after the database and are taken down below in the opposite order.
  ClientDb::Init();
  CommonContext::Init();
  BattleContext::Init();
  // Needed before the journey, which looks up templates by id from its first step.
  BattleContext::FullLoadEntityAndVisualizertemplateXml();
  Journey journey;
  journey.Travel();
  const int missing = journey.Report();
  BattleContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
  // Only yes or no: an exit status keeps just the low eight bits, so a count of 256 would look
  // like success.
  return missing > 0;
}
