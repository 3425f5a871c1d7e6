/*
 * Draws a scroll thumb and a notice for empty lists beside a scroll view that knows nothing of it.
 * Every frame Update looks for the first scroll view among the direct children of its own parent
 * and places both by that view's box. The margin and the caption come from the layout through the
 * loader, or from the setters.
 */
#include "game/ui/list_edge_ui.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "engine/input/scroll_view.h"
#include "game/data/client_db.h"

namespace {

constexpr float kShortestThumb = 40;

engine::ScrollView* FindScrollView(const engine::Node* parent) {
  for (const auto& child : parent->GetChildren()) {
    if (auto* view = dynamic_cast<engine::ScrollView*>(child.get())) return view;
  }
  return nullptr;
}

}  // namespace

void ListEdgeUi::Bind(LayoutBinder& layout) {
  layout.Bind("thumb", thumb_);
  layout.Bind("nothing", nothing_);
  layout.Bind("nothing_label", nothingLabel_);
}

void ListEdgeUi::OnNodesLoaded() {
  Schedule(&ListEdgeUi::Update);
}

void ListEdgeUi::SetEmptyCaption(const std::string& captionId) {
  if (captionId == emptyCaption_) return;
  emptyCaption_ = captionId;
  // The caption can be set while the layout is still being read, before the node is bound. Hiding
  // the notice makes Update look the text up again, which it does only when the notice appears.
  if (nothing_) nothing_->SetVisible(false);  // the next frame shows the new one
}

void ListEdgeUi::Update(float) {
  const engine::ScrollView* view = GetParent() ? FindScrollView(GetParent()) : nullptr;
  if (!view) return;
  const float content = view->GetScrollContentSize().height, high = view->GetViewSize().height;
  const engine::Rect box = view->GetBoxInParent();
  const bool isLong = view->IsVisible() && content > high;
  thumb_->SetVisible(isLong);
  if (isLong) {
    const float scale = engine::GetUiScale();
    const float length = std::max(high * high / content, kShortestThumb * scale);
    // Clamped so that a list dragged past its end doesn't push the thumb out of the view.
    const float scrolled = std::clamp(view->GetContentOffset().y / view->GetMinimumOffset().y, 0.f, 1.f);
    // `length` is in the parent's units, the thumb's size in its own unscaled ones, hence the
    // division.
    thumb_->SetContentSize({thumb_->GetContentSize().width, length / scale});
    // With a view 400 high and a content of 1600 the thumb is 100 long; scrolled halfway, it
    // stands at box.y + 100 + 300 * 0.5, which is box.y + 250.
    thumb_->SetPosition(box.x + box.width - margin_ * scale, box.y + length + (high - length) * scrolled);
  }
  const bool isEmpty = !emptyCaption_.empty() && view->IsVisible() && content <= 0;
  if (isEmpty && !nothing_->IsVisible()) nothingLabel_->SetCaption(ClientDb::GetCaption(emptyCaption_));
  nothing_->SetVisible(isEmpty);
  nothing_->SetPosition(box.x + box.width / 2, box.y + high / 2);
}

bool ListEdgeUiLoader::HandleFloatProperty(engine::Node* node, const std::string& name, float value) {
  auto* edge = dynamic_cast<ListEdgeUi*>(node);
  // Other names go on to the base loader, or the node would lose its ordinary properties.
  if (!edge || name != "margin") return LoaderOf::HandleFloatProperty(node, name, value);
  edge->SetMargin(value);
  return true;
}

bool ListEdgeUiLoader::HandleStringProperty(engine::Node* node, const std::string& name,
                                            const std::string& value) {
  auto* edge = dynamic_cast<ListEdgeUi*>(node);
  if (!edge || name != "empty") return LoaderOf::HandleStringProperty(node, name, value);
  edge->SetEmptyCaption(value);
  return true;
}
