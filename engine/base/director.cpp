/*
 * Drives the game frame by frame: posted work, network answers and window events come first, then
 * both schedulers, a requested scene switch, drawing, presenting and the freeing of dead objects.
 * All state sits in one struct, where requests for a new scene, a texture purge or the end wait as
 * fields until the frame reaches their place. Once shut down, frames do nothing until the next
 * Launch.
 */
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
#include "engine/input/window_input.h"
#include "engine/net/http_client.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_fade.h"
#include "engine/sound/sound_engine.h"
#include "engine/storage/resource_config.h"

namespace engine {
namespace {

using SteadyClock = std::chrono::steady_clock;
// Stands in for the measured time after a start, a pause or a scene switch, so that the wait
// doesn't reach the schedulers as one huge step.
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

  // Guards `work` alone; no other field here has a lock.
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

  float GetPixelsPerPoint() const;
  void CountFrame();
};

Director& Director::Get() {
  // Never deleted, so nothing is torn down at process exit; ShutDown does the releasing.
  static auto* director = new Director;
  return *director;
}

Director::Director() : state_(std::make_unique<State>()) {}
// Defined here because unique_ptr needs the complete State to destroy it.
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

float Director::State::GetPixelsPerPoint() const {
  // The smaller ratio keeps the whole design area visible: a frame of 1080x1920 for 640x960 gives
  // min(1.6875, 2) = 1.6875, which fills the width and leaves 300 pixels of height for borders.
  return std::min(frameSize.width / designSize.width, frameSize.height / designSize.height);
}

Vec2 Director::ToFramePixel(Vec2 windowPoint) const {
  const State& state = *state_;
  const float scale = state.GetPixelsPerPoint();
  // The centres of both areas coincide and y changes its direction: in a frame of 1080x1920,
  // window point (0, 0) of 640x960 lands at pixel (0, 1770).
  return {state.frameSize.width / 2 + (windowPoint.x - state.designSize.width / 2) * scale,
          state.frameSize.height / 2 - (windowPoint.y - state.designSize.height / 2) * scale};
}

Vec2 Director::ToWindowPoint(Vec2 framePixel) const {
  const State& state = *state_;
  const float scale = state.GetPixelsPerPoint();
  // Before a frame size is known the scale is 0, and dividing by it would give no usable point.
  if (scale <= 0) return framePixel;
  return {state.designSize.width / 2 + (framePixel.x - state.frameSize.width / 2) / scale,
          state.designSize.height / 2 - (framePixel.y - state.frameSize.height / 2) / scale};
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
  // The flags are set before OnLaunched runs, so that an End or StopAnimation called in there
  // still counts.
  state_->animating = state_->freshStart = true;
  state_->ending = state_->ended = false;
  return state_->application && state_->application->OnLaunched();
}

Application* Director::GetApplication() const {
  return state_->application.get();
}

// -- Frames

void Director::Frame() {
  // Waits until one interval after the last frame began; a frame that is already late starts at
  // once.
  std::this_thread::sleep_until(state_->lastFrame +
                                std::chrono::duration_cast<SteadyClock::duration>(
                                    std::chrono::duration<double>(state_->frameInterval)));
  auto now = SteadyClock::now();
  // The start of this frame is stored before its work is done, so that work counts towards the
  // next interval.
  auto measured = std::chrono::duration<float>(now - std::exchange(state_->lastFrame, now)).count();
  RunFrame(state_->freshStart ? kFirstFrameTime : measured);
}

void Director::Frame(float dt) {
  AdvanceWallClock(dt);
  RunFrame(dt);
}

void Director::RunFrame(float dt) {
  State& state = *state_;
  // A frame asked for from inside a frame, such as by a posted step or an event, is dropped.
  if (state.inFrame || state.ended) return;
  state.inFrame = true;
  // Events are still read while stopped, and an end is still carried out, but posted work stays
  // queued until the animation runs again.
  if (!state.animating) {
    WindowInput::Get().ReadEvents();
    state.inFrame = false;
    if (state.ending) ShutDown();
    return;
  }
  state.freshStart = false;
  // A time scale that is set during this frame counts from the next one.
  const float times[] = {dt * state.schedulers[0].GetTimeScale(), dt * state.schedulers[1].GetTimeScale()};

  // The list is taken out under the lock and run without it, so a step may post more work; that
  // runs in the next frame.
  std::vector<std::function<void()>> work;
  {
    std::lock_guard lock(state.workMutex);
    work.swap(state.work);
  }
  for (auto& step : work) step();
  HttpClient::DeliverOnMainThread();
  WindowInput::Get().ReadEvents();

  for (int clock : {0, 1}) state.schedulers[clock].Tick(times[clock]);
  // After the updates and before the drawing, so a new scene already shows in this frame.
  if (state.nextScene && !state.ending) SwitchScene();
  DrawFrame();
  // The fade gets dt without the time scales of the schedulers.
  if (state.runningScene)
    state.fade.Update(dt, state.runningScene->HasPicture() && !state.renderer.LacksPictures());
  if (state.statistics) state.CountFrame();
  if (SDL_Window* window = SDL_GL_GetCurrentWindow()) SDL_GL_SwapWindow(window);
  FreeDeadObjects();
  // Comes after the dead objects are freed, so that textures only they held can go too.
  if (std::exchange(state.purgeTextures, false)) TextureCache::Get().RemoveUnreferenced();
  constexpr int kFramesUnseen = 600;
  // At 60 frames a second this comes every ten seconds; frames skipped while stopped don't count.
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
  // Under an opaque fade the scene's tree is still walked, with opacity 0. It must go back to 255
  // before the fade and the nodes above it are drawn.
  if (state_->fade.IsOpaque()) renderer.SetGroupOpacity(0);
  if (Ref<Scene> scene = state_->runningScene) scene->DrawTree(renderer);
  renderer.SetGroupOpacity(255);
  state_->fade.Draw(renderer);
}

void Director::SetFrameInterval(double seconds) {
  if (seconds > 0) state_->frameInterval = seconds;
}

void Director::SetShowStatistics(bool show) {
  // Asking for the present state again keeps the label as it is.
  if (show == static_cast<bool>(state_->statistics)) return;
  state_->statistics = show ? TextLabel::create("", "", 16 * GetUiScale()) : nullptr;
  if (show) state_->statistics->SetAnchor({0, 0});
}

void Director::State::CountFrame() {
  ++framesCounted;
  const float seconds = std::chrono::duration<float>(SteadyClock::now() - countedSince).count();
  // Averages over at least half a second: 33 frames in 0.55 s show as 60. The draw calls are those
  // of a single frame.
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
  // Only a real change from stopped to running starts afresh, which keeps the pause out of the
  // measured time.
  if (!std::exchange(state_->animating, true)) state_->freshStart = true;
}

bool Director::IsEnded() const {
  return state_->ended;
}

void Director::End() {
  state_->ending = true;
}

// The order matters: scenes go first, then the application, then the remaining nodes and work, and
// only then the caches and services that all of these may still use. `ended` is set last and keeps
// later frames from running.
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
  // Late work is dropped without being run. It is destroyed outside the lock, because the
  // destructor of something it captured may post again and would otherwise block on the mutex.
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
  // Once more, for what the emptied caches and the services let go.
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
  // Only the very first scene enters at once; with one running or requested, this becomes a
  // request like any other.
  if (state_->runningScene || state_->nextScene) {
    ReplaceScene(scene);
    return;
  }
  if (!scene) return;
  state_->runningScene = scene;
  // Keeps the scene alive until OnEnter returns, even if the director lets go of it meanwhile.
  Ref<Scene> hold(scene);
  scene->OnEnter();
}

void Director::ReplaceScene(Scene* scene) {
  // Null is ignored, and of several requests in one frame the last wins.
  if (scene) state_->nextScene = scene;
}

void Director::SwitchScene() {
  State& state = *state_;
  // A request that comes while the scenes change waits for the next frame.
  Ref<Scene> next = std::move(state.nextScene);
  // A request for the scene that already runs is used up without leaving or entering it.
  if (next == state.runningScene) return;
  if (next->FadesIn() && state.runningScene) {
    // Drawn once more: a frame that was shown is gone.
    state.renderer.BeginFrame();
    // The picture takes in a fade that is still under way, but not the notification node or the
    // statistics, which DrawFrame puts above the fade.
    DrawScene();
    state.fade.Begin(state.renderer.EndFrameAsTexture());
  } else {
    state.fade.End();
  }
  LeaveRunningScene();
  // Set before OnEnter, so that the scene finds itself as the running one there.
  state.runningScene = next;
  next->OnEnter();
  // Keeps the time that leaving and entering took out of the next measured frame.
  state.freshStart = true;
}

// Everything of it is gone afterwards.
void Director::LeaveRunningScene() {
  if (state_->runningScene) {
    state_->runningScene->OnExit();
    state_->runningScene->Cleanup();
    state_->runningScene.Reset();
  }
  WindowInput::Get().CancelTouches();
  FreeDeadObjects();
}

Scene* Director::GetRunningScene() const {
  return state_->runningScene.get();
}

bool Director::IsSwitchPending() const {
  return static_cast<bool>(state_->nextScene);
}

bool Director::IsDeaf() const {
  return state_->nextScene || state_->ending || state_->ended;
}

void Director::SetNotificationNode(Node* node) {
  state_->notificationNode = node;
}

Node* Director::GetNotificationNode() const {
  return state_->notificationNode.get();
}

// -- The two clocks

Scheduler& Director::GetScheduler(int clock) {
  // Any number but 1 means clock 0, so the index stays in range: 7 gives 0.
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

// -- The phone

void Director::EnterBackground() {
  WindowInput::Get().CancelTouches();
  if (state_->application) state_->application->OnEnteredBackground();
}

void Director::EnterForeground() {
  state_->freshStart = true;
  if (state_->application) state_->application->OnEnteringForeground();
}

void Director::RebuildAfterLostContext() {
  // Names from the lost context mean nothing in the new one, so they are forgotten before anything
  // is released or made. Unreferenced textures go before the reload, which then needn't load them,
  // and observers are told last, when shaders and textures have been dealt with.
  ForgetGlNames();
  state_->fade.End();  // no copy is left of its picture
  ShaderCache::Get().ReloadDefaults();
  Font::ClearGlyphs();
  TextureCache::Get().RemoveUnreferenced();
  TextureCache::Get().ReloadAll();
  NotificationCenter::Get().Post(kEventComeToForeground);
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
  // The flush comes before the verdict, since a full disk may show only when the buffer is written
  // out.
  return !png.empty() && file.write(png.data(), png.size()) && file.flush();
}

int Director::GetDrawCallCount() const {
  return state_->renderer.GetDrawCallCount();
}

}  // namespace engine
