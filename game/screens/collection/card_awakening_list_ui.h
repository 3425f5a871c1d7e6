#pragma once

#include <vector>

#include "game/screens/collection/spare_card_list_ui.h"

enum class CardAwakeningType : int { kFixed = 0, kRandom = 1 };
enum class ListSetType : int { kClear = 0, kFill = 1, kRefresh = 2 };

// The spirits that are ready to awaken: those of the fifth grade.
class CardAwakeningListUi : public SpareCardListUi {
 public:
  CardAwakeningListUi();

 private:
  void OnSet(const DataStream& wish);
};
