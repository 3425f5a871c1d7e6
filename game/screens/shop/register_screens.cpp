/*
 * Makes the shop's screens, widgets and proxies known to the registry. A screen is registered with
 * its name and its id, a widget with a name alone. Proxies are tied to a screen by the same id and
 * name the commands that bring it up and take it away, so a presentation can be asked for by
 * posting a command, without holding the screen. The two helpers cover what shows new possessions
 * and what belongs to summoning.
 */
#include "game/screens/shop/black_market_ui.h"
#include "game/screens/shop/curtain_ui.h"
#include "game/screens/shop/event_shop_ui.h"
#include "game/screens/shop/gacha_deco_ui.h"
#include "game/screens/shop/get_new_card_deco_ui.h"
#include "game/screens/shop/get_new_consecutive_summon_deco_ui.h"
#include "game/screens/shop/get_new_item_deco_ui.h"
#include "game/screens/shop/get_new_magic_stone_deco_ui.h"
#include "game/screens/shop/item_button_ui.h"
#include "game/screens/shop/item_page_ui.h"
#include "game/screens/shop/presentation_proxy.h"
#include "game/screens/shop/select_use_item_page_ui.h"
#include "game/screens/shop/shop_buy_page_ui.h"
#include "game/screens/shop/shop_item_button_ui.h"
#include "game/screens/shop/summon_magic_stone_ui.h"
#include "game/screens/shop/summon_main_ui.h"
#include "game/screens/shop/summon_spirit_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_registry.h"

namespace {

using enum UiCommandType;

// What shows the player what he has got.
void RegisterPresentations(UiRegistry& registry) {
  // Used for the screens that may be asked for again while they are still there: PresentationProxy
  // passes such a command on to the existing screen instead of showing a new one.
  const auto addProxy = [&registry](UiId id, std::vector<UiCommandType> show, UiCommandType hide) {
    // The inner function must copy the id and both command arguments, because the registry may
    // call it after addProxy has returned and its parameters are gone.
    registry.AddProxy(id, [=] { return std::make_unique<PresentationProxy>(id, show, hide); });
  };
  registry.AddScreen<GetNewCardDecoUi>("GetNewCardDecoUi", UiId::kGetNewCardDecoUi);
  // Three commands share this screen and one command hides it, whichever of the three brought it
  // up.
  addProxy(UiId::kGetNewCardDecoUi, {kShowNewCard, kShowPromotedCard, kShowRandomlyAwakenedCard},
           kHideNewCard);
  registry.AddScreen<GetNewItemDecoUi>("GetNewItemDecoUi", UiId::kGetNewItemDecoUi);
  // The proxy hides its screen on whatever command stands in the last place, so here the end of a
  // summon result's presentation does it.
  addProxy(UiId::kGetNewItemDecoUi, {kShowNewItem}, kSummonResultPresented);
  registry.AddScreen<GetNewMagicStoneDecoUi>("GetNewMagicStoneDecoUi", UiId::kGetNewMagicStoneDecoUi);
  addProxy(UiId::kGetNewMagicStoneDecoUi, {kShowNewMagicStone}, kHideNewMagicStone);

  registry.AddScreen<GetNewCardBeforeDecoUi>("GetNewCardBeforeDecoUi", UiId::kGetNewCardBeforeDecoUi);
  // These two commands are the curtains that PresentCard can be given. Its third choice,
  // kCloseOnly, has no proxy here, which fits its meaning of no curtain.
  registry.AddProxy(UiId::kGetNewCardBeforeDecoUi, {kPlayCardCurtain}, {kCardCurtainFinished});
  registry.AddScreen<GetNewItemBeforeDecoUi>("GetNewItemBeforeDecoUi", UiId::kGetNewItemBeforeDecoUi);
  registry.AddProxy(UiId::kGetNewItemBeforeDecoUi, {kPlayItemCurtain}, {kItemCurtainFinished});
}

void RegisterSummons(UiRegistry& registry) {
  registry.AddScreen<SummonSpiritUi>("SummonSpiritUi", UiId::kSummonSpiritUi);
  registry.AddScreen<SummonMagicStoneUi>("SummonMagicStoneUi", UiId::kSummonMagicStoneUi);
  registry.AddScreen<SummonMainUi>("SummonMainUi", UiId::kSummonMainUi);
  registry.AddWidget<GachaDiscountAnimation>("GachaDiscountAnimation");
  registry.AddScreen<GachaDecoUi>("GachaDecoUi", UiId::kGachaDecoUi);
  // One screen serves both ways of summoning: PresentSummonResults posts the first command,
  // PresentSummonSeries the second.
  registry.AddProxy(UiId::kGachaDecoUi, {kShowSummonResults, kPlayConsecutiveSummon}, {kHideSummonResults});
  registry.AddScreen<GetNewConsecutiveSummonDecoUi>("GetNewConsecutiveSummonDecoUi",
                                                    UiId::kGetNewConsecutiveSummonDecoUi);
  // PresentSummonSeries posts this command before kPlayConsecutiveSummon, so the results are on
  // their way to this screen ahead of the order to animate.
  registry.AddProxy(UiId::kGetNewConsecutiveSummonDecoUi, {kSetConsecutiveSummonResults},
                    {kHideConsecutiveSummonResults});
}

}  // namespace

void RegisterShopScreens() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddScreen<ShopBuyPageUi>("ShopBuyPageUi", UiId::kShopBuyPageUi);
  registry.AddScreen<EventShopUi>("EventShopUi", UiId::kEventShopUi);
  registry.AddScreen<ItemPageUi>("ItemPageUi", UiId::kItemPageUi);
  registry.AddScreen<SelectUseItemPageUi>("SelectUseItemPageUi", UiId::kSelectUseItemPageUi);
  registry.AddScreen<BlackMarketUi>("BlackMarketUi", UiId::kBlackMarketUi);
  registry.AddWidget<BlackMarketItemButton>("BlackMarketItemButton");
  registry.AddWidget<ItemButtonUi>("ItemButtonUi");
  // This name lacks the "Ui" at the end of the class's name, unlike those around it, so don't
  // derive one from the other.
  registry.AddWidget<SelectUseCrystalCardSmallBtnListUi>("SelectUseCrystalCardSmallBtnList");
  registry.AddWidget<ShopItemButtonUi>("ShopItemButtonUi");
  registry.AddWidget<TodayGachaButtonUi>("TodayGachaButtonUi");
  registry.AddWidget<TodayGachaSlotUi>("TodayGachaSlotUi");
  RegisterPresentations(registry);
  RegisterSummons(registry);
}
