/*
 * Finds the deck with the highest score among the player's cards and tells when it is news.
 * GetRecommendCardSet builds one list of Candidates for each slot, and DeckSearch combines them
 * under the cost limit. InitRecommendSet has to run first: it loads the confirmed set, and
 * CheckBestRecommendSet does nothing before that. The check compares the best set with the deck
 * and the confirmed set and posts UI commands, while ConfirmNewRecommendSet stores the current
 * best set as confirmed, so that it stops being news.
 */
#include <algorithm>

#include "game/app/common_context.h"
#include "game/data/card_rules.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr const char* kConfirmedSetKey = "confirmed_best_recommend_set";

// The stone is looked up in the lobby's own player. A card without a stone, or with a number that
// isn't owned, counts as kNone.
MagicStoneRankType GetMagicStoneRank(const CardData& card) {
  const MagicStoneData* stone = LobbyContext::GetMyUserData()->GetMagicStoneData(card.magicStoneNo);
  return stone ? stone->grade : MagicStoneRankType::kNone;
}

// The grade is passed beside the card because one card can be held at several grades, each of
// which makes a unit of its own.
CardUnit MakeUnit(int costLimit, const CardData& card, CardGrade grade, CardType element) {
  return CardUnit(costLimit, card.cardNo, Util::ToCardLevel(card.exp), grade, element,
                  GetMagicStoneRank(card), card.GetCardCount(grade));
}

// The cards that may stand in one slot, the best first.
class Candidates {
 public:
  explicit Candidates(std::vector<CardUnit> units) : units_(std::move(units)) {
    // With the best unit first, a search can stop at the first one that fits. The stable sort
    // keeps units that compare equal in the order they were given.
    std::stable_sort(units_.begin(), units_.end(), CompareCardUnit);
    for (size_t i = 0; i < units_.size(); ++i) {
      // The groups stay sorted by cost, with one for each cost. Units arrive best first, so the
      // unit that opens a group is the best of its cost.
      auto group = std::lower_bound(byCost_.begin(), byCost_.end(), units_[i].cost,
                                    [](const Group& other, int cost) { return other.cost < cost; });
      if (group == byCost_.end() || group->cost != units_[i].cost)
        byCost_.insert(group, {units_[i].cost, i, i});
    }
    // Carries the best position over from the cheaper groups. If the units cost 20, 10 and 15,
    // best first, the groups 10, 15 and 20 have first at 1, 2 and 0, and firstWithin becomes 1, 1
    // and 0. A budget of 17 then starts at unit 1, the one that costs 10.
    for (size_t i = 1; i < byCost_.size(); ++i) {
      byCost_[i].firstWithin = std::min(byCost_[i].first, byCost_[i - 1].firstWithin);
    }
  }

  const std::vector<CardUnit>& GetUnits() const { return units_; }

  // The best one within a budget that is neither of two cards.
  const CardUnit* FindWithin(int budget, int cardNo, int otherCardNo) const {
    // No unit before firstWithin fits the budget, so starting there misses nothing.
    const Group* group = FindGroup(budget);
    return group ? Find(group->firstWithin, 0, budget, cardNo, otherCardNo) : nullptr;
  }
  // The same, of those that use the budget up.
  const CardUnit* FindExact(int budget, int cardNo, int otherCardNo) const {
    const Group* group = FindGroup(budget);
    // The group found may be cheaper than the budget, which means that no unit costs exactly that
    // much.
    if (!group || group->cost != budget) return nullptr;
    return Find(group->first, budget, budget, cardNo, otherCardNo);
  }

 private:
  struct Group {
    int cost;
    size_t first;        // the first unit of this cost
    size_t firstWithin;  // the first one of this cost or less
  };

  // Gives the dearest group that the budget covers: with costs of 10, 15 and 20, a budget of 17
  // finds 15. It is null when even the cheapest group costs too much, or when there are no units.
  const Group* FindGroup(int budget) const {
    auto next = std::upper_bound(byCost_.begin(), byCost_.end(), budget,
                                 [](int cost, const Group& other) { return cost < other.cost; });
    return next == byCost_.begin() ? nullptr : &*(next - 1);
  }

  // The starting position is only a shortcut; later units can still be too dear or be one of the
  // two cards, so each is tested. The comparison is by card number, which also rules out the same
  // card at another grade.
  const CardUnit* Find(size_t from, int minCost, int maxCost, int cardNo, int otherCardNo) const {
    for (size_t i = from; i < units_.size(); ++i) {
      const CardUnit& unit = units_[i];
      if (unit.cost < minCost || unit.cost > maxCost) continue;
      if (unit.cardNo != cardNo && unit.cardNo != otherCardNo) return &unit;
    }
    return nullptr;
  }

  std::vector<CardUnit> units_;
  std::vector<Group> byCost_;
};

using Deck = std::array<const CardUnit*, 3>;

// Looks for the three cards of the highest score. Each unit in turn is the pivot that is tried with all pairs
// of the other two lists: the best of fire, of water, of light, then the second best. Of equal sets the first
// one met stays.
class DeckSearch {
 public:
  DeckSearch(const std::array<Candidates, 3>& lists, int costLimit, int exactCostBonus)
      : lists_(lists), costLimit_(costLimit), exactCostBonus_(exactCostBonus) {}

  float Run() {
    // Holds for each list the position of the unit that becomes pivot next.
    std::array<size_t, 3> next{};
    for (int phase = 0;; phase = (phase + 1) % 3) {
      for (int i = 0; i < 3; ++i) {
        // The search may stop as soon as one list is used up. A deck needs a unit from each list,
        // and those of this list have all been tried as pivot, so no deck is left out. An empty
        // list ends it at once with a score of 0.
        if (next[i] >= lists_[i].GetUnits().size()) return bestScore_;
      }
      TryPivot(phase, lists_[phase].GetUnits()[next[phase]++]);
    }
  }

  const Deck& GetBest() const { return best_; }

 private:
  void TryPivot(int pivotSlot, const CardUnit& pivot) {
    // These are the two slots besides the pivot: 1 and 2 for pivot 0, 0 and 2 for pivot 1, 0 and 1
    // for pivot 2.
    const int firstSlot = pivotSlot == 0 ? 1 : 0;
    const int secondSlot = pivotSlot == 2 ? 1 : 2;
    Deck deck{};
    deck[pivotSlot] = &pivot;
    for (const CardUnit& first : lists_[firstSlot].GetUnits()) {
      // A card may stand in only one slot of a deck, even if it fits several elements.
      if (first.cardNo == pivot.cardNo) continue;
      deck[firstSlot] = &first;
      const int budget = costLimit_ - pivot.cost - first.cost;
      // Only a set that uses the limit up can beat the best one within it.
      deck[secondSlot] = lists_[secondSlot].FindWithin(budget, pivot.cardNo, first.cardNo);
      TryDeck(deck);
      if (exactCostBonus_ == 0) continue;
      // With a limit of 50, a pivot of 20 and a first card of 15, the budget is 15. If the best
      // unit within it costs 12 and scores 30, while one that costs 15 scores 28, a bonus of 3
      // lifts the second to 31, so both have to be tried.
      deck[secondSlot] = lists_[secondSlot].FindExact(budget, pivot.cardNo, first.cardNo);
      TryDeck(deck);
    }
  }

  void TryDeck(const Deck& deck) {
    if (!deck[0] || !deck[1] || !deck[2]) return;
    float score = deck[0]->score + deck[1]->score + deck[2]->score;
    if (deck[0]->cost + deck[1]->cost + deck[2]->cost == costLimit_) score += exactCostBonus_;
    // A tie keeps the earlier deck. As the best score starts at 0, a deck that doesn't score above
    // 0 is never taken, and the best deck then stays all null.
    if (score <= bestScore_) return;
    bestScore_ = score;
    best_ = deck;
  }

  // Held by reference, and the best deck points into these lists, so they must outlive the search.
  const std::array<Candidates, 3>& lists_;
  int costLimit_;
  int exactCostBonus_;
  float bestScore_ = 0;
  Deck best_{};
};

}  // namespace

// The parameters are both input and result. A slot with a card number and a grade other than -1 is
// pinned to that card; if either is -1, the slot is free. When no deck is found they keep their
// values and the score is 0. The cards come from the lobby's player, the cost limit from this
// object.
float UserData::GetRecommendCardSet(int& fireCard, CardGrade& fireGrade, int& waterCard,
                                    CardGrade& waterGrade, int& lightCard, CardGrade& lightGrade) const {
  const int costLimit = GetOriginalTotalCost();
  const UserData& player = *LobbyContext::GetMyUserData();
  const std::vector<const CardData*> owned = player.GetCardDataList(-1);

  const auto makeCandidates = [&](CardType element, int cardNo, CardGrade grade) {
    std::vector<CardUnit> units;
    if (cardNo != -1 && grade != -1) {
      const CardData* card = player.FindCardData(cardNo);
      // A pinned card needn't be owned: it is then rated as a card with nothing but its number
      // set.
      CardData unowned;
      unowned.cardNo = cardNo;
      units.push_back(MakeUnit(costLimit, card ? *card : unowned, grade, element));
      return Candidates(std::move(units));
    }
    for (const CardData* card : owned) {
      if (!HasElement(card->type, element)) continue;
      // Each held grade becomes a unit of its own, so a cheaper grade can be chosen when the best
      // one doesn't fit.
      for (CardGrade held = 1; held <= kMaxCardGrade; ++held) {
        if (card->GetCardCount(held) > 0) units.push_back(MakeUnit(costLimit, *card, held, element));
      }
    }
    return Candidates(std::move(units));
  };

  const std::array<Candidates, 3> lists = {makeCandidates(CardType::kFire, fireCard, fireGrade),
                                           makeCandidates(CardType::kWater, waterCard, waterGrade),
                                           makeCandidates(CardType::kLight, lightCard, lightGrade)};
  DeckSearch search(lists, costLimit, 3 * GetLevelUpByCost(costLimit));
  const float score = search.Run();
  // A deck is stored only as a whole, so one slot shows whether any was found.
  if (const Deck& best = search.GetBest(); best[0]) {
    fireCard = best[0]->cardNo;
    fireGrade = best[0]->grade;
    waterCard = best[1]->cardNo;
    waterGrade = best[1]->grade;
    lightCard = best[2]->cardNo;
    lightGrade = best[2]->grade;
  }
  return score;
}

CardSet UserData::FindRecommendedSet() const {
  CardSet set;
  auto& [fire, water, light] = set.slots;
  GetRecommendCardSet(fire.cardNo, fire.grade, water.cardNo, water.grade, light.cardNo, light.grade);
  // The search returns only numbers and grades, so the experience is filled in afterwards.
  for (CardSet::Slot& slot : set.slots) slot.exp = GetCardExp(slot.cardNo);
  return set;
}

static void SaveConfirmedSet(const CardSet& set) {
  UserLocalData* local = CommonContext::GetUserLocalData();
  if (!local) return;
  local->SetStringForKey(kConfirmedSetKey, set.ConvertToString());
  local->Flush();
}

void UserData::InitRecommendSet() {
  const UserLocalData* local = CommonContext::GetUserLocalData();
  CardSet& confirmed = recommendation_.confirmed;
  // Without local data an empty text is loaded, which leads to the same start as a first run.
  confirmed.LoadFromString(local ? local->GetStringForKey(kConfirmedSetKey, "") : "");
  // The empty set reads like a text that holds none: both begin with the player's deck.
  const bool isEmpty = std::all_of(confirmed.slots.begin(), confirmed.slots.end(),
                                   [](const CardSet::Slot& slot) { return slot.cardNo == -1; });
  if (isEmpty) {
    // Taking the deck as confirmed gives later checks something to compare with; a deck slot
    // without a card becomes an empty slot.
    for (size_t i = 0; i < confirmed.slots.size(); ++i) {
      const CardData* card = GetCardDataFromDeck(kDeckElements[i]);
      confirmed.slots[i] =
          card ? CardSet::Slot{card->cardNo, GetCardGradeFromDeck(kDeckElements[i]), card->exp}
               : CardSet::Slot{};
    }
    SaveConfirmedSet(confirmed);
  }
  // This has to come before the check, which returns at once while it is unset. The check is
  // forced because the tables needn't have changed at this moment.
  recommendation_.initialised = true;
  CheckBestRecommendSet(true);
}

void UserData::CheckBestRecommendSet(bool force) {
  if (!recommendation_.initialised) return;
  const auto isDirty = [&](const char* table) { return GetTable(table) && GetTable(table)->IsDirty(); };
  // The search goes through many combinations, so without force it runs only after a change to the
  // cards, the rank or the combination slots.
  if (!force && !isDirty("tbl_card") && !IsExistRankupEvent() && !isDirty("tbl_card_combination_slot"))
    return;
  for (CardType element : kDeckElements) {
    // A deck with a gap gives nothing to compare, and the loop below dereferences the card of each
    // deck slot.
    if (!GetCardDataFromDeck(element)) return;
  }

  const CardSet best = FindRecommendedSet();
  // Both sets are scored afresh with this one limit. The search's own score can't be used here,
  // since it rests on GetOriginalTotalCost and may include the bonus for using the limit up.
  const int costLimit = GetTotalCost();
  float bestScore = 0, deckScore = 0;
  bool isNews = false;
  for (size_t i = 0; i < best.slots.size(); ++i) {
    const CardType element = kDeckElements[i];
    const CardSet::Slot& slot = best.slots[i];
    const CardGrade deckGrade = GetCardGradeFromDeck(element);
    if (const CardData* card = FindCardData(slot.cardNo)) {
      bestScore += MakeUnit(costLimit, *card, slot.grade, element).score;
    }
    deckScore += MakeUnit(costLimit, *GetCardDataFromDeck(element), deckGrade, element).score;

    const CardSet::Slot& confirmed = recommendation_.confirmed.slots[i];
    const bool differsFromDeck = slot.cardNo != GetCardNoFromDeck(element) || slot.grade != deckGrade;
    const bool differsFromConfirmed = slot.cardNo != confirmed.cardNo || slot.grade != confirmed.grade;
    // One slot must differ from the deck and from the confirmed set at once. If the best slot is
    // card 7 at grade 3, the deck has it at grade 2 and the confirmed set at grade 3, the player
    // has already seen this advice and the slot isn't news.
    isNews = isNews || (differsFromDeck && differsFromConfirmed);
  }
  // A set that merely equals the deck's score isn't announced, even if its cards are new.
  if (deckScore >= bestScore || !isNews) return;
  recommendation_.newSetExists = true;
  PostUiCommand(UiCommandType::kNewRecommendedCardSetFound);
  PostUiCommand(UiCommandType::kCardNewMarksChanged);
}

// The best set is searched again here, so what gets confirmed fits the cards held now, which may
// differ from the set that was announced. The flag is lowered before the command is posted, so
// whoever reacts to it finds the new state.
void UserData::ConfirmNewRecommendSet() {
  recommendation_.confirmed = FindRecommendedSet();
  SaveConfirmedSet(recommendation_.confirmed);
  recommendation_.newSetExists = false;
  PostUiCommand(UiCommandType::kCardNewMarksChanged);
}

// The command tells the screens about a new set; nobody marks it by this.
bool UserData::IsExistNewRecommendSet() const {
  return false;
}
