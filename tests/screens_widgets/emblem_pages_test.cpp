/*
 * Covers the emblems that a player earns with spirits: the worn set, the page where they are put
 * on and places are bought, the detail box and the book. The fixture syncs the rank, the balance,
 * the emblems and the places, and the tests open one page at a time. Emblems are put on by a
 * command that names the emblem, and it goes to the place that was chosen last. What the player
 * has chosen lives in the page until it is saved, so later syncs must not overwrite it.
 */
#include "game/data/user_data.h"
#include "game/screens/collection/spirit_combination_info_list_ui.h"
#include "game/screens/collection/spirit_combination_list_ui.h"
#include "game/screens/collection/spirit_combination_selection_message_box_ui.h"
#include "game/screens/collection/spirit_combination_selection_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

using enum UiCommandType;

constexpr int kSnowDay = 9, kRainDance = 2, kSunnyDay = 3, kKitchen = 4,
              kIcePalace = 25;  // of the same family as Snow Day

// A player of rank 3 with two places. He wears Snow Day and Rain Dance, has just earned Sunny Day and
// Ice Palace, and has the rank for the Kitchen, but not its spirits.
class EmblemPagesTest : public WidgetStage {
 protected:
  EmblemPagesTest() {
    // The slot row names emblem rows and not emblems: 11 is Snow Day and 12 is Rain Dance. Its
    // fourth value opens the second place and its fifth the third, which is still closed here.
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[3,0,0,0,1,0,false,false,false,0]}}},"
        "{'st':{'tn':'tbl_balance','ra':{'1':[20000,50,0,0,0,0,0,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,1,0,0,0,0,1,1,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_card_combination','ra':{'11':[11,9,true,true,false],'12':[12,2,true,true,false],"
        "'13':[13,3,true,false,false],'14':[14,25,true,false,true]}}},"
        "{'st':{'tn':'tbl_card_combination_slot','ra':{'1':[11,12,0,true,false,0,false]}}}]");
    // Drops the marks that the setup left, so that only later syncs count as changes.
    Me().ClearDirty();
  }

  Ref<SpiritCombinationSelectionUi> OpenPage() {
    auto page = Open<SpiritCombinationSelectionUi>("1_67/emblem_selection.ccbi", {0, 0});
    page->Show();
    return page;
  }
  static void Press(engine::Node* root, const std::string& name) {
    auto* button = Find<engine::ControlButton>(root, name);
    ASSERT_TRUE(button) << name;
    button->SendControlEvent(engine::kTouchUpInside);
  }
  static void PressPlace(SpiritCombinationSelectionUi* page, int place) {
    const Ref<engine::Node> button = MakeRef<engine::Node>();
    // A bare node stands in for the slot button, as the handler learns the place from the tag.
    // Places count from 1.
    button->SetTag(place);
    page->SpiritCombinationSlotBtnSelector(button.get(), engine::kTouchUpInside);
  }
  static SpiritCombinationIconButtonUi* FindIcon(SpiritCombinationSelectionUi* page, int emblem) {
    for (const auto& icon : page->GetIconList().GetIcons()) {
      // The pointer belongs to the page's list, so the tests look the icon up for each check and
      // do not keep it.
      if (icon->GetCombinationNo() == emblem) return icon.get();
    }
    return nullptr;
  }
};

}  // namespace

TEST_F(EmblemPagesTest, AnEmblemIsWornOnceAndWithoutItsFamily) {
  WornEmblems worn = WornEmblems::Load();
  // Both places are taken, and 1 is the answer when none is free. After TakeAllOff it is again 1,
  // this time because the first place is empty.
  EXPECT_EQ(worn.GetFreePlace(), 1);
  // Rain Dance is already worn in the second place, so the two emblems change places and none is
  // worn twice.
  worn.PutOn(1, kRainDance);  // from the second place
  EXPECT_EQ(worn.GetEmblem(1), kRainDance);
  EXPECT_EQ(worn.GetEmblem(2), kSnowDay);
  EXPECT_FALSE(worn.AreSaved());
  // The third place is closed, and the call changes nothing.
  worn.PutOn(3, kSunnyDay);
  EXPECT_FALSE(worn.IsWorn(kSunnyDay));

  // Snow Day stands in the second place since the swap, so it is in the way of its relative in the
  // first. In the second place it would be replaced, and no rival is left.
  EXPECT_EQ(worn.FindRival(1, kIcePalace), kSnowDay);
  EXPECT_EQ(worn.FindRival(2, kIcePalace), 0);  // it takes its place
  worn.TakeAllOff();
  EXPECT_EQ(worn.GetFreePlace(), 1);
  worn.PutOn(1, kSnowDay);
  EXPECT_EQ(worn.GetFreePlace(), 2);
}

TEST_F(EmblemPagesTest, ThePlayerPutsEmblemsOnAndBuysPlaces) {
  const auto page = OpenPage();
  CommandDiary asked({kShowOneButtonMessageBox, kShowTwoButtonMessageBox, kOpenEmblemDetail});
  EXPECT_TRUE(IsShown(FindIcon(page.get(), kSnowDay), "use_mark_node"));
  EXPECT_TRUE(IsShown(FindIcon(page.get(), kSunnyDay), "new_mark_node"));

  PostUiCommand(kEquipEmblem, kSunnyDay);  // the first place was chosen
  EXPECT_FALSE(IsShown(FindIcon(page.get(), kSnowDay), "use_mark_node"));
  EXPECT_TRUE(IsShown(FindIcon(page.get(), kSunnyDay), "use_mark_node"));
  // Snow Day came off above, so it can now take the second place from Rain Dance without a
  // question.
  PressPlace(page.get(), 2);
  PostUiCommand(kEquipEmblem, kSnowDay);
  PressPlace(page.get(), 1);
  EXPECT_THAT(asked.TakeTypes(), ElementsAre());
  // The first place is chosen, but Snow Day in the second is of the same family. The page refuses
  // with a message and leaves the emblems alone.
  PostUiCommand(kEquipEmblem, kIcePalace);
  EXPECT_THAT(asked.TakeTypes(), ElementsAre(kShowOneButtonMessageBox));
  EXPECT_FALSE(IsShown(FindIcon(page.get(), kIcePalace), "use_mark_node"));

  // A purchase under way keeps what was chosen.
  PressPlace(page.get(), 3);
  EXPECT_THAT(asked.TakeTypes(), ElementsAre(kShowTwoButtonMessageBox));
  // Changes a single value, the fifth of the slot row, which opens the third place. The row still
  // names Snow Day and Rain Dance, yet Sunny Day has to stay on.
  Sync("[{'sv':{'tn':'tbl_card_combination_slot','k':1,'f':4,'v':true}}]");
  EXPECT_TRUE(IsShown(FindIcon(page.get(), kSunnyDay), "use_mark_node"));
  // The place is open now, so the press chooses it and offers no purchase.
  PressPlace(page.get(), 3);
  EXPECT_THAT(asked.TakeTypes(), ElementsAre());

  // An emblem that is not yet earned cannot be put on from the list; its icon leads to the
  // details.
  Press(FindIcon(page.get(), kKitchen), "self_btn");
  EXPECT_THAT(asked.TakeTypes(), ElementsAre(kOpenEmblemDetail));
}

TEST_F(EmblemPagesTest, PlacesOpenOneAfterTheOther) {
  Sync(
      "[{'st':{'tn':'tbl_balance','ra':{'1':[19999,50,0,0,0,0,0,0,0,0,0]}}},"
      "{'st':{'tn':'tbl_card_combination_slot','ra':{'1':[0,0,0,false,false,0,false]}}}]");
  const auto page = OpenPage();
  CommandDiary asked({kShowOneButtonMessageBox, kShowTwoButtonMessageBox});
  // The second place is still closed, so the third cannot be bought, whatever the balance.
  PressPlace(page.get(), 3);
  PressPlace(page.get(), 2);  // a coin is missing
  PressPlace(page.get(), 4);
  // The third place brought the first box and the second place the other one. The fourth brought
  // none.
  ASSERT_THAT(asked.commands.size(), 2u);
  // Each box carries its title first and its text second, and reading moves on from one to the
  // next.
  EXPECT_EQ(asked.commands[0].Payload().Take<std::string>(), "Emblems");
  EXPECT_EQ(asked.commands[0].Payload().Take<std::string>(), "Open the slot before it first.");
  asked.commands[1].Payload().Take<std::string>();
  EXPECT_EQ(asked.commands[1].Payload().Take<std::string>(), "You need more gold.");
}

TEST_F(EmblemPagesTest, TheBoxOffersWhatCanBeDoneWithAnEmblem) {
  const auto box = Open<SpiritCombinationSelectionMessageBoxUi>("1_67/emblem_detail.ccbi", {0, 0});
  const auto* wear = Find<engine::ControlButton>(box.get(), "popup_equip_spirit_combination_btn");
  CommandDiary asked({kShowTwoButtonMessageBox, kEquipEmblem});
  // A number that no emblem has leaves the box hidden.
  PostUiCommand(kShowEmblemDetail, 999);
  EXPECT_FALSE(box->IsVisible());

  PostUiCommand(kShowEmblemDetail, kSunnyDay);
  EXPECT_TRUE(box->IsVisible());
  EXPECT_TRUE(wear->IsEnabled());
  EXPECT_FALSE(IsShown(box.get(), "lock_image"));
  // The box does not put the emblem on itself. It posts the command that the selection page
  // answers.
  box->PopupEquipSpiritCombinationBtnSelector();
  EXPECT_THAT(asked.TakeTypes(), ElementsAre(kEquipEmblem));

  // The fifth needs rank 3, the sixth rank 4.
  PostUiCommand(kShowEmblemDetail, 5);
  EXPECT_FALSE(IsShown(box.get(), "lock_image"));
  // The player has rank 3, so the sixth is locked, its button is off and the label names the rank
  // to reach.
  PostUiCommand(kShowEmblemDetail, 6);
  EXPECT_FALSE(wear->IsEnabled());
  EXPECT_EQ(GetText(box.get(), "unlock_rank_label"), "4");
  // The icon of a locked emblem still takes a press and brings up a question with two buttons.
  Press(FindNode(box.get(), "popup_spirit_combination_icon"), "self_btn");
  EXPECT_THAT(asked.TakeTypes(), ElementsAre(kShowTwoButtonMessageBox));
  Save("emblem_detail");
}

TEST_F(EmblemPagesTest, TheBookTellsHowAnEmblemIsEarned) {
  const auto page = Open<SpiritCombinationListUi>("1_67/emblem_book.ccbi", {0, 0});
  page->Show();
  EXPECT_EQ(GetText(page.get(), "combination_title_label"), "Campfire");
  // The book goes by the text id of an emblem, where the commands of the other pages carry its
  // number. Before that it shows Campfire by itself.
  PostUiCommand(kEmblemSelected, std::string("rain_dance"));
  EXPECT_EQ(GetText(page.get(), "combination_title_label"), "Rain Dance");
  // The player has the first of its spirits, but not the others.
  std::vector<engine::Color> levels;
  auto* list = Find<engine::ScrollView>(page.get(), "spirit_combination_info_list")->GetContainer();
  for (const auto& child : list->GetChildren()) {
    auto* row = dynamic_cast<SpiritCombinationInfoUi*>(child.get());
    // The other rows are skipped, so the list ends up with two colours, one for each tile of this
    // row.
    if (row->GetCombinationId() != "campfire") continue;
    for (const char* tile : {"card_btn1", "card_btn2"}) {
      levels.push_back(FindNode(FindNode(row, tile), "card_level_image")->GetColor());
    }
  }
  // The level of the owned spirit, Ember, is bright and that of the missing one is dark. The exact
  // match also proves that the row was found, and only once.
  EXPECT_THAT(levels, ElementsAre(engine::Color{255, 205, 0}, engine::Color{130, 115, 0}));
  Save("emblem_book");
}
