#pragma once

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "game/battle/entity/battle_playground.h"
#include "tests/battle/battle_diary.h"
#include "tests/support/run_test.h"

// A playground of 640 x 960 without window, server and waves. The battle begins with the first entity or
// frame; tables and constants are written before. The seed and the clock are fixed.
//   BattleEntity* monster = Spawn(kMonsterTemplate, {320, 500});
//   Step(60);
//   EXPECT_THAT(TakeEvents(monster), ElementsAre("damaged 10"));
//
// Beside the game's controls there is "moving_control", which moves evenly: <moving_control_data x="60"/> is
// a second's way. A place that is set from outside lasts only until the next frame.
//
// Problems that the game logs fail the test, unless it takes them.
class BattleStage : public RunTest {
 protected:
  BattleStage();
  ~BattleStage() override;

  // The children of the constants' root.
  void WriteConstants(const std::string& xml) {
    WriteResource("GameRes/battle_const.xml", "<root>" + xml + "</root>");
  }
  void Begin();
  void End();  // as the scene that is left

  // One or more "entity_template" elements, for spawners and whoever else makes entities by name.
  void Define(const std::string& templates);
  // An entity of this template; its id may be left out.
  BattleEntity* Spawn(const std::string& entityTemplate, engine::Vec2 position = {320, 480});
  BattleEntity* Spawn(const std::string& entityTemplate, EntityBirth birth);

  std::vector<BattleEntity*> FindAll(const std::string& templateId);  // those in battle

  void Step(int frames = 1, float dt = 1 / 60.f);
  std::vector<std::string> TakeEvents(const BattleEntity* entity) { return diary_.Take(entity->GetTag()); }
  std::vector<std::string> TakeProblems();

  BattlePlayground* GetPlayground();

 private:
  bool begun_ = false;
  int files_ = 0;
  BattleDiary diary_;
  std::vector<std::string> problems_;
};
