#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "content/tool/drawing.h"

namespace content {

struct AtlasFrame {
  std::string name;
  Surface picture;
};

// Packs the frames into one picture of at most 1024 x 1024 and writes it beside its property list.
void WriteAtlas(const std::filesystem::path& list, std::vector<AtlasFrame> frames);

}  // namespace content
