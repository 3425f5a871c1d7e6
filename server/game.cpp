/*
 * Sets up the game's shared state and finds players by id. An id that people doesn't know becomes
 * a neighbour, made once and updated at each meeting.
 */
#include "server/game.h"

#include "server/rules/neighbours.h"

namespace loopback {

Game::Game(const Options& options)
    : options(options),
      content(options.content),
      people(options.players),
      clock(options.clock),
      random(options.seed ? *options.seed : std::random_device()()) {}

Player& Game::Meet(const std::string& id) {
  if (Player* player = people.Find(id)) return *player;
  // References to map entries stay valid while further neighbours are added.
  auto [neighbour, isNew] = neighbours_.try_emplace(id, id);
  if (isNew) MakeNeighbour(*this, neighbour->second);
  UpdateNeighbour(*this, neighbour->second);
  return neighbour->second;
}

std::vector<Player*> Game::Everybody() {
  std::vector<Player*> everybody;
  for (const auto& [id, ignored] : people.All()) everybody.push_back(people.Find(id));
  for (auto& [id, neighbour] : neighbours_) everybody.push_back(&neighbour);
  return everybody;
}

}  // namespace loopback
