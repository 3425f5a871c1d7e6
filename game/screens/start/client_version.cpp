/*
 * Compares two version texts by their first two numbers.
 */
#include "game/screens/start/client_version.h"

#include <cstdlib>

namespace {

struct Version {
  int major, minor;
};

// What follows a second dot does not count.
Version Parse(const std::string& text) {
  size_t dot = text.find('.');
  // "1.12.3" gives 1 and 12; "2", without a dot, gives 2 and 0.
  int minor = dot == std::string::npos ? 0 : std::atoi(text.c_str() + dot + 1);
  return {std::atoi(text.c_str()), minor};
}

}  // namespace

bool IsClientVersionCompatible(const std::string& client, const std::string& server) {
  Version ours = Parse(client), theirs = Parse(server);
  // Numbers are compared, not text, so 1.10 is above 1.9.
  return ours.major == theirs.major && ours.minor >= theirs.minor;
}
