/*
 * Keeps the player's switches and control sensitivity in memory and writes each change through to
 * the user's local store. Reads are answered from the fields, so they give stored values only
 * after LoadGameOption has run. The language takes another path: it is read from and written to
 * the engine's resource configuration and has no field here.
 */
#include "game/app/game_option.h"

#include "engine/base/director.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_context.h"
#include "game/data/user_local_data.h"

namespace {

constexpr const char* kLanguage = "language_opt";
constexpr const char* kControlSensitivity = "control_sensitivity";

}  // namespace

// Maps a name to its field, or to null if no switch has that name. LoadGameOption dereferences the
// result unchecked, so each name in its list must also be known here.
bool* GameOption::FindBool(const std::string& name) {
  if (name == "bgm") return &bgm_;
  if (name == "effect_sound") return &effectSound_;
  if (name == "synthesis") return &synthesis_;
  if (name == "slow_motion") return &slowMotion_;
  return nullptr;
}

void GameOption::LoadGameOption() {
  // Without local user data the fields keep the values they had.
  if (const UserLocalData* stored = CommonContext::GetUserLocalData()) {
    for (const char* name : {"bgm", "effect_sound", "synthesis", "slow_motion"}) {
      *FindBool(name) = stored->GetBoolForKey(name, true);
    }
    controlSensitivity_ = stored->GetIntegerForKey(kControlSensitivity, 2, true);
  }
  engine::Director::Get().GetResourceConfigData().LoadLanguageOption();
}

bool GameOption::GetOptionBool(const std::string& name) const {
  const bool* value = const_cast<GameOption*>(this)->FindBool(name);
  // An unknown name reads as false.
  return value && *value;
}

void GameOption::SetOptionBool(const std::string& name, bool value) {
  if (bool* field = FindBool(name)) *field = value;
  if (UserLocalData* stored = CommonContext::GetUserLocalData()) {
    stored->SetBoolForKey(name, value);
    stored->Flush();
  }
}

int GameOption::GetOptionInt(const std::string& name) const {
  if (name == kControlSensitivity) return controlSensitivity_;
  if (name == kLanguage) return engine::Director::Get().GetResourceConfigData().GetLanguageOption();
  return 0;
}

void GameOption::SetOptionInt(const std::string& name, int value) {
  if (name == kLanguage) {
    engine::Director::Get().GetResourceConfigData().SetLanguageOption(value);
    // Leaves before the user's store is touched, since the language is not kept per user.
    return;
  }
  if (name == kControlSensitivity) controlSensitivity_ = value;
  if (UserLocalData* stored = CommonContext::GetUserLocalData()) {
    stored->SetIntegerForKey(name, value, true);
    stored->Flush();
  }
}
