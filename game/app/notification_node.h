#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/scene/node.h"

// Hears that the game came back from the background.
class ResumeHandler {
 public:
  virtual ~ResumeHandler() = default;
  virtual void OnResume() = 0;
};

// Runs services every frame, whatever scene is shown. Objects that may end use a FrameCallback.
class NotificationNode : public engine::Node {
 public:
  static NotificationNode& Get();
  static void Release();

  int AddSchedule(std::function<void(float dt)> callback);
  void RemoveSchedule(int id);  // counts from the next frame on

  void RegisterResumeHandler(ResumeHandler* handler);
  void UnregisterResumeHandler(ResumeHandler* handler);
  void Resume();

  void Uninit();

 private:
  void Update(float dt);

  std::map<int, std::function<void(float)>> callbacks_;
  int lastId_ = 0;
  std::vector<int> removals_;
  std::vector<ResumeHandler*> resumeHandlers_;
};

// Calls a function every frame as long as it lives, and never afterwards. A member of whoever is called.
class FrameCallback {
 public:
  explicit FrameCallback(std::function<void(float dt)> callback);
  ~FrameCallback();
  FrameCallback(const FrameCallback&) = delete;
  FrameCallback& operator=(const FrameCallback&) = delete;

 private:
  std::shared_ptr<std::function<void(float)>> callback_;
  int id_;
};
