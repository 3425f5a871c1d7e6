#pragma once

#include "engine/scene/node.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"

// The large slot of a card. It shows nothing yet.
class CardBigButtonUi : public engine::Node, public BoundLayout {
 public:
  void SetSlotProperty(CardType element, bool withCostMark);
  void SetEmptyMode(bool empty);
  void SetCardData(int cardNo, CardGrade grade, int experience, bool showInfo, int magicStoneNo,
                   bool randomDeck);
  void SetTodayMarkVisible(bool visible);

 private:
  void Bind(LayoutBinder&) override {}
};
