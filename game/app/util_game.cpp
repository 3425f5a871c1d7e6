/*
 * Answers questions about phases, cards, items, ranks and battles by reading the game tables, the
 * session and the shared configuration, and carries out a few platform tasks. Table lookups fetch
 * a field and hand it to the conversions from names and numbers. Time rules compare the session's
 * current time with stored times. Nothing is kept here between calls, so the answers follow the
 * tables and the session as they are at that moment.
 */
#include "game/app/util_game.h"

#include "engine/base/object.h"
#include "engine/draw/atlas.h"
#include "engine/draw/texture.h"
#include "engine/storage/file_cache.h"
#include "engine/storage/files.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/context_manager.h"
#include "game/app/stored_data_keys.h"
#include "game/app/util_convert.h"
#include "game/app/util_crypto.h"
#include "game/app/util_file.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/platform/device_services.h"
#include "game/platform/morvane_context.h"
#include "game/platform/platform_helper.h"
#include "game/ui/ccb_pool.h"

namespace Util {
namespace {

// What one field of the rank table gains with the new rank, told by its caption; "" when it gains nothing.
template <class Number>
std::string DescribeGain(const char* captionId, Number before, Number now) {
  if (before == now) return "";
  // The caption receives three values in this order: the gain, the old value and the new one.
  return FormatText(ClientDb::GetCaption(captionId), {now - before, before, now});
}

// Searches the friends first, then the player's own profile. Without a platform context or a
// matching key it gives "", and then no picture is saved.
std::string GetProfilePictureUrl(const std::string& userKey) {
  MorvaneContext* platform = MorvaneContext::Get();
  if (!platform) return "";
  if (const auto* friendData = platform->GetZaftonGameFriendData(userKey)) return friendData->profile_img;
  const auto& self = platform->GetZaftonMyProfileData();
  return self.userkey == userKey ? self.profile_thumb_img : "";
}

// Writes each encrypted byte as two lower-case hex digits, high half first, so byte 175 becomes
// "af". The result needs no escaping in an address. If encryption fails, it is "".
std::string EncipherForLink(const std::string& userId) {
  constexpr const char* kDigits = "0123456789abcdef";
  std::string hex;
  for (unsigned char byte : AESEncrypt(userId, kLinkKey, kLinkIv, kAes128).value_or("")) {
    hex += kDigits[byte >> 4];
    hex += kDigits[byte & 15];
  }
  return hex;
}

// Repeats the pass a fixed ten times, so that objects which die during one pass can still be freed
// by a later one.
void FreeDead() {
  for (int i = 0; i < 10; ++i) engine::FreeDeadObjects();
}

}  // namespace

// Overload by phase number; the field's text goes to the overload that takes a name.
BattlePlayType GetBattlePlayType(int phaseNo) {
  return GetBattlePlayType(ClientDb::GetDBAttribute("phase", phaseNo, "battle_type").ToString());
}

bool IsRaidPhase(int phaseNo) {
  return GetBattlePlayType(phaseNo) == kPlayBossBattle;
}

CardType ToCardType(int cardNo) {
  return ToCardType(ClientDb::GetDBAttribute("card", cardNo, "type").ToString());
}

ItemCategory ItemNoToItemCategory(int itemNo) {
  return IntToItemCategory(ClientDb::GetDBAttribute("item", itemNo, "category").ToInt());
}

// Loads the file anew on each call. If the file, the event or the attribute is missing, pugixml
// gives an empty value, and so does this.
std::string ConverEventTypeToEventId(const std::string& eventType) {
  pugi::xml_document document;
  LoadXmlDoc("GameRes/lobby_const.xml", document);
  const pugi::xml_node events = document.child("root").child("adjust_event_id");
  return events.child(eventType.c_str()).attribute("aos_id").value();
}

// Compares the table row of the current rank with the row before it, so it must run after the new
// rank is stored in the user data. Fields that did not change add no text, and if none changed, a
// caption of its own is used.
std::string MakeRankUpBonusMessage() {
  const int rank = LobbyContext::GetMyUserData()->GetRank();
  auto read = [&](int row, const char* field) { return ClientDb::GetDBAttribute("player_rank", row, field); };
  const std::string gains =
      DescribeGain<double>("battle_result_increase_bonus", read(rank - 1, "score_bonus").ToFloat(),
                           read(rank, "score_bonus").ToFloat()) +
      DescribeGain("battle_result_increase_cost", read(rank - 1, "cost").ToInt(),
                   read(rank, "cost").ToInt()) +
      DescribeGain("battle_result_increase_friend", read(rank - 1, "friend_count").ToInt(),
                   read(rank, "friend_count").ToInt());
  if (gains.empty()) return ClientDb::GetCaption("alert_rankup_content_without_change");
  return FormatText(ClientDb::GetCaption("alert_rankup_content_with_change"), {gains});
}

// Rounds down to whole days counted from the first one. At 90000 seconds after kFirstDay, the
// division gives 1 and the result is kFirstDay + 86400.
int GetDailyTime() {
  constexpr int kFirstDay = 1389020400;  // 2014-01-06, 15:00 UTC
  constexpr int kDay = 86400;
  return (LobbyContext::GetCurTime() - kFirstDay) / kDay * kDay + kFirstDay;
}

bool CanSendGiftToFriend(const std::string& friendKey) {
  const int last = LobbyContext::GetMyUserData()->GetSendKakaoGiftTime(friendKey);
  // A stored time of 0 permits the gift at once. Otherwise more than the full cycle must have
  // passed; exactly one cycle is still too early.
  return last == 0 || LobbyContext::GetCurTime() - last > SharedConfig::Get().kakao_gift_send_cycle;
}

// With an active duration of 100 and an escape delay of 20, the battle is active up to second 99,
// escaping from 100 to 119, and over from 120. A start time still ahead gives a negative elapsed
// time and counts as active.
BattleState CalcBattleState(int boss, int startTime) {
  if (boss <= 0) return kNoBattle;
  const SharedConfig& config = SharedConfig::Get();
  const int elapsed = LobbyContext::GetCurTime() - startTime;
  if (elapsed < config.boss_active_duration) return kBattleActive;
  return elapsed < config.boss_active_duration + config.boss_escape_delay ? kBattleEscaping : kBattleOver;
}

bool CheckShowMessageBoxByMorvaneDeviceType(int deviceType) {
  // Type 0 matches every device.
  return deviceType == 0 || deviceType == PlatformHelper::GetMorvaneDeviceType();
}

bool SaveZaftonProfileImageData(const std::string& userKey, const void* data, size_t size) {
  if (userKey.empty() || !data || size == 0) return false;
  const std::string path = GetZaftonProfileImgFilePathFromURL(GetProfilePictureUrl(userKey), userKey);
  if (path.empty()) return false;
  // The result is not checked, because without the folder the write below fails and reports it.
  CreateDir(engine::GetWritableFolder() + "ZaftonProfileImage");
  return WriteFile(path, data, size);
}

// Opens nothing without an address or a web view. The user id is added only for a player who is
// not a guest and has one; otherwise the address opens unchanged.
void ExternalBrowserOpenURL(const std::string& url, bool appendUserId, bool encipher) {
  WebView* webView = ContextManager::Get().GetWebView();
  if (url.empty() || !webView) return;
  const std::string& userId = LobbyContext::GetMyUserId();
  std::string address = url;
  if (appendUserId && !LobbyContext::IsGuest() && !userId.empty()) {
    // Continues a query that the address already has, or starts one.
    address += url.find('?') == std::string::npos ? "?appId=" : "&appId=";
    address += encipher ? EncipherForLink(userId) : userId;
  }
  webView->externalBrowserOpenURL(address);
}

// The order matters: sounds, layouts and cached bytes go first, and dead objects are freed after
// them, because the last caches drop only what nobody references. Atlases go before textures,
// since a texture that a cached atlas still holds would be kept. The audio manager and the pool
// may be absent and are then skipped.
void ClearFreeResources() {
  FreeDead();
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->ClearAllSound();
  if (CCBPool* pool = CommonContext::GetCCBPool()) pool->ClearAllFreeCCB(false);
  engine::FileCache::Get().Purge();
  LobbyContext::GetZaftonThumbnailImageDataMap().clear();
  FreeDead();
  engine::AtlasCache::Get().RemoveUnreferenced();
  FreeDead();
  engine::TextureCache::Get().RemoveUnreferenced();
}

}  // namespace Util
