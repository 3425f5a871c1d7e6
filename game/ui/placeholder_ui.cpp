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
    {UiId::kEventListImageNoticeBoxUi, UiCommandType::kShowImageNoticeList, true},
    {UiId::kEventShopUi, UiCommandType::kShowEventShop, true},
    {UiId::kBossBattlePageUi, UiCommandType::kBossBattleListReceived, false},
    {UiId::kLetterPageUi, UiCommandType::kOpenMailbox, false},
    {UiId::kBlackMarketUi, UiCommandType::kOpenBlackMarket, false},
    {UiId::kShopBuyPageUi, UiCommandType::kOpenGoldShop, false},
    {UiId::kShopBuyPageUi, UiCommandType::kOpenSpiritStoneShop, false},
};

// The home page offers the shop among its messages and waits for an answer.
bool IsOffer(const UiCommand& command) {
  if (command.Type() != UiCommandType::kShowEventShop) return false;
  command.Payload().Take<EventShopMenu>();
  return command.Payload().Take<bool>();
}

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
      Hear(opening.command, this, &PlaceholderUi::OnOpened);
      Hear(UiCommandType::kHideReadyRoom, this, &PlaceholderUi::Hide);
    } else {
      Hear(opening.command, this, &PlaceholderUi::OnPageWanted);
    }
  }
}

void PlaceholderUi::OnOpened(const UiCommand& command) {
  if (IsOffer(command)) {
    PostUiCommand(UiCommandType::kShowNextHomeMessage);
  } else {
    Show();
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
