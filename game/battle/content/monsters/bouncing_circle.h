#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/entity_control.h"

// Is thrown through the window, and bounces off its sides, its top and the player's height. Heavy damage
// stops it for a moment, or changes how it flies.
class BattleBouncingCircle : public BattleEntityControl {
 public:
  explicit BattleBouncingCircle(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  // How it flies, until the next change
  struct ChangeData {
    explicit ChangeData(const TemplateReader& data);
    float accelerationY;
    int topBounces, bottomBounces;  // that are left
    std::string sequence;
  };

  void Bounce();
  void Change();

  float radius_ = 0, spinSpeed_ = 0;
  std::string bounceSound_;
  int damageToStop_ = 0, damageToChange_ = 0;
  float stopTime_ = 0, stopPause_ = 0;
  std::vector<ChangeData> changes_;
  size_t nextChange_ = 0;

  ChangeData flight_{TemplateReader()};
  engine::Vec2 velocity_;
  bool isStopped_ = false;
  float timer_ = 0;  // since the last stop began or ended
  int damage_ = 0;
};
