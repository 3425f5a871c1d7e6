/*
 * Queues the cards and message boxes that follow an opened gift, and shows them one at a time.
 * OnGiftsCollected fills cards_ and, for a surprise without a card, boxes_; OnAllGiftsCollected
 * only adds boxes. ShowNext takes one entry per call, and a box waits until cards_ is empty.
 */
#include "game/screens/social/gift_presentation.h"

#include <algorithm>
#include <climits>
#include <cstdint>
#include <utility>

#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

// The same things together.
std::vector<Asset> SumUp(const std::vector<Asset>& gains) {
  std::vector<Asset> sums;
  for (const Asset& gain : gains) {
    const auto same = std::find_if(sums.begin(), sums.end(), [&gain](const Asset& sum) {
      return sum.type == gain.type && sum.idx == gain.idx && sum.grade == gain.grade;
    });
    if (same != sums.end()) {
      // Adds in 64 bits and stops at INT_MAX, so 2,000,000,000 twice gives 2,147,483,647 and not
      // an overflow.
      same->quantity = static_cast<int>(std::min<int64_t>(int64_t{same->quantity} + gain.quantity, INT_MAX));
    } else {
      sums.push_back(gain);
    }
  }
  return sums;
}

}  // namespace

void GiftPresentation::OnGiftsCollected() {
  std::vector<NewCardData> cards;
  // Reads the expected type and resets it in one step, so a later reply is not taken for a
  // surprise.
  if (std::exchange(gift_, AssetType::kNone) == AssetType::kRandomGift) {
    Me().GetAcquiredNewCard(cards, "recv_gift");  // a surprise, even when the player has the card
    if (cards.empty()) TellGains();
  } else {
    Me().AcquireNewBitChangeCardFromGift(cards);
  }
  cards_.assign(cards.begin(), cards.end());
  ShowNext();
}

void GiftPresentation::OnAllGiftsCollected() {
  TellGains();
  if (!Me().GetGiftDataList().empty()) boxes_.push_back({"gifts_with_choice_title", "gifts_with_choice", {}});
  // While a card is on show the new boxes just wait in the queue.
  if (!isShowing_) ShowNext();
}

// The cards come first, and by then nobody knows any more what the reply brought.
void GiftPresentation::TellGains() {
  std::vector<Asset> gains;
  Me().FindAsset("recv_gift", gains);
  gains = SumUp(gains);
  // If a box held 10, 23 gains would make boxes of 10, 10 and 3; without gains there is no box.
  for (size_t i = 0; i < gains.size(); i += kMostGainsInBox) {
    const auto first = gains.begin() + i, last = gains.begin() + std::min(i + kMostGainsInBox, gains.size());
    boxes_.push_back({"recv_all_gift_title", i == 0 ? "recv_all_gift" : "recv_more_gifts", {first, last}});
  }
}

void GiftPresentation::ShowNext() {
  const bool wasShowing = std::exchange(isShowing_, !cards_.empty());
  // Switches the menus only when the state changes: off at the first card, on again after the
  // last.
  if (isShowing_ != wasShowing) Util::SetTouchEnableMenus(!isShowing_);
  if (isShowing_) {
    const NewCardData card = cards_.front();
    cards_.pop_front();
    PresentCard(card.cardNo, card.grade, true, UiCommandType::kGiftCardPresented, UiCommandType::kCloseOnly);
  } else if (!boxes_.empty()) {
    const Box box = boxes_.front();
    boxes_.pop_front();
    ShowGainMessageBox(ClientDb::GetCaption(box.title), ClientDb::GetCaption(box.text), box.gains,
                       UiCommandType::kGiftCardPresented);
  }
}
