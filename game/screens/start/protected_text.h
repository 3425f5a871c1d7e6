#pragma once

#include <string>

// A developer's test password as it stays on this device: enciphered with a key that was made on this device
// and lies in a file that only its owner can read.
std::string ProtectText(const std::string& text);
// "" when it does not decode. A text that was never protected comes back as it is.
std::string UnprotectText(const std::string& stored);
bool IsProtectedText(const std::string& stored);
