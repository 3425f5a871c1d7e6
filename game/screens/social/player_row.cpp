/*
 * Helpers shared by the rows and popups that tell of a player: his place, his deck and the time
 * left in the weekly ranking. They keep no state of their own, but write to the widgets passed in
 * or return a text.
 */
#include "game/screens/social/player_row.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/widget_parts.h"

void ShowPlace(const Ref<engine::Sprite>& medal, const Ref<engine::BitmapLabel>& number, int place) {
  const bool hasMedal = place <= 3;
  medal->SetVisible(hasMedal);
  number->SetVisible(!hasMedal);
  number->SetCaption(Util::Int2Str(place));
  if (hasMedal) {
    ShowPicture(medal, "Graphics/Lobby/UI/Image/Result_of_combat/rank_" + Util::Int2Str(place) + ".png");
  }
}

void ShowDeck(const DeckCards& cards, const std::string& userId) {
  const UserData& owner = *LobbyContext::GetUserData(userId);
  // The order ties each element to a widget, so callers have to bind their cards as fire, water,
  // light.
  const CardType elements[] = {CardType::kFire, CardType::kWater, CardType::kLight};
  for (size_t i = 0; i < cards.size(); ++i) {
    const CardData* card = owner.GetCardDataFromDeck(elements[i]);
    cards[i]->SetVisible(card != nullptr);
    if (!card) continue;
    cards[i]->SetCardData(card->cardNo, owner.GetCardGradeFromDeck(elements[i]), card->exp,
                          CardInfoViewType::kOtherPlayer, userId);
    cards[i]->SetLevelVisible(true);
  }
}

std::string GetRemainWeeklyTimeText() {
  return GetRemainWeeklyTimeText(Me().GetWeeklyId());
}

std::string GetRemainWeeklyTimeText(int weeklyId) {
  const bool isRunning = LobbyContext::GetCurWeeklyId() == weeklyId;
  // A week other than the current one is over and counts as 0 seconds, which ends in the minutes
  // text with a 0.
  const int seconds = isRunning ? LobbyContext::GetRemainWeeklyTime() : 0;
  const auto format = [](const char* captionId, int number) {
    return Util::FormatText(ClientDb::GetCaption(captionId), {number});
  };
  // The largest unit that fits is used, rounded down: 200000 seconds give 2 days, 7000 give 1
  // hour, and 59 give 0 minutes.
  if (seconds >= 86400) return format("remain_day_time", seconds / 86400);
  if (seconds >= 3600) return format("remain_hour_time", seconds / 3600);
  return format("remain_min_time", seconds / 60);
}
