#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/collection/small_card_button_ui.h"
#include "game/screens/shop/item_button_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/card_feeding.h"
#include "game/ui/feeding_gauge.h"
#include "game/ui/price.h"

// Where the player feeds a spirit: with crystals while it is young, with philosopher's stones later. What he
// hasn't got he buys on the way.
class SpiritReinforcementUi : public BaseUi {
 public:
  SpiritReinforcementUi() : BaseUi(UiId::kSpiritReinforcementUi) {}

 private:
  // One of the three foods.
  struct Food {
    int GetAffordable() const;  // how many the player can buy

    int itemNo = 0;
    Price cost;
    Ref<ItemButtonUi> tile;
    Ref<engine::Node> priceView;
    Ref<engine::Sprite> currency;
    Ref<engine::TextLabel> price;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnShow(int cardNo, CardGrade grade, int experience);
  void OnHide();
  void OnItemBought();
  void OnBuy();
  void OnUse();
  void OnEaten();
  void OnShopOpened();

  // -- What the popup shows
  void ShowFood();
  void ChooseFood(Food* food);
  void SetUseItemDESC();
  void ShowPrices();
  void SetTicked(bool ticked);
  void SetBusy(bool busy);
  int CountMost() const;
  int GetQuantity() const { return ticked_ ? most_ : 1; }
  void Use(int quantity);
  bool IsYoung() const;

  void ItemBtnSelector(int index);
  void UseBtnSelector();
  void UseTenCheckBtnSelector();
  void SkipBtnInReinforcement() { gauge_.Skip(); }
  void CloseBtnSelector();

  int cardNo_ = 0;
  int experience_ = 0;
  Food* food_ = nullptr;  // that is chosen
  CardFeeding::Appetite appetite_ = CardFeeding::Appetite::kHungry;
  int most_ = 0;  // that can go at once
  bool ticked_ = false;
  engine::Color descriptionColor_;  // as the layout has it

  FeedingGauge gauge_;
  std::array<Food, 3> foods_;
  Ref<SmallCardButtonUi> card_;
  Ref<engine::TextLabel> title_, description_, useTens_;
  Ref<engine::Node> useTensGround_;
  Ref<engine::Sprite> tick_;
  Ref<engine::ControlButton> skip_, check_;
  Ref<ZoomControlButtonUi> close_, use_;
};
