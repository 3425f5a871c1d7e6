/*
 * Runs the page on which a spirit is given a magic stone, as a machine of three states: choosing a
 * spirit, choosing a stone for it, and looking at the stone it wears. Touches and replies set the
 * shared fields, then call TryShow, which redraws the page for the new state, and then
 * SetAnimation, which plays the way there. Equipping and detaching aren't done here: a touched
 * stone posts a command with the possible action, and the page moves on when the reply is heard.
 * What is worn is read from the user data, so that has to be up to date before the reply comes.
 */
#include "game/screens/collection/magic_stone_equip_ui.h"

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

using enum UiCommandType;

namespace {

using Mode = PopupMagicStoneInfoMode;

// Names of the timeline sequences. The ones with "to" lead from one view to another, and the idle
// ones run once a way has ended.
constexpr const char* kShow = "show";
constexpr const char *kToStones = "spirit_select_to_magic_stone_select",
                     *kToWorn = "spirit_select_to_magic_stone_equip";
constexpr const char *kFromStones = "magic_stone_select_to_spirit_select",
                     *kFromWorn = "magic_stone_equip_to_spirit_select";
constexpr const char *kPutOn = "magic_stone_puton_show", *kChange = "magic_stone_change_show",
                     *kTakeOff = "magic_stone_division_show";
constexpr const char *kSpiritsIdle = "spirit_select_idle", *kStonesIdle = "magic_stone_select_idle",
                     *kWornIdle = "magic_stone_equip_idle";

std::string GetPicture(const std::string& name) {
  return Util::ConvertResourcePathByLanguageOpt("Graphics/Lobby/UI/Image/" + name + ".png");
}

}  // namespace

void MagicStoneEquipUi::Bind(LayoutBinder& layout) {
  layout.Bind("title_image", title_);
  layout.Bind("selected_spirit_icon", spirit_);
  layout.Bind("spirit_big_icon_btn", spiritButton_);
  layout.Bind("selected_magic_stone_icon", stone_);
  layout.Bind("leaving_magic_stone_icon", leavingStone_);
  layout.Bind("equip_info_wrapper_node", abilitiesNode_);
  abilities_.Bind(layout, "equip_reinforce_label");
  layout.Bind("node_not_have_magic_stone_info", nothing_);
  layout.Bind("label_not_have_magic_stone", nothingLabel_);
  layout.Bind("sorting_btn", sorting_);
  layout.Bind("spirit_inventory_scrollview", spiritView_);
  layout.Bind("magic_stone_inventory_scrollview", stoneView_);
  // A sequence that SetAnimation or AnimationCompleteCb plays is made known here, so a new name
  // belongs in this list too.
  for (const char* name : {kShow, kToStones, kToWorn, kFromStones, kFromWorn, kPutOn, kChange, kTakeOff,
                           kSpiritsIdle, kStonesIdle, kWornIdle}) {
    layout.Sequence(name);
  }

  using Self = MagicStoneEquipUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  // The big spirit acts as a second way back, but TryShow makes it touchable only while a spirit
  // is chosen.
  layout.Handle("SpiritBigIconBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("SortingBtnSelector", this, &Self::SortingBtnSelector);
  layout.Hear(kMagicStoneEquipped, this, &Self::OnEquipped);
  layout.Hear(kMagicStoneDetached, this, &Self::OnDetached);
  layout.Hear(kMagicStoneWishAdded, this, &Self::OnWishChanged);
  layout.Hear(kMagicStoneWishRemoved, this, &Self::OnWishChanged);
}

void MagicStoneEquipUi::OnNodesLoaded() {
  // The lists live inside the scroll views, so they can be fetched only after the nodes have been
  // loaded.
  spirits_ = GetListIn<MagicStoneListUi>(spiritView_.get());
  spirits_->SetSpiritCallbackFunc([this](MiddleCardButtonUi* tile) { SpiritIconSelector(tile); });
  stones_ = GetListIn<MagicStoneListUi>(stoneView_.get());
  stones_->SetMagigcStoneCallbackFunc([this](MagicStoneIconUi* icon) { MagicStoneIconSelector(icon); });
  for (const auto& view : {spiritView_, stoneView_}) ScrollBarUi::AddToPage(this, view.get());
  nothingLabel_->SetCaption(ClientDb::GetCaption("no_have_magic_stone_desc"));
  Hide();
}

void MagicStoneEquipUi::Show() {
  // The page starts anew with the choice of a spirit, whatever state it was left in.
  TryShow(EquipState::kSpiritSelect);
  SetAnimation(kShow);
  BaseUi::Show();
}

// -- What the page shows

void MagicStoneEquipUi::TryShow(EquipState state) {
  const bool isSpiritSelect = state == EquipState::kSpiritSelect;
  state_ = state;
  // Going back to the spirits forgets the chosen one and its sorting. The other two states keep
  // cardNo_, so it must be set before they are entered.
  if (isSpiritSelect) {
    cardNo_ = -1;
    spiritOrder_ = CardListSortingType::kByProperty;
    ShowNoSpirit();
  }
  ShowPicture(title_, GetPicture(isSpiritSelect                   ? "kor/content_title_2"
                                 : state == EquipState::kEquipped ? "kor/content_title_35"
                                                                  : "kor/content_title_41"));
  // With no spirit chosen there is nothing to go back to, and a touch would leave the page through
  // ExitBtnSelector.
  spiritButton_->SetTouchEnabled(!isSpiritSelect);
  spiritView_->SetVisible(isSpiritSelect);
  stoneView_->SetVisible(!isSpiritSelect);
  ShowMagicStone();
  ShowList();
  // The size is right only after ShowList has filled the spirit list, so this line has to stay
  // below it.
  nothing_->SetVisible(isSpiritSelect && spirits_->GetSpiritListSize() < 1);
}

// Both lists share the button.
void MagicStoneEquipUi::ShowList() {
  const char* picture;
  if (state_ == EquipState::kSpiritSelect) {
    // Only the list of the current state is refilled, and the button then gets the picture of the
    // order in use.
    spirits_->UpdateSpiritList(spiritOrder_);
    picture = spiritOrder_ == CardListSortingType::kByProperty ? "kor/card_list_sorting_btn_by_property"
                                                               : "kor/card_list_sorting_btn_by_reinforce";
  } else {
    stones_->UpdateMagicStoneList(cardNo_, stoneOrder_);
    picture = stoneOrder_ == MagicStoneListSortingType::kByGrade ? "Button/kor/btn_sorting_grade"
                                                                 : "Button/kor/btn_favorites";
  }
  Util::ChangeControlButtonSprite(sorting_.get(), GetPicture(picture));
}

// Puts a question mark in the place of the spirit. ShowSpirit fills the same icon once a tile has
// been touched.
void MagicStoneEquipUi::ShowNoSpirit() {
  spirit_->SetEmptyMode(true);
  spirit_->SetBlackMode();
  spirit_->SetSlotProperty(CardType::kFireWater, false);  // a ground of no single element
  spirit_->SetSlotProperty(CardType::kNone, false);
  spirit_->SetQuestionMarkVisible(true);
  spirit_->SetEmptyBGImageVisible(true);
  spirit_->SetCardSelectionVisible(true);
  spirit_->SetTouchEnabled(false);
}

void MagicStoneEquipUi::ShowSpirit(const CardData& card) {
  spirit_->SetSlotProperty(card.type, true);
  // GetHighestGrade gets an array with a length, here the one card.
  spirit_->SetCardData(card.cardNo, Util::GetHighestGrade(&card, 1), card.exp, true, card.magicStoneNo,
                       false);
}

void MagicStoneEquipUi::ShowMagicStone() {
  const bool isWorn = state_ == EquipState::kEquipped;
  // Outside kEquipped number 0 is used, which leaves the place empty.
  const int stoneNo = isWorn ? Me().GetMagicStoneNo(cardNo_) : 0;
  stone_->SetOwnMagicStone(stoneNo);
  // The line and the mark are set after SetOwnMagicStone, because its reset hides both.
  stone_->SetSelectLineVisible(isWorn);
  stone_->SetSelectMarkVisible(state_ == EquipState::kMagicStoneSelect);
  abilitiesNode_->SetVisible(isWorn);
  abilities_.Show(Me().GetMagicStoneData(stoneNo));
}

// -- Touches

void MagicStoneEquipUi::SpiritIconSelector(MiddleCardButtonUi* tile) {
  const CardData* card = Me().FindCardData(tile->GetCardId());
  // A tile whose card is no longer owned is ignored, and the page keeps its state.
  if (!card) return;
  cardNo_ = card->cardNo;
  // The worn stone counts as touched from the start, so that OnWishChanged has the right number
  // even before a stone in the list is touched.
  touchedNo_ = card->magicStoneNo;
  stoneOrder_ = MagicStoneListSortingType::kByGrade;
  ShowSpirit(*card);
  const bool isWorn = card->magicStoneNo != 0;
  // A spirit with a stone goes straight to the worn view; one with magicStoneNo 0 goes to the
  // choice of stones.
  TryShow(isWorn ? EquipState::kEquipped : EquipState::kMagicStoneSelect);
  SetAnimation(isWorn ? kToWorn : kToStones);
}

// Its information offers what can be done with it.
void MagicStoneEquipUi::MagicStoneIconSelector(MagicStoneIconUi* icon) {
  touchedNo_ = icon->GetMagicStoneServerNo();
  const MagicStoneData* stone = Me().GetMagicStoneData(touchedNo_);
  if (!stone) return;
  const bool isFree = stone->attached == 0, isWorn = state_ == EquipState::kEquipped;
  // A free stone can be put on, or take the place of the worn one. An attached stone can be taken
  // off in the worn view and only looked at otherwise. So attached 0 in kEquipped gives kChange.
  const Mode mode = isFree   ? (isWorn ? Mode::kChange : Mode::kEquip)
                    : isWorn ? Mode::kDetach
                             : Mode::kNothing;
  PostUiCommand(kShowOwnMagicStoneInfo, mode, cardNo_, touchedNo_);
}

// The order of the other list begins anew with it.
void MagicStoneEquipUi::SortingBtnSelector() {
  // Both orders are flipped but only one list is shown. The hidden flip has no effect, since
  // TryShow resets the spirits' order and SpiritIconSelector the stones' order before they are
  // seen.
  spiritOrder_ = spiritOrder_ == CardListSortingType::kByProperty ? CardListSortingType::kByReinforce
                                                                  : CardListSortingType::kByProperty;
  stoneOrder_ = stoneOrder_ == MagicStoneListSortingType::kByGrade ? MagicStoneListSortingType::kByWish
                                                                   : MagicStoneListSortingType::kByGrade;
  ShowList();
}

void MagicStoneEquipUi::ExitBtnSelector() {
  if (state_ == EquipState::kSpiritSelect) return UiManager::Get()->BackToBeforeUi();
  // The way has to be picked before TryShow overwrites state_.
  const char* way = state_ == EquipState::kEquipped ? kFromWorn : kFromStones;
  TryShow(EquipState::kSpiritSelect);
  SetAnimation(way);
}

// -- Replies

void MagicStoneEquipUi::OnEquipped() {
  if (!IsVisible()) return;
  const bool isChange = Me().IsSpiritChangeMagicStone(cardNo_);
  // This must come before TryShow, which gives stone_ the new stone and so loses the picture of
  // the old one.
  ShowLeavingStone();
  TryShow(EquipState::kEquipped);
  SetAnimation(isChange ? kChange : kPutOn);
}

void MagicStoneEquipUi::OnDetached() {
  if (!IsVisible()) return;
  ShowLeavingStone();
  // The choice of stones opens again for the same spirit, as cardNo_ is kept, but sorted by grade.
  stoneOrder_ = MagicStoneListSortingType::kByGrade;
  TryShow(EquipState::kMagicStoneSelect);
  SetAnimation(kTakeOff);
}

// The one that was worn until now.
void MagicStoneEquipUi::ShowLeavingStone() {
  leavingStone_->SetEmptyIcon();
  // Kind and rank are copied from the icon, not from the user data, which by now tells of the new
  // state.
  leavingStone_->SetMagicStoneImage(stone_->GetMagicStoneIdx(), stone_->GetMagicStoneRank());
}

void MagicStoneEquipUi::OnWishChanged() {
  if (!IsVisible()) return;
  // Only in this state does the big icon show a stone whose wish mark could have changed.
  if (state_ == EquipState::kEquipped) ShowMagicStone();
  stones_->UpdateMagicStoneData(touchedNo_, false);
}

// -- The way from one view to the next

void MagicStoneEquipUi::SetAnimation(const char* name) {
  // Touches stay off until AnimationCompleteCb turns them on again, so a sequence that is started
  // here has to reach its end.
  SetListsTouchEnabled(false);
  GetTimeline()->RunSequence(name, 0, [this] { AnimationCompleteCb(); });
}

void MagicStoneEquipUi::AnimationCompleteCb() {
  // The idle sequence follows from state_, which is why callers run TryShow before SetAnimation.
  GetTimeline()->RunSequence(state_ == EquipState::kSpiritSelect       ? kSpiritsIdle
                             : state_ == EquipState::kMagicStoneSelect ? kStonesIdle
                                                                       : kWornIdle);
  SetListsTouchEnabled(true);
}

void MagicStoneEquipUi::SetListsTouchEnabled(bool enabled) {
  spirits_->SetTouchEnabledSpirit(enabled);
  stones_->SetTouchEnabledMagicStone(enabled);
  sorting_->SetTouchEnabled(enabled);  // it fills a list with new tiles
}
