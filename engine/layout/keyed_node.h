#pragma once

#include <array>
#include <vector>

#include "engine/draw/atlas.h"
#include "engine/layout/layout_file.h"
#include "engine/scene/node.h"

namespace engine {

// A position, scale, angle, colour and so on, as plain numbers; of a picture or a sequence its place
// in the property's list.
using Pose = std::array<float, 3>;

// One property of one node that the sequences of a layout move.
class KeyedNode {
 public:
  KeyedNode() = default;
  KeyedNode(const KeyedProperty& property, Node* node, Size parentSize);

  Pose Resolve(const LayoutKey& key) const;
  const Pose& GetOwn() const { return own_; }  // what the file says outside of sequences
  Pose Read() const;
  void Write(const Pose& pose) const;
  bool CanGlide() const {
    return id_ != PropertyId::kVisible && id_ != PropertyId::kPicture && id_ != PropertyId::kSequence;
  }

 private:
  WeakRef<Node> node_;
  PropertyId id_{};
  LayoutCorner corner_;
  Size parentSize_;
  Pose own_{};
  std::vector<AtlasFrame> pictures_;
  std::vector<std::string> sequences_;
};

}  // namespace engine
