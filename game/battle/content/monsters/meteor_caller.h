#pragma once

#include <vector>

#include "game/battle/content/movement/side_monster.h"

// A stargazer: servants come and go at its call, and then it calls stones down from the sky.
class BattleMeteorCaller : public SideMonster {
 public:
  using SideMonster::SideMonster;
  void Prepare() override;

 private:
  struct MeteorSpawnData {
    float time;
    int spawnerIndex;
  };
  using Pattern = std::vector<MeteorSpawnData>;

  void OnArrived() override { SwitchServants(true); }
  void Act(float dt) override;
  void SwitchServants(bool on);
  void BeginMeteors();
  void DropMeteors();

  float servantDuration_ = 0, meteorDuration_ = 0;
  std::vector<int> servantSpawners_;
  std::vector<Pattern> patterns_;

  bool isCallingMeteors_ = false;
  size_t current_ = 0;  // pattern
};
