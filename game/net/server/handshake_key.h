#pragma once

#include <openssl/evp.h>

#include <memory>
#include <optional>
#include <stop_token>
#include <string>

// The key pair of one handshake: the server enciphers the session's key with its public half.
class HandshakeKey {
 public:
  // Takes up to half a second, on a phone longer. None when it was stopped.
  static std::optional<HandshakeKey> Make(std::stop_token stop);

  std::string GetPublicPem() const;
  std::optional<std::string> Decrypt(const std::string& bytes) const;

 private:
  explicit HandshakeKey(EVP_PKEY* pair) : pair_(pair, EVP_PKEY_free) {}

  std::shared_ptr<EVP_PKEY> pair_;
};
