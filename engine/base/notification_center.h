#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/object.h"

namespace engine {

inline constexpr const char* kEventComeToForeground = "event_come_to_foreground";
inline constexpr const char* kEventComeToSurfaceChanged = "event_come_to_surface_changed";

// Tells observers by name that something happened, at once. Observers may come and go meanwhile.
class NotificationCenter {
 public:
  static NotificationCenter& Get();

  void AddObserver(Object* target, std::string_view name, std::function<void()> callback);
  void RemoveObserver(Object* target, std::string_view name);
  void RemoveAllObservers(Object* target);  // an object's destructor does it by itself
  void Post(std::string_view name);

 private:
  struct Observer;
  std::vector<std::shared_ptr<Observer>> observers_;
};

}  // namespace engine
