/*
 * Keeps three pools of card numbers, in the order fire, water, light, and draws a random deck with
 * one card from each. UpdateCardRandomData fills the pools. GetRandomCardSet first makes sure that
 * the cheapest held cards fit the cost limit, then draws until the cards can be held together
 * within it, and finally picks the grades with the highest total reinforcement.
 * IsRandomCardSelectOverCost makes a similar cost check, which also works for pools that are still
 * empty.
 */
#include <algorithm>
#include <cstdlib>
#include <optional>

#include "engine/base/log.h"
#include "game/app/util_convert.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"

namespace {

using Grades = std::array<CardGrade, 3>;

// The cost check counts an empty pool as this much and cuts a dearer cheapest card down to it.
constexpr int kHighestPoolCost = 40;
// Bounds the random redraws, after which the cheapest cards are taken.
constexpr int kMaxRedraws = 1000;

// The pool must not be empty, because the random number is reduced modulo its size.
int DrawCard(const std::vector<int>& pool, size_t slot) {
  constexpr const char* kNames[] = {"Fire", "Water", "Light"};
  const int cardNo = pool[lrand48() % pool.size()];
  const std::string caption = ClientDb::GetDBAttribute("card", cardNo, "card_name_caption").ToString();
  engine::Log("Random Card: %s(%s)", ClientDb::GetCaption(caption, false).c_str(), kNames[slot]);
  return cardNo;
}

// The card of a pool that costs least at a grade that is held, or none.
const CardData* FindCheapest(const UserData& player, const std::vector<int>& pool) {
  const CardData* cheapest = nullptr;
  for (int cardNo : pool) {
    const CardData* card = player.FindCardData(cardNo);
    if (Util::GetCardTotalCount(card) == 0) continue;
    // The strict comparison keeps the first of several cards that cost the same.
    if (!cheapest || Util::GetCardCost(card) < Util::GetCardCost(cheapest)) cheapest = card;
  }
  return cheapest;
}

// Every choice of grades at which the three cards are held and cost no more than the limit.
std::vector<Grades> FindAffordableGrades(const std::array<const CardData*, 3>& cards, int costLimit) {
  std::vector<Grades> choices;
  const auto isHeld = [&](size_t slot, CardGrade grade) {
    return cards[slot] && cards[slot]->GetCardCount(grade) > 0;
  };
  const auto getCost = [&](size_t slot, CardGrade grade) {
    return Util::GetCardCost(cards[slot]->cardNo, grade);
  };
  for (CardGrade fire = 1; fire <= kMaxCardGrade; ++fire) {
    // The test for the outer grade stands in the inner loop's condition, so a grade that isn't
    // held ends that loop at once. It also guards the cost lookup, as a slot without a card counts
    // as not held.
    for (CardGrade water = 1; isHeld(0, fire) && water <= kMaxCardGrade; ++water) {
      for (CardGrade light = 1; isHeld(1, water) && light <= kMaxCardGrade; ++light) {
        if (isHeld(2, light) && getCost(0, fire) + getCost(1, water) + getCost(2, light) <= costLimit) {
          choices.push_back({fire, water, light});
        }
      }
    }
  }
  return choices;
}

}  // namespace

void UserData::UpdateCardRandomData() {
  randomCards_.pools = {};
  for (const auto& [key, row] : Rows("tbl_random_card")) {
    const int type = row.GetInt("type");
    // Types 1 to 3 become the pool indices 0 to 2, and others would reach outside the array.
    if (!row.IsLive() || type < 1 || type > 3) continue;
    std::vector<int>& pool = randomCards_.pools[type - 1];
    const int cardNo = row.GetInt("idx");
    // A card listed twice would be drawn twice as often, so each card enters a pool once.
    if (std::find(pool.begin(), pool.end(), cardNo) == pool.end()) pool.push_back(cardNo);
  }
}

// The result is a reference, so an element without a slot gets a static empty list that outlives
// the call.
const std::vector<int>& UserData::GetRandomCardList(CardType element) const {
  static const std::vector<int> none;
  const int pool = static_cast<int>(Util::CardTypeToCardSlotType(element));
  return pool < 0 ? none : randomCards_.pools[pool];
}

int UserData::GetRandomCardTotalCount() const {
  size_t count = 0;
  for (const std::vector<int>& pool : randomCards_.pools) count += pool.size();
  return static_cast<int>(count);
}

bool UserData::IsRandomCardSatisfy() const {
  return std::none_of(randomCards_.pools.begin(), randomCards_.pools.end(),
                      [](const std::vector<int>& pool) { return pool.empty(); });
}

// Cheapest cards of 12 and 55 beside an empty pool make 12 + 40 + 40 = 92, so the player needs a
// total cost of at least 92.
bool UserData::IsRandomCardSelectOverCost(const std::array<std::vector<int>, 3>& pools) const {
  int cost = 0;
  for (const std::vector<int>& pool : pools) {
    const CardData* cheapest = FindCheapest(*this, pool);
    if (!cheapest && !pool.empty()) return false;  // nothing of it can be drawn
    cost += cheapest ? std::min(Util::GetCardCost(cheapest), kHighestPoolCost) : kHighestPoolCost;
  }
  return GetTotalCost() >= cost;
}

bool UserData::IsRandomCardSelectOverCost() const {
  return IsRandomCardSelectOverCost(randomCards_.pools);
}

void UserData::GetRandomCardSet(CardSlotData& slots) const {
  const int costLimit = GetTotalCost();
  std::array<const CardData*, 3> cheapest{};
  int cheapestCost = 0;
  for (size_t slot = 0; slot < cheapest.size(); ++slot) {
    cheapest[slot] = FindCheapest(*this, randomCards_.pools[slot]);
    // Each early return leaves the slots as they were; they are written only at the very end.
    if (!cheapest[slot]) return;
    cheapestCost += Util::GetCardCost(cheapest[slot]);
  }
  if (cheapestCost > costLimit) return;

  std::array<const CardData*, 3> cards{};
  const auto draw = [&](size_t slot) {
    cards[slot] = FindCardData(DrawCard(randomCards_.pools[slot], slot));
  };
  for (size_t slot = 0; slot < cards.size(); ++slot) draw(slot);
  std::vector<Grades> choices = FindAffordableGrades(cards, costLimit);
  // Each round replaces the card of one random slot and keeps the other two. Once the redraws are
  // used up the cheapest cards step in; their sum was checked against the limit above, so the loop
  // comes to an end.
  for (int redraws = 0; choices.empty(); ++redraws) {
    if (redraws == kMaxRedraws) {
      cards = cheapest;
    } else {
      draw(lrand48() % cards.size());
    }
    choices = FindAffordableGrades(cards, costLimit);
  }

  std::vector<Grades> strongest;
  int highest = 0;
  for (const Grades& grades : choices) {
    int strength = 0;
    for (size_t slot = 0; slot < cards.size(); ++slot) {
      strength += Util::ToReinforceAmount(cards[slot], grades[slot]);
    }
    // The first choice is taken whatever its strength. Strengths of 5, 9 and 9 first keep the 5,
    // then drop it for the 9 and add the second 9, so the draw below decides between the two equal
    // ones.
    if (strongest.empty() || strength > highest) {
      strongest.clear();
      highest = strength;
    }
    if (strength == highest) strongest.push_back(grades);
  }
  for (size_t slot = 0; slot < cards.size(); ++slot) slots.cardNos[slot] = cards[slot]->cardNo;
  slots.grades = strongest[lrand48() % strongest.size()];
}

void UserData::SetRandomCardCombinationEffectData(const CardCombinationEffectData& effect) {
  randomCards_.effect = effect;
}
