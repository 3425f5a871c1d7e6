/*
 * Works out the time left in the black market and supplies the texts that its deals share.
 */
#include "game/screens/shop/black_market_deal.h"

#include <algorithm>

#include "game/app/util_convert.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

int BlackMarketHours::GetSecondsLeft() const {
  // Never below 0, so an end that has passed and the 0 set by Close both count as closed.
  return std::max(endTime_ - LobbyContext::GetCurTime(), 0);
}

bool BlackMarketHours::CheckOpen() const {
  if (GetSecondsLeft() > 0) return true;
  ShowOneButtonMessageBox("close_black_market_title", "close_black_market_desc",
                          UiCommandType::kCloseBlackMarketTimeOver);
  return false;
}

void BlackMarketDeal::ShowTime(int seconds) {
  // Minutes and seconds: 125 becomes 2 and 5.
  time_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("black_market_remaind_time"), {seconds / 60, seconds % 60}));
}

std::string BlackMarketDeal::GetInfo() const {
  // The kind is first turned into a summon type, whose number finds the row with the caption's id.
  const auto type = static_cast<int>(Util::BlackMarketKindToBlackMarketSummonType(kind_));
  return ClientDb::GetCaption(
      ClientDb::GetDBAttribute("item_black_market", "idx", Util::Int2Str(type), "info_capt_id").ToString());
}
