/*
 * Enciphers a text with AES-256 under a key from a file in the private folder, and turns it back.
 * The stored form is the prefix followed by base64 of 16 random start bytes and the cipher. Both
 * directions get the key from LoadOrMakeKey and return an empty string when a step fails.
 */
#include "game/screens/start/protected_text.h"

#include <fcntl.h>
#include <openssl/rand.h>
#include <unistd.h>

#include <array>
#include <optional>

#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "game/app/util_crypto.h"

namespace {

constexpr const char* kPrefix = "aes:";
constexpr size_t kInitialisationSize = 16;
using Key = std::array<unsigned char, 32>;

std::optional<Key> LoadOrMakeKey() {
  const std::string path = engine::GetPrivateFolder() + "device_key";
  Key key;
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file >= 0) {
    ssize_t size = read(file, key.data(), key.size());
    close(file);
    // Only a full 32 bytes count as a key. Otherwise a new one is made, which can't read texts
    // enciphered under another key.
    if (size == static_cast<ssize_t>(key.size())) return key;
  }
  if (RAND_bytes(key.data(), key.size()) != 1) return std::nullopt;
  file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR);
  bool written = file >= 0 && write(file, key.data(), key.size()) == static_cast<ssize_t>(key.size());
  if (file >= 0) close(file);
  // A key that wasn't written whole is not handed out, since nothing enciphered with it could be
  // read later.
  if (written) return key;
  engine::LogProblem("Can't keep this device's key");
  return std::nullopt;
}

}  // namespace

bool IsProtectedText(const std::string& stored) {
  return stored.starts_with(kPrefix);
}

std::string ProtectText(const std::string& text) {
  std::optional<Key> key = LoadOrMakeKey();
  unsigned char start[kInitialisationSize];
  // Fresh start bytes for each call make equal texts come out different.
  if (!key || RAND_bytes(start, sizeof start) != 1) return "";
  std::optional<std::string> cipher = Util::AESEncrypt(text, key->data(), start, Util::kAes256);
  if (!cipher) return "";
  return kPrefix + base64_encode(std::string(reinterpret_cast<char*>(start), sizeof start) + *cipher);
}

std::string UnprotectText(const std::string& stored) {
  if (!IsProtectedText(stored)) return stored;
  std::string bytes = base64_decode(std::string_view(stored).substr(std::string_view(kPrefix).size()));
  std::optional<Key> key = LoadOrMakeKey();
  // The start bytes alone are no message; at least one byte of cipher has to follow them.
  if (!key || bytes.size() <= kInitialisationSize) return "";
  return Util::AESDecrypt(std::string_view(bytes).substr(kInitialisationSize), key->data(),
                          reinterpret_cast<const unsigned char*>(bytes.data()), Util::kAes256)
      .value_or("");
}
