#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/scene/node.h"

// Hears that the game came back from the background.
class ResumeHandler {
 public:
  virtual ~ResumeHandler() = default;
  virtual void OnResume() = 0;
};

// Runs services every frame, whatever scene is shown.
class NotificationNode : public engine::Node {
 public:
  static NotificationNode& Get();
  static void Release();

  // Whoever schedules hands in a callback that does nothing once its owner is gone, and removes it in its
  // destructor: a removal counts from the next frame on.
  int AddSchedule(std::function<void(float dt)> callback);
  void RemoveSchedule(int id);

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
