/*
 * Runs text fields of which at most one, `edited`, takes the keyboard. A tap reaches
 * SendControlEvent, which begins editing; then InsertText, ComposeText and DeleteBackward change
 * the text and RefreshText shows it. Committed text and what the input method is composing are
 * kept apart, and joined for display and when editing stops. EndEditing tells the delegate,
 * whereas leaving the stage stops quietly through StopEditing.
 */
#include "engine/input/edit_box.h"

#include <SDL.h>

#include <cmath>

#include "engine/base/utf8.h"
#include "engine/base/window_size.h"
#include "engine/draw/renderer.h"
#include "engine/input/hit_test.h"

namespace engine {
namespace {

constexpr float kTextMargin = 8;
constexpr float kZoomWhilePushed = 1.05f;
constexpr Color kPlaceHolderColor{150, 150, 150};

EditBox* edited = nullptr;

// Counts characters, not bytes: continuation bytes come free, so none is cut in two. From an a and
// a two-byte é, count 1 keeps one byte and count 2 all three.
std::string KeepCharacters(const std::string& utf8, int count) {
  size_t end = 0;
  while (end < utf8.size() && (IsContinuationByte(utf8[end]) || count-- > 0)) ++end;
  return utf8.substr(0, end);
}

std::string RemoveControlCharacters(std::string text, EditBoxMode mode) {
  std::erase_if(text, [mode](char c) {
    bool isKept = c == '\n' && mode != EditBoxMode::kSingleLine;
    // Bytes of longer characters are 0x80 and up. Where char is signed they would be negative and
    // count as below 0x20 without the cast.
    return !isKept && (static_cast<unsigned char>(c) < 0x20 || c == 0x7F);
  });
  return text;
}

}  // namespace

struct EditBox::State {
  EditBoxDelegate* delegate = nullptr;
  std::string text, composition, placeHolder;
  Color fontColor{0, 0, 0};
  int maximumLength = 0;  // 0 is free
  EditBoxMode mode = EditBoxMode::kAny;
  EditBoxFlag flag = EditBoxFlag::kNone;
  bool zoomOnTouch = true;
  float scaleBeforeZoom = 0;  // 0 while it is not zoomed
  float caretSeconds = 0;
  Ref<TextLabel> label = MakeRef<TextLabel>();

  int GetRoom() const {
    // Text set by SetCaption may be longer than the maximum; the room is then 0, not negative.
    return maximumLength > 0 ? std::max(0, maximumLength - CountCharacters(text)) : INT32_MAX;
  }
};

Ref<EditBox> EditBox::create(Size size, NineSliceSprite* background) {
  Ref<EditBox> box = MakeInitialised<EditBox>();
  if (!box) return nullptr;
  if (background) box->SetBackground(ControlState::kNormal, background);
  box->SetContentSize(size);
  return box;
}

EditBox::EditBox() : state_(std::make_unique<State>()) {
  state_->label->SetAnchor({0, 0.5f});
  state_->label->SetColor(state_->fontColor);
  state_->label->SetVerticalAlignment(TextVerticalAlign::kMiddle);
  AppendChild(state_->label.get());
}

EditBox::~EditBox() {
  if (edited == this) edited = nullptr;
}

std::string EditBox::GetCaption() const {
  return state_->text;
}

void EditBox::SetCaption(const std::string& utf8) {
  state_->text = utf8;
  state_->composition.clear();
  RefreshText();
}

void EditBox::SetFont(const std::string& path, float size) {
  state_->label->SetFont(path);
  state_->label->SetFontSize(size);
  RefreshText();
}

void EditBox::SetFontColor(Color color) {
  state_->fontColor = color;
  RefreshText();
}

void EditBox::SetPlaceHolder(const std::string& text) {
  state_->placeHolder = text;
  RefreshText();
}

void EditBox::SetMaximumLength(int characters) {
  state_->maximumLength = characters;
}

void EditBox::SetInputMode(EditBoxMode mode) {
  state_->mode = mode;
}

void EditBox::SetInputFlag(EditBoxFlag flag) {
  state_->flag = flag;
  RefreshText();
}

void EditBox::SetZoomOnTouch(bool zoom) {
  state_->zoomOnTouch = zoom;
}

void EditBox::SetEditDelegate(EditBoxDelegate* delegate) {
  state_->delegate = delegate;
}

TextLabel* EditBox::GetLabel() const {
  return state_->label.get();
}

bool EditBox::IsEditing() const {
  return edited == this;
}

EditBox* EditBox::GetEdited() {
  return edited;
}

void EditBox::SetContentSize(Size size) {
  ControlButton::SetContentSize(size);
  RefreshText();
}

void EditBox::SetHighlighted(bool highlighted) {
  ControlButton::SetHighlighted(highlighted);
  // Zero marks that no zoom is on, so a second highlight does not zoom again. Scale 1 goes to 1.05
  // and back to exactly 1, as it is stored.
  float& before = state_->scaleBeforeZoom;
  if (highlighted && state_->zoomOnTouch && before == 0) {
    before = GetScale();
    SetScale(before * kZoomWhilePushed);
  } else if (!highlighted && before != 0) {
    SetScale(std::exchange(before, 0));
  }
}

void EditBox::SendControlEvent(unsigned event) {
  Ref<EditBox> self(this);
  ControlButton::SendControlEvent(event);
  // The handlers have run by now and may have taken the field off the stage.
  if (event == kTouchUpInside && IsOnStage()) BeginEditing();
}

void EditBox::BeginEditing() {
  if (IsEditing()) return;
  // The other field is held, as its delegate may let go of it, and it must end before `edited` is
  // set, which ending clears.
  if (Ref<EditBox> other = edited) other->EndEditing();
  edited = this;
  state_->caretSeconds = 0;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
  Schedule(&EditBox::CheckStillThere);
  if (state_->delegate) state_->delegate->OnEditingBegan(this);
  RefreshText();
}

bool EditBox::StopEditing() {
  if (!IsEditing()) return false;
  // Cleared before RefreshText, which then sees a field at rest and can show the place holder.
  edited = nullptr;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
  Unschedule(&EditBox::CheckStillThere);
  // What is still being composed was on the screen, so it counts: a Korean text ends with such a character.
  state_->text += std::exchange(state_->composition, "");
  RefreshText();
  return true;
}

void EditBox::EndEditing() {
  Ref<EditBox> self(this);
  // StopEditing is true just once per editing, so OnReturn comes once even if the delegate calls
  // this again.
  if (StopEditing() && state_->delegate) state_->delegate->OnReturn(this);
}

void EditBox::CheckStillThere(float dt) {
  state_->caretSeconds += dt;
  Size window = GetWindowSize();
  bool isInWindow = GetBoxInWindow().Intersects({0, 0, window.width, window.height});
  // All this can happen without leaving the stage, so OnExit alone would not end the editing.
  if (!IsEnabled() || !IsShown(*this) || !IsTouchable(*this) || !isInWindow) EndEditing();
}

void EditBox::OnExit() {
  StopEditing();
  ControlButton::OnExit();
}

void EditBox::InsertText(const std::string& utf8) {
  if (!IsEditing()) return;
  Ref<EditBox> self(this);
  state_->composition.clear();
  // Control characters go first so that they use up no room. With maximum 5 and text abc,
  // inserting def gives abcde.
  state_->text += KeepCharacters(RemoveControlCharacters(utf8, state_->mode), state_->GetRoom());
  RefreshText();
  if (state_->delegate) state_->delegate->OnTextChanged(this, state_->text);
}

void EditBox::ComposeText(const std::string& utf8) {
  if (!IsEditing()) return;
  // Kept within the room, because StopEditing adds it to the text without asking again.
  state_->composition = KeepCharacters(RemoveControlCharacters(utf8, state_->mode), state_->GetRoom());
  RefreshText();
}

void EditBox::DeleteBackward() {
  // The input method itself takes back what it composes.
  if (!IsEditing() || state_->text.empty() || !state_->composition.empty()) return;
  Ref<EditBox> self(this);
  state_->text = KeepCharacters(state_->text, CountCharacters(state_->text) - 1);
  RefreshText();
  if (state_->delegate) state_->delegate->OnTextChanged(this, state_->text);
}

void EditBox::RefreshText() {
  TextLabel& label = *state_->label;
  std::string shown = state_->text + state_->composition;
  if (state_->flag == EditBoxFlag::kPassword) shown = std::string(CountCharacters(shown), '*');
  bool isPlaceHolder = shown.empty() && !IsEditing();
  label.SetCaption(isPlaceHolder ? state_->placeHolder : shown);
  label.SetColor(isPlaceHolder ? kPlaceHolderColor : state_->fontColor);

  // A text of fixed dimensions fills the field from its left edge; a free one may be longer than the field,
  // whose end then shows.
  Size size = GetContentSize();
  bool isFree = label.GetDimensions().width == 0;
  float overhang = label.GetContentSize().width + 2 * kTextMargin - size.width;
  // With a field 200 wide and letters 230, the overhang is 46 and x is -38: the text ends at 192,
  // the margin before the right edge. At rest it begins at 8.
  float x = !isFree ? 0 : IsEditing() && overhang > 0 ? kTextMargin - overhang : kTextMargin;
  label.SetPosition(x, size.height / 2);
}

void EditBox::Draw(Renderer& renderer) {
  ControlButton::Draw(renderer);
  if (!IsEditing()) return;
  const TextLabel& label = *state_->label;
  Rect letters = label.GetTextBox();
  Vec2 start = label.GetTransformToParent().Apply({letters.x, 0});
  float height = label.GetFontSize() * 1.1f;
  float bottom = (GetContentSize().height - height) / 2;
  if (!state_->composition.empty()) {
    renderer.FillRect({start.x, bottom, letters.width, 2}, state_->fontColor, 255);
  }
  // Shown in the first half of each second: at 2.3 yes, at 2.7 no. BeginEditing sets the time to
  // 0, so the caret appears at once.
  if (std::fmod(state_->caretSeconds, 1.0f) < 0.5f) {
    renderer.FillRect({start.x + letters.width + 1, bottom, 2, height}, state_->fontColor, 255);
  }
}

}  // namespace engine
