/*
 * Builds one tile for each card it is given and keeps the given order. UpdateList clears the grid
 * first, so the tiles of an earlier call are gone, and a changed mark shows only after another
 * call. A tap goes to the owner's callback, while holding a tile opens the card's info right here.
 */
#include "game/screens/collection/card_small_btn_list_ui.h"

#include <algorithm>

#include "game/data/card_rules.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"

void CardSmallBtnListUi::UpdateList(ListMode mode, const std::vector<const CardData*>& cards) {
  const bool isPromotion = mode == ListMode::kPromotion;
  std::vector<NewCardData> news;
  // Asked once before the loop, as the tiles all search the same list.
  Me().GetCardCanBePromotedList(news);
  grid_.Clear();
  for (const CardData* card : cards) {
    MiddleCardButtonUi* tile = grid_.Add();
    tile->SetEmptyMode(false);
    tile->SetCardData(card->id, Util::GetHighestGrade(card, 1), false);
    tile->SetUsingMarkVisible(card->IsInDeck());
    tile->SetTodayMarkVisible(LobbyContext::IsTodayCard(card->id));
    // Dark is only a colour here: OnTapped passes such a tile to the callback like the others.
    const bool isDark = isPromotion && !Me().CanBePromoted(card->cardNo);
    tile->SetColor(isDark ? ColorType::kDark : ColorType::kNormal);
    tile->SetNewMarkVisible(isPromotion && std::any_of(news.begin(), news.end(), [&](const auto& entry) {
                              return entry.cardNo == card->cardNo;
                            }));
  }
}

void CardSmallBtnListUi::OnTapped(MiddleCardButtonUi* tile) {
  if (chosen_) chosen_(tile);
}

void CardSmallBtnListUi::OnHeld(MiddleCardButtonUi* tile) {
  OpenOwnCardInfo(tile->GetCardId());
}
