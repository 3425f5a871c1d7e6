/*
 * Turns what the player has got into UI commands, so that the giver needs to know none of the
 * screens that show it. Each function posts its arguments in a fixed order, which the listening
 * screens must take in the same order and types.
 */
#include "game/screens/shop/presentations.h"

#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

void PresentCard(int cardNo, CardGrade grade, bool isNew, UiCommandType closed, UiCommandType curtain) {
  // The curtain goes along even if there is none; the flag before it tells which case it is.
  const bool hasCurtain = curtain != UiCommandType::kCloseOnly;
  PostUiCommand(UiCommandType::kShowNewCard, hasCurtain, curtain, isNew, cardNo, grade, closed);
}

void PresentMagicStone(int serverNo, UiCommandType closed, const std::string& sequence) {
  PostUiCommand(UiCommandType::kShowNewMagicStone, serverNo, closed, sequence);
}

void PresentSummonResults(GachaType type, GachaPaymentType payment, const std::vector<Asset>& results) {
  PostUiCommand(UiCommandType::kShowSummonResults, type, payment, results);
}

void PresentSummonSeries(UiId page, GachaType type, GachaPaymentType payment, int count,
                         const std::vector<int>& discountLevels) {
  std::vector<Asset> results;
  // The summons are read under the keys "gacha1", "gacha2" and so on up to `count`, into one list.
  for (int i = 1; i <= count; ++i) Me().GetSummonGachaResult(results, "gacha" + std::to_string(i));
  // The results are posted before the animation is started.
  PostUiCommand(UiCommandType::kSetConsecutiveSummonResults, page, results, discountLevels);
  PostUiCommand(UiCommandType::kPlayConsecutiveSummon, type, payment);
}
