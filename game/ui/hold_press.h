#pragma once

#include <functional>

#include "engine/base/director.h"
#include "engine/input/control_button.h"
#include "game/data/lobby_const.h"

// The page around the tile has not begun to leave.
bool IsPageStaying(const engine::Node& tile);

// Tells a tap from a hold on the tiles of a list: a short touch chooses a tile, a finger that stays down asks
// what it is. The tiles send their control events here.
template <class Tile>
class HoldPress : public engine::Object {
 public:
  // Without `held` a long touch is a tap like any other.
  template <class Owner>
  HoldPress(Owner* owner, void (Owner::*tapped)(Tile*), void (Owner::*held)(Tile*) = nullptr)
      : tapped_([owner, tapped](Tile* tile) { (owner->*tapped)(tile); }) {
    if (held) held_ = [owner, held](Tile* tile) { (owner->*held)(tile); };
  }

  void OnTouch(Tile* tile, unsigned event) {
    switch (event) {
      case engine::kTouchDown:
        End();
        tile_ = tile;
        if (held_) Clock().ScheduleOnce(this, kTimeOut, LobbyConst::Get().button_press_event_time);
        break;
      case engine::kTouchDragOutside: Clock().Unschedule(this, kTimeOut); break;
      case engine::kTouchCancel: End(); break;
      case engine::kTouchUpInside: {
        const bool wasHeld = wasHeld_;
        End();
        if (!wasHeld) tapped_(tile);  // also without a touch-down: that is how the tutorial presses
        break;
      }
      default: break;
    }
  }

  // The tiles go away or show something else: whoever still holds one holds nothing.
  void End() {
    Clock().Unschedule(this, kTimeOut);
    wasHeld_ = false;
  }

 private:
  static engine::Scheduler& Clock() { return engine::Director::Get().GetScheduler(); }

  void OnTimeOut(float) {
    wasHeld_ = true;
    const Ref<Tile> tile = tile_.Lock();
    // What it opens would come up over the next page.
    if (tile && IsPageStaying(*tile)) held_(tile.get());
  }
  static constexpr auto kTimeOut = static_cast<engine::Selector>(&HoldPress::OnTimeOut);

  std::function<void(Tile*)> tapped_, held_;
  WeakRef<Tile> tile_;
  bool wasHeld_ = false;  // during this touch
};
