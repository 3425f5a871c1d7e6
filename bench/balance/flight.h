#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "bench/balance/bot.h"

// Who flies, and with what.
struct FlightPlan {
  const BotKind* bot = BotKind::Find("regular");
  int attack = 180;         // of the deck, percent
  int grade = 0;            // of its spirits; 0: the one that such a deck has
  int friendAttack = -1;    // of the hired one; 0: nobody, -1: as strong as the deck
  int friendCard = 4;       // his spirit, a row of "card"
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
