/*
 * Finds installed fonts through fontconfig and draws a font's characters with cairo into one
 * sheet, with a text description of where each lies. WriteBitmapFont goes over the characters
 * twice: first it measures them and lays them out in rows, which gives the sheet's height, then it
 * draws them where the first pass put them. Both passes must set up cairo alike, which is why they
 * share one lambda for it; otherwise the letters would miss their boxes.
 */
#include "content/tool/bitmap_font.h"

#include <cairo-ft.h>
#include <fontconfig/fontconfig.h>

#include <cmath>
#include <fstream>
#include <memory>
#include <mutex>
#include <vector>

#include "content/tool/drawing.h"
#include "content/tool/problem.h"

namespace content {
namespace {

constexpr int kWidth = 512;

// Starts a new character at each byte that isn't of the form 10xxxxxx, the mark of a UTF-8
// continuation, so the text must be well-formed. The bytes C3 A9 stay together as one character.
std::vector<std::string> Characters(const std::string& utf8) {
  std::vector<std::string> list;
  for (char byte : utf8) {
    if ((byte & 0xC0) != 0x80) list.emplace_back();
    list.back() += byte;
  }
  return list;
}

// The number of bytes tells how many bits of the first one count: 5 of two bytes, 4 of three. Each
// further byte adds 6. For C3 A9 that is 3, then 3 * 64 + 41 = 233.
unsigned CodePoint(const std::string& character) {
  const auto first = static_cast<unsigned char>(character[0]);
  if (character.size() == 1) return first;
  unsigned code = first & (0xFF >> (character.size() + 1));
  for (size_t i = 1; i < character.size(); ++i) code = code << 6 | (character[i] & 0x3F);
  return code;
}

void SetColour(cairo_pattern_t* gradient, double at, const std::string& colour) {
  unsigned r = 0, g = 0, b = 0;
  if (std::sscanf(colour.c_str(), "#%2x%2x%2x", &r, &g, &b) != 3)
    throw Problem("'" + colour + "' is no colour");
  cairo_pattern_add_color_stop_rgb(gradient, at, r / 255.0, g / 255.0, b / 255.0);
}

}  // namespace

std::filesystem::path FindFont(const std::string& family, const std::string& style) {
  // WriteBitmapFont calls this while it holds its own lock, so the two need separate mutexes.
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  FcPattern* wanted = FcPatternCreate();
  FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
  FcPatternAddString(wanted, FC_STYLE, reinterpret_cast<const FcChar8*>(style.c_str()));
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result = FcResultNoMatch;
  FcPattern* found = FcFontMatch(nullptr, wanted, &result);
  FcPatternDestroy(wanted);
  std::string path, name;
  FcChar8* text = nullptr;
  // When the wanted font is missing, fontconfig offers the nearest one, so the family has to be
  // compared. A font can carry several family names, and one of them must match exactly; the style
  // isn't compared.
  for (int i = 0; found != nullptr && FcPatternGetString(found, FC_FAMILY, i, &text) == FcResultMatch; ++i) {
    if (family == reinterpret_cast<const char*>(text)) name = family;
  }
  if (found != nullptr && FcPatternGetString(found, FC_FILE, 0, &text) == FcResultMatch) {
    path = reinterpret_cast<const char*>(text);
  }
  if (found != nullptr) FcPatternDestroy(found);
  if (name.empty() || path.empty())
    throw Problem("the font " + family + " isn't installed: see tools/packages.txt");
  return path;
}

void WriteBitmapFont(const std::filesystem::path& file, const BitmapFont& font) {
  std::string characters = font.characters;
  if (characters.empty()) {
    for (char c = ' '; c < 127; ++c) characters += c;
  }
  // One font at a time: a face isn't made for two threads, and there are few fonts.
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  FT_Face face = nullptr;
  if (FT_New_Face(library, FindFont(font.family, font.style).c_str(), 0, &face) != 0) {
    throw Problem("the font " + font.family + " can't be read");
  }
  cairo_font_face_t* fontFace = cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING);
  static const cairo_user_data_key_t kFace{};  // cairo keeps its fonts for a while: the face dies with them
  cairo_font_face_set_user_data(fontFace, &kFace, face,
                                [](void* old) { FT_Done_Face(static_cast<FT_Face>(old)); });

  struct Glyph {
    unsigned code;
    std::string text;
    int x, y, width, height, xOffset, yOffset, advance;
  };
  std::vector<Glyph> glyphs;
  // A stroke lies half on each side of a letter's edge, so the box grows by half the outline on
  // every side.
  const double border = font.outlineWidth / 2;
  cairo_font_extents_t line;
  int x = 0, y = 0, rowHeight = 0;
  auto prepare = [&](cairo_t* cairo) {
    cairo_set_font_face(cairo, fontFace);
    cairo_set_font_size(cairo, font.size);
    cairo_set_line_width(cairo, font.outlineWidth);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
  };
  {
    Surface scratch = NewSurface(1, 1);
    cairo_t* cairo = cairo_create(scratch.get());
    prepare(cairo);
    cairo_font_extents(cairo, &line);
    for (const std::string& character : Characters(characters)) {
      cairo_text_extents_t extents;
      cairo_text_extents(cairo, character.c_str(), &extents);
      // The floor moves the corner by up to 1 to the left or up, so the size gets 1 more. With
      // x_bearing 3.5, a width of 14 and an outline of 4, left is 1 and the width 19: the ink
      // reaches from 1.5 to 19.5, the box from 1 to 20.
      const int left = static_cast<int>(std::floor(extents.x_bearing - border));
      const int top = static_cast<int>(std::floor(line.ascent + extents.y_bearing - border));
      // A blank gets an empty box but stays in the list, as its advance is still needed to move
      // on.
      const int width = extents.width > 0 ? static_cast<int>(std::ceil(extents.width + 2 * border)) + 1 : 0;
      const int height = extents.width > 0 ? static_cast<int>(std::ceil(extents.height + 2 * border)) + 1 : 0;
      if (x + width > kWidth) {
        x = 0;
        y += rowHeight + 2;
        rowHeight = 0;
      }
      // Outlines of neighbours overlap by half: they read as one word.
      const int advance = static_cast<int>(std::lround(extents.x_advance + border));
      glyphs.push_back({CodePoint(character), character, x, y, width, height, left, top, advance});
      x += width + 2;
      rowHeight = std::max(rowHeight, height);
    }
    cairo_destroy(cairo);
  }

  Surface sheet = NewSurface(kWidth, y + rowHeight);
  cairo_t* cairo = cairo_create(sheet.get());
  prepare(cairo);
  for (const Glyph& glyph : glyphs) {
    // yOffset was counted from the top of the line, so this brings the letter's upper edge to the
    // top of its box, lower only by the fraction that the floor cut off.
    const double baseline = glyph.y + line.ascent - glyph.yOffset;
    cairo_new_path(cairo);
    cairo_move_to(cairo, glyph.x - glyph.xOffset, baseline);
    cairo_text_path(cairo, glyph.text.c_str());
    if (font.outlineWidth > 0) {
      cairo_pattern_t* outline = cairo_pattern_create_linear(0, 0, 0, 1);
      SetColour(outline, 0, font.outline);
      cairo_set_source(cairo, outline);
      cairo_stroke_preserve(cairo);
      cairo_pattern_destroy(outline);
    }
    // The gradient covers 0.72 of the size above the baseline. At size 32 that is about 23: the
    // top colour holds for the upper 8, the bottom colour for the lower 8, and they blend in the 7
    // between.
    cairo_pattern_t* fill = cairo_pattern_create_linear(0, baseline - font.size * 0.72, 0, baseline);
    SetColour(fill, 0.35, font.top);
    SetColour(fill, 0.65, font.bottom);
    cairo_set_source(cairo, fill);
    cairo_set_line_width(cairo, font.size * 0.045);  // a little fatter than the font's own letters
    cairo_stroke_preserve(cairo);
    cairo_fill(cairo);
    // The next letter's outline is stroked with the width set here, which the thin stroke has just
    // changed.
    cairo_set_line_width(cairo, font.outlineWidth);
    cairo_pattern_destroy(fill);
  }
  cairo_destroy(cairo);
  std::filesystem::path picture = file;
  picture.replace_extension(".png");
  WritePicture(sheet.get(), picture);

  const int lineHeight = static_cast<int>(std::lround(line.ascent + line.descent));
  std::ofstream out(file);
  out << "info face=\"" << font.family << "\" size=" << font.size << " bold=0 italic=0 charset=\"\" unicode=1"
      << " stretchH=100 smooth=1 aa=1 padding=0,0,0,0 spacing=2,2 outline=" << font.outlineWidth << "\n"
      << "common lineHeight=" << lineHeight << " base=" << std::lround(line.ascent) << " scaleW=" << kWidth
      << " scaleH=" << y + rowHeight << " pages=1 packed=0\n"
      << "page id=0 file=\"" << picture.filename().string() << "\"\nchars count=" << glyphs.size() << "\n";
  for (const Glyph& glyph : glyphs) {
    out << "char id=" << glyph.code << " x=" << glyph.x << " y=" << glyph.y << " width=" << glyph.width
        << " height=" << glyph.height << " xoffset=" << glyph.xOffset << " yoffset=" << glyph.yOffset
        << " xadvance=" << glyph.advance << " page=0 chnl=15\n";
  }
  if (!out.flush()) throw Problem(file, 0, "can't be written");
  cairo_font_face_destroy(fontFace);
}

}  // namespace content
