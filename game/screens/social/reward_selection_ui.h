/*
 * Declares the reward page and its list as templates over a Reward type, with one such type for
 * cards and one for magic stones. A Reward type has no state: it names the widgets, layout nodes
 * and commands, and its static functions fill tiles and preview. The list owns the offers and
 * reports a touched one through a callback; the page remembers the gift and the chosen offer. The
 * aliases at the end give the four concrete classes their names.
 */
#pragma once

#include <functional>
#include <vector>

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/screens/social/reward_offers.h"
#include "game/ui/base_ui.h"
#include "game/ui/tile_grid.h"
#include "game/ui/ui_command_type.h"

// What differs between choosing a card and choosing a magic stone.
struct CardReward {
  using Tile = MiddleCardButtonUi;
  using Preview = CardBigButtonUi;
  static constexpr UiId kScreen = UiId::kRewardSelectionCardUi;
  // Cards and stones have separate commands, so a gift number sent to one kind of page isn't taken
  // by the other.
  static constexpr UiCommandType kSetGift = UiCommandType::kSetRewardSelectionCardGift;
  // Handed to the presentation by PresentReceived and heard by the page, which then leaves.
  static constexpr UiCommandType kPresented = UiCommandType::kRewardSelectionCardPresented;
  static constexpr const char* kPreview = "btn_card";
  static constexpr const char* kButton = "btn_card_selection";
  static constexpr const char* kView = "scroll_view_reward_card_list";
  static constexpr const char* kSelector = "CardSelectionBtnSelector";

  static void ShowTile(Tile* tile, const RewardOffer& offer);
  // The state before a choice: the preview takes no touches.
  static void ShowNothing(Preview* preview);
  static void ShowChoice(Preview* preview, const RewardOffer& offer);
  static bool PresentReceived();  // false when nothing came
};

// Must offer the same names as CardReward, since the templates use them without a common base
// class. Here one widget class serves as both tile and preview.
struct MagicStoneReward {
  using Tile = MagicStoneIconUi;
  using Preview = MagicStoneIconUi;
  static constexpr UiId kScreen = UiId::kRewardSelectionMagicStoneUi;
  static constexpr UiCommandType kSetGift = UiCommandType::kSetRewardSelectionMagicStoneGift;
  static constexpr UiCommandType kPresented = UiCommandType::kRewardSelectionMagicStonePresented;
  static constexpr const char* kPreview = "icon_magic_stone";
  static constexpr const char* kButton = "btn_magic_stone_selection";
  static constexpr const char* kView = "scroll_view_reward_magic_stone_list";
  static constexpr const char* kSelector = "MagicStoneSelectionBtnSelector";

  static void ShowTile(Tile* tile, const RewardOffer& offer);
  static void ShowNothing(Preview* preview);
  static void ShowChoice(Preview* preview, const RewardOffer& offer);
  // As with cards, false tells the page to leave without waiting for kPresented.
  static bool PresentReceived();
};

// All that a gift offers.
template <class Reward>
class RewardSelectionListUi : public engine::Layer {
 public:
  using Callback = std::function<void(const RewardOffer& offer)>;

  // The page sets this once, when its nodes are loaded. Without a callback, touches on tiles do
  // nothing.
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void ShowOffers(int giftNo);
  TileGridBase& GetGrid() { return grid_; }

 private:
  using Tile = typename Reward::Tile;
  void OnTapped(Tile* tile);

  std::vector<RewardOffer> offers_;  // in the order of their tiles
  Callback callback_;
  // The grid reports touches to OnTapped of this very list, which turns the tile back into its
  // offer.
  TileGrid<Tile> grid_{this, &RewardSelectionListUi::OnTapped};
};

// A gift with a choice: the player touches an offer, sees it large, and takes it.
template <class Reward>
class RewardSelectionUi : public BaseUi {
 public:
  RewardSelectionUi() : BaseUi(Reward::kScreen) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnGiftSet(int giftNo);
  void OnOfferTapped(const RewardOffer& offer);
  void SelectionBtnSelector();
  void OnGiftsCollected();
  void OnPresented();
  void ExitBtnSelector();

  // -1 until the first kSetGift command; from then on it doesn't change.
  int giftNo_ = -1;
  // -1 while nothing is chosen, and SelectionBtnSelector then sends no request.
  int chosenNo_ = -1;  // the offer's
  Ref<typename Reward::Preview> preview_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::ScrollView> view_;
  Ref<RewardSelectionListUi<Reward>> list_;
};

using RewardSelectionCardUi = RewardSelectionUi<CardReward>;
using RewardSelectionMagicStoneUi = RewardSelectionUi<MagicStoneReward>;
using RewardSelectionCardListUi = RewardSelectionListUi<CardReward>;
using RewardSelectionMagicStoneListUi = RewardSelectionListUi<MagicStoneReward>;
