#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/draw/texture.h"

namespace engine {

// The picture of one character: where it lies in its page, and where its top left corner stands, seen from
// the place of the character on the base line. In pixels.
struct Glyph {
  Texture* page = nullptr;  // none for a space
  Rect rect;
  float left = 0, top = 0;
};

// A TrueType font. Characters that it lacks come from the font that every game brings along.
class Font {
 public:
  // The bundled font when the path is empty or can't be read. Fonts stay once they are read. "a.ttc#2" is the
  // third one of a collection: the same characters look different in Japan, Korea and China.
  static Font& Find(const std::string& path);

  // For text of a size, in the same unit as it. Lines are equally high in every font: a text takes the same
  // room in every language.
  float GetAdvance(char32_t character, float size);
  static float GetAscent(float size) { return size * 0.85f; }
  static float GetLineHeight(float size) { return size * 1.105f; }

  // Rasterised on first use. An outline is the letter grown on all sides, to lie behind it. When the pages
  // are full all glyphs go, and the count of clearings rises.
  const Glyph& GetGlyph(char32_t character, float pixelSize, bool isOutline = false);
  static int GetClearCount();
  static void ClearGlyphs();
  static void ReadAllAnew();  // also for the labels that use one

 private:
  struct Face;
  static std::map<std::string, std::unique_ptr<Font>, std::less<>>& GetAll();
  explicit Font(std::shared_ptr<Face> face);
  std::shared_ptr<Face> face_;
};

}  // namespace engine
