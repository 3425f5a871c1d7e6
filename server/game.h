#pragma once

#include <map>
#include <string>
#include <vector>

#include "server/clock.h"
#include "server/content.h"
#include "server/options.h"
#include "server/people.h"
#include "server/random.h"

namespace loopback {

// What the rules play with: the game's tables, the players, the time and the dice.
class Game {
 public:
  explicit Game(const Options& options);

  Options options;
  Content content;
  People people;
  Clock clock;
  Random random;

  // Another player or a neighbour, whom the server plays. Every unknown id is one.
  Player& Meet(const std::string& id);
  // The players, and the neighbours met since the server started
  std::vector<Player*> Everybody();
  bool IsNeighbour(const std::string& id) { return people.Find(id) == nullptr; }

 private:
  std::map<std::string, Player> neighbours_;
};

}  // namespace loopback
