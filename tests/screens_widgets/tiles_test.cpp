#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/shop/item_button_ui.h"
#include "tests/screens_widgets/widget_stage.h"

TEST_F(WidgetStage, AllTiles) {
  for (int i = 0; i < 20; ++i) {
    const engine::Vec2 place{i % 5 * 125.f + 70, 880 - i / 5 * 120.f};
    auto tile = Open<BattleResultRewardButtonUi>("Common/reward_tile.ccbi", place);
    tile->SetAssetData({AssetType(i), 1, 3, i * 3});
    if (i == 0) tile->ShowBlindPatch();
    tile->SetVisibleNewMark(i == 6);
    tile->SetVisibleSpriteGet(i == 7);
    auto item = Open<ItemButtonUi>("Common/item_button.ccbi", {place.x, place.y - 470});
    if (i < 14)
      item->SetAssetData({AssetType(i), 1, i % 6 + 1, i * 3});
    else
      item->SetItemData(i - 8, i * 65);
    item->SetSelected(i == 16);
    item->SetBuyTensMode(i == 17);
    item->SetButtonTouchEnable(i != 18);
  }
  Save("tiles");
}
