/*
 * Shows the player's spirits as tiles for one item and leads from a tap to the item's use. A tap
 * stores the chosen card and asks first. For a higher level limit, the box's yes posts
 * kUseCardLevelCapItem, which sends the request, and kCardLevelCapItemUsed then brings the result
 * box. For the other items a crystal box gets all it needs along with the command. Both the
 * colours and the taps depend on CanUse, which judges by the item's category.
 */
#include "game/screens/shop/select_use_crystal_card_small_btn_list_ui.h"

#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/own_card_info.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

// The last two commands change no more than the chosen card's tile; the rest of the list stays as
// it was built.
SelectUseCrystalCardSmallBtnListUi::SelectUseCrystalCardSmallBtnListUi() {
  using Self = SelectUseCrystalCardSmallBtnListUi;
  Hear(UiCommandType::kUseCardLevelCapItem, this, &Self::UseLevelCapItem);
  Hear(UiCommandType::kCardLevelCapItemUsed, this, &Self::OnLevelCapItemUsed);
  Hear(UiCommandType::kRefreshItemUseCard, this, &Self::UpdateChosenCard);
  Hear(UiCommandType::kCrystalUsed, this, &Self::UpdateChosenCard);
}

void SelectUseCrystalCardSmallBtnListUi::UpdateList(const std::vector<const CardData*>& cards,
                                                    const std::string& itemId) {
  itemId_ = itemId;
  // The category must be set before the tiles are added, because AddCard asks CanUse for each
  // tile's colour.
  category_ = Util::ItemNoToItemCategory(ClientDb::ToNo("item", itemId));
  grid_.Clear();
  for (const CardData* card : cards) AddCard(*card);
}

void SelectUseCrystalCardSmallBtnListUi::AddCard(const CardData& card) {
  MiddleCardButtonUi* tile = grid_.Add();
  tile->SetEmptyMode(false);
  tile->SetCardData(card.id, Util::GetHighestGrade(&card, 1), true);
  tile->SetUsingMarkVisible(card.IsInDeck());
  tile->SetTodayMarkVisible(LobbyContext::IsTodayCard(card.id));
  tile->SetColor(CanUse(card) ? ColorType::kNormal : ColorType::kDark);
}

// A level limit item works until the card's increase has reached its maximum. The others go by
// experience: if the limit were level 30 and that level's row said 5000, a card with 4999 could
// still take the item and one with 5000 couldn't. Any category but the two named here is measured
// by the philosopher's stone's limit.
bool SelectUseCrystalCardSmallBtnListUi::CanUse(const CardData& card) const {
  const SharedConfig& config = SharedConfig::Get();
  if (category_ == ItemCategory::kCardLevelCapIncrease) {
    return Me().GetCapIncreaseByUseCrystal(card.cardNo) != config.card_level_cap_increase_max;
  }
  const int limit = category_ == ItemCategory::kCrystal ? config.crystal_valid_level_max
                                                        : config.philosopher_stone_valid_level_max;
  return card.exp < ClientDb::GetDBAttribute("card_level", limit, "exp").ToInt();
}

void SelectUseCrystalCardSmallBtnListUi::UpdateChosenCard() {
  // The choice is kept as a card number while the tiles know card ids, so the card is looked up
  // first. It also brings the experience as it is now, which CanUse needs.
  const CardData* card = Me().FindCardData(chosenCard_);
  if (!card) return;
  for (const auto& tile : grid_.GetTiles()) {
    if (tile->GetCardId() == card->id) tile->SetColor(CanUse(*card) ? ColorType::kNormal : ColorType::kDark);
  }
}

// -- Touches

void SelectUseCrystalCardSmallBtnListUi::OnTapped(MiddleCardButtonUi* tile) {
  const CardData* card = Me().FindCardData(tile->GetCardId());
  // Dark tiles can still be tapped, so the check is made again here, on the card's present data.
  if (!card || !CanUse(*card)) return;
  // This must be stored before either box opens: the yes of the level limit box carries no card,
  // and UseLevelCapItem and UpdateChosenCard read it later.
  chosenCard_ = card->cardNo;
  if (category_ == ItemCategory::kCardLevelCapIncrease) {
    ShowTwoButtonMessageBox("use_increase_spirit_level_title", "use_increase_spirit_level_desc",
                            UiCommandType::kCloseOnly, MessageBoxBtnType::kNo,
                            UiCommandType::kUseCardLevelCapItem, MessageBoxBtnType::kYes);
  } else {
    AskUseCrystal(*card);
  }
}

// The box itself asks the server.
void SelectUseCrystalCardSmallBtnListUi::AskUseCrystal(const CardData& card) {
  const std::string item =
      ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemId_, "name_capt_id").ToString());
  // A yes also posts kHideItemUsePage, which closes the page around this list. The level limit's
  // box doesn't do that, so the page stays open for another use.
  PostUiCommand(UiCommandType::kShowCrystalUseMessageBox,
                Util::FormatText(ClientDb::GetCaption("use_crystal_title"), {item}),
                Util::FormatText(ClientDb::GetCaption("use_crystal_content"), {item}), card.cardNo,
                Util::GetHighestGrade(&card, 1), card.exp, itemId_, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, UiCommandType::kHideItemUsePage, MessageBoxBtnType::kYes);
}

void SelectUseCrystalCardSmallBtnListUi::OnHeld(MiddleCardButtonUi* tile) {
  OpenOwnCardInfo(tile->GetCardId());
}

// -- A higher limit

void SelectUseCrystalCardSmallBtnListUi::UseLevelCapItem() {
  ServerCommunicator::Get()->RequestUseItemForCard(ClientDb::ToNo("item", itemId_), chosenCard_);
}

void SelectUseCrystalCardSmallBtnListUi::OnLevelCapItemUsed() {
  const std::string name =
      ClientDb::GetCaption(ClientDb::GetDBAttribute("card", chosenCard_, "card_name_caption").ToString());
  // The new limit is the common one plus this card's own increase: with 50 and 2, the box says 52.
  // The increase is read from the user data, which must be up to date before this command comes.
  const int limit = SharedConfig::Get().card_level_cap + Me().GetCapIncreaseByUseCrystal(chosenCard_);
  PostUiCommand(UiCommandType::kShowItemResultMessageBox,
                ClientDb::GetCaption("success_increase_spirit_level_title"),
                Util::FormatText(ClientDb::GetCaption("success_increase_spirit_level_desc"), {name, limit}),
                category_, chosenCard_, UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
}
