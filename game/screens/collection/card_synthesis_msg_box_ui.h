#pragma once

#include <array>

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/formula_view.h"
#include "game/ui/base_ui.h"

// Asks whether these two spirits shall become one: what it costs, and what is known of the one that comes.
class CardSynthesisMSGBoxUi : public BaseUi {
 public:
  CardSynthesisMSGBoxUi() : BaseUi(UiId::kCardSynthesisMSGBoxUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnShow(int leftCardNo, int rightCardNo, CardGrade grade, RuneDataType runeType,
              RuneDataRankType runeRank, int price);
  void CardSynthesisMSGBoxCancelBtnSelector();
  void CardSynthesisMSGBoxConfirmBtnSelector();

  std::array<Ref<CardBigButtonUi>, 2> slots_;
  Ref<engine::Sprite> rune_;
  Ref<engine::BitmapLabel> priceLabel_;
  FormulaView<MiddleCardButtonUi> formula_;

  SlotData cards_;
  CardGrade grade_ = -1;
  RuneDataType runeType_{};
};
