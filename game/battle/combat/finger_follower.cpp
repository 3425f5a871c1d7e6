/*
 * Follows a single touch by its id and passes on its movement, scaled by the player's chosen
 * sensitivity.
 */
#include "game/battle/combat/finger_follower.h"

#include "engine/input/touch.h"
#include "game/app/game_option.h"
#include "game/battle/battle_const.h"
#include "game/data/lobby_context.h"

namespace {

float GetSensitivity() {
  const BattleConst& rules = BattleConst::Get();
  switch (LobbyContext::GetGameOption().GetOptionInt("control_sensitivity")) {
    case 1: return rules.player_move_sensitive_low;
    case 2: return rules.player_move_sensitive_medium;
    case 3: return rules.player_move_sensitive_high;
    // Any other option value gives a factor of 0, so the listener is still called but with no
    // movement.
    default: return 0;
  }
}

}  // namespace

bool FingerFollower::OnTouchBegan(const engine::Touch& touch) {
  if (!touchId_) touchId_ = touch.id;
  return true;
}

void FingerFollower::OnTouchMoved(const engine::Touch& touch) {
  // An empty touchId_ equals no id, so nothing is passed on before a touch is taken. With a factor
  // of 1.5, a move from x 100 to 110 yields 15.
  if (touch.id == touchId_) listener_((touch.location - touch.previous) * GetSensitivity());
}

void FingerFollower::OnTouchEnded(const engine::Touch& touch) {
  if (touch.id == touchId_) touchId_.reset();
}
