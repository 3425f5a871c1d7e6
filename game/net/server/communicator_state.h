#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/net/server/handshake_key_maker.h"
#include "game/net/server/server_communicator.h"
#include "game/net/server/server_protocol.h"

// What the client remembers between two messages. Its keys never leave the memory.
struct ServerCommunicator::State {
  explicit State(std::function<void()> onHandshakeKey) : handshakeKeys(std::move(onHandshakeKey)) {}

  std::map<std::string, const ServerRequest*> catalogue;

  bool waiting = false;      // a reply is still to come
  bool ignoreReply = false;  // and belongs to a session that is over
  QueuedRequest inFlight;
  std::deque<QueuedRequest> queue;
  std::vector<QueuedRequest> toResend;  // until the player presses the button
  int requestIndex = 0;

  HandshakeKeyMaker handshakeKeys;
  std::optional<HandshakeKey> handshakeKey;  // of the latest handshake
  ServerSession session;
  std::string testId, testPassword;
  bool postLoginDone = false;
};
