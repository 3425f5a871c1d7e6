#include "game/app/util_language.h"

#include "engine/base/director.h"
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
  size_t before = last == std::string::npos || last == 0 ? std::string::npos : path.rfind('/', last - 1);
  if (language.empty() || before == std::string::npos) return path;
  return path.substr(0, before + 1) + language + path.substr(last);
}

std::string ConvertLanguageOptionToLanguageCode(LanguageOption option) {
  switch (option) {
    case LanguageOption::kKorean: return "KO";
    case LanguageOption::kJapanese: return "JA";
    case LanguageOption::kChinese: return "ZH";
    default: return "EN";
  }
}

LanguageOption ConvertCountryISOToLanguageOption(const std::string& code) {
  if (code == "KO" || code == "ko") return LanguageOption::kKorean;
  if (code == "JA" || code == "ja") return LanguageOption::kJapanese;
  if (code == "ZH" || code == "zh") {
    MorvaneContext* platform = MorvaneContext::Get();
    bool simplified = platform && platform->GetMorvanePlatformLanguage() == "zh_CN";
    return simplified ? LanguageOption::kChinese : LanguageOption::kEnglish;
  }
  return LanguageOption::kEnglish;
}

std::string ConvertCountryISOToLanguageID(const std::string& code) {
  switch (ConvertCountryISOToLanguageOption(code)) {
    case LanguageOption::kKorean: return "kor";
    case LanguageOption::kJapanese: return "jpn";
    case LanguageOption::kChinese: return "schn";
    default: return "eng";
  }
}

void ChangeGameLanguage(LanguageOption option) {
  const int number = static_cast<int>(option);
  GameOption& options = LobbyContext::GetGameOption();
  if (number < 1 || number > 4 || number == options.GetOptionInt("language_opt")) return;
  options.SetOptionInt("language_opt", number);
  ContextManager::Get().SetRestartGameByLanguageChange(true);
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 0);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLogoScene().get());
}

}  // namespace Util
