#pragma once

#include <deque>

#include "game/data/data_records.h"

// Shows what came out of the mailbox's gifts: every new card, one after the other, and when all gifts were
// opened at once the word that they are.
class GiftPresentation {
 public:
  void Expect(AssetType gift) { gift_ = gift; }  // this one is being opened
  void OnGiftsCollected();
  void OnAllGiftsCollected();
  void ShowNext();
  // The mailbox is back in sight: the card in between was looked at on its own page.
  void Resume() {
    if (isShowing_) ShowNext();
  }

 private:
  AssetType gift_ = AssetType::kNone;
  std::deque<NewCardData> cards_;
  bool isShowing_ = false;
  bool areAllOpen_ = false;  // still to be said
};
