/*
 * Drains the SDL event queue and turns it into touches, text for the edited field, back-key calls
 * and changes of the director's state. Mouse and fingers take the same path: the finger gets a
 * small number, its pixel is converted to window coordinates, and a copy of its Touch goes to the
 * dispatcher. While the director is deaf, no finger is added and no touch, text or key is passed
 * on, but known fingers are still moved and removed, so fingers_ stays true to the glass.
 */
#include "engine/input/window_input.h"

#include <SDL.h>

#include <algorithm>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/input/edit_box.h"
#include "engine/input/touch_dispatcher.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

// Marks a free place in sdlFingers_.
constexpr int64_t kNoFinger = INT64_MIN;

// The window may measure in other units than the frame's pixels.
Vec2 FindMousePixel(int x, int y) {
  const Size frame = Director::Get().GetFrameSize();
  int width = 0, height = 0;
  if (SDL_Window* window = SDL_GL_GetCurrentWindow()) SDL_GetWindowSize(window, &width, &height);
  if (width <= 0 || height <= 0) return {static_cast<float>(x), static_cast<float>(y)};
  // In a window 800 wide with a frame of 1600, x = 100 becomes 200. The multiplication must come
  // first, since x / width alone would divide integers and give 0.
  return {x * frame.width / width, y * frame.height / height};
}

// Gathers parents before their children, with strong references, because a layer's handler may
// take others out of the scene.
void CollectKeyLayers(Node* node, std::vector<Ref<Layer>>& layers) {
  if (auto* layer = dynamic_cast<Layer*>(node); layer && layer->IsKeyEnabled()) layers.push_back(layer);
  for (const Ref<Node>& child : node->GetChildren()) CollectKeyLayers(child.get(), layers);
}

// The strong reference keeps the field alive while it works, even if its delegate removes it from
// the scene.
Ref<EditBox> GetEdited() {
  return Director::Get().IsDeaf() ? nullptr : EditBox::GetEdited();
}

}  // namespace

WindowInput& WindowInput::Get() {
  static WindowInput input;
  return input;
}

void WindowInput::ReadEvents() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  Director& director = Director::Get();
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT: director.End(); break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) director.EnterBackground();
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) director.EnterForeground();
        break;
      case SDL_MOUSEBUTTONDOWN:
        // SDL also makes mouse events out of touches. They are left out here, or one finger would
        // arrive twice, as finger 0 and under its own number.
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
          TouchBegan(0, FindMousePixel(event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        // Motion with the button up is harmless: there is no finger 0 then, and MoveFinger finds
        // nothing.
        if (event.motion.which != SDL_TOUCH_MOUSEID)
          TouchMoved(0, FindMousePixel(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
          TouchEnded(0, FindMousePixel(event.button.x, event.button.y));
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: {
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) break;
        const Size frame = director.GetFrameSize();
        const int id = NumberFinger(event.tfinger.fingerId);
        // SDL gives a finger's place as a share of the window, from 0 to 1: 0.5 in a frame 1600
        // wide is pixel 800.
        const Vec2 pixel{event.tfinger.x * frame.width, event.tfinger.y * frame.height};
        if (event.type == SDL_FINGERDOWN) TouchBegan(id, pixel);
        if (event.type == SDL_FINGERMOTION) TouchMoved(id, pixel);
        if (event.type == SDL_FINGERUP) {
          // The place is blanked and not removed, or the numbers of the fingers behind it would
          // shift while they are down.
          sdlFingers_[id - 1] = kNoFinger;
          TouchEnded(id, pixel);
        }
        break;
      }
      case SDL_TEXTINPUT: InsertText(event.text.text); break;
      case SDL_TEXTEDITING: ComposeText(event.edit.text); break;
      case SDL_KEYDOWN:
        switch (event.key.keysym.sym) {
          case SDLK_ESCAPE:
          case SDLK_AC_BACK:
            // A held back key counts once, while a held backspace goes on deleting.
            if (!event.key.repeat) PressBackKey();
            break;
          case SDLK_RETURN:
          case SDLK_KP_ENTER: PressReturn(); break;
          case SDLK_BACKSPACE: PressBackspace(); break;
          default: break;
        }
        break;
      default: break;
    }
  }
}

// The smallest number that no other finger on the glass has; the mouse is finger 0.
int WindowInput::NumberFinger(int64_t finger) {
  // Two fingers get 1 and 2. If the first lifts and a third comes down, that one gets 1, and the
  // second keeps its 2.
  auto place = std::find(sdlFingers_.begin(), sdlFingers_.end(), finger);
  if (place == sdlFingers_.end()) {
    place = std::find(sdlFingers_.begin(), sdlFingers_.end(), kNoFinger);
    if (place == sdlFingers_.end()) place = sdlFingers_.insert(place, kNoFinger);
    *place = finger;
  }
  return 1 + static_cast<int>(place - sdlFingers_.begin());
}

// -- Fingers

Touch* WindowInput::MoveFinger(int id, Vec2 framePixel) {
  auto finger = std::find_if(fingers_.begin(), fingers_.end(), [id](const Touch& f) { return f.id == id; });
  if (finger == fingers_.end()) return nullptr;
  // Must come before the new location is written, or each move would have length zero.
  finger->previous = finger->location;
  finger->location = Director::Get().ToWindowPoint(framePixel);
  finger->locationInView = {finger->location.x, GetWindowSize().height - finger->location.y};
  return &*finger;
}

void WindowInput::TouchBegan(int id, Vec2 framePixel) {
  // INT32_MAX is the id by which a ScrollView knows that it has no finger.
  if (Director::Get().IsDeaf() || id == INT32_MAX) return;
  // A finger of this number whose end was lost is cancelled and removed, so fingers_ holds each id
  // once.
  TouchCancelled(id, framePixel);
  fingers_.push_back({.id = id});
  Touch* finger = MoveFinger(id, framePixel);
  // MoveFinger has filled previous with the empty location of a new entry; without this line the
  // finger would seem to come from there.
  finger->previous = finger->start = finger->location;
  // Handlers may end the scene and with it all fingers.
  const Touch touch = *finger;
  TouchDispatcher::Get().Began(touch);
}

void WindowInput::TouchMoved(int id, Vec2 framePixel) {
  // Also done while deaf, so the first move afterwards does not contain the whole way gone in
  // between.
  Touch* finger = MoveFinger(id, framePixel);
  if (!finger || Director::Get().IsDeaf()) return;
  const Touch touch = *finger;
  TouchDispatcher::Get().Moved(touch);
}

std::optional<Touch> WindowInput::LiftFinger(int id, Vec2 framePixel) {
  Touch* finger = MoveFinger(id, framePixel);
  if (!finger) return std::nullopt;
  const Touch touch = *finger;
  // Removed before the deaf check, or a finger lifted while deaf would stay in the list. The copy
  // above is needed because erasing invalidates the pointer.
  std::erase_if(fingers_, [id](const Touch& f) { return f.id == id; });
  if (Director::Get().IsDeaf()) return std::nullopt;
  return touch;
}

void WindowInput::TouchEnded(int id, Vec2 framePixel) {
  if (auto touch = LiftFinger(id, framePixel)) TouchDispatcher::Get().Ended(*touch);
}

void WindowInput::TouchCancelled(int id, Vec2 framePixel) {
  if (auto touch = LiftFinger(id, framePixel)) TouchDispatcher::Get().Cancelled(*touch);
}

void WindowInput::CancelTouches() {
  TouchDispatcher::Get().CancelAll();
  // Fingers still on the glass are forgotten: their later moves and ends find no entry. Their
  // numbers in sdlFingers_ stay taken until they lift.
  fingers_.clear();
}

// -- Keys

void WindowInput::PressBackKey() {
  const Director& director = Director::Get();
  if (director.IsDeaf() || !director.GetRunningScene()) return;
  std::vector<Ref<Layer>> layers;
  CollectKeyLayers(director.GetRunningScene(), layers);
  // Asked anew for each layer, since the handler before may have removed this one, switched off
  // its keys or made the director deaf.
  for (const Ref<Layer>& layer : layers)
    if (!director.IsDeaf() && layer->IsOnStage() && layer->IsKeyEnabled()) layer->OnBackKey();
}

void WindowInput::InsertText(const std::string& utf8) {
  if (Ref<EditBox> field = GetEdited()) field->InsertText(utf8);
}

void WindowInput::ComposeText(const std::string& utf8) {
  if (Ref<EditBox> field = GetEdited()) field->ComposeText(utf8);
}

void WindowInput::PressReturn() {
  if (Ref<EditBox> field = GetEdited()) field->EndEditing();
}

void WindowInput::PressBackspace() {
  if (Ref<EditBox> field = GetEdited()) field->DeleteBackward();
}

}  // namespace engine
