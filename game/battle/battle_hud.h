#pragma once

#include <cstdint>
#include <string>

#include "engine/base/geometry.h"

// The display over the battle, as the battle sees it. The screen itself lies with the other screens.
class BattleHud {
 public:
  static constexpr int kGradeStars = 3, kCards = 3, kItemPlaces = 3, kEmblemSlots = 4;

  virtual ~BattleHud() = default;

  // -- Each frame
  virtual void ShowPlayGauge(float rate, uint8_t warningOpacity) = 0;  // 1 is full
  virtual void ShowScore(int score) = 0;
  virtual void ShowGold(int gold) = 0;
  virtual void SetPlayGaugeVisible(bool visible) = 0;

  // -- Stage battles: stars along the gauge, hidden until they are placed
  virtual void PlaceGradeStar(int star, float y) = 0;  // y counts down from the gauge's upper end: below 0
  virtual void SwitchGradeStar(int star, bool on) = 0;

  // -- What was taken into the battle
  virtual void ShowCard(int slot, const std::string& picture, int grade) = 0;  // fire, water, light
  virtual engine::Vec2 GetItemPlace(int place) const = 0;                      // a point of the window

  // -- Emblems
  enum class EmblemSequence : int { kMaxSuperposition = 0, kIdle = 1 };
  virtual void ShowEmblem(int slot, const std::string& picture) = 0;  // without a picture the slot is hidden
  virtual void SetSuperpositionCount(int slot, int count) = 0;        // 0 shows nothing
  virtual void PlayEmblemAnimation(int slot, EmblemSequence sequence) = 0;
};
