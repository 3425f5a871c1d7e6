#pragma once

#include <vector>

#include "game/data/game_types.h"

// One of the things among which a gift lets the player choose.
struct RewardOffer {
  int no = 0;       // its row in table "selective_asset"
  int assetNo = 0;  // the card, or the magic stone's kind
  int grade = 0;
  CardType element = CardType::kNone;
};

// By element. None when the gift has gone, or offers nothing; what the server has switched off is missing.
std::vector<RewardOffer> GetRewardOffers(int giftNo);
