#include "engine/base/director.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <fstream>
#include <mutex>
#include <optional>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/base/application.h"
#include "engine/base/clock.h"
#include "engine/base/notification_center.h"
#include "engine/base/window_size.h"
#include "engine/draw/font.h"
#include "engine/draw/gl_name.h"
#include "engine/draw/label.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shader_program.h"
#include "engine/draw/texture.h"
#include "engine/input/edit_box.h"
#include "engine/input/touch_dispatcher.h"
#include "engine/net/http_client.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_fade.h"
#include "engine/sound/sound_engine.h"
#include "engine/storage/resource_config.h"

namespace engine {
namespace {

using SteadyClock = std::chrono::steady_clock;
constexpr float kFirstFrameTime = 1 / 60.f;

}  // namespace

struct Director::State {
  Size frameSize, designSize{640, 960};
  std::unique_ptr<Application> application;
  std::thread::id mainThread = std::this_thread::get_id();

  double frameInterval = 1 / 60.0;
  SteadyClock::time_point lastFrame;
  bool freshStart = true;  // the next frame has no predecessor to measure from
  bool animating = true, inFrame = false, ending = false, ended = false;
  bool purgeTextures = false;
  Ref<TextLabel> statistics;  // shown over everything
  int framesCounted = 0;
  SteadyClock::time_point countedSince;

  std::mutex workMutex;
  std::vector<std::function<void()>> work;

  Ref<Scene> runningScene, nextScene;
  SceneFade fade;
  Ref<Node> notificationNode;
  Scheduler schedulers[2];
  int updateSelection = 0;

  Renderer renderer;
  int frameCount = 0;
  ResourceConfig resourceConfig;

  std::vector<Touch> fingers;
  static constexpr SDL_FingerID kNoFinger = INT64_MIN;
  std::vector<SDL_FingerID> sdlFingers;  // the place gives the finger's id

  bool IsDeaf() const { return nextScene || ending || ended; }
  float GetPixelsPerPoint() const {
    return std::min(frameSize.width / designSize.width, frameSize.height / designSize.height);
  }
  Vec2 ToWindowPoint(Vec2 framePixel) const;
  Touch* MoveFinger(int id, Vec2 framePixel);  // none when it is not on the glass
  std::optional<Touch> LiftFinger(int id, Vec2 framePixel);
  int NumberFinger(SDL_FingerID finger);
  Ref<EditBox> GetEdited() const;
  void CountFrame();
};

Director& Director::Get() {
  static auto* director = new Director;
  return *director;
}

Director::Director() : state_(std::make_unique<State>()) {}
Director::~Director() = default;

// -- Start

void Director::SetFrameSize(float width, float height) {
  state_->frameSize = {width, height};
}

Size Director::GetFrameSize() const {
  return state_->frameSize;
}

bool Director::HasView() const {
  return state_->frameSize.width > 0 && state_->frameSize.height > 0;
}

void Director::SetDesignSize(float width, float height) {
  if (width > 0 && height > 0) state_->designSize = {width, height};
}

void Director::SetBorderColor(Color color) {
  state_->renderer.SetBorderColor(color);
}

Size GetWindowSize() {
  return Director::Get().state_->designSize;
}

float GetUiScale() {
  return GetWindowSize().width / 640;
}

bool Director::Launch(std::unique_ptr<Application> application) {
  state_->mainThread = std::this_thread::get_id();
  state_->application = std::move(application);
  state_->animating = state_->freshStart = true;
  state_->ending = state_->ended = false;
  return state_->application && state_->application->OnLaunched();
}

Application* Director::GetApplication() const {
  return state_->application.get();
}

// -- Frames

void Director::Frame() {
  std::this_thread::sleep_until(state_->lastFrame +
                                std::chrono::duration_cast<SteadyClock::duration>(
                                    std::chrono::duration<double>(state_->frameInterval)));
  auto now = SteadyClock::now();
  auto measured = std::chrono::duration<float>(now - std::exchange(state_->lastFrame, now)).count();
  RunFrame(state_->freshStart ? kFirstFrameTime : measured);
}

void Director::Frame(float dt) {
  AdvanceWallClock(dt);
  RunFrame(dt);
}

void Director::RunFrame(float dt) {
  State& state = *state_;
  if (state.inFrame || state.ended) return;
  state.inFrame = true;
  if (!state.animating) {
    ReadWindowEvents();
    state.inFrame = false;
    if (state.ending) ShutDown();
    return;
  }
  state.freshStart = false;
  // A time scale that is set during this frame counts from the next one.
  const float times[] = {dt * state.schedulers[0].GetTimeScale(), dt * state.schedulers[1].GetTimeScale()};

  std::vector<std::function<void()>> work;
  {
    std::lock_guard lock(state.workMutex);
    work.swap(state.work);
  }
  for (auto& step : work) step();
  HttpClient::DeliverOnMainThread();
  ReadWindowEvents();

  for (int clock : {0, 1}) state.schedulers[clock].Tick(times[clock]);
  if (state.nextScene && !state.ending) SwitchScene();
  DrawFrame();
  if (state.runningScene)
    state.fade.Update(dt, state.runningScene->HasPicture() && !state.renderer.LacksPictures());
  if (state.statistics) state.CountFrame();
  if (SDL_Window* window = SDL_GL_GetCurrentWindow()) SDL_GL_SwapWindow(window);
  FreeDeadObjects();
  if (std::exchange(state.purgeTextures, false)) TextureCache::Get().RemoveUnreferenced();
  constexpr int kFramesUnseen = 600;
  if (++state.frameCount % kFramesUnseen == 0) TextureCache::Get().PackUnseen();
  state.inFrame = false;
  if (state.ending) ShutDown();
}

void Director::DrawFrame() {
  Renderer& renderer = state_->renderer;
  renderer.BeginFrame();
  DrawScene();
  if (Ref<Node> node = state_->notificationNode) node->DrawTree(renderer);
  if (state_->statistics) state_->statistics->DrawTree(renderer);
  renderer.EndFrame();
}

void Director::DrawScene() {
  Renderer& renderer = state_->renderer;
  if (state_->fade.IsOpaque()) renderer.SetGroupOpacity(0);
  if (Ref<Scene> scene = state_->runningScene) scene->DrawTree(renderer);
  renderer.SetGroupOpacity(255);
  state_->fade.Draw(renderer);
}

void Director::SetFrameInterval(double seconds) {
  if (seconds > 0) state_->frameInterval = seconds;
}

void Director::SetShowStatistics(bool show) {
  if (show == static_cast<bool>(state_->statistics)) return;
  state_->statistics = show ? TextLabel::create("", "", 16 * GetUiScale()) : nullptr;
  if (show) state_->statistics->SetAnchor({0, 0});
}

void Director::State::CountFrame() {
  ++framesCounted;
  const float seconds = std::chrono::duration<float>(SteadyClock::now() - countedSince).count();
  if (seconds < 0.5f) return;
  statistics->SetCaption(std::to_string(std::lround(framesCounted / seconds)) + " frames a second, " +
                         std::to_string(renderer.GetDrawCallCount()) + " draw calls");
  framesCounted = 0;
  countedSince = SteadyClock::now();
}

void Director::StopAnimation() {
  state_->animating = false;
}

void Director::StartAnimation() {
  if (!std::exchange(state_->animating, true)) state_->freshStart = true;
}

bool Director::IsEnded() const {
  return state_->ended;
}

void Director::End() {
  state_->ending = true;
}

void Director::ShutDown() {
  State& state = *state_;
  state.nextScene.Reset();
  state.fade.End();
  LeaveRunningScene();
  // Its destructor releases the game's services, which still use every part of the engine.
  state.application.reset();
  state.notificationNode.Reset();
  state.statistics.Reset();
  state.nextScene.Reset();  // what was left may have asked for one
  std::vector<std::function<void()>> lateWork;
  {
    std::lock_guard lock(state.workMutex);
    lateWork.swap(state.work);
  }
  lateWork.clear();
  FreeDeadObjects();
  HttpClient::Destroy();
  SoundEngine::Get().End();
  AtlasCache::Get().RemoveAll();
  Font::ClearGlyphs();
  TextureCache::Get().RemoveAll();
  ShaderCache::Get().RemoveAll();
  state.renderer.ReleaseTextures();
  FreeDeadObjects();
  state.ending = false;
  state.ended = true;
}

void Director::PostToMainThread(std::function<void()> work) {
  std::lock_guard lock(state_->workMutex);
  state_->work.push_back(std::move(work));
}

bool Director::IsMainThread() const {
  return std::this_thread::get_id() == state_->mainThread;
}

// -- Scenes

void Director::RunScene(Scene* scene) {
  if (state_->runningScene || state_->nextScene) {
    ReplaceScene(scene);
    return;
  }
  if (!scene) return;
  state_->runningScene = scene;
  Ref<Scene> hold(scene);
  scene->OnEnter();
}

void Director::ReplaceScene(Scene* scene) {
  if (scene) state_->nextScene = scene;
}

void Director::SwitchScene() {
  State& state = *state_;
  // A request that comes while the scenes change waits for the next frame.
  Ref<Scene> next = std::move(state.nextScene);
  if (next == state.runningScene) return;
  if (next->FadesIn() && state.runningScene) {
    // Drawn once more: a frame that was shown is gone.
    state.renderer.BeginFrame();
    DrawScene();
    state.fade.Begin(state.renderer.EndFrameAsTexture());
  } else {
    state.fade.End();
  }
  LeaveRunningScene();
  state.runningScene = next;
  next->OnEnter();
  state.freshStart = true;
}

// Everything of it is gone afterwards.
void Director::LeaveRunningScene() {
  if (state_->runningScene) {
    state_->runningScene->OnExit();
    state_->runningScene->Cleanup();
    state_->runningScene.Reset();
  }
  TouchDispatcher::Get().CancelAll();
  state_->fingers.clear();
  FreeDeadObjects();
}

Scene* Director::GetRunningScene() const {
  return state_->runningScene.get();
}

bool Director::IsSwitchPending() const {
  return static_cast<bool>(state_->nextScene);
}

void Director::SetNotificationNode(Node* node) {
  state_->notificationNode = node;
}

Node* Director::GetNotificationNode() const {
  return state_->notificationNode.get();
}

// -- The two clocks

Scheduler& Director::GetScheduler(int clock) {
  return state_->schedulers[clock == 1];
}

void Director::SetUpdateSelection(int clock) {
  state_->updateSelection = clock == 1;
}

int Director::GetUpdateSelection() const {
  return state_->updateSelection;
}

Renderer& Director::GetRenderer() {
  return state_->renderer;
}

ResourceConfig& Director::GetResourceConfigData() {
  return state_->resourceConfig;
}

void Director::SetPurgeTextures() {
  state_->purgeTextures = true;
}

void Director::RebuildAfterLostContext() {
  ForgetGlNames();
  state_->fade.End();  // no copy is left of its picture
  ShaderCache::Get().ReloadDefaults();
  Font::ClearGlyphs();
  TextureCache::Get().RemoveUnreferenced();
  TextureCache::Get().ReloadAll();
  NotificationCenter::Get().Post(kEventComeToForeground);
}

// -- Window events

void Director::EnterBackground() {
  TouchDispatcher::Get().CancelAll();
  state_->fingers.clear();
  if (state_->application) state_->application->OnEnteredBackground();
}

void Director::EnterForeground() {
  state_->freshStart = true;
  if (state_->application) state_->application->OnEnteringForeground();
}

Vec2 Director::ToFramePixel(Vec2 windowPoint) const {
  const State& state = *state_;
  const float scale = state.GetPixelsPerPoint();
  return {state.frameSize.width / 2 + (windowPoint.x - state.designSize.width / 2) * scale,
          state.frameSize.height / 2 - (windowPoint.y - state.designSize.height / 2) * scale};
}

Vec2 Director::State::ToWindowPoint(Vec2 framePixel) const {
  const float scale = GetPixelsPerPoint();
  if (scale <= 0) return framePixel;
  return {designSize.width / 2 + (framePixel.x - frameSize.width / 2) / scale,
          designSize.height / 2 - (framePixel.y - frameSize.height / 2) / scale};
}

Touch* Director::State::MoveFinger(int id, Vec2 framePixel) {
  auto finger = std::find_if(fingers.begin(), fingers.end(), [id](const Touch& f) { return f.id == id; });
  if (finger == fingers.end()) return nullptr;
  finger->previous = finger->location;
  finger->location = ToWindowPoint(framePixel);
  finger->locationInView = {finger->location.x, designSize.height - finger->location.y};
  return &*finger;
}

void Director::TouchBegan(int id, Vec2 framePixel) {
  State& state = *state_;
  if (state.IsDeaf() || id == INT32_MAX) return;
  TouchCancelled(id, framePixel);
  state.fingers.push_back({.id = id});
  Touch* finger = state.MoveFinger(id, framePixel);
  finger->previous = finger->start = finger->location;
  // Handlers may end the scene and with it all fingers.
  const Touch touch = *finger;
  TouchDispatcher::Get().Began(touch);
}

void Director::TouchMoved(int id, Vec2 framePixel) {
  Touch* finger = state_->MoveFinger(id, framePixel);
  if (!finger || state_->IsDeaf()) return;
  const Touch touch = *finger;
  TouchDispatcher::Get().Moved(touch);
}

std::optional<Touch> Director::State::LiftFinger(int id, Vec2 framePixel) {
  Touch* finger = MoveFinger(id, framePixel);
  if (!finger) return std::nullopt;
  const Touch touch = *finger;
  std::erase_if(fingers, [id](const Touch& f) { return f.id == id; });
  if (IsDeaf()) return std::nullopt;
  return touch;
}

void Director::TouchEnded(int id, Vec2 framePixel) {
  if (auto touch = state_->LiftFinger(id, framePixel)) TouchDispatcher::Get().Ended(*touch);
}

void Director::TouchCancelled(int id, Vec2 framePixel) {
  if (auto touch = state_->LiftFinger(id, framePixel)) TouchDispatcher::Get().Cancelled(*touch);
}

namespace {

void CollectKeyLayers(Node* node, std::vector<Ref<Layer>>& layers) {
  if (auto* layer = dynamic_cast<Layer*>(node); layer && layer->IsKeyEnabled()) layers.push_back(layer);
  for (const Ref<Node>& child : node->GetChildren()) CollectKeyLayers(child.get(), layers);
}

}  // namespace

void Director::PressBackKey() {
  if (state_->IsDeaf() || !state_->runningScene) return;
  std::vector<Ref<Layer>> layers;
  CollectKeyLayers(state_->runningScene.get(), layers);
  for (const Ref<Layer>& layer : layers)
    if (!state_->IsDeaf() && layer->IsOnStage() && layer->IsKeyEnabled()) layer->OnBackKey();
}

Ref<EditBox> Director::State::GetEdited() const {
  return IsDeaf() ? nullptr : EditBox::GetEdited();
}

void Director::InsertText(const std::string& utf8) {
  if (Ref<EditBox> field = state_->GetEdited()) field->InsertText(utf8);
}

void Director::ComposeText(const std::string& utf8) {
  if (Ref<EditBox> field = state_->GetEdited()) field->ComposeText(utf8);
}

void Director::PressReturn() {
  if (Ref<EditBox> field = state_->GetEdited()) field->EndEditing();
}

void Director::PressBackspace() {
  if (Ref<EditBox> field = state_->GetEdited()) field->DeleteBackward();
}

// The smallest number that no other finger on the glass has; the mouse is finger 0.
int Director::State::NumberFinger(SDL_FingerID finger) {
  auto place = std::find(sdlFingers.begin(), sdlFingers.end(), finger);
  if (place == sdlFingers.end()) {
    place = std::find(sdlFingers.begin(), sdlFingers.end(), kNoFinger);
    if (place == sdlFingers.end()) place = sdlFingers.insert(place, kNoFinger);
    *place = finger;
  }
  return 1 + static_cast<int>(place - sdlFingers.begin());
}

void Director::ReadWindowEvents() {
  State& state = *state_;
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  // The window may measure in other units than the frame's pixels.
  auto toPixel = [&](float x, float y) {
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GL_GetCurrentWindow()) SDL_GetWindowSize(window, &width, &height);
    return width > 0 && height > 0
               ? Vec2{x * state.frameSize.width / width, y * state.frameSize.height / height}
               : Vec2{x, y};
  };
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT: End(); break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) EnterBackground();
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) EnterForeground();
        break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
          TouchBegan(0, toPixel(event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID) TouchMoved(0, toPixel(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT && event.button.which != SDL_TOUCH_MOUSEID)
          TouchEnded(0, toPixel(event.button.x, event.button.y));
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: {
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) break;
        const int id = state.NumberFinger(event.tfinger.fingerId);
        const Vec2 pixel{event.tfinger.x * state.frameSize.width, event.tfinger.y * state.frameSize.height};
        if (event.type == SDL_FINGERDOWN) TouchBegan(id, pixel);
        if (event.type == SDL_FINGERMOTION) TouchMoved(id, pixel);
        if (event.type == SDL_FINGERUP) {
          state.sdlFingers[id - 1] = State::kNoFinger;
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

// -- Looking at frames

std::optional<Image> Director::ReadPicture() {
  // A window's picture is gone once it was presented; headless it stays.
  const char* driver = SDL_GetCurrentVideoDriver();
  if (driver && std::string_view(driver) != "offscreen") DrawFrame();
  return state_->renderer.ReadPicture();
}

bool Director::SavePicture(const std::string& pngPath) {
  std::optional<Image> image = ReadPicture();
  if (!image) return false;
  const std::string png = EncodePng(*image);
  std::ofstream file(pngPath, std::ios::binary);
  return !png.empty() && file.write(png.data(), png.size()) && file.flush();
}

int Director::GetDrawCallCount() const {
  return state_->renderer.GetDrawCallCount();
}

}  // namespace engine
