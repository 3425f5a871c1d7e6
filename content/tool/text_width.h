#pragma once

#include <string>

namespace content {

// The face of everything drawn with letters in it.
constexpr const char* kLetterFamily = "NanumSquareRound";
constexpr const char* kLetterStyle = "Bold";

// How wide a line of drawn-in text is at size 1.
double TextWidth(const std::string& text);

}  // namespace content
