#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/input/touch.h"
#include "engine/scene/node.h"

namespace engine {

// Bits of an event mask.
enum ControlEvent : unsigned {
  kControlEventNone = 0,
  kTouchDown = 1,
  kTouchDragInside = 2,
  kTouchDragOutside = 4,
  kTouchDragEnter = 8,
  kTouchDragExit = 16,
  kTouchUpInside = 32,
  kTouchUpOutside = 64,
  kTouchCancel = 128,
};

// Game code calls handlers itself too, with no sender and event 0 or 256.
using ControlHandler = std::function<void(Object* sender, unsigned event)>;

enum class ControlState { kNormal, kHighlighted, kDisabled };

// A button: per state a background picture, stretched to the button's own size, and a title.
class ControlButton : public Node {
 public:
  static Ref<ControlButton> create();
  static Ref<ControlButton> create(NineSliceSprite* background);
  ControlButton();
  ~ControlButton() override;

  void AddHandler(ControlHandler handler, unsigned eventMask = kTouchUpInside);
  void RemoveAllHandlers();
  virtual void SendControlEvent(unsigned event);  // to the handlers whose mask has it

  bool IsEnabled() const { return enabled_; }
  virtual void SetEnabled(bool enabled);
  virtual void SetHighlighted(bool highlighted);
  ControlState GetState() const;

  void SetBackground(ControlState state, NineSliceSprite* background);
  NineSliceSprite* GetBackground(ControlState state) const;
  bool SetPicture(ControlState state, const std::string& path);  // never changes size or touch area
  void SetTitle(ControlState state, const std::string& text);
  std::string GetTitle(ControlState state) const;
  TextLabel* GetTitleLabel() const { return titleLabel_.get(); }

  // Both reach the backgrounds and titles.
  void SetColor(Color color) override;
  void SetOpacity(uint8_t opacity) override;
  void SetContentSize(Size size) override;
  bool TakesColor() const override { return true; }
  bool IsKind(Kind kind) const override { return kind == Kind::kNode || kind == Kind::kControlButton; }

  TouchRole GetTouchRole() const override { return TouchRole::kControl; }
  bool OnTouchBegan(const Touch& touch) override;  // may refuse
  void OnTouchMoved(const Touch& touch) override;
  void OnTouchEnded(const Touch& touch) override;
  void OnTouchCancelled(const Touch& touch) override;
  void OnExit() override;  // resets the button without calling handlers
  bool IsTouchInside(const Touch& touch) const;

 protected:
  bool pushed_ = false, highlighted_ = false, enabled_ = true;

 private:
  struct Handler;
  void RefreshLook();

  std::vector<Ref<Handler>> handlers_;
  std::array<Ref<NineSliceSprite>, 3> backgrounds_;
  std::array<std::string, 3> titles_;
  Ref<TextLabel> titleLabel_;
};

}  // namespace engine
