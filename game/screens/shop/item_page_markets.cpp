#include "game/screens/shop/item_page_markets.h"

#include "game/app/util_convert.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

// What an opening costs, and how the player reads it.
struct OpeningPrice {
  int runes = 0, owned = 0;
  std::string type, rank;
};

OpeningPrice GetOpeningPrice(BlackMarketSummonType market) {
  const auto read = [row = Util::Int2Str(static_cast<int>(market))](const char* field) {
    return ClientDb::GetDBAttribute("item_black_market", "idx", row, field);
  };
  return {
      .runes = Me().GetBlackMarketOpenCount(market) * read("price").ToInt(),
      .owned = Me().GetRuneData(read("price_rune_type").ToString(), read("price_rune_rank_type").ToString()),
      .type = ClientDb::GetCaption(read("price_rune_type_capt_id").ToString()),
      .rank = ClientDb::GetCaption(read("price_rune_rank_type_cap_id").ToString())};
}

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
  return offer.dailyId != Util::GetDailyTime() || offer.openCount == 0;
}

}  // namespace

void ItemPageMarkets::Bind(LayoutBinder& layout) {
  constexpr struct {
    const char *name, *selector;
  } kMarkets[] = {{"spirit_summon", "BlackMarketSpiritSummonBtnSelector"},
                  {"magic_stone_summon", "BlackMarketMagicStoneSummonBtnSelector"},
                  {"item_sell", "BlackMarketItemSellBtnSelector"}};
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
    const bool isOpen = seconds > 0, isFree = !isOpen && IsFree(type), costsRunes = !isOpen && !isFree;
    const Market& market = markets_[i];
    market.timeLeft->SetVisible(isOpen);
    market.timeLeft->SetCaption(
        Util::FormatText(ClientDb::GetCaption("black_market_remaind_time"), {seconds / 60, seconds % 60}));
    market.admission->SetVisible(!isOpen);
    market.admission->SetCaption(ClientDb::GetCaption("black_market_admission"));
    market.free->SetVisible(isFree);
    market.free->SetCaption(ClientDb::GetCaption("black_market_free"));
    market.rune->SetVisible(costsRunes);
    market.price->SetVisible(costsRunes);
    market.price->SetCaption(Util::Int2Str(GetOpeningPrice(type).runes));
  }
}

void ItemPageMarkets::TryOpen(BlackMarketSummonType type) {
  pending_ = type;
  if (GetOpenSeconds(type) > 0) return PostUiCommand(UiCommandType::kBlackMarketOpened);
  if (IsFree(type)) return PostUiCommand(UiCommandType::kRequestBlackMarketOpening);
  const OpeningPrice price = GetOpeningPrice(type);
  if (price.owned < price.runes) {
    PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("not_enough_rune_title"),
                  Util::FormatText(ClientDb::GetCaption("not_enough_rune_content3"),
                                   {price.rank, price.type, price.runes - price.owned}),
                  UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
  } else {
    PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("notify_black_market_title"),
                  Util::FormatText(ClientDb::GetCaption("notify_black_market_need_price_desc"),
                                   {price.rank, price.type, price.runes}),
                  UiCommandType::kCloseOnly, MessageBoxBtnType::kNo,
                  UiCommandType::kRequestBlackMarketOpening, MessageBoxBtnType::kYes);
  }
}

void ItemPageMarkets::OpenPending() {
  const AdviceRewardType market = Util::BlackMarketSummonToAdviceRewardType(pending_);
  ServerCommunicator::Get()->RequestBlackMarketOpen(static_cast<int>(market));
}

void ItemPageMarkets::OnOpened() {
  PostUiCommand(UiCommandType::kOpenBlackMarket, BlackMarketTimer::kOffer,
                Util::BlackMarketSummonToBlackMarketKindType(pending_));
  pending_ = BlackMarketSummonType::kNone;
}
