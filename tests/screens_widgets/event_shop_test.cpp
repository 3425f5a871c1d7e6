/*
 * Drives the event shop page through posted commands and button events and checks the banners it
 * shows and the commands it answers with. The fixture opens the widget as a member, so it exists
 * before the constructor body syncs the player and package rows. The diary holds the two listed
 * command types, and TakeTypes empties it, so a later check sees new commands only.
 */
#include "game/screens/shop/event_shop_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum UiCommandType;

class EventShopTest : public WidgetStage {
 protected:
  EventShopTest() {
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[1,0,0,0,1,0,false,false,false,0]}}},"
        "{'st':{'tn':'tbl_package_shop_item','ra':{'1':[1,1,false,1],'2':[2,2,true,1],'3':[3,3,false,2]}}}]");
  }

  void OpenShop(bool fromHomeMessages, int shopNo) {
    PostUiCommand(kShowEventShop, EventShopMenu::kPackages, fromHomeMessages, shopNo);
  }
  void Press(const std::string& name) {
    auto* button = Find<engine::ControlButton>(shop_.get(), name);
    ASSERT_TRUE(button);
    // A disabled button is left alone here, so a press without effect has to be proved by the
    // diary afterwards.
    if (button->IsTouchEnabled()) button->SendControlEvent(engine::kTouchUpInside);
  }
  std::vector<std::string> GetBanners() {
    std::vector<std::string> pictures;
    for (const char* banner : {"item_banner_icon_1", "item_banner_icon_2", "item_banner_icon_3"}) {
      if (IsShown(shop_.get(), banner)) pictures.push_back(GetPicture(shop_.get(), banner));
    }
    return pictures;
  }

  Ref<EventShopUi> shop_ = Open<EventShopUi>("1_67/event_shop.ccbi", {0, 0});
  CommandDiary diary_{{kShowNextHomeMessage, kShowTwoButtonMessageBox}};
};

}  // namespace

TEST_F(EventShopTest, PagesThroughTheShopsAndSellsWhatIsLeft) {
  OpenShop(false, 2);
  EXPECT_THAT(GetBanners(), ElementsAre("package_explorer_dollar.png"));
  OpenShop(false, 1);  // it is open already
  EXPECT_THAT(GetBanners(), ElementsAre("package_explorer_dollar.png"));
  // Shop 2 held the one package whose row ends in 2; the step leads to shop 1 with the two whose
  // rows end in 1.
  Press("btn_next_limited_sale");
  EXPECT_THAT(GetBanners(), ElementsAre("package_starter_dollar.png", "package_weekend_sold_out.png"));
  Press("item_banner_btn_2");
  EXPECT_THAT(diary_.TakeTypes(), IsEmpty());
  Press("item_banner_btn_1");
  EXPECT_THAT(diary_.TakeTypes(), ElementsAre(kShowTwoButtonMessageBox));
}

TEST_F(EventShopTest, LetsTheHomePageGoOnWithItsMessages) {
  OpenShop(true, 1);
  Press("event_close_btn");
  EXPECT_THAT(diary_.TakeTypes(), ElementsAre(kShowNextHomeMessage));
  EXPECT_FALSE(shop_->IsVisible());
  // Opened without the flag, the same widget must not remember it from the opening before.
  OpenShop(false, 1);
  Press("event_close_btn");
  EXPECT_THAT(diary_.TakeTypes(), IsEmpty());
}
