/*
 * Shows one card as a small button and opens its information when touched. The SetCardData family
 * stores the card and draws it, and OpenCardInfo later builds its command from the stored values,
 * so picture and command stay in step. The touch goes through press_, which calls OpenCardInfo for
 * a tap and a hold alike. SetCardImage, SetCardLevel and SetCardGrade change only what is drawn.
 */
#include "game/screens/collection/small_card_button_ui.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

void SmallCardButtonUi::Bind(LayoutBinder& layout) {
  face_.Bind(layout, "grade_%d_image_conn");
  layout.Bind("self_btn_conn", button_);
  layout.Bind("grade_star_node_conn", stars_);
  layout.Bind("level_label_wrapper", level_);
  layout.Bind("level_image_conn", levelImage_);
  layout.Bind("card_level_label", levelLabel_);
  layout.Handle("SelfButtonSelector", this, &SmallCardButtonUi::SelfButtonSelector);
}

// -- The card

void SmallCardButtonUi::SetCardData(int cardNo, CardGrade grade, int experience, CardInfoViewType view) {
  // A button can be used again for another card, so the owner of the previous one is dropped
  // first. The versions with an owner set it after this call for that reason.
  ownerUserId_.clear();
  cardId_ = ClientDb::ToId("card", cardNo);
  grade_ = grade;
  experience_ = experience;
  view_ = view;
  // The return command starts anew with each card, so SetCallbackType has to come after
  // SetCardData.
  returnCommand_ = UiCommandType::kCloseOnly;
  SetCardImage(cardId_, grade);
  SetCardLevel(Util::ToCardLevel(experience));
  SetCardGrade(grade);
}

void SmallCardButtonUi::SetCardData(int cardNo, CardGrade grade, int experience, CardInfoViewType view,
                                    const std::string& ownerUserId) {
  SetCardData(cardNo, grade, experience, view);
  ownerUserId_ = ownerUserId;
}

void SmallCardButtonUi::SetCardDataByLevel(int cardNo, CardGrade grade, int level, CardInfoViewType view) {
  SetCardData(cardNo, grade, Util::ToCardExp(level), view);
  // The experience is worked out from the level for the information page. The caption is then set
  // to the level that was asked for, without relying on the way back from experience to level.
  SetCardLevel(level);
}

void SmallCardButtonUi::SetCardDataByLevel(int cardNo, CardGrade grade, int level, CardInfoViewType view,
                                           const std::string& ownerUserId) {
  SetCardDataByLevel(cardNo, grade, level, view);
  ownerUserId_ = ownerUserId;
}

void SmallCardButtonUi::SetCardImage(const std::string& cardId, CardGrade grade) {
  const int cardNo = ClientDb::ToNo("card", cardId);
  // Awakening changes nothing about the small picture.
  const std::string picture = GetSmallCardPicture(cardNo, std::min(grade, kMaxCardGrade - 1));
  // Only the choice of picture is capped. The face still receives the true grade, so a card of
  // kMaxCardGrade borrows the picture of the grade below and nothing else.
  face_.SetPictures(picture, cardNo, grade, UiManager::Get()->GetConst().smallCard);
}

void SmallCardButtonUi::SetCardLevel(int level) {
  levelLabel_->SetCaption(Util::Int2Str(level));
}

// -- Look and touch

void SmallCardButtonUi::SetLevelVisible(bool visible) {
  level_->SetVisible(visible);
}

void SmallCardButtonUi::SetGradeVisible(bool visible) {
  stars_->SetVisible(visible);
}

void SmallCardButtonUi::SetColor(engine::Color color) {
  Layer::SetColor(color);
  // The tint is passed on to the nodes below as well as to the layer itself.
  TintTree(this, color);
}

void SmallCardButtonUi::SetTouchEnabled(bool enabled) {
  button_->SetTouchEnabled(enabled);
}

void SmallCardButtonUi::SetParentView(engine::ScrollView* view) {
  button_->SetScrollView(view);
}

// A row that goes back to the pool under the finger must not open its card when it comes out again.
void SmallCardButtonUi::OnExit() {
  press_.End();
  Layer::OnExit();
}

void SmallCardButtonUi::SelfButtonSelector(engine::Object*, unsigned event) {
  press_.OnTouch(this, event);
}

// The owner decides the command: none means the player's own card, a system friend gets a message
// instead of a page, and anybody else's card is opened with his user id. The argument is not
// needed, as the button's own fields hold the card.
void SmallCardButtonUi::OpenCardInfo(SmallCardButtonUi*) {
  if (ownerUserId_.empty()) {
    PostUiCommand(UiCommandType::kOpenOwnCardInfo, view_, cardId_, grade_, experience_, returnCommand_,
                  false);
  } else if (LobbyContext::IsSystemFriend(ownerUserId_)) {
    ForceUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("system_friend_info_title"),
                   ClientDb::GetCaption("system_friend_info_desc"), UiCommandType::kCloseOnly,
                   MessageBoxBtnType::kConfirm);
  } else {
    PostUiCommand(UiCommandType::kOpenOtherPlayerCardInfo, ownerUserId_, cardId_, grade_, experience_,
                  returnCommand_, false);
  }
}
