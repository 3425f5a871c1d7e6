/*
 * Runs two message boxes about runes: one explains on three tabs where runes are found, the other
 * shows what an item has just done for a card. The tab box ignores its command's payload and
 * starts on the boss tab each time it is shown. The item box reads its payload in a fixed order,
 * then sets up the card, shows itself and attaches a freshly loaded animation. That animation
 * learns the item's category through a posted command.
 */
#include "game/ui/boxes/box_rune.h"

#include "engine/layout/layout_reader.h"
#include "game/app/common_const.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

// -- RuneCollectionWayBox

void MessageBoxUi::RuneCollectionWayBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("rune_collection_way_boss_rune_btn", tabs_[0]);
  layout.Bind("rune_collection_way_dungeon_rune_btn", tabs_[1]);
  layout.Bind("rune_collection_way_today_dungeon_rune_btn", tabs_[2]);
  layout.Bind("boss_rune_desc_offset", descriptions_[0]);
  layout.Bind("dungeon_rune_desc_offset", descriptions_[1]);
  layout.Bind("today_dungeon_rune_desc_offset", descriptions_[2]);
  layout.Bind("rune_collection_way_btn_1_conn", confirm_);
  layout.Handle("BossRuneTabBtnSelector", this, &RuneCollectionWayBox::ShowBossRunes);
  layout.Handle("DungeonRuneTabBtnSelector", this, &RuneCollectionWayBox::ShowDungeonRunes);
  layout.Handle("TodayDungeonRuneTabBtnSelector", this, &RuneCollectionWayBox::ShowTodayDungeonRunes);
}

// Both replies are set to plain closing, since the command brings no buttons of its own.
void MessageBoxUi::RuneCollectionWayBox::Open(const UiCommand&) {
  screen_.SetReply(1, UiCommandType::kCloseOnly);
  screen_.SetReply(2, UiCommandType::kCloseOnly);
  Show();
}

void MessageBoxUi::RuneCollectionWayBox::Show() {
  BaseMessageBox::Show();
  confirm_->SetVisible(true);
  for (const auto& tab : tabs_) tab->SetVisible(true);
  // Choosing a tab here resets the pictures and descriptions, so a tab chosen at an earlier
  // opening does not linger.
  ShowBossRunes();
}

void MessageBoxUi::RuneCollectionWayBox::Hide() {
  BaseMessageBox::Hide();
  for (const auto& tab : tabs_) tab->SetVisible(false);
  for (const auto& description : descriptions_) description->SetVisible(false);
  confirm_->SetVisible(false);
}

void MessageBoxUi::RuneCollectionWayBox::SetRuneCollectionWayMenu(MessageBoxRuneMenu menu) {
  constexpr const char* kPictures[] = {"tab_boss", "tab_dungeon", "tab_today_dungeon"};
  // The menu value doubles as an index, so the enum, the picture names, tabs_ and descriptions_
  // must keep the same order. For kDungeon (1) the second tab gets tab_dungeon.png, the first
  // tab_boss_disable.png, and just the second description is visible.
  const auto chosen = static_cast<size_t>(menu);
  for (size_t i = 0; i < tabs_.size(); ++i) {
    const std::string picture = std::string("Graphics/Lobby/UI/Image/Quest/kor/") + kPictures[i] +
                                (i == chosen ? ".png" : "_disable.png");
    Util::ChangeControlButtonSprite(tabs_[i].get(), Util::ConvertResourcePathByLanguageOpt(picture));
    descriptions_[i]->SetVisible(i == chosen);
  }
}

// -- RuneItemBox

void MessageBoxUi::RuneItemBox::Bind(LayoutBinder& layout) {
  OpeningBox::Bind(layout);
  layout.Bind("rune_item_title_label", title_);
  layout.Bind("rune_item_desc_label", description_);
  layout.Bind("rune_item_spirit_wrapper", cardWrapper_);
  layout.Bind("rune_item_spirit_image", cardPicture_);
  layout.Bind("rune_item_confirm_btn", confirm_);
  layout.Bind("animation_wrapper_node", animationWrapper_);
}

void MessageBoxUi::RuneItemBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  // The takes must follow the order in which the sender packed the values: title, description,
  // category, card number, button.
  title_->SetCaption(payload.Take<std::string>());
  description_->SetCaption(payload.Take<std::string>());
  const auto category = payload.Take<ItemCategory>();
  const int cardNo = payload.Take<int>();
  ReadButton(payload, 1, confirm_.get());
  ShowCard(cardNo);
  Show();
  ShowAnimation(category);
}

void MessageBoxUi::RuneItemBox::ShowCard(int cardNo) {
  const bool owned = Me().FindCardData(cardNo);
  cardWrapper_->SetVisible(owned);
  cardPicture_->SetVisible(owned);
  if (!owned) return;
  // Grade 1 is the starting value for the lookup. The grade picks the database column, so grade 3
  // reads small_btn_image_3.
  CardGrade grade{1};
  Me().GetCardGrade(cardNo, grade);
  const std::string field = "small_btn_image_" + std::to_string(static_cast<int>(grade));
  cardPicture_->SetPicture(ClientDb::GetDBAttribute("card", cardNo, field).ToString());
}

void MessageBoxUi::RuneItemBox::ShowAnimation(ItemCategory category) {
  // The box can open repeatedly, so the previous animation leaves the wrapper before a new one is
  // added; otherwise they would pile up.
  if (animation_) animation_->DetachFromParent();
  engine::LayoutOptions options;
  options.parentSize = {310, 236};
  animation_ = engine::ReadLayout("Graphics/Lobby/UI/CCB/Common/rank_limit_box.ccbi", options);
  // Without a layout the box stays open with no animation, and the command below is not posted.
  if (!animation_) return;
  animation_->SetScale(CommonConst::Get().lengthScale);
  animationWrapper_->AppendChild(animation_.get());
  PostUiCommand(UiCommandType::kShowItemResultImage, category);
}
