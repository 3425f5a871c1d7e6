/*
 * Asks before a magic stone is put on, changed or taken off, and sends the request to the server
 * once the player agrees. The popup has a panel for each question; Ask fills them all for the same
 * card and stone and shows just the one that was asked for. Agreeing doesn't close it: it hides
 * when the command that the stone was equipped or detached arrives. cardNo_ and stoneNo_ carry the
 * choice from the question to the request.
 */
#include "game/screens/collection/popup_magic_stone_ui.h"

#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/ui_command_type.h"

using enum UiCommandType;

namespace {

// The order must match the Question enum, whose values index panels and texts. The words also
// become part of node names and caption ids, so they can't be changed freely.
constexpr const char* kQuestions[] = {"equip", "change", "division"};

}  // namespace

void PopupMagicStoneUi::Bind(LayoutBinder& layout) {
  for (size_t i = 0; i < panels_.size(); ++i) {
    const std::string name = std::string("popup_") + kQuestions[i] + "_";
    layout.Bind(name + "wrapper_node", panels_[i]);
    layout.Bind(name + "spirit_icon", spirits_[i]);
    // The two smaller arrays each lack one question. Stones lack the last, so i fits as it is;
    // prices lack the first, so everything moves down by one and kDivision, 2, uses prices_[1].
    if (i != kDivision) layout.Bind(name + "magic_stone_icon", stones_[i]);
    if (i != kEquip) layout.Bind(name + "price_label", prices_[i - 1]);
    layout.Bind(name + "desc1_label", descriptions_[i][0]);
    layout.Bind(name + "desc2_label", descriptions_[i][1]);
  }
  using Self = PopupMagicStoneUi;
  layout.Handle("EquipBtnSelector", this, &Self::EquipBtnSelector);
  // A change sends the same request as a first equipping, with the card and its new stone.
  layout.Handle("ChangeBtnSelector", this, &Self::EquipBtnSelector);
  layout.Handle("DivisionBtnSelector", this, &Self::DivisionBtnSelector);
  layout.Handle("CancelBtnSelector", this, &Self::Hide);
  layout.HandleNothing("PopupTouchEventBlockBtnSelector");
  layout.Hear(kAskEquipMagicStone, this, &Self::OnAskEquip);
  layout.Hear(kAskReplaceMagicStone, this, &Self::OnAskChange);
  layout.Hear(kAskDetachMagicStone, this, &Self::OnAskDivision);
  for (auto type : {kMagicStoneEquipped, kMagicStoneDetached, kOpenGoldShop, kOpenSpiritStoneShop}) {
    layout.Hear(type, this, &Self::Hide);
  }
}

void PopupMagicStoneUi::OnNodesLoaded() {
  for (size_t i = 0; i < descriptions_.size(); ++i) {
    for (size_t line = 0; line < 2; ++line) {
      // For the second question and the first line this gives magic_stone_change_desc_1.
      const std::string id =
          std::string("magic_stone_") + kQuestions[i] + "_desc_" + std::to_string(line + 1);
      descriptions_[i][line]->SetCaption(ClientDb::GetCaption(id));
    }
  }
  Hide();
}

void PopupMagicStoneUi::Ask(Question question, int cardNo, int stoneNo) {
  cardNo_ = cardNo;
  stoneNo_ = stoneNo;
  for (size_t i = 0; i < panels_.size(); ++i) panels_[i]->SetVisible(i == question);
  for (const auto& view : spirits_) ShowSpirit(*view);
  for (const auto& icon : stones_) icon->SetOwnMagicStone(stoneNo);

  // The price depends on the stone the spirit wears now, not on the one it shall get. With none
  // worn it is 0.
  const MagicStoneData* worn = Me().GetMagicStoneData(Me().GetMagicStoneNo(cardNo));
  const int price = worn ? GetMagicStoneRankData(worn->grade).divisionPrice : 0;
  for (const auto& label : prices_) label->SetCaption(Util::Int2Str(price));
  Show();
}

void PopupMagicStoneUi::ShowSpirit(CardBigButtonUi& view) {
  // This runs before the lookup, so it also takes effect when the card isn't found and the method
  // ends early.
  view.SetBlackMode();
  const CardData* card = Me().FindCardData(cardNo_);
  if (!card) return;
  view.SetSlotProperty(card->type, false);
  view.SetCardData(card->cardNo, Util::GetHighestGrade(card, 1), card->exp, true, card->magicStoneNo, false);
  // The spirit is only there to be looked at, so its button takes no touches in this popup.
  view.SetTouchEnabled(false);
}

void PopupMagicStoneUi::EquipBtnSelector() {
  ServerCommunicator::Get()->RequestMagicStoneEquip(cardNo_, stoneNo_);
}

void PopupMagicStoneUi::DivisionBtnSelector() {
  ServerCommunicator::Get()->RequestMagicStoneDivision(cardNo_, stoneNo_);
}
