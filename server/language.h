#pragma once

#include <string_view>

namespace loopback {

// Where a language's words stand among those of all: English, Korean, Japanese, Chinese. Requests name it
// "EN", "KO", "JA" or "ZH"; others are answered in English.
constexpr int FindLanguage(std::string_view name) {
  return name == "KO" ? 1 : name == "JA" ? 2 : name == "ZH" ? 3 : 0;
}

}  // namespace loopback
