#include "game/ui/tile_grid.h"

#include "engine/base/window_size.h"

TileGridBase::TileGridBase(engine::Node* list, TileSteps steps)
    : container_(MakeRef<engine::Node>()), list_(list), steps_(steps) {
  const float scale = engine::GetUiScale();
  for (float* length : {&steps_.left, &steps_.top, &steps_.width, &steps_.height}) *length *= scale;
  list->AppendChild(container_.get());
}

bool TileGridBase::SetMargin(const std::string& name, float value) {
  if (name == "left_margin") return steps_.left = value, true;
  if (name == "top_margin") return steps_.top = value, true;
  if (name == "width_margin") return steps_.width = value, true;
  if (name == "height_margin") return steps_.height = value, true;
  return false;
}

void TileGridBase::Place(engine::Node* tile, size_t index) {
  tile->SetScale(engine::GetUiScale());
  tile->SetPosition(steps_.left + static_cast<float>(index % 5) * steps_.width,
                    steps_.top + static_cast<float>(index / 5) * steps_.height);
  container_->AppendChild(tile);
}

engine::ScrollView* TileGridBase::GetScrollView() const {
  return dynamic_cast<engine::ScrollView*>(list_->GetParent());
}

void TileGridBase::ResetPosition() {
  const auto& tiles = container_->GetChildren();
  const float height = tiles.empty() ? 0 : -tiles.back()->GetPositionY();
  container_->SetPosition(0, height);
  if (engine::ScrollView* view = GetScrollView()) {
    view->SetScrollContentSize({view->GetScrollContentSize().width, height});
    view->SetContentOffset(view->GetMinimumOffset());
  }
}
