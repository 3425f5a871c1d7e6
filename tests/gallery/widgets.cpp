/*
 * Shows the game's common widgets one after the other on a UiPage: a long list, a balloon, guides,
 * an input box and the busy sign. The entries of kWidgets talk to the screens in two ways, by
 * commands posted to all and by Tell, which creates a screen and hands it the command directly.
 * They share the running scene, and several clear away what an earlier entry left there, so their
 * order matters.
 */
#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/input/scroll_view.h"
#include "engine/layout/layout_reader.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/base_ui.h"
#include "game/ui/boxes/input_message_box_ui.h"
#include "game/ui/popup_guide_ui.h"
#include "game/ui/tool_tip_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/ui_page.h"

namespace gallery {
namespace {

using namespace engine;

// A thousand numbered rows, of which a dozen live.
class NumberedRows : public Layer, public AutoLoadingLayer {
 public:
  NumberedRows() {
    itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/Common/tool_tip.ccbi", {300, 110});
    SetSpacing({130, 12});
  }
  // Called for one row at a time; AddRow gets y by reference. The numbers run against the index:
  // index 0 reads "Row 1000 of 1000" and index 990 reads "Row 10 of 1000". A row that is no
  // ToolTipUi stays without text.
  void AddButton(int index, float& y) override {
    auto* row = dynamic_cast<ToolTipUi*>(AddRow(y));
    if (row) row->SetTextToolTip("Row " + std::to_string(1000 - index) + " of 1000");
  }
};

// Skips the command when the screen can't be created.
void Tell(UiId id, const UiCommand& command) {
  if (BaseUi* screen = UiManager::Get()->CreateUiInCurScene(id)) screen->HandleUiCommand(command);
}

template <class Value>
void Tell(UiId id, UiCommandType type, Value value) {
  // Writing leaves the payload at its end, so it is rewound for the screen to read the value from
  // the start.
  UiCommand command(type, true);
  command.Payload().Write(value);
  command.Payload().Rewind();  // as the bus does
  Tell(id, command);
}

void ShowList() {
  const float scale = engine::GetUiScale();
  const auto list = MakeRef<NumberedRows>();
  list->SetName("rows");
  const auto view = ScrollView::create(Size{560, 700} * scale, list.get());
  view->SetPosition(40 * scale, 120 * scale);
  // HideList finds the view by this name, so the two must change together.
  view->SetName("list");
  Scene* scene = Director::Get().GetRunningScene();
  scene->AppendChild(view.get(), 10);
  list->SetScrollBar(ScrollBarUi::CreateScrollBar(scene, view.get(), 35).get(), view.get());
  list->UpdateList(list.get(), 1000);
  list->ResetPosition();
}

void HideList() {
  // Walks over a copy, because detaching changes the scene's own list of children. The Refs in the
  // copy also keep each child alive until the loop is done with it.
  for (const Ref<Node>& child : std::vector(Director::Get().GetRunningScene()->GetChildren())) {
    if (child->GetName() == "list") child->DetachFromParent();
  }
}

// Each entry relies on its place: "balloon" removes the list, "guide to the cost" hides the
// balloon, "input" deletes the guide, and "busy" deletes the input box. An entry put in between
// has to pass this clearing on.
const UiPage::Shows kWidgets = {
    {"a list of 1,000 rows", ShowList},
    {"balloon",
     [] {
       HideList();
       const Size window = engine::GetWindowSize();
       UiCommand command(UiCommandType::kShowTextBalloon, true);
       // The payload carries no names, so the values must be written in the order in which the
       // screen reads them: two numbers for the place, then the text.
       command.Payload().Write(window.width / 10);
       command.Payload().Write(window.height / 2);
       command.Payload().Write("A new mission has come in!\nTap here to read it.");
       UiManager::Get()->CreateUiInCurScene(UiId::kTextBalloonUi);
       PostUiCommand(UiCommandType::kShowTextBalloonScreen);
       PostUiCommand(command);
     }},
    {"guide to the cost",
     [] {
       PostUiCommand(UiCommandType::kHideTextBalloon);
       Tell(UiId::kPopupGuideUi, UiCommandType::kShowGuidePopup, PopupGuideType::kCost);
     }},
    {"guide to awakening",
     [] { Tell(UiId::kPopupGuideUi, UiCommandType::kShowGuidePopup, PopupGuideType::kAwakening); }},
    {"input",
     [] {
       UiManager::Get()->DeleteUiInCurScene(UiId::kPopupGuideUi);
       UiManager::Get()->CreateUiInCurScene(UiId::kInputMessageBoxUi);
       PostUiCommand(UiCommandType::kShowInputMessageBox, InputMessageBoxType::kNickname);
     }},
    {"busy",
     [] {
       UiManager::Get()->DeleteUiInCurScene(UiId::kInputMessageBoxUi);
       UiManager::Get()->CreateUiInCurScene(UiId::kLoadingDecoUi);
       PostUiCommand(UiCommandType::kShowLoadingDeco);
     }},
    {"not busy", [] { PostUiCommand(UiCommandType::kHideLoadingDeco); }},
};

}  // namespace

void BuildWidgets(Scene* scene) {
  // Handed over instead of called here, because UiPage starts the UiManager only when it enters
  // the scene.
  const auto prepare = [] { UiManager::Get()->CreateUiInCurScene(UiId::kBackgroundUi); };
  scene->AppendChild(MakeRef<UiPage>(prepare, kWidgets).get());
}

}  // namespace gallery
