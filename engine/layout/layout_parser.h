#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/layout/layout_file.h"

namespace engine {

// Reads the text of a layout. What is wrong in it is left out and told in `mistakes`, each with its line;
// none when it is no layout at all.
std::shared_ptr<const LayoutFile> ParseLayout(const std::string& text, std::vector<std::string>& mistakes);

}  // namespace engine
