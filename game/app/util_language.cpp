/*
 * Translates between the game's language option, the engine's language table and the codes of
 * servers and devices, and switches the language. Options and codes are converted through
 * engine::FindLanguage, whose number is cast to LanguageOption and back, so both numberings must
 * agree. A switch stores the new option first and then replaces the scene with the logo scene.
 */
#include "game/app/util_language.h"

#include <algorithm>
#include <cctype>

#include "engine/base/director.h"
#include "engine/storage/languages.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_vars.h"
#include "game/app/context_manager.h"
#include "game/app/game_option.h"
#include "game/app/scene_factory.h"
#include "game/data/lobby_context.h"
#include "game/platform/morvane_context.h"

namespace Util {

std::string ConvertResourcePathByLanguageOpt(const std::string& path) {
  const std::string& language = engine::Director::Get().GetResourceConfigData().GetLanguageId();
  size_t last = path.rfind('/');
  // In "Title/kor/logo.png" the slashes are at 9 and 5, so what lies between them is exchanged. A
  // slash at 0 has none before it, and last - 1 would wrap around and find it again.
  size_t before = last == std::string::npos || last == 0 ? std::string::npos : path.rfind('/', last - 1);
  if (language.empty() || before == std::string::npos) return path;
  return path.substr(0, before + 1) + language + path.substr(last);
}

std::string ConvertLanguageOptionToLanguageCode(LanguageOption option) {
  std::string code = engine::FindLanguage(static_cast<int>(option)).code;
  std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return code;
}

LanguageOption ConvertCountryISOToLanguageOption(const std::string& code) {
  const auto option = static_cast<LanguageOption>(engine::FindLanguage(code).number);
  // Chinese stays only if the platform reports exactly "zh_CN"; another value, or no platform
  // context, gives English.
  if (option != LanguageOption::kChinese) return option;
  MorvaneContext* platform = MorvaneContext::Get();
  const bool simplified = platform && platform->GetMorvanePlatformLanguage() == "zh_CN";
  return simplified ? option : LanguageOption::kEnglish;
}

std::string ConvertCountryISOToLanguageID(const std::string& code) {
  return engine::FindLanguage(static_cast<int>(ConvertCountryISOToLanguageOption(code))).folder;
}

void ChangeGameLanguage(LanguageOption option) {
  const int number = static_cast<int>(option);
  GameOption& options = LobbyContext::GetGameOption();
  if (!engine::IsLanguage(number) || number == options.GetOptionInt("language_opt")) return;
  options.SetOptionInt("language_opt", number);
  ContextManager::Get().SetRestartGameByLanguageChange(true);
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 0);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLogoScene().get());
}

}  // namespace Util
