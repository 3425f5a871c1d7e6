/*
 * Shows all results of a series together on a board of tiles. It works in two steps, and their
 * order counts: OnResults stores the assets and discount levels and holds back the gold, then
 * OnShown fills the board from them and plays the reveal. Until the reveal ends the board cannot
 * be closed by its button; OnRevealed unlocks it and releases the gold. Closing posts the command
 * that OnShown received, which tells the caller to go on, and then hides the board.
 */
#include "game/screens/shop/get_new_consecutive_summon_deco_ui.h"

#include <algorithm>
#include <string>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

using enum UiCommandType;

namespace {

// Differs from the key for single summons, so a release here does not name a hold made there.
constexpr const char* kHeldGold = "ConsecutiveGachaGold";

// Players save for these, so they stand out among twelve.
constexpr CardGrade kGreatGrade = 4;

}  // namespace

void GetNewConsecutiveSummonDecoUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_close", close_);
  layout.Bind("label_guide", hint_);
  for (size_t i = 0; i < discountCounters_.size(); ++i) {
    // Gives names such as "node_discount_1_level" and "label_discount_1_level_count".
    const std::string level = std::to_string(i + 1) + "_level";
    layout.Bind("node_discount_" + level, discountCounters_[i].node);
    layout.Bind("label_discount_" + level + "_count", discountCounters_[i].count);
  }
  for (size_t i = 0; i < tiles_.size(); ++i) {
    layout.Bind("icon_gacha_" + std::to_string(i + 1), tiles_[i]);
    layout.Bind("place_" + std::to_string(i + 1), places_[i]);
    layout.Bind("shine_" + std::to_string(i + 1), shines_[i]);
  }
  layout.Handle("CloseBtnSelector", this, &GetNewConsecutiveSummonDecoUi::CloseBtnSelector);
  layout.HandleNothing("BackBtnSelector");
  layout.Hear(kSetConsecutiveSummonResults, this, &GetNewConsecutiveSummonDecoUi::OnResults);
  layout.Hear(kShowConsecutiveSummonResults, this, &GetNewConsecutiveSummonDecoUi::OnShown);
  layout.Hear(kHideConsecutiveSummonResults, this, &GetNewConsecutiveSummonDecoUi::Hide);
  layout.Sequence("play");
}

void GetNewConsecutiveSummonDecoUi::OnResults(UiId source, const std::vector<Asset>& assets,
                                              const std::vector<int>& discounts) {
  source_ = source;
  discounts_ = discounts;
  // The lists and the sum are replaced, not added to, so nothing of the previous series remains.
  results_.clear();
  gold_ = 0;
  for (const Asset& asset : assets) {
    // The number is the place of the asset in the series, counted from 1 and including what is not
    // a card. If two lots of gold come first, a card in third place is looked up as "gacha3".
    const std::string operation = "gacha" + std::to_string(results_.size() + 1);
    if (asset.type == AssetType::kGold) gold_ += asset.quantity;
    results_.push_back({asset, asset.type == AssetType::kCard &&
                                   Me().IsFirstAcquireCard(asset.idx, asset.grade, operation)});
  }
  // One hold covers the whole series: 500 and 300 gold are held as 800, and OnRevealed needs a
  // single release.
  if (gold_ > 0) PostUiCommand(kSyncShownGold, SyncGoldType::kHold, kHeldGold, gold_);
}

void GetNewConsecutiveSummonDecoUi::OnShown(UiCommandType closeCommand) {
  closeCommand_ = closeCommand;
  // The hint tells that tiles can be tapped for details, which OnTileTapped offers for cards and
  // magic stones. Other sources get an empty text.
  hint_->SetCaption(source_ == UiId::kSummonSpiritUi ? ClientDb::GetCaption("card_icon_touch_guide_desc")
                    : source_ == UiId::kSummonMagicStoneUi
                        ? ClientDb::GetCaption("magic_stone_icon_touch_guide_desc")
                        : "");
  // Runs over all tiles, not just the results, so that a series of 5 after one of 12 switches off
  // the other 7.
  for (size_t place = 0; place < tiles_.size(); ++place) ShowTile(place);
  ShowDiscounts();
  SetCanClose(false);
  Show();
  GetTimeline()->RunSequence("play", 0, [this] { OnRevealed(); });
  PlayLobbySound(LobbySoundType::kSummonResultIcon);
}

void GetNewConsecutiveSummonDecoUi::ShowTile(size_t place) {
  const Ref<BattleResultRewardButtonUi>& tile = tiles_[place];
  const bool isTaken = place < results_.size();
  places_[place]->SetVisible(isTaken);
  tile->SetVisible(isTaken);
  tile->SetButtonTouchEnable(isTaken);
  // An empty tile gets the index -1, which is no valid place in results_.
  tile->SetIndex(isTaken ? static_cast<int>(place) : -1);
  if (!isTaken) return;
  const Asset& asset = results_[place].asset;
  // The light is set on or off each time, because the same place may have held a great card in the
  // last series.
  shines_[place]->SetVisible(asset.type == AssetType::kCard && asset.grade >= kGreatGrade);
  tile->SetAssetData(asset);
  tile->SetVisibleNewMark(results_[place].isNew);
  // The place is captured by value, as the callback runs long after this method has returned.
  tile->SetCallbackFunc([this, place](BattleResultRewardButtonUi*, unsigned) { OnTileTapped(place); });
}

void GetNewConsecutiveSummonDecoUi::ShowDiscounts() {
  for (size_t i = 0; i < discountCounters_.size(); ++i) {
    // Levels count from 1 and the array from 0. The levels 1, 1, 2 give 2 in the first counter and
    // 1 in the second; a value such as 0 is counted in neither.
    const int count = std::count(discounts_.begin(), discounts_.end(), static_cast<int>(i) + 1);
    // With any discounts listed both counters appear, even one that stands at zero. Without a list
    // both are hidden.
    discountCounters_[i].node->SetVisible(!discounts_.empty());
    discountCounters_[i].count->SetVisible(!discounts_.empty());
    discountCounters_[i].count->SetCaption(
        Util::FormatText(ClientDb::GetCaption("summon_count_desc"), {count}));
  }
}

void GetNewConsecutiveSummonDecoUi::SetCanClose(bool canClose) {
  constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100};
  // Kept besides the button's own touch state, because CloseBtnSelector checks it too.
  canClose_ = canClose;
  close_->SetTouchEnabled(canClose);
  close_->SetColor(canClose ? kWhite : kGrey);
}

void GetNewConsecutiveSummonDecoUi::OnRevealed() {
  SetCanClose(true);
  // Asks the same question as OnResults did before holding, so a release goes out just when there
  // was a hold.
  if (gold_ > 0) PostUiCommand(kSyncShownGold, SyncGoldType::kRelease, kHeldGold);
}

void GetNewConsecutiveSummonDecoUi::OnTileTapped(int place) const {
  // The place indexes results_ directly. That holds because ShowTile sets this callback for taken
  // places alone.
  const Asset asset = results_[place].asset;
  if (asset.type == AssetType::kCard) {
    // kCloseOnly goes along as the close command, so looking at a card does not move the summon
    // on.
    PostUiCommand(kOpenOwnCardInfo, CardInfoViewType::kOwnCard, ClientDb::ToId("card", asset.idx),
                  asset.grade, Me().GetCardExp(asset.idx), kCloseOnly, true);
  } else if (asset.type == AssetType::kMagicStone) {
    PresentMagicStone(asset.idx, kCloseOnly, "info");
  }
}

void GetNewConsecutiveSummonDecoUi::CloseBtnSelector() {
  if (!canClose_) return;
  // Locked before anything is posted, so a second tap cannot send the close command twice.
  canClose_ = false;
  if (closeCommand_ != kCloseOnly) PostUiCommand(closeCommand_);
  PostUiCommand(kHideConsecutiveSummonResults);
}
