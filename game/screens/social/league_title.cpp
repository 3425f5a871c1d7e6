/*
 * Finds the league's title picture in the client database and shows the one for the player's
 * language.
 */
#include "game/screens/social/league_title.h"

#include "game/app/util_language.h"
#include "game/data/client_db.h"
#include "game/ui/widget_parts.h"

void ShowLeagueTitle(const Ref<engine::Sprite>& sprite, WeeklyLeagueType league) {
  const std::string path = ClientDb::GetDBAttribute("league", league, "title_image_res").ToString();
  ShowPicture(sprite, Util::ConvertResourcePathByLanguageOpt(path));
}
