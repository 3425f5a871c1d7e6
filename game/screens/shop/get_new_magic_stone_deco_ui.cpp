/*
 * Presents one of the player's magic stones with its picture, name and ability texts while a
 * timeline sequence runs. The show command brings the stone's server number, the command to post
 * on closing and the sequence to start; OnMagicStoneShown keeps the second, fills the widgets and
 * runs the third. A tap then posts the kept command and hides the screen, unless that command has
 * already brought the next stone.
 */
#include "game/screens/shop/get_new_magic_stone_deco_ui.h"

#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void GetNewMagicStoneDecoUi::Bind(LayoutBinder& layout) {
  layout.Bind("icon_image", icon_);
  layout.Bind("icon_mask_image", iconMask_);
  layout.Bind("name_label", name_);
  layout.Bind("option1_desc_label", options_[0]);
  layout.Bind("option2_desc_label", options_[1]);
  layout.Bind("option3_desc_label", options_[2]);
  layout.Bind("special_option_title_label", specialTitle_);
  layout.Bind("special_option_desc_label", specialOption_);
  layout.Handle("SelfBtnSelector", this, &GetNewMagicStoneDecoUi::SelfBtnSelector);
  layout.Hear(UiCommandType::kShowNewMagicStone, this, &GetNewMagicStoneDecoUi::OnMagicStoneShown);
  layout.Hear(UiCommandType::kHideNewMagicStone, this, &GetNewMagicStoneDecoUi::Hide);
  for (const char* sequence : {"play", "info", "stop"}) layout.Sequence(sequence);
}

void GetNewMagicStoneDecoUi::OnMagicStoneShown(int serverNo, UiCommandType closeCommand,
                                               const std::string& sequence) {
  closeCommand_ = closeCommand;
  // SelfBtnSelector clears this flag before it posts the close command and reads it afterwards, so
  // a show that arrives in between keeps the screen open.
  hasNext_ = true;
  const MagicStoneData* stone = Me().GetMagicStoneData(serverNo);
  // This must come before ShowStone, which afterwards hides either the third option or the special
  // pair; in the other order both would be visible. With no stone found, the sequence still runs,
  // but without picture and texts.
  SetVisibleInfo(stone != nullptr);
  if (stone) ShowStone(*stone);
  GetTimeline()->RunSequence(sequence);
  if (sequence == "play") {
    PlayLobbySound(LobbySoundType::kSummonResultBox);
  }
  Show();
}

void GetNewMagicStoneDecoUi::ShowStone(const MagicStoneData& stone) {
  const auto read = [&stone](const char* field) {
    return ClientDb::GetDBAttribute("magic_stone_total", stone.idx, field).ToString();
  };
  ShowPicture(icon_, GetMagicStonePicture(stone.idx, stone.grade));
  ShowPicture(iconMask_, read("img_res_icon_mask"));
  name_->SetCaption(ClientDb::GetCaption(read("name_caption")));
  // Needs at least three options in the stone. The third label is filled even for an SS stone,
  // where it is hidden below.
  for (size_t i = 0; i < options_.size(); ++i) options_[i]->SetCaption(stone.options[i].GetDesc(false));

  // The best stones have a third ability with a name.
  const bool isSpecial = stone.grade == MagicStoneRankType::kSS;
  options_[2]->SetVisible(!isSpecial);
  specialTitle_->SetVisible(isSpecial);
  specialOption_->SetVisible(isSpecial);
  specialTitle_->SetCaption(stone.options[2].GetTitle());
  specialOption_->SetCaption(stone.options[2].GetDesc(false));
}

void GetNewMagicStoneDecoUi::SetVisibleInfo(bool visible) {
  for (const auto& picture : {icon_, iconMask_}) picture->SetVisible(visible);
  for (const auto& text : {name_, specialTitle_, specialOption_}) text->SetVisible(visible);
  for (const auto& text : options_) text->SetVisible(visible);
}

void GetNewMagicStoneDecoUi::SelfBtnSelector() {
  // Taps count only once the "stop" sequence is running, so "play" and "info" can't be cut short.
  if (GetTimeline()->GetRunningSequence() != "stop") return;
  hasNext_ = false;
  if (closeCommand_ != UiCommandType::kCloseOnly) PostUiCommand(closeCommand_);
  if (!hasNext_) PostUiCommand(UiCommandType::kHideNewMagicStone);
}
