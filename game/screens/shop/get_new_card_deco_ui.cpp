/*
 * Presents one card at a time, with its pictures, name and element marks. A gained, promoted or
 * awakened card goes through SetCard, which fills the nodes and stores the name of the sequence
 * for its grade. Reveal plays that sequence, either straight away or when a curtain reports that
 * it has finished. A tap afterwards leads to the card's info or posts the close command, and hides
 * the screen unless another card has arrived in the meantime.
 */
#include "game/screens/shop/get_new_card_deco_ui.h"

#include <vector>

#include "game/app/util_game.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kFire = "Graphics/Lobby/Card/home_card_mark_fire.png";
constexpr const char* kWater = "Graphics/Lobby/Card/home_card_mark_water.png";
constexpr const char* kLight = "Graphics/Lobby/Card/home_card_mark_light.png";

// The order matters: ShowElements puts the first mark in the main place and the last in the
// second. A type not listed has no marks.
std::vector<const char*> GetElementMarks(CardType type) {
  switch (type) {
    case CardType::kFire: return {kFire};
    case CardType::kWater: return {kWater};
    case CardType::kLight: return {kLight};
    case CardType::kFireWater: return {kFire, kWater};
    case CardType::kFireLight: return {kFire, kLight};
    case CardType::kWaterLight: return {kWater, kLight};
    default: return {};
  }
}

}  // namespace

void GetNewCardDecoUi::Bind(LayoutBinder& layout) {
  // There is one picture and one sequence for each grade. Names count from 1, so index 0 belongs
  // to "pure_image_1" and "grade_1", which fits the name that SetCard builds from the grade.
  for (size_t i = 0; i < pictures_.size(); ++i) {
    layout.Bind("pure_image_" + std::to_string(i + 1), pictures_[i]);
    layout.Sequence("grade_" + std::to_string(i + 1));
  }
  layout.Bind("pure_image_mask_1", masks_[0]);
  layout.Bind("pure_image_mask_2", masks_[1]);
  layout.Bind("tl_property_mark_conn", element_);
  layout.Bind("br_property_mark_conn", secondElement_);
  layout.Bind("br_mark_wrapper_conn", secondElementPlace_);
  layout.Bind("name_label", name_);
  layout.Handle("SelfBtnSelector", this, &GetNewCardDecoUi::SelfBtnSelector);
  layout.Hear(UiCommandType::kShowNewCard, this, &GetNewCardDecoUi::OnCardGained);
  layout.Hear(UiCommandType::kShowPromotedCard, this, &GetNewCardDecoUi::OnCardPromoted);
  layout.Hear(UiCommandType::kShowRandomlyAwakenedCard, this, &GetNewCardDecoUi::OnCardAwakened);
  layout.Hear(UiCommandType::kCardCurtainFinished, this, &GetNewCardDecoUi::Reveal);
  layout.Hear(UiCommandType::kItemCurtainFinished, this, &GetNewCardDecoUi::Reveal);
  layout.Hear(UiCommandType::kHideNewCard, this, &GetNewCardDecoUi::Hide);
}

// -- What is shown

void GetNewCardDecoUi::OnCardGained(bool playCurtain, UiCommandType curtain, bool isNew, int cardNo,
                                    CardGrade grade, UiCommandType closeCommand) {
  // The card has to be set before the curtain is asked for, since Reveal does nothing while no
  // sequence is waiting.
  SetCard(cardNo, grade, isNew, closeCommand);
  if (playCurtain) {
    PostUiCommand(curtain);
  } else {
    Reveal();
  }
}

void GetNewCardDecoUi::OnCardPromoted() {
  int cardNo = 0;
  CardGrade grade = 1;
  Me().GetPromotedCardData(cardNo, grade);
  PresentChanged(cardNo, grade);
}

void GetNewCardDecoUi::OnCardAwakened() {
  std::vector<NewCardData> cards;
  Me().GetAcquiredNewCard(cards, "promote_card");
  // Of several acquired cards the first is shown, and with none the screen stays as it is.
  if (!cards.empty()) PresentChanged(cards.front().cardNo, cards.front().grade);
}

void GetNewCardDecoUi::PresentChanged(int cardNo, CardGrade grade) {
  // With kCloseOnly no further command follows when the player taps a card that is not new.
  SetCard(cardNo, grade, Me().IsFirstAcquireCard(cardNo, grade, UserData::Value::kDefaultModifier),
          UiCommandType::kCloseOnly);
  PostUiCommand(UiCommandType::kPlayCardCurtain);
  PlayLobbySound(LobbySoundType::kCardPromotion);
}

void GetNewCardDecoUi::SetCard(int cardNo, CardGrade grade, bool isNew, UiCommandType closeCommand) {
  // Tells SelfBtnSelector, which may be in the middle of posting the close command, that the
  // screen is needed again.
  hasNext_ = true;
  cardNo_ = cardNo;
  grade_ = grade;
  isNew_ = isNew;
  closeCommand_ = closeCommand;
  // Marks a reveal as pending: grade 3 stores "grade_3", and Reveal empties it again.
  waitingSequence_ = "grade_" + std::to_string(grade);
  // Works for both arrays, though their sizes differ. The masks, for example, read the fields
  // "card_image_mask_1" and "card_image_mask_2" of the card's row.
  const auto show = [cardNo](const auto& sprites, const std::string& field) {
    for (size_t i = 0; i < sprites.size(); ++i) {
      ShowPicture(sprites[i],
                  ClientDb::GetDBAttribute("card", cardNo, field + std::to_string(i + 1)).ToString());
    }
  };
  show(pictures_, "card_image_");
  show(masks_, "card_image_mask_");
  name_->SetCaption(
      ClientDb::GetCaption(ClientDb::GetDBAttribute("card", cardNo, "card_name_caption").ToString()));
  ShowElements();
}

void GetNewCardDecoUi::ShowElements() {
  const std::vector<const char*> marks = GetElementMarks(Util::ToCardType(cardNo_));
  if (!marks.empty()) ShowPicture(element_, marks.front());
  // For kFireWater the main place gets fire and the second water. With a single mark front and
  // back are the same, so the second place is hidden instead of repeating it.
  if (marks.size() > 1) ShowPicture(secondElement_, marks.back());
  secondElementPlace_->SetVisible(marks.size() > 1);
}

// The curtains also close for others.
void GetNewCardDecoUi::Reveal() {
  if (waitingSequence_.empty()) return;
  // The name is emptied as it is handed over, so the end of a later curtain, drawn for some other
  // screen, does not play this card again.
  GetTimeline()->RunSequence(std::exchange(waitingSequence_, ""));
  Show();
  PlayLobbySound(grade_ == kMaxCardGrade ? LobbySoundType::kCardAwakening
                                         : LobbySoundType::kSummonResultCard);
}

void GetNewCardDecoUi::SelfBtnSelector() {
  // Taps count only after the reveal has played to its end.
  if (!GetTimeline()->GetRunningSequence().empty()) return;
  // Must be cleared before the commands below. If one of them brings another card while it is
  // being posted, SetCard sets the flag again and the hide at the end is left out, which would
  // otherwise take the new card off the screen.
  hasNext_ = false;
  if (isNew_) {
    // The close command is handed to the card info here and not posted, so what comes next does
    // not start on top of the info.
    PostUiCommand(UiCommandType::kOpenOwnCardInfo, CardInfoViewType::kOwnCard,
                  ClientDb::ToId("card", cardNo_), grade_, Me().GetCardExp(cardNo_), closeCommand_, true);
  } else if (closeCommand_ != UiCommandType::kCloseOnly) {
    PostUiCommand(closeCommand_);
  }
  if (!hasNext_) PostUiCommand(UiCommandType::kHideNewCard);
}
