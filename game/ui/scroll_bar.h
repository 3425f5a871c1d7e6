#pragma once

#include <array>
#include <functional>
#include <limits>
#include <vector>

#include "engine/draw/nine_slice.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"

enum class ScrollDirectionType : int { kUp = 0, kDown = 1 };

// Watches a scroll view and tells once when it has scrolled past a part of its content: 1 is the top, 0 the
// bottom. It lays out a track and a thumb too, but keeps itself invisible.
class ScrollBarUi : public engine::Layer, public BoundLayout {
 public:
  using Callback = std::function<void()>;

  static Ref<ScrollBarUi> CreateScrollBar(engine::Node* parent, engine::ScrollView* scrollView,
                                          float rightMargin);
  // The one that the list of a page has.
  static Ref<ScrollBarUi> AddToPage(engine::Node* page, engine::ScrollView* list);
  void Init(engine::ScrollView* scrollView);

  // Fires when the view comes down to `fraction` after it was above it.
  void AddPercentTriggerEvent(float fraction, Callback callback);
  // Fires when the view is past `fraction` while it moves in this direction; at rest counts as down.
  void PercentTriggerEvent(ScrollDirectionType direction, float fraction, Callback callback);
  void ClearEvent();  // those with a direction
  // On windows between the two layout shapes, the view grows down to the bottom edge.
  void ConvertToPlatformRatio();

 private:
  struct EventData {
    float fraction;
    Callback callback;
    bool armed = false;  // those without a direction: the view was above the fraction
  };

  void Bind(LayoutBinder& layout) override;
  void Update(float dt);
  void LayOut(engine::ScrollView* scrollView);

  float rightMargin_ = 35;
  WeakRef<engine::ScrollView> scrollView_;
  Ref<engine::NineSliceSprite> track_, thumb_;
  std::vector<EventData> triggers_;
  std::array<std::vector<EventData>, 2> directionTriggers_;
  float lastOffset_ = std::numeric_limits<float>::lowest();
};
