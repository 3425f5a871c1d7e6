/*
 * Provides the folder of a run and points the engine at it. The constructor fills in the runFolder
 * that Prepare uses; Prepare then makes the subfolders, writes the configuration and sets the
 * engine's paths. The destructor deletes only a folder that the constructor made.
 */
#include "host/run_folder.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <pugixml.hpp>

#include "engine/storage/files.h"

namespace host {
namespace {

bool WriteConfig(const Options& options, const std::string& path) {
  std::map<std::string, std::string> settings = options.settings;
  // Only what was not asked for otherwise.
  settings.insert({{"use_resource_pack", "false"},
                   {"use_test_account_ui", "false"},
                   {"check_urgent_notice", "false"},
                   {"redirect_server_url", options.serverUrl + "/redirect"},
                   {"branch_server_url", options.serverUrl}});
  // Assigned and not inserted, so it wins over a battle_test given among the settings.
  if (options.battle) settings["battle_test"] = *options.battle;
  pugi::xml_document document;
  pugi::xml_node root = document.append_child("root");
  for (const auto& [name, value] : settings) root.append_child(name.c_str()).text() = value.c_str();
  return document.save_file(path.c_str());
}

}  // namespace

RunFolder::RunFolder(Options& options) {
  if (!options.runFolder.empty()) return;
  temporary_ = std::filesystem::temp_directory_path() / "vantor_XXXXXX";
  // mkdtemp replaces the six X in place; on failure both strings end up empty and nothing is
  // deleted later.
  if (!mkdtemp(temporary_.data())) temporary_.clear();
  options.runFolder = temporary_;
}

RunFolder::~RunFolder() {
  // With an error code remove_all reports file errors without throwing out of the destructor.
  std::error_code ignored;
  if (!temporary_.empty()) std::filesystem::remove_all(temporary_, ignored);
}

bool RunFolder::Prepare(const Options& options) {
  std::error_code error;
  std::filesystem::path run = std::filesystem::absolute(options.runFolder, error);
  // The first error stops the work, since a later success would clear it.
  for (const char* folder : {"files", "private", "overlay"})
    if (!error) std::filesystem::create_directories(run / folder, error);
  if (error || !WriteConfig(options, run / "overlay/config.xml")) {
    std::fprintf(stderr, "Can't write to %s\n", run.c_str());
    return false;
  }
  engine::SetResourceFolder(options.resourceFolder);
  engine::SetResourceOverlayFolder(run / "overlay");
  engine::SetWritableFolder(run / "files");
  engine::SetPrivateFolder(run / "private");
  return true;
}

}  // namespace host
