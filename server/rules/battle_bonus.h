#pragma once

#include "server/call.h"

namespace loopback {

// What makes a battle worth more than its points: the pilot's clothes, the rank, the weekend, a deck drawn at
// random. The game shows the same numbers.
struct BattleBonus {
  float score = 0;    // percent
  int pilotGold = 0;  // percent
  int goldEvent = 1;  // factors
  int expEvent = 1;
  bool goldX2 = false;  // the luck of a random deck
  bool expX2 = false;
  bool rewardX2 = false;

  int Total(int points) const { return static_cast<int>(static_cast<float>(points) * (score / 100 + 1)); }
  int Gold(int basic) const {
    return basic * (100 + pilotGold + 100 * (goldEvent - 1)) / 100 * (goldX2 ? 2 : 1);
  }
  int RewardGold(int quantity) const { return quantity * goldEvent * (rewardX2 ? 2 : 1); }
  int Exp(int basic) const { return basic * expEvent * (expX2 ? 2 : 1); }
};

// Of a battle that ends now, with the player's pilot.
BattleBonus FindBattleBonus(Game& game, Player& player, bool hasRandomDeck);
void ReplyBonus(Call& call, const BattleBonus& bonus);

}  // namespace loopback
