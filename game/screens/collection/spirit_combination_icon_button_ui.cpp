/*
 * Draws one emblem's icon with its lock and marks, and passes touches on. SetCombinationId sets
 * picture, brightness and lock from the table and the player's data, while the selected, worn and
 * new marks are left to the owner of the icon. The visibility of the lock is also the state that
 * IsLocked reports.
 */
#include "game/screens/collection/spirit_combination_icon_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/widget_parts.h"

void SpiritCombinationIconButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn", button_);
  layout.Bind("icon_image", picture_);
  layout.Bind("lock_image", lock_);
  layout.Bind("unlock_rank_label", unlockRank_);
  layout.Bind("selected_mark_image", selectedMark_);
  layout.Bind("use_mark_node", useMark_);
  layout.Bind("new_mark_node", newMark_);
  for (const char* name : {"idle", "stop"}) layout.Sequence(name);
  layout.Handle("SpiritCombinationBtnSelector", this,
                &SpiritCombinationIconButtonUi::SpiritCombinationBtnSelector);
}

void SpiritCombinationIconButtonUi::OnNodesLoaded() {
  // All marks start hidden, so an icon without an emblem shows none of them.
  SetLockMarkVisible(false, false);
  SetSelected(false);
  SetUseMarkVisible(false);
  SetNewMarkVisible(false);
}

void SpiritCombinationIconButtonUi::SetCombinationId(int no, bool animate) {
  no_ = no;
  ShowPicture(picture_, ClientDb::GetDBAttribute("card_combination", no, "icon_image_res").ToString());
  SetActive(Me().IsEanbleCardCombination(no));
  const int rank = ClientDb::GetDBAttribute("card_combination", no, "rank").ToInt();
  // An emblem of rank 10 is locked for a player of rank 9, unless it was unlocked separately; at
  // rank 10 it is open. Being locked is independent of having earned it, which SetActive shows.
  const bool isLocked = Me().GetRank() < rank && !Me().IsUnlockRankCombination(no);
  // The caption can keep an old rank when the icon is not locked, as the label is then hidden.
  if (isLocked) unlockRank_->SetCaption(Util::Int2Str(rank));
  SetLockMarkVisible(isLocked, animate);
}

void SpiritCombinationIconButtonUi::SetCombinationId(const std::string& id, bool animate) {
  SetCombinationId(ClientDb::ToNo("card_combination", id), animate);
}

void SpiritCombinationIconButtonUi::SetActive(bool active) {
  picture_->SetColor(active ? engine::Color{255, 255, 255} : engine::Color{100, 100, 100});
}

void SpiritCombinationIconButtonUi::SetLockMarkVisible(bool visible, bool animate) {
  lock_->SetVisible(visible);
  unlockRank_->SetVisible(visible);
  // The other sequence also runs when the lock is hidden, so an icon used again does not go on
  // with the animation of its last emblem.
  GetTimeline()->RunSequence(visible && animate ? "idle" : "stop");
}

void SpiritCombinationIconButtonUi::SetTouchEnabled(bool enabled) {
  Layer::SetTouchEnabled(enabled);
  button_->SetTouchEnabled(enabled);
}

// The list may fill itself anew while the callback runs.
void SpiritCombinationIconButtonUi::SpiritCombinationBtnSelector(engine::Object*, unsigned event) {
  // The copy keeps the function alive through the call, even if this icon and its callback_ go
  // away meanwhile.
  const Callback callback = callback_;
  if (callback) callback(this, event);
}
