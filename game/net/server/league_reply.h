#pragma once

#include <rapidjson/document.h>

// The parts about last week's rankings that several replies share.
void ReadWeeklyScoreAndLeague(const rapidjson::Value& reply);
void SetLeagueInfoFromReply(const rapidjson::Value& reply);
// True when the player's rank opens the insane league.
bool ReadInsaneLeague(const rapidjson::Value& reply);
