#pragma once

#include <filesystem>
#include <string>

namespace content {

struct BitmapFont {
  std::string family, style;
  double size = 32;
  std::string top, bottom;  // the letters' colour at their top and bottom
  std::string outline;
  double outlineWidth = 4;
  std::string characters;  // UTF-8; empty: all of ASCII
};

// The file of an installed font; throws Problem when it isn't installed.
std::filesystem::path FindFont(const std::string& family, const std::string& style);

// Draws the characters into a picture beside the text description.
void WriteBitmapFont(const std::filesystem::path& file, const BitmapFont& font);

}  // namespace content
