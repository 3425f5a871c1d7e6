/*
 * Presents one asset that is not a card, with its picture and quantity. OnItemGained fills the
 * nodes and stores the sequence that fits the payment; Reveal plays it, directly or after the item
 * curtain. A tap after the reveal hides the screen and posts the command that lets the summon go
 * on.
 */
#include "game/screens/shop/get_new_item_deco_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void GetNewItemDecoUi::Bind(LayoutBinder& layout) {
  layout.Bind("item_image_conn", picture_);
  layout.Bind("item_quantity_label_conn", quantity_);
  layout.Bind("label_item_desc", description_);
  layout.Handle("SelfBtnSelector", this, &GetNewItemDecoUi::SelfBtnSelector);
  layout.Hear(UiCommandType::kShowNewItem, this, &GetNewItemDecoUi::OnItemGained);
  layout.Hear(UiCommandType::kItemCurtainFinished, this, &GetNewItemDecoUi::Reveal);
}

void GetNewItemDecoUi::OnItemGained(GachaPaymentType payment, bool playCurtain, const Asset& asset,
                                    UiCommandType closeCommand) {
  asset_ = asset;
  closeCommand_ = closeCommand;
  ShowAsset();
  const auto& sequences = LobbyConst::Get().gacha_item_ui_seq_name;
  const auto place = static_cast<size_t>(payment);
  // The payment's number is the index into the list, so payment 2 takes the third name.
  waitingSequence_ = place < sequences.size() ? sequences[place] : "";
  if (playCurtain) {
    PostUiCommand(UiCommandType::kPlayItemCurtain);
  } else {
    Reveal();
  }
}

void GetNewItemDecoUi::ShowAsset() {
  ShowPicture(picture_, GetAssetPicture(asset_));
  description_->SetVisible(asset_.type == AssetType::kSelectiveItem);
  description_->SetCaption(ClientDb::GetCaption("selective_reward_item_desc_in_gacha"));
  // A single piece shows no number, five pieces show "5".
  quantity_->SetVisible(asset_.quantity > 1);
  quantity_->SetCaption(Util::Int2Str(asset_.quantity));
}

// The curtain also closes for cards.
void GetNewItemDecoUi::Reveal() {
  if (waitingSequence_.empty()) return;
  // The name is emptied on use, so one gained item is revealed once.
  GetTimeline()->RunSequence(std::exchange(waitingSequence_, ""), 0, [this] { OnRevealed(); });
  Show();
  PlayLobbySound(LobbySoundType::kSummonResultBox);
}

void GetNewItemDecoUi::OnRevealed() {
  if (asset_.type != AssetType::kGold) return;
  // The key must be the text under which GachaDecoUi holds the gold.
  PostUiCommand(UiCommandType::kSyncShownGold, SyncGoldType::kRelease, "PointGachaGold");
}

void GetNewItemDecoUi::SelfBtnSelector() {
  if (!GetTimeline()->GetRunningSequence().empty()) return;
  // Hides before posting: the command may bring the next item to this same screen, and a hide
  // afterwards would take that one away.
  Hide();
  PostUiCommand(closeCommand_);
}
