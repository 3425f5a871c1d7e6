/*
 * Gives the player's records their computed side: list orders, deck totals and scores, ability
 * values and captions, and their text and stream forms. The records hold plain fields; what
 * depends on game tables or the player is fetched through ClientDb, Util and LobbyContext when
 * asked, so results can change while a record does not. Writers and loaders come in pairs that
 * must agree on field order. The comparisons are strict, so equal records come before neither.
 */
#include "game/data/data_records.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

// -- Cards

int CardData::GetCardCount(CardGrade grade) const {
  // Grade 1 sits at index 0 and grade 6 at index 5; a grade outside that range, such as the -1 of
  // "none", counts as 0 copies.
  return grade >= 1 && grade <= kMaxCardGrade ? counts[grade - 1] : 0;
}

CardType CardData::GetDeckType() const {
  for (CardType element : kDeckElements) {
    if (LobbyContext::GetMyUserData()->GetCardNoFromDeck(element) == cardNo) return element;
  }
  return CardType::kNone;
}

static int GetHighestAttack(const CardData* card) {
  return Util::ToReinforceAmount(card, Util::GetHighestGrade(card, 1));
}

// Element goes upwards and attack downwards; the lower sortIndex settles a tie in both.
bool CardData::CompareByProperty(const CardData* a, const CardData* b) {
  if (a->type != b->type) return a->type < b->type;
  const int attackA = GetHighestAttack(a), attackB = GetHighestAttack(b);
  return attackA != attackB ? attackA > attackB : a->sortIndex < b->sortIndex;
}

bool CardData::CompareByReinforce(const CardData* a, const CardData* b) {
  const int attackA = GetHighestAttack(a), attackB = GetHighestAttack(b);
  if (attackA != attackB) return attackA > attackB;
  return std::tie(a->type, a->sortIndex) < std::tie(b->type, b->sortIndex);
}

// Writes card number, grade and experience slot by slot, so a default set becomes
// "-1,-1,0,-1,-1,0,-1,-1,0".
std::string CardSet::ConvertToString() const {
  std::string text;
  for (const Slot& slot : slots) {
    for (int number : {slot.cardNo, slot.grade, slot.exp}) {
      if (!text.empty()) text += ',';
      text += std::to_string(number);
    }
  }
  return text;
}

void CardSet::LoadFromString(const std::string& text) {
  *this = CardSet();
  std::vector<std::string> pieces;
  Util::Split(text, ",", pieces);
  // The set was already reset above, so leaving here yields the empty set and never a mix with old
  // slots.
  if (pieces.size() != 3 * slots.size()) return;
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i] = {std::atoi(pieces[3 * i].c_str()), std::atoi(pieces[3 * i + 1].c_str()),
                std::atoi(pieces[3 * i + 2].c_str())};
  }
}

int CardSet::GetTotalCost() const {
  int cost = 0;
  for (const Slot& slot : slots) cost += Util::GetCardCostByGrade(slot.cardNo, slot.grade);
  return cost;
}

// Two experience values within the same level are equal here, so a deck does not count as changed
// until a card gains a level.
bool CardSet::operator==(const CardSet& other) const {
  return std::equal(slots.begin(), slots.end(), other.slots.begin(), [](const Slot& a, const Slot& b) {
    return a.cardNo == b.cardNo && a.grade == b.grade && Util::ToCardLevel(a.exp) == Util::ToCardLevel(b.exp);
  });
}

CardUnit::CardUnit(int costLimit, int cardNo, int level, CardGrade grade, CardType element,
                   MagicStoneRankType magicStoneRank, int count)
    : cardNo(cardNo), level(level), grade(grade), element(element) {
  const UserData& player = *LobbyContext::GetMyUserData();
  cost = Util::GetCardCostByGrade(cardNo, grade);
  const int attack = Util::ToReinforceAmount(level, cardNo, grade, magicStoneRank, count) +
                     player.GetCardCombinationEffectAttackPoint(element, cardNo, grade);
  // Grade 1 gets no bonus, grade 3 gets it twice. The sum is then cut to a whole number.
  const float gradeBonus = (grade - 1) * LobbyConst::Get().auto_card_selection_grade_bonus;
  attackPower = static_cast<int>(attack + gradeBonus);

  score = attackPower;
  // A card may use a third of the cost limit freely; beyond that its score shrinks with the
  // excess. With a limit of 30 the share is 10, so a card of cost 15 and attack 1050 is divided by
  // 1.05 and scores 1000. An unlimited-cost effect leaves the score at the attack.
  const float share = costLimit / 3.0f;
  if (cost > share && !player.IsCardCombinationEffectUnlimitedCost()) {
    score = attackPower / (1 + (cost - share) * 0.1f / share);
  }
}

bool CompareCardUnit(const CardUnit& a, const CardUnit& b) {
  return a.score > b.score;
}

void CardInfoData::Init() {
  // Taken out before the reset, which would otherwise clear it.
  std::string user = std::move(userId);
  *this = CardInfoData();
  userId = std::move(user);
}

// -- Card combinations

bool CardCombinationData::sort_by_high_rank_(const CardCombinationData* a, const CardCombinationData* b) {
  // The smaller rank number comes first.
  return std::tie(a->rank, a->sortIndex) < std::tie(b->rank, b->sortIndex);
}

bool CardCombinationData::sort_by_low_rank_(const CardCombinationData* a, const CardCombinationData* b) {
  // Swapping the arguments reverses the sortIndex order within a rank too.
  return sort_by_high_rank_(b, a);
}

bool CardCombinationData::sort_by_enable_(const CardCombinationData* a, const CardCombinationData* b) {
  return a->achieved != b->achieved ? a->achieved : sort_by_high_rank_(a, b);
}

// -- Magic stones

bool MagicStoneOptionData::SetOptionData(int newAbility, int level1, int level2) {
  // Clears the old values first, so a number below 1 leaves the option at "none".
  Init();
  if (newAbility < 1) return false;
  // Must be set before `read` is called, as the lambda looks up the row by this member.
  ability = newAbility;
  const auto read = [&](const std::string& field) {
    return ClientDb::GetDBAttribute("magic_stone_ability", ability, field).ToFloat();
  };
  // Minimum plus a step per level: with minimum 5, step 2 and level 3 it is 11, which a maximum of
  // 10 cuts to 10.
  const float grown1 = read("type_sub_data_min_1") + read("type_sub_data_value_1") * level1;
  const float grown2 = read("type_sub_data_min_2") + read("type_sub_data_value_2") * level2;
  const float max2 = read("type_sub_data_max_2");
  value1 = std::min(grown1, read("type_sub_data_max_1"));
  value2 = std::min(grown2, max2);
  // Reaching the maximum exactly gives false, and a cut of the first value is not reported.
  return grown2 > max2;
}

std::string MagicStoneOptionData::GetDesc(bool lineBreaks) const {
  if (ability == 0) return "";
  double first = value1, second = value2;
  // These abilities last for a time, which is told as a share of the battle.
  if (ability >= 45 && ability <= 48) {
    const float playTime = ClientDb::GetDBAttribute("phase_set", 1, "play_time").ToFloat();
    // 12 seconds of a 60-second battle become 20. A missing play time reads as 0 and gives 0
    // instead of a division by zero.
    first = playTime > 0 ? value1 / playTime * 100 : 0;
    second = playTime > 0 ? value2 / playTime * 100 : 0;
  }
  const std::string caption =
      ClientDb::GetDBAttribute("magic_stone_ability", ability, "equip_desc_caption_id").ToString();
  return Util::FormatText(ClientDb::GetCaption(caption, lineBreaks), {first, second});
}

std::string MagicStoneOptionData::GetTitle() const {
  if (ability == 0) return "";
  return ClientDb::GetCaption(
      ClientDb::GetDBAttribute("magic_stone_ability", ability, "sub_name_caption").ToString());
}

// -- Streams

void QuestData::WriteToStream(DataStream& stream) const {
  stream.Write(no);
  stream.Write(idx);
  stream.Write(order);
  stream.Write(progress);
  stream.Write(type);
  stream.Write(completed);
  stream.Write(recvTime);
}

// Reads in the order in which WriteToStream writes; change both together. `isNew` keeps the value
// it had.
void QuestData::LoadFromStream(const DataStream& stream) {
  stream.Read(no);
  stream.Read(idx);
  stream.Read(order);
  stream.Read(progress);
  stream.Read(type);
  stream.Read(completed);
  stream.Read(recvTime);
}

void Asset::WriteToStream(DataStream& stream) const {
  stream.Write(type);
  stream.Write(idx);
  stream.Write(grade);
  stream.Write(quantity);
}

void Asset::LoadFromStream(const DataStream& stream) {
  stream.Read(type);
  stream.Read(idx);
  stream.Read(grade);
  stream.Read(quantity);
}

void RequestFriendMessageBoxData::WriteToStream(DataStream& stream) const {
  stream.Write(userId);
  stream.Write(title);
  stream.Write(content);
  for (const Button& button : {firstButton, secondButton}) {
    stream.Write(button.command);
    stream.Write(button.type);
  }
  stream.Write(command);
  stream.Write(flag);
}

void RequestFriendMessageBoxData::LoadFromStream(const DataStream& stream) {
  stream.Read(userId);
  stream.Read(title);
  stream.Read(content);
  // Pointers, because a list of the buttons themselves would hold copies and the values read would
  // be lost.
  for (Button* button : {&firstButton, &secondButton}) {
    stream.Read(button->command);
    stream.Read(button->type);
  }
  stream.Read(command);
  stream.Read(flag);
}

// -- Bosses

static int GetOrder(const BossBattleData& boss) {
  const Util::BattleState state = Util::CalcBattleState(boss.hp, boss.occurTime);
  // States beyond kNoBattle count as kNoBattle, so among those bosses only the time of occurrence
  // decides.
  return std::min<int>(state, Util::kNoBattle);
}

bool BossBattleData::operator<(const BossBattleData& other) const {
  const int order = GetOrder(*this), otherOrder = GetOrder(other);
  return order != otherOrder ? order < otherOrder : occurTime > other.occurTime;
}

void BossBattleData::Sort(std::vector<BossBattleData>& bosses) {
  // Each boss's order is computed once and kept beside it. Calling operator< instead would compute
  // it anew at each comparison, and a state that changed midway would give the sort contradictory
  // answers.
  std::vector<std::pair<int, BossBattleData>> ordered;
  for (const BossBattleData& boss : bosses) ordered.emplace_back(GetOrder(boss), boss);
  std::stable_sort(ordered.begin(), ordered.end(), [](const auto& a, const auto& b) {
    return a.first != b.first ? a.first < b.first : a.second.occurTime > b.second.occurTime;
  });
  for (size_t i = 0; i < bosses.size(); ++i) bosses[i] = ordered[i].second;
}
