#include "game/screens/collection/table_pictures.h"

#include <iterator>

#include "game/data/client_db.h"

std::string GetSmallCardPicture(int cardNo, CardGrade grade) {
  return ClientDb::GetDBAttribute("card", cardNo, "small_btn_image_" + std::to_string(grade)).ToString();
}

std::string GetMagicStonePicture(int idx, MagicStoneRankType rank) {
  static constexpr const char* kRanks[] = {"none", "b", "a", "s", "ss"};
  const auto place = static_cast<size_t>(rank);
  const std::string name = kRanks[place < std::size(kRanks) ? place : 0];
  return ClientDb::GetDBAttribute("magic_stone_total", idx, "img_res_rank_" + name).ToString();
}
