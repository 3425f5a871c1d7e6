#pragma once

#include "engine/draw/label.h"
#include "game/ui/layout_binder.h"

// What a character adds to gold and score. For a costume that the player lacks it says what would change.
class CharacterBonusPanel {
 public:
  void Bind(LayoutBinder& layout);
  void Init();
  void Show(int character);

 private:
  struct Bonus {
    Ref<engine::TextLabel> value, caption;                     // what counts
    Ref<engine::TextLabel> current, currentCaption, upgraded;  // what a new costume changes
  };

  Bonus gold_, score_;
  Ref<engine::Node> comparison_, noChange_, upgrade_;
  Ref<engine::TextLabel> noChangeLabel_;
};
