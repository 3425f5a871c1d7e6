/*
 * Lets the player fill three places with cards one grade below the highest and asks the server to
 * awaken them. The chosen numbers in cardNos_ are the shared state: a pick in the list is written
 * there, the places are redrawn from it, and a command tells the list which cards are taken. The
 * awaken buttons only open a question; its yes command sends the request, and the commands that
 * report a promotion start the open tab afresh. Bind has to run before OnNodesLoaded, which works
 * on the bound nodes.
 */
#include "game/screens/collection/card_awakening_ui.h"

#include <algorithm>
#include <vector>

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/popup_guide_ui.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr int kNobody = -1;

// The answer comes back as a command: `yes` is one that Bind routes to the matching handler, while
// no posts kCloseOnly. `name` is the stem of two captions, so "fixed_card_awakening" needs both a
// "_title" and a "_desc" entry.
void Ask(const std::string& name, const std::vector<Util::FormatValue>& values, UiCommandType yes) {
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption(name + "_title"),
                Util::FormatText(ClientDb::GetCaption(name + "_desc"), values), UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, yes, MessageBoxBtnType::kYes);
}

void ShowCard(MiddleCardButtonUi& tile, int cardNo, CardGrade grade) {
  // Blank mode comes first, so a tile that gets kNobody drops its former card and stays blank.
  tile.SetBlankMode();
  if (cardNo == kNobody) return;
  tile.SetEmptyMode(false);
  tile.SetCardData(ClientDb::ToId("card", cardNo), grade, true);
}

}  // namespace

void CardAwakeningUi::Bind(LayoutBinder& layout) {
  // The order follows CardAwakeningType, whose value serves as the index into tabs_: kFixed is 0
  // and kRandom is 1.
  constexpr const char* kNames[] = {"fixed", "random"};
  for (size_t i = 0; i < tabs_.size(); ++i) {
    const std::string name = kNames[i];
    layout.Bind("node_" + name + "_card_awakening_ui", tabs_[i].panel);
    layout.Bind("node_guide_in_" + name + "_awakening", tabs_[i].guide);
    layout.Bind("label_guide_in_" + name + "_awakening", tabs_[i].guideText);
    layout.Bind("btn_" + name + "_card_awakening_menu", tabs_[i].menu);
    layout.Bind("btn_" + name + "_card_awakening", tabs_[i].awaken);
    for (int place = 0; place < kPlaces; ++place) {
      // Layout names count from 1 and places from 0, so place 0 of the random tab is
      // btn_card_in_random_awakening_1.
      layout.Bind("btn_card_in_" + name + "_awakening_" + std::to_string(place + 1), tabs_[i].places[place]);
    }
  }
  for (int place = 0; place < kPlaces; ++place) {
    layout.Bind("card_choice_" + std::to_string(place + 1), choices_[place]);
  }
  layout.Bind("icon_awakening_result_in_fixed_awakening", fixedResult_);
  layout.Bind("node_awakening_result_in_random_awakening", randomResult_);
  // ShowCardAwakeningList compares these indexes with the numeric value of the sort order, so the
  // sequence here has to agree with that enum.
  layout.Bind("btn_sort_by_property", sortButtons_[0]);
  layout.Bind("btn_sort_by_count_ascending_order", sortButtons_[1]);
  layout.Bind("btn_sort_by_count_descending_order", sortButtons_[2]);
  layout.Bind("scroll_view_card_list", cardView_);

  using Self = CardAwakeningUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("FixedCardAwakeningMenuBtnSelector", this, &Self::FixedCardAwakeningMenuBtnSelector);
  layout.Handle("RandomCardAwakeningMenuBtnSelector", this, &Self::RandomCardAwakeningMenuBtnSelector);
  layout.Handle("FixedCardAwakeningBtnSelector", this, &Self::FixedCardAwakeningBtnSelector);
  layout.Handle("RandomCardAwakeningBtnSelector", this, &Self::RandomCardAwakeningBtnSelector);
  layout.Handle("CardSortByPropertyBtnSelector", this, &Self::CardSortByPropertyBtnSelector);
  layout.Handle("CardSortByCountAscendingOrderBtnSelector", this,
                &Self::CardSortByCountAscendingOrderBtnSelector);
  layout.Handle("CardSortByCountDescendingOrderBtnSelector", this,
                &Self::CardSortByCountDescendingOrderBtnSelector);
  layout.Handle("AwakeningGuideBtnSelector", this, &Self::AwakeningGuideBtnSelector);

  layout.Hear(UiCommandType::kSetCardAwakeningTab, this, &Self::OnTabWanted);
  layout.Hear(UiCommandType::kStartFixedAwakening, this, &Self::OnFixedAwakeningAgreed);
  layout.Hear(UiCommandType::kStartRandomAwakening, this, &Self::OnRandomAwakeningAgreed);
  layout.Hear(UiCommandType::kCardPromoted, this, &Self::OnAwakened);
  layout.Hear(UiCommandType::kRandomAwakeningFinished, this, &Self::OnAwakened);
}

void CardAwakeningUi::OnNodesLoaded() {
  tabs_[0].guideText->SetCaption(ClientDb::GetCaption("fixed_card_awkening_guide"));
  tabs_[1].guideText->SetCaption(ClientDb::GetCaption("random_card_awkening_guide"));
  // On the fixed tab one pick fills all three places, so there is no single place to select by
  // touch.
  for (const auto& tile : tabs_[0].places) tile->SetTouchEnabled(false);
  fixedResult_->SetTouchEnabled(false);
  for (int place = 0; place < kPlaces; ++place) {
    // `place` is captured by value, so each tile keeps its own number after the loop has moved on.
    tabs_[1].places[place]->SetCallbackFunc([this, place](MiddleCardButtonUi*, unsigned event) {
      if (event == engine::kTouchUpInside) SelectPlace(place);
    });
  }
  GetListIn<CardAwakeningListUi>(cardView_.get())->SetCallbackFunc([this](MiddleCardButtonUi* tile) {
    MiddleCardBtnSelector(tile);
  });
  ScrollBarUi::AddToPage(this, cardView_.get());
  Hide();
}

// Opens the tab in openTab_ with empty places: a choice made before the page was left does not
// come back.
void CardAwakeningUi::Show() {
  BaseUi::Show();
  ShowCardAwakeningUi(openTab_);
}

// Remembers the current tab for the next Show. This overwrites openTab_, so a command that wants
// another tab has to arrive after Hide and before Show.
void CardAwakeningUi::Hide() {
  openTab_ = type_;
  BaseUi::Hide();
}

void CardAwakeningUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // The list is emptied only once the hide animation is over, so the cards stay in place while the
  // page is still on its way out.
  PostUiCommand(UiCommandType::kSetCardAwakeningList, ListSetType::kClear);
}

// Starts a tab from scratch. type_ is set first because ShowPlaces and ShowCardAwakeningList read
// it, and cardNos_ is emptied before SelectPlace, which reads it for the empty images.
void CardAwakeningUi::ShowCardAwakeningUi(CardAwakeningType type) {
  type_ = type;
  for (size_t i = 0; i < tabs_.size(); ++i) {
    const bool isOpen = i == static_cast<size_t>(type);
    // With the random tab open, its button gets tab_random_awakening.png and the other one
    // tab_fixed_awakening_disable.png.
    const std::string picture = std::string("Graphics/Lobby/UI/Image/Button_tab/kor/tab_") +
                                (i == 0 ? "fixed" : "random") + "_awakening" + (isOpen ? "" : "_disable");
    Util::ChangeControlButtonSprite(tabs_[i].menu.get(),
                                    Util::ConvertResourcePathByLanguageOpt(picture + ".png"));
    tabs_[i].panel->SetVisible(isOpen);
    tabs_[i].awaken->SetVisible(isOpen);
  }
  cardNos_.fill(kNobody);
  SelectPlace(0);
  ShowPlaces();
  ShowCardAwakeningList(CardListSortTypeInSynthesis::kByElement);
}

void CardAwakeningUi::ShowCardAwakeningList(CardListSortTypeInSynthesis order) {
  // The values must keep the order in which CardAwakeningListUi::OnSet takes them. The sort order
  // belongs to a fill only; the refresh in SetCard leaves it out.
  PostUiCommand(UiCommandType::kSetCardAwakeningList, ListSetType::kFill, type_, order,
                std::vector<int>(cardNos_.begin(), cardNos_.end()));
  for (size_t i = 0; i < sortButtons_.size(); ++i) {
    sortButtons_[i]->SetVisible(static_cast<int>(i) == static_cast<int>(order));
  }
}

// -- The three places

void CardAwakeningUi::SelectPlace(int place) {
  // Besides moving the selection this brings the empty images up to date, so it has to run after a
  // change of cardNos_, not before.
  selected_ = place;
  for (int i = 0; i < kPlaces; ++i) {
    choices_[i]->SetVisible(i == place);
    choices_[i]->SetVisibleEmptyImage(cardNos_[i] == kNobody);
  }
}

// On the fixed tab the number goes into all three places, and kNobody empties all three. On the
// random tab only the selected place changes: with place 1 selected, {4, -1, -1} and card 7 give
// {4, 7, -1}.
void CardAwakeningUi::SetCard(int cardNo) {
  if (type_ == CardAwakeningType::kFixed) {
    cardNos_.fill(cardNo);
  } else {
    cardNos_[selected_] = cardNo;
  }
  ShowPlaces();
  PostUiCommand(UiCommandType::kSetCardAwakeningList, ListSetType::kRefresh, type_,
                std::vector<int>(cardNos_.begin(), cardNos_.end()));
}

void CardAwakeningUi::MiddleCardBtnSelector(MiddleCardButtonUi* tile) {
  // A tile in except mode takes the card out of the selected place, which stays selected for the
  // next pick.
  if (tile->IsExceptMode()) {
    SetCard(kNobody);
    SelectPlace(selected_);
    return;
  }
  const CardData* card = Me().FindCardData(tile->GetCardId());
  // Picking the card that the selected place already holds changes nothing, and neither does a
  // tile whose card the user does not have.
  if (!card || card->cardNo == cardNos_[selected_]) return;
  SetCard(card->cardNo);
  // The selection moves to the first empty place: {4, -1, 9} selects place 1. With none empty it
  // stays, so the next pick replaces the card there.
  const auto empty = std::find(cardNos_.begin(), cardNos_.end(), kNobody);
  SelectPlace(empty == cardNos_.end() ? selected_ : static_cast<int>(empty - cardNos_.begin()));
}

bool CardAwakeningUi::IsComplete() const {
  return std::find(cardNos_.begin(), cardNos_.end(), kNobody) == cardNos_.end();
}

void CardAwakeningUi::ShowPlaces() {
  const Tab& tab = tabs_[static_cast<int>(type_)];
  for (int i = 0; i < kPlaces; ++i) ShowCard(*tab.places[i], cardNos_[i], kMaxCardGrade - 1);
  // The first number stands for the result, as the fixed tab keeps all three equal.
  ShowCard(*fixedResult_, cardNos_[0], kMaxCardGrade);
  randomResult_->SetVisible(IsComplete());
  // The guide shows only while all three places are empty. With {4, -1, -1} it is gone, yet the
  // awaken button stays disabled until the last place is filled.
  const bool isEmpty = std::count(cardNos_.begin(), cardNos_.end(), kNobody) == kPlaces;
  tab.guide->SetVisible(isEmpty);
  tab.guideText->SetVisible(isEmpty);
  SetEnabled(tab.awaken, IsComplete());
}

// -- Awakening

void CardAwakeningUi::FixedCardAwakeningBtnSelector() {
  if (!IsComplete()) return;
  // The card's database entry holds the id of its name caption, so a second lookup turns that id
  // into text.
  const std::string name =
      ClientDb::GetCaption(ClientDb::GetDBAttribute("card", cardNos_[0], "card_name_caption").ToString());
  Ask("fixed_card_awakening", {name, kPlaces}, UiCommandType::kStartFixedAwakening);
}

void CardAwakeningUi::RandomCardAwakeningBtnSelector() {
  if (IsComplete()) Ask("random_card_awakening", {kPlaces}, UiCommandType::kStartRandomAwakening);
}

void CardAwakeningUi::OnFixedAwakeningAgreed() {
  // The card is looked up again when the player agrees, from cardNos_ as it is then. If it is not
  // found, no request goes out.
  if (const CardData* card = Me().FindCardData(cardNos_[0])) {
    ServerCommunicator::Get()->RequestPromoteCard(card, kMaxCardGrade - 1);
  }
}

void CardAwakeningUi::OnRandomAwakeningAgreed() {
  // The server gets each card number once with its count: {4, 7, 4} becomes 4 with count 2 and 7
  // with count 1.
  std::vector<PromoteCardRandomData> cards;
  for (int cardNo : cardNos_) {
    const auto listed =
        std::find_if(cards.begin(), cards.end(),
                     [cardNo](const PromoteCardRandomData& entry) { return entry.cardIndex == cardNo; });
    if (listed == cards.end()) {
      cards.push_back({cardNo, 1});
    } else {
      ++listed->count;
    }
  }
  ServerCommunicator::Get()->RequestPromoteCardRandom(cards);
}

// Also after any other promotion: the copies are no longer those that the page shows.
void CardAwakeningUi::OnAwakened() {
  // A hidden page needs no update, since Show builds the tab anew anyway.
  if (IsVisible()) ShowCardAwakeningUi(type_);
}

// -- Other buttons

void CardAwakeningUi::OpenTab(CardAwakeningType type) {
  // Pressing the tab that is already open must do nothing, or its chosen cards would be lost.
  if (type != type_) ShowCardAwakeningUi(type);
}

// The three sort handlers form a ring: the property button leads to kFewestFirst, this one to
// kMostFirst, and the descending one back to kByElement.
void CardAwakeningUi::CardSortByCountAscendingOrderBtnSelector() {
  ShowCardAwakeningList(CardListSortTypeInSynthesis::kMostFirst);
}

void CardAwakeningUi::CardSortByCountDescendingOrderBtnSelector() {
  ShowCardAwakeningList(CardListSortTypeInSynthesis::kByElement);
}

void CardAwakeningUi::AwakeningGuideBtnSelector() {
  PostUiCommand(UiCommandType::kShowGuidePopup, PopupGuideType::kAwakening);
}

void CardAwakeningUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}
