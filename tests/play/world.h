#pragma once

#include <functional>
#include <memory>

#include "server/server.h"
#include "tests/play/player.h"

namespace play {

// Somebody plays on a phone, and the game server runs in the same process: a test can look into both, change
// what the server knows and make it fail. The day and the server's luck are the same each time.
// A program has one World only, as a process has one phone: further tests of its file share it.
struct World {
  // What the player "1001", Mina, did before; null: nobody has played yet.
  using Past = std::function<void(loopback::Game&, loopback::Player&)>;
  static void HasJustBegun(loopback::Game&, loopback::Player&) {}

  explicit World(loopback::Options serverOptions = {}, const Past& past = HasJustBegun,
                 host::Options phone = {});

  loopback::Server server;
  std::unique_ptr<Player> player;
};

}  // namespace play
