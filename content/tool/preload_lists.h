#pragma once

#include <map>
#include <pugixml.hpp>
#include <set>
#include <string>

namespace content {

// What a battle's loading screen loads: by list ("battle_loading_ccbs"), each file with the categories that
// want it. A category is a file of entity templates, with all that these can show and play, or a land.
using PreloadLists = std::map<std::string, std::map<std::string, std::set<std::string>>>;

// `files` are the made XML files by their paths.
PreloadLists FindPreloads(const std::map<std::string, pugi::xml_node>& files);

}  // namespace content
