/*
 * Fills a list with numbered rows inside a scroll view and checks which rows exist, where they
 * stand and what the scroll bar reports while the content moves. NumberList tags its rows with
 * their index, so a test can read back which ones are there; Lists puts it with a bar on the lobby
 * scene. Tests set an offset and then call Step, since the effects are looked at after a frame.
 * The last two tests leave the list alone and look at culling and at the pool of layouts.
 */
#include "engine/input/scroll_view.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/culling_layer.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;

namespace {

// A list of numbered rows.
class NumberList : public engine::Layer, public AutoLoadingLayer {
 public:
  NumberList() {
    itemKey_ = CCBPool::Key("row.ccbi", {588, 136});
    SetSpacing({6, 3});
  }
  // Clears before it updates, so a second call starts from nothing, and resets the position last,
  // so the highest number is at the top of the view again.
  void Fill(int count) {
    ClearList();
    UpdateList(this, count);
    ResetPosition();
  }
  void AddButton(int index, float& y) override {
    if (engine::Node* row = AddRow(y)) row->SetTag(index);
  }
  // From top to bottom.
  std::vector<int> GetNumbers() const {
    std::vector<int> numbers;
    for (const Ref<engine::Node>& row : items_) numbers.push_back(row->GetTag());
    return numbers;
  }
  const std::vector<Ref<engine::Node>>& GetRows() const { return items_; }
  // Rows are 136 high with 3 between them, so neighbours stand 139 apart, the upper one first. No
  // row or a single row counts as even.
  bool HasEvenRows() const {
    for (size_t i = 1; i < items_.size(); ++i) {
      if (std::abs(items_[i - 1]->GetPositionY() - items_[i]->GetPositionY() - 139) > 0.01f) return false;
    }
    return true;
  }
};

class Lists : public LobbyStage {
 protected:
  Lists() {
    Write("row.ccbi", "<Node size='588 136'/>");
    list_ = MakeRef<NumberList>();
    view_ = engine::ScrollView::create({600, 600}, list_.get());
    scene_->AppendChild(view_.get());
    bar_ = ScrollBarUi::CreateScrollBar(scene_.get(), view_.get(), 35);
    list_->SetScrollBar(bar_.get(), view_.get());
  }
  // Until the end; true when rows filled the view all the time, and kept their place when others came or
  // went.
  bool ScrollToEnd(float step) {
    // The count is a stop for a list that does not come to rest. Sixty rows of 139 are 8340 high,
    // so steps of 20 need about 417 turns.
    for (int i = 0; i < 1000; ++i) {
      const float before = view_->GetContentOffset().y;
      view_->SetMoveDistanceContainer({0, step});
      const bool isAtEnd = view_->GetContentOffset().y == before;
      // Taken after the move but before the frame, so a difference afterwards comes from rows
      // being loaded or dropped and not from the scrolling itself.
      const std::map<int, float> seen = GetPlaces();
      Step();
      if (isAtEnd) return true;
      for (const auto& [number, y] : GetPlaces()) {
        if (seen.contains(number) && std::abs(seen.at(number) - y) > 0.01f) return false;
      }
      // The content has to reach from the lower edge of the view, at an offset of 0 or less, to
      // the upper one, or a gap would be seen.
      const float top = view_->GetContentOffset().y + view_->GetScrollContentSize().height;
      if (top < view_->GetViewSize().height || view_->GetContentOffset().y > 0.01f || !list_->HasEvenRows())
        return false;
    }
    return false;
  }
  // Where each row stands in the view.
  std::map<int, float> GetPlaces() const {
    std::map<int, float> places;
    for (const auto& row : list_->GetRows()) {
      places[row->GetTag()] = row->GetPositionY() + view_->GetContentOffset().y;
    }
    return places;
  }

  Ref<NumberList> list_;
  Ref<engine::ScrollView> view_;
  Ref<ScrollBarUi> bar_;
};

}  // namespace

TEST_F(Lists, OnlyTheRowsNearTheViewLive) {
  list_->Fill(8);
  EXPECT_THAT(list_->GetNumbers(), ElementsAre(7, 6, 5, 4, 3, 2, 1, 0));

  list_->Fill(100);
  Step();
  EXPECT_THAT(list_->GetNumbers(), ElementsAre(99, 98, 97, 96, 95, 94, 93, 92, 91, 90, 89));
  EXPECT_TRUE(ScrollToEnd(100));
  EXPECT_EQ(list_->GetNumbers().back(), 0);
  EXPECT_LE(list_->GetNumbers().size(), 11u);
  EXPECT_TRUE(ScrollToEnd(-100));
  EXPECT_EQ(list_->GetNumbers().front(), 99);
  EXPECT_LE(list_->GetNumbers().size(), 11u);

  list_->Fill(0);
  Step(2);
  EXPECT_EQ(view_->GetScrollContentSize().height, 0);
  view_->SetContentOffset({0, -1000});
  Step(2);
}

// However many rows fit into the view, what is seen moves with the finger alone.
TEST_F(Lists, NothingJumpsWhenRowsCome) {
  for (float height : {136.f, 500.f, 680.f, 816.f, 1000.f}) {
    SCOPED_TRACE(height);
    view_->SetViewSize({600, height});
    list_->Fill(60);
    Step();
    for (float step : {20.f, -20.f}) EXPECT_TRUE(ScrollToEnd(step)) << step;
  }
}

// The content moves when rows come; that is no scrolling back.
TEST_F(Lists, RowsThatCameStay) {
  list_->Fill(100);
  Step();
  view_->SetContentOffset({0, -20});
  Step();
  const std::vector<int> numbers = list_->GetNumbers();
  // Scrolling by 20 brought five rows, 88 to 84; the frames that follow must bring no more.
  EXPECT_EQ(numbers.back(), 84);
  Step(3);
  EXPECT_EQ(list_->GetNumbers(), numbers);
}

TEST_F(Lists, TriggersFireOnceAndMayRegisterThemselvesAgain) {
  view_->SetScrollContentSize({600, 1600});  // offsets from -1000, the top, to 0
  view_->SetContentOffset({0, -1000});
  int down = 0, passed = 0;
  // Counts and registers itself again. It is captured by reference, so it must outlive its
  // registrations; the first call below already makes down 1.
  std::function<void()> again = [&] {
    ++down;
    bar_->PercentTriggerEvent(ScrollDirectionType::kDown, 0.1f, again);
  };
  again();
  bar_->PercentTriggerEvent(ScrollDirectionType::kUp, 0.9f, [&] { bar_->ClearEvent(); });
  bar_->AddPercentTriggerEvent(0.5f, [&] { ++passed; });
  const auto scrollTo = [&](float offset) {
    view_->SetContentOffset({0, offset});
    Step();
  };
  scrollTo(-950);
  EXPECT_EQ(down, 1);
  // Measured from the bottom, -400 is 0.4 of the range of 1000: past 0.5, but not yet down to 0.1.
  // The two calls at -50, which is 0.05, fire the downward trigger once each, so down goes from 1
  // to 3.
  scrollTo(-400);
  EXPECT_EQ(passed, 1);
  scrollTo(-50);
  scrollTo(-50);  // at rest counts as down
  EXPECT_EQ(down, 3);
  scrollTo(-990);  // clears all
  scrollTo(-50);
  EXPECT_EQ(down, 3);
  EXPECT_EQ(passed, 1);
}

TEST_F(Lists, OnlyRowsInTheWindowAreDrawn) {
  struct Row : UiCullingLayer {
    void DoProcessOnDrawing() override { ++drawn; }
    int drawn = 0;
  };
  const auto row = MakeRef<Row>();
  row->SetContentSize({100, 100});
  scene_->AppendChild(row.get());
  // The window is 640 by 1138 and the row 100 by 100. Touching the edge still counts: x at 640 or
  // -100 is drawn, 641 is not.
  const struct {
    float x, y;
    bool isDrawn;
  } cases[] = {{0, 0, true},      {640, 0, true},   {641, 0, false},
               {-100, 500, true}, {0, -101, false}, {0, 1139, false}};
  for (const auto& each : cases) {
    row->SetPosition(each.x, each.y);
    row->drawn = 0;
    Step();
    EXPECT_EQ(row->drawn, each.isDrawn ? 1 : 0) << each.x << " " << each.y;
  }
}

TEST_F(Lists, ThePoolHandsOutInOrderAndKeepsWhatIsMarked) {
  Write("kept.ccbi", "<Node/>");
  const CCBPool::Key key("row.ccbi", {588, 136}), timed("row.ccbi", {588, 136}, true);
  CCBPool::Key kept("kept.ccbi");
  kept.keep = true;
  CCBPool& pool = *CCBPool::Get();
  pool.ClearAllFreeCCB(true);

  // Both stay referenced to the end of the test, so a new node cannot get their address and
  // comparing pointers tells nodes apart.
  const Ref<engine::Node> a = pool.AcquireCCB(key), b = pool.AcquireCCB(key);
  EXPECT_NE(a, b.get());
  CCBPool::ReleaseCCB(key, a.get());
  CCBPool::ReleaseCCB(key, b.get());
  // A key with a timeline does not take the free nodes of the plain key: a and b are still there
  // afterwards, and the one released first comes first.
  EXPECT_NE(pool.AcquireCCBWithAniMgr(timed).timeline, nullptr);
  EXPECT_EQ(pool.AcquireCCB(key), a);
  EXPECT_EQ(pool.AcquireCCB(key), b);
  EXPECT_EQ(pool.AcquireCCB(CCBPool::Key("missing.ccbi")), nullptr);

  const Ref<engine::Node> k = pool.AcquireCCB(kept);
  CCBPool::ReleaseCCB(kept, k.get());
  CCBPool::ReleaseCCB(key, a.get());
  pool.ClearAllFreeCCB(false);
  EXPECT_EQ(pool.AcquireCCB(kept), k);
  EXPECT_NE(pool.AcquireCCB(key), a);
}
