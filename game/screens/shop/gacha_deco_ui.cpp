/*
 * Plays a summon from its intro to its last result. OnResults queues the assets that came, and for
 * each the intro runs, OnSummonPlayed takes the front of the queue, and Present hands it to
 * another screen with the command kSummonResultPresented. That command comes back to PlayNext,
 * which starts the next intro or, with the queue empty, finishes. A series leaves the queue empty
 * and after one intro asks for the board that shows everything together. Touch on the menus is
 * switched off in Begin and comes back in Finish, so a way through the summon that misses Finish
 * would leave the menus dead.
 */
#include "game/screens/shop/gacha_deco_ui.h"

#include <utility>

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_scene.h"
#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

using enum UiCommandType;

namespace {

// GetNewItemDecoUi releases the gold under this same text, written out there a second time, so
// both must change together.
constexpr const char* kHeldGold = "PointGachaGold";
constexpr int kTutorialWithFirstSummon = 1;

// Closes the summon, which may be gone afterwards.
void Finish() {
  Util::SetTouchEnableMenus(true);
  PostUiCommand(kHideSummonResults);
  PostUiCommand(kAllSummonResultsPresented);
}

// At this tutorial phase a card counts as new without a look at the player's collection. Other
// assets are never new.
bool IsNewCard(const Asset& asset) {
  return asset.type == AssetType::kCard &&
         (Me().GetCompletedTutorialPhase() == kTutorialWithFirstSummon ||
          Me().IsFirstAcquireCard(asset.idx, asset.grade, UserData::Value::kDefaultModifier));
}

}  // namespace

void GachaDecoUi::Bind(LayoutBinder& layout) {
  layout.Bind("skip_btn", skip_);
  layout.Bind("skip_btn_sprite", skipPicture_);
  layout.Bind("summon_spirit_wrapper", spirit_);
  layout.Bind("summon_item_wrapper", item_);
  layout.Bind("summon_magic_stone_wrapper", magicStone_);
  layout.Handle("SkipBtnSelector", this, &GachaDecoUi::SkipBtnSelector);
  layout.Hear(kShowSummonResults, this, &GachaDecoUi::OnResults);
  layout.Hear(kPlayConsecutiveSummon, this, &GachaDecoUi::OnSeries);
  layout.Hear(kSummonResultPresented, this, &GachaDecoUi::PlayNext);
  layout.Hear(kConsecutiveSummonResultsPresented, [](const UiCommand&) { Finish(); });
  layout.Hear(kHideSummonResults, this, &GachaDecoUi::OnClosed);
  layout.Sequence("stop");
}

void GachaDecoUi::OnNodesLoaded() {
  SetVisibleSkip(false);
  // The base Hide is called directly, so the "stop" sequence of the own Hide does not run at
  // loading.
  BaseUi::Hide();
}

void GachaDecoUi::OnResults(GachaType type, GachaPaymentType payment, const std::vector<Asset>& results) {
  Begin(type, payment);
  for (const Asset& asset : results) {
    if (asset.type == AssetType::kGold) {
      // The hold goes out before the first intro. Its release follows when the item screen has
      // revealed the gold, or in OnSummonPlayed if no screen presents it.
      PostUiCommand(kSyncShownGold, SyncGoldType::kHold, kHeldGold, asset.quantity);
    }
    waiting_.push_back({asset, IsNewCard(asset)});
  }
  PlayNext();
}

void GachaDecoUi::OnSeries(GachaType type, GachaPaymentType payment) {
  Begin(type, payment);
  // Begin clears this flag, so it has to be set afterwards. The results themselves do not pass
  // through here: the board gets them by kSetConsecutiveSummonResults.
  isSeries_ = true;
  PlaySummon();
}

void GachaDecoUi::Begin(GachaType type, GachaPaymentType payment) {
  Util::SetTouchEnableMenus(false);
  type_ = type;
  payment_ = payment;
  isSeries_ = false;
  // Drops what an earlier summon may have left, or its results would be shown among the new ones.
  waiting_.clear();
}

// -- One summon

void GachaDecoUi::PlayNext() {
  if (waiting_.empty()) {
    Finish();
  } else {
    PlaySummon();
  }
}

void GachaDecoUi::PlaySummon() {
  SetVisibleSkip(true);
  // At most one of the three is visible. For cards the payment decides: spirit stones show the
  // spirit, any other payment the item.
  magicStone_->SetVisible(type_ == GachaType::kMagicStone);
  spirit_->SetVisible(type_ == GachaType::kCard && payment_ == GachaPaymentType::kSpiritStone);
  item_->SetVisible(type_ == GachaType::kCard && payment_ != GachaPaymentType::kSpiritStone);
  const auto& sequences = LobbyConst::Get().point_gacha_deco_ui_seq_name;
  // The payment's number picks the sequence, and the modulo wraps it into the list: with 4 names,
  // payment 5 would take entry 1. The list must have at least one name, since a modulo by zero is
  // undefined.
  GetTimeline()->RunSequence(sequences[static_cast<size_t>(payment_) % sequences.size()], 0,
                             [this] { OnSummonPlayed(); });
  PlayLobbySound(LobbySoundType::kSummonIntro);
  Show();
}

void GachaDecoUi::SkipBtnSelector() {
  GetTimeline()->RunSequence("stop");
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->StopAllSound();
  // Goes on by hand with the step that the end of the intro would have called.
  OnSummonPlayed();
}

void GachaDecoUi::OnSummonPlayed() {
  SetVisibleSkip(false);
  if (isSeries_) {
    // The board posts the second command when it is closed, and that one leads to Finish.
    PostUiCommand(kShowConsecutiveSummonResults, kConsecutiveSummonResultsPresented);
    return;
  }
  if (waiting_.empty()) return;
  // The result is copied and removed before it is presented, so the queue is already right when
  // the presentation's command calls PlayNext.
  const Result result = waiting_.front();
  waiting_.pop_front();
  if (Present(result)) return;
  // Nobody took this result, so no command will come back for it. Its gold is released here and
  // the next intro starts at once.
  if (result.asset.type == AssetType::kGold) {
    PostUiCommand(kSyncShownGold, SyncGoldType::kRelease, kHeldGold);
  }
  PlayNext();
}

// False for what no presentation knows.
bool GachaDecoUi::Present(const Result& result) const {
  const Asset& asset = result.asset;
  // A magic stone summon presents magic stones and nothing else.
  if (type_ == GachaType::kMagicStone) {
    if (asset.type != AssetType::kMagicStone) return false;
    PresentMagicStone(asset.idx, kSummonResultPresented);
    return true;
  }
  const bool isPaidWithSpiritStones = payment_ == GachaPaymentType::kSpiritStone;
  switch (asset.type) {
    case AssetType::kCard:
      // The curtain matches the payment, not the asset: a card paid for with spirit stones gets
      // the card curtain, the same card for a medal the item curtain.
      PresentCard(asset.idx, asset.grade, result.isNew, kSummonResultPresented,
                  isPaidWithSpiritStones ? kPlayCardCurtain : kPlayItemCurtain);
      return true;
    case AssetType::kItem:
    case AssetType::kGold:
    case AssetType::kPremiumTicket:
    case AssetType::kScroll:
    case AssetType::kSelectiveItem:
      if (isPaidWithSpiritStones) return false;
      PostUiCommand(kShowNewItem, payment_, true, asset, kSummonResultPresented);
      return true;
    default: return false;
  }
}

void GachaDecoUi::SetVisibleSkip(bool visible) {
  skip_->SetVisible(visible);
  skipPicture_->SetVisible(visible);
}

// -- Coming and going

void GachaDecoUi::Show() {
  BaseUi::Show();
  // PlaySummon calls Show for each result, so this goes out once per intro and not once per
  // summon.
  PostUiCommand(kActiveScreenChanged, GetUiId(), UiId::kNone);
}

void GachaDecoUi::Hide() {
  BaseUi::Hide();
  GetTimeline()->RunSequence("stop");
}

void GachaDecoUi::OnClosed() {
  Hide();
  PostUiCommand(kPopupHidden, GetUiId());
}
