/*
 * Lays out a caption in a picture font and draws it. The setters store their value in Layout and
 * call BuildCharacters, which breaks the text into lines, makes four vertices for each character
 * that has a picture, and sets the content size and the text box. Draw puts the current colour and
 * opacity on those vertices and sends them in one call, so a change of colour needs no new layout.
 */
#include <vector>

#include "engine/base/log.h"
#include "engine/draw/bitmap_font.h"
#include "engine/draw/label.h"
#include "engine/draw/line_break.h"

namespace engine {

struct BitmapLabel::Layout {
  std::string text;
  std::shared_ptr<const BitmapFont> font;
  Ref<Texture> picture;
  TextAlign align = TextAlign::kLeft;
  float width = 0;
  std::vector<Vertex> quads;
  Rect textBox;
};

Ref<BitmapLabel> BitmapLabel::create(const std::string& text, const std::string& fntPath) {
  auto label = MakeInitialised<BitmapLabel>();
  // Set directly, because SetFont builds the characters anyway.
  label->layout_->text = text;
  label->SetFont(fntPath);
  return label;
}

BitmapLabel::BitmapLabel() : layout_(std::make_unique<Layout>()) {
  SetAnchor({0.5f, 0.5f});
}

// Defined here because the unique_ptr can delete a Layout only where that type is complete.
BitmapLabel::~BitmapLabel() = default;

void BitmapLabel::SetCaption(const std::string& utf8) {
  if (layout_->text == utf8) return;
  layout_->text = utf8;
  BuildCharacters();
}

std::string BitmapLabel::GetCaption() const {
  return layout_->text;
}

Rect BitmapLabel::GetTextBox() const {
  return layout_->textBox;
}

void BitmapLabel::SetFont(const std::string& fntPath) {
  layout_->font = BitmapFont::Load(fntPath);
  layout_->picture = layout_->font ? TextureCache::Get().Load(layout_->font->picturePath) : nullptr;
  BuildCharacters();
}

void BitmapLabel::SetAlignment(TextAlign align) {
  if (layout_->align == align) return;
  layout_->align = align;
  BuildCharacters();
}

void BitmapLabel::SetWidth(float width) {
  if (layout_->width == width) return;
  layout_->width = width;
  BuildCharacters();
}

void BitmapLabel::BuildCharacters() {
  Layout& layout = *layout_;
  layout.quads.clear();
  layout.textBox = {};
  if (!layout.font || layout.text.empty()) {
    // Without a font or text the label still takes up its set width, but no height.
    SetContentSize({layout.width, 0});
    return;
  }
  const BitmapFont& font = *layout.font;
  const auto find = [&](char32_t c) {
    static const BitmapFont::Character kNone;
    auto place = font.characters.find(c);
    if (place != font.characters.end()) return place->second;
    LogProblem("%s lacks the character U+%04X", font.picturePath.c_str(), static_cast<unsigned>(c));
    // A missing character draws nothing and moves the pen by the extra spacing alone.
    return kNone;
  };
  const float spacing = static_cast<float>(extraSpacing_);
  const auto getAdvance = [&](char32_t c) { return find(c).advance + spacing; };
  const auto& lines = BreakLines(layout.text, layout.width, getAdvance);
  Size size{0, font.lineHeight * lines.size()};
  for (const TextLine& line : lines) size.width = std::max(size.width, line.width);
  layout.textBox = {0, 0, size.width, size.height};
  // A set width replaces that of the widest line in the content size but not in the text box: with
  // 200 set and a widest line of 120, the box stays 120 wide and is aligned within the 200.
  if (layout.width > 0) size.width = layout.width;
  layout.textBox.x = AlignLine(layout.align, size.width, layout.textBox.width);

  const Size picture = layout.picture ? layout.picture->GetSize() : Size{};
  // Heights count upwards, so the first line starts at the full height: two lines of 20 have their
  // tops at 40 and 20.
  float top = size.height;
  for (const TextLine& line : lines) {
    float x = AlignLine(layout.align, size.width, line.width);
    for (char32_t c : line.text) {
      const BitmapFont::Character character = find(c);
      const Rect& rect = character.rect;
      // A space usually has no area: it needs no quad, yet still moves the pen below.
      if (rect.width > 0 && rect.height > 0) {
        Vertex quad[4];
        SetQuad(
            quad,
            {x + character.offsetX + spacing, top - character.offsetY - rect.height, rect.width, rect.height},
            rect, false, picture);
        layout.quads.insert(layout.quads.end(), quad, quad + 4);
      }
      x += getAdvance(c);
    }
    top -= font.lineHeight;
  }
  SetContentSize(size);
}

void BitmapLabel::Draw(Renderer& renderer) {
  Layout& layout = *layout_;
  // If the font was read but its picture wasn't, the label has its size and text box but draws
  // nothing.
  if (!layout.picture || Node::GetOpacity() == 0) return;
  for (size_t i = 0; i < layout.quads.size(); i += 4)
    SetQuadColor(&layout.quads[i], GetColor(), Node::GetOpacity());
  renderer.DrawQuads(layout.quads.data(), static_cast<int>(layout.quads.size() / 4), layout.picture.get());
}

}  // namespace engine
