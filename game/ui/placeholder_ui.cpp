#include "game/ui/placeholder_ui.h"

#include "game/data/client_db.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

// What opens at a command and not by a switch of pages. Popups lie above the home page and go with it.
struct Opening {
  UiId id;
  UiCommandType command;
  bool isPopup;
};

constexpr Opening kOpenings[] = {
    {UiId::kGameReadyRoomUi, UiCommandType::kShowReadyRoom, true},
    {UiId::kBlackMarketUi, UiCommandType::kOpenBlackMarket, false},
};

}  // namespace

PlaceholderUi::PlaceholderUi()
    : BaseUi(UiManager::Get() ? UiManager::Get()->GetLoadingUiId() : UiId::kNone) {}

void PlaceholderUi::Bind(LayoutBinder& layout) {
  layout.Bind("label_text", text_);
  layout.Handle("ExitBtnSelector", this, &PlaceholderUi::ExitBtnSelector);
}

void PlaceholderUi::OnNodesLoaded() {
  text_->SetCaption(ClientDb::GetCaption("page_to_come"));
}

void PlaceholderUi::Prepare() {
  Hide();
  for (const Opening& opening : kOpenings) {
    if (opening.id != GetUiId()) continue;
    if (opening.isPopup) {
      Hear(opening.command, this, &PlaceholderUi::Show);
      Hear(UiCommandType::kHideReadyRoom, this, &PlaceholderUi::Hide);
    } else {
      Hear(opening.command, this, &PlaceholderUi::OnPageWanted);
    }
  }
}

void PlaceholderUi::OnPageWanted() {
  UiManager::Get()->SetActiveUi(GetUiId());
}

void PlaceholderUi::ExitBtnSelector() {
  const bool isAfterBattle =
      GetUiId() == UiId::kBattleResultPageUi || GetUiId() == UiId::kInfiniteFlightBattleResultPageUi;
  if (isAfterBattle) {
    UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);  // no page lies behind
    return;
  }
  if (UiManager::Get()->GetActiveUiId() == GetUiId()) {
    UiManager::Get()->BackToBeforeUi();
  } else {
    Hide();
  }
}
