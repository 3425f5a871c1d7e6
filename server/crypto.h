#pragma once

#include <optional>
#include <string>
#include <string_view>

// What the protocol asks of cryptography. Byte strings are std::string; a failed step gives nothing.
namespace loopback::crypto {

// The key and IV of one handshake serve every message in both directions.
struct SessionKey {
  std::string key;  // 32 bytes
  std::string iv;   // 16 bytes
};

std::string RandomBytes(size_t count);
std::string ToHex(std::string_view bytes);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

// AES-256 in CBC mode with PKCS#7 padding.
std::string Encrypt(const SessionKey& session, std::string_view text);
std::optional<std::string> Decrypt(const SessionKey& session, std::string_view bytes);

// RSA with PKCS#1 v1.5 padding for the owner of a public key in PEM form.
std::optional<std::string> EncryptFor(std::string_view publicKeyPem, std::string_view text);

// A short name for a long text, such as a store's receipt
std::string Fingerprint(std::string_view text);

// What is kept of a password: a salt and a slow hash.
std::string HashPassword(std::string_view password);
bool IsPassword(std::string_view password, std::string_view hash);

}  // namespace loopback::crypto
