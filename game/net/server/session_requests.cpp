/*
 * Takes the player from the handshake through the user id, configuration, login and friends, each
 * step started by the good answer to the one before. That chain ends by posting kLoginFinished; a
 * second one runs from RequestPostLogin to the insane league. The answers leave their results in
 * LobbyContext, the player's data and `state_`, where later requests read them, so the order of
 * the steps matters. A failed step mostly goes to ResendOrShowError with the command that fits the
 * moment. The server time and the change of date are asked for outside both chains.
 */
#include <set>

#include "game/app/common_const.h"
#include "game/app/common_context.h"
#include "game/app/config.h"
#include "game/app/game_option.h"
#include "game/app/game_scene.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/communicator_state.h"
#include "game/net/server/league_reply.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_notice_info.h"
#include "game/platform/platform_helper.h"
#include "game/platform/store_callbacks.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

// From the handshake to a running lobby session: each answer sends the next request.

namespace {

using Util::GetJsonArray;
using Util::GetJsonInt;
using Util::GetJsonObject;
using Util::GetJsonString;

// Adds to what the set already holds, unlike ReplaceTodayCards. Elements that are no integers are
// passed over. The value must be a JSON array, which callers make sure of by testing the result of
// GetJsonArray first.
void AddNumbers(const rapidjson::Value& array, std::set<int>& numbers) {
  for (const rapidjson::Value& number : array.GetArray()) {
    if (number.IsInt()) numbers.insert(number.GetInt());
  }
}

// The old ids go first, so an empty array leaves no card for today. Numbers are turned into the
// ids of the client's card table; other elements are skipped.
void ReplaceTodayCards(const rapidjson::Value& cards) {
  std::vector<std::string>& ids = LobbyContext::GetTodayCardIdList();
  ids.clear();
  for (const rapidjson::Value& number : cards.GetArray()) {
    if (number.IsInt()) ids.push_back(ClientDb::ToId("card", number.GetInt()));
  }
}

// {"1":"4"}: at place 1 stands item 4.
std::map<int, int> ReadShopPlaces(const rapidjson::Value& reply, const char* name) {
  std::map<int, int> places;
  if (const rapidjson::Value* pairs = GetJsonObject(reply, name)) {
    for (const auto& pair : pairs->GetObject()) {
      // Both sides come as text, so {"1":4} is skipped while {"1":"4"} counts. emplace keeps the
      // first of two equal places: {"1":"4","1":"7"} gives 4 at place 1.
      if (pair.value.IsString()) {
        places.emplace(Util::Str2Int(pair.name.GetString()), Util::Str2Int(pair.value.GetString()));
      }
    }
  }
  return places;
}

// In the lobby a new login helps, where the start-up can only end the game.
UiCommandType GetWayOut() {
  return GetRunningSceneType() == SceneType::kInitial ? UiCommandType::kExitGame : UiCommandType::kRelogin;
}

}  // namespace

// Each entry has its own answer, so the usual handling of rows, commands and error boxes does not
// run, and the answers that need the rows call ApplyRows themselves. The table is static because
// the span points into it after the return.
std::span<const ServerRequest> GetSessionRequests() {
  using C = ServerCommunicator;
  static const ServerRequest requests[] = {
      {.type = "handshake_zafton_user", .path = "/api/handshake.php", .answer = &C::ResponseHandshake},
      {.type = "handshake_test_user", .path = "/api/handshake.php", .answer = &C::ResponseHandshake},
      {.type = "handshake_guest_user", .path = "/api/handshake.php", .answer = &C::ResponseHandshake},
      {.type = "get_user_id_for_test",
       .path = "/api/get_user_id_for_test.php",
       .answer = &C::ResponseGetUserId},
      {.type = "get_user_id_for_guest",
       .path = "/api/get_user_id_for_guest.php",
       .answer = &C::ResponseGetUserId},
      {.type = "get_config", .path = "/api/get_config.php", .answer = &C::ResponseGetConfig},
      {.type = "login", .path = "/api/login.php", .answer = &C::ResponseLogin},
      {.type = "zafton_friend_info",
       .path = "/api/kakao_friend_info.php",
       .answer = &C::ResponseZaftonFriendInfo},
      {.type = "post_login", .path = "/api/post_login.php", .answer = &C::ResponsePostLogin},
      {.type = "refresh_league_insane",
       .path = "/api/refresh_league_insane.php",
       .answer = &C::ResponseRefreshLeagueInsane},
      {.type = "server_time", .path = "/api/server_time.php", .answer = &C::ResponseServerTime},
      {.type = "date_change", .path = "/api/date_change.php", .answer = &C::ResponseDateChange},
  };
  return requests;
}

// -- The session's key

void ServerCommunicator::RequestHandshake(HandshakeFlow flow) {
  HearBoxes();  // now there are screens
  const char* type = flow == HandshakeFlow::kPlatformUser ? "handshake_zafton_user"
                     : flow == HandshakeFlow::kTestUser   ? "handshake_test_user"
                                                          : "handshake_guest_user";
  // Queued with just a type and an address: the key that EncodeRequest needs comes with the answer
  // to this request.
  state_->queue.push_back({type, Config::Get().MakeGameServerUrl("/api/handshake.php")});
  SendRequestFromQueue();
}

void ServerCommunicator::ResponseHandshake(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kExitGame);
    return;
  }
  std::string id = GetJsonString(reply.document, "i");
  // A reply without an id, or with a key or IV that is not proper hex of the right length, counts
  // as no handshake and is asked for again. Set changes nothing in that case, and the chain does
  // not go on without a session.
  if (id.empty() ||
      !state_->session.Set(id, GetJsonString(reply.document, "key"), GetJsonString(reply.document, "iv"))) {
    DoReRequest();
    return;
  }
  // The three kinds of handshake share one path and one answer, so the tag of the request tells
  // which way to go. A platform user skips the user id step and goes straight to the
  // configuration.
  const std::string& type = reply.http.request->tag;
  if (type == "handshake_test_user") {
    RequestGetUserIdForTest();
  } else if (type == "handshake_guest_user") {
    RequestGetUserIdForGuest();
  } else {
    RequestGetConfig();
  }
}

// -- Who plays, when the platform does not tell

void ServerCommunicator::RequestGetUserIdForTest() {
  LobbyContext::SetTestId(state_->testId);
  RequestWithoutBasics("get_user_id_for_test",
                       {{"test_id", state_->testId}, {"password", state_->testPassword}});
}

void ServerCommunicator::RequestGetUserIdForGuest() {
  RequestWithoutBasics("get_user_id_for_guest", {{"guest_id", CommonConst::Get().installId}});
}

void ServerCommunicator::ResponseGetUserId(const ServerReply& reply) {
  if (!reply.ok) {
    // A refused test login only gets a box that closes, and the chain stops there. A guest has
    // typed nothing that could be corrected, so his failure is sent again or ends the game.
    if (reply.http.request->tag == "get_user_id_for_test") {
      ShowResponseErrorMessageBox(reply.document, UiCommandType::kCloseOnly);
    } else {
      ResendOrShowError(reply, UiCommandType::kExitGame);
    }
    return;
  }
  std::string userId = GetJsonString(reply.document, "user_id");
  // Stored before the chain goes on, since RequestLogin reads the id back from LobbyContext. The
  // local data may not exist yet and is then left out.
  LobbyContext::SetMyUserId(userId);
  if (UserLocalData* local = CommonContext::GetUserLocalData()) local->SetUserId(userId);
  LobbyContext::GetGameOption().LoadGameOption();
  MorvaneContext::Get()->SetMyUserId(userId);
  RequestGetConfig();
}

// -- The server's settings

void ServerCommunicator::RequestGetConfig() {
  Request("get_config", {{"dev_version", Util::Int2Str(LobbyContext::GetSharedConfig().dev_version)}});
}

void ServerCommunicator::ResponseGetConfig(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kExitGame);
    return;
  }
  const rapidjson::Value& document = reply.document;
  // Shows the code and offers the way out of the game. The callers return with it, so after a
  // refusal RequestLogin is never reached.
  auto refuse = [](int code) { ShowGetConfigErrorMessageBox(code, UiCommandType::kExitGame); };

  const struct {
    const char* name;
    // A reference to the live set in LobbyContext: the loop below writes straight into it.
    std::set<int>& disabled;
    int errorCode;
  } switchedOff[] = {
      {"card", LobbyContext::GetDisableCardList(), 10005},
      {"magicstone", LobbyContext::GetDisableMagicStoneList(), 10006},
      {"formula", LobbyContext::GetDisableCompositionFormulaList(), 10007},
      {"emblem", LobbyContext::GetDisableCardCombinationList(), 10008},
  };
  // Each list must be there, though it may be empty. The lists are taken in order, so when
  // "formula" is missing the box shows 10007, with the cards and magic stones already added.
  for (const auto& list : switchedOff) {
    const rapidjson::Value* numbers = GetJsonArray(document, list.name);
    if (!numbers) return refuse(list.errorCode);
    AddNumbers(*numbers, list.disabled);
  }

  const rapidjson::Value* today = GetJsonObject(document, "today_card");
  if (!today) return refuse(10009);
  // RequestDateChange later sends this value as "time".
  LobbyContext::SetSyncTimeTodayData(GetJsonInt(*today, "daily_id"));
  LobbyContext::SetTodayCardType(GetJsonString(*today, "type"));
  const rapidjson::Value* cards = GetJsonArray(*today, "card_list");
  if (!cards) return refuse(10010);
  ReplaceTodayCards(*cards);

  const rapidjson::Value* tomorrow = GetJsonObject(document, "tomorrow_card");
  // By now today's cards are already replaced; a missing "tomorrow_card" still stops the start-up,
  // with code 10011.
  if (!tomorrow) return refuse(10011);
  LobbyContext::SetTomorrowCardType(GetJsonString(*tomorrow, "type"));
  RequestLogin();
}

// -- The login

void ServerCommunicator::RequestLogin() {
  // For test and guest players the user id sent here is the one ResponseGetUserId stored, so this
  // has to follow that answer.
  MorvaneContext& platform = *MorvaneContext::Get();
  const MorvaneType::ZaftonMyProfileData& profile = platform.GetZaftonMyProfileData();
  RequestWithoutBasics(
      "login", {{"service_playform", PlatformHelper::GetServicePlatformString(PlatformHelper::kCurrent)},
                {"dev_version", Util::Int2Str(LobbyContext::GetSharedConfig().dev_version)},
                {"access_token", platform.GetZaftonAccessToken()},
                {"user_id", LobbyContext::GetMyUserId()},
                {"install_id", CommonConst::Get().installId},
                {"ignore_device_change", "1"},
                {"profile_url", profile.profile_thumb_img},
                {"nickname", profile.nickname},
                {"email", ""},
                {"morvane_device_type", PlatformHelper::GetMorvaneDeviceTypeString()},
                {"device_model", GetDeviceModel()},
                {"device_os_version", GetDeviceOSVersion()},
                {"mcc", platform.GetMorvanePlatformMCC()}});
}

void ServerCommunicator::ResponseLogin(const ServerReply& reply) {
  // These two statuses are looked at before `ok`, because they need boxes of their own; further
  // down they would end in ResendOrShowError with the exit from the game.
  const std::string status = reply.GetStatus();
  if (status == "33554439") {  // logged in on another device
    ShowForcedMessageBox(ClientDb::GetCaption("duplication_login_confirm_desc_title"),
                         ClientDb::GetCaption("duplication_login_confirm_desc"), UiCommandType::kRetryLogin);
    return;
  }
  if (status == "33554440") {  // the account was given up
    // A guest can only close the box, while a platform user is led to a new login after leaving.
    ForceUiCommand(
        UiCommandType::kShowBigOneButtonMessageBox, ClientDb::GetCaption("notice_leave_game"),
        LobbyContext::IsGuest() ? UiCommandType::kCloseOnly : UiCommandType::kReloginAfterLeavingGame,
        MessageBoxBtnType::kConfirm);
    return;
  }
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kExitGame);
    return;
  }

  const rapidjson::Value& document = reply.document;
  // Stays false until ResponsePostLogin hears a good answer for the new session.
  state_->postLoginDone = false;  // of the session before
  LobbyContext::SetSessionId(GetJsonString(document, "session_id"));
  UserData& me = *LobbyContext::GetMyUserData();
  // Comes before ApplyRows, so that the rows of this reply land on freshly initialised data and
  // are not reset afterwards.
  me.InitMyUser();
  LobbyContext::SetServerTime(GetJsonInt(document, "server_time"));
  LobbyContext::UpdateDayCheckTime();
  LobbyContext::UpdateResourceType();
  // Only when the reply has it; otherwise the stored time stays as it is.
  if (document.HasMember("ranking_cycle")) {
    LobbyContext::SetWeeklyRankingCycleTime(GetJsonInt(document, "ranking_cycle"));
  }
  LobbyContext::SetSummonPointFromFriend(GetJsonInt(document, "summon_point_from_friend_count"),
                                         GetJsonInt(document, "summon_point_from_friend_sum"));
  ApplyRows(reply);
  // Needs the rows applied above, since the completed tutorial phase is read from the player's
  // data. Without a UiManager the step is left out.
  if (UiManager* screens = UiManager::Get()) screens->MakeTutorial(me.GetCompletedTutorialPhase());

  // Each map is set as a whole, so a reply without the object leaves that shop with no places.
  LobbyContext::SetItemShopPlaceIdxPairsMap(ReadShopPlaces(document, "item_shop_place_idx_pairs"));
  LobbyContext::SetGoldShopPlaceIdxPairsMap(ReadShopPlaces(document, "gold_shop_place_idx_pairs"));
  LobbyContext::SetSpiritStoneShopPlaceIdxPairsMap(
      ReadShopPlaces(document, "spirit_stone_shop_place_idx_pairs"));

  LobbyContext::GetMorvaneNoticeInfo().LoadNotShowImageNoticeData();
  me.LoadSeePackageShopNoList();
  LobbyContext::GetSystemFriendCard().LoadSystemFriendData();
  LobbyContext::GetUserCharacerWeaponInfo().LoadUserCharacterWeaponInfo();
  // Held back until here, when the player's data and the shop places of the new session are set.
  RunHeldStoreCallbacks();
  RequestNextInfoAfterLogin();
}

// Of these three, the friend request is the one that carries the chain on: its answer posts
// kLoginFinished. The push setting needs a user id and is skipped without one.
void ServerCommunicator::RequestNextInfoAfterLogin() {
  RequestZaftonFriendInfo();
  const std::string& userId = LobbyContext::GetMyUserId();
  if (!userId.empty()) MorvaneCommunicator::Get()->RequestPushTokenSetting(userId);
  DeliverPaidPurchases();
}

void ServerCommunicator::RequestZaftonFriendInfo() {
  Params params;
  // With test friends the client sends only the flag, and the server answers with the list;
  // otherwise the keys of the platform's game friends go out.
  if (Config::Get().use_test_kakao_friends) {
    params["use_test_kakao_friends"] = "1";
  } else {
    std::vector<std::string> friends;
    for (const auto& [userKey, data] : MorvaneContext::Get()->GetZaftonGameFriendDataList()) {
      friends.push_back(userKey);
    }
    SetArrayData(params, friends, "kakao_friend_user_id_array");
  }
  Request("zafton_friend_info", params);
}

void ServerCommunicator::ResponseZaftonFriendInfo(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kExitGame);
    return;
  }
  // The test friends are known only from this reply, so they are added before the rows are applied
  // and before RemoveGhostAppFriend goes over the friends. Empty ids are dropped.
  if (Config::Get().use_test_kakao_friends) {
    for (const std::string& id : Util::GetJsonStrings(reply.document, "kakao_friend_user_id_array")) {
      if (!id.empty()) MorvaneContext::Get()->AddTestFriend(id);
    }
  }
  ApplyRows(reply);
  ReadWeeklyScoreAndLeague(reply.document);
  MorvaneContext::Get()->RemoveGhostAppFriend();
  // Posted last, when friends, weekly scores and league are in. No request follows from here; the
  // post-login chain has its own start.
  PostUiCommand(UiCommandType::kLoginFinished);
}

// -- After the login

void ServerCommunicator::RequestPostLogin() {
  Request("post_login", {});
}

void ServerCommunicator::ResponsePostLogin(const ServerReply& reply) {
  // Set before the check, so that a failure also records false. A good answer goes on to the
  // insane league, whose answer ends this chain.
  state_->postLoginDone = reply.ok;
  if (!reply.ok) {
    // The way out depends on the scene running when the answer arrives, not on the one in which
    // the request was sent.
    ResendOrShowError(reply, GetWayOut());
    return;
  }
  ApplyRows(reply);
  RequestRefreshLeagueInsane();
}

void ServerCommunicator::RequestRefreshLeagueInsane() {
  Request("refresh_league_insane", {});
}

void ServerCommunicator::ResponseRefreshLeagueInsane(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, GetWayOut());
    return;
  }
  ApplyRows(reply);
  ReadInsaneLeague(reply.document);
  // The chain runs in two places. In the lobby, after a new login, the home page is opened
  // directly; during start-up the initial scene is told by a command instead. In another scene the
  // data is updated and nothing more happens.
  SceneType scene = GetRunningSceneType();
  if (scene == SceneType::kLobby) UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
  if (scene == SceneType::kInitial) PostUiCommand(UiCommandType::kPostLoginFinished);
}

// -- The time

void ServerCommunicator::RequestServerTime() {
  RequestWithoutBasics("server_time", {});
}

void ServerCommunicator::ResponseServerTime(const ServerReply& reply) {
  if (!reply.ok) {
    // A failure here does not end the session, so the box can simply be closed, and the server
    // time stored before stays in use.
    ResendOrShowError(reply, UiCommandType::kCloseOnly);
    return;
  }
  LobbyContext::SetServerTime(GetJsonInt(reply.document, "server_time"));
  LobbyContext::UpdateDayCheckTime();
}

void ServerCommunicator::RequestDateChange() {
  // Sends the value last kept by SetSyncTimeTodayData: at first the daily_id from the
  // configuration, after a completed date change the server_time of that reply.
  Request("date_change", {{"time", Util::Int2Str(LobbyContext::GetSyncTimeTodayData())}});
}

void ServerCommunicator::ResponseDateChange(const ServerReply& reply) {
  if (!reply.ok) {
    ResendOrShowError(reply, UiCommandType::kCloseOnly);
    return;
  }
  const rapidjson::Value* today = GetJsonObject(reply.document, "today_card");
  // Unlike the configuration, a missing part here ends the work without a box, and what was set
  // before it stays. Without "tomorrow_card", today's type and cards are already new, but the sync
  // time keeps its old value, no rows are applied and kDateChanged is not posted.
  if (!today) return;
  LobbyContext::SetTodayCardType(GetJsonString(*today, "type"));
  const rapidjson::Value* cards = GetJsonArray(*today, "card_list");
  if (!cards) return;
  ReplaceTodayCards(*cards);
  const rapidjson::Value* tomorrow = GetJsonObject(reply.document, "tomorrow_card");
  if (!tomorrow) return;
  LobbyContext::SetTomorrowCardType(GetJsonString(*tomorrow, "type"));
  // Set only after all the card parts were found, so a reply that broke off earlier leaves the old
  // value for the next RequestDateChange.
  LobbyContext::SetSyncTimeTodayData(GetJsonInt(reply.document, "server_time"));
  LobbyContext::SetSummonPointFromFriend(GetJsonInt(reply.document, "summon_point_from_friend_count"),
                                         GetJsonInt(reply.document, "summon_point_from_friend_sum"));
  ApplyRows(reply);
  // Comes after ApplyRows, so that whoever acts on the command finds the new cards, summon points
  // and rows in place.
  PostUiCommand(UiCommandType::kDateChanged);
  LobbyContext::GetSystemFriendCard().ResetSystemFriendCardData();
}
