/*
 * Draws a tile that shows either an item picture or a card face, and passes touches on to its
 * owner. Two wrapper nodes hold the two looks, and each setter that changes the look shows one and
 * hides the other. Only SetItemData with a count stores the item number, which the callback later
 * receives together with the owner's index. The tile's lock comes from GetMissingBattlePoint,
 * which the shop page asks as well.
 */
#include "game/screens/shop/item_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr int kLargestCount = 999;

}  // namespace

// Only the two free tickets can be locked. For "free_ticket_2" with a total score of 0 at point 2
// the result is 2; with any other score there, or for another item, it is 0.
ScoreAchiveIdentifier GetMissingBattlePoint(int itemNo) {
  const std::string id = ClientDb::ToId("item", itemNo);
  const ScoreAchiveIdentifier point = id == "free_ticket_1" ? 1 : id == "free_ticket_2" ? 2 : 0;
  return point != 0 && Me().GetScoreAchiveTotalScore(point) == 0 ? point : 0;
}

void ItemButtonUi::Bind(LayoutBinder& layout) {
  card_.Bind(layout, "card_grade_%d_conn");
  layout.Bind("self_btn_conn", button_);
  layout.Bind("item_image_conn", item_);
  layout.Bind("lock_image_conn", lock_);
  layout.Bind("select_mark_node", selection_);
  layout.Bind("item_count_label_conn", count_);
  layout.Bind("buy_tens_image_conn", buyTens_);
  layout.Bind("card_mode_wrapper", cardMode_);
  layout.Bind("item_mode_wrapper", itemMode_);
  layout.Handle("SelfBtnSelector", this, &ItemButtonUi::SelfBtnSelector);
}

void ItemButtonUi::OnNodesLoaded() {
  selection_->SetVisible(false);
  SetLock(false);
  SetBuyTensMode(false);
}

// -- What it shows

void ItemButtonUi::ShowItemLook(const std::string& picture) {
  itemMode_->SetVisible(true);
  cardMode_->SetVisible(false);
  ShowPicture(item_, picture);
}

void ItemButtonUi::SetItemData(int itemNo, int count) {
  // The overload without a count changes only the picture, so the number, the caption and the lock
  // have to be set here.
  SetItemData(itemNo);
  itemNo_ = itemNo;
  // 999 is written as "999", 1000 and more as "999+".
  count_->SetCaption(count <= kLargestCount ? Util::Int2Str(count)
                                            : Util::FormatText("%d+", {kLargestCount}));
  SetLock(GetMissingBattlePoint(itemNo) != 0);
}

void ItemButtonUi::SetItemData(int itemNo) {
  ShowItemLook(GetAssetPicture({AssetType::kItem, itemNo}));
}

void ItemButtonUi::SetItemDataInAdviceGiftUi(int giftNo) {
  ShowItemLook(ClientDb::GetDBAttribute("advice_gift", giftNo, "image_res").ToString());
}

void ItemButtonUi::SetAssetData(const Asset& asset) {
  if (asset.type != AssetType::kCard) {
    // Later kinds of assets are never shown here.
    ShowItemLook(GetAssetPicture(asset.type <= AssetType::kPiece ? asset : Asset()));
    return;
  }
  cardMode_->SetVisible(true);
  itemMode_->SetVisible(false);
  card_.SetPictures(GetSmallCardPicture(asset.idx, asset.grade), asset.idx, asset.grade,
                    UiManager::Get()->GetConst().middleCard);
  card_.SetStars(asset.grade);
}

void ItemButtonUi::SetSelected(bool selected) {
  // The early return relies on the mark agreeing with selected_ from the start: the field begins
  // as false and OnNodesLoaded hides the mark.
  if (selected_ == selected) return;
  selected_ = selected;
  selection_->SetVisible(selected);
}

// -- Touch

void ItemButtonUi::SetMode(ButtonMode mode) {
  if (mode_ == mode) return;
  mode_ = mode;
  // Other modes are remembered but leave button and count as they are. A tile for display only
  // also loses its count.
  if (mode != ButtonMode::kTouchable && mode != ButtonMode::kDisplayOnly) return;
  const bool touchable = mode == ButtonMode::kTouchable;
  button_->SetTouchEnabled(touchable);
  count_->SetVisible(touchable);
}

void ItemButtonUi::SetCallbackFunc(int index, Callback callback) {
  index_ = index;
  callback_ = std::move(callback);
}

void ItemButtonUi::SetButtonTouchEnable(bool enabled) {
  const engine::Color color = enabled ? engine::Color{255, 255, 255} : engine::Color{100, 100, 100};
  item_->SetColor(color);
  count_->SetColor(color);
  button_->SetColor(color);
  // mode_ stays unchanged here, so a later SetMode with the same mode returns early and does not
  // undo this.
  button_->SetTouchEnabled(enabled);
}

void ItemButtonUi::SelfBtnSelector(engine::Object*, unsigned event) {
  const Callback callback = callback_;  // it may be replaced while it runs
  if (callback) callback(index_, itemNo_, event);
}
