/*
 * Keeps the settings of both kinds of label and gives them back through the getters. Each label
 * owns a Layout, made in its constructor, so the other methods use it without a check. The text
 * boxes come from the content size of the node, not from the stored text. BitmapLabel calls
 * BuildCharacters whenever its text or font is set, which is where a derived class can step in.
 */
#include "engine/draw/label.h"

namespace engine {

struct TextLabel::Layout {
  std::string text;
  float fontSize = 0;
  Size dimensions;
};

Ref<TextLabel> TextLabel::create(const std::string& text, const std::string& fontPath, float fontSize) {
  // An empty size sets no dimensions.
  return create(text, fontPath, fontSize, {}, TextAlign::kLeft);
}
Ref<TextLabel> TextLabel::create(const std::string& text, const std::string& fontPath, float fontSize,
                                 Size dimensions, TextAlign align, TextVerticalAlign verticalAlign) {
  auto label = MakeInitialised<TextLabel>();
  label->SetFont(fontPath);
  label->SetFontSize(fontSize);
  label->SetDimensions(dimensions);
  label->SetAlignment(align);
  label->SetVerticalAlignment(verticalAlign);
  label->SetCaption(text);
  return label;
}
TextLabel::TextLabel() : layout_(std::make_unique<Layout>()) {}
// Defined here because the header only declares Layout, and the unique_ptr needs the whole type to
// delete it.
TextLabel::~TextLabel() = default;
void TextLabel::SetCaption(const std::string& utf8) {
  layout_->text = utf8;
}
std::string TextLabel::GetCaption() const {
  return layout_->text;
}
Rect TextLabel::GetTextBox() const {
  return {0, 0, GetContentSize().width, GetContentSize().height};
}
void TextLabel::SetFont(const std::string&) {}
void TextLabel::SetFontSize(float size) {
  layout_->fontSize = size;
}
float TextLabel::GetFontSize() const {
  return layout_->fontSize;
}
void TextLabel::SetDimensions(Size size) {
  layout_->dimensions = size;
}
Size TextLabel::GetDimensions() const {
  return layout_->dimensions;
}
void TextLabel::SetAlignment(TextAlign) {}
void TextLabel::SetVerticalAlignment(TextVerticalAlign) {}
void TextLabel::Draw(Renderer&) {}

struct BitmapLabel::Layout {
  std::string text;
};

Ref<BitmapLabel> BitmapLabel::create(const std::string& text, const std::string& fntPath) {
  auto label = MakeInitialised<BitmapLabel>();
  label->SetFont(fntPath);
  label->SetCaption(text);
  return label;
}
BitmapLabel::BitmapLabel() : layout_(std::make_unique<Layout>()) {}
BitmapLabel::~BitmapLabel() = default;
void BitmapLabel::SetCaption(const std::string& utf8) {
  // Stored first, so that an override of BuildCharacters already gets the new text from
  // GetCaption.
  layout_->text = utf8;
  BuildCharacters();
}
std::string BitmapLabel::GetCaption() const {
  return layout_->text;
}
Rect BitmapLabel::GetTextBox() const {
  return {0, 0, GetContentSize().width, GetContentSize().height};
}
// Builds even before any text is set, so an override must cope with an empty caption.
void BitmapLabel::SetFont(const std::string&) {
  BuildCharacters();
}
void BitmapLabel::SetAlignment(TextAlign) {}
void BitmapLabel::SetWidth(float) {}
void BitmapLabel::Draw(Renderer&) {}
void BitmapLabel::BuildCharacters() {}

}  // namespace engine
