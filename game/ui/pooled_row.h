#pragma once

#include <utility>
#include <vector>

#include "engine/base/window_size.h"
#include "game/ui/ccb_pool.h"
#include "game/ui/widget_parts.h"

// Buttons of one layout side by side, in the middle of their parent. They come from the pool and return to
// it. The layout's anchor is in its middle.
template <class Button>
class PooledRow {
 public:
  PooledRow(const char* file, engine::Size size, float gap)
      : key_(file, size), width_(size.width), gap_(gap) {}
  ~PooledRow() { Clear(); }
  PooledRow(const PooledRow&) = delete;
  PooledRow& operator=(const PooledRow&) = delete;

  // `fill(button, value)` for each value; the row takes the place of the one before.
  template <class Value, class Fill>
  void Show(engine::Node* parent, const std::vector<Value>& values, const Fill& fill) {
    Clear();
    for (const Value& value : values) {
      const Ref<engine::Node> pooled = CCBPool::Get() ? CCBPool::Get()->AcquireCCB(key_) : nullptr;
      const Ref<Button> button = dynamic_cast<Button*>(pooled.get());
      if (!button) continue;
      parent->AppendChild(button.get());
      fill(button.get(), value);
      buttons_.push_back(button);
    }
    PlaceButtons();
  }
  void Clear() {
    for (const auto& button : std::exchange(buttons_, {})) {
      button->SetCallbackFunc(nullptr);
      button->DetachFromParent(false);
      CCBPool::ReleaseCCB(key_, button.get());
    }
  }

  const std::vector<Ref<Button>>& GetButtons() const { return buttons_; }

 private:
  void PlaceButtons() {
    const float scale = engine::GetUiScale();
    std::vector<engine::Node*> nodes;
    for (const auto& button : buttons_) {
      button->SetScale(scale);
      nodes.push_back(button.get());
    }
    PlaceInCenteredRow(nodes, width_ * scale, gap_ * scale);
  }

  CCBPool::Key key_;
  float width_, gap_;
  std::vector<Ref<Button>> buttons_;
};
