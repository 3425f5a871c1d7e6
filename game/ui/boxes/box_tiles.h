#pragma once

#include <string>

#include "game/data/data_records.h"
#include "game/data/game_types.h"

enum class UiCommandType : int;

// What message boxes ask of the widgets in their layout that show a card, an item or a reward. The widgets
// belong to the screens and implement these.

class CardTile {
 public:
  virtual ~CardTile() = default;
  virtual void SetCardData(int cardNo, CardGrade grade, int experience, CardInfoViewType view) = 0;
  // A card of another player.
  virtual void SetCardData(int cardNo, CardGrade grade, int experience, CardInfoViewType view,
                           const std::string& ownerUserId) = 0;
  // Posted when the card's information page closes. A new card forgets it.
  virtual void SetCallbackType(UiCommandType returnCommand) = 0;
};

class ItemTile {
 public:
  enum class ButtonMode : int { kNone = 0, kTouchable = 1, kDisplayOnly = 2 };

  virtual ~ItemTile() = default;
  virtual void SetMode(ButtonMode mode) = 0;
  virtual void SetItemData(int itemNo) = 0;
  virtual void SetItemDataInAdviceGiftUi(int giftNo) = 0;
  virtual void SetAssetData(const Asset& asset) = 0;
};

class RewardTile {
 public:
  virtual ~RewardTile() = default;
  virtual void SetAssetData(const Asset& asset) = 0;
};
