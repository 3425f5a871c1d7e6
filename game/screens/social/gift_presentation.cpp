#include "game/screens/social/gift_presentation.h"

#include <algorithm>
#include <climits>
#include <cstdint>
#include <utility>
#include <vector>

#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

void GiftPresentation::ExpectAll(const std::map<int, GiftData>& gifts) {
  gift_ = AssetType::kNone;
  expected_ = gifts;
}

// What was in the gifts that are no longer in the mailbox, the same things together.
std::vector<Asset> GiftPresentation::SumUp() const {
  std::vector<Asset> sums;
  for (const auto& [no, gift] : expected_) {
    if (Me().GetGiftDataList().contains(no)) continue;
    const auto same = std::find_if(sums.begin(), sums.end(), [&gift = gift](const Asset& sum) {
      return sum.type == gift.assetType && sum.idx == gift.assetIdx && sum.grade == gift.assetGrade;
    });
    if (same != sums.end()) {
      same->quantity = static_cast<int>(std::min<int64_t>(int64_t{same->quantity} + gift.quantity, INT_MAX));
    } else {
      sums.push_back({gift.assetType, gift.assetIdx, gift.assetGrade, gift.quantity});
    }
  }
  return sums;
}

void GiftPresentation::OnGiftsCollected() {
  std::vector<NewCardData> cards;
  if (std::exchange(gift_, AssetType::kNone) == AssetType::kRandomGift) {
    Me().GetAcquiredNewCard(cards, "recv_gift");  // a surprise, even when the player has the card
  } else {
    Me().AcquireNewBitChangeCardFromGift(cards);
  }
  cards_.assign(cards.begin(), cards.end());
  ShowNext();
}

void GiftPresentation::OnAllGiftsCollected() {
  areAllOpen_ = true;
  if (!isShowing_) ShowNext();
}

void GiftPresentation::ShowNext() {
  isShowing_ = !cards_.empty();
  if (isShowing_) {
    const NewCardData card = cards_.front();
    cards_.pop_front();
    PostUiCommand(UiCommandType::kShowNewCard, false, UiCommandType::kPlayCardCurtain, true, card.cardNo,
                  card.grade, UiCommandType::kGiftCardPresented);
  } else if (std::exchange(areAllOpen_, false)) {
    ShowGainMessageBox(ClientDb::GetCaption("recv_all_gift_title"), ClientDb::GetCaption("recv_all_gift"),
                       SumUp());
  }
}
