/*
 * Runs the summons of the black market: a spirit of a chosen element, and two tables with three
 * things each. A tap goes through Ask, which checks and posts a question; the yes command sends
 * the request, and the command that announces a draw redraws the deal and presents what was
 * gained. BlackMarketTable holds this path once and takes names, commands and requests from look_,
 * while its subclasses supply the chances and draw the things. Prices are read from SharedConfig
 * when they are needed and not kept.
 */
#include "game/screens/shop/black_market_summons.h"

#include <algorithm>

#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr int kRareGrade = 4;  // from here on a thing on the table glitters

std::string Format(const char* captionId, int number) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {number});
}

void AskToPay(const std::string& title, const std::string& text, UiCommandType no, UiCommandType yes) {
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, title, text, no, MessageBoxBtnType::kNo, yes,
                MessageBoxBtnType::kYes);
}

// What was gained is looked up in Me() under the name of the operation, so that name has to belong
// to the draw that has just been made.
void PresentDraw(GachaType type, const char* operation) {
  std::vector<Asset> gained;
  Me().FindAsset(operation, gained);
  PresentSummonResults(type, GachaPaymentType::kSpiritStone, gained);
}

}  // namespace

// -- By element

void BlackMarketElementSummon::Bind(LayoutBinder& layout) {
  using Self = BlackMarketElementSummon;
  layout.Bind("attribute_summons_offset", part_);
  layout.Bind("label_attribute_summons_info", info_);
  layout.Bind("label_attribute_summons_time", time_);
  // One index runs through everything here: 1 is water in both lists, in prices_ and counts_ and
  // in kElements of Ask, and the same index picks from kDeckElements. A new or moved element has
  // to change in all of them.
  constexpr const char *kNames[] = {"fire", "water", "light"}, *kSelectors[] = {"Fire", "Water", "Light"};
  for (size_t i = 0; i < prices_.size(); ++i) {
    const std::string name = kNames[i];
    layout.Bind(name + "_spirit_info_label_conn", prices_[i]);
    layout.Bind(name + "_spirit_summon_count_label_conn", counts_[i]);
    layout.Handle(std::string(kSelectors[i]) + "SpiritSummonBtnSelector", [this, i] { Ask(i); });
  }
  layout.Hear(UiCommandType::kSummonBlackMarketElementCard, this, &Self::Summon);
  // A declined question and a failed summon both clear the choice, so element_ falls back to
  // kNone.
  layout.Hear(UiCommandType::kCancelBlackMarketElementCardSummon, this, &Self::ForgetElement);
  layout.Hear(UiCommandType::kBlackMarketElementCardSummonFailed, this, &Self::ForgetElement);
  layout.Hear(UiCommandType::kBlackMarketElementCardSummoned, this, &Self::OnSummoned);
}

void BlackMarketElementSummon::Update() {
  const int price = SharedConfig::Get().need_spirit_stone_for_bm_elemental_summon;
  info_->SetCaption(Util::FormatText(GetInfo(), {price}));
  for (const auto& label : prices_) label->SetCaption(Format("shop_summon_by_spirit_stone_desc", price));
  // The count is rounded down, and max keeps a price of 0 from dividing by zero: 100 stones at a
  // price of 30 give 3, and at a price of 0 they give 100.
  const int affordable = Me().GetSpiritStone() / std::max(price, 1);
  const std::string count = Util::FormatText(ClientDb::GetCaption("shop_summon_by_spirit_stone"),
                                             {Util::Int2IncludeCommasString(affordable)});
  for (const auto& label : counts_) label->SetCaption(count);
}

void BlackMarketElementSummon::Ask(size_t element) {
  if (!hours_.CheckOpen()) return;
  // The yes command carries no element, so the choice waits in element_ until Summon reads it.
  element_ = kDeckElements[element];
  const int price = SharedConfig::Get().need_spirit_stone_for_bm_elemental_summon;
  if (!Price::SpiritStones(price).CheckOwned()) return;
  constexpr const char* kElements[] = {"fire", "water", "light"};  // captions
  AskToPay(ClientDb::GetCaption("attribute_spirit_summon_title"),
           Util::FormatText(ClientDb::GetCaption("attribute_spirit_summon_desc"),
                            {price, ClientDb::GetCaption(kElements[element])}),
           UiCommandType::kCancelBlackMarketElementCardSummon, UiCommandType::kSummonBlackMarketElementCard);
}

void BlackMarketElementSummon::Summon() {
  // Closing time may have passed while the question was open.
  if (hours_.CheckOpen()) ServerCommunicator::Get()->RequestSpiritStoneAttributeGacha(element_);
}

void BlackMarketElementSummon::OnSummoned() {
  // The labels tell how many summons the player can still afford, so they are redrawn before the
  // result is presented.
  Update();
  PresentDraw(GachaType::kCard, "spirit_stone_gacha_bm_elemental");
}

// -- One of three

void BlackMarketTable::Bind(LayoutBinder& layout) {
  layout.Bind(look_.part, part_);
  layout.Bind(look_.info, info_);
  layout.Bind(look_.time, time_);
  layout.Bind(look_.price, price_);
  layout.Bind(look_.draws, draws_);
  layout.Bind(look_.resetPart, reset_);
  layout.Bind(look_.resetPrice, resetPrice_);
  layout.Handle(look_.drawSelector, [this] {
    // The price is read at the tap, not when the layout is bound, so the question names the one in
    // force then.
    Ask(SharedConfig::Get().need_spirit_stone_for_bm_selective_summon, look_.drawTitle, look_.drawText,
        look_.draw);
  });
  layout.Handle(look_.resetSelector, [this] {
    Ask(SharedConfig::Get().need_spirit_stone_for_bm_selective_summon_reset, look_.resetTitle,
        look_.resetText, look_.reset);
  });
  // Builds the listener for a yes command. The listener copies the member function pointer,
  // because send is gone once request returns, and it checks the hours when the command arrives,
  // not now. Draw and reset of both tables share it this way.
  const auto request = [this](void (ServerCommunicator::*send)()) {
    return [this, send](const UiCommand&) {
      if (hours_.CheckOpen()) (ServerCommunicator::Get()->*send)();
    };
  };
  layout.Hear(look_.draw, request(look_.requestDraw));
  layout.Hear(look_.reset, request(look_.requestReset));
  layout.Hear(look_.drawn, this, &BlackMarketTable::OnDrawn);
  // A reset brings nothing to present, so redrawing the table is enough.
  layout.Hear(look_.wasReset, this, &BlackMarketTable::Update);
}

void BlackMarketTable::Update() {
  const SharedConfig& config = SharedConfig::Get();
  const Chances chances = GetChances();
  info_->SetCaption(GetInfo());
  price_->SetCaption(
      Format("shop_summon_by_spirit_stone_desc", config.need_spirit_stone_for_bm_selective_summon));
  draws_->SetCaption(Format("remain_discount_sale_item_count", chances.draws));
  // Other things on the table are of use only while a draw is left: with 0 draws and 2 resets the
  // part is hidden, and with 1 draw and 0 resets it is hidden too.
  reset_->SetVisible(chances.draws > 0 && chances.resets > 0);
  resetPrice_->SetCaption(
      Format("reset_spirit_list_cost_info", config.need_spirit_stone_for_bm_selective_summon_reset));
  ShowThings(chances.draws > 0);
}

// Draw and reset both come through here and differ in price, captions and the command for yes. The
// checks run in order: opening hours, draws left, room for a magic stone, spirit stones. A failure
// ends the call, so the player is asked to pay only when all have passed.
void BlackMarketTable::Ask(int price, const char* title, const char* text, UiCommandType yes) {
  if (!hours_.CheckOpen()) return;
  if (GetChances().draws <= 0) return ShowUsedUpBox();
  // Only a drawn magic stone needs room. A reset carries another command and skips this check, as
  // do both questions of the spirit table.
  if (yes == UiCommandType::kSummonBlackMarketMagicStone && GetFreeMagicStoneRoom() < 1) {
    ShowOneButtonMessageBox("not_enough_magic_stone_inven_title", "not_enough_magic_stone_inven_desc");
    return;
  }
  if (!Price::SpiritStones(price).CheckOwned()) return;
  AskToPay(ClientDb::GetCaption(title), Format(text, price), UiCommandType::kCloseOnly, yes);
}

void BlackMarketTable::ShowUsedUpBox() const {
  ShowOneButtonMessageBox("remaind_count_lack_title", "remaind_count_lack_desc",
                          UiCommandType::kCloseBlackMarketSummonsUsedUp);
}

void BlackMarketTable::OnDrawn() {
  Update();
  PresentDraw(kind_ == BlackMarketKind::kCard ? GachaType::kCard : GachaType::kMagicStone, look_.operation);
}

// -- Spirits

const BlackMarketTable::Look BlackMarketSpiritTable::kLook = {
    .kind = BlackMarketKind::kCard,
    .part = "fixed_spirit_summons_offset",
    .info = "label_fixed_spirit_summons_info",
    .time = "label_fixed_spirit_summons_time",
    .price = "spirit_stone_info_label_conn",
    .draws = "spirit_stone_summon_count_label_conn",
    .resetPart = "node_fixed_spirit_summon_reset_wrapper",
    .resetPrice = "label_fixed_spirit_summons_reset_info",
    .drawSelector = "SpiritStoneSummonBtnSelector",
    .resetSelector = "SpiritStoneSummonResetCardListBtnSelector",
    .drawTitle = "fixed_spirit_summon_title",
    .drawText = "fixed_spirit_summon_desc",
    .resetTitle = "reset_bm_spirit_list_title",
    .resetText = "reset_bm_spirit_list_desc",
    .draw = UiCommandType::kSummonBlackMarketSelectiveCard,
    .drawn = UiCommandType::kBlackMarketSelectiveCardSummoned,
    .reset = UiCommandType::kResetBlackMarketSelectiveCards,
    .wasReset = UiCommandType::kBlackMarketSelectiveCardsReset,
    .requestDraw = &ServerCommunicator::RequestSpiritStoneGachaBMSelective,
    .requestReset = &ServerCommunicator::RequestResetBMSelective,
    .operation = "spirit_stone_gacha_bm_selective",
};

void BlackMarketSpiritTable::Bind(LayoutBinder& layout) {
  // The base binds what both tables share; without this call part_, the labels and the commands
  // would stay unbound.
  BlackMarketTable::Bind(layout);
  layout.Bind("fire_card_btn_conn", spirits_[0]);
  layout.Bind("water_card_btn_conn", spirits_[1]);
  layout.Bind("light_card_btn_conn", spirits_[2]);
}

void BlackMarketSpiritTable::Init() {
  // The spirits are only there to be looked at; a draw starts from its own button and does not let
  // the player pick one.
  for (const auto& spirit : spirits_) spirit->SetTouchEnabled(false);
}

BlackMarketTable::Chances BlackMarketSpiritTable::GetChances() const {
  const BlackMarketFixedSpiritSummonInfo& offer = Me().GetBlackMarketFixedSpiritSummonInfo();
  return {offer.buyCount, offer.resetCount};
}

void BlackMarketSpiritTable::ShowThings(bool canDraw) {
  const auto& cards = Me().GetBlackMarketFixedSpiritSummonInfo().cards;
  for (size_t i = 0; i < spirits_.size(); ++i) {
    // Each place is reset first, and one without a card, past the end of the list or with cardNo
    // 0, is left that way.
    spirits_[i]->SetBlackMode();
    if (i >= cards.size() || cards[i].cardNo == 0) continue;
    spirits_[i]->SetSlotProperty(Util::ToCardType(cards[i].cardNo), true);
    spirits_[i]->SetCardData(cards[i].cardNo, cards[i].grade, 0, false, 0, false);
    // With a draw left, grade 4 glitters and grade 3 does not; with 0 draws nothing does.
    spirits_[i]->SetEffectMarkImageVisible(canDraw && cards[i].grade >= kRareGrade);
  }
}

// -- Magic stones

const BlackMarketTable::Look BlackMarketStoneTable::kLook = {
    .kind = BlackMarketKind::kMagicStone,
    .part = "node_magic_stone_summon",
    .info = "label_magic_stone_summon_info",
    .time = "label_magic_stone_summon_time",
    .price = "label_magic_stone_summon_need_info",
    .draws = "label_magic_stone_summon_count",
    .resetPart = "node_fixed_magic_stone_summon_reset_wrapper",
    .resetPrice = "label_magic_stone_summon_reset_info",
    .drawSelector = "MagicStoneSummonBtnSelector",
    .resetSelector = "MagicStoneSummonResetBtnSelector",
    .drawTitle = "fixed_magic_stone_summon_title",
    .drawText = "fixed_magic_stone_summon_desc",
    .resetTitle = "reset_bm_magic_stone_list_title",
    .resetText = "reset_bm_magic_stone_list_desc",
    .draw = UiCommandType::kSummonBlackMarketMagicStone,
    .drawn = UiCommandType::kBlackMarketMagicStoneSummoned,
    .reset = UiCommandType::kResetBlackMarketMagicStones,
    .wasReset = UiCommandType::kBlackMarketMagicStonesReset,
    .requestDraw = &ServerCommunicator::RequestSpiritStoneGachaBMMagicStone,
    .requestReset = &ServerCommunicator::RequestResetBMMagicStone,
    .operation = "spirit_stone_gacha_bm_magicstone",
};

void BlackMarketStoneTable::Bind(LayoutBinder& layout) {
  BlackMarketTable::Bind(layout);
  for (size_t i = 0; i < stones_.size(); ++i) {
    layout.Bind("icon_magic_stone_" + std::to_string(i + 1), stones_[i]);
  }
}

void BlackMarketStoneTable::OnEntered() {
  // BlackMarketUi calls this after Update, so the used-up table is already drawn when the box is
  // asked for. The spirit table does not override this step and brings the box only when the
  // player tries to draw or reset.
  if (GetChances().draws <= 0) ShowUsedUpBox();
}

BlackMarketTable::Chances BlackMarketStoneTable::GetChances() const {
  const BlackMarketFixedMagicStoneSummonInfo& offer = Me().GetBlackMarketFixedMagicStoneSummonInfo();
  return {offer.buyCount, offer.resetCount};
}

void BlackMarketStoneTable::ShowThings(bool canDraw) {
  const auto& offer = Me().GetBlackMarketFixedMagicStoneSummonInfo().magicStones;
  for (size_t i = 0; i < stones_.size(); ++i) {
    // The icon is emptied before the check, so a place that has lost its stone does not keep the
    // old picture.
    stones_[i]->SetEmptyIcon();
    stones_[i]->SetSlotImageVisible(false);
    if (i >= offer.size() || offer[i].idx == 0) continue;
    stones_[i]->SetMagicStoneImage(offer[i].idx, offer[i].grade);
    stones_[i]->SetSellEffectVisible(canDraw && static_cast<int>(offer[i].grade) >= kRareGrade);
  }
}
