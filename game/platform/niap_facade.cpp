#include "game/platform/niap_facade.h"

#include <jni.h>
#include <rapidjson/document.h>

#include "engine/base/notification_center.h"
#include "engine/java/java.h"
#include "engine/storage/user_defaults.h"
#include "game/app/util_crypto.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/platform/store_callbacks.h"
#include "game/ui/ui_command_type.h"

using engine::Java;

namespace {

constexpr const char* kStore = "com/morvane/vantornstore/GameNStore";
constexpr const char* kProductField = "nstore_product_id";
constexpr const char* kReceiptMember = "receipt_for_server";

// While the store's own screen is up, tells the store when the game's surface is back.
class NIAPFacadeHandler : public engine::Object {
 public:
  void Listen() {
    Forget();
    engine::NotificationCenter::Get().AddObserver(this, engine::kEventComeToSurfaceChanged, [] {
      Java::CallVoid(kStore, "ResumeCompleteForNIAPResult", "()V");
    });
  }
  void Forget() { engine::NotificationCenter::Get().RemoveAllObservers(this); }
};

NIAPFacadeHandler& GetHandler() {
  static Ref<NIAPFacadeHandler> handler = MakeRef<NIAPFacadeHandler>();
  return *handler;
}

void ShowFailure(const std::string& message, const std::string& code) {
  ShowPaymentMessageBox(Util::FormatText(ClientDb::GetCaption("nstore_fail_payment_desc"), {message, code}));
}

void ShowUnknownFailure() {
  ShowFailure(ClientDb::GetCaption("unknown_error_msg"), ClientDb::GetCaption("nsotre_unknown_error_code"));
}

// What the game server wants to see of the store's answer; "" when that can't be read.
std::string MakeReceiptForServer(const std::string& receiptJson, const std::string& signatureJson) {
  rapidjson::Document store, signature;
  if (!Util::ParseJson(receiptJson, store)) return "";
  if (!Util::ParseJson(signatureJson, signature)) return "";
  const rapidjson::Value* paid = Util::GetJsonObject(store, "receipt");
  if (!paid) return "";

  rapidjson::Document result(rapidjson::kObjectType);
  auto& allocator = result.GetAllocator();
  rapidjson::Value receipt(rapidjson::kObjectType);
  auto addText = [&](rapidjson::Value& object, const char* name, const rapidjson::Value& source) {
    object.AddMember(rapidjson::StringRef(name),
                     rapidjson::Value(Util::GetJsonString(source, name).c_str(), allocator), allocator);
  };
  addText(receipt, "environment", *paid);
  addText(receipt, "paymentSeq", *paid);
  auto time = paid->FindMember("paymentTime");
  int64_t paymentTime = time != paid->MemberEnd() && time->value.IsInt64() ? time->value.GetInt64() : 0;
  receipt.AddMember("paymentTime", paymentTime, allocator);
  addText(receipt, "productCode", *paid);
  addText(receipt, "extra", *paid);
  result.AddMember("receipt", receipt, allocator);
  addText(result, "signature", signature);
  return Util::ToPrettyJson(result);
}

bool SendReceipt(const std::string& receipt) {
  rapidjson::Document document;
  if (receipt.empty() || !Util::ParseJson(receipt, document)) return false;
  const rapidjson::Value* paid = Util::GetJsonMember(document, "receipt");
  std::string product = paid ? Util::GetJsonString(*paid, "productCode") : "";
  if (product.empty()) return false;
  SendReceiptToGameServer(kProductField, product, receipt);
  return true;
}

void OnCompleted(const std::string& receiptJson, const std::string& signatureJson) {
  std::string receipt = MakeReceiptForServer(receiptJson, signatureJson);
  if (SendReceipt(receipt)) {
    NIAPFacade::StorePaymentInfo(receipt);
  } else {
    ShowUnknownFailure();
  }
}

void OnError(const std::string& errorJson) {
  rapidjson::Document error;
  if (!Util::ParseJson(errorJson, error)) {
    ShowUnknownFailure();
    return;
  }
  ShowFailure(Util::GetJsonString(error, "message", ClientDb::GetCaption("unknown_error_msg")),
              Util::GetJsonString(error, "code", ClientDb::GetCaption("nsotre_unknown_error_code")));
}

// Every answer ends the store's screen.
void Answer(std::function<void()> then) {
  RunStoreCallback([then = std::move(then)] {
    GetHandler().Forget();
    PostUiCommand(UiCommandType::kHideLoadingDeco);
    then();
  });
}

}  // namespace

void NIAPFacade::InitializeInNStore() {
  static bool started = false;
  if (!std::exchange(started, true)) Java::CallVoid(kStore, "initializeInNStore", "()V");
  TryProcessNotRecieveItemAfterPayment();
}

void NIAPFacade::RequestPaymentInNStore(const std::string& productId, int price, const std::string& payload) {
  GetHandler().Listen();
  Java::CallVoid(kStore, "requestPaymentInNStore", "(Ljava/lang/String;ILjava/lang/String;)V",
                 {productId, price, payload});
  PostUiCommand(UiCommandType::kShowLoadingDeco);
}

void NIAPFacade::RequestReceiptInNStore(const std::string& text) {
  GetHandler().Listen();
  Java::CallVoid(kStore, "requestReceiptInNStore", "(Ljava/lang/String;)V", {text});
  PostUiCommand(UiCommandType::kShowLoadingDeco);
}

bool NIAPFacade::TryProcessNotRecieveItemAfterPayment() {
  std::string receipt;
  if (!GetPaymentDataRef(receipt) || receipt.empty()) return false;
  SendReceipt(receipt);
  return true;
}

bool NIAPFacade::HasPaymentInfo() {
  std::string receipt;
  return GetPaymentDataRef(receipt) && !receipt.empty();
}

std::string NIAPFacade::GetPaymentStoreKey() {
  return LobbyContext::GetMyUserId() + "_payment_data_in_nstore";
}

void NIAPFacade::StorePaymentInfo(const std::string& receipt) {
  rapidjson::Document document(rapidjson::kObjectType);
  document.AddMember(rapidjson::StringRef(kReceiptMember),
                     rapidjson::Value(receipt.c_str(), document.GetAllocator()), document.GetAllocator());
  engine::UserDefaults& device = engine::UserDefaults::Get();
  device.SetString(GetPaymentStoreKey(), base64_encode(Util::XOROperation(Util::ToPrettyJson(document))));
  device.Flush();
}

bool NIAPFacade::GetPaymentDataRef(std::string& receipt) {
  std::string stored = engine::UserDefaults::Get().GetString(GetPaymentStoreKey());
  if (stored.empty()) return false;
  rapidjson::Document document;
  if (!Util::ParseJson(Util::XOROperation(base64_decode(stored)), document)) return false;
  if (!document.IsObject() || !document.HasMember(kReceiptMember)) return false;
  receipt = Util::GetJsonString(document, kReceiptMember);
  return true;
}

extern "C" {

JNIEXPORT void JNICALL Java_com_morvane_vantornstore_GameNStore_nstorePaymentCompletedCallback(
    JNIEnv* environment, jclass, jstring receipt, jstring signature) {
  Answer([receipt = Java::ToText(environment, receipt), signature = Java::ToText(environment, signature)] {
    OnCompleted(receipt, signature);
  });
}

JNIEXPORT void JNICALL Java_com_morvane_vantornstore_GameNStore_nstorePaymentCancledCallback(JNIEnv*,
                                                                                             jclass) {
  Answer([] { ShowPaymentMessageBox(ClientDb::GetCaption("payment_cancelled")); });
}

JNIEXPORT void JNICALL Java_com_morvane_vantornstore_GameNStore_nstoreBillingErrorCallback(
    JNIEnv* environment, jclass, jstring, jstring error) {
  Answer([error = Java::ToText(environment, error)] { OnError(error); });
}

JNIEXPORT void JNICALL Java_com_morvane_vantornstore_GameNStore_nstoreReceivedReceiptCallback(JNIEnv*, jclass,
                                                                                              jstring,
                                                                                              jstring) {
  Answer([] {});
}

JNIEXPORT void JNICALL Java_com_morvane_vantornstore_GameNStore_nstoreFinishBillingWithoutCallback(JNIEnv*,
                                                                                                   jclass) {
  Answer([] {});
}

JNIEXPORT void JNICALL Java_com_morvane_vantornstore_GameNStore_nstoreReceivedPaymentSeqCallback(JNIEnv*,
                                                                                                 jclass,
                                                                                                 jstring) {}

}  // extern "C"
