#pragma once

#include <pugixml.hpp>
#include <set>
#include <string>
#include <vector>

#include "content/tool/source.h"

namespace content {

// What a made file may name: anything else is a slip, told with its place.
struct KnownNames {
  std::set<std::string> files;     // pictures, fonts, layouts, sounds, ...
  std::set<std::string> frames;    // "atlas.plist#frame"
  std::set<std::string> captions;  // ids of the table "caption"
  std::set<std::string> sounds;    // ids of the table "audio_effect"
  // Ids of the battle's files
  std::set<std::string> templates;   // entity templates
  std::set<std::string> looks;       // visualizers
  std::set<std::string> dropGroups;  // what monsters leave
};

std::vector<std::string> FindUnknownNames(const std::string& path, const pugi::xml_document& file,
                                          const Places& places, const KnownNames& known);

}  // namespace content
