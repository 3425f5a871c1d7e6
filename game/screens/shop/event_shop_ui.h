#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/shop/package_choice.h"
#include "game/screens/shop/today_gacha.h"
#include "game/ui/base_ui.h"
#include "game/ui/zoom_button.h"

// The event shop, a popup above the home page: packages for real money, three at a time. No way leads to its
// second menu, the wheel of the day, yet.
class EventShopUi : public BaseUi {
 public:
  EventShopUi() : BaseUi(UiId::kEventShopUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnOpened(EventShopMenu menu, bool fromHomeMessages, int shopNo);
  void CloseEventShop();
  void CloseTodayGacha();
  void TryShowEventShop(EventShopMenu menu);
  void GoTodayGachaBtnSelector();
  void GoLimitedSaleBtnSelector();
  void Update(float dt) { gacha_.Update(dt); }

  // -- Above the home page, below the currency shop
  void OnCurrencyShopOpened();
  void OnActiveScreenChanged(UiId active);

  // -- Packages
  void ShowPackages();
  void ShowShop(int shopNo);
  void ShowBanner(size_t banner, const PackageShopItem* package);
  void OnPackagesChanged();
  void ViewNextLimitedSaleBtnSelector();
  void TryBuyPackage(int banner);
  void AskBuyPackage();
  void BuyAskedPackage();
  void ForgetAskedPackage() { asked_ = {}; }

  static constexpr EventShopMenu kNoMenu{-1};
  EventShopMenu menu_ = kNoMenu, wantedMenu_ = EventShopMenu::kPackages;
  bool fromHomeMessages_ = false;
  int shopNo_ = kNoPackageShop, wantedShopNo_ = kNoPackageShop;
  PackageShopItem asked_;  // what the last question was about

  TodayGacha gacha_{*this};

  Ref<engine::Node> packagesMenu_;
  Ref<engine::TextLabel> packagesTitle_;
  Ref<ZoomControlButtonUi> next_, toGacha_;
  std::array<Ref<ZoomControlButtonUi>, 3> bannerButtons_;
  std::array<Ref<engine::Sprite>, 3> banners_;
};
