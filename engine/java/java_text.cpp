/*
 * Converts texts between Java's UTF-16 and the engine's UTF-8 by way of whole code points.
 * Surrogate pairs are joined on the way in and split again on the way out.
 */
#include "engine/base/utf8.h"
#include "engine/java/java.h"

// JNI's own UTF-8 writes characters beyond the basic plane as two surrogates, which breaks emoji.
namespace engine {
namespace {

// The count of following bytes picks the lead byte, and each following byte takes six bits,
// highest first. U+00E9 has one: 0xC0 | 3 gives C3, then 0x80 | 0x29 gives A9.
void AppendUtf8(std::string& utf8, char32_t character) {
  if (character < 0x80) {
    utf8 += char(character);
    return;
  }
  int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  constexpr unsigned char kLead[] = {0, 0xC0, 0xE0, 0xF0};
  utf8 += char(kLead[following] | character >> 6 * following);
  while (following-- > 0) utf8 += char(0x80 | (character >> 6 * following & 0x3F));
}

}  // namespace

std::string Java::ToText(JNIEnv* environment, jstring text) {
  if (!environment || !text) return "";
  std::u16string units(environment->GetStringLength(text), u'\0');
  environment->GetStringRegion(text, 0, jsize(units.size()), reinterpret_cast<jchar*>(units.data()));
  std::string utf8;
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t character = units[i];
    if (character >= 0xD800 && character < 0xE000) {
      // A high surrogate counts only with a low one right after it; the pair D83D DE00 becomes
      // 0x10000 + 0xF400 + 0x200 = U+1F600 and uses up both units. A lone surrogate is replaced.
      bool isPair = character < 0xDC00 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
      character =
          isPair ? 0x10000 + ((character - 0xD800) << 10) + (units[++i] - 0xDC00) : kReplacementCharacter;
    }
    AppendUtf8(utf8, character);
  }
  return utf8;
}

jstring Java::ToJava(JNIEnv* environment, const std::string& utf8) {
  std::u16string units;
  // The loop has no step of its own: TakeCharacter moves `at` on.
  for (size_t at = 0; at < utf8.size();) {
    char32_t character = TakeCharacter(utf8, at);
    if (character < 0x10000) {
      units += char16_t(character);
    } else {
      units += char16_t(0xD800 + ((character - 0x10000) >> 10));
      // The low ten bits are the same with or without 0x10000 taken off.
      units += char16_t(0xDC00 + (character & 0x3FF));
    }
  }
  return environment->NewString(reinterpret_cast<const jchar*>(units.data()), jsize(units.size()));
}

}  // namespace engine
