#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/scheduler.h"
#include "engine/draw/image.h"

namespace engine {

class Application;
class Node;
class Renderer;
class ResourceConfig;
class Scene;

// Runs the game: one frame after the other, the scenes, the two clocks, and the end of everything.
class Director {
 public:
  static Director& Get();

  // -- Start: the surface tells its size, the game hands in its application, the host calls Frame from then
  // on.
  void SetFrameSize(float width, float height);
  Size GetFrameSize() const;
  bool HasView() const;
  void SetDesignSize(float width, float height);  // the whole design area stays visible, letterboxed
  void SetBorderColor(Color color);               // round it; black at first
  Vec2 ToFramePixel(Vec2 windowPoint) const;      // a pixel's y counts down
  Vec2 ToWindowPoint(Vec2 framePixel) const;
  bool Launch(std::unique_ptr<Application> application);
  Application* GetApplication() const;

  // -- Frames
  void Frame();          // with the time measured since the last one
  void Frame(float dt);  // tests: with this time, also on a fixed wall clock
  void SetFrameInterval(double seconds);
  void SetShowStatistics(bool show);
  void StopAnimation();  // no frame, no update; window events are still read
  void StartAnimation();
  bool IsEnded() const;  // the host's loop ends
  void End();            // after this frame; may be asked twice

  // Runs at the start of the next frame on the main thread. May be called from any thread.
  void PostToMainThread(std::function<void()> work);
  bool IsMainThread() const;

  // -- Scenes
  void RunScene(Scene* scene);
  void ReplaceScene(Scene* scene);  // a request: the switch comes after this frame's updates
  Scene* GetRunningScene() const;
  bool IsSwitchPending() const;
  bool IsDeaf() const;  // the scene or the game ends with this frame: no touch or key is delivered any more

  // One node outside all scenes. The game tells it by hand that it entered.
  void SetNotificationNode(Node* node);
  Node* GetNotificationNode() const;

  // -- The two clocks. New nodes and layouts keep the one selected at their making for life.
  Scheduler& GetScheduler(int clock = 0);
  void SetUpdateSelection(int clock);
  int GetUpdateSelection() const;

  Renderer& GetRenderer();
  ResourceConfig& GetResourceConfigData();

  // Unreferenced textures are removed after this frame.
  void SetPurgeTextures();

  // -- The phone
  void EnterBackground();
  void EnterForeground();
  void RebuildAfterLostContext();  // it gave another surface: makes all anew that GL held

  // -- Looking at frames
  std::optional<Image> ReadPicture();            // the last drawn frame; none without a window
  bool SavePicture(const std::string& pngPath);  // the same as a file; false when it can't be written
  int GetDrawCallCount() const;                  // of the last frame

 private:
  friend Size GetWindowSize();
  Director();
  ~Director();
  void RunFrame(float dt);
  void SwitchScene();
  void LeaveRunningScene();
  void DrawFrame();
  void DrawScene();
  void ShutDown();

  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
