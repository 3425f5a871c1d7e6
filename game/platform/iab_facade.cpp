/*
 * Starts Google Play billing, asks for purchases and handles what the store calls back. A request
 * made too early waits until billing has started. A paid purchase goes to the game server as a
 * receipt; once Consume has cleared it, the callback looks for the next one, so a backlog is
 * worked off one by one. The loading sign goes up with a call that awaits a callback and comes
 * down when the callback arrives.
 */
#include "game/platform/iab_facade.h"

#include <jni.h>

#include "engine/java/java.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/platform/store_callbacks.h"
#include "game/ui/ui_command_type.h"

using engine::Java;

namespace {

constexpr const char* kBilling = "com/morvane/VANTORGL/GameGooglePlay";
constexpr const char* kProductField = "aos_product_id";
constexpr int kCancelled = -1005;

// The purchase that waits for billing to start. Once the store has it, nothing may ask for it again.
std::string pendingProductId, pendingPayload;

// True means that Java was asked for an unconsumed purchase, which arrives later through
// aimUnconsumedCallback. OnInitialised uses this to put off a new purchase.
bool ProcessUnconsumed() {
  if (!IABFacade::HasUnconsumed()) return false;
  Java::CallVoid(kBilling, "aimUnconsumedPurchase", "()V");
  PostUiCommand(UiCommandType::kShowLoadingDeco);
  return true;
}

void OnInitialised(int result) {
  PostUiCommand(UiCommandType::kHideLoadingDeco);
  // The order of the tests counts: goods already paid for come before the waiting purchase, which
  // stays in its two strings meanwhile. A failed start leaves it there too.
  if (result != 1 || ProcessUnconsumed() || pendingProductId.empty() || pendingPayload.empty()) return;
  std::string productId, payload;
  // The swap empties the shared strings before Request runs, so another start callback finds
  // nothing to buy.
  productId.swap(pendingProductId);
  payload.swap(pendingPayload);
  IABFacade::Request(productId, payload);
}

void OnPurchased(const std::string& json) {
  PostUiCommand(UiCommandType::kHideLoadingDeco);
  rapidjson::Document document;
  if (!Util::ParseJson(json, document)) return;
  // A reply without a status counts as -1, a failure, and not as 0, which means paid.
  int status = Util::GetJsonInt(document, "status", -1);
  if (status != 0) {
    ShowPaymentMessageBox(status == kCancelled
                              ? ClientDb::GetCaption("payment_cancelled")
                              : Util::FormatText(ClientDb::GetCaption("payment_error_content"), {status}));
    return;
  }
  std::string purchase = Util::GetJsonString(document, "message");
  rapidjson::Document product;
  // The message is JSON within a string, hence a second parse. It serves to find the product id,
  // while the server gets the text unchanged.
  if (!Util::ParseJson(purchase, product)) return;
  SendReceiptToGameServer(kProductField, Util::GetJsonString(product, "productId"), purchase);
}

void OnUnconsumed(const std::string& json) {
  PostUiCommand(UiCommandType::kHideLoadingDeco);
  rapidjson::Document document;
  if (!Util::ParseJson(json, document)) return;
  // This text is the purchase itself, with no status or message around it.
  SendReceiptToGameServer(kProductField, Util::GetJsonString(document, "productId"), json);
}

void OnConsumed(const std::string& json) {
  PostUiCommand(UiCommandType::kHideLoadingDeco);
  rapidjson::Document document;
  if (!Util::ParseJson(json, document)) return;
  // The next purchase is sought after a successful consumption alone, or the same one could come
  // up again and again.
  if (Util::GetJsonInt(document, "status", -1) == 0) ProcessUnconsumed();
}

}  // namespace

bool IABFacade::HasUnconsumed() {
  return Java::CallInt(kBilling, "getUnconsumedPurchasesCount", "()I") > 0;
}

void IABFacade::Init() {
  if (Java::CallBool(kBilling, "getInitCompleted", "()Z")) {
    // Billing runs already, so no start callback will come to look for the backlog.
    ProcessUnconsumed();
    return;
  }
  Java::CallVoid(kBilling, "initBilling", "()V");
  PostUiCommand(UiCommandType::kShowLoadingDeco);
}

void IABFacade::Request(const std::string& productId, const std::string& payload) {
  if (!Java::CallBool(kBilling, "getInitCompleted", "()Z")) {
    // A later request replaces one that still waits.
    pendingProductId = productId;
    pendingPayload = payload;
    Init();
    return;
  }
  Java::CallVoid(kBilling, "requestInAppBilling", "(Ljava/lang/String;Ljava/lang/String;)V",
                 {productId, payload});
  PostUiCommand(UiCommandType::kShowLoadingDeco);
}

void IABFacade::Consume() {
  Java::CallVoid(kBilling, "consumePurchase", "()V");
  PostUiCommand(UiCommandType::kShowLoadingDeco);
}

extern "C" {

JNIEXPORT void JNICALL Java_com_morvane_billing_AndroidBilling_initCallback(JNIEnv*, jclass, jint result,
                                                                            jint) {
  RunStoreCallback([result] { OnInitialised(result); });
}

JNIEXPORT void JNICALL Java_com_morvane_billing_AndroidBilling_requestCallback(JNIEnv* environment, jclass,
                                                                               jstring json) {
  // The text is copied before the hand-over, because a jstring is a local reference that ends with
  // this call.
  RunStoreCallback([text = Java::ToText(environment, json)] { OnPurchased(text); });
}

JNIEXPORT void JNICALL Java_com_morvane_billing_AndroidBilling_aimUnconsumedCallback(JNIEnv* environment,
                                                                                     jclass, jstring json,
                                                                                     jint) {
  RunStoreCallback([text = Java::ToText(environment, json)] { OnUnconsumed(text); });
}

JNIEXPORT void JNICALL Java_com_morvane_billing_AndroidBilling_consumeCallback(JNIEnv* environment, jclass,
                                                                               jstring json, jint) {
  RunStoreCallback([text = Java::ToText(environment, json)] { OnConsumed(text); });
}

}  // extern "C"
