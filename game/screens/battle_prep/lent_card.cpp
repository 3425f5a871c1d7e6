/*
 * Fills a card tile from one of two sources: the built-in friend's card comes with its level, a
 * real friend's card with its experience, taken from their deck by element. Either way the level
 * is made visible.
 */
#include "game/screens/battle_prep/lent_card.h"

#include "game/data/lobby_context.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_data.h"

void ShowLentCard(const Ref<SmallCardButtonUi>& tile, const std::string& userId) {
  if (LobbyContext::IsSystemFriend(userId)) {
    const SystemFriendCard& card = LobbyContext::GetSystemFriendCard();
    tile->SetCardDataByLevel(card.cardNo, card.cardGrade, card.cardLevel, CardInfoViewType::kOtherPlayer,
                             userId);
  } else {
    const UserData& owner = *LobbyContext::GetUserData(userId);
    const CardType element = LobbyContext::GetTomorrowCardType();
    // With no card of this element in the deck, the tile keeps the card that it had.
    if (const CardData* card = owner.GetCardDataFromDeck(element)) {
      tile->SetCardData(card->cardNo, owner.GetCardGradeFromDeck(element), card->exp,
                        CardInfoViewType::kOtherPlayer, userId);
    }
  }
  tile->SetLevelVisible(true);
}
