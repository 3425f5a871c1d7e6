#pragma once

#include "game/data/game_types.h"

enum class UiCommandType : int;

// Asks how many times to summon, and keeps what was asked until the server has answered.
class SummonCountBox {
 public:
  // The player can pay `payable` summons; the box offers one, and as many as he can.
  void Ask(GachaSummonType kind, int payable, UiCommandType one, UiCommandType many);
  void AskForTen(UiCommandType ten);  // with spirit stones

  // -- The answer
  // The price that was told may have gone up meanwhile; a box says so then.
  bool IsPriceRight() const;
  void RequestMany() const;
  GachaPaymentType GetPayment() const;

 private:
  GachaSummonType kind_ = GachaSummonType::kNone;
  int count_ = 0;
  bool isDiscounted_ = false;
};
