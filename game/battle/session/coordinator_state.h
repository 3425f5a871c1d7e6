#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/layer.h"
#include "game/app/common_vars.h"
#include "game/app/noise.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/session/active_emblems.h"
#include "game/battle/session/battle_overlay.h"
#include "game/battle/session/gold_drops.h"
#include "game/battle/session/item_icons.h"
#include "game/battle/session/play_gauge.h"
#include "game/battle/session/quest_agents.h"
#include "game/battle/session/slow_motion.h"
#include "game/battle/session/standstill.h"
#include "game/battle/spawn/level_designer.h"

inline bool IsStageBattle() {
  return CommonVars::GetInt(CommonVars::kPlayType) == kPlayStageBattle;
}
// True in the frame in which the time is over.
bool CountDown(CommonVars::FloatType type, float dt);

// One battle, as its coordinator knows it.
struct BattleCoordinator::State {
  State() {
    shake.frequency = 120;
    shake.amplitude = 22;
    shake.duration = 0.7f;
  }

  BattleInitData data;
  BattleHud* hud = nullptr;  // none in a battle without display
  std::vector<std::unique_ptr<BattleQuestAgent>> questAgents;
  ActiveEmblems emblems;
  BattleLevelDesigner levelDesigner;
  PlayGauge gauge;
  GoldDrops gold;
  ItemIcons icons;
  SlowMotionAgent slowMotion;
  Standstill standstill;
  Ref<engine::ColorLayer> closingFade;
  Ref<BattleOverlay> overlay;  // of test battles

  Noise1DGenerator shake;
  float hitStop = 0;           // left; meanwhile the battle's time stands still
  engine::Vec2 championPoint;  // where the last one fell; until then the window's middle
  bool hasPhaseEnded = false;  // in this frame
  bool isFirstFrame = true;
  bool isPaused = false;
  bool isContinuePending = false, ownRecoveryUsed = false, boughtRecoveryUsed = false;
  int timeBonusCount = 0;
  float timeBonusGoldRate = 0;  // how many of them have given gold
};
