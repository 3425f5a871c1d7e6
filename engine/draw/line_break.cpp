#include "engine/draw/line_break.h"

#include <string_view>
#include <utility>

namespace engine {
namespace {

bool IsBetween(char32_t c, char32_t first, char32_t last) {
  return c >= first && c <= last;
}

// Scripts that break between any two characters.
bool IsIdeographic(char32_t c) {
  return IsBetween(c, 0x1100, 0x11FF) || IsBetween(c, 0x2E80, 0x9FFF) || IsBetween(c, 0xAC00, 0xD7AF) ||
         IsBetween(c, 0xF900, 0xFAFF) || IsBetween(c, 0xFF00, 0xFFEF) || IsBetween(c, 0x20000, 0x3FFFF);
}

bool MayNotBeginLine(char32_t c) {
  static constexpr std::u32string_view kClosing =
      U"!%),.:;?]}"
      U"、。〉》」』】〕！％），．：；？］｝～ー…‥—・々”’ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
  return kClosing.find(c) != kClosing.npos;
}

bool MayNotEndLine(char32_t c) {
  static constexpr std::u32string_view kOpening = U"([{〈《「『【〔（［｛“‘";
  return kOpening.find(c) != kOpening.npos;
}

bool MayBreakBetween(char32_t before, char32_t after) {
  if (before == ' ') return after != ' ';
  return (IsIdeographic(before) || IsIdeographic(after)) && after != ' ' && !MayNotBeginLine(after) &&
         !MayNotEndLine(before);
}

}  // namespace

std::vector<TextLine> BreakLines(const std::u32string& text, float maximumWidth,
                                 const std::function<float(char32_t)>& getAdvance) {
  std::vector<TextLine> lines;
  TextLine line;
  size_t breakAt = 0;  // in the line: how much of it stays when it gets too long
  float widthAtBreak = 0;
  const auto finish = [&] {
    // Spaces at the end neither count nor show.
    while (!line.text.empty() && line.text.back() == ' ') {
      line.width -= getAdvance(' ');
      line.text.pop_back();
    }
    lines.push_back(std::exchange(line, {}));
    breakAt = 0;
  };

  for (char32_t c : text) {
    if (c == '\r') continue;
    if (c == '\n') {
      finish();
      continue;
    }
    if (!line.text.empty() && MayBreakBetween(line.text.back(), c)) {
      breakAt = line.text.size();
      widthAtBreak = line.width;
    }
    const float advance = getAdvance(c);
    if (maximumWidth > 0 && !line.text.empty() && c != ' ' && line.width + advance > maximumWidth + 0.01f) {
      TextLine rest;
      if (breakAt > 0) {
        rest = {line.text.substr(breakAt), line.width - widthAtBreak};
        line = {line.text.substr(0, breakAt), widthAtBreak};
      }
      finish();
      line = std::move(rest);
    }
    line.text += c;
    line.width += advance;
  }
  finish();
  return lines;
}

}  // namespace engine
