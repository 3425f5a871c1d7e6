#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

inline constexpr char32_t kReplacementCharacter = 0xFFFD;

// Takes one character off the text at `at`; broken bytes become the replacement character.
char32_t TakeCharacter(std::string_view utf8, size_t& at);

constexpr bool IsContinuationByte(char byte) {
  return (byte & 0xC0) == 0x80;
}
int CountCharacters(std::string_view utf8);
// The first `bytes` of the text at the most, cut between two characters.
std::string CutAtByte(std::string text, size_t bytes);

}  // namespace engine
