/*
 * Builds one tile for each spirit it is given, behind a first tile that stands for nobody, and
 * darkens the tiles that don't fit the chosen element. The grid owns the touches: it is given
 * every event and comes back through the two handlers here, one of which passes the tile on to the
 * page's callback while the other opens the spirit's details.
 */
#include "game/screens/collection/card_inventory_ui.h"

#include <algorithm>

#include "game/data/card_rules.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"
#include "game/ui/ui_command_type.h"

void CardInventoryUi::UpdateList(const std::vector<const CardData*>& cards) {
  std::vector<NewCardData> news;
  Me().GetNewCardList(news);
  grid_.Clear();
  grid_.Add()->SetExceptMode();
  for (const CardData* card : cards) {
    AddCard(*card, std::any_of(news.begin(), news.end(),
                               [card](const NewCardData& entry) { return entry.cardNo == card->cardNo; }));
  }
  // The tiles have just been made anew, so the choice that was in force before must be laid over
  // them again.
  SetSelected(selected_);
}

void CardInventoryUi::AddCard(const CardData& card, bool isNew) {
  MiddleCardButtonUi* tile = grid_.Add();
  tile->SetEmptyMode(false);
  tile->SetCardData(card.id, Util::GetHighestGrade(&card, 1), false);
  tile->SetUsingMarkVisible(card.IsInDeck());
  tile->SetTodayMarkVisible(LobbyContext::IsTodayCard(card.id));
  tile->SetNewMarkVisible(isNew);
  // The number is copied into the callback, because the reference to the card need not live as
  // long as the tile.
  tile->SetCallbackFunc([this, cardNo = card.cardNo](MiddleCardButtonUi* touched, unsigned event) {
    if (event == engine::kTouchDown) PostUiCommand(UiCommandType::kDeckCardTouched, cardNo);
    grid_.OnTouch(touched, event);
  });
}

void CardInventoryUi::SetSelected(CardType element) {
  selected_ = element;
  for (const auto& tile : grid_.GetTiles()) {
    if (tile->IsExceptMode()) continue;
    const bool fits = element == CardType::kNone || HasElement(tile->GetCardType(), element);
    tile->SetColor(fits ? ColorType::kNormal : ColorType::kDark);
  }
}

void CardInventoryUi::CardButtonUpEventHandler(MiddleCardButtonUi* tile) {
  if (tapped_) tapped_(tile);
}

void CardInventoryUi::OnHeld(MiddleCardButtonUi* tile) {
  if (!tile->IsExceptMode()) OpenOwnCardInfo(tile->GetCardId());
}
