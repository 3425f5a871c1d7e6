#pragma once

#include <cstddef>
#include <string>

#include "game/app/common_vars.h"
#include "game/data/game_types.h"

// Questions that need the game tables, the lobby session or the platform.
namespace Util {

// -- By row of a game table
BattlePlayType GetBattlePlayType(int phaseNo);
bool IsRaidPhase(int phaseNo);
CardType ToCardType(int cardNo);
ItemCategory ItemNoToItemCategory(int itemNo);
std::string ConverEventTypeToEventId(const std::string& eventType);  // for the publisher's event counting
std::string MakeRankUpBonusMessage();

// -- Time, on the server's clock
int GetDailyTime();  // the start of this game day: 15:00 UTC
bool CanSendGiftToFriend(const std::string& friendKey);
enum BattleState : int { kBattleActive = 1, kBattleEscaping = 2, kNoBattle = 3, kBattleOver = 4 };
BattleState CalcBattleState(int boss, int startTime);

// -- The platform
bool CheckShowMessageBoxByMorvaneDeviceType(int deviceType);
bool SaveZaftonProfileImageData(const std::string& userKey, const void* data, size_t size);
void ExternalBrowserOpenURL(const std::string& url, bool appendUserId, bool encipher);

// Drops what no scene needs any more: sounds, pooled layouts, file bytes, profile pictures, textures.
void ClearFreeResources();

}  // namespace Util
