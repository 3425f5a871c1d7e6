#pragma once

#include <array>
#include <optional>

#include "engine/draw/label.h"
#include "engine/input/scroll_view.h"
#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/card_inventory_ui.h"
#include "game/screens/collection/card_order.h"
#include "game/screens/collection/deck_grade_layer.h"
#include "game/ui/base_ui.h"

// The deck: three spirits, one for each element, that fly with the player. He picks a place and then a
// spirit, or a spirit and then its place, and at last the grade; or he takes the game's advice. The server
// hears of it when he leaves.
class CardPageSelectUi : public BaseUi {
 public:
  CardPageSelectUi() : BaseUi(UiId::kCardPageSelectUi) {}
  void Show() override;
  void Hide() override;
  bool TryHide() override;
  bool TryCloseBox() override;
  void AfterHideAnimationCallback() override;

  // -- Pressed by the lobby's tutorial too
  CardInventoryUi& GetInventory() { return *inventory_; }
  void CardGrade1BtnSelector(engine::Object*, unsigned event) { grades_.OnTouch(1, event); }
  void AutoSelectBtnSelector();
  void RecommendAllBtnSelector();

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  // -- What the page shows
  void SetBigSlotList();
  void ShowTotalCost(int cost);
  void SetInventoryList();
  void SetSelected(CardType element);
  void RestoreDisable() { SetSelected(CardType::kNone); }
  void RefreshDeck();
  void CloseLayers();

  // -- Choosing
  void OnSlotTapped(CardBigButtonUi* slot);
  void OnSlotHeld(CardBigButtonUi* slot);
  void OnCardTapped(MiddleCardButtonUi* tile);
  void ShowPropertySelectLayer(const CardData& card);
  void ChooseProperty(int choice);
  void ShowCardSelectLayer(const CardData& card, CardType element);
  void HideCardSelectLayer();
  void SelectGrade(CardGrade grade);
  void SetDeck(const CardSlotData& deck);

  // -- Leaving
  bool IsDeckValid() const;
  void TryRequestConfirmCardAcquireNew();
  void OnDeckSaved();
  void OnDeckSaveFailed();

  void OnCardTouched(int cardNo) { cardNo_ = cardNo; }
  void OnCrystalUsed();

  void ExitBtnSelector();
  void ResetBtnSelector();
  void RecommendPartialBtnSelector();
  void CardSelectCloseBtnSelector();
  void CardSelectReinforcementBtnSelector();
  void PropertySelectCloseBtnSelector();
  void PropertySelect1BtnSelector() { ChooseProperty(0); }
  void PropertySelect2BtnSelector() { ChooseProperty(1); }
  void CostGuideBtnSelector();

  std::array<Ref<CardBigButtonUi>, 3> slots_;
  Ref<engine::ScrollView> inventoryView_;
  Ref<CardInventoryUi> inventory_;
  Ref<engine::TextLabel> totalCost_;
  Ref<ZoomControlButtonUi> reset_, recommend_;
  CardOrder order_;
  Ref<engine::Node> recommendMark_, recommendLayer_, propertyLayer_;
  std::array<Ref<engine::ControlButton>, 2> propertyButtons_;
  DeckGradeLayer grades_;
  HoldPress<CardBigButtonUi> slotPress_{this, &CardPageSelectUi::OnSlotTapped, &CardPageSelectUi::OnSlotHeld};

  CardType selected_ = CardType::kNone;   // the place that is being filled
  bool slotCameFirst_ = false;            // the player chose it before the spirit
  std::array<CardType, 2> properties_{};  // in which the touched spirit can stand
  int cardNo_ = -1;                       // that was touched last
  bool isSaving_ = false;                 // the player wants to leave, and the server has not answered yet
};
