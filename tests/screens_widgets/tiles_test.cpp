/*
 * Gives assets and items to the reward tile and the item tile and reads back which pictures,
 * counts and marks they show. One tile serves all cases of a test, so a case also shows that the
 * one before left nothing visible behind. The turning test follows a touch through the callback
 * into the animation and on to the command sent near its end. The last test lays out both kinds of
 * tile in a grid and saves a picture.
 */
#include "game/data/client_db.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/shop/item_button_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

// Open puts the layout folder before these paths.
constexpr const char *kReward = "Common/reward_tile.ccbi", *kItem = "Common/item_button.ccbi";

}  // namespace

TEST_F(WidgetStage, RewardTileShowsAnyAsset) {
  auto tile = Open<BattleResultRewardButtonUi>(kReward);
  struct {
    Asset asset;
    const char *picture, *count;
  } cases[] = {{{AssetType::kItem, 1, 0, 1}, "crystal_low.png", ""},
               {{AssetType::kItem, 1, 0, 2}, "crystal_low.png", "2"},
               {{AssetType::kGold, 0, 0, 1}, "gold_item.png", "1"},
               {{AssetType::kCharacter, 1, 0, 5}, "ellie_face.png", ""},
               {{AssetType::kRune, 2, 3, 4}, "rune_dungeon_gold_1.png", "4"},
               {{AssetType::kRandomGift, 2, 0, 1}, "box_gold.png", ""},
               {{AssetType::kRandomGift, 99, 0, 1}, "box_gold.png", ""},  // has no picture
               {{AssetType::kStar, 1, 0, 9}, "item_question.png", ""}};
  // The last value of an asset is its count: one item shows none and two show "2", but a single
  // gold still shows "1". Characters and stars show none even for 5 or 9.
  for (const auto& each : cases) {
    SCOPED_TRACE(static_cast<int>(each.asset.type));
    tile->SetAssetData(each.asset);
    EXPECT_TRUE(IsShown(tile.get(), "item_image_conn"));
    EXPECT_FALSE(IsShown(tile.get(), "card_image_conn"));
    EXPECT_EQ(GetPicture(tile.get(), "item_image_conn"), each.picture);
    // A hidden label is read as an empty text, since its caption may still be that of the case
    // before, such as the rune's "4" when the gift follows.
    EXPECT_EQ(
        IsShown(tile.get(), "item_count_label_conn") ? GetText(tile.get(), "item_count_label_conn") : "",
        each.count);
  }
  tile->SetAssetData({AssetType::kCard, 1, 6, 1});
  EXPECT_TRUE(IsShown(tile.get(), "sprite_grade_6"));
  EXPECT_FALSE(IsShown(tile.get(), "card_grade_1_conn"));
  tile->SetAssetData({AssetType::kMagicStone, 1, 0, 1});  // not the player's
  EXPECT_TRUE(IsShown(tile.get(), "emblem_image_conn"));
  // The emblem's node is visible, but GetPicture finds no file behind it and so gives an empty
  // name.
  EXPECT_EQ(GetPicture(tile.get(), "emblem_image_conn"), "");
}

TEST_F(WidgetStage, RewardTileTurnsOver) {
  CommandDiary diary({UiCommandType::kRewardTileTurned});
  auto tile = Open<BattleResultRewardButtonUi>(kReward);
  auto* button = Find<engine::ControlButton>(tile.get(), "self_btn_conn");
  EXPECT_FALSE(button->IsTouchEnabled());
  tile->SetAssetData({AssetType::kGold, 0, 0, 100});
  tile->ShowBlindPatch();
  tile->SetIndex(4);

  int touched = -1;
  // The callback starts the turning while the button's event is still being sent, and the button
  // must refuse touches as soon as that event returns.
  tile->SetCallbackFunc([&](BattleResultRewardButtonUi* sender, unsigned) {
    touched = sender->GetIndex();
    sender->PlayTurnOverAction(UiCommandType::kRewardTileTurned);
  });
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(touched, 4);
  EXPECT_FALSE(button->IsTouchEnabled());
  EXPECT_TRUE(IsShown(tile.get(), "blind_patch_image_conn"));
  // After 9 steps the patch is gone but the command has not been sent yet. After 24 in all the
  // scale is back at 1 and the command has come exactly once.
  Step(9);
  EXPECT_FALSE(IsShown(tile.get(), "blind_patch_image_conn"));
  EXPECT_THAT(diary.TakeTypes(), ElementsAre());
  Step(15);
  EXPECT_FLOAT_EQ(tile->GetScale(), 1);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(UiCommandType::kRewardTileTurned));

  // The diary hears only kRewardTileTurned, so this shows that the earlier command is not sent a
  // second time.
  tile->PlayTurnOverAction(UiCommandType::kCloseOnly);
  Step(30);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre());

  // Whoever is told may take the tile away.
  tile->SetCallbackFunc([&](BattleResultRewardButtonUi* sender, unsigned) {
    // This drops the scene's hold on the tile and the next line the test's own, all while the
    // button is still sending its event.
    sender->DetachFromParent();
    tile = nullptr;
  });
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_FALSE(tile);
}

TEST_F(WidgetStage, ItemTileCountsAndLocks) {
  auto tile = Open<ItemButtonUi>(kItem);
  tile->SetItemData(1, 999);
  EXPECT_EQ(GetText(tile.get(), "item_count_label_conn"), "999");
  EXPECT_FALSE(IsShown(tile.get(), "lock_image_conn"));
  // The count is capped for display: 999 is written out, 1000 becomes "999+".
  tile->SetItemData(ClientDb::ToNo("item", "free_ticket_1"), 1000);
  EXPECT_EQ(GetText(tile.get(), "item_count_label_conn"), "999+");
  EXPECT_TRUE(IsShown(tile.get(), "lock_image_conn"));
  // Apart from the count, only this row differs between the two calls for the same ticket, and
  // with it the lock goes.
  Sync("[{'st':{'tn':'tbl_score_archive','ra':{'1':[1,1,500,0,0]}}}]");
  tile->SetItemData(ClientDb::ToNo("item", "free_ticket_1"), 1);
  EXPECT_FALSE(IsShown(tile.get(), "lock_image_conn"));

  tile->SetMode(ItemTile::ButtonMode::kDisplayOnly);
  EXPECT_FALSE(IsShown(tile.get(), "item_count_label_conn"));
  tile->SetAssetData({AssetType::kMagicStone, 1, 1, 1});  // never shown here
  EXPECT_EQ(GetPicture(tile.get(), "item_image_conn"), "item_question.png");
  tile->SetAssetData({AssetType::kCard, 1, 2, 1});
  EXPECT_EQ(GetPicture(tile.get(), "card_image_conn"), "ember_1.png");
  EXPECT_TRUE(IsShown(tile.get(), "card_grade_2_conn"));
}

// A picture of all kinds, to look at.
TEST_F(WidgetStage, TilesSideBySide) {
  for (int i = 0; i < 20; ++i) {
    // The integer division picks the row: tile 7 stands in column 2 of row 1, at x 320 and y 772,
    // and its item tile 475 lower at 297.
    const engine::Vec2 place{i % 5 * 122.f + 76, 890 - i / 5 * 118.f};
    auto reward = Open<BattleResultRewardButtonUi>(kReward, place);
    reward->SetAssetData({AssetType(i), 1, 3, i * 3});
    if (i == 0) reward->ShowBlindPatch();
    reward->SetVisibleNewMark(i == 6);
    reward->SetVisibleSpriteGet(i == 7);
    auto item = Open<ItemButtonUi>(kItem, {place.x, place.y - 475});
    // The remainder keeps item numbers between 1 and 14. The counts pass 999 from tile 16 on, with
    // 1040, so the picture shows capped ones too.
    item->SetItemData(i % 14 + 1, i * 65);
    item->SetSelected(i == 8);
    item->SetBuyTensMode(i == 9);
    item->SetButtonTouchEnable(i != 10);
  }
  Save("tiles");
}
