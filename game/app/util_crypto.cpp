/*
 * Wraps OpenSSL's AES and base64 routines for strings and adds a simple XOR scrambling. Results
 * are allocated at their largest size first, since OpenSSL writes through raw pointers, and are
 * cut afterwards where needed. Keys and vectors come as bare pointers without a length, so the
 * caller must provide as many bytes as the key size demands.
 */
#include "game/app/util_crypto.h"

#include <openssl/evp.h>

#include <memory>

#include "game/app/stored_data_keys.h"

namespace Util {
namespace {

using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

constexpr int kBlockSize = 16;

const EVP_CIPHER* GetCipher(AESKeySize keySize) {
  return keySize == kAes128 ? EVP_aes_128_cbc() : EVP_aes_256_cbc();
}

unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

// Applying it twice restores the input, so the same call scrambles and unscrambles. With 10 bytes,
// the first 8 use the word mask and the last 2 the byte mask.
std::string XOROperation(std::string bytes) {
  size_t words = bytes.size() / 4 * 4;
  // Each group of four bytes takes the mask from its lowest byte up: byte 5 uses the mask shifted
  // by 8 bits.
  for (size_t i = 0; i < words; ++i) bytes[i] ^= kScrambleWordMask >> (i % 4 * 8);
  for (size_t i = words; i < bytes.size(); ++i) bytes[i] ^= kScrambleByteMask;
  return bytes;
}

std::optional<std::string> AESEncrypt(std::string_view plain, const unsigned char* key,
                                      const unsigned char* iv, AESKeySize keySize) {
  if (plain.empty()) return std::nullopt;
  CipherContext context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes: 5 bytes become 16, and 16 become 32.
  std::string result((plain.size() / kBlockSize + 1) * kBlockSize, '\0');
  int written = 0, last = 0;
  bool done = EVP_EncryptInit_ex(context.get(), GetCipher(keySize), nullptr, key, iv) &&
              EVP_EncryptUpdate(context.get(), Bytes(result), &written, Bytes(plain), plain.size()) &&
              EVP_EncryptFinal_ex(context.get(), Bytes(result) + written, &last);
  if (!done) return std::nullopt;
  return result;
}

std::optional<std::string> AESDecrypt(std::string_view bytes, const unsigned char* key,
                                      const unsigned char* iv, AESKeySize keySize) {
  if (bytes.empty() || bytes.size() % kBlockSize != 0) return std::nullopt;
  CipherContext context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  std::string result(bytes.size(), '\0');
  int written = 0;
  // With OpenSSL's own padding check off, the update step delivers every block, the last included,
  // so no final step follows.
  bool done = EVP_DecryptInit_ex(context.get(), GetCipher(keySize), nullptr, key, iv) &&
              EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
              EVP_DecryptUpdate(context.get(), Bytes(result), &written, Bytes(bytes), bytes.size());
  // The last byte tells how many bytes were added. Some peers fill the others with anything.
  int padding = static_cast<unsigned char>(result.back());
  // A count of 16 means that the whole last block is padding, so a single such block decrypts to
  // an empty string.
  if (!done || padding < 1 || padding > kBlockSize) return std::nullopt;
  result.resize(result.size() - padding);
  return result;
}

}  // namespace Util

std::string base64_encode(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // OpenSSL writes a zero behind it
  text.resize(EVP_EncodeBlock(Util::Bytes(text), Util::Bytes(bytes), bytes.size()));
  return text;
}

std::string base64_decode(std::string_view text) {
  size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  // Allows "=" only as the one or two closing characters.
  if (text.empty() || text.size() % 4 != 0 || text.find('=') < text.size() - padding) return "";
  std::string bytes(text.size() / 4 * 3, '\0');
  int written = EVP_DecodeBlock(Util::Bytes(bytes), Util::Bytes(text), text.size());
  // OpenSSL counts padding as decoded bytes: "TQ==" gives 3, of which 2 are cut below. An error,
  // or blanks trimmed at the ends, gives another count.
  if (written != static_cast<int>(bytes.size())) return "";
  bytes.resize(bytes.size() - padding);
  return bytes;
}
