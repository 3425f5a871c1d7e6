#pragma once

#include <deque>
#include <map>
#include <vector>

#include "game/data/data_records.h"

// Shows what came out of the mailbox's gifts: every new card, one after the other, and when all gifts were
// opened at once what was in them.
class GiftPresentation {
 public:
  void Expect(AssetType gift) { gift_ = gift; }  // this one is being opened
  void ExpectAll(const std::map<int, GiftData>& gifts);
  void OnGiftsCollected();
  void OnAllGiftsCollected();
  void ShowNext();
  // The mailbox is back in sight: the card in between was looked at on its own page.
  void Resume() {
    if (isShowing_) ShowNext();
  }

 private:
  std::vector<Asset> SumUp() const;

  AssetType gift_ = AssetType::kNone;
  std::deque<NewCardData> cards_;
  bool isShowing_ = false;
  std::map<int, GiftData> expected_;
  bool areAllOpen_ = false;  // still to be said
};
