/*
 * Gives the game one shared view of the platform session and follows that session's opening and
 * closing as an event handler. The loaders fill members from parsed JSON, and the getters return
 * them, some by reference or pointer into the object. The two received flags are set by callers;
 * the loaders leave them alone.
 */
#pragma once

#include <rapidjson/document.h>

#include <map>
#include <string>

#include "game/platform/morvane_wrapper.h"

// What the game knows of the player's platform session: addresses, own profile, friends who play too.
class MorvaneContext : public MorvaneEventHandler {
 public:
  static void Init();
  static MorvaneContext* Get();
  static void Uninit();

  // Not const, because the first call may have to ask Java and store the answer.
  std::string GetMorvanePlatformGameCode();
  std::string GetMorvanePlatformDeviceID();
  std::string GetMorvanePlatformMCC();
  std::string GetMorvanePlatformLanguage();
  std::string GetMorvanePlatformCountryISO();
  std::string GetZaftonAccessToken();

  std::string GetGlobalBranchDomain() const;
  // Callers can change the addresses in place through this reference.
  MorvaneType::ZaftonBranchData& GetZaftonBrachData() { return branch_; }
  static std::string MakeMorvaneNoticeUrl(const std::string& path);
  static std::string MakeMorvanePushUrl(const std::string& path);
  bool LoadBranchZoneInfo(const rapidjson::Value& value);

  const MorvaneType::ZaftonMyProfileData& GetZaftonMyProfileData() const { return profile_; }
  void LoadMyProfileData(const rapidjson::Value& document);
  void SetMyUserId(const std::string& id);
  const std::map<std::string, MorvaneType::ZaftonFriendData>& GetZaftonGameFriendDataList() const {
    return friends_;
  }
  // Null for an unknown key. The pointer leads into this object, so don't keep it past a logout, a
  // reset or RemoveGhostAppFriend.
  const MorvaneType::ZaftonFriendData* GetZaftonGameFriendData(const std::string& userKey) const;
  bool LoadZaftonFriendsInfo(const rapidjson::Value& document);
  void AddTestFriend(const std::string& userKey);
  void RemoveGhostAppFriend();  // friends whom the game server does not know as players
  void SetRecvZaftonMyProfileDataFlag(bool received) { profileReceived_ = received; }
  bool GetRecvZaftonMyProfileDataFlag() const { return profileReceived_; }
  void SetRecvZaftonFriendDataFlag(bool received) { friendsReceived_ = received; }
  bool GetRecvZaftonFriendDataFlag() const { return friendsReceived_; }

  // All three lead back to the logo scene.
  void DoLogout();
  void DoDeleteAccount();
  void DoRelogin();

  void HandleMorvaneSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent& event) override;

 private:
  void InitZaftonData();

  MorvaneType::MorvanePlatformData platform_;
  MorvaneType::ZaftonBranchData branch_;
  MorvaneType::ZaftonMyProfileData profile_;
  std::map<std::string, MorvaneType::ZaftonFriendData> friends_;
  // The player in the shape of a friend, copied from profile_, so a look-up by the player's own
  // key works like the others.
  MorvaneType::ZaftonFriendData self_;
  std::string accessToken_;
  bool profileReceived_ = false, friendsReceived_ = false;
};
