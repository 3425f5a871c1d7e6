#include "engine/draw/line_break.h"

#include "engine/base/utf8.h"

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

// A place where the line can end when it gets too long.
struct Break {
  size_t at = 0;
  float width = 0;
};

// How many of the lines end within a word.
int Wrap(std::u32string_view text, float maximumWidth, const std::function<float(char32_t)>& getAdvance,
         bool keepsWords, std::vector<TextLine>& lines) {
  lines.clear();
  int brokenWords = 0;
  size_t first = 0;
  float width = 0;
  Break anywhere, betweenWords;  // at the line's beginning: there is none
  const auto finish = [&](Break end, size_t next) {
    // Spaces at the end neither count nor show.
    float visible = end.width;
    size_t last = end.at;
    for (; last > first && text[last - 1] == ' '; --last) visible -= getAdvance(' ');
    lines.push_back({text.substr(first, last - first), visible});
    first = next;
    width -= end.width;
    anywhere = betweenWords = {first, 0};
  };

  for (size_t i = 0; i < text.size(); ++i) {
    const char32_t c = text[i];
    if (c == '\n') {
      finish({i, width}, i + 1);
      continue;
    }
    if (i > first && MayBreakBetween(text[i - 1], c)) {
      anywhere = {i, width};
      if (IsBetweenWords(text[i - 1], c)) betweenWords = anywhere;
    }
    const float advance = getAdvance(c);
    if (maximumWidth > 0 && i > first && c != ' ' && width + advance > maximumWidth + 0.01f) {
      Break end = keepsWords && betweenWords.width > 0.4f * maximumWidth ? betweenWords : anywhere;
      if (end.at == first) end = {i, width};
      brokenWords += !IsBetweenWords(text[end.at - 1], text[end.at]);
      finish(end, end.at);
    }
    width += advance;
  }
  finish({text.size(), width}, text.size());
  return brokenWords;
}

}  // namespace

const std::vector<TextLine>& BreakLines(std::string_view utf8, float maximumWidth,
                                        const std::function<float(char32_t)>& getAdvance, bool even) {
  // Kept, so that numbers that count up need no new memory.
  static std::u32string text;
  static std::vector<TextLine> lines, fewest, narrower;
  text.clear();
  for (size_t at = 0; at < utf8.size();) {
    const char32_t c = TakeCharacter(utf8, at);
    if (c != '\r') text += c;
  }
  int brokenWords = Wrap(text, maximumWidth, getAdvance, true, lines);
  if (lines.size() == 1) return lines;
  const int brokenByFewest = Wrap(text, maximumWidth, getAdvance, false, fewest);
  const bool keepsWords = fewest.size() >= lines.size();
  if (!keepsWords) {
    lines.swap(fewest);
    brokenWords = brokenByFewest;
  }
  if (!even || maximumWidth <= 0) return lines;

  constexpr int kSteps = 16;
  for (int step = kSteps / 2; step < kSteps; ++step) {
    const float width = maximumWidth * step / kSteps;
    const int broken = Wrap(text, width, getAdvance, keepsWords, narrower);
    if (narrower.size() == lines.size() && broken <= brokenWords) return narrower;
  }
  return lines;
}

}  // namespace engine
