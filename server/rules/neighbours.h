#pragma once

#include <string>
#include <vector>

#include "server/game.h"

// The pilots whom the server plays. What they do in a week is a function of who they are, the week and the
// time: it goes on while the server is off, and the same clock gives the same world.
namespace loopback {

struct Neighbour {
  std::string id;
  std::string name;
  int rank = 1;
  int flights = 10;  // a week
  int skill = 100;   // percent of the usual score
  int since = 0;     // whoever was away flies again from then on
};

// Those of the table "neighbour"; an id that isn't there is somebody, too, and always the same one.
Neighbour WhoIs(Game& game, const std::string& id);
std::vector<std::string> PlatformFriends(const Content& content);
// Who isn't one of them, those of about that rank first
std::vector<std::string> Strangers(const Content& content, int rank);
// A pilot without a place in the neighbourhood, to fill a league: number n of its strength
std::string LeaguePilot(int league, int n);

struct Flight {
  int time;
  int score;
  bool isEpisode2;
};
// All flights of the week, also those to come, in their order
std::vector<Flight> FlightsOf(const Neighbour& neighbour, int week);

struct WeekSoFar {
  int score = 0, score2 = 0;  // the best of each episode
  int lastFlight = 0;         // 0: not yet this week
};
WeekSoFar FlownBy(const Neighbour& neighbour, int week, int time);

// Their rows as other players see them.
void MakeNeighbour(Game& game, Player& player);
void UpdateNeighbour(Game& game, Player& player);

// The same text, the same luck
unsigned SeedOf(const std::string& text);

}  // namespace loopback
