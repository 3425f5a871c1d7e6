// What the screens' ground costs: scrolling long lists, and commands to many receivers.
#include <memory>
#include <string>
#include <vector>

#include "bench/allocations.h"
#include "bench/bench.h"
#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/app/game_scene.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/support/temporary_folder.h"

namespace {

// Rows as the lobby has them: a plate, a picture, texts and buttons.
constexpr const char* kRow = R"(<Node size="588 136">
  <NineSlice size="588 136" position="294 68"/><Sprite position="70 68"/>
  <TextLabel text="Captain Kai" font-size="26" position="250 96"/><TextLabel text="Rank 12" font-size="20" position="250 60"/>
  <TextLabel text="1,234,567" font-size="24" position="250 28"/>
  <ZoomControlButtonUi size="120 80" position="500 68" string.action_name="default"/>
  <ZoomControlButtonUi size="80 80" position="400 68" string.action_name="default"/></Node>)";

// A list whose rows all come from row.ccbi. It is both the layer on show and the object that loads
// its rows, so Fill passes itself, and AddButton ignores the index because the rows are all alike.
class RowList : public engine::Layer, public AutoLoadingLayer {
 public:
  RowList() {
    // Must agree with what lies outside this class: main writes kRow under this name, and 588 x
    // 136 is the size of kRow's root node.
    itemKey_ = CCBPool::Key("row.ccbi", {588, 136});
    SetSpacing({6, 3});
  }
  void Fill(int count) {
    ClearList();
    UpdateList(this, count);
    ResetPosition();
  }
  void AddButton(int, float& y) override { AddRow(y); }
};

// The seconds for scrolling back and forth through `rows` rows, a hundred frames in all.
double MeasureScrolling(engine::Node& scene, int rows) {
  const auto list = MakeRef<RowList>();
  const auto view = engine::ScrollView::create({600, 600}, list.get());
  scene.AppendChild(view.get());
  const auto bar = ScrollBarUi::CreateScrollBar(&scene, view.get(), 35);
  list->SetScrollBar(bar.get(), view.get());
  list->Fill(rows);
  // Filling the list stays outside the measured time. Fifty steps of 40 come to 2,000 one way and
  // as much back, while 20 rows of 136 less the window of 600 leave 2,120, so even the short list
  // is long enough for the whole way.
  const double seconds = bench::Measure([&] {
    for (int frame = 0; frame < 100; ++frame) {
      view->SetMoveDistanceContainer({0, frame < 50 ? 40.f : -40.f});
      engine::Director::Get().Frame(1 / 60.f);
    }
  });
  // The scene outlives this call, so without this the next list would share the scene with this
  // one.
  view->DetachFromParent();
  bar->DetachFromParent();
  return seconds;
}

struct Receiver : UiCommandHandler {
  explicit Receiver(UiCommandType type) { RegisterHandleCommandType(type); }
  void HandleUiCommand(const UiCommand& command) override { sum += command.Payload().Take<int>(); }
  long sum = 0;
};

double MeasurePosting(UiCommandType type, int receivers) {
  std::vector<std::unique_ptr<Receiver>> all;
  for (int i = 0; i < receivers; ++i) all.push_back(std::make_unique<Receiver>(type));
  return bench::Measure([type] {
    for (int i = 0; i < 1000; ++i) PostUiCommand(type, i, 1.f);
  });
}

}  // namespace

int main() {
  const TemporaryFolder folder;
  folder.Write("row.ccbi", kRow);
  engine::SetResourceFolder(folder.GetPath());
  engine::SetWritableFolder(folder.GetPath());
  engine::SetPrivateFolder(folder.GetPath());
  CommonContext::Init();
  const auto scene = MakeRef<GameScene>(SceneType::kLobby);
  engine::Director::Get().RunScene(scene.get());
  engine::Director::Get().Frame(1 / 60.f);
  UiManager::Init();
  UiManager::Get()->SetActivateSubject(true);

  // Ratios instead of seconds, so that the limits depend little on the machine's speed. Fifty
  // times the rows may cost a fifth more.
  const double shortList = MeasureScrolling(*scene, 20), longList = MeasureScrolling(*scene, 1000);
  bench::Check("Scrolling 1,000 rows against 20", longList / shortList, 1.2);

  const double few = MeasurePosting(UiCommandType::kShowMail, 10);
  // Ten times the receivers may cost ten times as much, and a little more.
  bench::Check("A command to 100 receivers against 10", MeasurePosting(UiCommandType::kShowMail, 100) / few,
               12);
  const Receiver receiver(UiCommandType::kShowMail);
  // Read after the receiver has registered, so that its own allocations aren't counted. The
  // receivers of MeasurePosting are gone by now, which leaves this one.
  const long before = bench::allocations;
  PostUiCommand(UiCommandType::kShowMail, 1, 2, 3.f);
  bench::Check("Allocations for posting a command", bench::allocations - before, 0);

  UiManager::Uninit();
  return bench::Finish();
}
