/*
 * Runs the popup in which a spirit eats crystals or philosopher's stones for experience. OnShow
 * stores the card and its experience, and ShowFood and ChooseFood derive from them the food, the
 * appetite and the greatest amount to use at once. The use button posts a command, sometimes
 * through a question box, and the popup hears it itself: OnUse feeds at once, while OnBuy asks the
 * server for the item and OnItemBought feeds afterwards. OnEaten then runs the gauge, and at its
 * end the experience is raised and the food is chosen anew.
 */
#include "game/screens/collection/spirit_reinforcement_ui.h"

#include <algorithm>

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

using CardFeeding::Appetite;

namespace {

constexpr engine::Color kGrey{100, 100, 100};
constexpr int kFirstShopPlace = 5;  // of the foods among the shop's items

}  // namespace

void SpiritReinforcementUi::Bind(LayoutBinder& layout) {
  constexpr struct {
    const char *tile, *priceView, *price;
  } kFoods[] = {{"item_btn_1", "low_crystal_gold_offset", "gold_label"},
                {"item_btn_2", "high_crystal_gold_offset", "stone_label"},
                {"item_btn_3", "philosopher_stone_offset", "stone_label_for_philosopher"}};
  for (size_t i = 0; i < foods_.size(); ++i) {
    layout.Bind(kFoods[i].tile, foods_[i].tile);
    layout.Bind(kFoods[i].priceView, foods_[i].priceView);
    layout.Bind(kFoods[i].price, foods_[i].price);
    layout.Bind("sprite_price_kind_" + std::to_string(i + 1), foods_[i].currency);
  }
  gauge_.Bind(layout, "exp_bar_image_conn", "reinforcement_card_exp_label_conn",
              "reinforcement_card_level_label_conn");
  layout.Bind("reinforcement_card_btn_conn", card_);
  layout.Bind("reinforcement_title_label_conn", title_);
  layout.Bind("reinforcement_content_label_conn", description_);
  layout.Bind("use_tens_label_conn", useTens_);
  layout.Bind("use_tens_label_bg_image", useTensGround_);
  layout.Bind("use_tens_check_btn_conn", check_);
  layout.Bind("use_tens_check_btn_image_conn", tick_);
  layout.Bind("reinforcement_box_skip_btn", skip_);
  layout.Bind("close_btn_conn", close_);
  layout.Bind("use_btn_conn", use_);

  using Self = SpiritReinforcementUi;
  layout.Handle("SkipBtnInReinforcement", this, &Self::SkipBtnInReinforcement);
  layout.Handle("CloseBtnSelector", this, &Self::CloseBtnSelector);
  layout.Handle("UseBtnSelector", this, &Self::UseBtnSelector);
  layout.Handle("UseTenCheckBtnSelector", this, &Self::UseTenCheckBtnSelector);
  layout.HandleNothing("TouchEventBlockBtnSelector");

  layout.Hear(UiCommandType::kShowCardReinforcement, this, &Self::OnShow);
  layout.Hear(UiCommandType::kHideCardReinforcement, this, &Self::OnHide);
  layout.Hear(UiCommandType::kReinforcementItemBought, this, &Self::OnItemBought);
  layout.Hear(UiCommandType::kBuyReinforcementItem, this, &Self::OnBuy);
  layout.Hear(UiCommandType::kUseReinforcementItem, this, &Self::OnUse);
  layout.Hear(UiCommandType::kCrystalUsed, this, &Self::OnEaten);
  layout.Hear(UiCommandType::kOpenGoldShop, this, &Self::OnShopOpened);
  layout.Hear(UiCommandType::kOpenSpiritStoneShop, this, &Self::OnShopOpened);
}

void SpiritReinforcementUi::OnNodesLoaded() {
  const std::map<int, int>& shop = LobbyContext::GetItemShopPlaceIdxPairsMap();
  for (size_t i = 0; i < foods_.size(); ++i) {
    // Places 5, 6 and 7 of the shop give foods 0, 1 and 2. A place that the shop lacks leaves item
    // number 0.
    const auto item = shop.find(kFirstShopPlace + static_cast<int>(i));
    foods_[i].itemNo = item != shop.end() ? item->second : 0;
    foods_[i].cost = Price::OfItem(foods_[i].itemNo);
    ShowPicture(foods_[i].currency, foods_[i].cost.GetPicture());
    foods_[i].tile->SetMode(ItemTile::ButtonMode::kTouchable);
    foods_[i].tile->SetCallbackFunc(static_cast<int>(i),
                                    [this](int index, int, unsigned) { ItemBtnSelector(index); });
  }
  title_->SetCaption(ClientDb::GetCaption("spirit_reinforcement_title"));
  // Kept because SetBusy paints the description grey and needs this colour to restore it.
  descriptionColor_ = description_->GetColor();
  Hide();
}

// -- Coming and going

void SpiritReinforcementUi::OnShow(int cardNo, CardGrade grade, int experience) {
  // Comes before the new values are stored: the callback that OnEaten gives the gauge adds to
  // experience_, which from here on may belong to another card.
  gauge_.Stop();
  cardNo_ = cardNo;
  experience_ = experience;
  food_ = nullptr;
  card_->SetCardData(cardNo, grade, experience, CardInfoViewType::kOwnCard);
  card_->SetTouchEnabled(false);
  gauge_.Show(cardNo, experience);
  SetBusy(false);
  SetTicked(false);
  ShowFood();
  Show();
}

void SpiritReinforcementUi::OnHide() {
  if (IsVisible()) Hide();
}

void SpiritReinforcementUi::OnShopOpened() {
  if (IsVisible()) CloseBtnSelector();
}

void SpiritReinforcementUi::CloseBtnSelector() {
  PostUiCommand(UiCommandType::kHideCardReinforcement);
}

// -- The foods

int SpiritReinforcementUi::Food::GetAffordable() const {
  // Whole items only: 250 owned at a price of 100 make 2. A price of 0, which would divide by
  // zero, counts as nothing to buy.
  return cost.amount > 0 ? cost.GetOwned() / cost.amount : 0;
}

bool SpiritReinforcementUi::IsYoung() const {
  return Util::ToCardLevel(experience_) <= CardFeeding::GetCrystalLevelMax();
}

// What the card eats at its age; the choice stays as long as it can.
void SpiritReinforcementUi::ShowFood() {
  const bool isYoung = IsYoung();
  const bool isGrown =
      !isYoung && CardFeeding::CheckAppetite(cardNo_, ItemCategory::kPhilosopherStone) != Appetite::kHungry;
  for (Food& food : foods_) {
    // The stone is the last in foods_ and is told apart by its address, so the loop must go by
    // reference. Its tile can be touched while the card is young, too; ChooseFood then asks
    // whether the card would eat it.
    const bool isCrystal = &food != &foods_.back();
    food.tile->SetItemData(food.itemNo, Me().GetItemQuantity(food.itemNo));
    food.tile->SetButtonTouchEnable(isCrystal ? isYoung : !isGrown);
  }
  if (isGrown) {
    ChooseFood(nullptr);
  } else if (!food_ || (!isYoung && food_ != &foods_.back())) {
    // Reached with no choice yet, or when the card has outgrown the crystal that was chosen. The
    // tick was meant for the former food and goes with it.
    SetTicked(false);
    ChooseFood(isYoung ? &foods_.front() : &foods_.back());
  } else {
    ChooseFood(food_);
  }
}

void SpiritReinforcementUi::ItemBtnSelector(int index) {
  if (food_ == &foods_[index]) return;
  SetTicked(false);
  ChooseFood(&foods_[index]);
}

void SpiritReinforcementUi::ChooseFood(Food* food) {
  food_ = food;
  for (Food& other : foods_) other.tile->SetSelected(&other == food);
  // Without a food the appetite for stones is asked, so that the description can still tell why
  // the card eats nothing.
  appetite_ = CardFeeding::CheckAppetite(
      cardNo_, food ? CardFeeding::GetCategory(food->itemNo) : ItemCategory::kPhilosopherStone);
  most_ = food ? CountMost() : 0;
  useTens_->SetCaption(Util::FormatText(ClientDb::GetCaption("message_box_use_ten_desc"), {most_}));
  // With a most of 1 the tick would change nothing, so its parts are hidden. It is also cleared
  // before ShowPrices, which multiplies by GetQuantity.
  const bool isOffered = most_ > 1 && appetite_ == Appetite::kHungry;
  for (engine::Node* part : std::initializer_list<engine::Node*>{useTens_.get(), useTensGround_.get(),
                                                                 tick_.get(), check_.get()}) {
    part->SetVisible(isOffered);
  }
  if (!isOffered) SetTicked(false);
  SetEnabled(use_, food && appetite_ == Appetite::kHungry);
  SetUseItemDESC();
  ShowPrices();
}

// Of what he has, or else of what he can buy. The last one may be more than the card needs.
int SpiritReinforcementUi::CountMost() const {
  const auto count = [this](int available) {
    return CardFeeding::GetMostAtOnce(cardNo_, experience_, food_->itemNo, available);
  };
  if (const int most = count(Me().GetItemQuantity(food_->itemNo)); most > 0) return most;
  const int affordable = food_->GetAffordable();
  // Lets a single item be bought even where GetMostAtOnce allows none: with 7 affordable and a
  // count of 0, max(0, min(7, 1)) is 1. With nothing affordable the second term is 0.
  return std::max(count(affordable), std::min(affordable, 1));
}

void SpiritReinforcementUi::SetUseItemDESC() {
  const char* id = "spirit_reinforcement_desc_1";
  // The order matters: the card's own cap has its own text, the other lacks of appetite share one,
  // and only then does age count. A hungry young card keeps the first text.
  if (appetite_ == Appetite::kAtOwnCap) {
    id = "spirit_reinforcement_desc_5";
  } else if (appetite_ != Appetite::kHungry) {
    id = "spirit_reinforcement_desc_4";
  } else if (!IsYoung()) {
    id = Me().GetItemQuantity("philosopher_stone") > 0 ? "spirit_reinforcement_desc_2"
                                                       : "spirit_reinforcement_desc_3";
  }
  description_->SetCaption(ClientDb::GetCaption(id));
}

// Nothing is to be paid for what he has.
void SpiritReinforcementUi::ShowPrices() {
  for (const Food& food : foods_) {
    food.priceView->SetVisible(&food == food_ && Me().GetItemQuantity(food.itemNo) == 0);
    // The amount follows the tick: a price of 200 with most_ at 5 shows 1000 when ticked, 200
    // otherwise. The other foods get a number too, but theirs is hidden.
    food.price->SetCaption(Util::Int2Str(food.cost.amount * GetQuantity()));
  }
}

void SpiritReinforcementUi::SetTicked(bool ticked) {
  ticked_ = ticked;
  ShowPicture(tick_, ticked ? "Graphics/Lobby/UI/Image/Item/item_check_1.png"
                            : "Graphics/Lobby/UI/Image/Item/item_check_box_1.png");
}

void SpiritReinforcementUi::UseTenCheckBtnSelector() {
  SetTicked(!ticked_);
  ShowPrices();
}

// -- Eating: what is missing is bought first, and used as soon as it is there

void SpiritReinforcementUi::UseBtnSelector() {
  // While the gauge runs, experience_ still lacks the last gain, and the check for waste below
  // would judge the card by its old value.
  if (gauge_.IsRunning() || !food_) return;
  const bool isOwned = Me().GetItemQuantity(food_->itemNo) > 0;
  const UiCommandType next =
      isOwned ? UiCommandType::kUseReinforcementItem : UiCommandType::kBuyReinforcementItem;
  if (!isOwned && !food_->cost.CheckOwned()) return;
  // The warning about waste takes the place of the question about the price, so at most one of the
  // two boxes appears. Its yes carries the same command that is otherwise posted directly.
  if (CardFeeding::IsWasteful(cardNo_, experience_, food_->itemNo)) {
    ShowTwoButtonMessageBox("over_reinforce_title", "over_reinforce_desc", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kNo, next, MessageBoxBtnType::kYes);
  } else if (isOwned || food_->cost.currency == AssetType::kGold) {
    PostUiCommand(next);
  } else {
    PostUiCommand(
        UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("use_spirit_stone_title"),
        Util::FormatText(ClientDb::GetCaption("use_spirit_stone_desc"), {food_->cost.amount * GetQuantity()}),
        UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, next, MessageBoxBtnType::kYes);
  }
}

void SpiritReinforcementUi::OnBuy() {
  if (IsVisible() && food_) ServerCommunicator::Get()->RequestBuyItem(food_->itemNo, GetQuantity());
}

void SpiritReinforcementUi::OnItemBought() {
  if (!IsVisible() || !food_) return;
  // Taken before ShowFood, which counts anew now that items are owned and may clear the tick. If 5
  // were bought with the tick set, reading it afterwards could give 1 or another number.
  const int quantity = GetQuantity();
  ShowFood();
  Use(quantity);
}

void SpiritReinforcementUi::OnUse() {
  if (IsVisible() && food_) Use(GetQuantity());
}

void SpiritReinforcementUi::Use(int quantity) {
  // The appetite must be checked first. After a purchase ShowFood may have left food_ null, but
  // then the appetite is not kHungry and the condition ends before food_ is read.
  if (appetite_ != Appetite::kHungry || Me().GetItemQuantity(food_->itemNo) < quantity) return;
  ServerCommunicator::Get()->RequestUseCrystal(cardNo_, ClientDb::ToId("item", food_->itemNo), quantity);
}

void SpiritReinforcementUi::OnEaten() {
  if (!IsVisible()) return;
  const int gain = Me().GetExpByUseCrystal(cardNo_);
  if (AudioManager* audio = CommonContext::GetAudioManager()) {
    audio->PlayLobbyEventEffect(LobbySoundType::kUseCrystal);
  }
  SetBusy(true);
  // The gain is added only when the gauge is done, and captured by value because OnEaten may have
  // returned by then.
  gauge_.Run(GetTimeline(), gain, [this, gain] {
    experience_ += gain;
    SetBusy(false);
    ShowFood();
    PostUiCommand(UiCommandType::kTutorialEventOccurred, "crystal_levelup");
  });
}

// While the gauge runs, a touch anywhere skips it.
void SpiritReinforcementUi::SetBusy(bool busy) {
  SetUsable(skip_, busy);
  SetEnabled(close_, !busy);
  // When busy ends, this enables the button, and the loop below each tile, without regard to the
  // food. ShowFood must therefore follow SetBusy(false), as it does in OnShow and OnEaten, to
  // close what the card can't eat.
  SetEnabled(use_, !busy);
  check_->SetTouchEnabled(!busy);
  description_->SetColor(busy ? kGrey : descriptionColor_);
  for (const Food& food : foods_) food.tile->SetButtonTouchEnable(!busy);
}
