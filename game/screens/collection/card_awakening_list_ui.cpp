/*
 * Keeps a list of cards one grade below the highest, and clears, fills or refreshes it on command.
 */
#include "game/screens/collection/card_awakening_list_ui.h"

#include "game/ui/ui_command_type.h"

namespace {

constexpr CardGrade kGrade = kMaxCardGrade - 1;

}  // namespace

CardAwakeningListUi::CardAwakeningListUi() {
  Hear(UiCommandType::kSetCardAwakeningList, this, &CardAwakeningListUi::OnSet);
}

void CardAwakeningListUi::OnSet(const DataStream& wish) {
  // Values are taken in the order they were posted: action, type, the sort order for a fill only,
  // then the chosen card numbers.
  const auto action = wish.Take<ListSetType>();
  if (action == ListSetType::kClear) return GetGrid().Clear();
  const auto type = wish.Take<CardAwakeningType>();
  if (action == ListSetType::kFill) Fill(kGrade, wish.Take<CardListSortTypeInSynthesis>(), true);
  // A fixed awakening uses three copies of one card, so the count per chosen number is 3 there and
  // 1 on the random tab.
  UpdateCounts(TakeValue<std::vector<int>>(wish), type == CardAwakeningType::kFixed ? 3 : 1);
}
