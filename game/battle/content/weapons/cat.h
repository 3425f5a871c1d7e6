#pragma once

#include <optional>
#include <string>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/nearest_enemy.h"

// A cat that jumps at enemies and scratches them, until it has had enough and leaps out of the window. It can
// bring others along.
class BattleCat : public BattleEntityControl {
 public:
  explicit BattleCat(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void Finalize() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void StartJump();
  void Aim(engine::Vec2 way);
  void Show();
  void SpawnCat();
  void Scratch();
  bool CanScratch(const BattleEntity* target) const;

  float minWidth_ = 0, maxWidth_ = 0, maxHeight_ = 0;  // of a jump
  float delay_ = 0, activeTime_ = 0;
  int mostScratches_ = 0, mostCats_ = 0;
  std::string leftLook_, rightLook_, scratch_, cat_;  // templates
  Util::FindNearestEnemyParam search_;

  std::optional<bool> nextToRight_;  // whatever it sees
  bool toRight_ = false, mayScratch_ = false;
  EntityRef target_, look_;
  engine::Vec2 start_, jump_;
  float jumpTime_ = 0;
  int jumps_ = 0, scratches_ = 0, cats_ = 0;
};
