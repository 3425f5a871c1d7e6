#pragma once

#include <strings.h>

#include <array>
#include <string>

namespace engine {

// A language in which the game can be shown. All three names are stored or sent, so they stay.
struct Language {
  int number;          // the player's choice, counted from 1
  const char* folder;  // of pictures with words; tables call their texts "content_eng" and so on
  const char* code;    // as phones name it; requests write it in capitals
};

inline constexpr std::array<Language, 4> kLanguages = {
    {{1, "eng", "en"}, {2, "kor", "ko"}, {3, "jpn", "ja"}, {4, "schn", "zh"}}};

// English for everybody else.
constexpr const Language& FindLanguage(int number) {
  for (const Language& language : kLanguages)
    if (language.number == number) return language;
  return kLanguages.front();
}

constexpr bool IsLanguage(int number) {
  return FindLanguage(number).number == number;
}

inline const Language& FindLanguage(const std::string& code) {
  for (const Language& language : kLanguages)
    if (strcasecmp(language.code, code.c_str()) == 0) return language;
  return kLanguages.front();
}

}  // namespace engine
