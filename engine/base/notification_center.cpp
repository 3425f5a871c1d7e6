/*
 * Keeps one list of observers and calls the matching ones directly within Post. Removal takes an
 * entry off the list and also clears its target, because a Post under way walks its own copy of
 * the list and tells by the target whether an entry still counts.
 */
#include "engine/base/notification_center.h"

#include <string>

namespace engine {

struct NotificationCenter::Observer {
  Object* target;  // none: removed, maybe while a notification is under way
  std::string name;
  std::function<void()> callback;
};

NotificationCenter& NotificationCenter::Get() {
  static auto* center = new NotificationCenter;
  return *center;
}

void NotificationCenter::AddObserver(Object* target, std::string_view name, std::function<void()> callback) {
  // Adding the same target and name again replaces the callback and moves it to the end of the
  // order.
  RemoveObserver(target, name);
  target->observes_ = true;
  observers_.push_back(std::make_shared<Observer>(Observer{target, std::string(name), std::move(callback)}));
}

void NotificationCenter::RemoveObserver(Object* target, std::string_view name) {
  std::erase_if(observers_, [&](auto& observer) {
    if (observer->target != target || observer->name != name) return false;
    observer->target = nullptr;
    return true;
  });
}

void NotificationCenter::RemoveAllObservers(Object* target) {
  std::erase_if(observers_, [&](auto& observer) {
    if (observer->target != target) return false;
    observer->target = nullptr;
    return true;
  });
  target->observes_ = false;
}

void NotificationCenter::Post(std::string_view name) {
  // A callback may free the text behind `name`, so the loop compares with a copy.
  const std::string posted(name);
  const auto heard = observers_;
  for (auto& observer : heard) {
    if (!observer->target || observer->name != posted || observer->target->GetHoldCount() == 0) continue;
    Ref<Object> hold(observer->target);
    observer->callback();
  }
}

}  // namespace engine
