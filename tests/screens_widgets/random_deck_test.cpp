/*
 * Tests the page where a player picks which spirits may come into a random deck, and for which
 * element. The fixture syncs the rank, four cards and a saved choice before it opens and shows the
 * page. Tests press tiles, filters and the reset tile, then read the choice back from the check
 * marks. Leaving is tested with and without the exit button, as only the button checks the choice.
 */
#include "game/data/client_db.h"
#include "game/screens/collection/card_random_select_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

namespace {

using enum UiCommandType;

// A player of rank 1, whose deck may cost 12. Ember may come for fire, Twinkle for light; Steamy is of fire
// and water.
class RandomDeckTest : public WidgetStage {
 protected:
  RandomDeckTest() {
    Sync(
        "[{'st':{'tn':'tbl_play_info','ra':{'1':[1,0,0,0,1,0,false,false,false,0]}}},"
        "{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,1,0,0,0,0,1,1,0,0,0,0],"
        "'2':[2,8,1,0,0,0,0,0,1,1,1,0,0,0,0],'3':[3,14,1,0,1,0,0,0,0,1,1,0,0,0,0],"
        "'4':[4,30,1,0,1,0,0,0,0,1,1,0,0,0,0]}}},"
        "{'st':{'tn':'tbl_random_card','ra':{'1':[1,1,1],'2':[2,3,14]}}}]");
    page_ = Open<CardRandomSelectUi>("1_67/random_deck.ccbi", {0, 0});
    page_->Show();
  }

  void Press(const std::string& name) {
    auto* button = Find<engine::ControlButton>(page_.get(), name);
    ASSERT_TRUE(button) << name;
    button->SendControlEvent(engine::kTouchUpInside);
  }
  // The references keep the tiles alive even if a press makes the page rebuild its list. The first
  // tile is the reset button, not a spirit.
  std::vector<Ref<engine::Node>> GetTiles() {
    auto* view = Find<engine::ScrollView>(page_.get(), "scrollview_card_list");
    const auto& tiles = view->GetContainer()->GetChildren()[0]->GetChildren();
    return {tiles.begin(), tiles.end()};
  }
  void PressSpirit(const std::string& id) {
    for (const auto& tile : GetTiles()) {
      if (dynamic_cast<MiddleCardButtonUi&>(*tile).GetCardId() != id) continue;
      // Leaves right after the press, so no tile of a list that may have changed is looked at.
      return Find<engine::ControlButton>(tile.get(), "self_btn_conn")
          ->SendControlEvent(engine::kTouchUpInside);
    }
    FAIL() << id;
  }
  void PressReset() {
    Find<engine::ControlButton>(GetTiles()[0].get(), "self_btn_conn")
        ->SendControlEvent(engine::kTouchUpInside);
  }
  // Who may come, each with the element for which he may.
  std::string GetChosen() {
    std::string chosen;
    for (const auto& tile : GetTiles()) {
      if (!IsShown(tile.get(), "sprite_random_check")) continue;
      // Six letters go from the front and four from the end: "check_fire.png" has 14, so substr(6,
      // 4) gives "fire".
      const std::string mark = GetPicture(tile.get(), "sprite_random_check");  // check_fire.png
      chosen +=
          dynamic_cast<MiddleCardButtonUi&>(*tile).GetCardId() + ":" + mark.substr(6, mark.size() - 10) + " ";
    }
    return chosen;
  }

  Ref<CardRandomSelectUi> page_;
};

}  // namespace

TEST_F(RandomDeckTest, ASpiritMayComeForOneElement) {
  EXPECT_EQ(GetChosen(), "ember:fire twinkle:light ");
  PressSpirit("steamy");
  // Steamy has two elements, so the page must ask; button 2 means water.
  EXPECT_TRUE(IsShown(page_.get(), "node_property_select"));
  Press("btn_property_select_2");
  EXPECT_FALSE(IsShown(page_.get(), "node_property_select"));
  EXPECT_EQ(GetChosen(), "ember:fire twinkle:light steamy:water ");
  EXPECT_EQ(GetText(page_.get(), "label_bonus_gold"), "8");

  Press("btn_fire_card_type");
  PressSpirit("steamy");  // changes over
  // The fire filter hides Twinkle's tile, and GetChosen sees only the tiles in the list. She is
  // still chosen, as the next filter shows.
  EXPECT_EQ(GetChosen(), "ember:fire steamy:fire ");
  Press("btn_all_card_type");
  PressSpirit("steamy");  // leaves, without a question
  PressSpirit("ember");
  EXPECT_EQ(GetChosen(), "twinkle:light ");
  EXPECT_EQ(GetText(page_.get(), "label_bonus_score"), "0.0") << "too few earn nothing";

  PressSpirit("ember");
  Press("btn_light_card_type");
  // Under a filter the reset clears that element alone: Twinkle goes and Ember stays for fire.
  PressReset();
  Press("btn_all_card_type");
  EXPECT_EQ(GetChosen(), "ember:fire ");
  PressReset();
  EXPECT_EQ(GetChosen(), "");
}

TEST_F(RandomDeckTest, TheExitButtonSavesNoChoiceThatCantFly) {
  CommandDiary boxes({kShowTwoButtonMessageBox});
  const auto leaveByButton = [&] {
    // The handler is called directly with no sender. It tells the page that the exit button was
    // used, and TryHide then decides whether it may close.
    page_->ResolveControlHandler(page_.get(), "ExitBtnSelector")(nullptr, engine::kTouchUpInside);
    const bool left = page_->TryHide();
    std::string text;
    for (const UiCommand& box : boxes.commands) {
      box.Payload().Take<std::string>();
      // The title is taken off first, then the text. Without a box the text stays empty.
      text = box.Payload().Take<std::string>();
    }
    // Cleared so that the next attempt reads its own box and no older one.
    boxes.commands.clear();
    return left ? "left" : text;
  };
  const auto getCaption = [](const char* id) { return ClientDb::GetCaption(id); };
  EXPECT_EQ(leaveByButton(), getCaption("random_card_select_desc"));
  PressSpirit("dewdrop");  // of grade 5, who alone costs more than the player can pay
  EXPECT_EQ(leaveByButton(), getCaption("random_card_select_over_cost_desc"));
  EXPECT_TRUE(page_->IsVisible());

  // Any other way leads out, and his choice is forgotten.
  EXPECT_TRUE(page_->TryHide());
  page_->Show();
  EXPECT_EQ(GetChosen(), "ember:fire twinkle:light ");
}
