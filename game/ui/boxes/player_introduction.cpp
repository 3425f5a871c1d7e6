/*
 * Fills the labels and card tiles with what the LobbyContext holds about one user. Bind must run
 * before the other methods, which use the nodes directly. The cards are bound in the order of
 * kElements, so an index means the same element in both.
 */
#include "game/ui/boxes/player_introduction.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/box_tiles.h"

namespace {

constexpr CardType kElements[] = {CardType::kFire, CardType::kWater, CardType::kLight};

std::string DescribeLastPlay(int seconds) {
  const Util::ElapsedTime elapsed = Util::CalcElapsedTime(seconds);
  const auto describe = [](const char* captionId, int number) {
    return Util::FormatText(ClientDb::GetCaption(captionId), {number});
  };
  // The largest unit that is not zero wins and the rest is dropped: 2 days and 5 hours shows only
  // the 2. With no days or hours the minutes are shown, even if they are 0.
  if (elapsed.days > 0) return describe("last_connection_msg_day", elapsed.days);
  if (elapsed.hours > 0) return describe("last_connection_msg", elapsed.hours);
  return describe("last_connection_msg_min", elapsed.minutes);
}

}  // namespace

void PlayerIntroduction::Bind(LayoutBinder& layout) {
  layout.Bind("user_level_label_conn", rank_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("last_connection_label_conn", lastPlay_);
  layout.Bind("fire_card_conn", cards_[0]);
  layout.Bind("water_card_conn", cards_[1]);
  layout.Bind("light_card_conn", cards_[2]);
}

void PlayerIntroduction::ShowPlayer(const std::string& userId, UiCommandType returnCommand) {
  // The user data must be there already, as the result is dereferenced at once.
  const UserData& user = *LobbyContext::GetUserData(userId);
  rank_->SetCaption(Util::Int2Str(user.GetRank()));
  nickname_->SetCaption(user.GetNickName());
  lastPlay_->SetCaption(DescribeLastPlay(LobbyContext::GetCurTime() - user.GetLastPlayTime()));
  for (size_t i = 0; i < cards_.size(); ++i) {
    const CardData* card = user.GetCardDataFromDeck(kElements[i]);
    // An element without a card in the deck hides its tile, which then keeps its former content
    // unseen.
    cards_[i]->SetVisible(card != nullptr);
    auto* tile = dynamic_cast<CardTile*>(cards_[i].get());
    if (!tile || !card) continue;
    tile->SetCardData(card->cardNo, user.GetCardGradeFromDeck(kElements[i]), card->exp,
                      CardInfoViewType::kOtherPlayer, userId);
    tile->SetCallbackType(returnCommand);
  }
}

void PlayerIntroduction::SetCardsTouchEnabled(bool enabled) {
  for (const auto& card : cards_) card->SetTouchEnabled(enabled);
}
