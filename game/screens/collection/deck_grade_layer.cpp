/*
 * Shows one spirit at its different grades and lets the player pick the one for the deck. Show
 * works out the cost that the deck can still bear, and ShowGrade compares each grade with it and
 * keeps the result in isAffordable. Touches on the tiles go through press_, which calls OnTapped
 * or OnHeld. OnTapped relies on the stored isAffordable, so Show has to run again when the deck's
 * costs change. Bind must come before Init, and Init before the first tap.
 */
#include "game/screens/collection/deck_grade_layer.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"
#include "game/ui/popup_guide_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr engine::Color kFits{99, 253, 233};

// What the deck has left for the spirit of this element.
int GetBudget(CardType element) {
  // The element's own present cost isn't subtracted, because the new choice replaces it. With a
  // total of 30 and 22 spent on the other elements, 8 is left, whatever this element costs now.
  int budget = Me().GetTotalCost();
  for (CardType other : kDeckElements) {
    if (other != element) budget -= Me().ComputeDeckCost(other);
  }
  return budget;
}

}  // namespace

void DeckGradeLayer::Bind(LayoutBinder& layout) {
  layout.Bind("card_select_layer_conn", layer_);
  layout.Bind("spirit_level_label", level_);
  layout.Bind("spirit_name_label", name_);
  for (size_t i = 0; i < grades_.size(); ++i) {
    const std::string no = std::to_string(i + 1);
    layout.Bind("card_select_btn_" + no + "_conn", grades_[i].tile);
    layout.Bind("card_select_cost_" + no + "_conn", grades_[i].cost);
    layout.Bind("card_select_reinforce_" + no + "_conn", grades_[i].reinforcement);
    layout.Bind("card_select_cost_lack_image" + no, grades_[i].costLack);
    layout.Bind("card_select_missing_" + no, grades_[i].missing);
  }
}

void DeckGradeLayer::Init(std::function<void(CardGrade)> chosen) {
  chosen_ = std::move(chosen);
  for (const Grade& grade : grades_) {
    // The tiles' callbacks hold a bare pointer to this layer, so it must stay alive and in place
    // while they can be touched.
    grade.tile->SetCallbackFunc(
        [this](MiddleCardButtonUi* tile, unsigned event) { press_.OnTouch(tile, event); });
  }
  Hide();
}

void DeckGradeLayer::Show(const CardData& card, CardType element) {
  layer_->SetVisible(true);
  name_->SetCaption(
      ClientDb::GetCaption(ClientDb::GetDBAttribute("card", card.cardNo, "card_name_caption").ToString()));
  std::vector<NewCardData> news;
  Me().GetNewCardList(news);
  const int budget = GetBudget(element);
  for (CardGrade number = 1; number < kMaxCardGrade; ++number) {
    Grade& grade = grades_[number - 1];
    ShowGrade(grade, card, number, budget);
    // News are entered by card and grade, so a new grade 2 marks only that tile, and only while
    // the player owns a card of it.
    grade.tile->SetNewMarkVisible(card.GetCardCount(number) > 0 &&
                                  std::any_of(news.begin(), news.end(), [&](const NewCardData& entry) {
                                    return entry.cardNo == card.cardNo && entry.grade == number;
                                  }));
  }
  ShowStrength(card);
}

void DeckGradeLayer::ShowGrade(Grade& grade, const CardData& card, CardGrade number, int budget) {
  const bool isOwned = card.GetCardCount(number) > 0;
  const int cost = Util::GetCardCost(card.cardNo, number);
  // A cost equal to the budget still fits: with 8 left, 8 is affordable and 9 isn't. A grade that
  // isn't owned counts as not affordable at any cost.
  grade.isAffordable = isOwned && cost <= budget;
  grade.tile->SetCardData(card.id, number, true);
  grade.tile->SetEmptyMode(!isOwned);
  grade.missing->SetVisible(!isOwned);
  // An owned grade that is too dear still takes touches, so that OnTapped can explain the cost and
  // OnHeld can show the card.
  grade.tile->SetTouchEnabled(isOwned);
  grade.tile->SetColor(grade.isAffordable ? ColorType::kNormal : ColorType::kDark);
  grade.tile->SetUsingMarkVisible(isOwned && card.IsInDeck() &&
                                  Me().GetCardGradeFromDeck(card.GetDeckType()) == number);
  grade.cost->SetVisible(isOwned);
  grade.cost->SetCaption(Util::Int2Str(cost));
  SetWarning(grade.cost, !grade.isAffordable, kFits);
  grade.reinforcement->SetVisible(isOwned);
  grade.costLack->SetVisible(isOwned && !grade.isAffordable);
}

// Depends on the card's experience and not on the budget, so it can be refreshed alone after the
// spirit has grown.
void DeckGradeLayer::ShowStrength(const CardData& card) {
  level_->SetCaption(Util::Int2Str(Util::ToCardLevel(card.exp)));
  for (size_t i = 0; i < grades_.size(); ++i) {
    grades_[i].reinforcement->SetCaption(
        Util::FormatText("%d%%", {Util::ToReinforceAmount(&card, static_cast<CardGrade>(i) + 1)}));
  }
}

void DeckGradeLayer::OnTouch(CardGrade grade, unsigned event) {
  // Feeds a touch from outside into the same press handling as the tile's own. The grade is used
  // as an index and must be from 1 to kMaxCardGrade.
  press_.OnTouch(grades_[grade - 1].tile.get(), event);
}

void DeckGradeLayer::OnTapped(MiddleCardButtonUi* tile) {
  const CardGrade grade = tile->GetCardGrade();
  if (grade < 1 || grade > kMaxCardGrade) return;
  if (grades_[grade - 1].isAffordable) {
    chosen_(grade);
  } else {
    PostUiCommand(UiCommandType::kShowGuidePopup, PopupGuideType::kCost);
  }
}

void DeckGradeLayer::OnHeld(MiddleCardButtonUi* tile) {
  OpenOwnCardInfo(tile->GetCardId(), tile->GetCardGrade());
}
