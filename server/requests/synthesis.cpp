// Timed card synthesis: two cards of a grade become one of the next.

#include <algorithm>
#include <string>

#include "server/catalogue.h"
#include "server/rules/cards.h"
#include "server/rules/formulas.h"
#include "server/rules/goods.h"

namespace loopback {
namespace {

// Grades 1 to 3 have a place each.
struct Place {
  explicit Place(int grade)
      : grade(std::to_string(grade)),
        start("start_time_" + this->grade),
        card1("grade" + this->grade + "_card1_idx"),
        card2("grade" + this->grade + "_card2_idx"),
        instantTime("grade_time_" + this->grade),
        instantStep("grade_step_" + this->grade) {}
  std::string grade, start, card1, card2, instantTime, instantStep;
};

bool HasPlace(Call& call) {
  int grade = call.Int("card_grade");
  if (grade >= 1 && grade <= 3) return true;
  call.Refuse(Refusal::kNotAvailable);
  return false;
}

Price RunePrice(const Content& content, int grade, int runeType) {
  const std::string kind = runeType == 2 ? "dungeon" : "boss";
  for (const ContentRow& row : content.Get("card_synthesis_ready").Rows()) {
    if (row.Int("grade") == grade && row.Text("price_rune_type") == kind) return PriceOf(row);
  }
  return {};
}

void Begin(Call& call) {
  if (!HasPlace(call)) return;
  int grade = call.Int("card_grade");
  Place place(grade);
  PlayerRow synthesis = call.Me().One("tbl_card_composition");
  if (synthesis.Int(place.start) != 0) return call.Refuse(Refusal::kNotAvailable);

  PlayerRow card1 = call.Me().Find("tbl_card", call.Int("card_no_1"));
  PlayerRow card2 = call.Me().Find("tbl_card", call.Int("card_no_2"));
  int needed = card1.Key() == card2.Key() ? 2 : 1;
  if (!card1 || !card2 || card1.Int(GradeField(grade)) < needed || card2.Int(GradeField(grade)) < needed) {
    return call.Refuse(Refusal::kNotEnoughCopies);
  }
  if (!Pay(call, RunePrice(call.game.content, grade, call.Int("rune_type")))) return;
  TakeCard(call.game, card1, grade, 1);
  TakeCard(call.game, card2, grade, 1);
  synthesis.Set(place.card1, card1.Int("idx"));
  synthesis.Set(place.card2, card2.Int("idx"));
  // Later than the last one that was finished at once, or this one would count as finished, too.
  int finished = call.Me().One("tbl_card_composition_instant").Int(place.instantTime);
  synthesis.Set(place.start, std::max(call.game.clock.Now(), finished + 1));
}

bool IsDone(Call& call, const Place& place) {
  int start = call.Me().One("tbl_card_composition").Int(place.start);
  if (start == 0) return false;
  if (start <= call.Me().One("tbl_card_composition_instant").Int(place.instantTime)) return true;
  const Content& content = call.game.content;
  float factor = 1.0f;
  for (const PlayerRow& owned : call.Me().Rows("tbl_card_combination")) {
    const ContentRow& combination = content.Get("card_combination").Find(owned.Int("idx"));
    if (!owned.Int("achieved") || combination.Text("type") != "card_composition_time_decrease") continue;
    factor = std::max(0.0f, factor - static_cast<float>(combination.Number("type_sub_data_1")));
  }
  std::string placeNo = std::to_string(std::atoi(place.grade.c_str()) - 1);
  int time = content.Get("card_synthesis_ready").FindWhere("place", placeNo).Int("synthesis_time");
  return call.game.clock.Now() >= start + static_cast<int>(static_cast<float>(time) * factor);
}

// Every instant finish within the cool time makes the next one dearer.
void Boost(Call& call) {
  if (!HasPlace(call)) return;
  Place place(call.Int("card_grade"));
  PlayerRow synthesis = call.Me().One("tbl_card_composition");
  PlayerRow instant = call.Me().One("tbl_card_composition_instant");
  if (synthesis.Int(place.start) == 0 || IsDone(call, place)) return call.Refuse(Refusal::kNotAvailable);

  const ContentRow& row = call.game.content.Get("card_synthesis_ready").FindWhere("grade", place.grade);
  int now = call.game.clock.Now();
  bool isCool = now - instant.Int(place.instantTime) >= row.Int("immediately_cool_time");
  int step = isCool ? 0 : std::min(instant.Int(place.instantStep), 20);
  int gold = row.Int("immediately_Synthesis_gold_price", 1000);
  int stones = row.Int("immediately_Synthesis_spirit_price");
  Price price;
  if (stones < gold) {
    price.gold = static_cast<int>(std::min<int64_t>(int64_t{gold} << step, 2'000'000'000));
  } else {
    price.spiritStones = stones + step;
  }
  if (!Pay(call, price)) return;
  instant.Set(place.instantTime, std::max(now, synthesis.Int(place.start)));
  instant.Set(place.instantStep, step + 1);
}

void Finish(Call& call) {
  if (!HasPlace(call)) return;
  int grade = call.Int("card_grade");
  Place place(grade);
  if (!IsDone(call, place)) return call.Refuse(Refusal::kNotYet);
  PlayerRow synthesis = call.Me().One("tbl_card_composition");
  int card = Combine(call, SynthesisType::kCard, synthesis.Int(place.card1), synthesis.Int(place.card2));
  GiveCard(call.game, call.Me(), card, grade + 1);
  synthesis.Set(place.start, 0);
  synthesis.Set(place.card1, 0);
  synthesis.Set(place.card2, 0);
}

constexpr Route kRoutes[] = {
    {"/api/begin_card_composition.php", Begin},
    {"/api/boost_card_composition.php", Boost},
    {"/api/finish_card_composition.php", Finish},
};

}  // namespace

std::span<const Route> SynthesisRoutes() {
  return kRoutes;
}

}  // namespace loopback
