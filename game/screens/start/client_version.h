#pragma once

#include <string>

// Whether this app may play with the server's version: the same major number, and a minor one at least as
// high.
bool IsClientVersionCompatible(const std::string& client, const std::string& server);
