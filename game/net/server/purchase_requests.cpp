/*
 * Runs a real-money purchase in two rounds over the shared request queue. Step 1 sends verify_only
 * 1 with an empty receipt, and its answer starts the store's payment unless the returned rows show
 * that nothing is left to pay. Step 2 sends the receipt with verify_only 0; both kinds of goods
 * share ResponseBuyStep2, which applies the rows and only then closes the payment at the store. A
 * flag in LobbyContext, together with what the store still holds, keeps a new purchase from
 * starting while an older one is open.
 */
#include <algorithm>
#include <limits>

#include "engine/storage/user_defaults.h"
#include "game/app/game_scene.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/platform/iab_facade.h"
#include "game/platform/niap_facade.h"
#include "game/platform/platform_helper.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

// A purchase with real money: the game server allows it, the store takes the payment, the game server gives
// the goods. The next one begins when the last one is settled: a store may remember only one.

namespace {

using Util::Int2Str;
using enum UiCommandType;

// ResponseBuyStep2 takes this status as settled: it closes the payment but applies no rows and
// counts no revenue.
constexpr const char* kStatusAlreadyProcessed = "67108866";

std::string ServicePlatform() {
  return PlatformHelper::GetServicePlatformString(PlatformHelper::kCurrent);
}

// Paid, and the game server has not answered its receipt yet.
bool IsPurchaseWaiting() {
  // A platform other than these two gives false, so MayBeginPurchase then depends on the flag
  // alone.
  int platform = PlatformHelper::GetServicePlatform();
  return (platform == PlatformHelper::kGooglePlay && IABFacade::HasUnconsumed()) ||
         (platform == PlatformHelper::kNStore && NIAPFacade::HasPaymentInfo());
}

// Undoes both things that hold MayBeginPurchase back. Call it only when the goods are applied or
// known to be given, because the store's record is what lets them be asked for again.
void FinishStorePayment() {
  LobbyContext::SetCompletePaymentProcess(true);
  int platform = PlatformHelper::GetServicePlatform();
  if (platform == PlatformHelper::kGooglePlay) IABFacade::Consume();
  if (platform == PlatformHelper::kNStore) NIAPFacade::RemovePaymentInfo();
}

// The store asks for the money of this shop row.
void StartStorePayment(const char* table, int no, bool onEvent, const std::string& payload) {
  auto field = [&](const char* name) { return ClientDb::GetDBAttribute(table, no, name); };
  int platform = PlatformHelper::GetServicePlatform();
  if (platform == PlatformHelper::kGooglePlay) {
    // No price is passed here, only the product and the payload from step 1's answer.
    IABFacade::Request(field("aos_product_id").ToString(), payload);
  } else if (platform == PlatformHelper::kNStore && !payload.empty()) {
    // This store is told the amount, so a spirit stone row that is on event must take it from its
    // own column. An empty payload starts no payment here.
    int price = field(onEvent ? "nstore_cash_payment_on_event" : "nstore_cash_payment").ToInt();
    NIAPFacade::RequestPaymentInNStore(field("nstore_product_id").ToString(), price, payload);
  }
}

// The publisher counts the first payment on a device, and when all of them pass two amounts.
void CountRevenue(const rapidjson::Value& reply) {
  auto amount = reply.FindMember("cash_payment");
  // A reply without a whole number leaves the total, the flags and the events untouched.
  if (amount == reply.MemberEnd() || !amount->value.IsInt()) return;
  auto track = [](AdjustWrapper::AdjustEventType type) {
    AdjustWrapper::TrackEvent(LobbyContext::GetEventID(type));
  };
  engine::UserDefaults& device = engine::UserDefaults::Get();
  int before = device.GetInt("cash_payment");
  // Added in 64 bits, so that the sum can't overflow before it is clamped: 2147483647 + 5 is
  // stored as 2147483647, and a negative sum as 0.
  int64_t sum = int64_t{before} + amount->value.GetInt();
  int total = static_cast<int>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max()));
  if (before == 0) track(AdjustWrapper::kFirstPayment);
  device.SetInt("cash_payment", total);
  // The total stays above the amount from now on, so the stored flag keeps the event from being
  // sent again. With 10 stored and 10 paid, 20 passes 18 but not 98; a first payment of 100 sends
  // all three events.
  if (total > 18 && !device.GetBool("adjust_by_20")) {
    track(AdjustWrapper::kPaymentsAbove18);
    device.SetBool("adjust_by_20", true);
  }
  if (total > 98 && !device.GetBool("adjust_by_100")) {
    track(AdjustWrapper::kPaymentsAbove98);
    device.SetBool("adjust_by_100", true);
  }
  device.Flush();
}

bool IsInLobbyOrBattle() {
  const SceneType scene = GetRunningSceneType();
  return scene == SceneType::kLobby || scene == SceneType::kBattle;
}

}  // namespace

std::span<const ServerRequest> GetPurchaseRequests() {
  using C = ServerCommunicator;
  // Static, because the communicator's catalogue keeps pointers to these elements.
  static const ServerRequest requests[] = {
      {.type = "buy_spirit_stone_step1",
       .path = "/api/buy_spirit_stone.php",
       .answer = &C::ResponseBuySpiritStoneStep1},
      {.type = "buy_spirit_stone_step2", .path = "/api/buy_spirit_stone.php", .answer = &C::ResponseBuyStep2},
      {.type = "buy_package_step1", .path = "/api/buy_package.php", .answer = &C::ResponseBuyPackageStep1},
      {.type = "buy_package_step2", .path = "/api/buy_package.php", .answer = &C::ResponseBuyStep2},
  };
  return requests;
}

// -- Step 1: may it begin?

bool ServerCommunicator::MayBeginPurchase() const {
  // While something is under way the press is dropped without a box.
  if (IsBusy()) return false;
  // Both tests are needed: the flag is false after a refused step 2, and the store's record alone
  // tells of a payment whose receipt is still unanswered.
  if (LobbyContext::IsCompletePaymentProcess() && !IsPurchaseWaiting()) return true;
  ShowOneButtonMessageBox("error_from_server_title", "not_pay_because_past_payment_desc");
  DeliverPaidPurchases();
  return false;
}

// The reply names the item again and step 1's answer reads it from there, so the choice is not
// kept here.
void ServerCommunicator::RequestBuySpiritStoneStep1(int shopItemIdx) {
  if (!MayBeginPurchase()) return;
  Request("buy_spirit_stone_step1", {{"spirit_stone_shop_item_idx", Int2Str(shopItemIdx)},
                                     {"verify_only", "1"},
                                     {"service_platform", ServicePlatform()},
                                     {"receipt", ""}});
}

// The package_shop_no goes along in this step only; step 2 names the package by its index and
// receipt.
void ServerCommunicator::RequestBuyPackageStep1(int shopItemIdx, int packageShopNo) {
  if (!MayBeginPurchase()) return;
  Request("buy_package_step1", {{"package_shop_item_idx", Int2Str(shopItemIdx)},
                                {"verify_only", "1"},
                                {"service_platform", ServicePlatform()},
                                {"receipt", ""},
                                {"package_shop_no", Int2Str(packageShopNo)}});
}

void ServerCommunicator::ResponseBuySpiritStoneStep1(const ServerReply& reply) {
  if (!reply.ok) {
    ShowResponseErrorMessageBox(reply.document, kCloseOnly);
    return;
  }
  ApplyRows(reply);
  // Needs the rows applied first. HandleResponse clears the marks after each answer, so those of
  // earlier replies are gone by now.
  if (LobbyContext::GetMyUserData()->IsDirty()) return;  // the server has settled it already
  int no = Util::GetJsonInt(reply.document, "spirit_stone_shop_item_idx");
  StartStorePayment("spirit_stone_shop_item", no,
                    ClientDb::GetDBAttribute("spirit_stone_shop_item", no, "on_event").ToBool(),
                    Util::GetJsonString(reply.document, "payload"));
}

void ServerCommunicator::ResponseBuyPackageStep1(const ServerReply& reply) {
  if (!reply.ok) {
    ShowResponseErrorMessageBox(reply.document, kCloseOnly);
    return;
  }
  ApplyRows(reply);
  const auto& tables = LobbyContext::GetMyUserData()->GetTableMap();
  // The package table may change in step 1 without anything being given, so its mark alone still
  // leads to the payment. A mark on another table means the purchase is settled, and the store is
  // not asked.
  bool settled = std::any_of(tables.begin(), tables.end(), [](const auto& entry) {
    return entry.first != "tbl_package_shop_item" && entry.second.IsDirty();
  });
  if (settled) {
    PostUiCommand(kPackageShopChanged);
    return;
  }
  StartStorePayment("package_shop_item", Util::GetJsonInt(reply.document, "package_shop_item_idx"), false,
                    Util::GetJsonString(reply.document, "payload"));
}

// -- Step 2: the goods for the receipt

// After every login, since the session may have ended while the goods were asked for. The stores start with
// it.
void ServerCommunicator::DeliverPaidPurchases() const {
  if (IsAskingForPaidGoods()) return;  // whose answer closes the purchase and asks for the next one
  int platform = PlatformHelper::GetServicePlatform();
  if (platform == PlatformHelper::kGooglePlay) IABFacade::Init();
  if (platform == PlatformHelper::kNStore) NIAPFacade::InitializeInNStore();
}

// Step 2 is queued without a mark, hence the empty ones. A lost step 2 that waits behind its
// resend box counts too.
bool ServerCommunicator::IsAskingForPaidGoods() const {
  return IsUnderWay("buy_spirit_stone_step2", "") || IsUnderWay("buy_package_step2", "");
}

// Does not ask MayBeginPurchase: the money is paid, and the receipt must go out even while the
// flag is false.
void ServerCommunicator::RequestBuySpiritStoneStep2_android(int shopItemIdx, const std::string& receipt) {
  Request("buy_spirit_stone_step2", {{"spirit_stone_shop_item_idx", Int2Str(shopItemIdx)},
                                     {"verify_only", "0"},
                                     {"service_platform", ServicePlatform()},
                                     {"receipt", receipt}});
}

void ServerCommunicator::RequestBuyPackageStep2_android(int shopItemIdx, const std::string& receipt) {
  Request("buy_package_step2", {{"package_shop_item_idx", Int2Str(shopItemIdx)},
                                {"verify_only", "0"},
                                {"service_platform", ServicePlatform()},
                                {"receipt", receipt}});
}

// The parameters are the same for each store; service_platform tells them apart.
void ServerCommunicator::RequestBuySpiritStoneStep2_iOS(int shopItemIdx, const std::string& receipt) {
  RequestBuySpiritStoneStep2_android(shopItemIdx, receipt);
}

void ServerCommunicator::RequestBuyPackageStep2_iOS(int shopItemIdx, const std::string& receipt) {
  RequestBuyPackageStep2_android(shopItemIdx, receipt);
}

void ServerCommunicator::ResponseBuyStep2(const ServerReply& reply) {
  if (reply.ok) {
    ApplyRows(reply);
    // Comes after the rows, so that the store's record is kept until the goods are in the player's
    // data.
    FinishStorePayment();
    CountRevenue(reply.document);
    if (reply.http.request->tag == "buy_package_step2") PostUiCommand(kPackageShopChanged);
    ShowPurchaseSuccessBox();
  } else if (reply.IsLost()) {
    // The payment stays open, and the same receipt goes out again when the player agrees.
    DoReRequest();
  } else if (reply.GetStatus() == kStatusAlreadyProcessed) {
    FinishStorePayment();
  } else {
    // It stays open, and is sent again when the store starts anew.
    LobbyContext::SetCompletePaymentProcess(false);
    // A time-out comes here too, since IsLost leaves it out.
    if (IsInLobbyOrBattle()) {
      ShowUnknownErrorMessageBox(reply.document, kCloseOnly);
    } else {
      // Empty when the server sent no text, as after a time-out; the caption with the status
      // number then takes its place.
      std::string message = LobbyContext::GetLastErrorMsgFromServer();
      if (message.empty()) {
        message = Util::FormatText(ClientDb::GetCaption("unknown_error_content"),
                                   {Util::Str2Int(reply.GetStatus())});
      }
      LobbyContext::SetPaymentErrorMSG(message);  // for the home page
    }
  }
}
