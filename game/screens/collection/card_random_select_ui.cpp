/*
 * Lets the player sort his spirits into three pools, one for each element, and shows the bonus
 * that their number earns. Show copies the pools from the user data into pools_, and taps change
 * only that copy: the list posts a command, OnCardTapped picks the pool, and CheckRandomCardList
 * moves the card and renews its mark and the bonus. Leaving by the exit button sets isSaving_, so
 * TryHide checks the pools and sends them to the server. Discarding leaves without that flag, and
 * the next Show reads the stored pools again.
 */
#include "game/screens/collection/card_random_select_ui.h"

#include <algorithm>

#include "game/app/util_convert.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// kTabs and kTabNames run in step. The first three also follow the order of pools_ and
// kDeckElements, since ShowPropertySelect takes its picture names by pool index.
constexpr CardType kTabs[] = {CardType::kFire, CardType::kWater, CardType::kLight, CardType::kAllElements};
constexpr const char* kTabNames[] = {"fire", "water", "light", "all"};
constexpr const char* kOpenProperties = "open_properties";

bool Contains(const std::vector<int>& pool, int cardNo) {
  return std::find(pool.begin(), pool.end(), cardNo) != pool.end();
}

}  // namespace

void CardRandomSelectUi::Bind(LayoutBinder& layout) {
  constexpr const char* kBonuses[] = {"score", "gold", "item", "exp"};
  constexpr const char* kTabSelectors[] = {"FireCardBtnSelector", "WaterCardBtnSelector",
                                           "LightCardBtnSelector", "AllCardBtnSelector"};
  layout.Bind("scrollview_card_list", cardView_);
  layout.Bind("label_select_count", count_);
  for (size_t i = 0; i < bonuses_.size(); ++i) {
    layout.Bind(std::string("label_bonus_") + kBonuses[i], bonuses_[i].value);
    layout.Bind(std::string("label_percent_") + kBonuses[i], bonuses_[i].percent);
  }
  for (size_t i = 0; i < tabs_.size(); ++i) {
    layout.Bind(std::string("btn_") + kTabNames[i] + "_card_type", tabs_[i]);
    // The index is captured by value, so each handler keeps its own tab after the loop has ended.
    layout.Handle(kTabSelectors[i], [this, i] { UpdateRandomCardList(kTabs[i]); });
  }
  layout.Bind("node_property_select", propertyLayer_);
  layout.Bind("btn_property_select_1", propertyButtons_[0]);
  layout.Bind("btn_property_select_2", propertyButtons_[1]);
  layout.Sequence(kOpenProperties);

  using Self = CardRandomSelectUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("PropertySelect1BtnSelector", this, &Self::PropertySelect1BtnSelector);
  layout.Handle("PropertySelect2BtnSelector", this, &Self::PropertySelect2BtnSelector);
  layout.Handle("PropertySelectCloseBtnSelector", this, &Self::PropertySelectCloseBtnSelector);

  layout.Hear(UiCommandType::kRandomCardsChanged, this, &Self::UpdateRandomCardInfo);
  layout.Hear(UiCommandType::kRandomCardTapped, this, &Self::OnCardTapped);
  layout.Hear(UiCommandType::kDiscardRandomCardChanges, this, &Self::OnDiscard);
  layout.Hear(UiCommandType::kResetRandomCards, this, &Self::OnReset);
}

void CardRandomSelectUi::OnNodesLoaded() {
  cards_ = GetListIn<CardRandomSelectListUi>(cardView_.get());
  // ShowBonus moves the value label, so its place in the layout is noted once here. Measuring from
  // the current position would let the label drift with each update.
  for (Bonus& bonus : bonuses_) bonus.middle = bonus.value->GetPosition();
  ScrollBarUi::AddToPage(this, cardView_.get());
}

void CardRandomSelectUi::Show() {
  BaseUi::Show();
  isSaving_ = false;
  // Loaded before the two updates below, which read pools_.
  for (size_t i = 0; i < pools_.size(); ++i) pools_[i] = Me().GetRandomCardList(kDeckElements[i]);
  propertyLayer_->SetVisible(false);
  UpdateRandomCardInfo();
  UpdateRandomCardList(CardType::kAllElements);
}

void CardRandomSelectUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // The tiles are dropped only after the animation, so the list doesn't empty while the page is
  // still in view.
  cards_->ClearList();
}

// -- What the page shows

void CardRandomSelectUi::UpdateRandomCardList(CardType filter) {
  filter_ = filter;
  cards_->UpdateList(filter, pools_);
  for (size_t i = 0; i < tabs_.size(); ++i) {
    Util::ChangeControlButtonSprite(
        tabs_[i].get(), std::string("Graphics/Lobby/UI/Image/Button_tab/tab_type_") + kTabNames[i] +
                            (kTabs[i] == filter ? ".png" : "_disable.png"));
  }
}

void CardRandomSelectUi::UpdateRandomCardInfo() {
  size_t count = 0;
  for (const std::vector<int>& pool : pools_) count += pool.size();
  // The reward table is searched by the total as text: pools of 4, 3 and 5 cards look for the row
  // whose count is "12".
  const std::string size = std::to_string(count);
  count_->SetCaption(size);
  const auto getReward = [&size](const char* field) {
    return ClientDb::GetDBAttribute("card_random_reward", "count", size, field);
  };
  ShowBonus(bonuses_[0], Util::FormatText("%.1f", {getReward("score").ToFloat()}));
  ShowBonus(bonuses_[1], Util::Int2Str(getReward("gold").ToInt()));
  ShowBonus(bonuses_[2], Util::Int2Str(getReward("item").ToInt()));
  ShowBonus(bonuses_[3], Util::Int2Str(getReward("exp").ToInt()));
}

// The value and its sign stay in the middle together.
void CardRandomSelectUi::ShowBonus(const Bonus& bonus, const std::string& value) {
  // The caption comes first because the widths below depend on it. For labels anchored at their
  // centre, with the middle at 100, a value 40 wide and a sign 10 wide, the value goes to 95 and
  // covers 75 to 115, the sign goes to 120 and covers 115 to 125, and the pair is centred on 100.
  // The sign is measured with the value's scale, so both labels need the same one.
  bonus.value->SetCaption(value);
  const float scale = bonus.value->GetScaleX();
  const float valueWidth = bonus.value->GetContentSize().width * scale;
  const float percentWidth = bonus.percent->GetContentSize().width * scale;
  bonus.value->SetPosition(bonus.middle.x - percentWidth / 2, bonus.middle.y);
  bonus.percent->SetPosition(bonus.middle.x + valueWidth / 2, bonus.middle.y);
}

// -- Choosing

void CardRandomSelectUi::OnCardTapped(CardType type, int cardNo) {
  const bool isDual = HasElement(type, CardType::kNoSingleElement);
  // On an element's tab the tab decides the pool, even for a spirit of two elements. On the tab of
  // all, a spirit of one element goes by its own type.
  if (filter_ != CardType::kAllElements) {
    CheckRandomCardList(filter_, cardNo);
  } else if (!isDual) {
    CheckRandomCardList(type, cardNo);
  } else if (std::any_of(pools_.begin(), pools_.end(),
                         [cardNo](const std::vector<int>& pool) { return Contains(pool, cardNo); })) {
    // A spirit of two elements that is already in a pool is taken out without a question. This
    // relies on kAllElements converting to an index outside the three pools, so that nothing is
    // added.
    CheckRandomCardList(CardType::kAllElements, cardNo);
  } else {
    ShowPropertySelect(type, cardNo);
  }
}

// A spirit is in one pool at most: it comes to this one from wherever it was, and leaves it if it was here.
void CardRandomSelectUi::CheckRandomCardList(CardType pool, int cardNo) {
  const auto index = static_cast<size_t>(Util::CardTypeToCardRandomSelectType(pool));
  // Decided before the card is erased; afterwards it would be in no pool, and a second tap would
  // add it again instead of taking it out. Say card 7 is in water: a tap for fire moves it to
  // fire, and another tap for fire removes it. A negative index becomes huge in size_t and fails
  // the range check.
  const bool isAdded = index < pools_.size() && !Contains(pools_[index], cardNo);
  for (std::vector<int>& each : pools_) std::erase(each, cardNo);
  if (isAdded) pools_[index].push_back(cardNo);
  cards_->SetRandomSelectMark(cardNo, isAdded ? pool : CardType::kNone);
  UpdateRandomCardInfo();
}

void CardRandomSelectUi::OnReset() {
  for (size_t i = 0; i < pools_.size(); ++i) {
    // Clears just the pools that the open tab covers; on the fire tab the water and light pools
    // stay as they are.
    if (HasElement(filter_, kDeckElements[i])) pools_[i].clear();
  }
  UpdateRandomCardInfo();
  UpdateRandomCardList(filter_);
}

void CardRandomSelectUi::ShowPropertySelect(CardType type, int cardNo) {
  // Kept until ChooseProperty, which gets only the number of the button.
  cardNo_ = cardNo;
  auto property = properties_.begin();
  for (size_t i = 0; i < pools_.size(); ++i) {
    // Buttons are filled in the order of the pools: for water and light, button 0 and
    // properties_[0] become water, button 1 and properties_[1] light. The end check keeps a third
    // element from writing past the array.
    if (!HasElement(type, kDeckElements[i]) || property == properties_.end()) continue;
    Util::ChangeControlButtonSprite(propertyButtons_[property - properties_.begin()].get(),
                                    std::string("Graphics/Lobby/UI/Image/pop-up_2_") + kTabNames[i] + ".png");
    *property++ = kDeckElements[i];
  }
  propertyLayer_->SetVisible(true);
  GetTimeline()->RunSequence(kOpenProperties);
}

void CardRandomSelectUi::ChooseProperty(int choice) {
  propertyLayer_->SetVisible(false);
  // choice is 0 or 1 and picks the element that ShowPropertySelect stored under that button.
  CheckRandomCardList(properties_[choice], cardNo_);
}

// -- Leaving

void CardRandomSelectUi::ExitBtnSelector() {
  isSaving_ = true;
  UiManager::Get()->BackToBeforeUi();
}

void CardRandomSelectUi::OnDiscard() {
  // isSaving_ is already down here, since TryHide cleared it before the question was asked, so the
  // page closes without a request.
  UiManager::Get()->BackToBeforeUi();
}

bool CardRandomSelectUi::TryHide() {
  // The flag is read and cleared in one step. If it stayed up after a refusal, discarding would
  // run into the same question again.
  if (std::exchange(isSaving_, false)) {
    if (!MaySave()) {
      UiManager::Get()->NotifyUiHideWorkEnd(false);
      return false;
    }
    ToRequestRandomCardList();
  }
  return BaseUi::TryHide();
}

bool CardRandomSelectUi::MaySave() const {
  const bool isAnyEmpty =
      std::any_of(pools_.begin(), pools_.end(), [](const std::vector<int>& pool) { return pool.empty(); });
  if (!isAnyEmpty && Me().IsRandomCardSelectOverCost(pools_)) return true;
  // An empty pool is reported before the cost. "No" throws the changes away and leaves; "yes" just
  // closes the box, and the player goes on choosing.
  ShowTwoButtonMessageBox("random_card_select_title",
                          isAnyEmpty ? "random_card_select_desc" : "random_card_select_over_cost_desc",
                          UiCommandType::kDiscardRandomCardChanges, MessageBoxBtnType::kNo,
                          UiCommandType::kCloseOnly, MessageBoxBtnType::kYes);
  return false;
}

void CardRandomSelectUi::ToRequestRandomCardList() const {
  RandomCardPools removed;
  for (size_t i = 0; i < pools_.size(); ++i) {
    // The user data still holds the lists from before the changes, so what is there and not in
    // pools_ was taken out. With fire stored as 3 and 5 and now holding 5 and 8, removed[0] is 3,
    // while 8 travels in pools_, which is sent whole. A card moved from fire to water counts as
    // removed from fire.
    for (int cardNo : Me().GetRandomCardList(kDeckElements[i])) {
      if (!Contains(pools_[i], cardNo)) removed[i].push_back(cardNo);
    }
  }
  ServerCommunicator::Get()->RequestRandomCardChange(pools_, removed);
}
