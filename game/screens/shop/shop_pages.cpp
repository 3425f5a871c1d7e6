/*
 * Fills, switches and serves the two pages of offers. The owner binds the nodes first, then calls
 * Init to route taps here, and Fill to put the offers of the lobby context into the rows by place.
 * A tap on spirit stones goes to the server at once; a tap on gold first checks the balance and
 * asks, and the yes comes back through BuyAskedGold.
 */
#include "game/screens/shop/shop_pages.h"

#include "engine/base/log.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

// Both kinds of offer share this reader but neither the table nor the names of the amount and
// price fields; no bonus is read for gold, so it stays 0.
ShopItemData ReadOffer(ShopType type, int place, int itemNo) {
  const bool isGold = type == ShopType::kGold;
  const auto read = [&](const char* field) {
    return ClientDb::GetDBAttribute(isGold ? "gold_shop_item" : "spirit_stone_shop_item", itemNo, field);
  };
  return {.type = type,
          .itemNo = itemNo,
          .place = place,
          .amount = read(isGold ? "gold_amount" : "spirit_stone_amount").ToInt(),
          .bonus = isGold ? 0 : read("spirit_stone_bonus_amount").ToInt(),
          .image = read("image_res").ToString(),
          .price = read(isGold ? "spirit_stone_payment" : "aos_cash_payment").ToInt(),
          .salePrice = read(isGold ? "spirit_stone_payment_on_event" : "aos_cash_payment_on_event").ToInt(),
          .isOnSale = read("on_event").ToInt() != 0};
}

void SetTabPicture(const Ref<ZoomControlButtonUi>& tab, const std::string& name, bool isInFront) {
  const std::string path =
      "Graphics/Lobby/UI/Image/Store/kor/" + name + (isInFront ? ".png" : "_disable.png");
  Util::ChangeControlButtonSprite(tab.get(), Util::ConvertResourcePathByLanguageOpt(path));
}

}  // namespace

void ShopPages::Init() {
  for (const Page* page : {&spiritStones, &gold}) {
    for (const auto& row : page->rows) {
      // The callback holds this object's address, so the object must neither move nor die while
      // its rows can still call it.
      row->SetCallbackFunc([this](int, const ShopItemData& item) { OnRowTapped(item); });
    }
  }
}

void ShopPages::Fill() {
  Fill(ShopType::kSpirit, spiritStones);
  Fill(ShopType::kGold, gold);
}

void ShopPages::Fill(ShopType type, const Page& page) {
  const auto& offers = type == ShopType::kGold ? LobbyContext::GetGoldShopPlaceIdxPairsMap()
                                               : LobbyContext::GetSpiritStoneShopPlaceIdxPairsMap();
  for (const auto& row : page.rows) {
    // A row's tag is its place on the page and the key into the offers.
    const auto found = offers.find(row->GetTag());
    const ShopItemData item =
        found == offers.end() ? ShopItemData() : ReadOffer(type, found->first, found->second);
    // An empty place yields a default item with amount 0, so it fails this test just as an offer
    // lacking an amount or a price does.
    const bool isSold = item.amount > 0 && item.price > 0;
    row->SetVisible(isSold);
    if (isSold) row->SetShopItemData(item);
    // Only a place that has an offer is worth a log entry; an empty place is ordinary.
    if (found != offers.end() && !isSold) {
      engine::LogProblem("The shop has nothing for place %d: offer %d", found->first, found->second);
    }
  }
}

void ShopPages::Show(ShopType page) {
  const bool isGold = page == ShopType::kGold;
  gold.page->SetVisible(isGold);
  spiritStones.page->SetVisible(!isGold);
  SetTabPicture(spiritStones.tab, "store_btn_1", !isGold);
  SetTabPicture(gold.tab, "store_btn_2", isGold);
}

void ShopPages::OnRowTapped(const ShopItemData& item) {
  const int price = item.isOnSale ? item.salePrice : item.price;
  if (item.type == ShopType::kSpirit) {
    ServerCommunicator::Get()->RequestBuySpiritStoneStep1(item.itemNo);
  } else if (Me().GetSpiritStone() < price) {
    ShowNotEnoughSpiritStoneBox(showSpiritStones_);
  } else {
    // The answer arrives later as a bare command, so the offer is remembered here; a further
    // question overwrites it.
    askedGold_ = item;
    PostUiCommand(UiCommandType::kShowTwoButtonMessageBox,
                  Util::FormatText(ClientDb::GetCaption("buy_gold_title"), {item.amount}),
                  Util::FormatText(ClientDb::GetCaption("buy_gold_content"), {price}),
                  UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, buyGold_, MessageBoxBtnType::kYes);
  }
}

void ShopPages::BuyAskedGold() {
  ServerCommunicator::Get()->RequestBuyGold(askedGold_.itemNo);
}
