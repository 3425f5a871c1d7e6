#include "game/data/user_data.h"

void UserData::GetBossBattleList(std::vector<BossBattleData>&, int) const {}

void UserData::GetBossBattleListIncludeFriend(std::vector<BossBattleData>&) const {}

BossBattleData UserData::GetBossBattleData(int) const {
  return {};
}

void UserData::GetBossBattlePlayList(int, std::vector<NewBossBattleUserRecord>&) const {}

void UserData::GetBossBattlePlayListIncludeFriend(int, const std::vector<std::string>&,
                                                  std::vector<NewBossBattleUserRecord>&) const {}
