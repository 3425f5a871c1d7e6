/*
 * Lets the player put two stones of one rank into a left and a right place and have them made into
 * one. Begin empties both places and has the list filled. A stone confirmed in its information
 * comes back as a command, goes into the selected place and updates button and list. The message
 * box sends the request, and once the result has been presented the page is left. stoneNos_ holds
 * what lies in the places, with 0 for an empty one.
 */
#include "game/screens/collection/magic_stone_synthesis_ui.h"

#include <algorithm>

#include "game/app/util_language.h"
#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

using enum UiCommandType;

void MagicStoneSynthesisUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_title_synthesis", title_);
  layout.Bind("btn_magic_stone_left_slot", slots_[kLeft]);
  layout.Bind("btn_magic_stone_right_slot", slots_[kRight]);
  layout.Bind("btn_synthesis", synthesis_);
  // The index must equal the value of the order in MagicStoneListSortTypeInSynthesis, since
  // ShowMagicStoneList compares the two.
  layout.Bind("btn_sort_by_property", sortButtons_[0]);
  layout.Bind("btn_sort_by_wish", sortButtons_[1]);
  layout.Bind("scroll_view_magic_stone_list", view_);

  using Self = MagicStoneSynthesisUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("SynthesisBtnSelector", this, &Self::SynthesisBtnSelector);
  layout.Handle("SortByPropertyBtnSelector", this, &Self::SortByPropertyBtnSelector);
  layout.Handle("SortByWishBtnSelector", this, &Self::SortByWishBtnSelector);
  layout.Handle("SynthesisFormulaBtnSelector", this, &Self::SynthesisFormulaBtnSelector);
  layout.Hear(kSetMagicStoneSynthesisRank, this, &Self::OnRankSet);
  layout.Hear(kMagicStoneSelectedForSynthesis, this, &Self::OnStoneSelected);
  layout.Hear(kMagicStoneSynthesisFinished, this, &Self::OnFinished);
  layout.Hear(kSynthesizedMagicStonePresented, this, &Self::OnPresented);
}

void MagicStoneSynthesisUi::OnNodesLoaded() {
  for (auto slot : {kLeft, kRight}) {
    slots_[slot]->SetCallbackFunc([this, slot](MagicStoneIconUi*, unsigned event) {
      // Only a finger lifted on the icon counts. Other touch events leave the selection alone.
      if (event == engine::kTouchUpInside) SelectSlot(slot);
    });
  }
  GetListIn<MagicStoneSynthesisListUi>(view_.get())->SetCallbackFunc([this](MagicStoneIconUi* icon) {
    MagicStoneBtnSelector(icon);
  });
  ScrollBarUi::AddToPage(this, view_.get());
  Hide();
}

// Whoever comes back from the shop still combines stones of the same rank.
void MagicStoneSynthesisUi::Show() {
  BaseUi::Show();
  // Also drops the stones chosen on an earlier visit, since Begin empties both places.
  Begin();
}

void MagicStoneSynthesisUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // Waits for the end of the animation, so the list stays filled while the page goes away.
  PostUiCommand(kClearMagicStoneSynthesisList);
}

// Comes when the page is shown already.
void MagicStoneSynthesisUi::OnRankSet(MagicStoneRankType rank) {
  rank_ = rank;
  Begin();
}

void MagicStoneSynthesisUi::Begin() {
  // The clamp keeps the number between 43 and 46, whatever the rank: a value of 3 gives 45, and 0
  // gives 43 like 1.
  const int picture = 42 + std::clamp(static_cast<int>(rank_), 1, 4);
  ShowPicture(title_, Util::ConvertResourcePathByLanguageOpt("Graphics/Lobby/UI/Image/kor/content_title_" +
                                                             std::to_string(picture) + ".png"));
  // The places are emptied before the list is filled, because the fill takes the chosen numbers
  // from them.
  for (auto slot : {kLeft, kRight}) ShowSlot(slot, 0);
  SelectSlot(kLeft);
  SetEnabled(synthesis_, false);
  ShowMagicStoneList(MagicStoneListSortTypeInSynthesis::kByProperty);
}

void MagicStoneSynthesisUi::ShowMagicStoneList(MagicStoneListSortTypeInSynthesis order) {
  // The chosen stones go along, so they stay disabled when only the order changes.
  PostUiCommand(kFillMagicStoneSynthesisList, rank_, order, stoneNos_[kLeft], stoneNos_[kRight]);
  for (size_t i = 0; i < sortButtons_.size(); ++i) {
    sortButtons_[i]->SetVisible(static_cast<int>(i) == static_cast<int>(order));
  }
}

// -- The two places

void MagicStoneSynthesisUi::SelectSlot(MagicStoneSlotInSynthesis slot) {
  selected_ = slot;
  for (auto each : {kLeft, kRight}) slots_[each]->SetSelectMarkVisible(each == slot);
}

// Changes one place and nothing else. Callers then set the mark with SelectSlot and bring the
// button and the list up to date.
void MagicStoneSynthesisUi::ShowSlot(MagicStoneSlotInSynthesis slot, int stoneNo) {
  stoneNos_[slot] = stoneNo;
  MagicStoneIconUi& icon = *slots_[slot];
  icon.SetEmptyIcon();
  if (const MagicStoneData* stone = Me().GetMagicStoneData(stoneNo)) {
    icon.SetMagicStoneImage(stone->idx, stone->grade);
  } else {
    icon.SetQuestionImgVisible(true);
  }
  // An empty place takes touches too, as the player taps it to say where the next stone goes.
  icon.SetTouchEnabled(true);
}

// Call this after stoneNos_ has changed, as both the button and the list are worked out from it.
void MagicStoneSynthesisUi::OnSlotsChanged() {
  SetEnabled(synthesis_, IsReady());
  PostUiCommand(kRefreshMagicStoneSynthesisList, stoneNos_[kLeft], stoneNos_[kRight]);
}

// A stone is chosen only in its information.
void MagicStoneSynthesisUi::MagicStoneBtnSelector(MagicStoneIconUi* icon) {
  if (!icon->IsExceptIcon()) {
    PostUiCommand(kShowOwnMagicStoneInfo, PopupMagicStoneInfoMode::kSelect, -1,
                  icon->GetMagicStoneServerNo());
  } else if (stoneNos_[selected_] != 0) {
    ShowSlot(selected_, 0);
    SelectSlot(selected_);
    OnSlotsChanged();
  }
}

void MagicStoneSynthesisUi::OnStoneSelected(int stoneNo) {
  // The command can arrive while the page is hidden, or name a stone that the player doesn't have.
  // Neither may change the places.
  if (!IsVisible() || !Me().GetMagicStoneData(stoneNo)) return;
  ShowSlot(selected_, stoneNo);
  // Moves on to an empty place, the left one first. From two empty places, stone 12 goes left and
  // the right is selected. Stone 15 then goes right, which stays selected, so a third stone would
  // replace 15.
  SelectSlot(stoneNos_[kLeft] == 0 ? kLeft : stoneNos_[kRight] == 0 ? kRight : selected_);
  OnSlotsChanged();
}

// -- Becoming one

void MagicStoneSynthesisUi::SynthesisBtnSelector() {
  if (!IsReady()) return;
  // Nothing is sent to the server yet. The box does that when the player agrees.
  PostUiCommand(kShowMagicStoneSynthesisMessageBox, stoneNos_[kLeft], stoneNos_[kRight], rank_);
}

void MagicStoneSynthesisUi::OnFinished() {
  if (!IsVisible()) return;
  // The box doesn't close itself after the request, so it is hidden here before either way out.
  PostUiCommand(kHideMagicStoneSynthesisMessageBox);
  std::vector<Asset> stones;
  Me().FindAsset("new_magicstone", stones);
  // Without a new stone there is nothing to present, so the page is left at once. Otherwise it
  // waits for the command that OnPresented hears.
  if (stones.empty()) return ExitBtnSelector();
  PresentMagicStone(stones.front().idx, kSynthesizedMagicStonePresented);
}

void MagicStoneSynthesisUi::OnPresented() {
  if (IsVisible()) ExitBtnSelector();
}

// -- The other buttons

void MagicStoneSynthesisUi::ExitBtnSelector() {
  // The exit button and a finished synthesis both leave this way.
  UiManager::Get()->BackToBeforeUi();
}

void MagicStoneSynthesisUi::SynthesisFormulaBtnSelector() {
  PostUiCommand(kShowSynthesisFormulaBook, SynthesisType::kMagicStone);
}
