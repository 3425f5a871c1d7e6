/*
 * Draws one large card slot with picture, grade, cost, level and strength, and hands presses to a
 * callback. SetSlotProperty dresses the slot in an element and SetCardData puts a card into it.
 * The strength shown includes a bonus for the slot's element, so the element has to be set before
 * the figures are worked out. For a card the user owns, experience, copies and magic stone come
 * from the user data, and commands about crystals and stones make a visible slot read them again.
 */
#include "game/screens/collection/card_big_button_ui.h"

#include <algorithm>

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

namespace {

// The three double elements share ground and border and differ only in their mark. Their null
// costMark tells SetSlotProperty to leave the cost picture as it is.
constexpr struct {
  CardType element;
  const char *ground, *border, *mark, *costMark;
} kLooks[] = {
    {CardType::kFire, "Graphics/Lobby/Card/card_btn_big_bg_fire.png",
     "Graphics/Lobby/Card/card_btn_big_2_fire.png", "Graphics/Lobby/UI/Image/mark_fire.png",
     "Graphics/Lobby/UI/Image/big_cost_mark_fire.png"},
    {CardType::kWater, "Graphics/Lobby/Card/card_btn_big_bg_water.png",
     "Graphics/Lobby/Card/card_btn_big_2_water.png", "Graphics/Lobby/UI/Image/mark_water.png",
     "Graphics/Lobby/UI/Image/big_cost_mark_water.png"},
    {CardType::kLight, "Graphics/Lobby/Card/card_btn_big_bg_light.png",
     "Graphics/Lobby/Card/card_btn_big_2_light.png", "Graphics/Lobby/UI/Image/mark_light.png",
     "Graphics/Lobby/UI/Image/big_cost_mark_light.png"},
    {CardType::kFireWater, "Graphics/Lobby/Card/card_btn_big_bg_dual.png",
     "Graphics/Lobby/Card/card_btn_big_2_dual.png", "Graphics/Lobby/Card/card_btn_big_1_firewater.png",
     nullptr},
    {CardType::kFireLight, "Graphics/Lobby/Card/card_btn_big_bg_dual.png",
     "Graphics/Lobby/Card/card_btn_big_2_dual.png", "Graphics/Lobby/Card/card_btn_big_1_firelight.png",
     nullptr},
    {CardType::kWaterLight, "Graphics/Lobby/Card/card_btn_big_bg_dual.png",
     "Graphics/Lobby/Card/card_btn_big_2_dual.png", "Graphics/Lobby/Card/card_btn_big_1_waterlight.png",
     nullptr},
};

std::string GetPicture(int cardNo, CardGrade grade) {
  // The database has one picture column per grade: grade 3 reads big_btn_image_3.
  return ClientDb::GetDBAttribute("card", cardNo, "big_btn_image_" + std::to_string(grade)).ToString();
}

}  // namespace

void CardBigButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("bg_button_conn", button_);
  layout.Bind("border_conn", border_);
  layout.Bind("card_image_conn", picture_);
  for (size_t i = 0; i < stars_.size(); ++i) {
    layout.Bind("grade_star_" + std::to_string(i + 1) + "_conn", stars_[i]);
  }
  layout.Bind("node_grade_star_6", star6_);
  layout.Bind("label_grade_star_6_count", copies_);
  layout.Bind("sprite_grade_star_6_bg", copiesGround_);
  layout.Bind("card_mark_conn", elementMark_);
  layout.Bind("today_mark_node", todayMark_);
  layout.Bind("affinity_label_conn", level_);
  layout.Bind("reinforce_label_conn", reinforcement_);
  layout.Bind("cost_label_conn", cost_);
  layout.Bind("cost_bg_conn", costMark_);
  layout.Bind("sprite_level_info", levelInfo_);
  layout.Bind("sprite_effect_mark_image", effectMark_);
  layout.Bind("node_selection", selection_);
  layout.Bind("sprite_question_mark", questionMark_);
  layout.Bind("sprite_empty_bg", emptyGround_);
  layout.Bind("magic_stone_icon_image", magicStoneIcon_);
  layout.Bind("node_card_name", nameNode_);
  layout.Bind("label_name", name_);
  layout.Handle("BgButtonSelector", this, &CardBigButtonUi::SelfButtonSelector);
  // One handler serves all three commands, because UpdateCardInfo works out every figure afresh
  // whatever has changed.
  layout.Hear(UiCommandType::kCrystalUsed, this, &CardBigButtonUi::OnCardChanged);
  layout.Hear(UiCommandType::kMagicStoneEquipped, this, &CardBigButtonUi::OnCardChanged);
  layout.Hear(UiCommandType::kMagicStoneDetached, this, &CardBigButtonUi::OnCardChanged);
}

void CardBigButtonUi::OnNodesLoaded() {
  // Kept because tinting the whole slot also paints this label; SetColor puts the colour back. It
  // has to be read before the first tint.
  copiesColor_ = copies_->GetColor();
  for (const auto& part : {elementMark_, effectMark_, questionMark_, emptyGround_, magicStoneIcon_}) {
    part->SetVisible(false);
  }
  SetTodayMarkVisible(false);
  SetCardSelectionVisible(false);
}

// The layout around the card has given it its size by now, to which it returns after a press.
void CardBigButtonUi::OnEnter() {
  Layer::OnEnter();
  button_->SetActorObject(this);
}

void CardBigButtonUi::OnCardChanged() {
  // An empty slot has the number -1 and no figures to refresh.
  if (IsVisible() && cardNo_ != -1) UpdateCardInfo(false);
}

// -- The card

void CardBigButtonUi::SetCardData(int cardNo, CardGrade grade, int experience, bool showInfo,
                                  int magicStoneNo, bool randomDeck) {
  // Stored before the check, so a number that the database does not list still replaces the former
  // card. In that case the picture, cost figure, level and strength are hidden and the remaining
  // parts are left as they were.
  cardNo_ = cardNo;
  grade_ = grade;
  experience_ = experience;
  const bool listed = ClientDb::VerifyNo("card", cardNo);
  SetCardImageVisible(listed);
  if (!listed) {
    cost_->SetVisible(false);
    SetCardLevelVisible(false);
    return;
  }
  // Draws from cardNo_ and grade_, which therefore had to be stored first.
  SetGradeData(grade);
  for (const auto& part : {effectMark_, questionMark_, emptyGround_}) part->SetVisible(false);
  SetCardSelectionVisible(false);
  SetCardCostVisible(showInfo);
  SetCardLevelVisible(showInfo);
  SetLevelInfoImageVisible(showInfo);
  // `experience` counts only for a card the user does not own; for an owned one UpdateCardInfo
  // replaces it with the user's own.
  if (showInfo) UpdateCardInfo(randomDeck);
  SetMagicStoneIconImage(magicStoneNo);
}

void CardBigButtonUi::SetGradeData(CardGrade grade) {
  ShowPicture(picture_, GetPicture(cardNo_, grade));
  SetCardGradeVisible(true, grade_);
}

void CardBigButtonUi::SetCardImgae(int cardNo, CardGrade grade) {
  // Unlike SetCardData, an unlisted number hides the picture but leaves cardNo_ and grade_
  // untouched.
  const bool listed = ClientDb::VerifyNo("card", cardNo);
  SetCardImageVisible(listed);
  if (!listed) return;
  cardNo_ = cardNo;
  grade_ = grade;
  // The highest grade borrows the picture of the grade below: grade 6 reads the column for 5,
  // while grade_ keeps the 6.
  ShowPicture(picture_, GetPicture(cardNo, std::min(grade, kMaxCardGrade - 1)));
}

void CardBigButtonUi::SetCardName() {
  SetCardNameVisible(true);
  // Works on the stored number, so the card has to be set before its name.
  const std::string captionId = ClientDb::GetDBAttribute("card", cardNo_, "card_name_caption").ToString();
  name_->SetCaption(ClientDb::GetCaption(captionId));
}

// The cost depends on number and grade alone. Level and strength use the user's data if he owns
// the card; otherwise the experience given earlier counts, with no copies and no magic stone.
void CardBigButtonUi::UpdateCardInfo(bool randomDeck) {
  cost_->SetCaption(Util::Int2Str(Util::GetCardCostByGrade(cardNo_, grade_)));
  const CardData* card = Me().FindCardData(cardNo_);
  int copies = 0;
  auto stoneRank = MagicStoneRankType::kNone;
  if (card) {
    experience_ = card->exp;
    copies = card->GetCardCount(grade_);
    // A card without a stone keeps the rank kNone.
    if (const MagicStoneData* stone = Me().GetMagicStoneData(card->magicStoneNo)) stoneRank = stone->grade;
  }
  const int level = Util::ToCardLevel(experience_);
  const int reinforcement = Util::ToReinforceAmount(level, cardNo_, grade_, stoneRank, copies);
  // The combination bonus is added as percentage points: 12 from the card and 3 from the deck show
  // as 15%.
  reinforcement_->SetCaption(Util::FormatText("%d%%", {reinforcement + GetCombinationBonus(randomDeck)}));
  level_->SetCaption(Util::Int2Str(level));
}

// Only the three elements of a deck gain from combinations.
int CardBigButtonUi::GetCombinationBonus(bool randomDeck) const {
  const auto slot = std::find(std::begin(kDeckElements), std::end(kDeckElements), element_);
  if (slot == std::end(kDeckElements)) return 0;
  const CardCombinationEffectData& effect =
      randomDeck ? Me().GetRandomCardCombinationEffectData() : Me().GetCardCombinationEffectData();
  // The position in kDeckElements is also the index into attackPoints, so the two must keep the
  // same order. An element outside that list has returned 0 above.
  return effect.attackPoints[slot - std::begin(kDeckElements)];
}

// -- The slot

void CardBigButtonUi::SetSlotProperty(CardType element, bool withCostMark) {
  element_ = element;
  // kNone has no entry in kLooks, so only the mark goes; ground and border keep their last look.
  if (element == CardType::kNone) elementMark_->SetVisible(false);
  for (const auto& look : kLooks) {
    if (look.element != element) continue;
    Util::ChangeControlButtonSprite(button_.get(), look.ground);
    ShowPicture(border_, look.border);
    ShowPicture(elementMark_, look.mark);
    elementMark_->SetVisible(true);
    if (withCostMark && look.costMark) ShowPicture(costMark_, look.costMark);
  }
}

void CardBigButtonUi::SetEmptyMode(bool empty) {
  SetCardImageVisible(!empty);
  SetTodayMarkVisible(!empty);
  SetCardCostVisible(!empty);
  SetCardLevelVisible(!empty);
  // The count is the full row, so a filled slot of grade 1 to 5 lights five stars until
  // SetGradeData sets the number for its grade. Without a grade none light up.
  SetCardGradeVisible(!empty, kMaxCardGrade - 1);
  for (const auto& part : {effectMark_, questionMark_, emptyGround_}) part->SetVisible(false);
  SetCardSelectionVisible(false);
  SetCardNameVisible(false);
  // Only emptying forgets the card. Leaving empty mode shows the parts again with whatever they
  // last held, so new data has to be set separately.
  if (empty) cardNo_ = -1;
}

// Hides the parts but keeps cardNo_ and grade_, so GetCardNo still answers with the card.
// IsEmptyMode, which looks at the picture, reports true afterwards.
void CardBigButtonUi::SetBlackMode() {
  for (const auto& part :
       {picture_, elementMark_, levelInfo_, effectMark_, questionMark_, emptyGround_, magicStoneIcon_}) {
    part->SetVisible(false);
  }
  for (const auto& part : {todayMark_, selection_, nameNode_}) part->SetVisible(false);
  SetCardGradeVisible(false, 0);
  SetCardCostVisible(false);
  SetCardLevelVisible(false);
}

void CardBigButtonUi::SetColor(ColorType type) {
  if (type == ColorType::kDark) TintTree(this, {100, 100, 100});
  if (type != ColorType::kNormal) return;
  // White undoes the dark tint but also paints the copies label, whose own colour is then
  // restored. Types other than kDark and kNormal change nothing.
  TintTree(this, {255, 255, 255});
  copies_->SetColor(copiesColor_);
}

// -- Its parts

void CardBigButtonUi::SetCardCostVisible(bool visible) {
  cost_->SetVisible(visible);
  costMark_->SetVisible(visible);
}

void CardBigButtonUi::SetCardLevelVisible(bool visible) {
  level_->SetVisible(visible);
  reinforcement_->SetVisible(visible);
}

void CardBigButtonUi::SetCardGradeVisible(bool visible, int count) {
  const bool awakened = grade_ == kMaxCardGrade;
  // The row of stars serves grades 1 to 5: a count of 3 lights indexes 0 to 2. Grade 6 lights none
  // and shows star6_ instead, and the initial grade -1 shows neither.
  const int stars = visible && grade_ >= 1 && grade_ < kMaxCardGrade ? count : 0;
  for (size_t i = 0; i < stars_.size(); ++i) stars_[i]->SetVisible(static_cast<int>(i) < stars);
  star6_->SetVisible(visible && awakened);
  if (visible && awakened) ShowCopies();
}

// How many copies an awakened card has on top of the first.
void CardBigButtonUi::ShowCopies() {
  const CardData* card = Me().FindCardData(cardNo_);
  const int copies = card ? card->GetCardCount(kMaxCardGrade) : 0;
  // Three copies show as 2, while one copy or none hides the label. From the configured limit on,
  // a fixed caption takes the place of the number.
  copiesGround_->SetVisible(copies > 1);
  copies_->SetVisible(copies > 1);
  copies_->SetCaption(copies < LobbyConst::Get().max_card_grade_6_overlap_count
                          ? Util::Int2Str(copies - 1)
                          : ClientDb::GetCaption("max_card_grade_6_count"));
}

// -- Touch

void CardBigButtonUi::SetTouchEnabled(bool enabled) {
  // Touches land on the button inside, so that is what gets switched rather than the layer.
  button_->SetTouchEnabled(enabled);
}

void CardBigButtonUi::SelfButtonSelector(engine::Object* sender, unsigned event) {
  const engine::ControlHandler callback = callback_;  // it may be replaced while it runs
  if (callback) callback(sender, event);
}
