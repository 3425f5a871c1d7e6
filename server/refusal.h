#pragma once

#include <string>

namespace loopback {

// Why a request was refused. The numbers travel as "status"; the game knows some of them and shows the text
// of the others.
enum class Refusal : int {
  kNone = 0,
  kSessionInvalid = 0x2000004,  // the game logs in again
  kPurchaseProcessed = 0x4000002,
  kNoOpenPlay = 0x8000010,  // the game sends the post-login request
  kNicknameRefused = 0x8000075,
  kFriendRequestGone = 0x8000059,

  kWrongPassword = 0x8000101,
  kNotEnoughGold,
  kNotEnoughSpiritStones,
  kNotEnoughPoints,
  kNotEnoughMedals,
  kNotEnoughTickets,
  kNotEnoughPieces,
  kNotEnoughRunes,
  kNotEnoughWings,
  kNotEnoughCopies,
  kNotOwned,      // a card, stone, item, gift or mail that the player doesn't have
  kNotAvailable,  // an offer that is closed, sold out or unknown
  kNotYet,        // a rank, time or condition that is not reached
  kInventoryFull,
  kCouponUnknown,
  kDiscountOver,
  kMistake,  // in a rule of this server
  kFriendListFull,
};

// A sentence for the player in the language of the request ("EN", "KO", ...).
std::string GetText(Refusal refusal, const std::string& language);

}  // namespace loopback
