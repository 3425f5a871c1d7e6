#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Util {

// Scrambles texts that stay on the device, and unscrambles them again.
std::string XOROperation(std::string bytes);

enum AESKeySize { kAes128 = 0, kAes256 = 1 };  // keys of 16 and 32 bytes

// AES in CBC mode with PKCS#7 padding; the initialisation vector has 16 bytes. None when there is nothing to
// encrypt, or when the bytes are no such text.
std::optional<std::string> AESEncrypt(std::string_view plain, const unsigned char* key,
                                      const unsigned char* iv, AESKeySize keySize);
std::optional<std::string> AESDecrypt(std::string_view bytes, const unsigned char* key,
                                      const unsigned char* iv, AESKeySize keySize);

}  // namespace Util

std::string base64_encode(std::string_view bytes);
std::string base64_decode(std::string_view text);  // "" when it does not decode
