/*
 * Turns touches into events for handlers and shows the background and title of the current state.
 * The touch methods first change the highlight and then send the event, so handlers find the new
 * state. Changes of state, picture, title or size end in RefreshLook, which chooses what is
 * visible. A handler may clear the list or let go of the button while it runs, so SendControlEvent
 * holds references to both the button and the handler.
 */
#include "engine/input/control_button.h"

#include "engine/input/hit_test.h"
#include "engine/input/scroll_view.h"

namespace engine {
namespace {

constexpr int kBackgroundZOrder = -1;

// The finger moves a list that the button lies in, so letting go is no tap.
bool IsScrolled(const Node& button) {
  // The list may be several levels up, so the whole chain of parents is asked.
  for (Node* parent = button.GetParent(); parent; parent = parent->GetParent()) {
    if (auto* view = dynamic_cast<ScrollView*>(parent); view && view->HasBegunToScroll()) return true;
  }
  return false;
}

// Buttons close by a dark grey tint. With it alone an orange one would turn brown, and its picture's words
// could not be read.
bool IsClosed(Color color) {
  // (100, 100, 100) and black are closed; (128, 128, 128) and colours with unequal parts are not.
  return color.r == color.g && color.g == color.b && color.r < 128;
}

void Tint(const Ref<NineSliceSprite>& background, Color color) {
  if (!background) return;
  background->SetColor(color);
  // The null takes the grey shader off again when the button opens.
  background->SetShader(IsClosed(color) ? ShaderCache::Get().GetGrey() : nullptr);
}

}  // namespace

struct ControlButton::Handler : Object {
  Handler(ControlHandler call, unsigned eventMask) : call(std::move(call)), eventMask(eventMask) {}
  ControlHandler call;
  unsigned eventMask;
};

Ref<ControlButton> ControlButton::create() {
  return MakeInitialised<ControlButton>();
}

Ref<ControlButton> ControlButton::create(NineSliceSprite* background) {
  Ref<ControlButton> button = create();
  if (button) button->SetBackground(ControlState::kNormal, background);
  return button;
}

ControlButton::ControlButton() : titleLabel_(MakeRef<TextLabel>()) {
  touchEnabled_ = true;
  SetAnchor({0.5f, 0.5f});
  AppendChild(titleLabel_.get());
}

ControlButton::~ControlButton() = default;

void ControlButton::AddHandler(ControlHandler handler, unsigned eventMask) {
  // Calling an empty function would throw, so it is left out here.
  if (handler) handlers_.push_back(MakeRef<Handler>(std::move(handler), eventMask));
}

void ControlButton::RemoveAllHandlers() {
  handlers_.clear();
}

void ControlButton::SendControlEvent(unsigned event) {
  Ref<ControlButton> self(this);  // a handler may destroy the screen on which the button stands
  // Handlers added during the event wait for the next one. The second test in the loop is for
  // removal: if the first of three clears the list, the loop ends at i = 1.
  size_t count = handlers_.size();
  for (size_t i = 0; i < count && i < handlers_.size(); ++i) {
    Ref<Handler> handler = handlers_[i];
    if (handler->eventMask & event) handler->call(this, event);
  }
}

void ControlButton::SetEnabled(bool enabled) {
  enabled_ = enabled;
  RefreshLook();
}

void ControlButton::SetHighlighted(bool highlighted) {
  highlighted_ = highlighted;
  RefreshLook();
}

ControlState ControlButton::GetState() const {
  // Disabled wins, even while the finger is still on the button.
  if (!enabled_) return ControlState::kDisabled;
  return highlighted_ ? ControlState::kHighlighted : ControlState::kNormal;
}

void ControlButton::SetBackground(ControlState state, NineSliceSprite* background) {
  // The slot is changed first, so that the search below finds the old picture only where another
  // state uses it.
  Ref<NineSliceSprite> old = std::exchange(backgrounds_[static_cast<size_t>(state)], background);
  if (old == background) return;
  // One picture may serve several states.
  if (old && std::find(backgrounds_.begin(), backgrounds_.end(), old) == backgrounds_.end()) {
    DetachChild(old.get());
  }
  if (background && background->GetParent() != this) {
    background->SetAnchor({0.5f, 0.5f});
    // SetColor and SetOpacity reached the pictures there at the time; a newcomer has to catch up.
    Tint(background, GetColor());
    background->SetOpacity(GetOpacity());
    AppendChild(background, kBackgroundZOrder);
  }
  // The first picture gives a button without size its own; later ones are stretched to what is
  // there.
  if (background && GetContentSize() == Size{}) SetContentSize(background->GetPictureSize());
  RefreshLook();
}

NineSliceSprite* ControlButton::GetBackground(ControlState state) const {
  return backgrounds_[static_cast<size_t>(state)].get();
}

bool ControlButton::SetPicture(ControlState state, const std::string& path) {
  Ref<NineSliceSprite> background = NineSliceSprite::create(path);
  if (background) SetBackground(state, background.get());
  return background != nullptr;
}

void ControlButton::SetTitle(ControlState state, const std::string& text) {
  titles_[static_cast<size_t>(state)] = text;
  RefreshLook();
}

std::string ControlButton::GetTitle(ControlState state) const {
  return titles_[static_cast<size_t>(state)];
}

void ControlButton::SetColor(Color color) {
  Node::SetColor(color);
  titleLabel_->SetColor(color);
  // Hidden ones too, so a change of state needs no new tint.
  for (const Ref<NineSliceSprite>& background : backgrounds_) Tint(background, color);
}

void ControlButton::SetOpacity(uint8_t opacity) {
  Node::SetOpacity(opacity);
  titleLabel_->SetOpacity(opacity);
  for (const Ref<NineSliceSprite>& background : backgrounds_) {
    if (background) background->SetOpacity(opacity);
  }
}

void ControlButton::SetContentSize(Size size) {
  Node::SetContentSize(size);
  RefreshLook();
}

// A state without a picture or title of its own looks like the normal one.
void ControlButton::RefreshLook() {
  size_t state = static_cast<size_t>(GetState());
  // Slot 0 is the normal state. If that is empty too, no background is visible.
  const NineSliceSprite* shown = (backgrounds_[state] ? backgrounds_[state] : backgrounds_[0]).get();
  Vec2 centre{GetContentSize().width / 2, GetContentSize().height / 2};
  for (const Ref<NineSliceSprite>& background : backgrounds_) {
    if (!background) continue;
    background->SetVisible(background == shown);
    background->SetContentSize(GetContentSize());
    background->SetPosition(centre);
  }
  titleLabel_->SetCaption(titles_[state].empty() ? titles_[0] : titles_[state]);
  titleLabel_->SetPosition(centre);
}

bool ControlButton::IsTouchInside(const Touch& touch) const {
  return IsPointInside(*this, touch.location);
}

bool ControlButton::OnTouchBegan(const Touch& touch) {
  if (!enabled_ || !touchEnabled_ || !IsTouchInside(touch)) return false;
  pushed_ = true;
  SetHighlighted(true);
  // Nothing of the button is used after this, as a handler may have let go of it.
  SendControlEvent(kTouchDown);
  return true;
}

void ControlButton::OnTouchMoved(const Touch& touch) {
  // The highlight remembers where the finger was. Moving out, on, and back in sends exit, outside,
  // enter.
  bool isInside = IsTouchInside(touch), wasInside = highlighted_;
  if (isInside != wasInside) SetHighlighted(isInside);
  if (isInside) {
    SendControlEvent(wasInside ? kTouchDragInside : kTouchDragEnter);
  } else {
    SendControlEvent(wasInside ? kTouchDragExit : kTouchDragOutside);
  }
}

void ControlButton::OnTouchEnded(const Touch& touch) {
  pushed_ = false;
  SetHighlighted(false);
  // Scrolling turns even a release inside the button into a cancel.
  if (IsScrolled(*this)) {
    SendControlEvent(kTouchCancel);
  } else {
    SendControlEvent(IsTouchInside(touch) ? kTouchUpInside : kTouchUpOutside);
  }
}

void ControlButton::OnTouchCancelled(const Touch&) {
  pushed_ = false;
  SetHighlighted(false);
  SendControlEvent(kTouchCancel);
}

void ControlButton::OnExit() {
  pushed_ = false;
  if (highlighted_) SetHighlighted(false);
  Node::OnExit();
}

}  // namespace engine
