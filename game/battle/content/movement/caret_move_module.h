#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// The sweep of most monsters: from side to side, slower towards the ends, with a hop in the middle.
class BattleCaretMoveModule : public BattleObject {
 public:
  static constexpr const char* kElement = "caret_move_module";
  // The sweep has two ends, A and B.
  enum Direction : int { kNotStarted = 0, kToA = 1, kToB = 2 };

  explicit BattleCaretMoveModule(BattleEntity* entity) : BattleObject(entity), slowdown_(entity) {}
  void Prepare(const TemplateReader& data);
  // The sweep begins here. With a width of its own it goes so far to the left or right, without one across
  // the window's middle to the mirrored place.
  void Start(engine::Vec2 position, bool toLeft);
  void Update(float dt);

  engine::Vec2 GetPos() const { return position_; }
  Direction GetSideMoveDir() const { return direction_; }
  void SetSideMoveDuration(float seconds) { duration_ = seconds; }
  void ResetPosition(float x, float y);

  // Makes the sweep slower, or faster, for a while after heavy hits.
  class VariableSideMoveController : public BattleObject {
   public:
    using BattleObject::BattleObject;
    void Prepare(const TemplateReader& data);
    void Update(float dt);
    void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

    bool IsActive() const { return isActive_; }
    float GetCurrentVariableSideMoveDuration() const;  // what comes to the sweep's time

   private:
    float extraForHit_ = 0, restoreDelay_ = 0, restoreDuration_ = 0;
    int damageCutLine_ = 0;
    bool isActive_ = false;
    float extra_ = 0, delayLeft_ = 0, restoreLeft_ = 0;
  };

 private:
  float GetDuration() const;

  float width_ = 0, duration_ = 0, minDuration_ = 0, maxDuration_ = 0;
  float hop_ = 0, unrest_ = 0;
  VariableSideMoveController slowdown_;

  Direction direction_ = kNotStarted;
  float phase_ = 0, clock_ = 0;  // the phase is 0 at end A and 1 at end B
  float aX_ = 0, bX_ = 0, startY_ = 0;
  engine::Vec2 position_;
};
