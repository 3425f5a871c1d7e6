/*
 * Keeps one session object from Init to Uninit; Get returns null outside that span. Device facts
 * and the access token are fetched from the Java side on demand, while addresses, profile and
 * friends come from JSON handed to the loaders. InitZaftonData empties all of it on creation, on
 * relogin and when the session closes. Logout, relogin and a closed session can each end in
 * RestartAtLogo, which drops the server session before it replaces the scene.
 */
#include "game/platform/morvane_context.h"

#include <memory>

#include "engine/base/director.h"
#include "engine/storage/user_defaults.h"
#include "game/app/common_vars.h"
#include "game/app/config.h"
#include "game/app/context_manager.h"
#include "game/app/game_scene.h"
#include "game/app/scene_factory.h"
#include "game/app/util_json.h"
#include "game/battle/battle_result.h"
#include "game/data/lobby_context.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_game_service.h"
#include "game/platform/platform_helper.h"
#include "game/ui/ui_manager.h"

namespace {

std::unique_ptr<MorvaneContext> instance;

constexpr const char* kFirstJoinKey = "is_first_join_account";

// What the Java side knows; asked again until it answers.
const std::string& Ask(std::string& known, std::string (MorvaneWrapper::*question)()) {
  // An empty string stands for "not known yet", so an empty answer is not kept and the next call
  // asks again.
  if (known.empty()) known = (MorvaneWrapper::sharedMorvaneWrapper()->*question)();
  return known;
}

// A member of another kind leaves the old value.
void ReadText(const rapidjson::Value& object, const char* member, std::string& text) {
  // FindMember works on JSON objects alone, so the kind of `object` must be settled before coming
  // here.
  auto found = object.FindMember(member);
  if (found != object.MemberEnd() && found->value.IsString()) {
    text.assign(found->value.GetString(), found->value.GetStringLength());
  }
}

void ReadInt(const rapidjson::Value& object, const char* member, int& number) {
  auto found = object.FindMember(member);
  if (found != object.MemberEnd() && found->value.IsInt64())
    number = static_cast<int>(found->value.GetInt64());
}

void ReadKey(const rapidjson::Value& object, const char* member, std::string& key) {
  auto found = object.FindMember(member);
  // Keys arrive as JSON numbers and are kept as decimal text: 5000000000, too big for 32 bits,
  // becomes "5000000000". A key sent as a string is ignored.
  if (found != object.MemberEnd() && found->value.IsInt64()) key = std::to_string(found->value.GetInt64());
}

void RemoveTutorial() {
  if (UiManager* screens = UiManager::Get()) screens->RemoveTutorial();
}

// A reply of the old session must not reach the next one. What was flown until now is reported by that one.
void RestartAtLogo() {
  // Written while the battle still counts as running, before the session and the scene are gone.
  if (CommonVars::GetBool(CommonVars::kBattleRuns)) Util::WriteCurBattleResultToUserDefault();
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 0);
  if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) server->DropSession();
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLogoScene().get());
}

}  // namespace

void MorvaneContext::Init() {
  // A second call keeps the present object and its data.
  if (instance) return;
  instance = std::make_unique<MorvaneContext>();
  instance->InitZaftonData();
}

MorvaneContext* MorvaneContext::Get() {
  return instance.get();
}

void MorvaneContext::Uninit() {
  instance.reset();
}

void MorvaneContext::InitZaftonData() {
  platform_ = {};
  // With the addresses gone, the notice and push URLs have no base until LoadBranchZoneInfo runs
  // again.
  branch_ = {};
  profile_ = {};
  friends_.clear();
  self_ = {};
  accessToken_.clear();
  profileReceived_ = friendsReceived_ = false;
  MorvaneWrapper::sharedMorvaneWrapper()->InitData();
}

// -- What the Java side knows

std::string MorvaneContext::GetMorvanePlatformGameCode() {
  return Ask(platform_.gameCode, &MorvaneWrapper::GetGameCode);
}

std::string MorvaneContext::GetMorvanePlatformDeviceID() {
  return Ask(platform_.deviceId, &MorvaneWrapper::GetDeviceID);
}

std::string MorvaneContext::GetMorvanePlatformMCC() {
  return Ask(platform_.mcc, &MorvaneWrapper::GetMCC);
}

std::string MorvaneContext::GetMorvanePlatformLanguage() {
  return Ask(platform_.language, &MorvaneWrapper::GetLanguage);
}

std::string MorvaneContext::GetMorvanePlatformCountryISO() {
  // Unlike its neighbours this answer is not kept; Java is asked each time.
  return MorvaneWrapper::sharedMorvaneWrapper()->GetCountryISO();
}

std::string MorvaneContext::GetZaftonAccessToken() {
  return Ask(accessToken_, &MorvaneWrapper::GetAccessToken);
}

// -- Addresses

std::string MorvaneContext::GetGlobalBranchDomain() const {
  return Config::Get().branch_server_url;
}

std::string MorvaneContext::MakeMorvaneNoticeUrl(const std::string& path) {
  // The parts are joined as they are, so the slash must be in one of them: "b/" and "n" give
  // "b/n". Before the zone info is loaded the result is the bare path, and without an instance it
  // is empty.
  return instance ? instance->branch_.sys + path : "";
}

std::string MorvaneContext::MakeMorvanePushUrl(const std::string& path) {
  return instance ? instance->branch_.push + path : "";
}

bool MorvaneContext::LoadBranchZoneInfo(const rapidjson::Value& value) {
  // True means an object came, not that it held every address; members it lacks keep their old
  // values.
  if (!value.IsObject()) return false;
  ReadText(value, "account", branch_.account);
  ReadText(value, "content", branch_.content);
  ReadText(value, "sys", branch_.sys);
  ReadText(value, "bill", branch_.bill);
  ReadText(value, "push", branch_.push);
  ReadText(value, "game_server", branch_.game_server);
  ReadText(value, "game_cdn", branch_.game_cdn);
  return true;
}

// -- Profile and friends

void MorvaneContext::LoadMyProfileData(const rapidjson::Value& document) {
  if (const rapidjson::Value* user = Util::GetJsonObject(document, "user_info")) {
    ReadKey(*user, "userkey", profile_.userkey);
    ReadText(*user, "nickname", profile_.nickname);
    ReadText(*user, "profile_img", profile_.profile_img);
    ReadText(*user, "profile_thumb_img", profile_.profile_thumb_img);
  }
  self_.f_userkey = profile_.userkey;
  self_.nickname = profile_.nickname;
  // The friend view of the player carries the thumbnail, not the full picture.
  self_.profile_img = profile_.profile_thumb_img;
}

void MorvaneContext::SetMyUserId(const std::string& id) {
  profile_.userkey = id;
  // Both copies of the key must change together, since GetZaftonGameFriendData compares with one
  // and returns the other.
  self_.f_userkey = id;
}

const MorvaneType::ZaftonFriendData* MorvaneContext::GetZaftonGameFriendData(
    const std::string& userKey) const {
  // The player's own key is answered before the friends are searched, so an entry in friends_
  // under that key would not be seen.
  if (userKey == profile_.userkey) return &self_;
  auto found = friends_.find(userKey);
  return found == friends_.end() ? nullptr : &found->second;
}

bool MorvaneContext::LoadZaftonFriendsInfo(const rapidjson::Value& document) {
  const rapidjson::Value* list = Util::GetJsonArray(document, "friends_game");
  // An empty array is still success; false is kept for a reply without the list.
  if (!list) return false;
  for (const rapidjson::Value& element : list->GetArray()) {
    if (!element.IsObject()) continue;
    MorvaneType::ZaftonFriendData data;
    ReadInt(element, "idx", data.idx);
    ReadKey(element, "f_userkey", data.f_userkey);
    ReadInt(element, "f_type", data.f_type);
    ReadText(element, "nickname", data.nickname);
    ReadText(element, "profile_img", data.profile_img);
    ReadInt(element, "regdate", data.regdate);
    // The reply is merged in: a known friend is overwritten, a repeated key keeps its last
    // element, and friends absent from the reply stay.
    friends_[data.f_userkey] = data;
  }
  return true;
}

void MorvaneContext::AddTestFriend(const std::string& userKey) {
  // try_emplace leaves a friend already loaded under this key untouched.
  friends_.try_emplace(userKey, MorvaneType::ZaftonFriendData{
                                    .idx = 0, .f_userkey = userKey, .f_type = 0, .nickname = "unnamed"});
}

void MorvaneContext::RemoveGhostAppFriend() {
  // The user data must be loaded first, or friends would be dropped merely because nobody is known
  // yet.
  std::erase_if(friends_, [](const auto& entry) { return !LobbyContext::ExistUserData(entry.first); });
}

// -- Leaving

void MorvaneContext::DoLogout() {
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 0);
  friends_.clear();
  RemoveTutorial();
  if (ContextManager::Get().GetZaftonLoginFlag()) {
    MorvaneWrapper::sharedMorvaneWrapper()->ZaftonLogout();  // its session callback goes on
  } else {
    // No platform session means no closing callback to wait for, so the restart happens here.
    RestartAtLogo();
  }
}

void MorvaneContext::DoDeleteAccount() {
  DoLogout();
}

void MorvaneContext::DoRelogin() {
  // Clears the data directly, without ZaftonLogout and its callback.
  InitZaftonData();
  RemoveTutorial();
  RestartAtLogo();
}

void MorvaneContext::HandleMorvaneSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent& event) {
  if (event.state == MorvaneType::kOpen) {
    PlatformGameService::Init();
    engine::UserDefaults& device = engine::UserDefaults::Get();
    // A missing key reads as true, so the first opened session reports the join. The flag lies in
    // the device's settings, not under an account, and is flushed at once so that a later crash
    // does not bring a second report.
    if (device.GetBool(kFirstJoinKey, true)) {
      AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kFirstJoin));
      device.SetBool(kFirstJoinKey, false);
      device.Flush();
    }
  } else if (event.state == MorvaneType::kClosed) {
    InitZaftonData();
    // On the initial scene the data is cleared but the scene stays, as there is nothing to go back
    // from.
    if (GetRunningSceneType() == SceneType::kInitial) return;
    RestartAtLogo();
    UnRegistPush();
  }
}
