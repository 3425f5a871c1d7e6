#pragma once

#include <string>

#include "game/data/game_types.h"

namespace Util {

// Pictures with drawn-in text lie in one folder per language: "Title/kor/logo.png" becomes the player's.
std::string ConvertResourcePathByLanguageOpt(const std::string& path);
// For the servers: EN, KO, JA or ZH.
std::string ConvertLanguageOptionToLanguageCode(LanguageOption option);
// From the code that the platform reports for the device.
LanguageOption ConvertCountryISOToLanguageOption(const std::string& code);
std::string ConvertCountryISOToLanguageID(const std::string& code);
// Restarts the game in another language; nothing happens when it is in that one already.
void ChangeGameLanguage(LanguageOption option);

}  // namespace Util
