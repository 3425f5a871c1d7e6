/*
 * Makes an RSA key pair, gives out its public half as PEM text and deciphers with the private half
 * what was enciphered for it. Making can be stopped from outside through a stop token, which
 * OpenSSL's progress callback looks at. Failures come back as nullopt or an empty string, not as
 * exceptions.
 */
#include "game/net/server/handshake_key.h"

#include <openssl/bio.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

namespace {

using KeyContext = std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)>;

// OpenSSL calls this over and over while it searches for primes; returning 0 ends the generation.
int GoesOn(EVP_PKEY_CTX* context) {
  return !static_cast<std::stop_token*>(EVP_PKEY_CTX_get_app_data(context))->stop_requested();
}

}  // namespace

std::optional<HandshakeKey> HandshakeKey::Make(std::stop_token stop) {
  KeyContext context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr), EVP_PKEY_CTX_free);
  if (!context || EVP_PKEY_keygen_init(context.get()) <= 0) return std::nullopt;
  EVP_PKEY_CTX_set_rsa_keygen_bits(context.get(), 2048);
  // The context keeps just the address of stop, which lives until Make returns, longer than the
  // generation that uses it.
  EVP_PKEY_CTX_set_app_data(context.get(), &stop);
  EVP_PKEY_CTX_set_cb(context.get(), GoesOn);
  EVP_PKEY* pair = nullptr;
  if (EVP_PKEY_generate(context.get(), &pair) <= 0) return std::nullopt;
  // The HandshakeKey takes over the pair and frees it with its last copy.
  return HandshakeKey(pair);
}

std::string HandshakeKey::GetPublicPem() const {
  std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
  if (!PEM_write_bio_PUBKEY(memory.get(), pair_.get())) return "";
  char* text = nullptr;
  long length = BIO_get_mem_data(memory.get(), &text);
  return std::string(text, length);
}

std::optional<std::string> HandshakeKey::Decrypt(const std::string& bytes) const {
  KeyContext context(EVP_PKEY_CTX_new(pair_.get(), nullptr), EVP_PKEY_CTX_free);
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  size_t length = 0;
  // The first decrypt call has no output buffer and merely yields the largest size the text can
  // have.
  if (!context || EVP_PKEY_decrypt_init(context.get()) <= 0 ||
      EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0 ||
      EVP_PKEY_decrypt(context.get(), nullptr, &length, data, bytes.size()) <= 0) {
    return std::nullopt;
  }
  std::string plain(length, '\0');
  if (EVP_PKEY_decrypt(context.get(), reinterpret_cast<unsigned char*>(plain.data()), &length, data,
                       bytes.size()) <= 0) {
    return std::nullopt;
  }
  // The second call has set length to the real size, which padding makes smaller than the buffer.
  plain.resize(length);
  return plain;
}
