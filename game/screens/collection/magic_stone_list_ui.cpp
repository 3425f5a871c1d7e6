/*
 * Fills one grid with spirits and another with magic stones from the player's data, and passes
 * taps on to the callbacks that the owner has set. A fill clears its grid, adds a tile for each
 * record that fits and then resets the position. The selling list is the plain list with colours
 * laid over it, while a single stone can be refreshed without a new fill.
 */
#include "game/screens/collection/magic_stone_list_ui.h"

#include <algorithm>

#include "game/data/card_rules.h"
#include "game/data/user_data.h"
#include "game/screens/collection/own_card_info.h"

namespace {

constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100};

// A stone belongs to a card when its idx equals the card's number. Whether a spirit wears it
// already plays no part.
bool HasMagicStoneOf(const CardData& card) {
  const auto& stones = Me().GetMagicStoneDataList();
  return std::any_of(stones.begin(), stones.end(),
                     [&card](const MagicStoneData& stone) { return stone.idx == card.cardNo; });
}

}  // namespace

// -- Spirits

void MagicStoneListUi::UpdateSpiritList(CardListSortingType order) {
  std::vector<const CardData*> cards = Me().GetCardDataList(-1);
  // Cards that compare equal keep the order in which they came. Every order but kByProperty sorts
  // by reinforcement.
  std::stable_sort(
      cards.begin(), cards.end(),
      order == CardListSortingType::kByProperty ? CardData::CompareByProperty : CardData::CompareByReinforce);
  spirits_.Clear();
  for (const CardData* card : cards) {
    if (!HasMagicStoneOf(*card) || Util::GetCardTotalCount(card) <= 0) continue;
    MiddleCardButtonUi* tile = spirits_.Add();
    tile->SetEmptyMode(false);
    tile->SetCardData(card->id, Util::GetHighestGrade(card, 1), false);
    tile->SetColor(ColorType::kNormal);
    tile->SetUsingMarkVisible(card->IsInDeck());
  }
  spirits_.ResetPosition();
}

void MagicStoneListUi::SetTouchEnabledSpirit(bool enabled) {
  for (const auto& tile : spirits_.GetTiles()) tile->SetTouchEnabled(enabled);
}

void MagicStoneListUi::OnSpiritTapped(MiddleCardButtonUi* tile) {
  if (spiritTapped_) spiritTapped_(tile);
}

void MagicStoneListUi::OnSpiritHeld(MiddleCardButtonUi* tile) {
  OpenOwnCardInfo(tile->GetCardId());
}

// -- Magic stones

void MagicStoneListUi::UpdateMagicStoneList(int kind, MagicStoneListSortingType order) {
  stones_.Clear();
  for (const MagicStoneData* stone : GetOwnMagicStones(order)) {
    if (kind != -1 && stone->idx != kind) continue;
    MagicStoneIconUi* icon = stones_.Add();
    icon->SetOwnMagicStone(stone->no);
    icon->SetTouchEnabled(true);
  }
  stones_.ResetPosition();
}

void MagicStoneListUi::UpdateMagicStoneSell(int kind, MagicStoneListSortingType order,
                                            MagicStoneRankType greyRank) {
  UpdateMagicStoneList(kind, order);
  // The fill makes the icons, so the colours come after it. Grey is only a colour: touches stay
  // on, and a tap on a grey stone still reaches the callback.
  for (const auto& icon : stones_.GetTiles()) {
    icon->SetColor(icon->GetMagicStoneRank() == greyRank ? kGrey : kWhite);
  }
}

// Changes the icon where it stands, so order and position in the list stay as they are. If no icon
// shows this stone, nothing happens.
void MagicStoneListUi::UpdateMagicStoneData(int serverNo, bool check) {
  for (const auto& icon : stones_.GetTiles()) {
    if (icon->GetMagicStoneServerNo() != serverNo) continue;
    icon->SetOwnMagicStone(serverNo);
    icon->SetTouchEnabled(true);
    icon->SetCheckVisible(check);
    return;
  }
}

void MagicStoneListUi::SetTouchEnabledMagicStone(bool enabled) {
  for (const auto& icon : stones_.GetTiles()) icon->SetTouchEnabled(enabled);
}

void MagicStoneListUi::OnMagicStoneTapped(MagicStoneIconUi* icon) {
  // Calling an empty std::function throws, so a list without a callback drops the tap.
  if (stoneTapped_) stoneTapped_(icon);
}

void MagicStoneListUi::ClearList() {
  spirits_.Clear();
  stones_.Clear();
}
