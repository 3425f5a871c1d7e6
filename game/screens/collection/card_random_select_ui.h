#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "game/screens/collection/card_random_select_list_ui.h"
#include "game/ui/base_ui.h"

// Here the player chooses who may come when each flight draws its own three spirits. The more may come, the
// more a flight earns.
class CardRandomSelectUi : public BaseUi {
 public:
  CardRandomSelectUi() : BaseUi(UiId::kCardRandomSelectUi) {}
  void Show() override;
  void AfterHideAnimationCallback() override;
  bool TryHide() override;

 private:
  struct Bonus {
    Ref<engine::TextLabel> value, percent;
    engine::Vec2 middle;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void UpdateRandomCardList(CardType filter);
  void UpdateRandomCardInfo();
  static void ShowBonus(const Bonus& bonus, const std::string& value);

  void OnCardTapped(CardType type, int cardNo);
  void CheckRandomCardList(CardType pool, int cardNo);
  void OnReset();

  // -- A spirit of two elements: for which of them may it come?
  void ShowPropertySelect(CardType type, int cardNo);
  void ChooseProperty(int choice);
  void PropertySelect1BtnSelector() { ChooseProperty(0); }
  void PropertySelect2BtnSelector() { ChooseProperty(1); }
  void PropertySelectCloseBtnSelector() { propertyLayer_->SetVisible(false); }

  // -- Leaving. Only the exit button saves.
  void ExitBtnSelector();
  void OnDiscard();
  bool MaySave() const;
  void ToRequestRandomCardList() const;

  Ref<engine::ScrollView> cardView_;
  Ref<CardRandomSelectListUi> cards_;
  Ref<engine::TextLabel> count_;
  std::array<Bonus, 4> bonuses_;
  std::array<Ref<engine::ControlButton>, 4> tabs_;
  Ref<engine::Node> propertyLayer_;
  std::array<Ref<ZoomControlButtonUi>, 2> propertyButtons_;

  RandomCardPools pools_;
  CardType filter_ = CardType::kAllElements;
  std::array<CardType, 2> properties_{};  // between which the player chooses
  int cardNo_ = -1;                       // for this spirit
  bool isSaving_ = false;                 // the exit button was pressed
};
