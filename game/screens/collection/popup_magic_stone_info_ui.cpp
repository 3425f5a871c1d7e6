/*
 * Shows one magic stone in a popup, with the one action that fits the mode it was opened in. A
 * command brings mode, card and stone; for the player's own stone the user id is left empty, and
 * from there both ways are the same. Wishes go straight to the server, while equipping, changing,
 * detaching, selling and selecting are posted as commands for others to take up. userId_, cardNo_
 * and stoneNo_ say what is shown, and the button handlers work from them long after the opening
 * command.
 */
#include "game/screens/collection/popup_magic_stone_info_ui.h"

#include "engine/base/window_size.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

using enum UiCommandType;
using Mode = PopupMagicStoneInfoMode;

namespace {

// The depth while the information of a card is open; OnCardInfoHidden puts the usual one back.
constexpr int kAboveCardInfo = 5500;

}  // namespace

void PopupMagicStoneInfoUi::Bind(LayoutBinder& layout) {
  abilities_.Bind(layout, "reinforce_label");
  layout.Bind("spirit_name_label", name_);
  layout.Bind("magic_stone_icon", icon_);
  layout.Bind("wish_add_btn", wishAdd_);
  layout.Bind("wish_remove_btn", wishRemove_);
  constexpr std::pair<Mode, const char*> kActions[] = {{Mode::kEquip, "equip"},
                                                       {Mode::kChange, "change"},
                                                       {Mode::kDetach, "division"},
                                                       {Mode::kSell, "sell"},
                                                       {Mode::kSelect, "select"}};
  for (const auto& [mode, name] : kActions) {
    // The names differ from the modes in places: kDetach belongs to btn_magic_stone_division. The
    // map gets its entries here, and ShowAction goes through just these, so a new action needs a
    // line in the table above.
    layout.Bind(std::string("btn_magic_stone_") + name, actions_[mode]);
  }
  layout.Bind("close_btn", close_);
  layout.Bind("price_wrapper", price_);
  layout.Bind("price_count_label", priceCount_);

  using Self = PopupMagicStoneInfoUi;
  layout.Handle("WishAddBtnSelector", this, &Self::WishAddBtnSelector);
  layout.Handle("WishRemoveBtnSelector", this, &Self::WishRemoveBtnSelector);
  layout.Handle("EquipBtnSelector", this, &Self::EquipBtnSelector);
  layout.Handle("ChangeBtnSelector", this, &Self::ChangeBtnSelector);
  layout.Handle("DivisionBtnSelector", this, &Self::DivisionBtnSelector);
  layout.Handle("SellBtnSelector", this, &Self::SellBtnSelector);
  layout.Handle("SelectionBtnSelector", this, &Self::SelectionBtnSelector);
  layout.Handle("CloseBtnSelector", this, &Self::Hide);
  layout.HandleNothing("TouchEventBlockBtnSelector");

  layout.Hear(kShowOwnMagicStoneInfo, this, &Self::OnShowOwn);
  layout.Hear(kShowOtherPlayerMagicStoneInfo, this, &Self::OnShowOtherPlayers);
  layout.Hear(kMagicStoneWishAdded, this, &Self::OnWishChanged);
  layout.Hear(kMagicStoneWishRemoved, this, &Self::OnWishChanged);
  layout.Hear(kCardInfoShown, this, &Self::OnCardInfoShown);
  layout.Hear(kCardInfoHidden, this, &Self::OnCardInfoHidden);
  // The stone went elsewhere, or the player did.
  for (auto type : {kMagicStoneEquipped, kMagicStoneDetached, kMagicStonesSold, kOpenGoldShop,
                    kOpenSpiritStoneShop, kActiveScreenChanged}) {
    layout.Hear(type, this, &Self::Hide);
  }
}

// -- The stone

void PopupMagicStoneInfoUi::OnShowOwn(Mode mode, int cardNo, int stoneNo) {
  OnShowOtherPlayers(mode, "", cardNo, stoneNo);
}

void PopupMagicStoneInfoUi::OnShowOtherPlayers(Mode mode, const std::string& userId, int cardNo,
                                               int stoneNo) {
  // The three fields come first, because IsOwn, FindStone and ShowWish read them rather than take
  // parameters.
  userId_ = userId;
  cardNo_ = cardNo;
  stoneNo_ = stoneNo;
  const MagicStoneData* stone = FindStone();
  ShowStone(stone);
  ShowWish();
  ShowAction(mode, stone);
  Show();
}

const MagicStoneData* PopupMagicStoneInfoUi::FindStone() const {
  return (IsOwn() ? Me() : *LobbyContext::GetUserData(userId_)).GetMagicStoneData(stoneNo_);
}

void PopupMagicStoneInfoUi::ShowStone(const MagicStoneData* stone) {
  abilities_.Show(stone);
  // Icon and name are emptied before the check, so a stone that isn't found doesn't leave the last
  // one's picture and name standing.
  icon_->SetEmptyIcon();
  name_->SetCaption("");
  if (!stone) return;
  icon_->SetMagicStoneImage(stone->idx, stone->grade);
  name_->SetCaption(GetMagicStoneName(stone->idx));
}

// -- The wish to keep it

void PopupMagicStoneInfoUi::ShowWish() {
  // The record is looked up anew instead of taken from the caller, since OnWishChanged comes here
  // long after the popup was opened.
  const MagicStoneData* stone = FindStone();
  // A stone of another player never shows a wish, even if its mark is set.
  const bool isWished = IsOwn() && stone && stone->mark != 0;
  icon_->SetWishVisible(isWished);
  ShowWishButtons(isWished);
}

void PopupMagicStoneInfoUi::ShowWishButtons(bool isWished) {
  // For the player's own stone exactly one of the two buttons is visible; for somebody else's
  // neither is.
  wishAdd_->SetVisible(IsOwn() && !isWished);
  wishRemove_->SetVisible(IsOwn() && isWished);
}

void PopupMagicStoneInfoUi::WishAddBtnSelector() {
  ServerCommunicator::Get()->RequestMagicStoneWishAdd(stoneNo_);
  // The buttons change at once, without waiting for the answer. The icon follows in OnWishChanged,
  // which reads the player's data again.
  ShowWishButtons(true);
}

void PopupMagicStoneInfoUi::WishRemoveBtnSelector() {
  ServerCommunicator::Get()->RequestMagicStoneWishRemove(stoneNo_);
  ShowWishButtons(false);
}

void PopupMagicStoneInfoUi::OnWishChanged() {
  // The event brings no stone number, and a hidden popup still holds that of its last stone.
  // Without this check it would report a change for that one.
  if (!IsVisible()) return;
  ShowWish();
  PostUiCommand(kMagicStoneWishChanged, stoneNo_);
}

// -- What can be done with it

void PopupMagicStoneInfoUi::ShowAction(Mode mode, const MagicStoneData* stone) {
  // The close button is there in every mode and stands first. Hidden buttons stay out of the row,
  // so they leave no gap in it.
  std::vector<engine::Node*> buttons{close_.get()};
  for (const auto& [action, button] : actions_) {
    button->SetVisible(action == mode);
    if (action == mode) buttons.push_back(button.get());
  }
  const float scale = engine::GetUiScale();
  PlaceInCenteredRow(buttons, 220 * scale, 30 * scale);
  // A stone that is attached to a spirit can't be sold, nor can one that wasn't found. This is set
  // in every mode, even while the button is hidden.
  SetEnabled(actions_[Mode::kSell], stone && stone->attached == 0);
  icon_->SetEquipMarkVisible(mode == Mode::kDetach);
  price_->SetVisible(mode == Mode::kSell);
  const int price = stone ? GetMagicStoneRankData(stone->grade).sellingPrice : 0;
  priceCount_->SetCaption(Util::Int2IncludeCommasString(price));
}

void PopupMagicStoneInfoUi::EquipBtnSelector() {
  PostUiCommand(kAskEquipMagicStone, cardNo_, stoneNo_);
}

void PopupMagicStoneInfoUi::AskOfWornStone(UiCommandType question) {
  // The check is for the stone the card wears now, but the command carries the stone shown here,
  // which may be a different one in a change. If the card wears none, the press does nothing.
  if (Me().GetMagicStoneData(Me().GetMagicStoneNo(cardNo_))) PostUiCommand(question, cardNo_, stoneNo_);
}

void PopupMagicStoneInfoUi::SellBtnSelector() {
  const MagicStoneData* stone = Me().GetMagicStoneData(stoneNo_);
  if (!stone) return;
  // The number behind the rank is the index: 1 gives B and 4 gives SS. A further rank needs its
  // own entry, or the index would run past the end.
  constexpr const char* kRanks[] = {"", "B", "A", "S", "SS"};
  // Nothing is sold here. The box gets a command for each of its buttons, kCloseOnly for no and
  // kSellMagicStones for yes.
  PostUiCommand(kShowTwoButtonMessageBox, ClientDb::GetCaption("magic_stone_sell_title"),
                Util::FormatText(ClientDb::GetCaption("magic_stone_sell_desc"),
                                 {kRanks[static_cast<int>(stone->grade)],
                                  GetMagicStoneRankData(stone->grade).sellingPrice}),
                kCloseOnly, MessageBoxBtnType::kNo, kSellMagicStones, MessageBoxBtnType::kYes);
}

void PopupMagicStoneInfoUi::SelectionBtnSelector() {
  // 0 means no stone and also marks an empty place in the synthesis, so it must not be sent as a
  // choice.
  if (stoneNo_ == 0) return;
  PostUiCommand(kMagicStoneSelectedForSynthesis, stoneNo_);
  Hide();
}

// -- Beside the information of a card it lies on top

void PopupMagicStoneInfoUi::OnCardInfoShown() {
  SetZOrder(kAboveCardInfo);
}

void PopupMagicStoneInfoUi::OnCardInfoHidden() {
  SetZOrder(UiManager::Get()->GetUiOriginDepth(GetUiId()));
}
