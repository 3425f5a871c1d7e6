#include "game/ui/price.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/ready_boxes.h"

namespace {

struct RuneWord {
  const char *name, *caption;
};
// By RuneDataType and RuneDataRankType
constexpr RuneWord kRuneTypes[] = {{"boss", "boss_capt"}, {"dungeon", "dungeon_capt"}};
constexpr RuneWord kRuneRanks[] = {{"low", "bronze_capt"}, {"mid", "silver_capt"}, {"high", "gold_capt"}};

// The last one for a name that nobody knows
template <size_t n>
size_t Find(const RuneWord (&words)[n], const std::string& name) {
  size_t i = 0;
  while (i + 1 < n && name != words[i].name) ++i;
  return i;
}

}  // namespace

Price Price::Runes(const std::string& type, const std::string& rank, int amount) {
  return {AssetType::kRune, amount, static_cast<RuneDataType>(Find(kRuneTypes, type)),
          static_cast<RuneDataRankType>(Find(kRuneRanks, rank))};
}

Price Price::OfItem(int itemNo) {
  const auto read = [itemNo](const char* field) {
    return ClientDb::GetDBAttribute("item", itemNo, field).ToInt();
  };
  const int gold = read("gold_price");
  return gold > 0 ? Gold(gold) : SpiritStones(read("spirit_stone_price"));
}

int Price::GetOwned() const {
  switch (currency) {
    case AssetType::kGold: return Me().GetGold();
    case AssetType::kSpiritStone: return Me().GetSpiritStone();
    case AssetType::kRune:
      return Me().GetRuneData(kRuneTypes[static_cast<int>(runeType)].name,
                              kRuneRanks[static_cast<int>(runeRank)].name);
    default: return 0;
  }
}

bool Price::CheckOwned() const {
  if (GetOwned() >= amount) return true;
  switch (currency) {
    case AssetType::kGold: ShowNotEnoughGoldBox(); break;
    case AssetType::kSpiritStone: ShowNotEnoughSpiritStoneBox(); break;
    default:
      PostUiCommand(
          UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("not_enough_rune_title"),
          Util::FormatText(ClientDb::GetCaption("not_enough_rune_content2"),
                           {ClientDb::GetCaption(kRuneRanks[static_cast<int>(runeRank)].caption),
                            ClientDb::GetCaption(kRuneTypes[static_cast<int>(runeType)].caption), amount}),
          UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
  }
  return false;
}

std::string Price::GetPicture() const {
  switch (currency) {
    case AssetType::kGold: return "Graphics/Lobby/UI/Image/Item/gold.png";
    case AssetType::kSpiritStone: return "Graphics/Lobby/UI/Image/Item/stone.png";
    default:
      return ClientDb::GetDBAttribute("rune_rank", "type", std::to_string(static_cast<int>(runeType) + 1),
                                      "rank_kind", std::to_string(static_cast<int>(runeRank) + 1),
                                      "icon_img_res_path")
          .ToString();
  }
}
