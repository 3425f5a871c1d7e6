/*
 * Moves goods into and out of a player's tables. Rows of content become an Asset or a Price; Give
 * hands an asset to the table or rule that keeps its type, and Pay takes a price off or refuses.
 * The table of currencies links each field of Price with its column, its place and its refusal, so
 * adding, multiplying, reading and paying all run through the same lines. Runes are handled beside
 * it by an index that Price, kRuneFields and the enum Rune share.
 */
#include "server/rules/goods.h"

#include <algorithm>
#include <stdexcept>

#include "server/rules/cards.h"
#include "server/rules/magic_stones.h"
#include "server/rules/wings.h"

namespace loopback {
namespace {

constexpr std::pair<std::string_view, AssetType> kAssetNames[] = {
    {"card", AssetType::kCard},
    {"item", AssetType::kItem},
    {"gold", AssetType::kGold},
    {"spirit_stone", AssetType::kSpiritStone},
    {"summon_point", AssetType::kSummonPoint},
    {"medal", AssetType::kMedal},
    {"premium_ticket", AssetType::kPremiumTicket},
    {"character", AssetType::kCharacter},
    {"wing", AssetType::kWing},
    {"rune", AssetType::kRune},
    {"scroll", AssetType::kScroll},
    {"piece", AssetType::kPiece},
    {"magicstone", AssetType::kMagicStone},
    {"star", AssetType::kStar},
    {"selective_item", AssetType::kSelectiveItem},
    {"wing_stage", AssetType::kStageWing},
    {"wing_insane", AssetType::kInsaneWing},
    {"random_gift", AssetType::kRandomGift},
    // The attendance board has names of its own for these two.
    {"magic_stone", AssetType::kMagicStone},
    {"selectiveitem", AssetType::kSelectiveItem},
};

// The order is fixed: FieldOf uses the value of a Rune as the index, Price::runes has the same
// places, and GiveRune expects the dungeon runes three places after the boss runes.
constexpr std::string_view kRuneFields[] = {"boss_low",    "boss_mid",    "boss_high",
                                            "dungeon_low", "dungeon_mid", "dungeon_high"};

struct Currency {
  std::string_view name;  // of the field in the player's table
  // Points to the member of Price, so one loop can serve all currencies.
  int Price::*amount;
  std::string_view table;
  Refusal missing;
};

constexpr Currency kCurrencies[] = {
    {"gold", &Price::gold, "tbl_balance", Refusal::kNotEnoughGold},
    {"spirit_stone", &Price::spiritStones, "tbl_balance", Refusal::kNotEnoughSpiritStones},
    {"summon_point", &Price::summonPoints, "tbl_balance", Refusal::kNotEnoughPoints},
    {"medal", &Price::medals, "tbl_balance", Refusal::kNotEnoughMedals},
    {"premium_ticket", &Price::premiumTickets, "tbl_balance", Refusal::kNotEnoughTickets},
    {"piece", &Price::pieces, "tbl_magicstone_conf", Refusal::kNotEnoughPieces},
    {"scroll", &Price::scrolls, "tbl_magicstone_conf", Refusal::kNotEnoughTickets},
};
// Holds as long as Price consists of ints alone: 7 currencies and 6 runes make 13. A new amount in
// Price stops the build until it has a line in the table.
static_assert((std::size(kCurrencies) + std::size(kRuneFields)) * sizeof(int) == sizeof(Price),
              "A currency without a line here would cost nothing.");

void GiveItem(Player& player, const Asset& asset, std::string_view operation) {
  if (PlayerRow item = player.FindWhere("tbl_item", "idx", asset.no)) {
    item.Add("cnt", asset.quantity, operation);
  } else {
    player.AddRow("tbl_item", {{"idx", asset.no}, {"cnt", asset.quantity}}, operation);
  }
}

void GiveCharacter(Player& player, int character) {
  // A second copy of a character changes nothing.
  if (!player.FindWhere("tbl_character", "idx", character))
    player.AddRow("tbl_character", {{"idx", character}});
}

void GiveRune(Player& player, const Asset& asset, std::string_view operation) {
  const int rank = std::clamp(asset.grade, 1, 3) - 1;
  // Number 2 means the dungeon runes, any other the boss runes: number 2 with grade 3 gives index
  // 3 + 2 = 5, "dungeon_high". Grades outside 1 to 3 are drawn to the nearest.
  player.One("tbl_rune").Add(kRuneFields[(asset.no == 2 ? 3 : 0) + rank], asset.quantity, operation);
  static constexpr const char* kCollected[] = {"low", "mid", "high"};
  // Missions for this type of rune count what is given here, by rank; runes spent later don't
  // lower them.
  for (PlayerRow mission : player.Rows("tbl_rune_mission")) {
    if (mission.Int("type") == asset.no) mission.Add(kCollected[rank], asset.quantity);
  }
}

}  // namespace

AssetType ToAssetType(std::string_view name) {
  for (const auto& [known, type] : kAssetNames) {
    if (known == name) return type;
  }
  // An unknown name isn't an error: Give does nothing for kNone.
  return AssetType::kNone;
}

Asset ReadAsset(const ContentRow& row) {
  // A row without a quantity means one piece.
  return {ToAssetType(row.Text("asset_type")), row.Int("asset_no"), row.Int("asset_grade"),
          row.Int("asset_quantity", 1)};
}

// Credits the asset at once, except for the kinds that are opened from the mailbox, which become
// gifts. Gold also goes into the count of what was ever won; cards are counted by GiveCard.
void Give(Game& game, Player& player, const Asset& asset, std::string_view operation) {
  PlayerRow balance = player.One("tbl_balance");
  switch (asset.type) {
    case AssetType::kCard: GiveCard(game, player, asset.no, asset.grade, asset.quantity, operation); break;
    case AssetType::kItem: GiveItem(player, asset, operation); break;
    case AssetType::kGold:
      balance.Add("gold", asset.quantity, operation);
      CountAcquired(player, 1, asset.quantity);
      break;
    case AssetType::kSpiritStone: balance.Add("spirit_stone", asset.quantity, operation); break;
    case AssetType::kSummonPoint: balance.Add("summon_point", asset.quantity, operation); break;
    case AssetType::kMedal: balance.Add("medal", asset.quantity, operation); break;
    case AssetType::kPremiumTicket: balance.Add("premium_ticket", asset.quantity, operation); break;
    case AssetType::kStar: balance.Add("star", asset.quantity, operation); break;
    case AssetType::kWing: AddWings(game, player, Wing::kNormal, asset.quantity, operation); break;
    case AssetType::kStageWing: AddWings(game, player, Wing::kStage, asset.quantity, operation); break;
    case AssetType::kInsaneWing: AddWings(game, player, Wing::kInsane, asset.quantity, operation); break;
    case AssetType::kCharacter: GiveCharacter(player, asset.no); break;
    case AssetType::kRune: GiveRune(player, asset, operation); break;
    case AssetType::kScroll:
      player.One("tbl_magicstone_conf").Add("scroll", asset.quantity, operation);
      break;
    case AssetType::kPiece: GivePieces(game, player, asset.quantity, operation); break;
    case AssetType::kMagicStone:
      // Stones aren't stacked as a quantity; each is given by a call of its own.
      for (int i = 0; i < asset.quantity; ++i) GiveMagicStone(game, player, asset.no, asset.grade, operation);
      break;
    // These are opened from the mailbox.
    case AssetType::kSelectiveItem:
    case AssetType::kRandomGift: SendGift(game, player, asset, "", ""); break;
    case AssetType::kNone: break;
  }
}

// Only stores the asset in the mailbox and credits nothing yet. The type is written as a number,
// so the values of AssetType must not change while such rows exist.
void SendGift(Game& game, Player& player, const Asset& asset, const std::string& title,
              const std::string& text) {
  player.AddRow("tbl_gift", {{"recv_time", game.clock.Now()},
                             {"title", title},
                             {"content", text},
                             {"type", 1},
                             {"asset_type", static_cast<int>(asset.type)},
                             {"asset_idx", asset.no},
                             {"asset_grade", asset.grade},
                             {"asset_quantity", asset.quantity}});
}

PlayerRow SendMail(Game& game, Player& player, const std::string& title, const std::string& text) {
  return player.AddRow("tbl_mail", {{"recv_time", game.clock.Now()}, {"title", title}, {"content", text}});
}

std::string_view FieldOf(Rune rune) {
  return kRuneFields[static_cast<int>(rune)];
}

int SpiritStones(Player& player) {
  PlayerRow balance = player.One("tbl_balance");
  // The earned and the bought stones together are what the player can spend.
  return balance.Int("spirit_stone") + balance.Int("spirit_stone_from_cash");
}

Price& Price::operator+=(const Price& other) {
  // The table names each amount outside the runes, so a currency added there is summed without a
  // change here.
  for (const Currency& currency : kCurrencies) this->*currency.amount += other.*currency.amount;
  for (size_t rune = 0; rune < runes.size(); ++rune) runes[rune] += other.runes[rune];
  return *this;
}

Price Price::operator*(int count) const {
  Price total;
  for (const Currency& currency : kCurrencies) total.*currency.amount = this->*currency.amount * count;
  for (size_t rune = 0; rune < runes.size(); ++rune) total.runes[rune] = runes[rune] * count;
  return total;
}

Price PriceOf(const ContentRow& row) {
  Price price;
  for (const Currency& currency : kCurrencies) {
    price.*currency.amount = row.Int(std::string(currency.name) + "_price");
  }
  // A row can also name one rune and give its amount as "price": "dungeon" and "mid" with 20 make
  // "dungeon_mid" and put 20 into runes[4], on top of what that rune's own column asks.
  const std::string wanted = row.Text("price_rune_type") + "_" + row.Text("price_rune_rank_type");
  for (size_t rune = 0; rune < price.runes.size(); ++rune) {
    std::string column(kRuneFields[rune]);  // "boss_low" is paid by "boss_rune_low_price"
    column.insert(column.find('_'), "_rune");
    price.runes[rune] = row.Int(column + "_price") + (wanted == kRuneFields[rune] ? row.Int("price") : 0);
  }
  return price;
}

// Makes a price in one currency by its name in the table above; runes aren't found here and end in
// the exception.
Price PriceIn(std::string_view name, int amount) {
  for (const Currency& currency : kCurrencies) {
    if (currency.name != name) continue;
    Price price;
    price.*currency.amount = amount;
    return price;
  }
  throw std::runtime_error("no currency " + std::string(name));  // better than free
}

// Takes the whole price or nothing: all amounts are checked before the first one is taken off, so
// a refusal leaves the player's tables as they were.
bool Pay(Call& call, const Price& price) {
  Player& player = call.Me();
  PlayerRow balance = player.One("tbl_balance");
  PlayerRow runes = player.One("tbl_rune");

  // Bought spirit stones lie in a purse of their own, and go last.
  const int fromCash = std::max(0, price.spiritStones - balance.Int("spirit_stone"));
  // Only one refusal is sent. Each shortage replaces the one before, so when both gold and runes
  // are missing the player hears of the runes.
  Refusal missing = Refusal::kNone;
  for (const Currency& currency : kCurrencies) {
    int owned = player.One(currency.table).Int(currency.name);
    // The column of the table holds only the earned stones, so without this line bought ones
    // couldn't pay.
    if (currency.amount == &Price::spiritStones) owned = SpiritStones(player);
    if (owned < price.*currency.amount) missing = currency.missing;
  }
  for (size_t rune = 0; rune < price.runes.size(); ++rune) {
    if (runes.Int(kRuneFields[rune]) < price.runes[rune]) missing = Refusal::kNotEnoughRunes;
  }
  if (missing != Refusal::kNone) {
    call.Refuse(missing);
    return false;
  }

  for (const Currency& currency : kCurrencies) {
    player.One(currency.table).Add(currency.name, -(price.*currency.amount));
  }
  // The part that the earned stones couldn't cover: with 30 of them and a price of 50 it is 20,
  // and with 50 or more it is 0. It was worked out before the loop above changed the balance.
  balance.Add("spirit_stone_from_cash", -fromCash);
  for (size_t rune = 0; rune < price.runes.size(); ++rune) runes.Add(kRuneFields[rune], -price.runes[rune]);
  return true;
}

}  // namespace loopback
