#pragma once

#include <memory>

#include "game/battle/battle_init_data.h"

// The battle session. So far it keeps what the next battle begins with.
class BattleContext {
 public:
  static void Init();
  static void Uninit();
  static BattleContext* Get();

  static void SetBattleInitData(const BattleInitData& data);
  static const BattleInitData& GetBattleInitData();  // an empty one without a session

 private:
  BattleInitData initData_;
};
