/*
 * Sends the server the clean-up after two cards were spent: first the removal from the random
 * deck, then the confirmation of promotions. The first step looks at the copies that remain, so
 * the player's data must already show the cards as spent.
 */
#include "game/screens/collection/spent_spirits.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "game/data/card_rules.h"
#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"

namespace {

void RemoveFromRandomDeck(const std::set<int>& cards) {
  // Below this rank no removal is requested; the promotions are still handled.
  if (Me().GetRank() < LobbyConst::Get().card_random_select_user_min_rank) return;
  ServerCommunicator::CardNumbers removed;
  bool isAnyRemoved = false;
  for (size_t i = 0; i < std::size(kDeckElements); ++i) {
    const std::vector<int>& listed = Me().GetRandomCardList(kDeckElements[i]);
    for (int cardNo : cards) {
      const CardData* card = Me().FindCardData(cardNo);
      // A card without a record counts as having no copies left. One with copies left stays in the
      // deck.
      if (card && Util::GetCardTotalCount(card) > 0) continue;
      if (std::find(listed.begin(), listed.end(), cardNo) == listed.end()) continue;
      removed[i].push_back(cardNo);
      isAnyRemoved = true;
    }
  }
  // One request carries the removals of all elements, and none is sent when there is nothing to
  // remove.
  if (isAnyRemoved) ServerCommunicator::Get()->RequestRandomCardRemove(removed);
}

}  // namespace

void ForgetSpentSpirits(const SlotData& cards, CardGrade grade) {
  // The set merges two equal numbers, so a card spent twice is handled once.
  const std::set<int> spent{cards.cardNo1, cards.cardNo2};
  RemoveFromRandomDeck(spent);
  std::vector<NewCardData> promotable;
  Me().GetCardCanBePromotedList(promotable);
  for (const NewCardData& entry : promotable) {
    if (entry.grade == grade && spent.contains(entry.cardNo)) {
      ServerCommunicator::Get()->RequestConfirmCardPromotionEnable(entry.cardNo);
    }
  }
}
