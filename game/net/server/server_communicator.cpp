/*
 * Sends requests to the game server one at a time and leads each answer to what its catalogue row
 * asks for. Request adds the basic parameters and queues the encoded body; SendRequestFromQueue
 * moves the front one to inFlight, and Transmit hands it to the connector. HandleResponse frees
 * that place, decodes the reply, lets Answer apply it and tell the screens, and sends the next. A
 * lost request may be kept in toResend until the player agrees to repeat it.
 */
#include "game/net/server/server_communicator.h"

#include <algorithm>
#include <utility>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_const.h"
#include "game/app/config.h"
#include "game/app/util_crypto.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/communicator_state.h"
#include "game/platform/morvane_context.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/loading_deco_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr int kTransferTimedOut = 28;
constexpr int kHttpForbidden = 403;

ServerCommunicator* instance = nullptr;

bool IsOneOf(const std::string& text, std::initializer_list<const char*> texts) {
  return std::any_of(texts.begin(), texts.end(), [&](const char* each) { return text == each; });
}

// Handshakes differ from the rest: their replies are read with a key of their own, need no status
// and never lead to the offer of a new login.
bool IsHandshake(const std::string& type) {
  return IsOneOf(type, {"handshake_zafton_user", "handshake_test_user", "handshake_guest_user"});
}

const char* GetStatusOfTransfer(const engine::HttpReply& http, const std::string& type) {
  // A late answer leads to a new login. That would take the flight that these two have paid for, so theirs
  // counts as lost and can be asked for again.
  const bool isForFlight = IsOneOf(type, {"start_play", "continue_battle"});
  // A timed-out buy_gold ends here and leads to a new login; a timed-out start_play goes on to the
  // lines below.
  if (http.resultCode == kTransferTimedOut && !isForFlight) return kStatusTimeOut;
  // Without the session's keys the server has no other way to tell that it does not know them.
  if (http.status == kHttpForbidden && !IsHandshake(type)) return kStatusSessionInvalid;
  return kStatusNetworkError;
}

// Clears what a failed parse may have left. StringRef keeps only the pointer, so the status must
// outlive the document, as the constants passed here do.
void SetStatus(rapidjson::Document& document, const char* status) {
  document.SetObject();
  document.AddMember("status", rapidjson::StringRef(status), document.GetAllocator());
}

// An answer that can't be read is treated like one that never came. A time-out is not among them.
bool IsLost(const rapidjson::Document& document) {
  return Util::IsFailedByNetworkError(document) || Util::GetJsonString(document, "status") == kStatusBadJson;
}

// The box must be reachable over the tutorial's cover, and the cover must know of it.
void RaiseMessageBox() {
  if (UiManager* screens = UiManager::Get()) screens->SetTopMostMessageBoxUi(true);
  PostUiCommand(UiCommandType::kDisableTutorialTouch);
}

// Runs for the resend and the relogin button alike, even if the box was not raised: OfferRelogin
// raises it only over the tutorial.
void LowerMessageBox() {
  UiManager* screens = UiManager::Get();
  if (!screens) return;
  screens->SetTopMostMessageBoxUi(false);
  PostUiCommand(UiCommandType::kEnableTutorialTouch);
}

}  // namespace

std::string ServerReply::GetStatus() const {
  return Util::GetJsonString(document, "status");
}

bool ServerReply::IsLost() const {
  return ::IsLost(document);
}

// The statuses for lost and late answers are set on this side. One made from a 403 counts as the
// server's, for it did answer.
bool ServerReply::IsFromServer() const {
  return !IsLost() && GetStatus() != kStatusTimeOut;
}

bool Util::IsFailedByNetworkError(const rapidjson::Value& document) {
  return GetJsonString(document, "status") == kStatusNetworkError;
}

void ShowResponseErrorMessageBox(const rapidjson::Document& document, UiCommandType reply) {
  if (IsLost(document)) {
    ShowNetworkErrorMessageBox(reply);
  } else {
    ShowUnknownErrorMessageBox(document, reply);
  }
}

// -- Life

ServerCommunicator::ServerCommunicator()
    : state_(std::make_unique<State>([this] {
        // Sends a handshake that Transmit had to leave for want of a key. The empty body marks it,
        // so a request that has gone out is not sent twice.
        if (state_->waiting && state_->inFlight.body.empty()) Transmit();
      })) {
  for (auto requests :
       {GetSessionRequests(), GetBattleRequests(), GetCardRequests(), GetShopRequests(),
        GetPurchaseRequests(), GetMagicStoneRequests(), GetSocialRequests(), GetModeRequests()}) {
    // Keeps pointers, so the tables must live as long as the communicator. Of two rows with one
    // type the later would win.
    for (const ServerRequest& request : requests) state_->catalogue[request.type] = &request;
  }
  ServerConnector::Get()->AddHandler(this);
}

ServerCommunicator::~ServerCommunicator() {
  ServerConnector::Get()->RemoveHandler(this);
}

ServerCommunicator* ServerCommunicator::Get() {
  if (!instance) instance = new ServerCommunicator;
  return instance;
}

ServerCommunicator* ServerCommunicator::GetIfExists() {
  return instance;
}

void ServerCommunicator::Release() {
  delete instance;
  instance = nullptr;
}

bool ServerCommunicator::IsWaitingResponse() const {
  return state_->waiting;
}
bool ServerCommunicator::IsSuccessPostLogin() const {
  return state_->postLoginDone;
}

void ServerCommunicator::SetTestIdPasswd(const std::string& id, const std::string& password) {
  state_->testId = id;
  state_->testPassword = password;
}

void ServerCommunicator::DropSession() {
  state_->queue.clear();
  state_->toResend.clear();
  // What is in flight can't be called back, so its reply is to be swallowed, and new requests
  // queue behind it until then. With nothing in flight this must be false, or the new session's
  // first reply would be lost.
  state_->ignoreReply = state_->waiting;
}

// -- Sending

void ServerCommunicator::FillRequestBasicParam(Params& params) const {
  // Filled in when the request is queued, not when it is sent: one that is sent again keeps its
  // old session_id and request_idx.
  params["session_id"] = LobbyContext::GetSessionId();
  params["user_id"] = LobbyContext::GetMyUserId();
  params["install_id"] = CommonConst::Get().installId;
  params["request_idx"] = Util::Int2Str(state_->requestIndex);
}

void ServerCommunicator::SetArrayData(Params& params, const std::vector<int>& numbers,
                                      const std::string& key) {
  // An empty list leaves the key out instead of sending an empty array.
  if (!numbers.empty()) params[key] = Util::ConvertIntegerValueListToJsonArray(numbers);
}

void ServerCommunicator::SetArrayData(Params& params, const std::vector<std::string>& texts,
                                      const std::string& key) {
  if (!texts.empty()) params[key] = ToJsonTextArray(texts);
}

void ServerCommunicator::Request(const char* type, Params params, const std::string& mark) {
  FillRequestBasicParam(params);
  RequestWithoutBasics(type, params, mark);
}

void ServerCommunicator::RequestWithoutBasics(const char* type, const Params& params,
                                              const std::string& mark) {
  // Throws for a type that is in none of the tables.
  const ServerRequest& request = *state_->catalogue.at(type);
  auto language =
      static_cast<LanguageOption>(engine::Director::Get().GetResourceConfigData().GetLanguageOption());
  state_->queue.push_back({type, Config::Get().MakeGameServerUrl(request.path),
                           state_->session.EncodeRequest(params, language), mark});
  // The first request after a login carries request_idx 1 and the next one 2. The two types left
  // out below use up no index, so they make no gap in the count.
  if (IsOneOf(type, {"login"})) {
    state_->requestIndex = 1;
  } else if (!IsOneOf(type, {"get_user_id_for_test", "server_time"})) {
    ++state_->requestIndex;
  }
  SendRequestFromQueue();
}

void ServerCommunicator::SendRequestFromQueue() {
  // May be called at any time: after queuing, after a reply and after a resend. It does nothing
  // while a request is in flight.
  if (state_->queue.empty() || state_->waiting) return;
  state_->waiting = true;
  state_->inFlight = std::move(state_->queue.front());
  state_->queue.pop_front();
  Transmit();
  PostUiCommand(UiCommandType::kShowLoadingDeco);
}

void ServerCommunicator::Transmit() {
  QueuedRequest& request = state_->inFlight;
  if (request.body.empty()) {  // a handshake, which goes out as soon as its key is made
    std::optional<HandshakeKey> key = state_->handshakeKeys.Take();
    // Still waiting, so the queue stands still until the key is there and the constructor's
    // callback comes back here.
    if (!key) return;
    // The key's text can hold plus signs and line breaks, which would not survive in a form body
    // unescaped.
    request.body = "b=" + EscapeForUrl(key->GetPublicPem());
    // Kept until the reply, which only this key can decrypt.
    state_->handshakeKey = std::move(key);
  }
  ServerConnector::Get()->Request(request.type, request.url, request.body);
}

bool ServerCommunicator::IsUnderWay(const std::string& type, const std::string& mark) const {
  auto same = [&](const QueuedRequest& request) { return request.type == type && request.mark == mark; };
  // The waiting test is needed because inFlight still holds the last request after its reply has
  // come.
  return (state_->waiting && same(state_->inFlight)) ||
         std::any_of(state_->queue.begin(), state_->queue.end(), same) ||
         std::any_of(state_->toResend.begin(), state_->toResend.end(), same);
}

bool ServerCommunicator::IsBusy() const {
  return LoadingDecoUi::GetShowCount() >= 1 || IsWaitingResponse();
}

// -- Answering

void ServerCommunicator::HandleResponse(const engine::HttpReply& http) {
  auto found = state_->catalogue.find(http.request->tag);
  if (found == state_->catalogue.end()) return;  // another handler's
  const ServerRequest& request = *found->second;

  // Freed before the answer runs, so a handler that makes a new request sends it at once, and
  // inFlight then holds another request.
  state_->waiting = false;
  // Reset as it is read, so only one reply is swallowed; the loading sign shown for it must still
  // be taken down.
  if (std::exchange(state_->ignoreReply, false)) {  // of a session that is over
    PostUiCommand(UiCommandType::kHideLoadingDeco);
    SendRequestFromQueue();
    return;
  }

  LobbyContext::SetErrorMsgFromServer("");
  rapidjson::Document document;
  bool ok = false;
  const bool handshake = IsHandshake(request.type);
  if (!http.succeeded) {
    SetStatus(document, GetStatusOfTransfer(http, request.type));
  } else {
    // Without a key, or when decoding fails, there is no text and the reply ends as
    // kStatusBadJson.
    std::optional<std::string> text =
        handshake
            ? state_->handshakeKey ? state_->handshakeKey->Decrypt(base64_decode(http.body)) : std::nullopt
            : state_->session.DecodeReply(http.body);
    // A reply within a session must be an object with a status in text form; a handshake's need
    // only be an object.
    bool readable = text && Util::ParseJson(*text, document) && document.IsObject() &&
                    (handshake || (document.HasMember("status") && document["status"].IsString()));
    if (!readable) {
      SetStatus(document, kStatusBadJson);
    } else {
      ok = handshake || Util::GetJsonString(document, "status") == kStatusOk;
      if (!ok) LobbyContext::SetErrorMsgFromServer(base64_decode(Util::GetJsonString(document, "message")));
    }
  }

  ServerReply reply{ok, document, http};
  engine::Log("The server answered %s: %s", request.type, ok ? "ok" : reply.GetStatus().c_str());
  Answer(request, reply);
  // Only now, since handlers such as the purchases' step 1 read the marks to see what the reply
  // changed.
  if (UserData* me = LobbyContext::GetMyUserData()) me->ClearDirty();
  PostUiCommand(UiCommandType::kHideLoadingDeco);
  // Comes after the answer, so the handler has dealt with the failure first. The offer empties the
  // queue, which leaves the call below nothing to send.
  if (!handshake && NeedRelogin(request.type, reply.GetStatus())) OfferRelogin();
  SendRequestFromQueue();
}

void ServerCommunicator::Answer(const ServerRequest& request, const ServerReply& reply) {
  // A handler of its own replaces all that follows, so it must apply the rows and post the
  // commands itself, as ResponseBuyStep2 does.
  if (request.answer) {
    (this->*request.answer)(reply);
    return;
  }
  if (request.logName) engine::Log("%s %s", request.logName, reply.ok ? "success" : "fail");
  // Rows come before the callback and the commands, so that whoever hears of the outcome finds the
  // new data. With kApplyAlways even a failed reply is applied.
  if (request.rows == ServerRequest::kApplyAlways ||
      (reply.ok && request.rows == ServerRequest::kApplyWhenOk)) {
    ApplyRows(reply);
  }
  if (reply.ok) {
    if (request.applied) request.applied(reply);
    TellOutcome(request, true);
    return;
  }
  if (request.resend && reply.IsLost()) {
    DoReRequest();  // no failure yet: it may still succeed
    return;
  }
  // The flag sets only the order of box and commands; the failure is told once either way.
  if (request.failureBeforeBox) TellOutcome(request, false);
  if (!request.silent) ShowResponseErrorMessageBox(reply.document, request.errorReply);
  if (!request.failureBeforeBox) TellOutcome(request, false);
}

void ServerCommunicator::TellOutcome(const ServerRequest& request, bool ok) {
  for (UiCommandType command : ok ? request.onOk : request.onFailure) PostUiCommand(command);
  // Sent for success and failure alike, with the outcome as its value, after the commands of the
  // list.
  if (request.announce != UiCommandType::kNoCommand) PostUiCommand(request.announce, ok);
}

void ServerCommunicator::Refuse(const char* type) {
  TellOutcome(*state_->catalogue.at(type), false);
}

void ServerCommunicator::ApplyRows(const ServerReply& reply) {
  LobbyContext::SyncUserDatasFromServer(reply.document);
}

void ServerCommunicator::ResendOrShowError(const ServerReply& reply, UiCommandType errorReply) {
  if (reply.IsLost()) {
    DoReRequest();
  } else {
    ShowResponseErrorMessageBox(reply.document, errorReply);
  }
}

void ServerCommunicator::DoReRequest() {
  // Copies the failed request from inFlight, so a handler must call this before it requests
  // anything else.
  state_->toResend.push_back(state_->inFlight);
  RaiseMessageBox();
  ShowForcedMessageBox(ClientDb::GetCaption("re_request_title"), ClientDb::GetCaption("re_request"),
                       UiCommandType::kResendFailedRequest);
}

bool ServerCommunicator::NeedRelogin(const std::string& type, const std::string& status) {
  if (status == kStatusTimeOut) return !IsOneOf(type, {"get_user_id_for_test", "server_time", "login"});
  // Each of these three asks for a new login only after the requests named beside it: 134217783
  // gives true after buy_gold and false after anything else.
  if (status == "134217783") return type == "buy_gold";
  if (status == "134217785") return IsOneOf(type, {"buy_spirit_stone_step1", "buy_spirit_stone_step2"});
  if (status == "134217849") return IsOneOf(type, {"buy_package_step1", "buy_package_step2"});
  // The session is not valid any more.
  return IsOneOf(status, {"134217814", "134217815", kStatusSessionInvalid, "33554437", "33554438"});
}

void ServerCommunicator::OfferRelogin() {
  // What is queued was encoded for the session that is now given up.
  state_->queue.clear();
  std::string text = LobbyContext::GetLastErrorMsgFromServer();
  if (text.empty()) text = ClientDb::GetCaption("relogin_process");
  ShowForcedMessageBox(ClientDb::GetCaption("server_response_error_title"), text, UiCommandType::kRelogin);
  if (UiManager::Get() && UiManager::Get()->GetUi(UiId::kLobbyTutorialUi)) RaiseMessageBox();
}

void ServerCommunicator::HearBoxes() {
  using C = ServerCommunicator;
  Hear(UiCommandType::kResendFailedRequest, this, &C::OnResend);
  Hear(UiCommandType::kRelogin, this, &C::OnRelogin);
  Hear(UiCommandType::kRetryLogin, this, &C::RequestLogin);
  Hear(UiCommandType::kRequestNextInfoAfterLogin, this, &C::RequestNextInfoAfterLogin);
}

void ServerCommunicator::OnResend() {
  LowerMessageBox();
  // Goes to the front in its old order: with A and B kept and C queued, the queue becomes A, B, C.
  // One press sends all that were kept.
  state_->queue.insert(state_->queue.begin(), state_->toResend.begin(), state_->toResend.end());
  state_->toResend.clear();
  SendRequestFromQueue();
}

void ServerCommunicator::OnRelogin() {
  LowerMessageBox();
  MorvaneContext::Get()->DoRelogin();
}
