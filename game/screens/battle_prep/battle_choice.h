#pragma once

#include <string>

#include "game/data/game_types.h"

// Numbers that the game server knows too.
enum class BattleLeague : int {
  kGeneral = 0,
  kInsane = 1,
  kNotChosen = 2,
  kNone = 3
};  // none outside episodes
enum class DungeonType : int { kNotChosen = 0, kTodayBattle = 1, kStages = 2 };

// What the player has chosen on the way into a battle. The request that starts it and the hand-over to the
// battle read nothing else of the ready room.
struct BattleChoice {
  BattleMode battle_mode = BattleMode::kNormal;

  // -- An episode. The numbers of other battles are 0.
  int normal_battle_type = 0;  // a NormalBattleType
  BattleLeague league_type = BattleLeague::kNotChosen;
  int ticket_idx = 0;  // the ticket, an item, that leads to a later phase

  // -- A boss or a dungeon
  int boss_no = 0;  // the server's number for it
  DungeonType dungeon_type = DungeonType::kNotChosen;
  int today_battle_idx = 0;   // a row of table "today_battle"
  int selected_stage_no = 0;  // a row of table "stage"

  // -- The friend who comes along, or ""
  std::string hire_friend_user_id;
  int hire_friend_type = 0;  // LobbyContext::FriendType bits; 0 for the built-in friend too

  bool IsEpisode(NormalBattleType type) const {
    return battle_mode == BattleMode::kNormal && normal_battle_type == static_cast<int>(type);
  }
  bool IsTodayBattle() const {
    return battle_mode == BattleMode::kDungeon && dungeon_type == DungeonType::kTodayBattle;
  }
  bool IsStage() const { return battle_mode == BattleMode::kDungeon && dungeon_type == DungeonType::kStages; }
};
