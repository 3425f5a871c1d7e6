/*
 * Controls the entrances to the three black markets. Update shows each market in one of three
 * states: open with its time left, free to open, or to be opened for runes. A tap makes TryOpen go
 * through the same states and keep the chosen market in pending_. The commands it posts carry no
 * market, so OpenPending, which asks the server, and OnOpened, which leads into the market, both
 * depend on pending_.
 */
#include "game/screens/shop/item_page_markets.h"

#include "game/app/util_convert.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

DBAttribute ReadMarket(BlackMarketSummonType market, const char* field) {
  return ClientDb::GetDBAttribute("item_black_market", "idx", Util::Int2Str(static_cast<int>(market)), field);
}

// The price grows with the number of openings: a base price of 10 costs 20 runes at an open count
// of 2 and 30 at a count of 3.
Price GetOpeningPrice(BlackMarketSummonType market) {
  return Price::Runes(ReadMarket(market, "price_rune_type").ToString(),
                      ReadMarket(market, "price_rune_rank_type").ToString(),
                      Me().GetBlackMarketOpenCount(market) * ReadMarket(market, "price").ToInt());
}

// "bronze", "bosses"
std::string ReadCaption(BlackMarketSummonType market, const char* field) {
  return ClientDb::GetCaption(ReadMarket(market, field).ToString());
}

// Zero or less means that the market is closed; callers test for more than 0.
int GetOpenSeconds(BlackMarketSummonType market) {
  return Me().GetBlackMarketCloseTime(market) - LobbyContext::GetCurTime();
}

const BlackMarketOffer& GetOffer(BlackMarketSummonType market) {
  switch (market) {
    case BlackMarketSummonType::kCard: return Me().GetBlackMarketFixedSpiritSummonInfo();
    case BlackMarketSummonType::kMagicStone: return Me().GetBlackMarketFixedMagicStoneSummonInfo();
    default: return Me().GetDiscountSaleItemData();
  }
}

bool IsFree(BlackMarketSummonType market) {
  const BlackMarketOffer& offer = GetOffer(market);
  // The count belongs to the day stored with the offer. If that day is not today, the market is
  // free even when the count is 3; on the same day it is free only at 0.
  return offer.dailyId != Util::GetDailyTime() || offer.openCount == 0;
}

}  // namespace

void ItemPageMarkets::Bind(LayoutBinder& layout) {
  constexpr struct {
    const char *name, *selector;
  } kMarkets[] = {{"spirit_summon", "BlackMarketSpiritSummonBtnSelector"},
                  {"magic_stone_summon", "BlackMarketMagicStoneSummonBtnSelector"},
                  {"item_sell", "BlackMarketItemSellBtnSelector"}};
  // The index picks the row of kMarkets and is also cast to BlackMarketSummonType, here and in
  // Update. The rows must therefore keep the order of that enum, or a button would open another
  // market.
  for (size_t i = 0; i < markets_.size(); ++i) {
    const std::string name = std::string("black_market_") + kMarkets[i].name;
    layout.Bind("btn_" + name, markets_[i].button);
    layout.Bind("label_" + name + "_limit_time", markets_[i].timeLeft);
    layout.Bind("label_" + name + "_admission", markets_[i].admission);
    layout.Bind("label_" + name + "_free", markets_[i].free);
    layout.Bind("sprite_" + name + "_rune", markets_[i].rune);
    layout.Bind("label_" + name + "_rune", markets_[i].price);
    layout.Handle(kMarkets[i].selector, [this, i] { TryOpen(static_cast<BlackMarketSummonType>(i)); });
  }
  owned_.Bind(layout, "label_black_market_");
}

void ItemPageMarkets::Update() {
  owned_.Update();
  for (size_t i = 0; i < markets_.size(); ++i) {
    const auto type = static_cast<BlackMarketSummonType>(i);
    const int seconds = GetOpenSeconds(type);
    // Exactly one of the three flags is true, and each of the widgets below follows one of them.
    const bool isOpen = seconds > 0, isFree = !isOpen && IsFree(type), costsRunes = !isOpen && !isFree;
    const Market& market = markets_[i];
    market.timeLeft->SetVisible(isOpen);
    // 125 seconds are passed on as 2 and 5. For a closed market the numbers can be negative, but
    // then the label is hidden.
    market.timeLeft->SetCaption(
        Util::FormatText(ClientDb::GetCaption("black_market_remaind_time"), {seconds / 60, seconds % 60}));
    market.admission->SetVisible(!isOpen);
    market.admission->SetCaption(ClientDb::GetCaption("black_market_admission"));
    market.free->SetVisible(isFree);
    market.free->SetCaption(ClientDb::GetCaption("black_market_free"));
    market.rune->SetVisible(costsRunes);
    market.price->SetVisible(costsRunes);
    const Price price = GetOpeningPrice(type);
    ShowPicture(market.rune, price.GetPicture());
    market.price->SetCaption(Util::Int2Str(price.amount));
  }
}

void ItemPageMarkets::TryOpen(BlackMarketSummonType type) {
  // Has to be set before anything is posted, because the handlers of these commands read the
  // market from here.
  pending_ = type;
  // An open market is entered without asking the server again or paying.
  if (GetOpenSeconds(type) > 0) return PostUiCommand(UiCommandType::kBlackMarketOpened);
  if (IsFree(type)) return PostUiCommand(UiCommandType::kRequestBlackMarketOpening);
  const Price price = GetOpeningPrice(type);
  const std::string rank = ReadCaption(type, "price_rune_rank_type_cap_id"),
                    kind = ReadCaption(type, "price_rune_type_capt_id");
  // With a price of 30 and 12 runes owned, the message names the 18 that are missing. A result of
  // 0 or less means that the player can pay.
  const int missing = price.amount - price.GetOwned();
  if (missing > 0) {
    PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("not_enough_rune_title"),
                  Util::FormatText(ClientDb::GetCaption("not_enough_rune_content3"), {rank, kind, missing}),
                  UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
  } else {
    // Yes posts the same command as a free opening, so both ways meet in OpenPending; No only
    // closes the box.
    PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("notify_black_market_title"),
                  Util::FormatText(ClientDb::GetCaption("notify_black_market_need_price_desc"),
                                   {rank, kind, price.amount}),
                  UiCommandType::kCloseOnly, MessageBoxBtnType::kNo,
                  UiCommandType::kRequestBlackMarketOpening, MessageBoxBtnType::kYes);
  }
}

void ItemPageMarkets::OpenPending() {
  // The request takes the market as an AdviceRewardType, so the number of the enum used on this
  // page can't be sent as it is.
  const AdviceRewardType market = Util::BlackMarketSummonToAdviceRewardType(pending_);
  ServerCommunicator::Get()->RequestBlackMarketOpen(static_cast<int>(market));
}

void ItemPageMarkets::OnOpened() {
  // The market is read for the command first and cleared only afterwards; the next opening needs a
  // new TryOpen.
  PostUiCommand(UiCommandType::kOpenBlackMarket, BlackMarketTimer::kOffer,
                Util::BlackMarketSummonToBlackMarketKindType(pending_));
  pending_ = BlackMarketSummonType::kNone;
}
