#include "game/net/server/server_communicator.h"

void ServerCommunicator::RequestBossBattleList() {}
void ServerCommunicator::RequestBossBattlePlayList(int) {}
void ServerCommunicator::RequestTodayBattleType() {}
void ServerCommunicator::RequestGetStage(int) {}
void ServerCommunicator::RequestUpdateWeeklyLeagueRankingList() {}
void ServerCommunicator::RequestLeagueInsaneRankList(int, int) {}
void ServerCommunicator::RequestConfirmQuestNew(int) {}
void ServerCommunicator::RequestQuestProgressUpdate() {}
void ServerCommunicator::RequestReviewReward() {}
void ServerCommunicator::ReuqestTutorialComplete(int) {}
void ServerCommunicator::RequestUpdateNickname(const std::string&) {}
void ServerCommunicator::RequestUpdateLanguage(LanguageOption) {}
void ServerCommunicator::RequestSetGameOption(const std::string&, bool) {}
void ServerCommunicator::RequestDeleteAccount() {}
