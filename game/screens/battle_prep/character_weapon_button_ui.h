#pragma once

#include <functional>

#include "engine/draw/sprite.h"
#include "engine/input/control_button.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"

// A weapon in a pilot's wardrobe. One whose costume the player lacks is grey and can't be taken.
class CharacterWeaponButtonUi : public engine::Node, public BoundLayout {
 public:
  using Callback = std::function<void(CharacterWeaponType weapon)>;
  struct Marks {
    bool isInUse = false, isLocked = false, isNew = false;
  };

  // False when there is no such weapon: the button stays empty.
  bool SetButtonUi(int baseCharacter, CharacterWeaponType weapon, const Marks& marks);
  void SetEmptyButton();
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector();

  Ref<engine::ControlButton> button_;
  Ref<engine::Sprite> picture_, lock_;
  Ref<engine::Node> usingMark_, newMark_;
  CharacterWeaponType weapon_ = CharacterWeaponType::kNone;
  bool isLocked_ = false;
  Callback callback_;
};
