#include "game/ui/scroll_bar.h"

#include <utility>

#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"
#include "game/ui/window_shape.h"

namespace {

// Triggers fire once. A callback may add triggers or clear the list. The walk ends with the trigger that was
// the last when it fired, for most register themselves again.
template <class Triggers, class Fires>
void FireTriggers(Triggers& triggers, Fires fires) {
  for (size_t i = 0; i < triggers.size();) {
    if (!fires(triggers[i])) {
      ++i;
      continue;
    }
    const bool isLast = i + 1 == triggers.size();
    const ScrollBarUi::Callback callback = std::move(triggers[i].callback);
    triggers.erase(triggers.begin() + i);
    callback();
    if (isLast) return;
  }
}

}  // namespace

Ref<ScrollBarUi> ScrollBarUi::CreateScrollBar(engine::Node* parent, engine::ScrollView* scrollView,
                                              float rightMargin) {
  engine::LayoutOptions options;
  options.parentSize = engine::Size{10, 333};
  const Ref<engine::Node> root = engine::ReadLayout("Graphics/Lobby/UI/CCB/1_5/scrollbar.ccbi", options);
  // A list without its bar would never load further rows, so a missing layout only costs the picture.
  Ref<ScrollBarUi> bar = dynamic_cast<ScrollBarUi*>(root.get());
  if (!bar) {
    bar = engine::MakeInitialised<ScrollBarUi>();
    bar->LoadWithoutLayout();
  }

  // While a screen is being loaded its scroll view often has no grandparent yet.
  const engine::Node* above = scrollView->GetParent() ? scrollView->GetParent()->GetParent() : nullptr;
  parent->AppendChild(bar.get(), above ? above->GetZOrder() + 1 : 1);
  bar->rightMargin_ = rightMargin;
  bar->Init(scrollView);
  return bar;
}

Ref<ScrollBarUi> ScrollBarUi::AddToPage(engine::Node* page, engine::ScrollView* list) {
  const Ref<ScrollBarUi> bar = CreateScrollBar(page, list, 35);
  bar->SetZOrder(-1);
  bar->ConvertToPlatformRatio();
  return bar;
}

void ScrollBarUi::Bind(LayoutBinder& layout) {
  layout.Bind("bg_conn", track_);
  layout.Bind("thumb_conn", thumb_);
}

void ScrollBarUi::Init(engine::ScrollView* scrollView) {
  scrollView_ = scrollView;
  track_->SetAnchor({0, 1});
  thumb_->SetAnchor({0, 1});
  thumb_->SetPosition(0, 0);
  Schedule(&ScrollBarUi::Update);
}

void ScrollBarUi::AddPercentTriggerEvent(float fraction, Callback callback) {
  triggers_.push_back({fraction, std::move(callback)});
}

void ScrollBarUi::PercentTriggerEvent(ScrollDirectionType direction, float fraction, Callback callback) {
  directionTriggers_[static_cast<size_t>(direction)].push_back({fraction, std::move(callback)});
}

void ScrollBarUi::ClearEvent() {
  for (std::vector<EventData>& triggers : directionTriggers_) triggers.clear();
}

void ScrollBarUi::ConvertToPlatformRatio() {
  const Ref<engine::ScrollView> view = scrollView_.Lock();
  const float extra = GetExtraWindowHeight();
  if (!view || extra == 0) return;
  const engine::Size size = view->GetViewSize();
  view->SetViewSize({size.width, size.height + extra});
  view->SetPositionY(view->GetPositionY() - extra);
}

void ScrollBarUi::Update(float) {
  SetVisible(false);
  const Ref<engine::ScrollView> view = scrollView_.Lock();
  if (!view || !view->IsVisible() || !GetParent() || !GetParent()->IsVisible()) return;
  LayOut(view.get());

  const float ratio = view->GetViewSize().height / view->GetScrollContentSize().height;
  if (!(ratio < 1)) return;
  const float offset = view->GetContentOffset().y;
  const float position = offset / view->GetMinimumOffset().y;
  const float full = track_->GetContentSize().height * track_->GetScaleY();
  thumb_->SetScaleY(full * ratio / thumb_->GetContentSize().height);
  thumb_->SetPositionY(-full * (1 - ratio) * (1 - position));
  FireTriggers(triggers_, [position](EventData& trigger) {
    if (trigger.armed) return trigger.fraction >= position;
    trigger.armed = trigger.fraction < position;
    return false;
  });
  const bool isUp = offset < lastOffset_;
  FireTriggers(directionTriggers_[isUp ? 0 : 1], [position, isUp](const EventData& trigger) {
    return isUp ? position >= trigger.fraction : position <= trigger.fraction;
  });
  lastOffset_ = view->GetContentOffset().y;  // what a list moves to make room is no scrolling
}

void ScrollBarUi::LayOut(engine::ScrollView* view) {
  if (!view->GetParent()) return;
  const engine::Vec2 corner = view->GetParent()->GetPosition();
  const engine::Size size = view->GetViewSize();
  const float bottom = corner.y < 0 ? corner.y + engine::GetWindowSize().height : corner.y;
  SetPosition(corner.x + size.width - rightMargin_ * engine::GetUiScale(), bottom + size.height);
  track_->SetScaleY(size.height / GetContentSize().height);
}
