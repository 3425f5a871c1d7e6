/*
 * Plays the opening of a box and holds back its confirm button until the first sequence has ended.
 * A derived box must bind confirm_, which Show and Hide use.
 */
#include "game/ui/boxes/box_opening.h"

#include "engine/layout/timeline_manager.h"
#include "game/ui/widget_parts.h"

void MessageBoxUi::OpeningBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  for (const char* sequence : {kOpeningSequence, kOpenSequence, kCloseSequence}) layout.Sequence(sequence);
}

void MessageBoxUi::OpeningBox::Show() {
  BaseMessageBox::Show();
  confirm_->SetTouchEnabled(true);
  engine::TimelineManager* timeline = screen_.GetTimeline();
  isOpening_ = timeline && timeline->HasSequence(kOpeningSequence);
  // Without a timeline or the sequence nothing would report an end, so the button appears at once.
  confirm_->SetVisible(!isOpening_);
  if (isOpening_) timeline->RunSequence(kOpeningSequence);
  PlayLobbySound(LobbySoundType::kOpenSuspiciousSupplies);
}

void MessageBoxUi::OpeningBox::Hide() {
  BaseMessageBox::Hide();
  confirm_->SetTouchEnabled(false);
  isOpening_ = false;
}

void MessageBoxUi::OpeningBox::CompletedAnimation(const std::string& sequence) {
  // Ends of other sequences, or one that comes after Hide, are ignored.
  if (!isOpening_ || sequence != kOpeningSequence) return;
  isOpening_ = false;
  confirm_->SetVisible(true);
  screen_.GetTimeline()->RunSequence(kOpenSequence);
}
