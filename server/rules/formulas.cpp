/*
 * Finds the result of combining two spirits or two magic stones. Combine tries the special
 * formulas first and writes a match into the player's book; then the first basic rule that fits
 * decides, and if none does, any candidate may come. Elements are bits, so rules compare and join
 * them as numbers. Stones are judged by the elements of the card with the same number.
 */
#include "server/rules/formulas.h"

#include <algorithm>
#include <string>
#include <vector>

#include "server/rules/cards.h"

namespace loopback {
namespace {

constexpr int kFire = 1, kWater = 2, kLight = 4, kAll = 7;

bool HasTwo(int elements) {
  // Whatever isn't exactly one element passes, which includes 0 and kAll.
  return elements != kFire && elements != kWater && elements != kLight;
}

// All spirits, or the kinds of magic stones: each belongs to the spirit with its number.
std::vector<int> Candidates(const Content& content, SynthesisType type) {
  if (type == SynthesisType::kCard) return DrawableCards(content);
  std::vector<int> kinds;
  for (const ContentRow& row : content.Get("magic_stone_total").Rows()) kinds.push_back(row.Int("idx"));
  return kinds;
}

// A special formula whose result doesn't exist among the stones is one of spirits alone.
const ContentRow* FindSpecial(const Content& content, const std::vector<int>& known, int first, int second) {
  for (const ContentRow& row : content.Get("composition_formula_special").Rows()) {
    const std::pair inputs(row.Int("input_1"), row.Int("input_2"));
    // The order of the inputs doesn't matter: a formula for 3 and 7 also fits 7 and 3.
    if (inputs != std::pair(first, second) && inputs != std::pair(second, first)) continue;
    // If the output isn't among the candidates the search goes on, as a later row with the same
    // inputs may fit.
    if (std::find(known.begin(), known.end(), row.Int("output")) != known.end()) return &row;
  }
  return nullptr;
}

void Remember(Player& player, SynthesisType type, int formula) {
  const int book = type == SynthesisType::kCard ? 1 : 2;
  for (const PlayerRow& row : player.Rows("tbl_composition_formula")) {
    // Each formula stands in a book once; meeting it again changes nothing.
    if (row.Int("type") == book && row.Int("idx") == formula) return;
  }
  player.AddRow("tbl_composition_formula", {{"type", book}, {"idx", formula}},
                book == 1 ? "find_card_formula" : "find_magic_stone_formula");
}

// What a basic rule promises: the elements of the result, kAll for any two of them, or 0 when it doesn't fit.
int Promise(const std::string& rule, int first, int second) {
  const int both = first | second;
  // The joined bits alone aren't enough: fire with light (5) and fire (1) also join to 5, but the
  // rule for water wants one fire and one light.
  const bool areSingle = !HasTwo(first) && !HasTwo(second);
  if (rule == "dual") return HasTwo(first) && HasTwo(second) ? kAll : 0;
  // Works for pairs of elements too: two inputs of 5 promise exactly 5, not just any two elements.
  if (rule == "input_elemental") return first == second ? first : 0;
  if (rule == "light") return areSingle && both == (kFire | kWater) ? kLight : 0;
  if (rule == "water") return areSingle && both == (kFire | kLight) ? kWater : 0;
  if (rule == "fire") return areSingle && both == (kWater | kLight) ? kFire : 0;
  return 0;
}

}  // namespace

int Combine(Call& call, SynthesisType type, int first, int second) {
  const Content& content = call.game.content;
  std::vector<int> candidates = Candidates(content, type);
  if (const ContentRow* special = FindSpecial(content, candidates, first, second)) {
    Remember(call.Me(), type, special->No());
    return special->Int("output");
  }
  for (const ContentRow& row : content.Get("composition_formula_basic").Rows()) {
    const std::string rule = row.Text("output");
    // Two equal inputs return themselves at once, without a look at the odds.
    if (rule == "input_idx" && first == second) return first;
    const int promise = Promise(rule, ElementsOf(content, first), ElementsOf(content, second));
    if (promise == 0) continue;
    // Thrown once for the whole rule. With odds of 70, the result keeps the promise in 70 of 100
    // cases, and in the others it comes from the candidates that don't fit it.
    const bool isKept = call.game.random.Percent(row.Int("odds", 100));
    std::vector<int> results = candidates;
    std::erase_if(results, [&](int no) {
      const int elements = ElementsOf(content, no);
      // Erases those whose fit differs from the throw: the unfit when the promise is kept, the fit
      // when it is broken.
      return (promise == kAll ? HasTwo(elements) : elements == promise) != isKept;
    });
    // The first rule that fits ends the search, so the order of the rows matters. When the filter
    // leaves nothing, all candidates are in play again.
    return call.game.random.OneOf(results.empty() ? candidates : results);
  }
  return call.game.random.OneOf(candidates);
}

}  // namespace loopback
