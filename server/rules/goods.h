#pragma once

#include <array>
#include <string>
#include <string_view>

#include "game/data/game_types.h"
#include "server/call.h"

// Everything that can be given and paid.
namespace loopback {

struct Asset {
  AssetType type = AssetType::kNone;
  int no = 0;
  int grade = 0;
  int quantity = 1;
};

AssetType ToAssetType(std::string_view name);
// From the fields "asset_type", "asset_no", "asset_grade" and "asset_quantity"
Asset ReadAsset(const ContentRow& row);

void Give(Game& game, Player& player, const Asset& asset, std::string_view operation = {});

// Puts a gift into the mailbox.
void SendGift(Game& game, Player& player, const Asset& asset, const std::string& title,
              const std::string& text);

PlayerRow SendMail(Game& game, Player& player, const std::string& title, const std::string& text);

enum class Rune : int { kBossLow, kBossMid, kBossHigh, kDungeonLow, kDungeonMid, kDungeonHigh };
std::string_view FieldOf(Rune rune);

// In one or several currencies
struct Price {
  int gold = 0;
  int spiritStones = 0;
  int summonPoints = 0;
  int medals = 0;
  int premiumTickets = 0;
  int pieces = 0;
  int scrolls = 0;
  std::array<int, 6> runes{};  // by Rune

  bool operator==(const Price&) const = default;
  bool IsFree() const { return *this == Price(); }
  Price& operator+=(const Price& other);
  Price operator*(int count) const;
};

// What a row of any table asks for: its "gold_price", "medal_price", "boss_rune_low_price" ..., or the runes
// of its "price_rune_type".
Price PriceOf(const ContentRow& row);
// So much of the currency that rows call by this name: "gold", "spirit_stone", "summon_point" ...
Price PriceIn(std::string_view currency, int amount);

// Takes the price, or refuses the request and takes nothing.
bool Pay(Call& call, const Price& price);
int SpiritStones(Player& player);

}  // namespace loopback
