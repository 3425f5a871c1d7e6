#pragma once

#include <array>
#include <string>
#include <string_view>

#include "server/call.h"

// Everything that can be given and paid.
namespace loopback {

// The numbers are the game's own: gifts and draws send them.
enum class AssetType : int {
  kNone = 0,
  kCard = 1,
  kItem = 2,
  kGold = 3,
  kSpiritStone = 4,
  kSummonPoint = 5,
  kMedal = 6,
  kPremiumTicket = 7,
  kCharacter = 8,
  kWing = 9,
  kRune = 10,  // no: 1 boss, 2 dungeon; grade: 1 low to 3 high
  kScroll = 11,
  kPiece = 12,
  kMagicStone = 13,
  kStar = 14,
  kSelectiveItem = 16,  // the player chooses one when taking the gift
  kStageWing = 17,
  kInsaneWing = 18,
  kRandomGift = 19,
};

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

enum class Rune : int { kBossLow, kBossMid, kBossHigh, kDungeonLow, kDungeonMid, kDungeonHigh };
std::string_view FieldOf(Rune rune);

struct Price {
  int gold = 0;
  int spiritStones = 0;
  int summonPoints = 0;
  int medals = 0;
  int premiumTickets = 0;
  int pieces = 0;
  int scrolls = 0;
  std::array<int, 6> runes{};  // by Rune
};

// Takes the price, or refuses the request and takes nothing.
bool Pay(Call& call, const Price& price);
int SpiritStones(Player& player);

}  // namespace loopback
