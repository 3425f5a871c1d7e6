#pragma once

#include <string>
#include <vector>

#include "game/data/game_types.h"
#include "server/call.h"

// Each league is the player and 29 pilots, drawn anew each week, stronger from league to league. They are
// ranked by their best flight in episode 1.
namespace loopback {

struct LeaguePlace {
  std::string id;
  int score = 0;
};

// Best first, as it stood at a time of the week. A player's own place is taken only with a score.
std::vector<LeaguePlace> LeagueTable(Game& game, int league, int week, int time, const LeaguePlace& player);
int PlaceOf(const std::vector<LeaguePlace>& table, const std::string& id);  // from 1; 0 for nobody there
bool Rises(const std::vector<LeaguePlace>& table, const std::string& id);

// Whoever is in no league enters the first with a scored flight, from its rank on.
void TryEnterLeague(Call& call);
// With which spirits a pilot flew his best score of an episode: those of his deck
void KeepLeagueDeck(Player& pilot, WeeklyLeagueType league, int episode);
// "league_rank", "last_league_rank" and their totals
void ReplyLeaguePlaces(Call& call);

}  // namespace loopback
