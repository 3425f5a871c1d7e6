#pragma once

#include "engine/base/geometry.h"

class BattleEntity;

namespace Util {

// The battle fades out: nobody can steer, hit or collect any more.
bool IsBattleClosing();
// Fills the play gauge. What no longer fits counts as extra time of the phase.
void GainPlayTime(float seconds);

// -- Whether something is wholly beyond an edge of the window. A rectangle's x and y are its centre; an
// entity is as large as its look.
bool AboveWindow(float y);
bool UnderWindow(float y);
bool LeftWindow(float x);
bool RightWindow(float x);
bool AboveWindow(const engine::Rect& box);
bool UnderWindow(const engine::Rect& box);
bool LeftWindow(const engine::Rect& box);
bool RightWindow(const engine::Rect& box);
bool AboveWindow(const BattleEntity* entity);
bool UnderWindow(const BattleEntity* entity);
bool LeftWindow(const BattleEntity* entity);
bool RightWindow(const BattleEntity* entity);
bool OutOfWindow(engine::Vec2 point);
bool OutOfWindow(const engine::Rect& box);
bool OutOfWindow(const BattleEntity* entity);

// -- Places from which something of this size just comes in
float GetTopEntryPosY(float height);
float GetLeftEntryPosX(float width);
float GetRightEntryPosX(float width);
// Somewhere around the centre, but wholly inside.
float GetRandomPosXInScreen(float width, float centre, float spread);

// -- Degrees
float NormalizeAngle(float angle);                  // above -180, at most 180
float GetInnerRotationAngle(float from, float to);  // the shortest turn

// A wavy line through random heights, the same in every battle.
float ComputePerlinNoise(float x);

// What a card's skill is worth by the card's level, grade and stone: a factor on damage. 1 without a card.
float GetSkillFixedDamageMultiplier(const BattleEntity* entity);

}  // namespace Util
