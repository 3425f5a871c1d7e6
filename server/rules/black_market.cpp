#include "server/rules/black_market.h"

#include <algorithm>
#include <string>
#include <vector>

#include "server/rules/cards.h"

namespace loopback {
namespace {

constexpr int kMarketSeconds = 3600;
constexpr int kDraws = 3;
constexpr int kResets = 1;

}  // namespace

const char* TableOf(AdviceRewardType market) {
  switch (market) {
    case AdviceRewardType::kCard: return "tbl_bm_selective";
    case AdviceRewardType::kMagicStone: return "tbl_bm_magicstone";
    default: return "tbl_bm_special";
  }
}

int PriceRowOf(AdviceRewardType market) {
  return market == AdviceRewardType::kCard ? 0 : market == AdviceRewardType::kMagicStone ? 1 : 2;
}

AdviceRewardType AnyBlackMarket(Game& game) {
  return game.random.Percent(50) ? AdviceRewardType::kSpecial : AdviceRewardType::kCard;
}

void OpenBlackMarket(Game& game, Player& player, AdviceRewardType market) {
  PlayerRow offer = player.One(TableOf(market));
  int today = game.clock.BlackMarketDailyId();
  if (offer.Int("daily_id") != today) offer.Set("open_count", 0);
  offer.Set("daily_id", today);
  offer.Add("open_count", 1);
  offer.Set("start_time", game.clock.Now());
  offer.Set("end_time", game.clock.Now() + kMarketSeconds);
  if (market != AdviceRewardType::kSpecial) {
    offer.Set("buy_count", kDraws);
    offer.Set("reset_count", kResets);
  }
  FillBlackMarket(game, player, market);
}

void FillBlackMarket(Game& game, Player& player, AdviceRewardType market) {
  PlayerRow offer = player.One(TableOf(market));
  if (market == AdviceRewardType::kSpecial) {
    // All six are paid in runes, or all in crystals and medals.
    const auto& rows = game.content.Get("black_market_special_item").Rows();
    const int priceType = rows.empty() ? 0 : game.random.OneOf(rows).Int("price_type");
    std::vector<int> items;
    for (const ContentRow& row : rows) {
      if (row.Int("price_type") == priceType) items.push_back(row.No());
    }
    offer.Set("price_type", priceType);
    for (int slot = 1; slot <= 6; ++slot) {
      int item = 0;
      if (!items.empty()) {
        auto drawn = items.begin() + game.random.Below(static_cast<int>(items.size()));
        item = *drawn;
        items.erase(drawn);
      }
      offer.Set("item_idx_" + std::to_string(slot), item);
      offer.Set("item_count_" + std::to_string(slot), item ? game.random.Between(1, 3) : 0);
    }
    return;
  }
  std::vector<int> spirits;  // some have two elements, but none lies there twice
  for (int i = 0; i < 3; ++i) {
    std::string slot = std::to_string(i + 1);
    if (market == AdviceRewardType::kCard) {
      const std::vector<int> choice = DrawableCards(game.content, 1 << i);
      const auto isTaken = [&](int spirit) { return std::count(spirits.begin(), spirits.end(), spirit) > 0; };
      int spirit = game.random.OneOf(choice);
      while (choice.size() > 2 && isTaken(spirit)) spirit = game.random.OneOf(choice);
      spirits.push_back(spirit);
      offer.Set("card_idx_" + slot, spirit);
      offer.Set("card_grade_" + slot, game.random.Between(3, 5));
    } else {
      const auto& stones = game.content.Get("magic_stone_total").Rows();
      offer.Set("magicstone_idx_" + slot, stones.empty() ? 1 : game.random.OneOf(stones).Int("idx"));
      offer.Set("magicstone_grade_" + slot, game.random.Between(2, 4));
    }
  }
}

bool IsOpen(Game& game, Player& player, AdviceRewardType market) {
  return game.clock.Now() < player.One(TableOf(market)).Int("end_time");
}

void Advise(Game& game, Player& player, AdviceRewardType market) {
  OpenBlackMarket(game, player, market);
  PlayerRow advice = player.One("tbl_advice");
  advice.Set("advised_time", game.clock.Now());
  advice.Set("end_time", game.clock.Now() + kMarketSeconds);
  advice.Set("advice_type", static_cast<int>(market));
}

}  // namespace loopback
