#include "game/net/server/handshake_key_maker.h"

#include <openssl/crypto.h>

#include <cstdlib>
#include <utility>

#include "engine/base/director.h"

namespace {
HandshakeKeyMaker* present = nullptr;
}

HandshakeKeyMaker::HandshakeKeyMaker(std::function<void()> onReady) : onReady_(std::move(onReady)) {
  present = this;
  // A process may end without the game's end. The library cleans up after this, since it was there first;
  // asked for nothing, it might put off its own registration.
  OPENSSL_init_crypto(OPENSSL_INIT_LOAD_CRYPTO_STRINGS, nullptr);
  static const int atExit = std::atexit([] {
    if (present) present->thread_ = {};
  });
  static_cast<void>(atExit);
  MakeNext();
}

HandshakeKeyMaker::~HandshakeKeyMaker() {
  present = nullptr;
}

std::optional<HandshakeKey> HandshakeKeyMaker::Take() {
  std::optional<HandshakeKey> key = std::exchange(ready_, std::nullopt);
  if (key) MakeNext();
  return key;
}

void HandshakeKeyMaker::MakeNext() {
  thread_ = std::jthread([](std::stop_token stop) {
    const std::optional<HandshakeKey> key = HandshakeKey::Make(std::move(stop));
    if (!key) return;
    engine::Director::Get().PostToMainThread([key] {
      if (!present) return;
      present->ready_ = key;
      present->onReady_();
    });
  });
}
