#pragma once

#include <array>

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/ui/base_ui.h"

// Asks whether a spirit shall wear a magic stone, change it for another one, or take it off; the last two
// cost gold.
class PopupMagicStoneUi : public BaseUi {
 public:
  PopupMagicStoneUi() : BaseUi(UiId::kPopupMagicStoneUi) {}

 private:
  enum Question { kEquip = 0, kChange = 1, kDivision = 2 };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnAskEquip(int cardNo, int stoneNo) { Ask(kEquip, cardNo, stoneNo); }
  void OnAskChange(int cardNo, int stoneNo) { Ask(kChange, cardNo, stoneNo); }
  void OnAskDivision(int cardNo, int stoneNo) { Ask(kDivision, cardNo, stoneNo); }
  void Ask(Question question, int cardNo, int stoneNo);
  void ShowSpirit(CardBigButtonUi& view);

  void EquipBtnSelector();
  void DivisionBtnSelector();

  std::array<Ref<engine::Node>, 3> panels_;
  std::array<Ref<CardBigButtonUi>, 3> spirits_;
  std::array<Ref<MagicStoneIconUi>, 2> stones_;     // not of the last question
  std::array<Ref<engine::BitmapLabel>, 2> prices_;  // not of the first one
  std::array<std::array<Ref<engine::TextLabel>, 2>, 3> descriptions_;

  int cardNo_ = -1;
  int stoneNo_ = 0;
};
