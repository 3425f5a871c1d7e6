#pragma once

#include <array>
#include <string>
#include <vector>

#include "content/tool/source.h"

namespace content {

// The game's languages, as its data names them. Texts are written side by side in all of them: eng="..."
// kor="..." jpn="..." schn="...", further ones of the same element as eng_line="..." and so on.
constexpr std::array<const char*, 4> kLanguages = {"eng", "kor", "jpn", "schn"};

// "_line" of "eng_line", "" of "eng"; false when the name doesn't begin with this language.
bool IsTextIn(const std::string& language, const std::string& name, std::string& kind);

// What a file says in some languages only, with the places.
std::vector<std::string> FindMissingTexts(const Source& source);

}  // namespace content
