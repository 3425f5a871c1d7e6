/*
 * Turns characters into pictures with FreeType and keeps them in texture pages that all fonts
 * share. Font::Find holds one font for each path that could be read; its GetGlyph picks the font's
 * own face or the bundled one, which looks the glyph up and rasterises it into the current page if
 * it is new. When the pages are full they are all dropped, and each face learns from the count of
 * clearings that its stored glyphs point to pages that are gone.
 */
#include "engine/draw/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// The game's own font with Latin, Korean, Japanese and Chinese letters; tests without content use the
// system's.
constexpr const char* kBundledFonts[] = {"Fonts/noto.ttc",
                                         "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc"};

constexpr int kPageSide = 384;
constexpr size_t kFirstPages = 6, kMostPages = 56;
// Larger letters are drawn stretched.
constexpr float kLargestPixelSize = 256;
// Round each letter, since filtering looks beyond its edge.
constexpr int kGap = 1;
// How far an outline reaches beyond its letter, for size 1.
constexpr float kOutlineWidth = 0.1f;

FT_Library GetLibrary() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

// Pages filled with glyphs in rows. The first are taken at once, before pictures need their room: text then
// shares a texture with the small pictures round it, and is drawn in one call with them.
class GlyphPages {
 public:
  int clearCount = 0;

  // A place for a picture with its gap, or false when everything is full.
  bool Place(const Image& image, Glyph& glyph) {
    // Pictures stand side by side in rows as high as their tallest one. A picture that is too wide
    // for the rest of the row begins the next, and one too high for the rest of the page begins a
    // new page.
    if (x_ + image.width > kPageSide) {
      x_ = 0;
      y_ += rowHeight_;
      rowHeight_ = 0;
    }
    if (y_ + image.height > kPageSide) {
      // After this failure the page number is out of range, so Clear must come before the next
      // Place.
      if (++page_ == kMostPages) return false;
      x_ = y_ = rowHeight_ = 0;
    }
    while (pages_.size() < std::max(page_ + 1, kFirstPages)) pages_.push_back(Texture::MakeBlank(kPageSide));
    pages_[page_]->SetPart(x_, y_, image);
    glyph.page = pages_[page_].get();
    // The gap is part of the picture but not of the rectangle: 12 by 14 pixels placed at (0, 0)
    // give a glyph of 10 by 12 at (1, 1).
    glyph.rect = {static_cast<float>(x_ + kGap), static_cast<float>(y_ + kGap),
                  static_cast<float>(image.width - 2 * kGap), static_cast<float>(image.height - 2 * kGap)};
    x_ += image.width;
    rowHeight_ = std::max(rowHeight_, image.height);
    return true;
  }

  // Glyphs hold plain pointers to these pages, so the count has to rise with every clearing. The
  // next Place makes the first pages again.
  void Clear() {
    pages_.clear();
    page_ = 0;
    x_ = y_ = rowHeight_ = 0;
    ++clearCount;
  }

 private:
  std::vector<Ref<Texture>> pages_;
  size_t page_ = 0;  // the one being filled
  int x_ = 0, y_ = 0, rowHeight_ = 0;
};

struct GlyphDeleter {
  void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
using GlyphShape = std::unique_ptr<std::remove_pointer_t<FT_Glyph>, GlyphDeleter>;

// Grows the letter by so many sixty-fourths of a pixel.
bool Grow(GlyphShape& shape, FT_Fixed width) {
  static FT_Stroker stroker = [] {
    FT_Stroker made = nullptr;
    FT_Stroker_New(GetLibrary(), &made);
    return made;
  }();
  FT_Stroker_Set(stroker, width, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  // FreeType is told not to destroy the old glyph, so the shape owns it until the border is made,
  // and still owns it if that fails.
  FT_Glyph grown = shape.get();
  if (FT_Glyph_StrokeBorder(&grown, stroker, false, false) != 0) return false;
  shape.reset(grown);
  return true;
}

GlyphPages& GetPages() {
  static auto* pages = new GlyphPages;
  return *pages;
}

}  // namespace

struct Font::Face {
  std::string bytes;  // of a font from a pack
  FT_Face face = nullptr;
  std::unordered_map<char32_t, float> advances;             // for size 1
  std::map<std::tuple<char32_t, int, bool>, Glyph> glyphs;  // by character, size and whether an outline
  // The count of clearings at the last lookup. If it differs from that of the pages, the stored
  // glyphs are stale.
  int glyphsOfClearing = 0;

  static std::shared_ptr<Face> Read(const std::string& path, bool quiet) {
    auto face = std::make_shared<Face>();
    const size_t mark = path.find('#');
    const int number = mark == path.npos ? 0 : std::atoi(path.c_str() + mark + 1);
    if (!face->Open(path.substr(0, mark), number, quiet)) return nullptr;
    // Open only tells whether there was a file; one that FreeType can't read leaves the face null
    // and ends here.
    if (!face->face || !FT_IS_SCALABLE(face->face) || face->face->units_per_EM == 0) {
      LogProblem("Not a font: %s", path.c_str());
      return nullptr;
    }
    return face;
  }

  // False without the file. Large fonts stay on the disk; only what is needed of them is read.
  bool Open(const std::string& path, int number, bool quiet) {
    const std::string file = FindPlainFile(path);
    if (!file.empty()) {
      if (FT_New_Face(GetLibrary(), file.c_str(), number, &face) != 0) face = nullptr;
      return true;
    }
    std::optional<std::string> read = ReadFile(path, quiet);
    if (!read) return false;
    bytes = std::move(*read);
    // FreeType reads from these bytes for as long as the face lives and makes no copy, so they
    // must neither change nor move.
    const auto* data = reinterpret_cast<const FT_Byte*>(bytes.data());
    if (FT_New_Memory_Face(GetLibrary(), data, static_cast<FT_Long>(bytes.size()), number, &face) != 0)
      face = nullptr;
    return true;
  }

  // A reference to the pointer itself, so that ReadAllAnew can put another face in its place.
  static std::shared_ptr<Face>& GetBundled() {
    static auto* bundled = new std::shared_ptr<Face>(ReadBundled());
    return *bundled;
  }
  static std::shared_ptr<Face> ReadBundled() {
    for (const char* path : kBundledFonts)
      if (auto face = Read(path, true)) return face;
    LogProblem("No font for text");
    // Never null: a face without a font has no characters, advances of 0 and glyphs without a
    // page.
    return std::make_shared<Face>();
  }

  // Runs before the members are destroyed, so the bytes are still there while FreeType closes the
  // face.
  ~Face() {
    if (face) FT_Done_Face(face);
  }

  bool Has(char32_t character) const { return face && FT_Get_Char_Index(face, character) != 0; }

  // Whoever has the character.
  Face& GetFaceFor(char32_t character) {
    Face* bundled = GetBundled().get();
    // If neither face has the character this one is used, and FreeType gives its picture for
    // missing characters.
    return Has(character) || !bundled->Has(character) ? *this : *bundled;
  }

  float GetAdvance(char32_t character) {
    auto [place, isNew] = advances.try_emplace(character, 0.f);
    // Unscaled advances are in font units: 600 of 1000 units per em are kept as 0.6, which makes
    // 12 at size 20. A failure is kept as 0.
    if (isNew && face && FT_Load_Char(face, character, FT_LOAD_NO_SCALE) == 0)
      place->second = static_cast<float>(face->glyph->advance.x) / face->units_per_EM;
    return place->second;
  }

  const Glyph& GetGlyph(char32_t character, float pixelSize, bool isOutline) {
    // Sizes are told apart by sixty-fourths of a pixel, as FreeType counts them: 20.3 becomes
    // 1299. Sizes that round to the same number share a glyph.
    const int sixtyFourths = std::lround(std::clamp(pixelSize, 1.f, kLargestPixelSize) * 64);
    // Must come before the lookup, since another face may have cleared the pages in the meantime.
    if (std::exchange(glyphsOfClearing, GetPages().clearCount) != GetPages().clearCount) glyphs.clear();
    auto [place, isNew] = glyphs.try_emplace({character, sixtyFourths, isOutline});
    // When the pages are full the new entry is still blank. Clearing raises the count, so the
    // repeated call drops that entry with all others and starts on empty pages, where any picture
    // that Rasterise lets through has room.
    if (isNew && !Rasterise(character, sixtyFourths, isOutline, place->second)) {
      GetPages().Clear();
      return GetGlyph(character, pixelSize, isOutline);
    }
    return place->second;
  }

  // False when the pages are full.
  bool Rasterise(char32_t character, int sixtyFourths, bool isOutline, Glyph& glyph) {
    FT_Glyph loaded = nullptr;
    // At 72 dots per inch a point is a pixel, and a width of 0 means the same as the height.
    // Whatever can't be rasterised returns true and stays stored without a page, so it isn't tried
    // again.
    if (!face || FT_Set_Char_Size(face, 0, sixtyFourths, 72, 72) != 0 ||
        FT_Load_Char(face, character, FT_LOAD_NO_HINTING) != 0 || FT_Get_Glyph(face->glyph, &loaded) != 0)
      return true;
    GlyphShape shape(loaded);
    // At 20 pixels, which are 1280 sixty-fourths, this grows the letter by 128, or two pixels on
    // each side.
    if (isOutline && !Grow(shape, std::lround(sixtyFourths * kOutlineWidth))) return true;
    loaded = shape.get();
    if (loaded->format != FT_GLYPH_FORMAT_BITMAP) {
      if (FT_Glyph_To_Bitmap(&loaded, FT_RENDER_MODE_NORMAL, nullptr, false) != 0) return true;
      // The bitmap is a new glyph; the shape now owns it and frees the outline it was made from.
      shape.reset(loaded);
    }
    const auto* picture = reinterpret_cast<FT_BitmapGlyph>(loaded);
    const FT_Bitmap& bitmap = picture->bitmap;
    if (bitmap.width == 0 || bitmap.rows == 0 || bitmap.pixel_mode != FT_PIXEL_MODE_GRAY) return true;
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    Image image{width + 2 * kGap, height + 2 * kGap, {}};
    // This would not even fit an empty page; returning false would make GetGlyph clear and retry
    // without end.
    if (image.width > kPageSide || image.height > kPageSide) return true;
    image.pixels.resize(size_t{4} * image.width * image.height);
    // The coverage goes into all four channels, which is white premultiplied by its alpha. Rows of
    // the bitmap are a pitch apart, which may be more than the width; the gap stays transparent.
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x)
        std::fill_n(&image.pixels[4 * ((y + kGap) * image.width + x + kGap)], 4,
                    bitmap.buffer[y * bitmap.pitch + x]);
    glyph.left = static_cast<float>(picture->left);
    glyph.top = static_cast<float>(picture->top);
    return GetPages().Place(image, glyph);
  }
};

Font::Font(std::shared_ptr<Face> face) : face_(std::move(face)) {}

std::map<std::string, std::unique_ptr<Font>, std::less<>>& Font::GetAll() {
  static auto* fonts = new std::map<std::string, std::unique_ptr<Font>, std::less<>>;
  return *fonts;
}

Font& Font::Find(const std::string& path) {
  auto place = GetAll().find(path);
  if (place != GetAll().end()) return *place->second;
  std::shared_ptr<Face> face = path.empty() ? Face::GetBundled() : Face::Read(path, false);
  // Ends after one step, because the empty path takes the bundled face, which is never null.
  if (!face) return Find("");  // not remembered: it may be downloaded later
  return *(GetAll()[path] = std::unique_ptr<Font>(new Font(std::move(face))));
}

// The Font objects stay and only their faces change, so references from Find remain valid. The
// bundled face is renewed first because the loop falls back on it.
void Font::ReadAllAnew() {
  ClearGlyphs();
  Face::GetBundled() = Face::ReadBundled();
  for (auto& [path, font] : GetAll()) {
    std::shared_ptr<Face> face = path.empty() ? nullptr : Face::Read(path, false);
    font->face_ = face ? face : Face::GetBundled();
  }
}

float Font::GetAdvance(char32_t character, float size) {
  return face_->GetFaceFor(character).GetAdvance(character) * size;
}

const Glyph& Font::GetGlyph(char32_t character, float pixelSize, bool isOutline) {
  return face_->GetFaceFor(character).GetGlyph(character, pixelSize, isOutline);
}

int Font::GetClearCount() {
  return GetPages().clearCount;
}

void Font::ClearGlyphs() {
  GetPages().Clear();
}

}  // namespace engine
