#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/collection/card_awakening_list_ui.h"
#include "game/screens/collection/middle_card_choice_ui.h"
#include "game/ui/base_ui.h"

// Three spirits of the fifth grade wake one of the sixth: three equal ones their own kind, any three a spirit
// that nobody knows before.
class CardAwakeningUi : public BaseUi {
 public:
  CardAwakeningUi() : BaseUi(UiId::kCardAwakeningUi) {}
  void Show() override;
  void Hide() override;
  void AfterHideAnimationCallback() override;

 private:
  static constexpr int kPlaces = 3;

  struct Tab {
    Ref<engine::Node> panel, guide;
    Ref<engine::TextLabel> guideText;
    Ref<ZoomControlButtonUi> menu, awaken;
    std::array<Ref<MiddleCardButtonUi>, kPlaces> places;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnTabWanted(CardAwakeningType type) { openTab_ = type; }
  void ShowCardAwakeningUi(CardAwakeningType type);
  void ShowCardAwakeningList(CardListSortTypeInSynthesis order);

  // -- The three places
  void SelectPlace(int place);
  void SetCard(int cardNo);  // -1 takes one out
  void MiddleCardBtnSelector(MiddleCardButtonUi* tile);
  void ShowPlaces();
  bool IsComplete() const;

  // -- Awakening
  void FixedCardAwakeningBtnSelector();
  void RandomCardAwakeningBtnSelector();
  void OnFixedAwakeningAgreed();
  void OnRandomAwakeningAgreed();
  void OnAwakened();

  void FixedCardAwakeningMenuBtnSelector() { OpenTab(CardAwakeningType::kFixed); }
  void RandomCardAwakeningMenuBtnSelector() { OpenTab(CardAwakeningType::kRandom); }
  void OpenTab(CardAwakeningType type);
  void CardSortByPropertyBtnSelector() { ShowCardAwakeningList(CardListSortTypeInSynthesis::kFewestFirst); }
  void CardSortByCountAscendingOrderBtnSelector();
  void CardSortByCountDescendingOrderBtnSelector();
  void AwakeningGuideBtnSelector();
  void ExitBtnSelector();

  std::array<Tab, 2> tabs_;
  Ref<MiddleCardButtonUi> fixedResult_;
  Ref<engine::Node> randomResult_;
  std::array<Ref<MiddleCardChoiceUi>, kPlaces> choices_;
  std::array<Ref<ZoomControlButtonUi>, 3>
      sortButtons_;  // each tells the order in force and leads to the next
  Ref<engine::ScrollView> cardView_;

  CardAwakeningType openTab_ = CardAwakeningType::kFixed;  // when the page is shown again
  CardAwakeningType type_ = CardAwakeningType::kFixed;
  std::array<int, kPlaces> cardNos_{-1, -1, -1};  // equal ones on the fixed tab
  int selected_ = 0;
};
