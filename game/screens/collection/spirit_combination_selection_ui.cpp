/*
 * Lets the player fill the emblem places in a working copy, worn_, which Show loads and TryHide
 * sends to the server. A tap on an icon asks for that emblem's details, and an equip command then
 * reaches HandleChangeEmblemIdx, which changes worn_ at selectedPlace_ and redraws. Closed places
 * go through OfferPlace, and a confirmed purchase is requested at once, without waiting for the
 * player to leave. If there are changes to save, OnSaved or OnSaveFailed finishes the leaving.
 */
#include "game/screens/collection/spirit_combination_selection_ui.h"

#include <utility>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kTitle = "combi_selection_title";

// The unit depends on the place: gold for 2, spirit stones for 3. OfferPlace must compare the
// result with the matching balance.
int GetPrice(int place) {
  if (place == 2) return SharedConfig::Get().card_combination_slot_2_open_gold;
  if (place == 3) return SharedConfig::Get().card_combination_slot_3_open_spirit_stone;
  return place;  // the first one takes the first rank
}

std::string GetTitle(int emblem) {
  const std::string caption =
      ClientDb::GetDBAttribute("card_combination", emblem, "title_capt_id").ToString();
  return ClientDb::GetCaption(caption);
}

}  // namespace

void SpiritCombinationSelectionUi::Bind(LayoutBinder& layout) {
  for (int i = 0; i < WornEmblems::kPlaces; ++i) places_[i].Bind(layout, i + 1);
  fourthPlace_.Bind(layout, WornEmblems::kPlaces + 1);
  layout.Bind("combination_list_conn", iconView_);
  layout.Bind("reset_btn", reset_);
  layout.Bind("level_order_btn", levelOrder_);
  layout.Bind("enable_order_btn", enableOrder_);

  using Self = SpiritCombinationSelectionUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("ResetBtnSelector", this, &Self::ResetBtnSelector);
  layout.Handle("SpiritCombinationSlotBtnSelector", this, &Self::SpiritCombinationSlotBtnSelector);
  layout.Handle("LevelOrderBtnSelector", this, &Self::LevelOrderBtnSelector);
  layout.Handle("EnableOrderBtnSelector", this, &Self::EnableOrderBtnSelector);

  layout.Hear(UiCommandType::kEmblemSlotsChanged, this, &Self::OnPlacesChanged);
  layout.Hear(UiCommandType::kEmblemSlotUnlocked, this, &Self::OnPlaceUnlocked);
  constexpr std::pair<UiCommandType, int> kPurchases[] = {{UiCommandType::kUnlockEmblemSlot2, 2},
                                                          {UiCommandType::kUnlockEmblemSlot3, 3},
                                                          {UiCommandType::kUnlockEmblemSlot4, 4}};
  for (const auto& [command, place] : kPurchases) {
    // The number is copied into the lambda, so each handler still has its own after the loop has
    // ended: kUnlockEmblemSlot3, for example, requests place 3.
    layout.Hear(command, [place = place](const UiCommand&) {
      ServerCommunicator::Get()->RequestUnlockCardCombinationSlot(place);
    });
  }
  layout.Hear(UiCommandType::kEmblemAchieved, this, &Self::OnEmblemsChanged);
  layout.Hear(UiCommandType::kEmblemUnlocked, this, &Self::OnEmblemsChanged);
  layout.Hear(UiCommandType::kConfirmNewEmblemReplied, this, &Self::OnNewEmblemConfirmed);
  layout.Hear(UiCommandType::kEquipEmblem, this, &Self::HandleChangeEmblemIdx);
  layout.Hear(UiCommandType::kEmblemSlotsSaved, this, &Self::OnSaved);
  layout.Hear(UiCommandType::kEmblemSlotsSaveFailed, this, &Self::OnSaveFailed);
}

void SpiritCombinationSelectionUi::OnNodesLoaded() {
  icons_ = GetListIn<SpiritCombinationIconListUi>(iconView_.get());
  icons_->SetCallbackFunc([this](SpiritCombinationIconButtonUi* icon) { OnIconTapped(icon); });
  ScrollBarUi::AddToPage(this, iconView_.get());
  fourthPlace_.Hide();
  SetUsable(levelOrder_, false);
  SetUsable(enableOrder_, false);
  Hide();
}

void SpiritCombinationSelectionUi::Show() {
  BaseUi::Show();
  // With the flag down, a save reply still due from an earlier visit is ignored by OnSaved and
  // OnSaveFailed and does not close the newly opened page.
  isSaving_ = false;
  worn_ = WornEmblems::Load();
  selectedPlace_ = 0;
  ViewSpiritCombinationSlotList();
  SetSortingMode(CombinationSortingType::kByHighRank);
  icons_->ResetPosition();
  // selectedPlace_ was set to 0 above. If this place is not open it stays 0, and OnIconTapped
  // ignores taps until the player picks a place.
  TrySelectSpiritCombinationSlot(worn_.GetFreePlace());
}

void SpiritCombinationSelectionUi::Hide() {
  BaseUi::Hide();
  PostUiCommand(UiCommandType::kHideEmblemDetail);
  PostUiCommand(UiCommandType::kOpenEmblemDetail, -1);
}

void SpiritCombinationSelectionUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  icons_->ClearBtnList();
}

// -- The places

void SpiritCombinationSelectionUi::ViewSpiritCombinationSlotList() {
  for (int place = 1; place <= WornEmblems::kPlaces; ++place) {
    EmblemPlaceView& view = places_[place - 1];
    worn_.IsOpen(place) ? view.ShowOpen(worn_.GetEmblem(place)) : view.ShowClosed(GetPrice(place));
    view.SetSelected(place == selectedPlace_);
  }
}

bool SpiritCombinationSelectionUi::TrySelectSpiritCombinationSlot(int place) {
  if (!worn_.IsOpen(place)) return false;
  selectedPlace_ = place;
  ViewSpiritCombinationSlotList();
  return true;
}

void SpiritCombinationSelectionUi::SpiritCombinationSlotBtnSelector(engine::Object* sender, unsigned) {
  const auto* button = dynamic_cast<const engine::Node*>(sender);
  const int place = button ? button->GetTag() : 0;
  if (place < 1 || place > WornEmblems::kPlaces) return;
  if (!TrySelectSpiritCombinationSlot(place)) OfferPlace(place);
}

// Expects a closed place and names the first obstacle. Place 1 is not for sale, a later place
// needs the one before it, and only then does the balance count. With place 2 closed, a tap on
// place 3 gives the terms message however many stones the player has.
void SpiritCombinationSelectionUi::OfferPlace(int place) {
  const int price = GetPrice(place);
  if (place == 1) {
    ShowOneButtonMessageBox(kTitle, "m_combination_slot_1_unlock_terms_desc");
  } else if (!worn_.IsOpen(place - 1)) {
    ShowOneButtonMessageBox(kTitle, "m_combination_slot_unlock_terms_desc");
  } else if (place == 2 && Me().GetGold() < price) {
    ShowOneButtonMessageBox(kTitle, "not_enough_gold_desc");
  } else if (place == 3 && Me().GetSpiritStone() < price) {
    ShowOneButtonMessageBox(kTitle, "not_enough_spirit_stone_content");
  } else if (place == 2) {
    AskToBuyPlace(place, "m_buy_combination_slot_2_desc", price, UiCommandType::kUnlockEmblemSlot2);
  } else {
    AskToBuyPlace(place, "m_buy_combination_slot_3_desc", price, UiCommandType::kUnlockEmblemSlot3);
  }
}

void SpiritCombinationSelectionUi::AskToBuyPlace(int place, const char* contentCaptionId, int price,
                                                 UiCommandType buy) {
  // The box is given only a command for its yes button and no place number, which is why each
  // place has its own command, turned into a request by the handlers in Bind.
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox,
                Util::FormatText(ClientDb::GetCaption("m_buy_combination_slot_title"), {place}),
                Util::FormatText(ClientDb::GetCaption(contentCaptionId), {price}), UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, buy, MessageBoxBtnType::kYes);
}

void SpiritCombinationSelectionUi::OnPlacesChanged() {
  if (!IsVisible()) return;
  worn_ = WornEmblems::Load();
  ViewSpiritCombinationSlotList();
  ShowIcons();
}

void SpiritCombinationSelectionUi::OnPlaceUnlocked() {
  if (!IsVisible()) return;
  // worn_ is not replaced as in OnPlacesChanged, because a full load here would drop emblems the
  // player has put on but not saved yet.
  worn_.LoadLocks();
  ViewSpiritCombinationSlotList();
}

void SpiritCombinationSelectionUi::ResetBtnSelector() {
  // This changes only the working copy; the server hears of it in TryHide. Selecting place 1, if
  // it is open, also redraws the places.
  worn_.TakeAllOff();
  TrySelectSpiritCombinationSlot(1);
  ShowIcons();
}

// -- The emblems

void SpiritCombinationSelectionUi::ShowIcons() {
  icons_->ShowSpiritCombinationIconList(order_, worn_);
}

void SpiritCombinationSelectionUi::SetSortingMode(CombinationSortingType order) {
  order_ = order;
  ShowIcons();
}

void SpiritCombinationSelectionUi::OnEmblemsChanged() {
  if (IsVisible()) ShowIcons();
}

void SpiritCombinationSelectionUi::OnNewEmblemConfirmed(bool success) {
  if (success) OnEmblemsChanged();
}

void SpiritCombinationSelectionUi::OnIconTapped(SpiritCombinationIconButtonUi* icon) {
  if (selectedPlace_ != 0) PostUiCommand(UiCommandType::kOpenEmblemDetail, icon->GetCombinationNo());
}

void SpiritCombinationSelectionUi::HandleChangeEmblemIdx(int emblem) {
  if (worn_.GetEmblem(selectedPlace_) == emblem) return;
  // A result of 0 means no conflict. Any other number is the emblem that stands in the way; both
  // titles go into the message and worn_ stays as it was.
  if (const int rival = worn_.FindRival(selectedPlace_, emblem)) {
    PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("disable_equip_emblem_title"),
                  Util::FormatText(ClientDb::GetCaption("disable_equip_emblem_desc"),
                                   {GetTitle(emblem), GetTitle(rival)}),
                  UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
    return;
  }
  worn_.PutOn(selectedPlace_, emblem);
  ViewSpiritCombinationSlotList();
  ShowIcons();
}

// -- Leaving

void SpiritCombinationSelectionUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

bool SpiritCombinationSelectionUi::TryHide() {
  TryRequestConfirmCardCombinationNew();
  if (worn_.AreSaved()) return BaseUi::TryHide();
  // The page stays up while the answer is awaited, and OnSaved does the hiding later. The flag is
  // raised before the request goes out, so that the reply finds it set.
  isSaving_ = true;
  ServerCommunicator::Get()->RequestUpdateCardCombinationSlot(worn_.GetEmblem(1), worn_.GetEmblem(2),
                                                              worn_.GetEmblem(3), 0);
  return true;
}

void SpiritCombinationSelectionUi::TryRequestConfirmCardCombinationNew() {
  int count = 0, last = 0;
  for (const CardCombinationData* emblem : Me().GetCurrentCardCombinationDataList()) {
    if (!emblem->achieved || emblem->confirmed) continue;
    ++count;
    last = emblem->no;
  }
  // A single new emblem is confirmed by its number, several by one request with 0. If only 7 is
  // new, 7 is sent; if 7 and 12 are new, 0 is sent; with none there is no request.
  if (count > 0) ServerCommunicator::Get()->RequestConfirmCardCombinationNew(count == 1 ? last : 0);
}

void SpiritCombinationSelectionUi::OnSaved() {
  // The flag is read and lowered in one step, so a reply that belongs to no leaving, or a second
  // one, ends here.
  if (!std::exchange(isSaving_, false)) return;
  Hide();
  UiManager::Get()->NotifyUiHideWorkEnd(true);
}

void SpiritCombinationSelectionUi::OnSaveFailed() {
  if (!std::exchange(isSaving_, false)) return;
  // The manager learns that the hiding failed. The page stays open, and the reload below replaces
  // the choice that was not saved.
  UiManager::Get()->NotifyUiHideWorkEnd(false);
  OnPlacesChanged();
}
