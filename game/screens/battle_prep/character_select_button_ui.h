#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A costume to choose for the pilot whom the characters' page shows.
class CharacterSelectButtonUi : public engine::Node, public BoundLayout {
 public:
  using Callback = std::function<void(int character)>;

  void SetData(int character);
  void SetVisibleSelectedMark(bool selected);
  void SetVisibleUsingMark(bool visible) { usingMark_->SetVisible(visible); }
  void SetVisibleLockMark(bool visible) { lock_->SetVisible(visible); }
  int GetCharacterIdx() const { return character_; }
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) { button_->SetTouchEnabled(enabled); }

  engine::Color normalColor{255, 255, 255}, selectedColor{255, 255, 255};  // of the name; the layout's choice

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector();

  Ref<ZoomControlButtonUi> button_;
  Ref<engine::TextLabel> name_;
  Ref<engine::Sprite> ground_, selectedMark_, usingMark_, lock_;
  int character_ = 0;
  Callback callback_;
};

// Takes the name's colours from the layout: "label_normal_color_r" to "label_select_color_b".
class CharacterSelectButtonUiLoader : public engine::LoaderOf<CharacterSelectButtonUi> {
 public:
  bool HandleIntProperty(engine::Node* node, const std::string& name, int value) override;
};
