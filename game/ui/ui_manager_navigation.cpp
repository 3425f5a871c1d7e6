// One page is active at a time. A switch asks it to leave, shows the next one and remembers the way back.
#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/base/log.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager_state.h"

namespace {

// The length is deduced, so a named array and a list in braces both fit.
template <size_t n>
bool IsOneOf(UiId id, const UiId (&ids)[n]) {
  return std::find(std::begin(ids), std::end(ids), id) != std::end(ids);
}

}  // namespace

// Only notes the wish and asks the active page to leave; CompleteSwitch does the switch once
// NotifyUiHideWorkEnd is called. With A active, a wish for B and then for C before A has gone
// leaves C in `pending`, and B is not shown.
void UiManager::SetActiveUi(UiId id) {
  State& state = *state_;
  // A page that is arriving or already active needs no switch. An active page that was hidden for
  // want of a way back may be asked for again.
  if (id == state.arriving || (id == state.active && !state.activeIsHidden)) return;
  if (!GetUiInfoInCurScene(id)) {
    engine::LogProblem("The running scene does not list the screen %d", static_cast<int>(id));
    return;
  }
  // Noted at the time of the wish, before the home page is asked to leave.
  if (state.active == UiId::kHomePageMainUi) state.leftReadyRoom = IsUiVisible(UiId::kGameReadyRoomUi);
  // While a move is being completed the wish goes to `next`, so the running one is not
  // overwritten.
  State::Move& move = state.isCompleting ? state.next : state.pending;
  move = {State::Move::kSwitch, id};
  if (!state.isCompleting) AskActiveUiToLeave();
}

void UiManager::BackToBeforeUi() {
  State& state = *state_;
  State::Move& move = state.isCompleting ? state.next : state.pending;
  // No target yet: CompleteBack takes it from the stack when the page has left.
  move = {State::Move::kBack};
  if (!state.isCompleting) AskActiveUiToLeave();
}

void UiManager::AskActiveUiToLeave() {
  State& state = *state_;
  if (state.isAskingToLeave) return;  // it is leaving already; the last wish counts
  UiInfo* row = GetUiInfoInCurScene(state.active);
  const Ref<BaseUi> screen = row ? row->screen : nullptr;
  if (!screen) {
    // With no screen there is nothing to wait for, so the move is completed at once.
    NotifyUiHideWorkEnd(true);
    return;
  }
  // Compared after TryHide to see whether the page was shown again meanwhile: 3 before and 4 after
  // means that it is in use and must not be deleted, though it did leave.
  const int timesShown = row->timesShown;
  state.isAskingToLeave = true;
  const bool left = screen->TryHide();
  state.isAskingToLeave = false;
  // The switch may be complete by now, and may even have led back here.
  const bool isBack = row->screen != screen || row->timesShown != timesShown;
  if (left && !row->staticLoad && !isBack) DeleteUiInCurScene(row->id);
}

// Completes the pending move, or drops it when `proceed` is false. In both cases the layer is
// hidden and the change is posted. Calls that arrive during the completion are ignored.
void UiManager::NotifyUiHideWorkEnd(bool proceed) {
  State& state = *state_;
  if (state.isCompleting) return;
  state.isAskingToLeave = false;
  state.isCompleting = true;
  const State::Move move = state.pending;
  if (proceed && move.kind == State::Move::kSwitch) CompleteSwitch(move.target);
  if (proceed && move.kind == State::Move::kBack) CompleteBack();
  HideLayerUi();
  PostUiCommand(UiCommandType::kActiveScreenChanged, state.active, state.previous);
  // Cleared only after the page was shown and the command posted, so that IsComingBack can answer
  // during both.
  state.pending = {};
  state.arriving = UiId::kNone;
  state.isCompleting = false;

  // Runs after isCompleting is cleared, or the wish would land in `next` again. It is taken out
  // first, so the new move may leave a wish of its own.
  const State::Move next = std::exchange(state.next, {});
  if (next.kind == State::Move::kSwitch) SetActiveUi(next.target);
  if (next.kind == State::Move::kBack) BackToBeforeUi();
}

bool UiManager::IsSwitchPending() const {
  return state_->pending.kind != State::Move::kNone;
}

// True just while a step back is being completed, so a page can tell in its Show whether it is
// returned to.
bool UiManager::IsComingBack() const {
  return state_->isCompleting && state_->pending.kind == State::Move::kBack;
}

bool UiManager::ShowUiInCurScene(UiId id) {
  const Ref<BaseUi> screen = CreateUiInCurScene(id);
  if (!screen) return false;
  // Counted before Show, for the comparison in AskActiveUiToLeave.
  ++GetUiInfoInCurScene(id)->timesShown;
  screen->Show();
  return true;
}

void UiManager::CompleteSwitch(UiId target) {
  State& state = *state_;
  // Makes SetActiveUi ignore a wish for this same page while it is being shown.
  state.arriving = target;
  if (!ShowUiInCurScene(target)) {
    // The old page has left already, so it is shown again. The stack and the active page stay
    // unchanged.
    if (state.active != UiId::kNone) ShowUiInCurScene(state.active);
    return;
  }
  SendAfterCreate(target);
  state.activeIsHidden = false;
  // A hidden active page was shown again. Put on the stack, it would lead back to itself.
  if (target == state.active) return;
  // From A to B: A goes on the stack, `previous` becomes A and `active` B. Without an active page
  // nothing is put there.
  if (state.active != UiId::kNone) state.backStack.push_back(state.active);
  state.previous = std::exchange(state.active, target);
}

void UiManager::CompleteBack() {
  State& state = *state_;
  const UiId target = PopBackStack();
  if (target == UiId::kNone) {
    if (const Ref<BaseUi> screen = GetUi(state.active)) screen->Hide();
    // The page stays the active one, and this flag lets SetActiveUi show it again.
    state.activeIsHidden = true;
    return;
  }
  state.arriving = target;
  if (!ShowUiInCurScene(target)) {
    ShowUiInCurScene(state.active);
    return;
  }
  SendAfterBack(target, state.active);
  state.activeIsHidden = false;
  // The page that was left does not go on the stack: back from B with only A there ends with an
  // empty stack, A active and B previous.
  state.previous = std::exchange(state.active, target);
}

// The nearest page behind the active one; none when there is no way back. Scenes share the stack, so some of
// its pages may not exist here, and reward selections are never returned to.
UiId UiManager::PopBackStack() {
  std::vector<UiId>& stack = state_->backStack;
  while (!stack.empty()) {
    const UiId id = stack.back();
    // Pages that are passed over are gone for good: with A below a reward selection, both are
    // taken off and A is returned.
    stack.pop_back();
    if (IsOneOf(id, {UiId::kRewardSelectionCardUi, UiId::kRewardSelectionMagicStoneUi})) continue;
    if (GetUiInfoInCurScene(id)) return id;
  }
  return UiId::kNone;
}

UiId UiManager::GetActiveUiId() const {
  return state_->active;
}

UiId UiManager::GetPrevActivationUiId() const {
  return state_->previous;
}

// Leaves the back stack alone, as it outlives the scene.
void UiManager::ClearActiveUi() {
  state_->active = state_->previous = UiId::kNone;
  state_->activeIsHidden = state_->leftReadyRoom = false;
}

void UiManager::ShowLayerUi(UiId id) {
  HideLayerUi();
  const Ref<BaseUi> screen = GetUi(id);
  state_->layer = screen;
  if (screen) screen->Show();
}

void UiManager::HideLayerUi() {
  // Emptied before Hide, so a nested call finds no layer. The reference is weak: a screen that is
  // gone gives null.
  const Ref<BaseUi> screen = std::exchange(state_->layer, {}).Lock();
  if (screen) screen->Hide();
}

void UiManager::SetTopMostMessageBoxUi(bool topMost) {
  constexpr int kAboveEverything = 100000;
  const UiInfo* row = GetUiInfoInCurScene(UiId::kMessageBoxUi);
  if (row && row->screen) row->screen->SetZOrder(topMost ? kAboveEverything : row->zOrder);
}

// Boxes and popups lie above all pages, and are left by their own buttons.
bool UiManager::IsPopupOpen() const {
  constexpr int kPopupDepth = 5000;
  return FindRow([this](const UiInfo& row) {
    // Reads the present depth, not the row's, so a raised message box counts as well. A depth of
    // 5000 is a popup, 4999 is not.
    if (!row.screen || row.screen->GetZOrder() < kPopupDepth || !row.screen->IsVisible()) return false;
    if (row.id == UiId::kLetterPageReadMailUi) return false;  // the key closes it
    // The event shop waits behind the page when the player has gone on to another one.
    return row.id != UiId::kEventShopUi || state_->active == UiId::kHomePageMainUi;
  });
}

// The checks go from what lies on top down to the page, and the first that applies uses up the
// key.
void UiManager::HandleBackButtonClickEvent() {
  if (IsPopupOpen()) return;

  // A summon goes on until all of it was seen. The information of a card may lie above it.
  constexpr UiId kPresentations[] = {UiId::kGetNewCardDecoUi,
                                     UiId::kGetNewCardBeforeDecoUi,
                                     UiId::kGetNewItemDecoUi,
                                     UiId::kGetNewItemBeforeDecoUi,
                                     UiId::kGetNewMagicStoneDecoUi,
                                     UiId::kGetNewConsecutiveSummonDecoUi,
                                     UiId::kGachaDecoUi};
  const bool isPresenting = std::any_of(std::begin(kPresentations), std::end(kPresentations),
                                        [this](UiId id) { return IsUiVisible(id); });
  // With the card information open the key goes on to the table below, which closes that first.
  if (isPresenting && !IsUiVisible(UiId::kCardInfoPageUi)) return;

  // These lie above a page and have a close button; the key presses it.
  constexpr std::pair<UiId, const char*> kClosedByButton[] = {
      {UiId::kCardInfoPageUi, "ExitBtnSelector"},
      {UiId::kGameReadyRoomUi, nullptr},
      {UiId::kLetterPageReadMailUi, "CloseMailReadWindowBtnSelector"},
      {UiId::kMagicStoneDetailInfoUi, "ExitBtnSelector"}};
  // Order matters: just the first visible entry is handled, and the key is used up even when no
  // handler is found.
  for (const auto& [id, selector] : kClosedByButton) {
    if (!IsUiVisible(id)) continue;
    const Ref<BaseUi> screen = GetUi(id);
    if (!selector) {
      screen->Hide();
    } else if (const auto press = screen->ResolveControlHandler(screen.get(), selector)) {
      press(nullptr, engine::kControlEventNone);
    }
    return;
  }

  if (const Ref<BaseUi> page = GetUi(state_->active); page && page->TryCloseBox()) return;

  constexpr UiId kLeadingHome[] = {UiId::kSpiritMainUi, UiId::kSummonMainUi, UiId::kItemPageUi,
                                   UiId::kFriendPageMainUi, UiId::kSystemOptionPageUi};
  constexpr UiId kNoWayBack[] = {UiId::kBattleResultPageUi, UiId::kInfiniteFlightBattleResultPageUi};
  if (IsOneOf(state_->active, kLeadingHome)) {
    // Older pages are forgotten; CompleteSwitch then puts the page that is left here on the empty
    // stack.
    state_->backStack.clear();
    SetActiveUi(UiId::kHomePageMainUi);
  } else if (state_->active == UiId::kHomePageMainUi) {
    ShowTwoButtonMessageBox("exit_game_title", "exit_game_content", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kNo, UiCommandType::kExitGame, MessageBoxBtnType::kYes);
  } else if (!IsOneOf(state_->active, kNoWayBack)) {
    BackToBeforeUi();
  }
}
