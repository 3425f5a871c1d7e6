/*
 * Computes the price of finishing a synthesis at once from the row of the card's grade, and puts
 * it into words. The larger of the row's two prices decides the currency, and step raises the
 * amount. The text is built from the same price, so the two agree.
 */
#include "game/screens/collection/instant_synthesis_price.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "game/app/util_text.h"
#include "game/data/client_db.h"

namespace {

int Limit(double amount) {
  // Converting a double beyond the range of int is undefined, so the amount is capped first.
  return static_cast<int>(std::min<double>(amount, std::numeric_limits<int>::max()));
}

}  // namespace

Price GetInstantSynthesisPrice(CardGrade grade, int step) {
  const auto read = [grade](const char* field) {
    return ClientDb::GetDBAttribute("card_synthesis_ready", "grade", Util::Int2Str(grade), field).ToInt();
  };
  const int gold = read("immediately_Synthesis_gold_price");
  const int spiritStones = read("immediately_Synthesis_spirit_price");
  // A price of 100 at step 3 becomes 100 * 8 = 800.
  if (gold > spiritStones) return Price::Gold(Limit(gold * std::pow(2.0, step)));
  // The sum is made in double, so it can't overflow before Limit caps it. A price of 3 at step 2
  // becomes 5.
  if (gold < spiritStones) return Price::SpiritStones(Limit(double{1} * spiritStones + step));
  return {};
}

std::string GetInstantSynthesisPriceText(CardGrade grade, int step) {
  const Price price = GetInstantSynthesisPrice(grade, step);
  if (price.currency == AssetType::kGold) {
    return Util::FormatText(ClientDb::GetCaption("synthesis_immediately_gold_price"),
                            {Util::Int2IncludeCommasString(price.amount)});
  }
  if (price.currency == AssetType::kSpiritStone) {
    return Util::FormatText(ClientDb::GetCaption("synthesis_immediately_spirit_price"), {price.amount});
  }
  return "";
}
