/*
 * Finds the path of a picture for a card, a magic stone or an asset. Some paths come from a column
 * of the game's tables, picked by grade, rank or type; other kinds of asset have a fixed file
 * instead.
 */
#include "game/screens/collection/table_pictures.h"

#include <iterator>

#include "game/data/client_db.h"

std::string GetSmallCardPicture(int cardNo, CardGrade grade) {
  // Each grade has a column of its own: grade 5 reads small_btn_image_5.
  return ClientDb::GetDBAttribute("card", cardNo, "small_btn_image_" + std::to_string(grade)).ToString();
}

std::string GetMagicStonePicture(int idx, MagicStoneRankType rank) {
  static constexpr const char* kRanks[] = {"none", "b", "a", "s", "ss"};
  const auto place = static_cast<size_t>(rank);
  // The names stand in the order of the enum's values, so 4 reads img_res_rank_ss. A value past
  // the end, or a negative one, which the cast makes huge, falls back to none.
  const std::string name = kRanks[place < std::size(kRanks) ? place : 0];
  return ClientDb::GetDBAttribute("magic_stone_total", idx, "img_res_rank_" + name).ToString();
}

std::string GetAssetPicture(const Asset& asset) {
  const auto read = [&asset](const char* table, const char* field) {
    return ClientDb::GetDBAttribute(table, asset.idx, field).ToString();
  };
  const std::string folder = "Graphics/Lobby/UI/Image/Item/";
  switch (asset.type) {
    case AssetType::kItem: return read("item", "image_res");
    case AssetType::kCharacter: return read("character", "reward_icon_image_res");
    case AssetType::kRune:
      // Runes take two keys, idx as the type and grade as the rank; the other tables here need idx
      // alone.
      return ClientDb::GetDBAttribute("rune_rank", "type", std::to_string(asset.idx), "rank_kind",
                                      std::to_string(asset.grade), "img_res_path")
          .ToString();
    case AssetType::kSelectiveItem: return read("selective_item", "img_res");
    case AssetType::kRandomGift: return read("random_gift", "img_res");
    // From here on idx plays no part: one picture serves the whole kind.
    case AssetType::kGold: return folder + "gold_item.png";
    case AssetType::kSpiritStone: return folder + "spirit_strone.png";
    case AssetType::kSummonPoint: return folder + "item_summon_point.png";
    case AssetType::kMedal: return folder + "medal_item.png";
    case AssetType::kPremiumTicket: return folder + "item_primium ticket.png";
    case AssetType::kWing: return folder + "item_wing.png";
    case AssetType::kScroll: return folder + "item_magic_stone_ticket.png";
    case AssetType::kPiece: return folder + "item_magic_stone_piece.png";
    case AssetType::kStageWing: return folder + "item_infinite_flight.png";
    case AssetType::kInsaneWing: return folder + "item_insane_wing.png";
    default: return folder + "item_question.png";
  }
}
