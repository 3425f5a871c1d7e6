/*
 * Shows two stones, their formula and the price of their rank, and asks the server to combine them
 * once the player agrees. A command brings the stones and opens the box. Another command or the
 * cancel button closes it.
 */
#include "game/screens/collection/magic_stone_synthesis_msg_box_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/ui_command_type.h"

void MagicStoneSynthesisMSGBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_left_magic_stone_icon_msg_box", icons_[0]);
  layout.Bind("btn_right_magic_stone_icon_msg_box", icons_[1]);
  layout.Bind("label_synthesis_price_msg_box", price_);
  layout.Bind("label_synthesis_desc_1_msg_box", descriptions_[0]);
  layout.Bind("label_synthesis_desc_2_msg_box", descriptions_[1]);
  formula_.Bind(layout);

  using Self = MagicStoneSynthesisMSGBoxUi;
  layout.Handle("SynthesisMSGBoxConfirmBtnSelector", this, &Self::SynthesisMSGBoxConfirmBtnSelector);
  layout.Handle("SynthesisMSGBoxCancelBtnSelector", this, &Self::Hide);
  layout.HandleNothing("PopupTouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowMagicStoneSynthesisMessageBox, this, &Self::OnShow);
  layout.Hear(UiCommandType::kHideMagicStoneSynthesisMessageBox, this, &Self::Hide);
}

void MagicStoneSynthesisMSGBoxUi::OnNodesLoaded() {
  descriptions_[0]->SetCaption(ClientDb::GetCaption("magic_stone_synthesis_desc_1"));
  descriptions_[1]->SetCaption(ClientDb::GetCaption("magic_stone_synthesis_desc_2"));
  Hide();
}

void MagicStoneSynthesisMSGBoxUi::OnShow(int leftNo, int rightNo, MagicStoneRankType rank) {
  // The confirm button brings no arguments, so the numbers and the rank are kept until it is
  // pressed.
  stoneNos_ = {leftNo, rightNo};
  rank_ = rank;
  for (size_t i = 0; i < icons_.size(); ++i) {
    // The same two icons serve every pair, so each is emptied before it takes the next stone.
    icons_[i]->SetEmptyIcon();
    icons_[i]->SetMagicStoneImage(stoneNos_[i]);
  }
  // The formula reads the idx of both stones from the icons, so these must be filled first.
  formula_.Show({icons_[0]->GetMagicStoneIdx(), icons_[1]->GetMagicStoneIdx()});
  // The price depends on the rank alone, not on which two stones are combined.
  price_->SetCaption(Util::Int2IncludeCommasString(GetMagicStoneRankData(rank).synthesisPrice));
  Show();
}

void MagicStoneSynthesisMSGBoxUi::SynthesisMSGBoxConfirmBtnSelector() {
  // The box stays open after the request. MagicStoneSynthesisUi hides it when it hears that the
  // synthesis is finished.
  ServerCommunicator::Get()->RequestMagicStoneComposition(static_cast<int>(rank_), stoneNos_[0],
                                                          stoneNos_[1]);
}
