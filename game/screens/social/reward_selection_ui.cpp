/*
 * Lets a player pick one reward out of those a gift offers, on a page for cards and a page for
 * magic stones. Page and list are templates, and a Reward type supplies what differs: tiles,
 * preview, node names and commands. Show fills the list for the stored gift, a tapped tile hands
 * its offer to the page, and the button sends the choice to the server. When the gift has been
 * collected, the visible page presents what came and leaves after that presentation, or at once if
 * nothing came.
 */
#include "game/screens/social/reward_selection_ui.h"

#include <algorithm>

#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

// -- Cards

void CardReward::ShowTile(Tile* tile, const RewardOffer& offer) {
  tile->SetEmptyMode(false);
  tile->SetCardData(ClientDb::ToId("card", offer.assetNo), offer.grade, true);
  tile->SetColor(ColorType::kNormal);
}

void CardReward::ShowNothing(Preview* preview) {
  preview->SetTouchEnabled(false);
  preview->SetBlackMode();
}

void CardReward::ShowChoice(Preview* preview, const RewardOffer& offer) {
  preview->SetBlackMode();
  preview->SetCardImgae(offer.assetNo, offer.grade);
  preview->SetCardGradeVisible(true, offer.grade);
  preview->SetCardName();
  preview->SetSlotProperty(offer.element, true);
}

// Only the first new card is presented, even if several came. The page hears kPresented, which is
// handed over here, and leaves on it.
bool CardReward::PresentReceived() {
  std::vector<NewCardData> cards;
  Me().GetAcquiredNewCard(cards, "recv_gift");
  if (cards.empty()) return false;
  PresentCard(cards.front().cardNo, cards.front().grade, true, kPresented, UiCommandType::kCloseOnly);
  return true;
}

// -- Magic stones

void MagicStoneReward::ShowTile(Tile* tile, const RewardOffer& offer) {
  tile->SetEmptyIcon();
  // An offer keeps its grade as a plain number for both kinds of reward; for a stone that number
  // is its rank.
  tile->SetMagicStoneImage(offer.assetNo, static_cast<MagicStoneRankType>(offer.grade));
  tile->SetTouchEnabled(true);
}

void MagicStoneReward::ShowNothing(Preview* preview) {
  preview->SetEmptyIcon();
  preview->SetTouchEnabled(false);
}

void MagicStoneReward::ShowChoice(Preview* preview, const RewardOffer& offer) {
  preview->SetMagicStoneImage(offer.assetNo, static_cast<MagicStoneRankType>(offer.grade));
  preview->SetLabelName();
  preview->SetLabelNameVisible(true);
}

bool MagicStoneReward::PresentReceived() {
  std::vector<Asset> stones;
  Me().GetNewMagicStoneFromGift(stones, "recv_gift");
  if (stones.empty()) return false;
  PresentMagicStone(stones.front().idx, kPresented);
  return true;
}

// -- The list

template <class Reward>
void RewardSelectionListUi<Reward>::ShowOffers(int giftNo) {
  // Tiles and offers are replaced together, because OnTapped finds an offer by the position of its
  // tile.
  grid_.Clear();
  offers_ = GetRewardOffers(giftNo);
  for (const RewardOffer& offer : offers_) Reward::ShowTile(grid_.Add(), offer);
  grid_.ResetPosition();
}

template <class Reward>
void RewardSelectionListUi<Reward>::OnTapped(Tile* tile) {
  const auto& tiles = grid_.GetTiles();
  const auto found =
      std::find_if(tiles.begin(), tiles.end(), [=](const auto& each) { return each.get() == tile; });
  // The third tile, for example, is at distance 2 from the start and so yields offers_[2]. The
  // callback gets a reference into offers_, which holds only until the next ShowOffers.
  if (found != tiles.end() && callback_) callback_(offers_[found - tiles.begin()]);
}

// -- The page

template <class Reward>
void RewardSelectionUi<Reward>::Bind(LayoutBinder& layout) {
  using Self = RewardSelectionUi;
  // The names come from Reward, so both layouts can share this code although their nodes are
  // called differently.
  layout.Bind(Reward::kPreview, preview_);
  layout.Bind(Reward::kButton, button_);
  layout.Bind(Reward::kView, view_);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle(Reward::kSelector, this, &Self::SelectionBtnSelector);
  layout.Hear(Reward::kSetGift, this, &Self::OnGiftSet);
  layout.Hear(UiCommandType::kGiftsCollected, this, &Self::OnGiftsCollected);
  layout.Hear(Reward::kPresented, this, &Self::OnPresented);
}

template <class Reward>
void RewardSelectionUi<Reward>::OnNodesLoaded() {
  list_ = GetListIn<RewardSelectionListUi<Reward>>(view_.get());
  list_->SetCallbackFunc([this](const RewardOffer& offer) { OnOfferTapped(offer); });
  ScrollBarUi::AddToPage(this, view_.get());
  // The page starts hidden; Show is what fills it.
  Hide();
}

template <class Reward>
void RewardSelectionUi<Reward>::OnGiftSet(int giftNo) {
  // The first number stays for good: a later command meant for another page of the same kind finds
  // giftNo_ set and changes nothing.
  if (giftNo_ == -1) giftNo_ = giftNo;  // one page for each gift
}

template <class Reward>
void RewardSelectionUi<Reward>::Show() {
  BaseUi::Show();
  // A choice from an earlier visit must not survive, or the button could send an offer that the
  // player has not touched this time.
  chosenNo_ = -1;
  SetEnabled(button_, false);
  Reward::ShowNothing(preview_.get());
  list_->ShowOffers(giftNo_);
}

// Whoever looks at the new card on its own page doesn't come back here.
template <class Reward>
void RewardSelectionUi<Reward>::Hide() {
  BaseUi::Hide();
  // OnGiftsCollected turns the menus off during the presentation. They are turned on here, so that
  // they work again whichever way the page closes.
  Util::SetTouchEnableMenus(true);
}

template <class Reward>
void RewardSelectionUi<Reward>::OnOfferTapped(const RewardOffer& offer) {
  // The server is told the offer's row, not its assetNo.
  chosenNo_ = offer.no;
  SetEnabled(button_, true);
  Reward::ShowChoice(preview_.get(), offer);
}

template <class Reward>
void RewardSelectionUi<Reward>::SelectionBtnSelector() {
  if (chosenNo_ != -1) ServerCommunicator::Get()->RequestRecvGift(giftNo_, chosenNo_);
}

template <class Reward>
void RewardSelectionUi<Reward>::OnGiftsCollected() {
  // The command carries no gift number, so visibility decides which page answers it.
  if (!IsVisible()) return;
  // With something to present, the page stays open until OnPresented; otherwise no such command
  // would follow, so it leaves right away.
  if (Reward::PresentReceived()) {
    Util::SetTouchEnableMenus(false);
  } else {
    ExitBtnSelector();
  }
}

template <class Reward>
void RewardSelectionUi<Reward>::OnPresented() {
  if (IsVisible()) ExitBtnSelector();
}

template <class Reward>
void RewardSelectionUi<Reward>::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

// The members are defined in this source file, so both forms have to be instantiated here for
// other files to link against them. A third Reward type would need its own two lines.
template class RewardSelectionListUi<CardReward>;
template class RewardSelectionListUi<MagicStoneReward>;
template class RewardSelectionUi<CardReward>;
template class RewardSelectionUi<MagicStoneReward>;
