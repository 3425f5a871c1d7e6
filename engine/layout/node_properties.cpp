/*
 * Carries the parsed properties of a layout element over to a node. SetNodeProperties asks once
 * for the node's class, then offers each property to the setter of that class and after it to the
 * one for all nodes; each setter passes over the ids it does not know. Pictures take their own way
 * through LoadLayoutPicture and ShowPicture, except on buttons, and particle settings are set
 * together before the loop. The language's font and the path converter are shared by all calls.
 */
#include "engine/layout/node_properties.h"

#include <algorithm>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/draw/particle_system.h"
#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "engine/layout/layout_reader.h"
#include "engine/layout/node_class.h"
#include "engine/layout/particle_properties.h"
#include "engine/storage/resource_config.h"

namespace engine {
namespace {

constexpr float kLargestFont = 400;

// The language's font takes the place of every font that a layout names.
const std::string& LanguageFont() {
  return Director::Get().GetResourceConfigData().GetLanguageFontPath();
}

// A static inside a function exists by its first use, whichever file asks first. It stays empty
// until SetLayoutPathConverter fills it, so callers test it before the call.
std::function<std::string(const std::string&)>& PathConverter() {
  static std::function<std::string(const std::string&)> converter;
  return converter;
}

Size ResolveSize(const LayoutValue& value, Size parentSize) {
  return {value.numbers[0].Resolve(parentSize.width, GetUiScale()),
          value.numbers[1].Resolve(parentSize.height, GetUiScale())};
}

// The parent's size is given as 0, since a font has no parent length to count from. The result
// stays within 1 and kLargestFont: a resolved 0 gives 1, and 650 gives 400.
float ResolveFontSize(const LayoutValue& value) {
  return std::clamp(value.numbers[0].Resolve(0, GetUiScale()), 1.f, kLargestFont);
}

void SetNodeProperty(Node& node, const LayoutProperty& property, LayoutCorner corner, Size parentSize) {
  const LayoutValue& value = property.value;
  switch (property.id) {
    case PropertyId::kAnchor: node.SetAnchor({value.GetNumber(0), value.GetNumber(1)}); break;
    case PropertyId::kSize: node.SetContentSize(ResolveSize(value, parentSize)); break;
    case PropertyId::kScale: {
      // ResolveSize just reads the two factors here; the empty parent size keeps the parent's
      // measures out of the scale.
      Size scale = ResolveSize(value, {});
      node.SetScale(scale.width, scale.height);
      break;
    }
    case PropertyId::kRotation: node.SetRotation(value.GetNumber()); break;
    case PropertyId::kPosition:
      node.SetPosition(ResolvePosition(value.numbers.data(), corner, parentSize));
      break;
    case PropertyId::kVisible: node.SetVisible(value.IsTrue()); break;
    // The number has to lie within 0 to 255, as the cast keeps just the low eight bits.
    case PropertyId::kOpacity: node.SetOpacity(static_cast<uint8_t>(value.GetInteger())); break;
    case PropertyId::kGroupOpacity: node.SetGroupOpacity(static_cast<uint8_t>(value.GetInteger())); break;
    case PropertyId::kColor: node.SetColor(value.GetColor()); break;
    case PropertyId::kTag: node.SetTag(value.GetInteger()); break;
    case PropertyId::kZ: node.SetZOrder(value.GetInteger()); break;
    case PropertyId::kTouch: node.SetTouchEnabled(value.IsTrue()); break;
    default: break;
  }
}

void SetSpriteProperty(Sprite& sprite, const LayoutProperty& property) {
  // A false value leaves the sprite's blend function as it is.
  if (property.id == PropertyId::kAdditive && property.value.IsTrue())
    sprite.SetBlendFunction(kBlendAdditive);
}

Insets GetInsets(const LayoutValue& value) {
  return {value.GetNumber(0), value.GetNumber(1), value.GetNumber(2), value.GetNumber(3)};
}

void SetNineSliceProperty(NineSliceSprite& sprite, const LayoutProperty& property) {
  if (property.id == PropertyId::kSlice) sprite.SetInsets(GetInsets(property.value));
}

void SetTextLabelProperty(TextLabel& label, const LayoutProperty& property, Size parentSize) {
  const LayoutValue& value = property.value;
  switch (property.id) {
    case PropertyId::kFont:
      // With a language font, the layout's own font is passed over; SetNodeProperties has set the
      // language's font before the first property comes here.
      if (LanguageFont().empty()) label.SetFont(value.text);
      break;
    case PropertyId::kFontSize: label.SetFontSize(ResolveFontSize(value)); break;
    case PropertyId::kAlign: label.SetAlignment(static_cast<TextAlign>(value.GetInteger())); break;
    case PropertyId::kVerticalAlign:
      label.SetVerticalAlignment(static_cast<TextVerticalAlign>(value.GetInteger()));
      break;
    case PropertyId::kOutline: label.SetOutline(value.GetColor()); break;
    case PropertyId::kShrink: label.SetShrinks(value.IsTrue()); break;
    case PropertyId::kDimensions: label.SetDimensions(ResolveSize(value, parentSize)); break;
    case PropertyId::kText: label.SetCaption(value.text); break;
    default: break;
  }
}

void SetBitmapLabelProperty(BitmapLabel& label, const LayoutProperty& property, Size parentSize) {
  const LayoutValue& value = property.value;
  switch (property.id) {
    // Unlike a text label, a bitmap label takes the layout's font even when the language has one.
    case PropertyId::kFont: label.SetFont(value.text); break;
    case PropertyId::kAlign: label.SetAlignment(static_cast<TextAlign>(value.GetInteger())); break;
    // Just the width is used; the height is resolved along with it and dropped.
    case PropertyId::kDimensions: label.SetWidth(ResolveSize(value, parentSize).width); break;
    case PropertyId::kText: label.SetCaption(value.text); break;
    default: break;
  }
}

void SetButtonPicture(ControlButton& button, ControlState state, const LayoutValue& picture) {
  AtlasFrame frame;
  // When the picture can't be loaded, the button keeps the background it had for that state.
  if (LoadLayoutPicture(picture, frame)) button.SetBackground(state, NineSliceSprite::create(frame).get());
}

void SetButtonProperty(ControlButton& button, const LayoutProperty& property, Size parentSize) {
  const LayoutValue& value = property.value;
  switch (property.id) {
    case PropertyId::kPicture: SetButtonPicture(button, ControlState::kNormal, value); break;
    case PropertyId::kPictureHighlighted: SetButtonPicture(button, ControlState::kHighlighted, value); break;
    case PropertyId::kPictureDisabled: SetButtonPicture(button, ControlState::kDisabled, value); break;
    // Reaches just the backgrounds that exist by now. A picture that follows in the element brings
    // a new sprite without these insets, so the pictures have to come before the slice.
    case PropertyId::kSlice:
      for (ControlState state :
           {ControlState::kNormal, ControlState::kHighlighted, ControlState::kDisabled}) {
        if (NineSliceSprite* background = button.GetBackground(state))
          background->SetInsets(GetInsets(value));
      }
      break;
    // The title goes through the text label's setter, so the rule about the language's font holds
    // for buttons too.
    case PropertyId::kFont:
    case PropertyId::kFontSize:
    case PropertyId::kOutline: SetTextLabelProperty(*button.GetTitleLabel(), property, parentSize); break;
    // Colours the title alone; kColor goes to the button itself through SetNodeProperty.
    case PropertyId::kTitleColor: button.GetTitleLabel()->SetColor(value.GetColor()); break;
    case PropertyId::kEnabled: button.SetEnabled(value.IsTrue()); break;
    default: break;
  }
}

void SetScrollViewProperty(ScrollView& view, const LayoutProperty& property) {
  const LayoutValue& value = property.value;
  switch (property.id) {
    case PropertyId::kDirection: view.SetDirection(static_cast<ScrollDirection>(value.GetInteger())); break;
    case PropertyId::kBounce: view.SetBounce(value.IsTrue()); break;
    case PropertyId::kClip: view.SetClipping(value.IsTrue()); break;
    default: break;
  }
}

// Starts from the system's present settings, changes what the element names and sets the result
// once, so that unnamed settings keep their values.
void SetParticleProperties(ParticleSystem& system, const LayoutElement& element) {
  ParticleSettings settings = system.GetSettings();
  for (const LayoutProperty& property : element.properties) {
    if (property.id == PropertyId::kParticles) {
      SetParticleProperty(settings, property.particleProperty, property.value);
    } else if (property.id == PropertyId::kAdditive) {
      settings.additive = property.value.IsTrue();
    }
  }
  system.SetSettings(settings);
}

}  // namespace

// An empty function turns the conversion off again.
void SetLayoutPathConverter(std::function<std::string(const std::string&)> converter) {
  PathConverter() = std::move(converter);
}

// A right or top corner shifts the origin by the parent's full size, so offsets from there are
// usually negative: in a parent 200 wide, an x that resolves to -30 gives 170 from the right and
// -30 from the left.
Vec2 ResolvePosition(const Measure* xy, LayoutCorner corner, Size parentSize) {
  return {xy[0].Resolve(parentSize.width, GetUiScale()) + (corner.right ? parentSize.width : 0),
          xy[1].Resolve(parentSize.height, GetUiScale()) + (corner.top ? parentSize.height : 0)};
}

bool LoadLayoutPicture(const LayoutValue& picture, AtlasFrame& frame) {
  if (picture.text.empty()) return false;
  bool converts = picture.inLanguageFolder && PathConverter();
  // One branch yields a temporary string, so the whole expression does, and the reference keeps
  // that string alive to the end of the function.
  const std::string& path = converts ? PathConverter()(picture.text) : picture.text;
  // With a frame name, the path is that of an atlas. Without one, the whole texture becomes the
  // frame: a texture of 64 by 32 gives the rectangle 0, 0, 64, 32, not rotated.
  if (!picture.frame.empty()) return AtlasCache::Get().FindFrame(path, picture.frame, frame);
  frame.texture = TextureCache::Get().Load(path);
  // By now the frame's texture is overwritten with null, so callers must not use the frame after a
  // false.
  if (!frame.texture) return false;
  frame.untrimmedSize = frame.texture->GetSize();
  frame.rect = {0, 0, frame.untrimmedSize.width, frame.untrimmedSize.height};
  frame.rotated = false;
  return true;
}

// The casts rest on GetNodeClass, which has matched the node's dynamic type. Classes without a
// case are left as they are.
void ShowPicture(Node& node, const AtlasFrame& frame) {
  switch (GetNodeClass(node)) {
    case kSpriteNode: static_cast<Sprite&>(node).SetFrame(frame); break;
    case kNineSliceNode: {
      static_cast<NineSliceSprite&>(node).SetFrame(frame);
      // Takes the picture's size just when the node has none, so a size that was set before stays.
      if (node.GetContentSize() == Size{}) node.SetContentSize(frame.untrimmedSize);
      break;
    }
    case kControlButtonNode: {
      auto& button = static_cast<ControlButton&>(node);
      // Changes the frame of an existing background and makes no new one, so a button without a
      // normal background shows nothing new.
      if (NineSliceSprite* background = button.GetBackground(ControlState::kNormal))
        background->SetFrame(frame);
      break;
    }
    case kParticleNode: static_cast<ParticleSystem&>(node).SetFrame(frame); break;
    default: break;
  }
}

void SetNodeProperties(Node& node, const LayoutElement& element, Size parentSize) {
  NodeClass nodeClass = GetNodeClass(node);
  // Comes before the loop, so a picture among the properties is set on top of the finished
  // settings.
  if (nodeClass == kParticleNode) SetParticleProperties(static_cast<ParticleSystem&>(node), element);
  // Has to come before the loop as well: the font property is skipped then, and a label whose
  // layout names no font still gets the language's.
  if (!LanguageFont().empty()) {
    if (nodeClass == kTextLabelNode) static_cast<TextLabel&>(node).SetFont(LanguageFont());
    if (nodeClass == kControlButtonNode) {
      static_cast<ControlButton&>(node).GetTitleLabel()->SetFont(LanguageFont());
    }
  }

  for (const LayoutProperty& property : element.properties) {
    // A button's picture goes on to SetButtonProperty, which creates the background that
    // ShowPicture would need to find.
    if (property.id == PropertyId::kPicture && nodeClass != kControlButtonNode) {
      AtlasFrame frame;
      if (LoadLayoutPicture(property.value, frame)) ShowPicture(node, frame);
      // A picture is finished here, whether it could be loaded or not; a failed one leaves the
      // node unchanged.
      continue;
    }
    switch (nodeClass) {
      case kSpriteNode: SetSpriteProperty(static_cast<Sprite&>(node), property); break;
      case kNineSliceNode: SetNineSliceProperty(static_cast<NineSliceSprite&>(node), property); break;
      case kTextLabelNode: SetTextLabelProperty(static_cast<TextLabel&>(node), property, parentSize); break;
      case kBitmapLabelNode:
        SetBitmapLabelProperty(static_cast<BitmapLabel&>(node), property, parentSize);
        break;
      case kControlButtonNode:
        SetButtonProperty(static_cast<ControlButton&>(node), property, parentSize);
        break;
      case kScrollViewNode: SetScrollViewProperty(static_cast<ScrollView&>(node), property); break;
      default: break;
    }
    // Runs for each property that gets this far, also those that the class setter has used, since
    // one id can concern both.
    SetNodeProperty(node, property, element.corner, parentSize);
  }
}

}  // namespace engine
