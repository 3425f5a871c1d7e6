#pragma once

#include <array>

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/own_card_list_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/price.h"

// Here the player chooses the two spirits that shall become one.
class CardSynthesisUi : public BaseUi {
 public:
  CardSynthesisUi() : BaseUi(UiId::kCardSynthesisUi) {}

 private:
  enum Slot { kLeft = 0, kRight = 1 };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnOpened(CardGrade grade, RuneDataType runeType, RuneDataRankType runeRank, int price);
  void SetTitleCardSynthesis();
  void ShowOwnCardList(CardListSortTypeInSynthesis order);
  void SetCardSynthesisButtonEnable();

  // -- The two places
  void SetSelectionBigCardSlot(Slot slot);
  void ShowBigCard(Slot slot, const CardData& card);
  void HideBigCard(Slot slot);
  void OwnCardBtnSelector(MiddleCardButtonUi* tile);

  void OnStartReplied(bool success);

  void ExitBtnSelector();
  void CardSynthesisBtnSelector();
  void SortByPropertyBtnSelector() { ShowOwnCardList(CardListSortTypeInSynthesis::kFewestFirst); }
  void SortByCountAscendingOrderBtnSelector() { ShowOwnCardList(CardListSortTypeInSynthesis::kMostFirst); }
  void SortByCountDescendingOrderBtnSelector() { ShowOwnCardList(CardListSortTypeInSynthesis::kByElement); }
  void SynthesisFormulaBtnSelector();

  Ref<engine::Sprite> title_;
  std::array<Ref<CardBigButtonUi>, 2> slots_;
  std::array<Ref<ZoomControlButtonUi>, 3>
      sortButtons_;  // each tells the order in force and leads to the next
  Ref<ZoomControlButtonUi> start_;
  Ref<engine::ScrollView> cardView_;
  Ref<engine::Node> nobody_;  // in the list's place when it has no spirit
  Ref<engine::TextLabel> nobodyLabel_;

  CardGrade grade_ = -1;
  Price price_;
  Slot selected_ = kLeft;
  std::array<int, 2> cardNos_{-1, -1};
};
