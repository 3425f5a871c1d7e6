#pragma once

#include "game/screens/shop/black_market_sale.h"
#include "game/screens/shop/black_market_summons.h"
#include "game/ui/base_ui.h"

// The market behind the clouds. For an hour it offers one of its deals: special items, or spirits or magic
// stones that can't be summoned elsewhere.
class BlackMarketUi : public BaseUi {
 public:
  BlackMarketUi() : BaseUi(UiId::kBlackMarketUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(BlackMarketTimer timer, BlackMarketKind kind);
  int GetEndTime() const;
  void UpdateDiscountTime(float);
  void Close();
  void ExitBtnSelector();

  BlackMarketTimer timer_ = BlackMarketTimer::kAdvice;
  BlackMarketKind kind_ = BlackMarketKind::kNone;
  BlackMarketHours hours_;
  int shownSeconds_ = -1;

  BlackMarketSale sale_{hours_};
  BlackMarketElementSummon elements_{hours_};
  BlackMarketSpiritTable spirits_{hours_};
  BlackMarketStoneTable stones_{hours_};
  const std::map<BlackMarketKind, BlackMarketDeal*> deals_ = {{BlackMarketKind::kSpecial, &sale_},
                                                              {BlackMarketKind::kNormal, &elements_},
                                                              {BlackMarketKind::kCard, &spirits_},
                                                              {BlackMarketKind::kMagicStone, &stones_}};
};
