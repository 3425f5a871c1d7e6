/*
 * Lets the player fill the three places of his deck, starting either from a place or from a
 * spirit; both ways meet in ShowCardSelectLayer, where the grade is chosen. The element and spirit
 * being dealt with are kept in selected_ and cardNo_ between the taps. Each change goes straight
 * into the user data, after which the places, the cost and the list are drawn again from there.
 * The server hears of the deck only on leaving, and the page closes when it has answered that the
 * deck is saved.
 */
#include "game/screens/collection/card_page_select_ui.h"

#include <algorithm>

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/own_card_info.h"
#include "game/screens/collection/recommended_deck.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/popup_guide_ui.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100};

// The layers come up with sequences of their own.
constexpr const char *kOpenGrades = "open_grades", *kOpenProperties = "open_properties",
                     *kOpenAdvice = "open_advice";

// Anything that is neither fire nor water gets the light picture, even kNone.
std::string GetPropertyPicture(CardType element) {
  const char* name = element == CardType::kFire ? "fire" : element == CardType::kWater ? "water" : "light";
  return std::string("Graphics/Lobby/UI/Image/pop-up_2_") + name + ".png";
}

}  // namespace

void CardPageSelectUi::Bind(LayoutBinder& layout) {
  layout.Bind("fire_card_btn_conn", slots_[0]);
  layout.Bind("water_card_btn_conn", slots_[1]);
  layout.Bind("light_card_btn_conn", slots_[2]);
  layout.Bind("card_inventory_ui_conn", inventoryView_);
  layout.Bind("total_cost_label_conn", totalCost_);
  order_.Bind(layout,
              {"sorting_btn_by_property_conn", "SortingByPropertyBtnSelector",
               "sorting_btn_by_reinforce_conn", "SortingByReinforceBtnSelector"},
              [this] { SetInventoryList(); });
  layout.Bind("reset_btn_conn", reset_);
  layout.Bind("auto_select_btn_conn", recommend_);
  layout.Bind("auto_select_new_mark_image_conn", recommendMark_);
  layout.Bind("recommend_select_layer_conn", recommendLayer_);
  layout.Bind("property_select_layer_conn", propertyLayer_);
  layout.Bind("property_select_btn_1_conn", propertyButtons_[0]);
  layout.Bind("property_select_btn_2_conn", propertyButtons_[1]);
  grades_.Bind(layout);
  for (const char* name : {kOpenGrades, kOpenProperties, kOpenAdvice}) layout.Sequence(name);

  using Self = CardPageSelectUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("ResetBtnSelector", this, &Self::ResetBtnSelector);
  layout.Handle("AutoSelectBtnSelector", this, &Self::AutoSelectBtnSelector);
  layout.Handle("RecommendPartialBtnSelector", this, &Self::RecommendPartialBtnSelector);
  layout.Handle("RecommendAllBtnSelector", this, &Self::RecommendAllBtnSelector);
  layout.Handle("CardSelectCloseBtnSelector", this, &Self::CardSelectCloseBtnSelector);
  layout.Handle("CardSelectReinforcementBtnSelector", this, &Self::CardSelectReinforcementBtnSelector);
  layout.Handle("PropertySelectCloseBtnSelector", this, &Self::PropertySelectCloseBtnSelector);
  layout.Handle("PropertySelect1BtnSelector", this, &Self::PropertySelect1BtnSelector);
  layout.Handle("PropertySelect2BtnSelector", this, &Self::PropertySelect2BtnSelector);
  layout.Handle("CostGuideBtnSelector", this, &Self::CostGuideBtnSelector);
  layout.HandleNothing("TouchBlockBtnSelector");

  layout.Hear(UiCommandType::kDeckSaved, this, &Self::OnDeckSaved);
  layout.Hear(UiCommandType::kDeckSaveFailed, this, &Self::OnDeckSaveFailed);
  layout.Hear(UiCommandType::kCrystalUsed, this, &Self::OnCrystalUsed);
  layout.Hear(UiCommandType::kDeckCardTouched, this, &Self::OnCardTouched);
}

void CardPageSelectUi::OnNodesLoaded() {
  inventory_ = GetListIn<CardInventoryUi>(inventoryView_.get());
  inventory_->SetTapCallback([this](MiddleCardButtonUi* tile) { OnCardTapped(tile); });
  grades_.Init([this](CardGrade grade) { SelectGrade(grade); });
  for (size_t i = 0; i < slots_.size(); ++i) {
    // One index serves the places, kDeckElements and the arrays of CardSlotData alike, so the
    // order in which the places are bound must match that of kDeckElements.
    slots_[i]->SetSlotProperty(kDeckElements[i], true);
    slots_[i]->SetCallbackFunc(
        [this, i](engine::Object*, unsigned event) { slotPress_.OnTouch(slots_[i].get(), event); });
  }
  order_.Begin();
  ScrollBarUi::AddToPage(this, inventoryView_.get());
  recommendMark_->SetVisible(false);
  Hide();
}

void CardPageSelectUi::Show() {
  BaseUi::Show();
  // A save left over from an earlier visit is forgotten, so its late reply can't close the page
  // now.
  isSaving_ = false;
  CloseLayers();
  RefreshDeck();
  SetInventoryList();
  inventory_->ResetPosition();
}

void CardPageSelectUi::Hide() {
  CloseLayers();
  BaseUi::Hide();
}

void CardPageSelectUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  inventory_->ClearList();
}

// -- What the page shows

void CardPageSelectUi::SetBigSlotList() {
  int cost = 0;
  for (size_t i = 0; i < slots_.size(); ++i) {
    // The cost is added up from the places that are filled, each at the grade set in the deck and
    // not at the highest the spirit has reached.
    const CardData* card = Me().GetCardDataFromDeck(kDeckElements[i]);
    slots_[i]->SetEmptyMode(!card);
    if (!card) {
      slots_[i]->SetCardData(-1, -1, 0, false, 0, false);
      continue;
    }
    const CardGrade grade = Me().GetCardGradeFromDeck(kDeckElements[i]);
    slots_[i]->SetCardData(card->cardNo, grade, card->exp, true, card->magicStoneNo, false);
    slots_[i]->SetTodayMarkVisible(LobbyContext::IsTodayCard(card->id));
    cost += Util::GetCardCostByGrade(card->cardNo, grade);
  }
  ShowTotalCost(cost);
}

void CardPageSelectUi::ShowTotalCost(int cost) {
  const int bonus = Me().GetCardCombinationEffectData().costUp;
  const bool isUnlimited = Me().IsCardCombinationEffectUnlimitedCost();
  // Reaching the limit exactly is no reason to warn: with a limit of 10, a cost of 10 stays white
  // and 11 does not. Without a limit there is no warning at all, and the caption gives just the
  // cost.
  SetWarning(totalCost_, !isUnlimited && cost > Me().GetTotalCost(), kWhite);
  if (isUnlimited) {
    totalCost_->SetCaption(Util::FormatText(ClientDb::GetCaption("unlimited_cost_desc"), {cost}));
  } else {
    totalCost_->SetCaption(
        Util::FormatText(bonus >= 1 ? "%d / %d (+%d)" : "%d / %d", {cost, Me().GetTotalCost(), bonus}));
  }
}

void CardPageSelectUi::SetInventoryList() {
  inventory_->UpdateList(order_.GetOwnCards());
}

// While a place waits for its spirit, everything that has nothing to do with it is dark.
void CardPageSelectUi::SetSelected(CardType element) {
  selected_ = element;
  const bool isFree = element == CardType::kNone;
  for (const auto& slot : slots_) {
    slot->SetColor(isFree || slot->GetProperty() == element ? ColorType::kNormal : ColorType::kDark);
  }
  for (const auto& button : {reset_, recommend_}) button->SetColor(isFree ? kWhite : kGrey);
  order_.SetButtonColor(isFree ? kWhite : kGrey);
  inventory_->SetSelected(element);
}

void CardPageSelectUi::RefreshDeck() {
  // The combined effect depends on who is in the deck and must be worked out first, because
  // ShowTotalCost reads the bonus and the missing limit from it.
  Me().UpdateCombinationEffectData();
  SetBigSlotList();
  RestoreDisable();
}

void CardPageSelectUi::CloseLayers() {
  recommendLayer_->SetVisible(false);
  propertyLayer_->SetVisible(false);
  grades_.Hide();
}

// -- First the place

void CardPageSelectUi::OnSlotTapped(CardBigButtonUi* slot) {
  recommendLayer_->SetVisible(false);
  // Remembered for HideCardSelectLayer, which treats the two ways of choosing differently when the
  // grades are closed. A second tap on the same place lets go of it.
  slotCameFirst_ = true;
  SetSelected(slot->GetProperty() == selected_ ? CardType::kNone : slot->GetProperty());
}

void CardPageSelectUi::OnSlotHeld(CardBigButtonUi* slot) {
  if (const CardData* card = Me().GetCardDataFromDeck(slot->GetProperty())) {
    OpenOwnCardInfo(card->id, Me().GetCardGradeFromDeck(slot->GetProperty()));
  }
}

// -- Then the spirit, or the other way round

void CardPageSelectUi::OnCardTapped(MiddleCardButtonUi* tile) {
  if (tile->IsExceptMode()) {
    if (selected_ == CardType::kNone) return;
    // The tile of nobody empties the waiting place. The whole deck is copied, one place is set to
    // -1 for both spirit and grade, and SetDeck writes everything back, so the other two places
    // stay as they were.
    CardSlotData deck = GetOwnDeck();
    const size_t slot =
        std::find(std::begin(kDeckElements), std::end(kDeckElements), selected_) - kDeckElements;
    deck.cardNos[slot] = deck.grades[slot] = -1;
    SetDeck(deck);
    return;
  }
  const CardData* card = Me().FindCardData(tile->GetCardId());
  if (!card) return;
  // With no place waiting, the spirit decides where it may go. With one waiting, it must have that
  // element and must not stand in another place: a spirit of fire and water that stands in the
  // fire place is ignored while water waits, but may be tapped for fire to change its grade.
  if (selected_ == CardType::kNone) {
    ShowPropertySelectLayer(*card);
  } else if (HasElement(card->type, selected_) && (!card->IsInDeck() || card->GetDeckType() == selected_)) {
    ShowCardSelectLayer(*card, selected_);
  }
}

// A spirit of two elements has two places to choose from, unless it stands in one of them.
void CardPageSelectUi::ShowPropertySelectLayer(const CardData& card) {
  recommendLayer_->SetVisible(false);
  slotCameFirst_ = false;
  cardNo_ = card.cardNo;
  if (!HasElement(card.type, CardType::kNoSingleElement)) {
    ShowCardSelectLayer(card, card.type);
    return;
  }
  // The elements are gathered in the order of kDeckElements, so the same spirit has its choices on
  // the same buttons each time.
  auto property = properties_.begin();
  for (CardType element : kDeckElements) {
    if (!HasElement(card.type, element) || property == properties_.end()) continue;
    *property++ = element;
  }
  for (size_t i = 0; i < properties_.size(); ++i) {
    const bool isOpen = !card.IsInDeck() || card.GetDeckType() == properties_[i];
    Util::ChangeControlButtonSprite(propertyButtons_[i].get(), GetPropertyPicture(properties_[i]));
    propertyButtons_[i]->SetColor(isOpen ? kWhite : kGrey);
    // Marks the choice as closed for ChooseProperty, which ignores kNone. This has to come after
    // the picture was picked, as the element is lost here.
    if (!isOpen) properties_[i] = CardType::kNone;
  }
  propertyLayer_->SetVisible(true);
  GetTimeline()->RunSequence(kOpenProperties);
}

void CardPageSelectUi::ChooseProperty(int choice) {
  // Looked up again by number, since no pointer to the spirit is kept while the layer is open.
  const CardData* card = Me().FindCardData(cardNo_);
  if (!card || properties_[choice] == CardType::kNone) return;
  propertyLayer_->SetVisible(false);
  ShowCardSelectLayer(*card, properties_[choice]);
}

void CardPageSelectUi::PropertySelectCloseBtnSelector() {
  RestoreDisable();
  propertyLayer_->SetVisible(false);
}

// -- At last the grade

void CardPageSelectUi::ShowCardSelectLayer(const CardData& card, CardType element) {
  recommendLayer_->SetVisible(false);
  cardNo_ = card.cardNo;
  // Needed also when the spirit came first: SelectGrade puts it into the place named by selected_.
  SetSelected(element);
  grades_.Show(card, element);
  GetTimeline()->RunSequence(kOpenGrades);
  std::vector<NewCardData> news;
  Me().GetNewCardList(news);
  const bool isNew = std::any_of(news.begin(), news.end(),
                                 [&](const NewCardData& entry) { return entry.cardNo == card.cardNo; });
  // Opening the grades counts as having seen the spirit, so the server is told at once, and about
  // this one alone.
  if (isNew) ServerCommunicator::Get()->RequestConfirmCardAcquireNew(card.cardNo);
}

void CardPageSelectUi::SelectGrade(CardGrade grade) {
  // Spirit and place were left here by ShowCardSelectLayer. Both the number and the grade must be
  // in the deck before RefreshDeck, which draws the places and the cost from it. The list is
  // rebuilt as well, because its tiles show who is in use.
  Me().SetCardNoToDeck(selected_, cardNo_);
  Me().SetCardGradeToDeck(selected_, grade);
  RefreshDeck();
  SetInventoryList();
  grades_.Hide();
}

void CardPageSelectUi::CardSelectCloseBtnSelector() {
  // The spirit may have been new when its grades were opened, so the list is built again from the
  // present marks.
  SetInventoryList();
  HideCardSelectLayer();
}

// Whoever chose the place first goes on filling it.
void CardPageSelectUi::HideCardSelectLayer() {
  grades_.Hide();
  if (!slotCameFirst_) RestoreDisable();
}

void CardPageSelectUi::CardSelectReinforcementBtnSelector() {
  if (const CardData* card = Me().FindCardData(cardNo_)) {
    PostUiCommand(UiCommandType::kShowCardReinforcement, card->cardNo, Util::GetHighestGrade(card, 1),
                  card->exp);
  }
}

void CardPageSelectUi::OnCrystalUsed() {
  const CardData* card = Me().FindCardData(cardNo_);
  // The command can arrive while the page is hidden, and cardNo_ may still name the spirit of an
  // earlier choice or one that is no longer found.
  if (!IsVisible() || !card) return;
  grades_.ShowStrength(*card);
  SetBigSlotList();
}

void CardPageSelectUi::CostGuideBtnSelector() {
  PostUiCommand(UiCommandType::kShowGuidePopup, PopupGuideType::kCost);
}

// -- The whole deck at once

void CardPageSelectUi::SetDeck(const CardSlotData& deck) {
  for (size_t i = 0; i < deck.cardNos.size(); ++i) {
    // Written for every place, the empty ones included, so nothing of the former deck is left
    // over. The drawing waits until all of them are set, and the cost is never shown for a
    // half-changed deck.
    Me().SetCardNoToDeck(kDeckElements[i], deck.cardNos[i]);
    Me().SetCardGradeToDeck(kDeckElements[i], deck.grades[i]);
  }
  RefreshDeck();
  SetInventoryList();
}

void CardPageSelectUi::ResetBtnSelector() {
  // While a place waits the button is merely grey and its press still arrives, so it has to be
  // turned down here. The same holds for the advice button.
  if (selected_ != CardType::kNone) return;
  recommendLayer_->SetVisible(false);
  SetDeck({});
}

void CardPageSelectUi::AutoSelectBtnSelector() {
  if (selected_ != CardType::kNone) return;
  recommendLayer_->SetVisible(!recommendLayer_->IsVisible());
  // A second press only closes the layer. Just the opening counts as having seen the new advice
  // and takes its mark away.
  if (!recommendLayer_->IsVisible()) return;
  Me().ConfirmNewRecommendSet();
  recommendMark_->SetVisible(false);
  GetTimeline()->RunSequence(kOpenAdvice);
}

void CardPageSelectUi::RecommendPartialBtnSelector() {
  recommendLayer_->SetVisible(false);
  // Starts from the deck as it stands. When there is no advice to give, the deck is left alone.
  if (const auto deck = RecommendDeck(GetOwnDeck())) SetDeck(*deck);
}

void CardPageSelectUi::RecommendAllBtnSelector() {
  recommendLayer_->SetVisible(false);
  // Starts from an empty deck, so the result owes nothing to the present choice. It replaces the
  // player's deck only if it is the better one.
  const auto deck = RecommendDeck({});
  if (deck && IsBetterThanOwnDeck(*deck)) SetDeck(*deck);
}

// -- Leaving

bool CardPageSelectUi::TryCloseBox() {
  // Closes one layer at a time, in the same way as its own close button would. True says that
  // something was closed, false that neither layer was open.
  if (grades_.IsVisible()) {
    CardSelectCloseBtnSelector();
  } else if (propertyLayer_->IsVisible()) {
    PropertySelectCloseBtnSelector();
  } else {
    return false;
  }
  return true;
}

void CardPageSelectUi::ExitBtnSelector() {
  recommendLayer_->SetVisible(false);
  UiManager::Get()->BackToBeforeUi();
}

// A deck that isn't valid ends the attempt at once, and the page stays. Otherwise true means only
// that the leaving has begun: the page remains in sight until OnDeckSaved hides it or
// OnDeckSaveFailed calls the leaving off.
bool CardPageSelectUi::TryHide() {
  if (!IsDeckValid()) {
    UiManager::Get()->NotifyUiHideWorkEnd(false);
    return false;
  }
  // Set before the request goes out, because both replies are ignored without it.
  isSaving_ = true;
  ServerCommunicator::Get()->RequestUpdateCardSlot();
  TryRequestConfirmCardAcquireNew();
  return true;
}

bool CardPageSelectUi::IsDeckValid() const {
  // A cost equal to the limit is still allowed. The player may overspend or empty places freely
  // while he is choosing; only here, on leaving, does it stop him.
  if (Me().GetTotalCost() < Me().GetEquippedCost()) {
    ShowOneButtonMessageBox("not_enough_cost_title", "not_enough_cost");
    return false;
  }
  if (std::any_of(std::begin(kDeckElements), std::end(kDeckElements),
                  [](CardType element) { return !Me().GetCardDataFromDeck(element); })) {
    ShowOneButtonMessageBox("card_selection_restore_title", "card_selection_restore");
    return false;
  }
  return true;
}

void CardPageSelectUi::TryRequestConfirmCardAcquireNew() {
  std::vector<NewCardData> news;
  Me().GetNewCardList(news);
  if (news.empty()) return;
  // One new spirit is confirmed by its number, several together by a single request with 0.
  ServerCommunicator::Get()->RequestConfirmCardAcquireNew(news.size() == 1 ? news[0].cardNo : 0);
}

void CardPageSelectUi::OnDeckSaved() {
  // The server's reply is heeded once, and only if this page is waiting for it.
  if (!std::exchange(isSaving_, false)) return;
  Hide();
  UiManager::Get()->NotifyUiHideWorkEnd(true);
}

void CardPageSelectUi::OnDeckSaveFailed() {
  if (!std::exchange(isSaving_, false)) return;
  // The leaving is called off and the page stays open. The user data then loads its deck again, so
  // the places, the cost and the list must all be drawn anew, and open layers are closed because
  // they belong to the choice that was dropped.
  UiManager::Get()->NotifyUiHideWorkEnd(false);
  Me().LoadDeck();
  CloseLayers();
  RefreshDeck();
  SetInventoryList();
  inventory_->ResetPosition();
}
