/*
 * Runs registered functions from one node that belongs to no scene, and passes on the return from
 * the background. The node is created on first use and handed to the director. FrameCallback ties
 * a registered function to the lifetime of its owner.
 */
#include "game/app/notification_node.h"

#include <algorithm>

#include "engine/base/director.h"

namespace {

Ref<NotificationNode> instance;

}  // namespace

NotificationNode& NotificationNode::Get() {
  if (!instance) {
    instance = MakeRef<NotificationNode>();
    instance->Schedule(&NotificationNode::Update);
    engine::Director::Get().SetNotificationNode(instance.get());
    instance->OnEnter();  // it is in no scene that would tell it
  }
  return *instance;
}

void NotificationNode::Release() {
  if (!instance) return;
  instance->Uninit();
  engine::Director::Get().SetNotificationNode(nullptr);
  instance.Reset();
}

void NotificationNode::Uninit() {
  Unschedule(&NotificationNode::Update);
  callbacks_.clear();
}

int NotificationNode::AddSchedule(std::function<void(float)> callback) {
  callbacks_[++lastId_] = std::move(callback);
  return lastId_;
}

void NotificationNode::RemoveSchedule(int id) {
  // Only noted here, because a callback may call this while Update walks the map; erasing its own
  // entry then would break the loop.
  removals_.push_back(id);
}

void NotificationNode::Update(float dt) {
  for (int id : std::exchange(removals_, {})) callbacks_.erase(id);
  for (const auto& [id, callback] : callbacks_) callback(dt);  // new ones join at the end
}

void NotificationNode::RegisterResumeHandler(ResumeHandler* handler) {
  if (std::count(resumeHandlers_.begin(), resumeHandlers_.end(), handler) == 0) {
    resumeHandlers_.push_back(handler);
  }
}

void NotificationNode::UnregisterResumeHandler(ResumeHandler* handler) {
  std::erase(resumeHandlers_, handler);
}

void NotificationNode::Resume() {
  // Works on a copy, since a handler may register or unregister others. The check below skips
  // those that were removed meanwhile and may no longer exist.
  const std::vector<ResumeHandler*> handlers = resumeHandlers_;
  for (ResumeHandler* handler : handlers) {
    bool stillThere = std::count(resumeHandlers_.begin(), resumeHandlers_.end(), handler) > 0;
    if (stillThere) handler->OnResume();
  }
}

FrameCallback::FrameCallback(std::function<void(float)> callback)
    : callback_(std::make_shared<std::function<void(float)>>(std::move(callback))) {
  // The entry outlives this object until the next Update, so it holds only a weak pointer and does
  // nothing once the object is gone. The locked pointer keeps the function alive during its call,
  // even if that call destroys the owner.
  id_ = NotificationNode::Get().AddSchedule([weak = std::weak_ptr(callback_)](float dt) {
    if (auto alive = weak.lock()) (*alive)(dt);
  });
}

FrameCallback::~FrameCallback() {
  // Uses the variable and not Get(), which would create a new node after Release.
  if (instance) instance->RemoveSchedule(id_);
}
