#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/draw/sprite.h"

namespace engine {

enum class TextAlign { kLeft, kCenter, kRight };
enum class TextVerticalAlign { kTop, kMiddle, kBottom };

// Where a line begins within a width.
inline float AlignLine(TextAlign align, float width, float lineWidth) {
  return align == TextAlign::kLeft ? 0 : (width - lineWidth) * (align == TextAlign::kCenter ? 0.5f : 1);
}

// What both kinds of label have in common.
class TextInterface {
 public:
  virtual ~TextInterface() = default;
  virtual void SetCaption(const std::string& utf8) = 0;  // the content size is right at once
  virtual std::string GetCaption() const = 0;
  // Where the characters stand, in the label's own coordinates. A label with set dimensions may be larger.
  virtual Rect GetTextBox() const = 0;
};

// Text in a TrueType font, rasterised for the size at which it appears.
class TextLabel : public Sprite, public TextInterface {
 public:
  static Ref<TextLabel> create(const std::string& text, const std::string& fontPath, float fontSize);
  static Ref<TextLabel> create(const std::string& text, const std::string& fontPath, float fontSize,
                               Size dimensions, TextAlign align,
                               TextVerticalAlign verticalAlign = TextVerticalAlign::kTop);
  TextLabel();
  ~TextLabel() override;

  void SetCaption(const std::string& utf8) override;
  std::string GetCaption() const override;
  Rect GetTextBox() const override;
  void SetFont(const std::string& path);
  void SetFontSize(float size);
  float GetFontSize() const;
  void SetDimensions(Size size);  // 0 is free; text wraps at the width
  void SetShrinks(bool shrinks);  // when it takes more lines than its dimensions have room for
  Size GetDimensions() const;
  void SetAlignment(TextAlign align);
  void SetVerticalAlignment(TextVerticalAlign align);
  // Around every letter, a tenth of the font size wide: white text on colour has one.
  void SetOutline(std::optional<Color> color);

  bool IsKind(Kind kind) const override { return Sprite::IsKind(kind) || kind == Kind::kTextLabel; }
  void Draw(Renderer& renderer) override;

 private:
  void PlaceCharacters();

  struct Layout;
  std::unique_ptr<Layout> layout_;
};

// Text in a font that is a picture: digits above all.
class BitmapLabel : public Node, public TextInterface {
 public:
  static Ref<BitmapLabel> create(const std::string& text, const std::string& fntPath);
  BitmapLabel();
  ~BitmapLabel() override;

  void SetCaption(const std::string& utf8) override;
  std::string GetCaption() const override;
  Rect GetTextBox() const override;
  void SetFont(const std::string& fntPath);
  void SetAlignment(TextAlign align);
  void SetWidth(float width);  // wraps there; 0 is free

  // Added to the place and the advance of every character.
  void SetExtraSpacing(int points) { extraSpacing_ = points; }

  bool TakesColor() const override { return true; }
  void Draw(Renderer& renderer) override;

 protected:
  virtual void BuildCharacters();  // whenever text or font changed

 private:
  struct Layout;
  std::unique_ptr<Layout> layout_;
  int extraSpacing_ = 0;
};

}  // namespace engine
