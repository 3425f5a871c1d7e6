/*
 * Starts the game server, lets the test write the player's past into it, and then starts the phone
 * against its address. The order is fixed: the phone needs the address, and its first login must
 * find the past. If either cannot start, the program aborts.
 */
#include "tests/play/world.h"

#include <cstdlib>

#include "server/rules/new_player.h"

namespace play {
namespace {

const std::string& GetResources() {
  static const std::string folder = host::GetProgramFolder() + "../content/";
  return folder;
}

// Zero means not chosen: a seed of 0 becomes 1. It changes the options in place, so the phone
// later gets the same clock as the server.
const loopback::Options& Complete(loopback::Options& options) {
  options.content = GetResources();
  if (!options.clock) options.clock = Player::kToday;
  if (!options.seed) options.seed = 1;
  return options;
}

}  // namespace

World::World(loopback::Options serverOptions, const Past& past, host::Options phone)
    : server(Complete(serverOptions)) {
  if (!server.Start()) std::abort();
  if (past) {
    server.Visit([&](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
      past(game, me);
    });
  }
  phone.resourceFolder = GetResources();
  phone.serverUrl = server.GetAddress();
  phone.clock = serverOptions.clock;
  player = Player::Begin(std::move(phone));
  if (!player) std::abort();  // after saying why
}

}  // namespace play
