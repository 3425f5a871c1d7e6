#pragma once

#include <string>
#include <vector>

#include "content/tool/source.h"
#include "engine/storage/languages.h"

namespace content {

// Texts are written side by side in all languages: eng="..." kor="..." jpn="..." schn="...", further ones of
// the same element as eng_line="..." and so on. This is "_line" of "eng_line" and "" of "eng"; false when the
// name doesn't begin with this language.
bool IsTextIn(const engine::Language& language, const std::string& name, std::string& kind);

// What a file says in some languages only, with the places.
std::vector<std::string> FindMissingTexts(const Source& source);

}  // namespace content
