#pragma once

#include <functional>
#include <optional>
#include <thread>

#include "game/net/server/handshake_key.h"

// Makes the key pair of the next handshake in a thread, so that no picture waits for it.
class HandshakeKeyMaker {
 public:
  // Tells on the main thread that a pair is ready.
  explicit HandshakeKeyMaker(std::function<void()> onReady);
  ~HandshakeKeyMaker();

  // Each pair once; none while it is still being made.
  std::optional<HandshakeKey> Take();

 private:
  void MakeNext();

  std::function<void()> onReady_;
  std::optional<HandshakeKey> ready_;
  std::jthread thread_;
};
