#pragma once

#include <deque>
#include <vector>

#include "game/data/data_records.h"

// Shows what came out of the mailbox's gifts: every new card, one after the other, and what was in a surprise
// or in all gifts, opened at once. The lobby's bars rest while a card is shown.
class GiftPresentation {
 public:
  void Expect(AssetType gift) { gift_ = gift; }  // this one is being opened
  void ExpectAll() { gift_ = AssetType::kNone; }
  void OnGiftsCollected();
  void OnAllGiftsCollected();
  void ShowNext();
  // The mailbox is back in sight: the card in between was looked at on its own page.
  void Resume() {
    if (isShowing_) ShowNext();
  }

 private:
  struct Box {
    const char *title, *text;  // captions
    std::vector<Asset> gains;
  };

  void TellGains();

  AssetType gift_ = AssetType::kNone;
  std::deque<NewCardData> cards_;
  bool isShowing_ = false;  // a card
  std::deque<Box> boxes_;   // what is to be said when the cards were shown
};
