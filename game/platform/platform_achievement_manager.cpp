#include "game/platform/platform_achievement_manager.h"

#include <algorithm>
#include <memory>

#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/platform/platform_game_service.h"
#include "game/ui/ui_command_type.h"

namespace {

enum AchievementType : int {
  kNever = 0,
  kPlayerRank = 1,
  kCardRank = 2,
  kAcquireGolds = 3,
  kAcquireCards = 4
};
constexpr int kAllGrades = -1;

std::unique_ptr<PlatformAchievementManager> instance;

// In the player's own counts of what he ever got.
bool HasCounted(int recordType, int value) {
  const UserData::Table* table = LobbyContext::GetMyUserData()->GetTable("tbl_achievement");
  if (!table) return false;
  const auto& records = table->GetRecordMap();
  return std::any_of(records.begin(), records.end(), [&](const auto& entry) {
    return entry.second.GetInt("type") == recordType && entry.second.GetInt("count") >= value;
  });
}

bool IsReached(const PlatformAchievementManager::AchievementData& achievement) {
  const UserData& me = *LobbyContext::GetMyUserData();
  switch (achievement.type) {
    case kPlayerRank: return me.GetRank() >= achievement.value;
    case kCardRank: {
      auto cards = me.GetCardDataList(kAllGrades);
      return std::any_of(cards.begin(), cards.end(), [&](const CardData* card) {
        return Util::ToCardLevel(card->exp) >= achievement.value;
      });
    }
    case kAcquireGolds: return HasCounted(1, achievement.value);
    case kAcquireCards:
      return achievement.type_data_1 >= 3 && achievement.type_data_1 <= 6 &&
             HasCounted(achievement.type_data_1 - 1, achievement.value);
    default: return false;
  }
}

}  // namespace

void PlatformAchievementManager::Init() {
  if (!instance) instance = std::make_unique<PlatformAchievementManager>();
  for (const DBRow& row : ClientDb::GetRows("achievement")) {
    instance->achievements_.push_back({.no = row.GetNo(),
                                       .type = GetAchievementType(row["type"].ToString()),
                                       .type_data_1 = row["type_data_1"].ToInt(),
                                       .value = row["value"].ToInt(),
                                       .aos_id = row["aos_id"].ToString()});
  }
  auto checkOn = [](UiCommandType command, AchievementType type) {
    instance->Hear(command, [type](const UiCommand&) { instance->Check(type); });
  };
  checkOn(UiCommandType::kCrystalUsed, kCardRank);
  checkOn(UiCommandType::kPlayerRankChanged, kPlayerRank);
  checkOn(UiCommandType::kAcquiredGoldChanged, kAcquireGolds);
  checkOn(UiCommandType::kAcquiredCardsChanged, kAcquireCards);
}

void PlatformAchievementManager::Uninit() {
  instance.reset();
}

int PlatformAchievementManager::GetAchievementType(const std::string& text) {
  if (text == "player_rank") return kPlayerRank;
  if (text == "card_rank") return kCardRank;
  if (text == "acquire_golds") return kAcquireGolds;
  if (text == "acquire_cards") return kAcquireCards;
  return kNever;
}

void PlatformAchievementManager::Check(int type) {
  for (AchievementData& achievement : achievements_) {
    if (achievement.type != type || achievement.unlocked || !IsReached(achievement)) continue;
    PlatformGameService::AchievementUnlock(achievement.aos_id);
    achievement.unlocked = true;
  }
}
