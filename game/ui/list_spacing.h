#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "engine/layout/node_loader.h"

// A list whose layout may set the distances of its rows: width from the left edge, height between two rows,
// in design units.
class ListSpacing {
 public:
  virtual ~ListSpacing() = default;
  void SetSpacing(engine::Size spacing) { spacing_ = spacing; }
  engine::Size GetSpacing() const { return spacing_; }

 private:
  engine::Size spacing_;
};

// Makes lists from layouts and takes "btn_left_margin" and "btn_down_margin".
template <class List>
class ListLoaderOf : public engine::LoaderOf<List> {
 public:
  bool HandleFloatProperty(engine::Node* node, const std::string& name, float value) override {
    auto* list = dynamic_cast<ListSpacing*>(node);
    if (!list) return false;
    engine::Size spacing = list->GetSpacing();
    if (name == "btn_left_margin") {
      spacing.width = value;
    } else if (name == "btn_down_margin") {
      spacing.height = value;
    } else {
      return engine::LoaderOf<List>::HandleFloatProperty(node, name, value);
    }
    list->SetSpacing(spacing);
    return true;
  }
};
