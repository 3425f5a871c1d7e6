/*
 * Links one animated property to its node. Resolve turns a key from the file into a pose for this
 * parent size and UI scale, Read takes the node's present pose, and Write sets a pose on the node.
 * For pictures and sequences the pose holds an index into lists copied or loaded when the object
 * is made.
 */
#include "engine/layout/keyed_node.h"

#include <algorithm>
#include <cmath>

#include "engine/base/window_size.h"
#include "engine/layout/node_properties.h"
#include "engine/layout/timeline_manager.h"

namespace engine {
namespace {

constexpr float kGlideSeconds = 0.2f;  // into the next pose of a nested file

// Clamped before the cast, so -3 becomes 0 and 300 becomes 255 instead of wrapping round.
uint8_t ToByte(float value) {
  return static_cast<uint8_t>(std::lround(std::clamp(value, 0.f, 255.f)));
}

}  // namespace

KeyedNode::KeyedNode(const KeyedProperty& property, Node* node, Size parentSize)
    : node_(node),
      id_(property.id),
      corner_(property.corner),
      parentSize_(parentSize),
      sequences_(property.sequences) {
  for (const LayoutValue& picture : property.pictures) {
    // A picture that fails to load keeps an empty slot, because keys refer to pictures by index
    // and the later ones must not move up.
    if (!LoadLayoutPicture(picture, pictures_.emplace_back())) pictures_.back() = {};
  }
  // Read needs node_ and id_, which are set by now. For a picture or a sequence it gives 0, the
  // index that the parser reserves for the state outside of keys.
  own_ = Read();
}

Pose KeyedNode::Resolve(const LayoutKey& key) const {
  // Positions depend on the corner and the parent size; the other properties need only the UI
  // scale.
  if (id_ == PropertyId::kPosition) {
    Vec2 position = ResolvePosition(key.numbers.data(), corner_, parentSize_);
    return {position.x, position.y};
  }
  float uiScale = GetUiScale();
  return {key.numbers[0].Resolve(0, uiScale), key.numbers[1].Resolve(0, uiScale),
          key.numbers[2].Resolve(0, uiScale)};
}

Pose KeyedNode::Read() const {
  const Node* node = node_.get();
  // A node that is gone reads as zeros, and Write leaves it alone.
  if (!node) return {};
  switch (id_) {
    case PropertyId::kPosition: return {node->GetPositionX(), node->GetPositionY()};
    case PropertyId::kScale: return {node->GetScaleX(), node->GetScaleY()};
    case PropertyId::kRotation: return {node->GetRotation()};
    case PropertyId::kVisible: return {node->IsVisible() ? 1.f : 0.f};
    case PropertyId::kOpacity: return {static_cast<float>(node->GetOpacity())};
    case PropertyId::kGroupOpacity: return {static_cast<float>(node->GetGroupOpacity())};
    case PropertyId::kColor: {
      Color color = node->GetColor();
      return {static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b)};
    }
    default: return {};
  }
}

void KeyedNode::Write(const Pose& pose) const {
  // The strong reference keeps the node alive until its setter has returned.
  Ref<Node> node = node_.Lock();
  if (!node) return;
  switch (id_) {
    case PropertyId::kPosition: node->SetPosition(pose[0], pose[1]); break;
    case PropertyId::kScale: node->SetScale(pose[0], pose[1]); break;
    case PropertyId::kRotation: node->SetRotation(pose[0]); break;
    case PropertyId::kVisible: node->SetVisible(pose[0] != 0); break;
    case PropertyId::kOpacity: node->SetOpacity(ToByte(pose[0])); break;
    case PropertyId::kGroupOpacity: node->SetGroupOpacity(ToByte(pose[0])); break;
    case PropertyId::kColor: node->SetColor({ToByte(pose[0]), ToByte(pose[1]), ToByte(pose[2])}); break;
    case PropertyId::kPicture: {
      // The index is not checked, so it has to be a whole number from a key or from GetOwn;
      // CanGlide is false for these properties so that callers don't blend them. An empty slot
      // leaves the node's picture as it is.
      const AtlasFrame& picture = pictures_[static_cast<size_t>(pose[0])];
      if (picture.texture) ShowPicture(*node, picture);
      break;
    }
    case PropertyId::kSequence:
      if (node->GetTimeline())
        node->GetTimeline()->RunSequence(sequences_[static_cast<size_t>(pose[0])], kGlideSeconds);
      break;
    default: break;
  }
}

}  // namespace engine
