/*
 * Checks the small card, the big card and the magic stone icon, each opened alone on the test
 * stage and fed with data by its setters. Several tests give one widget new data again and again,
 * because what an earlier card or stone left behind must not show through. Touches are sent as
 * control events with frames stepped between them, and a diary of commands tells what they led to.
 * The last test saves a picture of many states together.
 */
#include "game/data/user_data.h"
#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/collection/small_card_button_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

constexpr const char *kSmallCard = "Common/small_card_button.ccbi", *kBigCard = "Common/card_big_button.ccbi",
                     *kStone = "1_5/magic_stone_icon.ccbi";
constexpr int kEmber = 1;  // the card and the magic stone

}  // namespace

TEST_F(WidgetStage, SmallCardShowsItsGrade) {
  auto card = Open<SmallCardButtonUi>(kSmallCard);
  // Each visible star adds one, as a bool counts as 0 or 1 in the sum.
  const auto countStars = [&] {
    int count = 0;
    for (int i = 1; i <= 5; ++i) count += IsShown(card.get(), "grade_" + std::to_string(i) + "_image_conn");
    return count;
  };
  // The cases run in this order on one card. Grade 6 has to clear the three stars and show a mark
  // of its own, grade 0 has to empty both pictures, and grade 5 has to bring everything back.
  struct {
    CardGrade grade;
    int stars;
    const char *picture, *frame;
  } cases[] = {{3, 3, "ember_2.png", "small_grade_3.png"},
               {6, 0, "ember_3.png", "small_grade_6.png"},
               {0, 0, "", ""},
               {5, 5, "ember_3.png", "small_grade_5.png"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.grade);
    card->SetCardData(kEmber, each.grade, 0, CardInfoViewType::kOwnCard);
    EXPECT_EQ(countStars(), each.stars);
    EXPECT_EQ(IsShown(card.get(), "sprite_grade_6"), each.grade == kMaxCardGrade);
    EXPECT_EQ(GetPicture(card.get(), "card_image_conn"), each.picture);
    EXPECT_EQ(GetPicture(card.get(), "frame_image_conn"), each.frame);
  }
  EXPECT_FALSE(IsShown(card.get(), "card_level_label"));
  card->SetLevelVisible(true);
  // The 7 is the level itself and is shown as it stands, while the fourth argument of SetCardData
  // is an amount like the 100 used below.
  card->SetCardDataByLevel(kEmber, 2, 7, CardInfoViewType::kOwnCard);
  EXPECT_EQ(GetText(card.get(), "card_level_label"), "7");
}

TEST_F(WidgetStage, SmallCardOpensItsInformationOnceATouch) {
  using enum UiCommandType;
  auto card = Open<SmallCardButtonUi>(kSmallCard);
  auto* button = Find<engine::ControlButton>(card.get(), "self_btn_conn");
  CommandDiary diary({kOpenOwnCardInfo, kOpenOtherPlayerCardInfo, kShowOneButtonMessageBox});
  // The 60 frames after the release give a late opening time to reach the diary. A touch that
  // opened the page both while held and when released would thus show up as two commands.
  const auto touch = [&](engine::ControlEvent end, int frames = 5) {
    button->SendControlEvent(engine::kTouchDown);
    Step(frames);
    button->SendControlEvent(end);
    Step(60);
    return diary.TakeTypes();
  };
  constexpr int kLong = 40;

  // The order matters: SetCardData puts the reply command back to its default, so the payload
  // below ends with kCloseOnly and not with this one.
  card->SetCallbackType(kRewardTileTurned);
  card->SetCardData(kEmber, 2, 100, CardInfoViewType::kOwnCard);  // forgets the command
  button->SendControlEvent(engine::kTouchUpInside);
  ASSERT_EQ(diary.commands.size(), 1u);
  const DataStream& payload = diary.commands[0].Payload();
  // The values have to be taken in the order in which they were written. The card number 1 travels
  // as the text "ember".
  payload.Rewind();
  EXPECT_EQ(payload.Take<CardInfoViewType>(), CardInfoViewType::kOwnCard);
  EXPECT_EQ(payload.Take<std::string>(), "ember");
  EXPECT_EQ(payload.Take<int>(), 2);
  EXPECT_EQ(payload.Take<int>(), 100);
  EXPECT_EQ(payload.Take<UiCommandType>(), kCloseOnly);
  // Empties the diary, so that the next check counts its own touch only.
  diary.TakeTypes();

  EXPECT_THAT(touch(engine::kTouchUpInside), ElementsAre(kOpenOwnCardInfo));
  EXPECT_THAT(touch(engine::kTouchUpInside, kLong), ElementsAre(kOpenOwnCardInfo));
  EXPECT_THAT(touch(engine::kTouchDragOutside), ElementsAre());
  EXPECT_THAT(touch(engine::kTouchCancel), ElementsAre());

  card->SetCardData(kEmber, 2, 100, CardInfoViewType::kOtherPlayer, "somebody");
  EXPECT_THAT(touch(engine::kTouchUpInside), ElementsAre(kOpenOtherPlayerCardInfo));
  // This name is treated apart: a message box comes up in place of the other player's page.
  card->SetCardData(kEmber, 2, 100, CardInfoViewType::kOtherPlayer, "system_friend");
  EXPECT_THAT(touch(engine::kTouchUpInside), ElementsAre(kShowOneButtonMessageBox));

  // Taken off the stage under the finger, as rows are, it forgets the touch.
  button->SendControlEvent(engine::kTouchDown);
  // The test's own reference keeps the card alive between the two calls. The wait that follows is
  // as long as the hold above, which did open the page.
  scene->DetachChild(card.get(), false);
  scene->AppendChild(card.get());
  Step(kLong);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre());
}

TEST_F(WidgetStage, BigCardShowsWhatThePlayerHas) {
  auto card = Open<CardBigButtonUi>(kBigCard);
  card->SetSlotProperty(CardType::kFire, true);
  // Row 1 is Ember, with so many awakened copies.
  const auto own = [&](int copies) {
    // The copies are the last value of the row. Setting the data again after the sync makes the
    // card read the new count.
    Sync("[{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,1,0,0,0,0,0,0,0,0,0," + std::to_string(copies) +
         "]}}}]");
    card->SetCardData(kEmber, kMaxCardGrade, 0, true, 0, false);
    // A hidden label reads as empty text, so one comparison covers both visibility and text.
    return IsShown(card.get(), "label_grade_star_6_count") ? GetText(card.get(), "label_grade_star_6_count")
                                                           : "";
  };
  // The label leaves out the first copy: 4 copies read "3", while none or one hides it. With 6 it
  // reads "MAX" and not "5".
  EXPECT_EQ(own(0), "");
  EXPECT_EQ(own(1), "");
  EXPECT_EQ(own(4), "3");
  EXPECT_EQ(own(6), "MAX");
  EXPECT_TRUE(IsShown(card.get(), "node_grade_star_6"));
  EXPECT_FALSE(IsShown(card.get(), "grade_star_1_conn"));

  // A crystal raised the card.
  const std::string before = GetText(card.get(), "affinity_label_conn");
  // Only the fourth value rises, from 0 to 900000. The sync alone does not change the label, which
  // waits for the command.
  Sync("[{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,900000,1,0,0,0,0,0,0,0,0,0,6]}}}]");
  // A hidden card lets the command pass, so its label keeps the old text until it is visible and
  // the command comes again.
  card->SetVisible(false);
  PostUiCommand(UiCommandType::kCrystalUsed);
  EXPECT_EQ(GetText(card.get(), "affinity_label_conn"), before);
  card->SetVisible(true);
  PostUiCommand(UiCommandType::kCrystalUsed);
  EXPECT_NE(GetText(card.get(), "affinity_label_conn"), before) << before;

  // Darkening colours the parts of the card, and the way back to normal has to restore the label's
  // own colour and not plain white.
  const engine::Color copies = FindNode(card.get(), "label_grade_star_6_count")->GetColor();
  card->SetColor(ColorType::kDark);
  card->SetColor(ColorType::kNormal);
  EXPECT_EQ(FindNode(card.get(), "label_grade_star_6_count")->GetColor(), copies);

  // In empty mode the card is given numbers that name nobody, and all the parts listed below have
  // to stay hidden.
  card->SetEmptyMode(true);
  card->SetCardData(-1, -1, 0, false, 0, false);
  EXPECT_TRUE(card->IsEmptyMode());
  for (const char* part : {"card_image_conn", "node_grade_star_6", "grade_star_1_conn", "cost_label_conn",
                           "affinity_label_conn", "reinforce_label_conn"}) {
    EXPECT_FALSE(IsShown(card.get(), part)) << part;
  }
}

TEST_F(WidgetStage, MagicStoneIconIsUsedAgain) {
  auto icon = Open<MagicStoneIconUi>(kStone);
  auto* button = Find<engine::ControlButton>(icon.get(), "self_btn");
  // The row is number 7 and holds stone 1, Ember. The icon is asked for by the row number, not by
  // the stone.
  Sync("[{'st':{'tn':'tbl_magicstone','ra':{'7':[7,1,3]}}}]");
  Me().UpdateMagicStone();

  icon->SetEmptyIcon();
  EXPECT_FALSE(button->IsTouchEnabled());
  icon->SetMagicStoneImage(7);
  EXPECT_EQ(GetPicture(icon.get(), "magic_stone_image"), "ember_s.png");
  icon->SetLabelName();
  const std::string name = GetText(icon.get(), "label_name");
  EXPECT_NE(name, "");

  const engine::Color nameColor = FindNode(icon.get(), "label_name")->GetColor();
  // The tint reaches the picture but must leave the name readable in its own colour.
  icon->SetColor({100, 100, 100});
  EXPECT_EQ(FindNode(icon.get(), "label_name")->GetColor(), nameColor);
  EXPECT_EQ(FindNode(icon.get(), "magic_stone_image")->GetColor(), (engine::Color{100, 100, 100}));

  // Emptying the icon also takes the tint away, or the next stone to use it would be shown dark.
  icon->SetEmptyIcon();
  EXPECT_EQ(FindNode(icon.get(), "magic_stone_image")->GetColor(), (engine::Color{255, 255, 255}));
  // An unknown number is still remembered, but the picture falls back to the blank slot.
  icon->SetMagicStoneImage(8);  // not the player's
  EXPECT_EQ(icon->GetMagicStoneServerNo(), 8);
  EXPECT_EQ(GetPicture(icon.get(), "magic_stone_image"), "slot_circle_blank_02.png");

  icon->SetExceptIcon();
  EXPECT_TRUE(button->IsTouchEnabled() && icon->IsExceptIcon());
  int calls = 0;
  icon->SetCallbackFunc([&calls](MagicStoneIconUi* sender, unsigned) {
    // Clearing the callback may destroy the function that is running, and the next line still
    // reads what it captured. The icon therefore has to keep the function alive until the call
    // returns.
    sender->SetCallbackFunc(nullptr);  // as when the owner gives it back while it is called
    ++calls;
  });
  // A hidden icon ignores the press and keeps its callback for later. Once visible, the first
  // press calls it and the second finds none, so the count stays at 1.
  icon->SetVisible(false);
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(calls, 0);
  icon->SetVisible(true);
  button->SendControlEvent(engine::kTouchUpInside);
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(calls, 1);
}

// A picture of them all, to look at.
TEST_F(WidgetStage, CardsAndStonesSideBySide) {
  for (int i = 0; i < 5; ++i) {
    auto card = Open<SmallCardButtonUi>(kSmallCard, {i * 120.f + 80, 860});
    // Takes the cards 1, 7, 13, 19 and 25 at the grades 2 to 6, so the last one shows the highest
    // grade.
    card->SetCardData(i * 6 + 1, i + 2, 1000 * i, CardInfoViewType::kOwnCard);
    card->SetLevelVisible(i > 1);
    auto icon = Open<MagicStoneIconUi>(kStone, {i * 117.f + 30, 680});
    icon->SetEmptyIcon();
    // The fifth icon gets no stone and shows the question mark further down.
    if (i < 4) icon->SetMagicStoneImage(i + 1, MagicStoneRankType(i + 1));
    icon->SetWishVisible(i == 1);
    icon->SetEquipMarkVisible(i < 2);
    icon->SetCheckVisible(i == 2);
    icon->SetSelectLineVisible(i == 0);
    icon->SetSelectMarkVisible(i == 3);
    icon->SetSellEffectVisible(i == 3);
    if (i == 4) icon->SetQuestionImgVisible(true);
    // The big cards are wider, so the row holds three of them, at x 115, 320 and 525.
    if (i > 2) continue;
    auto slot = Open<CardBigButtonUi>(kBigCard, {i * 205.f + 115, 500});
    slot->SetSlotProperty(kDeckElements[i], true);
    slot->SetCardData(i * 6 + 2, i + 4, 5000, true, 0, false);
    slot->SetTodayMarkVisible(i == 1);
    slot->SetEffectMarkImageVisible(i == 2);
    slot->SetCardSelectionVisible(i == 1);
    if (i == 0) slot->SetCardName();
  }
  Save("cards");
}
