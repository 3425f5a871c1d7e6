/*
 * Shows one spirit at its grades and lets the player trade copies of one grade for the next. A
 * command brings the card's id, SetCardData fills the tiles, and a tap on a tile goes through
 * press_ to SelectGrade, which draws the before and after figures, the sub effects and the price.
 * The button starts a chain of UI commands: a question, a check that may ask again, then the
 * request to the server. No copies or gold are counted down here; on kCardPromoted the page reads
 * the user data afresh. The methods share cardId_ and selected_, where -1 means that no grade is
 * chosen.
 */
#include "game/screens/collection/card_promotion_page_ui.h"

#include <algorithm>

#include "engine/base/log.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/own_card_info.h"
#include "game/screens/collection/promotion_cost.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

// Colours of the sub effect captions: white for the one the next grade brings, the other for those
// the chosen grade already has.
constexpr engine::Color kWhite{255, 255, 255}, kUnlocked{99, 253, 233};

}  // namespace

void CardPromotionPageUi::Bind(LayoutBinder& layout) {
  // The layout counts from 1 and the arrays from 0, so "before_grade_star_1_image" lands in
  // before_.stars[0].
  const auto bindGrade = [&](const std::string& name, CardGradeData& data) {
    layout.Bind(name + "_reinforce_label_conn", data.reinforcement);
    layout.Bind(name + "_cost_label_conn", data.cost);
    for (size_t i = 0; i < data.stars.size(); ++i) {
      layout.Bind(name + "_grade_star_" + std::to_string(i + 1) + "_image", data.stars[i]);
    }
  };
  bindGrade("before", before_);
  bindGrade("after", after_);
  for (size_t i = 0; i < kTopGrade; ++i) {
    const std::string no = std::to_string(i + 1), effect = "sub_effect_g" + no;
    layout.Bind("card_btn" + no + "_conn", tiles_[i]);
    layout.Bind("grade_" + no + "_need_card_label_conn", copies_[i]);
    layout.Bind(effect + "_enable_bg_image_conn", subEffects_[i].background);
    layout.Bind(effect + "_enable_mark_image_conn", subEffects_[i].mark);
    layout.Bind(effect + "_lock_mark_image_conn", subEffects_[i].lock);
    layout.Bind(effect + "_label_conn", subEffects_[i].label);
  }
  layout.Bind("need_gold_label_conn", gold_);
  layout.Bind("node_need_gold", goldRow_);
  layout.Bind("do_promotion_btn_conn", promote_);
  layout.Bind("btn_awakening", awakening_);
  layout.Bind("after_promotion_wrapper", afterPanel_);
  layout.Bind("node_after_txt", afterWord_);
  layout.Bind("label_max_grade_desc", topGradeWords_);
  layout.Bind("not_selected_cover_conn", cover_);
  layout.Bind("not_selected_desc1_label_conn", coverLine1_);
  layout.Bind("not_selected_desc2_label_conn", coverLine2_);
  layout.Bind("unlock_mark_seq_node", unlockMark_);

  using Self = CardPromotionPageUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("PromotionBtnSelector", this, &Self::PromotionBtnSelector);
  layout.Handle("GoAwakeningBtnSelector", this, &Self::GoAwakeningBtnSelector);
  layout.Hear(UiCommandType::kShowCardPromotion, this, &Self::OnShowCard);
  layout.Hear(UiCommandType::kCardPromoted, this, &Self::OnCardPromoted);
  layout.Hear(UiCommandType::kCheckCardPromotionCost, this, &Self::OnPromotionAgreed);
  layout.Hear(UiCommandType::kPromoteCard, this, &Self::OnPromote);
}

void CardPromotionPageUi::OnNodesLoaded() {
  for (const auto& tile : tiles_) {
    tile->SetCallbackFunc(
        [this](MiddleCardButtonUi* touched, unsigned event) { press_.OnTouch(touched, event); });
  }
  // Read here, before UpdateNeedGoldAndBtnState first recolours the label, because SetWarning is
  // handed this colour later.
  goldColor_ = gold_->GetColor();
  coverLine1_->SetCaption(ClientDb::GetCaption("not_select_promotion_grade_capt1"));
  coverLine2_->SetCaption(ClientDb::GetCaption("not_select_promotion_grade_capt2"));
  topGradeWords_->SetCaption(ClientDb::GetCaption("can_not_promotion_capt"));
  awakening_->SetVisible(false);
  Hide();
}

void CardPromotionPageUi::Show() {
  // Must come before Reset: ShowSubEffects reads selected_, and with -1 it draws all the effects
  // as locked.
  selected_ = -1;
  BaseUi::Show();
  Reset();
}

// The state before a grade is chosen: the cover lies over the page, the figures are hidden, and
// the button is in view but disabled. The tiles keep their card, which comes through OnShowCard.
void CardPromotionPageUi::Reset() {
  for (const auto& tile : tiles_) tile->SetSelectedMarkVisible(false);
  SetNumbersVisible(false);
  cover_->SetVisible(true);
  afterPanel_->SetVisible(true);
  afterWord_->SetVisible(true);
  topGradeWords_->SetVisible(false);
  promote_->SetVisible(true);
  ShowSubEffects();
  SetEnabled(promote_, false);
}

void CardPromotionPageUi::SetNumbersVisible(bool visible) {
  goldRow_->SetVisible(visible);
  for (const auto& label : {before_.reinforcement, before_.cost, after_.reinforcement, after_.cost}) {
    label->SetVisible(visible);
  }
}

// -- The card

const CardData* CardPromotionPageUi::FindCard() const {
  // Looked up anew at each call, so no pointer is kept while the server changes the user data. It
  // can be null, and callers check for that.
  return Me().FindCardData(cardId_);
}

void CardPromotionPageUi::OnShowCard(const std::string& cardId) {
  // Stored before SetCardData, because HasEnoughCopies finds the card by this id and not by the
  // argument.
  cardId_ = cardId;
  if (const CardData* card = FindCard()) SetCardData(*card);
}

void CardPromotionPageUi::OnCardPromoted() {
  const CardData* card = FindCard();
  if (!IsVisible() || !card) return;
  SetCardData(*card);
  // The copies and the gold have changed, so the same grade is chosen again to renew the price and
  // the button. The selection stays on the grade that was promoted from.
  if (selected_ != -1) SelectGrade(selected_);
}

void CardPromotionPageUi::SetCardData(const CardData& card) {
  for (CardGrade grade = 1; grade <= kTopGrade; ++grade) {
    MiddleCardButtonUi& tile = *tiles_[grade - 1];
    tile.SetEmptyMode(false);
    tile.SetCardData(card.id, grade, true);
    // Two lookups: the card's record gives the key of the caption, and the key gives the text.
    const std::string field = "sub_effect_grade_" + std::to_string(grade) + "_caption";
    subEffects_[grade - 1].label->SetCaption(
        ClientDb::GetCaption(ClientDb::GetDBAttribute("card", card.cardNo, field).ToString()));
  }
  ShowNewMarks(card);
  UpdateNeedCardCount(card);
  // This is only logged. The page still opens, and UpdateNeedCardCount then shows bare counts for
  // the grades that have no promotion.
  if (Util::GetNeedPromotionResource(card.cardNo, 1).first == Util::kNoPromotion) {
    engine::LogProblem("No promotion of the card \"%s\"", card.id.c_str());
  }
}

// The player sees them now, and the server hears of it.
void CardPromotionPageUi::ShowNewMarks(const CardData& card) {
  std::vector<NewCardData> news;
  Me().GetCardCanBePromotedList(news);
  // The list covers all the player's cards, so the others are dropped first. What is left may hold
  // several grades, yet one request confirms the whole card, and none is sent when nothing is new.
  std::erase_if(news, [&](const NewCardData& entry) { return entry.cardNo != card.cardNo; });
  for (const NewCardData& entry : news) {
    if (entry.grade <= kTopGrade) tiles_[entry.grade - 1]->SetNewMarkVisible(true);
  }
  if (!news.empty()) ServerCommunicator::Get()->RequestConfirmCardPromotionEnable(card.cardNo);
}

bool CardPromotionPageUi::HasEnoughCopies(CardGrade grade) const {
  const CardData* card = FindCard();
  if (!card || grade < 1 || grade > kTopGrade) return false;
  // The top grade has no next step, so one copy is enough for its tile to look normal. The range
  // check above matters because the tutorial calls this too.
  const int needed = grade < kTopGrade ? Util::GetNeedPromotionResource(card->cardNo, grade).first : 1;
  return card->GetCardCount(grade) >= needed;
}

void CardPromotionPageUi::UpdateNeedCardCount(const CardData& card) {
  for (CardGrade grade = 1; grade <= kTopGrade; ++grade) {
    const int count = card.GetCardCount(grade);
    const int needed = Util::GetNeedPromotionResource(card.cardNo, grade).first;
    const bool canRise = grade < kTopGrade && needed != Util::kNoPromotion;
    // With 3 copies where 5 are needed the label reads "3/5". The top grade, or one without a
    // promotion, shows just its count.
    copies_[grade - 1]->SetCaption(canRise ? Util::FormatText("%d/%d", {count, needed})
                                           : Util::Int2Str(count));
    tiles_[grade - 1]->SetColor(HasEnoughCopies(grade) ? ColorType::kNormal : ColorType::kDark);
  }
}

// -- The grade

void CardPromotionPageUi::SelectGrade(CardGrade grade) {
  const CardData* card = FindCard();
  if (!card || grade < 1) return;
  // Set before ShowSubEffects and UpdateNeedGoldAndBtnState, which take the grade from here.
  selected_ = grade;
  const bool canRise = grade < kTopGrade;
  for (const auto& tile : tiles_) tile->SetSelectedMarkVisible(tile->GetCardGrade() == grade);
  // Brings the gold row back as well; for the top grade UpdateNeedGoldAndBtnState hides it again,
  // so that call has to come later.
  SetNumbersVisible(true);
  cover_->SetVisible(false);
  afterPanel_->SetVisible(canRise);
  afterWord_->SetVisible(canRise);
  topGradeWords_->SetVisible(!canRise);
  FillCardGradeData(before_, *card, grade);
  // The top grade leaves the old figures in after_, which don't show because its panel is hidden
  // above.
  if (canRise) FillCardGradeData(after_, *card, grade + 1);
  ShowSubEffects();
  UpdateNeedGoldAndBtnState();
}

void CardPromotionPageUi::FillCardGradeData(const CardGradeData& data, const CardData& card,
                                            CardGrade grade) {
  data.cost->SetCaption(Util::Int2Str(Util::GetCardCost(card.cardNo, grade)));
  data.reinforcement->SetCaption(Util::FormatText("%d%%", {Util::ToReinforceAmount(&card, grade)}));
  // Grade 2 lights stars[0] and stars[1] and hides the rest.
  for (size_t i = 0; i < data.stars.size(); ++i) data.stars[i]->SetVisible(static_cast<int>(i) < grade);
}

// What the next grade brings stands out.
void CardPromotionPageUi::ShowSubEffects() {
  // One mark serves all the groups. It is taken off first so that it can move to another parent,
  // and so that it hangs nowhere when no grade is next, as with the top one.
  unlockMark_->DetachFromParent(false);
  for (CardGrade grade = 1; grade <= kTopGrade; ++grade) {
    SubEffectGroup& group = subEffects_[grade - 1];
    // With grade 2 chosen, effects 1 and 2 are open, 3 is next and the later ones are locked.
    const bool isNext = selected_ != -1 && grade == selected_ + 1;
    group.Set(isNext               ? SubEffectGroup::kNext
              : grade <= selected_ ? SubEffectGroup::kOpen
                                   : SubEffectGroup::kLocked);
    // The mark goes on the lock's parent, not on the lock, because the lock itself is hidden in
    // kNext.
    if (isNext && group.lock->GetParent()) group.lock->GetParent()->AppendChild(unlockMark_.get());
  }
}

// kNext shows the background and the caption but neither the open mark nor the lock. The caption's
// colour doesn't matter in kLocked, where it is hidden.
void CardPromotionPageUi::SubEffectGroup::Set(State state) {
  background->SetVisible(state != kLocked);
  mark->SetVisible(state == kOpen);
  lock->SetVisible(state == kLocked);
  label->SetVisible(state != kLocked);
  label->SetColor(state == kNext ? kWhite : kUnlocked);
}

void CardPromotionPageUi::UpdateNeedGoldAndBtnState() {
  const CardData* card = FindCard();
  const bool canRise = card && selected_ < kTopGrade;
  goldRow_->SetVisible(canRise);
  promote_->SetVisible(canRise);
  if (!canRise) return;
  // The pair holds the copies needed in first and the gold in second. The price is asked for only
  // below the top grade.
  const int price = Util::GetNeedPromotionResource(card->cardNo, selected_).second;
  const bool canPay = Me().GetGold() >= price;
  gold_->SetCaption(Util::Int2Str(price));
  SetWarning(gold_, !canPay, goldColor_);
  // Both gold and copies must suffice. HasEnoughCopies asks the same question for the tile's
  // colour, so the tile and the button agree.
  SetEnabled(promote_, canPay && HasEnoughCopies(selected_));
}

void CardPromotionPageUi::OnGradeHeld(MiddleCardButtonUi* tile) {
  OpenOwnCardInfo(cardId_, tile->GetCardGrade());
}

// -- The promotion

void CardPromotionPageUi::PromotionBtnSelector() {
  // The answer comes back as a command: yes posts kCheckCardPromotionCost, which Bind ties to
  // OnPromotionAgreed.
  ShowTwoButtonMessageBox("will_be_promoted_title", "will_be_promoted", UiCommandType::kCloseOnly,
                          MessageBoxBtnType::kNo, UiCommandType::kCheckCardPromotionCost,
                          MessageBoxBtnType::kYes);
}

void CardPromotionPageUi::OnPromotionAgreed() {
  const CardData* card = FindCard();
  // The second question is put only when the deck would become too expensive. Without it the
  // command is posted directly, so both ways end in OnPromote, which also copes with a card that
  // is gone.
  if (card && IsDeckTooExpensiveAfterPromotion(*card, selected_)) {
    ShowTwoButtonMessageBox("alert_cost_over_title", "alert_cost_over_content", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kNo, UiCommandType::kPromoteCard, MessageBoxBtnType::kYes);
  } else {
    PostUiCommand(UiCommandType::kPromoteCard);
  }
}

void CardPromotionPageUi::OnPromote() {
  const CardData* card = FindCard();
  if (!card) return;
  // The last check before the request. A refusal here is final, with a box that has one button,
  // unlike the deck's warning that the player may pass over.
  if (IsEnoughCostAfterPromotion(*card, selected_)) {
    ServerCommunicator::Get()->RequestPromoteCard(card, selected_);
  } else {
    ShowOneButtonMessageBox("not_enough_cost_for_promotion_title", "not_enough_cost_for_promotion");
  }
}

// -- Other buttons

void CardPromotionPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void CardPromotionPageUi::GoAwakeningBtnSelector() {
  KeepUiCommand(UiCommandType::kSetCardAwakeningTab, 0);
  UiManager::Get()->SetActiveUi(UiId::kCardAwakeningUi);
}
