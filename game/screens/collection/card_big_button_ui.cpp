#include "game/screens/collection/card_big_button_ui.h"

void CardBigButtonUi::SetSlotProperty(CardType, bool) {}
void CardBigButtonUi::SetEmptyMode(bool) {}
void CardBigButtonUi::SetCardData(int, CardGrade, int, bool, int, bool) {}
void CardBigButtonUi::SetTodayMarkVisible(bool) {}
