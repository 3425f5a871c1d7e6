#pragma once

#include <string>

#include "engine/base/director.h"
#include "engine/scene/scene.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/scene_factory.h"
#include "game/battle/battle_result.h"
#include "game/data/user_local_data.h"
#include "server/server.h"

namespace play {

// A battle of player 1001 is over, without having been flown: its result waits on the device. `data` is the
// boss's number, the row of today's battle, or the stage.
inline void LeaveBattleResult(loopback::Server& server, BattlePlayType type, int data, BattleResult result) {
  server.Visit([&](loopback::Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    me.SetNote("open_play", type);
    me.SetNote("play_data", data);
  });
  result.play_battle_type = type;
  std::string text;
  result.WriteTo(text);
  UserLocalData& local = *CommonContext::GetUserLocalData();
  local.SetStringForKey(BattleResult::kKey, text);
  local.SetBoolForKey(BattleResult::kWaitsKey, true);
}

// As a battle does at its end; the lobby then reports it.
inline void ReturnFromBattle(BattlePlayType type) {
  CommonVars::SetInt(CommonVars::kPlayType, type);
  CommonVars::SetInt(CommonVars::kBattlesSinceLogin, 1);
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLobbyLoadingScene().get());
}

}  // namespace play
