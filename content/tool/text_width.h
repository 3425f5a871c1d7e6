#pragma once

#include <string>

namespace content {

// How wide a line of drawn-in text is at size 1, in the bold letters of a family.
double TextWidth(const std::string& text, const std::string& family);

}  // namespace content
