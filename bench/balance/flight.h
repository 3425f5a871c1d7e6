#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "bench/balance/bot.h"

// Who flies, with how strong a deck, and whom he has hired. Attacks are percent.
struct Crew {
  const BotKind* bot = nullptr;
  int attack = 0;
  std::array<int, 3> grades = {};
  int friendAttack = 0;  // 0: nobody
  int friendGrade = 0;
};

struct FlightPlan {
  Crew crew;
  int friendCard = 4;       // the hired spirit, a row of "card"
  int pilot = 1;            // a row of "character"
  int phase = 1;            // where the battle begins
  int phases = 0;           // after how many it ends; 0: when the pilot has fallen
  bool isTireless = false;  // the gauge never runs dry
};

// What one phase brought.
struct PhaseRecord {
  int phase = 0;
  double seconds = 0;
  int points = 0, gold = 0;
  int groups = 0;                   // that he felled whole
  int powerUps = 0;                 // that fell
  double timeLeft = 0;              // seconds of the gauge at its end
  bool isDone = false;              // its champion has fallen
  std::map<std::string, int> hits;  // by who hit, and with what
};

// What one flight brought: its phases, in order.
using FlightRecord = std::vector<PhaseRecord>;

// The game without anything but its battles: no window, no sound, no server. One in a process.
class Arena {
 public:
  Arena();
  ~Arena();
  FlightRecord Fly(const FlightPlan& plan, int seed);
};
