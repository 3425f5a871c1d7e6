#include "game/ui/boxes/box_friend.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/box_tiles.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr CardType kElements[] = {CardType::kFire, CardType::kWater, CardType::kLight};

std::string DescribeLastPlay(int seconds) {
  const Util::ElapsedTime elapsed = Util::CalcElapsedTime(seconds);
  const auto describe = [](const char* captionId, int number) {
    return Util::FormatText(ClientDb::GetCaption(captionId), {number});
  };
  if (elapsed.days > 0) return describe("last_connection_msg_day", elapsed.days);
  if (elapsed.hours > 0) return describe("last_connection_msg", elapsed.hours);
  return describe("last_connection_msg_min", elapsed.minutes);
}

}  // namespace

void MessageBoxUi::RequestFriendBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("user_level_label_conn", rank_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("last_connection_label_conn", lastPlay_);
  layout.Bind("friend_title_label_conn", title_);
  layout.Bind("friend_msg_label_conn", message_);
  layout.Bind("friend_box_btn_1_conn", firstButton_);
  layout.Bind("friend_box_btn_2_conn", secondButton_);
  layout.Bind("fire_card_conn", cards_[0]);
  layout.Bind("water_card_conn", cards_[1]);
  layout.Bind("light_card_conn", cards_[2]);
}

void MessageBoxUi::RequestFriendBox::Open(const UiCommand& command) {
  RequestFriendMessageBoxData request;
  request.LoadFromStream(command.Payload());
  screen_.SetReply(1, request.firstButton.command);
  screen_.SetReply(2, request.secondButton.command);
  SetButtonPicture(firstButton_.get(), request.firstButton.type);
  SetButtonPicture(secondButton_.get(), request.secondButton.type);
  Show();
  FillRequesetFriendBox(request);
}

void MessageBoxUi::RequestFriendBox::FillRequesetFriendBox(const RequestFriendMessageBoxData& request) {
  title_->SetCaption(request.title);
  message_->SetCaption(request.content);
  const UserData* user = LobbyContext::GetUserData(request.userId);
  if (user) {
    rank_->SetCaption(std::to_string(user->GetRank()));
    nickname_->SetCaption(user->GetNickName());
    lastPlay_->SetCaption(DescribeLastPlay(LobbyContext::GetCurTime() - user->GetLastPlayTime()));
  }
  for (size_t i = 0; i < cards_.size(); ++i) {
    const CardData* card = user ? user->GetCardDataFromDeck(kElements[i]) : nullptr;
    cards_[i]->SetVisible(card != nullptr);
    cards_[i]->SetTouchEnabled(card && request.flag);
    auto* tile = dynamic_cast<CardTile*>(cards_[i].get());
    if (!tile || !card) continue;
    tile->SetCardData(card->cardNo, user->GetCardGradeFromDeck(kElements[i]), card->exp,
                      CardInfoViewType::kOtherPlayer, request.userId);
    tile->SetCallbackType(request.command);
  }
}

void MessageBoxUi::RequestFriendBox::Show() {
  BaseMessageBox::Show();
  SetUsable(true);
}

void MessageBoxUi::RequestFriendBox::Hide() {
  BaseMessageBox::Hide();
  SetUsable(false);
}

void MessageBoxUi::RequestFriendBox::SetUsable(bool usable) {
  firstButton_->SetTouchEnabled(usable);
  secondButton_->SetTouchEnabled(usable);
  for (const auto& card : cards_) card->SetTouchEnabled(usable);
  isShowing_ = usable;
}

void MessageBoxUi::RequestFriendBox::BeforeAnswer() {
  if (isShowing_) UiManager::Get()->SetFriendshipRequestType(FriendshipRequestType::kNone);
}
