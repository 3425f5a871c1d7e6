/*
 * Runs a popup with two menus, package shops and today's gacha, one shown at a time. OnOpened
 * stores the wanted menu and shop, Show switches to them, and Hide clears this state so that the
 * next opening starts afresh. A purchase goes from TryBuyPackage, which copies the package into
 * asked_, through one or two questions to BuyAskedPackage, which looks it up again in the current
 * list before it sends the request. Switching menus by button and closing from the gacha work only
 * while gacha_ is idle.
 */
#include "game/screens/shop/event_shop_ui.h"

#include <algorithm>
#include <utility>

#include "game/app/common_context.h"
#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/platform_helper.h"
#include "game/screens/shop/offers.h"
#include "game/screens/shop/package_choice.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr int kBehindPages = -1;

// Each store has its prices, and so its pictures.
std::string GetFieldOfStore(const PackageShopItem& package, const std::string& field) {
  // The field is the end of a column name: _price is read from ios_price for kAppStore, from
  // nstore_price for kNStore and from aos_price for any other platform.
  const int platform = PlatformHelper::GetServicePlatform();
  const std::string store = platform == PlatformHelper::kAppStore ? "ios"
                            : platform == PlatformHelper::kNStore ? "nstore"
                                                                  : "aos";
  return ClientDb::GetDBAttribute("package_shop_item", package.idx, store + field).ToString();
}

std::string GetBannerPicture(const PackageShopItem& package) {
  return Util::ConvertResourcePathByLanguageOpt(
      GetFieldOfStore(package, package.soldOut ? "_sold_out_image_path" : "_image_path"));
}

// Groups with things for magic stones are called after them.
bool HoldsMagicStoneThings(const std::string& assetGroup) {
  // The name alone is not enough; the group must also be found in grouped_asset.
  return (assetGroup == "scroll" || assetGroup == "piece") &&
         ClientDb::VerifyAttribute("grouped_asset", "group_name", assetGroup);
}

}  // namespace

void EventShopUi::Bind(LayoutBinder& layout) {
  using Self = EventShopUi;
  layout.Bind("node_event_limited_sale_menu_wrapper", packagesMenu_);
  layout.Bind("label_limited_sale_title", packagesTitle_);
  layout.Bind("btn_go_today_gacha", toGacha_);
  layout.Bind("btn_next_limited_sale", next_);
  for (size_t i = 0; i < banners_.size(); ++i) {
    const std::string no = Util::Int2Str(static_cast<int>(i) + 1);
    layout.Bind("item_banner_btn_" + no, bannerButtons_[i]);
    layout.Bind("item_banner_icon_" + no, banners_[i]);
    // The index is captured by value, since the loop is over when the tap comes. Banners are
    // counted from 1, as in the layout names, so index 0 asks for banner 1.
    layout.Handle("ItemBanner" + no + "BtnSelector", [this, i] { TryBuyPackage(static_cast<int>(i) + 1); });
  }
  layout.Handle("EventLimitedSaleCloseBtnSelector", this, &Self::CloseEventShop);
  layout.Handle("NextLimitedSaleBtnSelector", this, &Self::ViewNextLimitedSaleBtnSelector);
  gacha_.Bind(layout);
  layout.Handle("GoTodayGachaBtnSelector", this, &Self::GoTodayGachaBtnSelector);
  layout.Handle("GoLimitedSaleBtnSelector", this, &Self::GoLimitedSaleBtnSelector);
  layout.Handle("CloseTodayGachaBtnSelector", this, &Self::CloseTodayGacha);

  layout.Hear(UiCommandType::kShowEventShop, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kBuyPackage, this, &Self::BuyAskedPackage);
  layout.Hear(UiCommandType::kAskBuyPackage, this, &Self::AskBuyPackage);
  layout.Hear(UiCommandType::kDeselectPackage, this, &Self::ForgetAskedPackage);
  layout.Hear(UiCommandType::kPackageShopChanged, this, &Self::OnPackagesChanged);
  layout.Hear(UiCommandType::kActiveScreenChanged, this, &Self::OnActiveScreenChanged);
  layout.Hear(UiCommandType::kOpenGoldShop, this, &Self::OnCurrencyShopOpened);
  layout.Hear(UiCommandType::kOpenSpiritStoneShop, this, &Self::OnCurrencyShopOpened);
}

void EventShopUi::OnNodesLoaded() {
  packagesTitle_->SetCaption(ClientDb::GetCaption("event_shop_title"));
  toGacha_->SetVisible(false);
  gacha_.Init();
  Schedule(&EventShopUi::Update);
  Hide();
}

// -- Coming and going

void EventShopUi::OnOpened(EventShopMenu menu, bool fromHomeMessages, int shopNo) {
  // An open popup ignores further requests, so the menu that the player is using is not switched
  // away.
  if (IsVisible()) return;
  wantedMenu_ = menu;
  fromHomeMessages_ = fromHomeMessages;
  if (menu == EventShopMenu::kPackages) wantedShopNo_ = shopNo;
  Show();
}

void EventShopUi::Show() {
  BaseUi::Show();
  TryShowEventShop(wantedMenu_);
}

void EventShopUi::Hide() {
  BaseUi::Hide();
  fromHomeMessages_ = false;
  // Without this reset, TryShowEventShop would take the same menu for one that is already shown
  // and would draw nothing at the next opening.
  menu_ = kNoMenu;
  wantedMenu_ = EventShopMenu::kPackages;
  shopNo_ = wantedShopNo_ = kNoPackageShop;
  ForgetAskedPackage();
  gacha_.Leave();
}

void EventShopUi::CloseEventShop() {
  // This has to come before Hide, which clears fromHomeMessages_; after it, the next home message
  // would not be asked for.
  if (fromHomeMessages_) PostUiCommand(UiCommandType::kShowNextHomeMessage);
  Hide();
}

// The wheel must stand still.
void EventShopUi::CloseTodayGacha() {
  if (gacha_.IsIdle()) CloseEventShop();
}

void EventShopUi::TryShowEventShop(EventShopMenu menu) {
  // The new menu is stored and the old one compared, so choosing the shown menu again neither
  // redraws it nor renews the time at which it was seen.
  if (std::exchange(menu_, menu) == menu) return;
  const bool isPackages = menu == EventShopMenu::kPackages;
  packagesMenu_->SetVisible(isPackages);
  if (isPackages) {
    gacha_.Hide();
    ShowPackages();
  } else {
    gacha_.Show();
  }
  UserLocalData& stored = *CommonContext::GetUserLocalData();
  stored.SetIntegerForKey(isPackages ? kPackageShopSeenTime : kTodayGachaSeenTime, LobbyContext::GetCurTime(),
                          true);
  stored.Flush();
}

void EventShopUi::GoTodayGachaBtnSelector() {
  if (gacha_.IsIdle()) TryShowEventShop(EventShopMenu::kTodayGacha);
}

void EventShopUi::GoLimitedSaleBtnSelector() {
  if (!gacha_.IsIdle()) return;
  if (Me().GetPackageShopItemList().empty()) {
    ShowOneButtonMessageBox("not_enter_package_shop_title", "not_enter_package_shop_desc");
  } else {
    TryShowEventShop(EventShopMenu::kPackages);
  }
}

// The currency shop is a page, and this popup must not cover it. It waits behind all pages until the player
// comes back to the home page.
void EventShopUi::OnCurrencyShopOpened() {
  if (IsVisible()) SetZOrder(kBehindPages);
}

void EventShopUi::OnActiveScreenChanged(UiId active) {
  if (active == UiId::kHomePageMainUi) SetZOrder(UiManager::Get()->GetUiOriginDepth(GetUiId()));
}

// -- Packages

void EventShopUi::ShowPackages() {
  // The wish counts once: it is taken and cleared here, so going to the gacha and back does not
  // jump to that shop again. Without a wish, the start shop is chosen from the list and shopNo_,
  // the shop shown last.
  const int wanted = std::exchange(wantedShopNo_, kNoPackageShop);
  ShowShop(wanted >= 0 ? wanted : GetStartViewPackageShopNo(Me().GetPackageShopItemList(), shopNo_));
}

void EventShopUi::ShowShop(int shopNo) {
  const PackageShops& shops = Me().GetPackageShopItemList();
  // A number that is not in the list becomes kNoPackageShop, so a shop that has ended is neither
  // kept as the current one nor marked as seen.
  shopNo_ = shops.contains(shopNo) ? shopNo : kNoPackageShop;
  for (size_t i = 0; i < banners_.size(); ++i) {
    ShowBanner(i, FindPackage(shops, shopNo_, static_cast<int>(i) + 1));
  }
  next_->SetVisible(shops.size() > 1);
  if (shopNo_ != kNoPackageShop && Me().AddSeePackageShopNo(shopNo_)) Me().SaveSeePackageShopNoList();
}

void EventShopUi::ShowBanner(size_t banner, const PackageShopItem* package) {
  // A package without an offer is treated like an empty place.
  if (package && !HasOffer("package_shop_item", package->idx)) package = nullptr;
  banners_[banner]->SetVisible(package != nullptr);
  bannerButtons_[banner]->SetVisible(package != nullptr);
  // A sold-out package stays visible with its own picture but takes no taps. The pointer is tested
  // first because an empty place has no package to read soldOut from.
  bannerButtons_[banner]->SetTouchEnabled(package && !package->soldOut);
  if (package) ShowPicture(banners_[banner], GetBannerPicture(*package));
}

void EventShopUi::OnPackagesChanged() {
  // Nothing is redrawn while the gacha is shown, as ShowPackages reads the list anew when the
  // player switches back.
  if (IsVisible() && menu_ == EventShopMenu::kPackages) ShowShop(shopNo_);
}

void EventShopUi::ViewNextLimitedSaleBtnSelector() {
  ShowShop(GetNextViewPackageShopNo(Me().GetPackageShopItemList(), shopNo_));
}

// -- Buying

// Whoever has no magic stones yet is told when a package is about them.
void EventShopUi::TryBuyPackage(int banner) {
  const PackageShopItem* package = FindPackage(Me().GetPackageShopItemList(), shopNo_, banner);
  if (!package) return;
  const std::string group =
      ClientDb::GetDBAttribute("package_shop_item", package->idx, "asset_group_name").ToString();
  const bool knowsMagicStones = Me().GetRank() >= LobbyConst::Get().magic_stone_user_min_rank;
  if (!knowsMagicStones && group.empty()) return;
  // The package itself is copied, not the pointer, because the list can change while a question is
  // open.
  asked_ = *package;
  // Only a player below the rank, with a group that holds such things, gets the extra question.
  // Its yes command leads to the same AskBuyPackage that the others reach directly.
  if (knowsMagicStones || !HoldsMagicStoneThings(group)) {
    AskBuyPackage();
  } else {
    ShowTwoButtonMessageBox("package_included_magic_stone_content_title",
                            "package_included_magic_stone_content", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kNo, UiCommandType::kAskBuyPackage, MessageBoxBtnType::kYes);
  }
}

void EventShopUi::AskBuyPackage() {
  // The first question can be answered after the popup has been hidden, and by then Hide has
  // forgotten the package.
  if (!IsVisible()) return;
  // The id serves as a caption key twice: by itself for the first caption, and with _content added
  // for the second.
  const std::string id = ClientDb::ToId("package_shop_item", asked_.idx);
  PostUiCommand(
      UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("confirm_buy_limited_sale_title"),
      Util::FormatText(ClientDb::GetCaption("confirm_buy_limited_sale_desc"),
                       {ClientDb::GetCaption(id), GetFieldOfStore(asked_, "_price"),
                        ClientDb::GetCaption(id + "_content")}),
      UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, UiCommandType::kBuyPackage, MessageBoxBtnType::kYes);
}

// The list may have changed since the question; then nothing is bought, and never another package.
void EventShopUi::BuyAskedPackage() {
  const PackageShops& shops = Me().GetPackageShopItemList();
  const auto shop = shops.find(asked_.packageShopNo);
  if (shop == shops.end()) return;
  const bool isOnSale =
      std::any_of(shop->second.begin(), shop->second.end(), [this](const PackageShopItem& item) {
        // Place and item must both match. If number 2 was asked for with idx 17 and now holds idx
        // 18, no entry fits and no request goes out; a package that has sold out meanwhile is
        // refused too.
        return item.no == asked_.no && item.idx == asked_.idx && !item.soldOut;
      });
  if (isOnSale) ServerCommunicator::Get()->RequestBuyPackageStep1(asked_.idx, asked_.packageShopNo);
}
