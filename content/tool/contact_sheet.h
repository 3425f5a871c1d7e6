#pragma once

#include <filesystem>
#include <string>

namespace content {

// Shows the pictures below a folder whose path has the word, each with its name and size, on one or more
// sheets. shapes: as small black shapes, by which figures must be told apart.
void WriteContactSheet(const std::filesystem::path& folder, const std::filesystem::path& png,
                       const std::string& word, bool shapes = false);

}  // namespace content
