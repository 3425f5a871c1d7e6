/*
 * Steps through UTF-8 text by character. TakeCharacter needs `at` within the text and moves it on
 * by at least one byte, broken text included, so a loop over it ends.
 */
#include "engine/base/utf8.h"

#include <algorithm>

namespace engine {

char32_t TakeCharacter(std::string_view utf8, size_t& at) {
  unsigned char lead = utf8[at++];
  if (lead < 0x80) return lead;
  if (lead < 0xC2 || lead > 0xF4) return kReplacementCharacter;
  int following = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
  // Keeps the lead byte's own bits: for E2 82 AC, `following` is 2, the mask 0x0F leaves 2, and
  // the loop builds 0x20AC.
  char32_t character = lead & (0x3F >> following);
  for (int i = 0; i < following; ++i) {
    // The byte that breaks the sequence isn't taken; the next call starts with it.
    if (at == utf8.size() || !IsContinuationByte(utf8[at])) return kReplacementCharacter;
    character = character << 6 | (utf8[at++] & 0x3F);
  }
  constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};
  bool isSurrogate = character >= 0xD800 && character < 0xE000;
  return character < kSmallest[following] || character > 0x10FFFF || isSurrogate ? kReplacementCharacter
                                                                                 : character;
}

int CountCharacters(std::string_view utf8) {
  return static_cast<int>(
      std::count_if(utf8.begin(), utf8.end(), [](char c) { return !IsContinuationByte(c); }));
}

std::string CutAtByte(std::string text, size_t bytes) {
  if (text.size() <= bytes) return text;
  while (bytes > 0 && IsContinuationByte(text[bytes])) --bytes;
  text.resize(bytes);
  return text;
}

}  // namespace engine
