#include "engine/base/object.h"

#include <vector>

#include "engine/base/notification_center.h"
#include "engine/base/scheduler.h"

namespace engine {
namespace {

int liveCount = 0;

// Never destroyed: objects held by other statics may die after it would.
std::vector<Object*>& DeadList() {
  static auto* list = new std::vector<Object*>;
  return *list;
}

}  // namespace

void WeakBox::Drop() {
  if (--watchers == 0) delete this;
}

Object::Object() {
  ++liveCount;
}

Object::~Object() {
  --liveCount;
  if (scheduledCalls_) Scheduler::Forget(this);
  if (observes_) NotificationCenter::Get().RemoveAllObservers(this);
  if (!weakBox_) return;
  weakBox_->object = nullptr;
  weakBox_->Drop();
}

int Object::GetLiveCount() {
  return liveCount;
}

void Object::BecomeDead() {
  if (listedDead_) return;
  listedDead_ = true;
  DeadList().push_back(this);
}

WeakBox* Object::GetWeakBox() {
  // The object itself counts as a watcher, so that the box outlives neither side.
  if (!weakBox_) weakBox_ = new WeakBox{this, 1};
  return weakBox_;
}

bool FreeDeadObjects() {
  bool freedAny = false;
  while (!DeadList().empty()) {
    Object* object = DeadList().back();
    DeadList().pop_back();
    object->listedDead_ = false;
    if (object->holds_ > 0) continue;
    freedAny = true;
    // Destructors may hand out `this` to calls that hold it for their length; that must not list it again.
    object->listedDead_ = true;
    delete object;
  }
  return freedAny;
}

}  // namespace engine
