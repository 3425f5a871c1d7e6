/*
 * Shows one reward on a tile and plays its turning over. SetAssetData picks one of three modes,
 * for a card, a magic stone or any other asset, and fills the nodes of that mode. A tile starts
 * without touch and without a cover; ShowBlindPatch lays the cover on and lets the button be
 * touched, and PlayTurnOverAction takes both away. What a touch means is left to the owner's
 * callback.
 */
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"

#include "engine/base/window_size.h"
#include "engine/scene/action.h"
#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// Whether a quantity is written on the tile: not at all, from two on, or whatever it is.
enum class CountRule { kNever, kSeveral, kAlways };

CountRule GetCountRule(AssetType type) {
  switch (type) {
    case AssetType::kItem:
    case AssetType::kRune: return CountRule::kSeveral;
    case AssetType::kGold:
    case AssetType::kSpiritStone:
    case AssetType::kSummonPoint:
    case AssetType::kMedal:
    case AssetType::kPremiumTicket:
    case AssetType::kWing:
    case AssetType::kScroll:
    case AssetType::kPiece:
    case AssetType::kStageWing:
    case AssetType::kInsaneWing: return CountRule::kAlways;
    // Kinds that are not named above, a random gift among them, show no number.
    default: return CountRule::kNever;
  }
}

}  // namespace

void BattleResultRewardButtonUi::Bind(LayoutBinder& layout) {
  card_.Bind(layout, "card_grade_%d_conn");
  layout.Bind("card_mode_wrapper", cardMode_);
  layout.Bind("item_mode_wrapper", itemMode_);
  layout.Bind("emblem_mode_wrapper", stoneMode_);
  layout.Bind("sprite_bg", ground_);
  layout.Bind("blind_patch_image_conn", cover_);
  layout.Bind("item_image_conn", item_);
  layout.Bind("item_count_label_conn", count_);
  layout.Bind("emblem_image_conn", stone_);
  layout.Bind("node_new_mark", newMark_);
  layout.Bind("labelbmf_count_2", secondCount_);
  layout.Bind("sprite_get", received_);
  layout.Bind("self_btn_conn", button_);
  layout.Handle("SelfBtnSelector", this, &BattleResultRewardButtonUi::SelfBtnSelector);
}

void BattleResultRewardButtonUi::OnNodesLoaded() {
  // Neither the layer nor its button takes touches until the owner or ShowBlindPatch turns the
  // button on.
  SetTouchEnabled(false);
  SetButtonTouchEnable(false);
  HideBlindPatch();
  SetVisibleNewMark(false);
}

// -- What it shows

void BattleResultRewardButtonUi::SetAssetData(const Asset& asset) {
  // A tile can be filled again, so the marks of an earlier asset are taken off first.
  SetBackGroundImageVisible(true);
  SetVisibleItemCount2(false);
  SetVisibleSpriteGet(false);
  switch (asset.type) {
    case AssetType::kCard: ShowCard(asset); break;
    case AssetType::kMagicStone: ShowMagicStone(asset.idx); break;
    default: ShowItem(asset);
  }
}

void BattleResultRewardButtonUi::SetOfferData(const Asset& asset) {
  SetAssetData(asset);
  if (asset.type != AssetType::kMagicStone) return;
  // SetAssetData has taken the index for the number of a stone that the player owns. Here it is
  // the kind, so the picture is set again from kind and rank; the mode is already right.
  ShowPicture(stone_, GetMagicStonePicture(asset.idx, static_cast<MagicStoneRankType>(asset.grade)));
}

void BattleResultRewardButtonUi::ShowMode(const Ref<engine::Node>& mode) {
  // Comparing with each wrapper in turn hides the other two, so no mode of an earlier asset stays
  // visible.
  for (const auto& each : {cardMode_, itemMode_, stoneMode_}) each->SetVisible(each.get() == mode.get());
}

void BattleResultRewardButtonUi::ShowCard(const Asset& asset) {
  ShowMode(cardMode_);
  card_.SetPictures(GetSmallCardPicture(asset.idx, asset.grade), asset.idx, asset.grade,
                    UiManager::Get()->GetConst().middleCard);
  card_.SetStars(asset.grade);
}

void BattleResultRewardButtonUi::ShowMagicStone(int serverNo) {
  ShowMode(stoneMode_);
  SetVisibleItemCount(false);
  const MagicStoneData* stone = Me().GetMagicStoneData(serverNo);
  // When the player has no stone of this number, the picture stays as it was.
  if (stone) ShowPicture(stone_, GetMagicStonePicture(stone->idx, stone->grade));
}

void BattleResultRewardButtonUi::ShowItem(const Asset& asset) {
  ShowMode(itemMode_);
  const std::string picture = GetAssetPicture(asset);
  const bool isGift = asset.type == AssetType::kRandomGift;
  if (!isGift || !picture.empty())
    ShowPicture(item_, picture);  // a gift without a picture keeps the last one

  const CountRule rule = GetCountRule(asset.type);
  // The second label gets the number as well but stays hidden, as SetAssetData left it, until the
  // owner shows it.
  for (const auto& label : {count_, secondCount_}) {
    if (label && rule != CountRule::kNever) label->SetCaption(Util::Int2Str(asset.quantity));
  }
  // One rune shows no number and three show 3, while a single medal shows 1.
  SetVisibleItemCount(rule == CountRule::kAlways || (rule == CountRule::kSeveral && asset.quantity >= 2));
}

// -- Face down

void BattleResultRewardButtonUi::ShowBlindPatch() {
  SetButtonTouchEnable(true);
  cover_->SetVisible(true);
}

void BattleResultRewardButtonUi::PlayTurnOverAction(UiCommandType commandAtItsEnd) {
  // The cover has to lie on the tile at the start, since the first half of the flip shows its
  // back.
  cover_->SetVisible(true);
  SetButtonTouchEnable(false);
  // The tile grows and shrinks relative to the window's own scale, so it ends at its proper size
  // and not at 1.
  const float scale = engine::GetUiScale();
  const auto turn =
      engine::Sequence({engine::CardFlip(0.1f, 0, 90), engine::CallFunction([this] { HideBlindPatch(); }),
                        engine::CardFlip(0.1f, 270, 90)});
  // The command goes out after the flip and the growing, 0.2 seconds side by side, and the 0.1
  // seconds of shrinking. kCloseOnly stands for no command.
  const auto tell = engine::CallFunction([commandAtItsEnd] {
    if (commandAtItsEnd != UiCommandType::kCloseOnly) PostUiCommand(commandAtItsEnd);
  });
  RunAction(engine::Sequence({engine::Spawn({turn, engine::ScaleTo(0.2f, 1.2f * scale)}),
                              engine::ScaleTo(0.1f, scale), tell})
                .get());
}

// -- Touch

void BattleResultRewardButtonUi::SetButtonTouchEnable(bool enabled) {
  button_->SetTouchEnabled(enabled);
}

void BattleResultRewardButtonUi::SelfBtnSelector(engine::Object*, unsigned event) {
  if (!IsVisible() || !callback_) return;
  // The callback may destroy the tile and callback_ with it, so a copy is called that outlives
  // both.
  const Callback callback = callback_;
  callback(this, event);
}
