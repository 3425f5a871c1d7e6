#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/layout/node_loader.h"

// A label whose layout moves the characters closer together, or further apart.
class NarrowBMFont : public engine::BitmapLabel {
 public:
  void SetPoint(int points) { point_ = points; }

 protected:
  void BuildCharacters() override {
    SetExtraSpacing(point_);
    BitmapLabel::BuildCharacters();
  }

 private:
  int point_ = 0;
};

class NarrowBMFontLoader : public engine::LoaderOf<NarrowBMFont> {
 public:
  bool HandleIntProperty(engine::Node* node, const std::string& name, int value) override {
    if (name != "point") return LoaderOf::HandleIntProperty(node, name, value);
    static_cast<NarrowBMFont*>(node)->SetPoint(value);
    return true;
  }
};
