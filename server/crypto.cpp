/*
 * Wraps OpenSSL for the session cipher, RSA, random bytes, text encodings and password hashes.
 * Encrypt and Decrypt share one routine, as HashPassword and IsPassword share one hash. Most
 * failures come back as an empty optional, while missing randomness ends the process.
 */
#include "server/crypto.h"

#include <openssl/bio.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>

#include <cstdlib>
#include <memory>
#include <vector>

namespace loopback::crypto {
namespace {

// A stored password holds only salt and hash, not the rounds. Changing one of these three values
// stops kept passwords from matching.
constexpr int kPasswordRounds = 20000;
constexpr size_t kSaltSize = 16;
constexpr size_t kHashSize = 32;

// Makes an OpenSSL free function part of the pointer's type, so each early return releases its
// objects.
template <typename T, void (*kFree)(T*)>
struct Deleter {
  void operator()(T* object) const { kFree(object); }
};
using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, Deleter<EVP_CIPHER_CTX, EVP_CIPHER_CTX_free>>;
using Key = std::unique_ptr<EVP_PKEY, Deleter<EVP_PKEY, EVP_PKEY_free>>;
using KeyContext = std::unique_ptr<EVP_PKEY_CTX, Deleter<EVP_PKEY_CTX, EVP_PKEY_CTX_free>>;
using Buffer = std::unique_ptr<BIO, Deleter<BIO, BIO_free_all>>;

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}

// OpenSSL reads 32 bytes of key and 16 of IV whatever the strings' lengths, so they must be full.
std::optional<std::string> Cipher(const SessionKey& session, std::string_view input, bool encrypt) {
  CipherContext context(EVP_CIPHER_CTX_new());
  // Padding adds 1 to 16 bytes, hence the spare block.
  std::string output(input.size() + 16, '\0');
  int written = 0;
  int rest = 0;
  if (!context ||
      !EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(session.key), Bytes(session.iv),
                         encrypt) ||
      !EVP_CipherUpdate(context.get(), Bytes(output), &written, Bytes(input),
                        static_cast<int>(input.size())) ||
      !EVP_CipherFinal_ex(context.get(), Bytes(output) + written, &rest)) {
    // Decryption also ends here when the input isn't made of whole blocks or its padding is wrong.
    return std::nullopt;
  }
  // Encrypting 20 bytes, the update writes 16 and the final step 16, so the 36 bytes of room
  // shrink to 32.
  output.resize(written + rest);
  return output;
}

std::string Hash(std::string_view password, std::string_view salt) {
  std::string hash(kHashSize, '\0');
  PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                    static_cast<int>(salt.size()), kPasswordRounds, EVP_sha256(), kHashSize, Bytes(hash));
  return hash;
}

}  // namespace

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1)
    std::abort();  // no key is better than a weak one
  return bytes;
}

std::string ToHex(std::string_view bytes) {
  static constexpr char kDigits[] = "0123456789abcdef";
  std::string text;
  text.reserve(bytes.size() * 2);
  // Unsigned, or bytes above 127 would give a negative index.
  for (unsigned char byte : bytes) {
    text += kDigits[byte >> 4];
    text += kDigits[byte & 15];
  }
  return text;
}

std::string ToBase64(std::string_view bytes) {
  // EVP_EncodeBlock ends its output with a zero byte, hence the 1. Four bytes need 8 characters,
  // so 9 are reserved and 8 kept.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size())));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  std::string bytes(text.size() / 4 * 3 + 1, '\0');
  int size = EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
  if (size < 0) return std::nullopt;
  // The decoder counts the padding as zero bytes.
  if (text.ends_with("==")) {
    size -= 2;
  } else if (text.ends_with("=")) {
    // "QUI=" decodes to 3 bytes, of which 2 remain.
    size -= 1;
  }
  bytes.resize(size);
  return bytes;
}

std::string Encrypt(const SessionKey& session, std::string_view text) {
  // Padding makes every successful result at least 16 bytes long, so an empty one means failure.
  return Cipher(session, text, true).value_or("");
}

std::optional<std::string> Decrypt(const SessionKey& session, std::string_view bytes) {
  return Cipher(session, bytes, false);
}

std::optional<std::string> EncryptFor(std::string_view publicKeyPem, std::string_view text) {
  Buffer pem(BIO_new_mem_buf(publicKeyPem.data(), static_cast<int>(publicKeyPem.size())));
  Key key(PEM_read_bio_PUBKEY(pem.get(), nullptr, nullptr, nullptr));
  if (!key) return std::nullopt;
  KeyContext context(EVP_PKEY_CTX_new(key.get(), nullptr));
  size_t size = 0;
  // The call without an output buffer only asks for the size. With this padding the text must be
  // at least 11 bytes shorter than the key's modulus, or encryption fails.
  if (!context || EVP_PKEY_encrypt_init(context.get()) <= 0 ||
      EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0 ||
      EVP_PKEY_encrypt(context.get(), nullptr, &size, Bytes(text), text.size()) <= 0) {
    return std::nullopt;
  }
  std::string output(size, '\0');
  if (EVP_PKEY_encrypt(context.get(), Bytes(output), &size, Bytes(text), text.size()) <= 0)
    return std::nullopt;
  output.resize(size);
  return output;
}

std::string Fingerprint(std::string_view text) {
  std::string digest(EVP_MAX_MD_SIZE, '\0');
  unsigned int size = 0;
  EVP_Digest(text.data(), text.size(), Bytes(digest), &size, EVP_sha256(), nullptr);
  digest.resize(size);
  // 32 digits are the first 16 bytes of the digest.
  return ToHex(digest).substr(0, 32);
}

std::string HashPassword(std::string_view password) {
  std::string salt = RandomBytes(kSaltSize);
  // The fresh salt gives equal passwords different texts. Salt and hash are 48 bytes, or 64
  // characters.
  return ToBase64(salt + Hash(password, salt));
}

bool IsPassword(std::string_view password, std::string_view hash) {
  std::optional<std::string> stored = FromBase64(hash);
  // The steps below rely on this exact length.
  if (!stored || stored->size() != kSaltSize + kHashSize) return false;
  std::string wanted = Hash(password, stored->substr(0, kSaltSize));
  // Takes the same time wherever the first difference lies.
  return CRYPTO_memcmp(wanted.data(), stored->data() + kSaltSize, kHashSize) == 0;
}

}  // namespace loopback::crypto
