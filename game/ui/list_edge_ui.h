#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/layout/node_loader.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"

// What a list shows besides its rows: a thumb at its right edge while there is more than fits, and a word
// when there is nothing in it. It watches the scroll view that stands beside it in the layout.
class ListEdgeUi : public engine::Layer, public BoundLayout {
 public:
  void SetEmptyCaption(const std::string& captionId);
  void SetMargin(float units) { margin_ = units; }  // from the view's right edge to the thumb

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void Update(float);

  std::string emptyCaption_;
  float margin_ = 0;
  Ref<engine::NineSliceSprite> thumb_;
  Ref<engine::Node> nothing_;
  Ref<engine::TextLabel> nothingLabel_;
};

// Takes the caption's id from the layout's "empty", and "margin".
class ListEdgeUiLoader : public engine::LoaderOf<ListEdgeUi> {
 public:
  bool HandleFloatProperty(engine::Node* node, const std::string& name, float value) override;
  bool HandleStringProperty(engine::Node* node, const std::string& name, const std::string& value) override;
};
