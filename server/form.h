#pragma once

#include <map>
#include <string>
#include <string_view>

namespace loopback {

// "a=1&b=%0A"; the game escapes a blank as %20 and means "+" as it stands.
std::map<std::string, std::string> ParseForm(std::string_view body);

}  // namespace loopback
