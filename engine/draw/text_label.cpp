/*
 * Lays out a text in lines and draws it with one quad for each glyph. PlaceCharacters runs when
 * the text or its format changes and stores base line positions in the label's own points,
 * whatever the scale on screen. Draw works out the size in pixels, lets ChooseGlyphs fetch
 * matching glyphs and puts them at those positions. The lists of characters and glyphs run in
 * parallel, index by index.
 */
#include <cmath>
#include <vector>

#include "engine/draw/font.h"
#include "engine/draw/label.h"
#include "engine/draw/line_break.h"

namespace engine {

struct TextLabel::Layout {
  std::string text;
  Font* font = &Font::Find("");
  float fontSize = 20;
  bool shrinks = false;
  float shownSize = 20;  // the font size, or what fits
  Size dimensions;
  TextAlign align = TextAlign::kLeft;
  TextVerticalAlign verticalAlign = TextVerticalAlign::kTop;
  std::optional<Color> outline;

  // Where each character stands on its base line, in the label's own points.
  struct Placed {
    char32_t character;
    Vec2 place;
  };
  std::vector<Placed> characters;
  Rect textBox;

  // The glyphs for the size at which the label appeared last.
  std::vector<Glyph> glyphs, outlineGlyphs;
  // The size the glyphs were made for, and the one that the last Draw asked for. A pixelSize of 0
  // makes the next Draw fetch them again.
  float pixelSize = 0, wantedPixelSize = 0;
  // The font's count when the glyphs were fetched. If it has moved on, they are no longer valid.
  int clearCount = -1;

  void ChooseGlyphs(float wanted);
};

Ref<TextLabel> TextLabel::create(const std::string& text, const std::string& fontPath, float fontSize) {
  return create(text, fontPath, fontSize, {}, TextAlign::kLeft);
}

Ref<TextLabel> TextLabel::create(const std::string& text, const std::string& fontPath, float fontSize,
                                 Size dimensions, TextAlign align, TextVerticalAlign verticalAlign) {
  auto label = MakeInitialised<TextLabel>();
  // Written directly and laid out once at the end, where the setters would lay out the text each
  // time.
  Layout& layout = *label->layout_;
  layout.font = &Font::Find(fontPath);
  layout.fontSize = fontSize;
  layout.dimensions = dimensions;
  layout.align = align;
  layout.verticalAlign = verticalAlign;
  layout.text = text;
  label->PlaceCharacters();
  return label;
}

TextLabel::TextLabel() : layout_(std::make_unique<Layout>()) {}
TextLabel::~TextLabel() = default;

void TextLabel::SetCaption(const std::string& utf8) {
  if (layout_->text == utf8) return;
  layout_->text = utf8;
  PlaceCharacters();
}

std::string TextLabel::GetCaption() const {
  return layout_->text;
}

Rect TextLabel::GetTextBox() const {
  return layout_->textBox;
}

void TextLabel::SetFont(const std::string& path) {
  layout_->font = &Font::Find(path);
  PlaceCharacters();
}

void TextLabel::SetFontSize(float size) {
  if (layout_->fontSize == size) return;
  layout_->fontSize = size;
  PlaceCharacters();
}

float TextLabel::GetFontSize() const {
  return layout_->fontSize;
}

void TextLabel::SetShrinks(bool shrinks) {
  layout_->shrinks = shrinks;
  PlaceCharacters();
}

void TextLabel::SetDimensions(Size size) {
  if (layout_->dimensions == size) return;
  layout_->dimensions = size;
  PlaceCharacters();
}

Size TextLabel::GetDimensions() const {
  return layout_->dimensions;
}

void TextLabel::SetAlignment(TextAlign align) {
  if (layout_->align == align) return;
  layout_->align = align;
  PlaceCharacters();
}

void TextLabel::SetVerticalAlignment(TextVerticalAlign align) {
  if (layout_->verticalAlign == align) return;
  layout_->verticalAlign = align;
  PlaceCharacters();
}

void TextLabel::SetOutline(std::optional<Color> color) {
  layout_->outline = color;
  // The positions don't depend on the outline, so no new layout is needed.
  layout_->pixelSize = 0;  // other glyphs
}

void TextLabel::PlaceCharacters() {
  Layout& layout = *layout_;
  layout.characters.clear();
  layout.textBox = {};
  layout.pixelSize = 0;
  Size size;
  if (!layout.text.empty()) {
    // Reads shownSize at each call, so every attempt below measures with the size it is trying.
    const auto getAdvance = [&](char32_t c) { return layout.font->GetAdvance(c, layout.shownSize); };
    const bool even = layout.align == TextAlign::kCenter;
    const auto breakLines = [&]() -> const std::vector<TextLine>& {
      return BreakLines(layout.text, layout.dimensions.width, getAdvance, even);
    };
    const auto isTooHigh = [&] {
      return Font::GetLineHeight(layout.shownSize) * breakLines().size() > layout.dimensions.height;
    };
    layout.shownSize = layout.fontSize;
    // Each step takes off 4 percent until the lines fit or the limit is passed. From 20 the limit
    // is 12; the twelfth step gives 12.25 and the thirteenth 11.76, where it ends even if the text
    // is still too high.
    const float smallest = layout.shrinks ? 0.6f * layout.fontSize : layout.fontSize;
    while (layout.shownSize > smallest && isTooHigh()) layout.shownSize *= 0.96f;
    // Broken again at the final size, since a smaller font puts more into a line.
    const std::vector<TextLine>& lines = breakLines();
    const float lineHeight = Font::GetLineHeight(layout.shownSize);
    for (const TextLine& line : lines) size.width = std::max(size.width, line.width);
    size.height = lineHeight * lines.size();
    const Size text = size;
    // A dimension of 0 means as large as the text.
    if (layout.dimensions.width > 0) size.width = layout.dimensions.width;
    if (layout.dimensions.height > 0) size.height = layout.dimensions.height;

    // The y axis points up, so the text hangs from `top`. In a height of 100, text 60 high leaves
    // 40 free; in the middle, top is 80 and the text box begins at 20. Text that is too high makes
    // this negative.
    const float free = size.height - text.height;
    float top = size.height;
    if (layout.verticalAlign == TextVerticalAlign::kMiddle) top -= free / 2;
    if (layout.verticalAlign == TextVerticalAlign::kBottom) top -= free;
    layout.textBox = {AlignLine(layout.align, size.width, text.width), top - text.height, text.width,
                      text.height};
    float baseLine = top - Font::GetAscent(layout.shownSize);
    for (const TextLine& line : lines) {
      float x = AlignLine(layout.align, size.width, line.width);
      for (char32_t c : line.text) {
        // Spaces only move x on; without an entry they cost no glyph and no quad.
        if (c != ' ') layout.characters.push_back({c, {x, baseLine}});
        x += getAdvance(c);
      }
      baseLine -= lineHeight;
    }
  } else {
    size = layout.dimensions;
  }
  SetContentSize(size);
}

// A label that grows or shrinks keeps its glyphs, stretched, until it stands still or they get too coarse.
void TextLabel::Layout::ChooseGlyphs(float wanted) {
  // True when two draws in a row ask for the same size, that is, when the label stands still.
  const bool settled = wanted == std::exchange(wantedPixelSize, wanted);
  const bool fits = std::abs(wanted - pixelSize) < 0.25f;
  const bool coarse = wanted > pixelSize * 1.5f || wanted < pixelSize / 1.5f;
  // Glyphs of size 20 serve for 24 while the label grows. Beyond 30 they are too coarse, and when
  // 24 is asked for twice, new ones are made. After a clearing they can't be kept in any case.
  if (clearCount == Font::GetClearCount() && (fits || (!settled && !coarse))) return;
  pixelSize = wanted;
  // Making room for the last glyph may clear the first.
  for (int attempt = 0; attempt < 2; ++attempt) {
    // Noted before fetching: if the font is cleared during the second attempt as well, the counts
    // differ and the next Draw tries again.
    clearCount = Font::GetClearCount();
    glyphs.clear();
    outlineGlyphs.clear();
    for (const Placed& placed : characters) {
      glyphs.push_back(font->GetGlyph(placed.character, pixelSize));
      if (outline) outlineGlyphs.push_back(font->GetGlyph(placed.character, pixelSize, true));
    }
    if (clearCount == Font::GetClearCount()) break;
  }
}

void TextLabel::Draw(Renderer& renderer) {
  Layout& layout = *layout_;
  if (layout.characters.empty() || Node::GetOpacity() == 0) return;
  const Transform& toWindow = renderer.GetTransform();
  const float scale = std::hypot(toWindow.c, toWindow.d);
  // A shown size of 20 at a scale of 1.5 and 2 pixels to a point asks for glyphs of 60 pixels.
  const float wanted = layout.shownSize * scale * renderer.GetPixelsPerPoint();
  // Written this way round so that a size that is not a number is refused too.
  if (!(wanted > 0.5f)) return;
  layout.ChooseGlyphs(wanted);

  // Upright text at its own size lies exactly on the pixels, or it blurs.
  const float pointsPerPixel = layout.shownSize / layout.pixelSize;
  const bool upright = toWindow.b == 0 && toWindow.c == 0 && toWindow.a == toWindow.d && toWindow.a > 0;
  // Only when the glyphs are exactly of the wanted size does one of their pixels fall on one of
  // the frame. Stretched text is left unrounded, which keeps its letters from jumping while it
  // grows.
  const bool sharp = upright && layout.pixelSize == wanted;
  const Vec2 origin = toWindow.Apply({0, 0});
  const Vec2 shift = sharp ? renderer.SnapToPixel(origin) - origin : Vec2{};
  // Whole pixels counted from the label's origin, which the shift has put on a pixel itself. At
  // 0.5 points to a pixel, 7.4 is 14.8 pixels, goes to 15 and becomes 7.5.
  const auto snap = [&](float length) {
    return sharp ? std::round(length / pointsPerPixel) * pointsPerPixel : length;
  };

  const Transform moved = toWindow.Then({1, 0, 0, 1, shift.x, shift.y});
  // A copy, because `toWindow` refers to the renderer's own transform, which the next line
  // overwrites.
  const Transform outer = toWindow;
  renderer.SetTransform(moved);
  const auto draw = [&](const std::vector<Glyph>& glyphs, Color color) {
    Vertex quad[4];
    SetQuadColor(quad, color, Node::GetOpacity());
    for (size_t i = 0; i < glyphs.size(); ++i) {
      const Glyph& glyph = glyphs[i];
      // A glyph without a page has nothing to show, but keeps its entry so that the indices still
      // match the characters.
      if (!glyph.page) continue;
      const Vec2 place = layout.characters[i].place;
      // `top` is the height of the glyph's upper edge above the base line, so its lower edge lies
      // its full height below that.
      const Rect box{snap(place.x) + glyph.left * pointsPerPixel,
                     snap(place.y) + (glyph.top - glyph.rect.height) * pointsPerPixel,
                     glyph.rect.width * pointsPerPixel, glyph.rect.height * pointsPerPixel};
      SetQuad(quad, box, glyph.rect, false, glyph.page->GetSize());
      renderer.DrawQuads(quad, 1, glyph.page, GetBlendFunction(), GetShader());
    }
  };
  // All of it first: a letter's outline reaches into its neighbour.
  if (layout.outline) draw(layout.outlineGlyphs, *layout.outline);
  draw(layout.glyphs, GetColor());
  // What is drawn next must not inherit the shift to the pixels.
  renderer.SetTransform(outer);
}

}  // namespace engine
