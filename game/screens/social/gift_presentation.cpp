#include "game/screens/social/gift_presentation.h"

#include <utility>
#include <vector>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/ready_boxes.h"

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
    ShowOneButtonMessageBox("recv_all_gift_title", "recv_all_gift");
  }
}
