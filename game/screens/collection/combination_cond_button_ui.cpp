/*
 * Shows one condition of an emblem as a small card with its own grade picture and level label,
 * each dark where the player falls short. SetCardButton reads the condition from the
 * card_combination table, asks Util whether grade and level are met, and passes the answers to the
 * narrower setters. The grade and level pictures belong to this view, so the card's own ones are
 * switched off.
 */
#include "game/screens/collection/combination_cond_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"

namespace {

constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100}, kYellow{255, 205, 0},
    kDarkYellow{130, 115, 0};

int ReadCondition(const std::string& combinationId, int n, const char* field) {
  // The row has one column for each condition and field: n = 2 with field "grade" reads
  // "card_2_grade".
  const std::string name = Util::FormatText("card_%d_%s", {n, field});
  return ClientDb::GetDBAttribute("card_combination", combinationId, name).ToInt();
}

}  // namespace

void CombinationCondButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("small_card_btn", card_);
  layout.Bind("card_level_image", levelImage_);
  layout.Bind("card_level_label", levelLabel_);
  for (size_t i = 0; i < grades_.size(); ++i) {
    layout.Bind("card_grade_" + std::to_string(i + 1), grades_[i]);
  }
}

void CombinationCondButtonUi::SetCardButton(const std::string& combinationId, int n) {
  const CardGrade grade = ReadCondition(combinationId, n, "grade");
  const int level = ReadCondition(combinationId, n, "level");
  const bool hasGrade = Util::SatisfyCardGradeCondition(combinationId, n);
  const bool hasLevel = Util::SatisfyCardLevelCondition(combinationId, n);
  card_->SetCardDataByLevel(ReadCondition(combinationId, n, "no"), grade, level,
                            CardInfoViewType::kCombinationCondition);
  SetCardLevel(level);
  SetCardGrade(grade);
  SetCardLevelEnable(hasLevel);
  SetCardGradeEnable(grade, hasGrade);
  // The card needs both: with the grade met but not the level, the grade picture is white, the
  // level dark yellow and the card grey.
  card_->SetColor(hasGrade && hasLevel ? kWhite : kGrey);
  card_->SetLevelVisible(false);
  card_->SetGradeVisible(false);
}

void CombinationCondButtonUi::SetCardGrade(CardGrade grade) {
  // Grade 3 shows index 2 and hides the others. A grade without a picture hides them all.
  for (size_t i = 0; i < grades_.size(); ++i) grades_[i]->SetVisible(static_cast<int>(i) + 1 == grade);
}

void CombinationCondButtonUi::SetCardGradeEnable(CardGrade grade, bool enable) {
  // There are kMaxCardGrade - 1 pictures, so this test keeps grade - 1 inside the array.
  if (grade >= 1 && grade < kMaxCardGrade) grades_[grade - 1]->SetColor(enable ? kWhite : kGrey);
}

void CombinationCondButtonUi::SetCardLevel(int level) {
  levelLabel_->SetCaption(Util::Int2Str(level));
}

void CombinationCondButtonUi::SetCardLevelEnable(bool enable) {
  levelImage_->SetColor(enable ? kYellow : kDarkYellow);
  levelLabel_->SetColor(enable ? kYellow : kDarkYellow);
}
