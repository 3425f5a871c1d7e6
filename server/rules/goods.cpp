#include "server/rules/goods.h"

#include <algorithm>

#include "game/data/user_data.h"
#include "server/rules/cards.h"
#include "server/rules/magic_stones.h"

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

constexpr std::string_view kRuneFields[] = {"boss_low",    "boss_mid",    "boss_high",
                                            "dungeon_low", "dungeon_mid", "dungeon_high"};

void GiveItem(Player& player, const Asset& asset, std::string_view operation) {
  if (PlayerRow item = player.FindWhere("tbl_item", "idx", asset.no)) {
    item.Add("cnt", asset.quantity, operation);
  } else {
    player.AddRow("tbl_item", {{"idx", asset.no}, {"cnt", asset.quantity}}, operation);
  }
}

void GiveCharacter(Player& player, int character) {
  if (!player.FindWhere("tbl_character", "idx", character))
    player.AddRow("tbl_character", {{"idx", character}});
}

void GiveRune(Player& player, const Asset& asset, std::string_view operation) {
  const int rank = std::clamp(asset.grade, 1, 3) - 1;
  player.One("tbl_rune").Add(kRuneFields[(asset.no == 2 ? 3 : 0) + rank], asset.quantity, operation);
  static constexpr const char* kCollected[] = {"low", "mid", "high"};
  for (PlayerRow mission : player.Rows("tbl_rune_mission")) {
    if (mission.Int("type") == asset.no) mission.Add(kCollected[rank], asset.quantity);
  }
}

}  // namespace

AssetType ToAssetType(std::string_view name) {
  for (const auto& [known, type] : kAssetNames) {
    if (known == name) return type;
  }
  return AssetType::kNone;
}

Asset ReadAsset(const ContentRow& row) {
  return {ToAssetType(row.Text("asset_type")), row.Int("asset_no"), row.Int("asset_grade"),
          row.Int("asset_quantity", 1)};
}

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
    case AssetType::kWing: balance.Add("play_coin", asset.quantity, operation); break;
    case AssetType::kStageWing:
      player.One("tbl_playcoin").Add("wing_stage", asset.quantity, operation);
      break;
    case AssetType::kInsaneWing:
      player.One("tbl_playcoin").Add("wing_insane", asset.quantity, operation);
      break;
    case AssetType::kCharacter: GiveCharacter(player, asset.no); break;
    case AssetType::kRune: GiveRune(player, asset, operation); break;
    case AssetType::kScroll:
      player.One("tbl_magicstone_conf").Add("scroll", asset.quantity, operation);
      break;
    case AssetType::kPiece: GivePieces(game, player, asset.quantity, operation); break;
    case AssetType::kMagicStone:
      for (int i = 0; i < asset.quantity; ++i) GiveMagicStone(game, player, asset.no, asset.grade, operation);
      break;
    // These are opened from the mailbox.
    case AssetType::kSelectiveItem:
    case AssetType::kRandomGift: SendGift(game, player, asset, "", ""); break;
    case AssetType::kNone: break;
  }
}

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
  return balance.Int("spirit_stone") + balance.Int("spirit_stone_from_cash");
}

bool Pay(Call& call, const Price& price) {
  Player& player = call.Me();
  PlayerRow balance = player.One("tbl_balance");
  PlayerRow stones = player.One("tbl_magicstone_conf");
  PlayerRow runes = player.One("tbl_rune");

  Refusal missing = Refusal::kNone;
  if (balance.Int("gold") < price.gold) missing = Refusal::kNotEnoughGold;
  if (SpiritStones(player) < price.spiritStones) missing = Refusal::kNotEnoughSpiritStones;
  if (balance.Int("summon_point") < price.summonPoints) missing = Refusal::kNotEnoughPoints;
  if (balance.Int("medal") < price.medals) missing = Refusal::kNotEnoughMedals;
  if (balance.Int("premium_ticket") < price.premiumTickets) missing = Refusal::kNotEnoughTickets;
  if (stones.Int("piece") < price.pieces) missing = Refusal::kNotEnoughPieces;
  if (stones.Int("scroll") < price.scrolls) missing = Refusal::kNotEnoughTickets;
  for (int rune = 0; rune < 6; ++rune) {
    if (runes.Int(kRuneFields[rune]) < price.runes[rune]) missing = Refusal::kNotEnoughRunes;
  }
  if (missing != Refusal::kNone) {
    call.Refuse(missing);
    return false;
  }

  balance.Add("gold", -price.gold);
  int free = std::min(price.spiritStones, balance.Int("spirit_stone"));
  balance.Add("spirit_stone", -free);
  balance.Add("spirit_stone_from_cash", free - price.spiritStones);
  balance.Add("summon_point", -price.summonPoints);
  balance.Add("medal", -price.medals);
  balance.Add("premium_ticket", -price.premiumTickets);
  stones.Add("piece", -price.pieces);
  stones.Add("scroll", -price.scrolls);
  for (int rune = 0; rune < 6; ++rune) runes.Add(kRuneFields[rune], -price.runes[rune]);
  return true;
}

}  // namespace loopback
