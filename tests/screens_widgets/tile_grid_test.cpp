/*
 * Checks how a grid of card tiles fits its scroll view and tells taps from holds, then which faces
 * a single tile takes and what opening a held card sends. A small layer owns the grid and writes
 * each callback down as a word, so a test presses a tile's inner button, lets steps pass and reads
 * the words back. The list must be filled before a press, because tiles are looked up by index.
 * The last two tests use no grid and read a lone tile's nodes or the values of a recorded command.
 */
#include "game/ui/tile_grid.h"

#include "engine/scene/layer.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/screens/collection/own_card_info.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

// The container of a scroll view, as every list of cards is one.
class CardList : public engine::Layer {
 public:
  void Fill(std::initializer_list<const char*> cards) {
    // Each call replaces the former tiles. With no cards the loop adds none, yet ResetPosition
    // still runs, and the content height is expected to be 0.
    grid_.Clear();
    for (const char* card : cards) {
      MiddleCardButtonUi* tile = grid_.Add();
      tile->SetEmptyMode(false);
      tile->SetCardData(card, 1, false);
      tile->SetColor(ColorType::kNormal);
    }
    grid_.ResetPosition();
  }
  // The pointer is only borrowed from the grid, so look the tile up anew after Fill.
  MiddleCardButtonUi* GetTile(size_t index) { return grid_.GetTiles().at(index).get(); }
  // Leaves the list empty, so each expectation sees just what was heard since the one before.
  std::vector<std::string> TakeHeard() { return std::exchange(heard_, {}); }

 private:
  void OnTapped(MiddleCardButtonUi* tile) { heard_.push_back("tap " + tile->GetCardId()); }
  void OnHeld(MiddleCardButtonUi* tile) { heard_.push_back("hold " + tile->GetCardId()); }

  TileGrid<MiddleCardButtonUi> grid_{this, &CardList::OnTapped, &CardList::OnHeld};
  std::vector<std::string> heard_;
};

class TileGridTest : public WidgetStage {
 protected:
  TileGridTest() {
    scene->AppendChild(view_.get());
    view_->SetPosition(0, 200);
  }
  // Goes straight to the button inside the tile without any finger position, so a test can also
  // send orders of events that no real finger makes.
  void Press(size_t index, unsigned event) {
    Find<engine::ControlButton>(list_->GetTile(index), "self_btn_conn")->SendControlEvent(event);
  }

  // Must be declared before the view, whose initialiser already takes this pointer.
  Ref<CardList> list_ = engine::MakeInitialised<CardList>();
  Ref<engine::ScrollView> view_ = engine::ScrollView::create({640, 300}, list_.get());
};

}  // namespace

TEST_F(TileGridTest, FitsTheScrollViewToItsTiles) {
  // A row holds five tiles, so six make two rows of 110 and a content height of 220, less than the
  // view's 300.
  list_->Fill({"ember", "dewdrop", "ember", "ember", "ember", "ember"});
  EXPECT_EQ(view_->GetScrollContentSize().height, 220);
  EXPECT_EQ(view_->GetContentOffset(), view_->GetMinimumOffset());
  // The first tile hangs at the view's top, the sixth begins the second row.
  const float top = 200 + 300;
  EXPECT_EQ(list_->GetTile(0)->ToWindow({0, 0}), (engine::Vec2{40, top - 110}));
  EXPECT_EQ(list_->GetTile(1)->ToWindow({0, 0}), (engine::Vec2{152, top - 110}));
  EXPECT_EQ(list_->GetTile(5)->ToWindow({0, 0}), (engine::Vec2{40, top - 220}));
  list_->Fill({});
  EXPECT_EQ(view_->GetScrollContentSize().height, 0);
}

TEST_F(TileGridTest, TellsTapsFromHolds) {
  constexpr int kLong = 60;
  list_->Fill({"ember", "dewdrop"});
  Press(0, engine::kTouchDown);
  Press(0, engine::kTouchUpInside);
  Step(kLong);
  EXPECT_THAT(list_->TakeHeard(), ElementsAre("tap ember"));
  // The release after a full hold must not add a tap to it.
  Press(1, engine::kTouchDown);
  Step(kLong);
  Press(1, engine::kTouchUpInside);
  EXPECT_THAT(list_->TakeHeard(), ElementsAre("hold dewdrop"));
  Press(1, engine::kTouchDown);
  Step(kLong);
  Press(1, engine::kTouchCancel);
  EXPECT_THAT(list_->TakeHeard(), ElementsAre("hold dewdrop"));
  // A release with no press before it still counts as a tap, so the cancelled hold must leave
  // nothing behind that would swallow it.
  Press(1, engine::kTouchUpInside);  // the tutorial's finger comes from nowhere
  EXPECT_THAT(list_->TakeHeard(), ElementsAre("tap dewdrop"));
  Press(1, engine::kTouchDown);
  Press(1, engine::kTouchDragOutside);
  Step(kLong);
  EXPECT_THAT(list_->TakeHeard(), ElementsAre());

  // Filled anew under the finger, the tile may show another card.
  Press(0, engine::kTouchDown);
  list_->Fill({"dewdrop", "ember"});
  Step(kLong);
  EXPECT_THAT(list_->TakeHeard(), ElementsAre());
}

TEST_F(WidgetStage, MiddleCardHasManyFaces) {
  auto tile = Open<MiddleCardButtonUi>("1_5/middle_card_btn.ccbi");
  EXPECT_EQ(tile->GetCardGrade(), -1);
  const auto button = [&] { return FindNode(tile.get(), "self_btn_conn"); };
  const engine::Size size = button()->GetContentSize();

  tile->SetCardCountVisible(true, 3);
  tile->SetCardData("ember", kMaxCardGrade, true);
  // The picture's number is not the grade: grade 6 shows picture 3.
  EXPECT_EQ(GetPicture(tile.get(), "card_image_conn"), "ember_3.png");
  EXPECT_EQ(GetPicture(tile.get(), "frame_image_conn"), "small_grade_6.png");
  EXPECT_TRUE(IsShown(tile.get(), "sprite_grade_6"));
  EXPECT_FALSE(IsShown(tile.get(), "grade_1_image_conn"));
  EXPECT_FALSE(IsShown(tile.get(), "label_card_count"));

  tile->SetExceptMode();
  EXPECT_TRUE(tile->IsExceptMode());
  EXPECT_FALSE(IsShown(tile.get(), "frame_image_conn"));
  // Only the frame goes; the button keeps its size, and with it the area that takes touches.
  EXPECT_EQ(button()->GetContentSize(), size);
  tile->SetEmptyMode(false);
  tile->SetCardData("ember", 2, false);
  EXPECT_FALSE(tile->IsExceptMode());
  EXPECT_FALSE(IsShown(tile.get(), "grade_1_image_conn"));
  tile->SetEmptyMode(true);
  EXPECT_FALSE(IsShown(tile.get(), "card_image_conn"));
  EXPECT_EQ(GetPicture(tile.get(), "frame_image_conn"), "card_small_empty.png");

  // Darkened, it keeps the marks that tell why one looks at it.
  const auto color = [&](const char* name) { return FindNode(tile.get(), name)->GetColor(); };
  // The count's colour is noted before darkening because it need not be white: going back to
  // normal must restore this colour, while the card's picture returns to white.
  const engine::Color count = color("label_card_count"), white{255, 255, 255}, dark{100, 100, 100};
  tile->SetColor(ColorType::kDark);
  EXPECT_EQ(color("card_image_conn"), dark);
  EXPECT_EQ(color("label_card_count"), dark);
  EXPECT_EQ(FindNode(tile.get(), "new_mark_node")->GetChildren()[0]->GetColor(), white);
  tile->SetColor(ColorType::kNormal);
  EXPECT_EQ(color("card_image_conn"), white);
  EXPECT_EQ(color("label_card_count"), count);
}

TEST_F(WidgetStage, AHeldCardOpensWhenThePlayerHasIt) {
  CommandDiary diary({UiCommandType::kOpenOwnCardInfo});
  // Row 1 is Ember: grade 3 is the highest.
  Sync("[{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,900,1,0,2,0,0,0,0,0,0,0,0]}}}]");
  OpenOwnCardInfo("dewdrop");
  EXPECT_TRUE(diary.commands.empty());
  for (const CardGrade grade : {0, 1}) {
    OpenOwnCardInfo("ember", grade);
    const DataStream& values = diary.commands.back().Payload();
    // Values come out in the order they were put in, each asked for by its own type, so reading
    // has to begin at the first.
    values.Rewind();
    EXPECT_EQ(values.Take<CardInfoViewType>(), CardInfoViewType::kOwnCard);
    EXPECT_EQ(values.Take<std::string>(), "ember");
    // Grade 0 names no grade and yields the highest, 3; grade 1 is passed on as it is.
    EXPECT_EQ(values.Take<int>(), grade > 0 ? grade : 3);
    EXPECT_EQ(values.Take<int>(), 900);
  }
}
