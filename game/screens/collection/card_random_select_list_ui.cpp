/*
 * Fills a grid with the player's spirits of one element and marks those that are in a pool. It
 * keeps no pools of its own: the page passes them to UpdateList and reports later changes through
 * SetRandomSelectMark. Taps go back to the page as UI commands, and a long press opens the card's
 * details.
 */
#include "game/screens/collection/card_random_select_list_ui.h"

#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

void CardRandomSelectListUi::UpdateList(CardType filter, const RandomCardPools& pools) {
  grid_.Clear();
  grid_.Add()->SetResetMode();
  for (const CardData* card : Me().GetCardDataList(-1)) {
    // Cards of which no copy is left are passed over.
    if (!HasElement(card->type, filter) || Util::GetCardTotalCount(card) < 1) continue;
    MiddleCardButtonUi* tile = grid_.Add();
    tile->SetEmptyMode(false);
    tile->SetCardData(card->id, Util::GetHighestGrade(card, 1), false);
    tile->SetUsingMarkVisible(card->IsInDeck());
    tile->SetTodayMarkVisible(LobbyContext::IsTodayCard(card->id));
    tile->SetRandomSelectColor(ColorType::kNormal);
  }
  // pools[i] belongs to kDeckElements[i]. This runs after the tiles are made, and numbers without
  // a tile under this filter are simply not found.
  for (size_t i = 0; i < pools.size(); ++i) {
    for (int cardNo : pools[i]) SetRandomSelectMark(cardNo, kDeckElements[i]);
  }
  grid_.ResetPosition();
}

void CardRandomSelectListUi::SetRandomSelectMark(int cardNo, CardType pool) {
  const std::string cardId = ClientDb::ToId("card", cardNo);
  for (const auto& tile : grid_.GetTiles()) {
    // Tiles know their card by id, hence the conversion above. The reset tile has no card and is
    // skipped.
    if (tile->IsResetMode() || tile->GetCardId() != cardId) continue;
    const bool isChosen = pool != CardType::kNone;
    tile->SetRandomSelectVisible(isChosen);
    tile->SetRandomSelectType(pool);
    tile->SetRandomSelectColor(isChosen ? ColorType::kDark : ColorType::kNormal);
  }
}

void CardRandomSelectListUi::RandomCardUpEventHandler(MiddleCardButtonUi* tile) {
  if (tile->IsResetMode()) {
    PostUiCommand(UiCommandType::kResetRandomCards);
  } else if (const CardData* card = Me().FindCardData(tile->GetCardId())) {
    // The type goes along because the page picks the pool by it.
    PostUiCommand(UiCommandType::kRandomCardTapped, card->type, card->cardNo);
  }
}

void CardRandomSelectListUi::RandomCardHoldEventHandler(MiddleCardButtonUi* tile) {
  if (!tile->IsResetMode()) OpenOwnCardInfo(tile->GetCardId());
}
