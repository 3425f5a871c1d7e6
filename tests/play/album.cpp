/*
 * Notes in a temporary file which of the screens listed in the game's XML have been visible, and
 * finds those that never were. Names may be written repeatedly, since FindMissing() merely strikes
 * them from a set.
 */
#include "tests/play/album.h"

#include <pugixml.hpp>

#include "game/app/util_file.h"
#include "game/ui/ui_manager.h"

namespace play {
namespace {

std::set<std::string> ReadScreens() {
  std::set<std::string> names;
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/ui.xml", document);
  for (const pugi::xpath_node& screen : document.select_nodes("//ui_list/ui"))
    names.insert(screen.node().attribute("ui_name").value());
  return names;
}

}  // namespace

void Album::AddWhatIsSeen() {
  const UiManager* manager = UiManager::Get();
  if (!manager) return;
  static const std::set<std::string> screens = ReadScreens();
  for (const std::string& name : screens) {
    if (manager->IsUiVisible(manager->ToUiId(name))) std::fprintf(names_.get(), "%s\n", name.c_str());
  }
  // Flushed at once, so that the other processes sharing the file can read the names.
  std::fflush(names_.get());
}

std::set<std::string> Album::FindMissing() {
  std::set<std::string> missing = ReadScreens();
  std::rewind(names_.get());
  // The width of 99 leaves room for the terminator in the buffer of 100.
  for (char name[100]; std::fscanf(names_.get(), "%99s", name) == 1;) missing.erase(name);
  return missing;
}

}  // namespace play
