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

constexpr std::u32string_view kClosing = U"!%),.:;?]}、。〉》」』】〕！％），．：；？］｝～…‥—・”’";
constexpr std::u32string_view kSmall = U"ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
constexpr std::u32string_view kOpening = U"([{〈《「『【〔（［｛“‘";

bool IsOneOf(std::u32string_view characters, char32_t c) {
  return characters.find(c) != characters.npos;
}

bool IsHiragana(char32_t c) {
  return IsBetween(c, 0x3041, 0x309F);
}

bool MayBreakBetween(char32_t before, char32_t after) {
  if (before == ' ') return after != ' ';
  return (IsIdeographic(before) || IsIdeographic(after)) && after != ' ' && !IsOneOf(kClosing, after) &&
         !IsOneOf(kSmall, after) && !IsOneOf(kOpening, before);
}

// Where a new word begins. Japanese has no spaces, but its words end in hiragana and begin with other
// letters, except for the polite ones.
bool IsBetweenWords(char32_t before, char32_t after) {
  return before == ' ' || IsOneOf(kClosing, before) || IsOneOf(kOpening, after) ||
         (IsHiragana(before) && !IsHiragana(after) && before != U'お' && before != U'ご');
}

// A place in the line where it can end when it gets too long.
struct Break {
  size_t length = 0;
  float width = 0;
};

std::vector<TextLine> Wrap(const std::u32string& text, float maximumWidth,
                           const std::function<float(char32_t)>& getAdvance, bool keepsWords) {
  std::vector<TextLine> lines;
  TextLine line;
  Break anywhere, betweenWords;
  const auto finish = [&] {
    // Spaces at the end neither count nor show.
    while (!line.text.empty() && line.text.back() == ' ') {
      line.width -= getAdvance(' ');
      line.text.pop_back();
    }
    lines.push_back(std::exchange(line, {}));
    anywhere = betweenWords = {};
  };

  for (char32_t c : text) {
    if (c == '\r') continue;
    if (c == '\n') {
      finish();
      continue;
    }
    if (!line.text.empty() && MayBreakBetween(line.text.back(), c)) {
      anywhere = {line.text.size(), line.width};
      if (IsBetweenWords(line.text.back(), c)) betweenWords = anywhere;
    }
    const float advance = getAdvance(c);
    if (maximumWidth > 0 && !line.text.empty() && c != ' ' && line.width + advance > maximumWidth + 0.01f) {
      const Break end = keepsWords && betweenWords.width > 0.4f * maximumWidth ? betweenWords : anywhere;
      TextLine rest;
      if (end.length > 0) {
        rest = {line.text.substr(end.length), line.width - end.width};
        line = {line.text.substr(0, end.length), end.width};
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

}  // namespace

std::vector<TextLine> BreakLines(const std::u32string& text, float maximumWidth,
                                 const std::function<float(char32_t)>& getAdvance) {
  auto lines = Wrap(text, maximumWidth, getAdvance, true);
  if (lines.size() == 1) return lines;
  auto fewest = Wrap(text, maximumWidth, getAdvance, false);
  return fewest.size() < lines.size() ? fewest : lines;
}

}  // namespace engine
