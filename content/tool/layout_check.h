#pragma once

#include <string>
#include <vector>

#include "content/tool/source.h"

namespace content {

// Holds a made layout against what the engine's reader takes, and finds words that would be Korean for
// everybody. `text` is the document as it is written: each
// element begins a line of its own. The mistakes are told by their places in the sources.
std::vector<std::string> CheckLayout(const std::string& text, const pugi::xml_document& document,
                                     const Places& places);

}  // namespace content
