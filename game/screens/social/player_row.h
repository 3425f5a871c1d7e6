#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "game/screens/collection/small_card_button_ui.h"

// What the rows of rankings and friends tell of a player.

// The first three places have a medal, all others a number.
void ShowPlace(const Ref<engine::Sprite>& medal, const Ref<engine::BitmapLabel>& number, int place);

// The cards of his deck: fire, water, light. A place without a card shows none.
using DeckCards = std::array<Ref<SmallCardButtonUi>, 3>;
void ShowDeck(const DeckCards& cards, const std::string& userId);

// "3 d left": how long this week's ranking still runs. Whoever hasn't flown this week has no time left.
std::string GetRemainWeeklyTimeText();
std::string GetRemainWeeklyTimeText(int weeklyId);  // the week in which he last flew
