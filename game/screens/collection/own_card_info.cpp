/*
 * Looks the card up among the player's own and posts the command that opens its information, with
 * the experience taken from the record found.
 */
#include "game/screens/collection/own_card_info.h"

#include "game/data/card_rules.h"
#include "game/data/data_records.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

void OpenOwnCardInfo(const std::string& cardId, CardGrade grade) {
  const CardData* card = Me().FindCardData(cardId);
  if (!card) return;
  PostUiCommand(UiCommandType::kOpenOwnCardInfo, CardInfoViewType::kOwnCard, cardId,
                grade > 0 ? grade : Util::GetHighestGrade(card, 1), card->exp, UiCommandType::kCloseOnly,
                false);
}
