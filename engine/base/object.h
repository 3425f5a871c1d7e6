#pragma once

#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

namespace engine {

class Object;
struct ScheduledCall;
struct WeakBox;

// What an object is to code that walks a tree of unknown nodes.
enum class Kind { kNode = 0, kSprite = 1, kTextLabel = 2, kControlButton = 3 };

// A function of an object that the clock calls with the seconds since its last call.
using Selector = void (Object::*)(float);

// Everything that is held by Ref. Its maker's hold counts from the start, so a constructor may hand out
// `this`. An object without holders waits on the list of the dead until the frame ends, and lives on unharmed
// if it finds a holder before that.
class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  int GetHoldCount() const { return holds_; }
  virtual bool IsKind(Kind) const { return false; }

  // Objects alive in the whole process, for leak checks.
  static int GetLiveCount();

 private:
  template <class T>
  friend class Ref;
  template <class T>
  friend class WeakRef;
  friend bool FreeDeadObjects();
  friend class NotificationCenter;
  friend class Scheduler;

  void Hold() { ++holds_; }
  void Drop() {
    if (--holds_ == 0) BecomeDead();
  }
  void BecomeDead();
  WeakBox* GetWeakBox();

  int holds_ = 1;
  bool listedDead_ = false;
  bool observes_ = false;     // hears notifications
  bool standsStill_ = false;  // its scheduled functions pause
  WeakBox* weakBox_ = nullptr;
  ScheduledCall* scheduledCalls_ = nullptr;
};

// Destroys what nobody holds any more, and what dies by that; false when nothing was destroyed. The director
// calls it after every frame.
bool FreeDeadObjects();

// Holds an object. A raw pointer is only borrowed for the length of a call.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) { Hold(); }
  Ref(const Ref& other) : object_(other.object_) { Hold(); }
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : object_(other.get()) { Hold(); }
  ~Ref() { Reset(); }

  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  explicit operator bool() const { return object_ != nullptr; }
  void Reset() {
    if (T* object = std::exchange(object_, nullptr)) static_cast<Object*>(object)->Drop();
  }

  // Takes over the hold with which every object begins its life.
  static Ref Adopt(T* newborn) {
    Ref ref;
    ref.object_ = newborn;
    return ref;
  }

  template <class U>
  friend bool operator==(const Ref& a, const Ref<U>& b) {
    return a.get() == b.get();
  }
  friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.object_ == nullptr; }

 private:
  void Hold() {
    if (object_) static_cast<Object*>(object_)->Hold();
  }
  T* object_ = nullptr;
};

// Makes an object without calling `init`; engine nodes are whole without it.
template <class T, class... Arguments>
Ref<T> MakeRef(Arguments&&... arguments) {
  return Ref<T>::Adopt(new T(std::forward<Arguments>(arguments)...));
}

// Makes a node and hands it out only if its `init` succeeds.
template <class T, class... Arguments>
Ref<T> MakeInitialised(Arguments&&... arguments) {
  Ref<T> node = MakeRef<T>(std::forward<Arguments>(arguments)...);
  return node->init() ? node : nullptr;
}

struct WeakBox {
  Object* object;
  int watchers;
  void Drop();  // the last watcher ends it
};

// Remembers an object without holding it; gives none as soon as nobody else holds it.
template <class T>
class WeakRef {
 public:
  WeakRef() = default;
  WeakRef(T* object) : object_(object), box_(object ? static_cast<Object*>(object)->GetWeakBox() : nullptr) {
    if (box_) ++box_->watchers;
  }
  WeakRef(const Ref<T>& object) : WeakRef(object.get()) {}
  WeakRef(const WeakRef& other) : object_(other.object_), box_(other.box_) {
    if (box_) ++box_->watchers;
  }
  WeakRef(WeakRef&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), box_(std::exchange(other.box_, nullptr)) {}
  WeakRef& operator=(WeakRef other) noexcept {
    std::swap(object_, other.object_);
    std::swap(box_, other.box_);
    return *this;
  }
  ~WeakRef() {
    if (box_) box_->Drop();
  }

  Ref<T> Lock() const { return get(); }
  T* get() const { return box_ && box_->object && box_->object->GetHoldCount() > 0 ? object_ : nullptr; }
  explicit operator bool() const { return get() != nullptr; }

 private:
  T* object_ = nullptr;
  WeakBox* box_ = nullptr;
};

}  // namespace engine

using engine::MakeRef;
using engine::Ref;
using engine::WeakRef;
