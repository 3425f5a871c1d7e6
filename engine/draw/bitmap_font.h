#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/draw/texture.h"

namespace engine {

// A font that is a picture, told by a text file (`.fnt`).
struct BitmapFont {
  struct Character {
    Rect rect;  // in the picture
    float offsetX = 0, offsetY = 0, advance = 0;
  };

  std::string picturePath;
  float lineHeight = 0;
  std::map<char32_t, Character> characters;

  // None when the file can't be read or names no picture. The same while somebody holds it.
  static std::shared_ptr<const BitmapFont> Load(const std::string& fntPath);
  static void ForgetAll();  // who holds one keeps it
};

}  // namespace engine
