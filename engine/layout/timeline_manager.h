#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {

class Node;
struct ActionRun;
struct LayoutFile;

// Hears the name of every sequence that ended. A manager has one delegate, and holds it.
class TimelineDelegate : public Object {
 public:
  virtual void OnSequenceEnded(const std::string& name) = 0;
};

// Plays the named sequences of one layout file. It does not keep the nodes alive; calls after their death do
// nothing.
class TimelineManager : public Object {
 public:
  TimelineManager();
  ~TimelineManager() override;

  // Replaces the running sequence, which then never reports its end. With a tween time everything glides to
  // the first pose before the sequence begins. `onEnd` belongs to this run alone. An unknown name leaves the
  // running sequence alone and is reported as ended on the next tick; an empty one does nothing.
  void RunSequence(const std::string& name, float tweenSeconds = 0, std::function<void()> onEnd = nullptr);
  void StopSequence();
  // Starts when the running sequence ends, before a chained successor; at once when nothing runs.
  void ReserveSequence(const std::string& name);

  bool HasSequence(const std::string& name) const;
  std::string GetRunningSequence() const;   // "" when none runs
  std::string GetAutoPlaySequence() const;  // "" when there is none
  float GetSequenceLength(const std::string& name) const;

  void SetDelegate(TimelineDelegate* delegate);
  Node* GetRootNode() const;

  // The clock's side.
  void Tick(float dt);

 private:
  friend class ActionManager;
  friend class LayoutReader;
  struct State;

  // While its file is being read.
  void SetFile(std::shared_ptr<const LayoutFile> file, float speed);
  void SetRootNode(Node* root);
  void BindNode(int keyedProperty, Node* node, Size parentSize);

  void Start(int sequence, float tweenSeconds);
  void Sleep();
  void ReportUnknownSequences();
  void Advance(float seconds);
  void EndSequence(float secondsLeft);

  std::unique_ptr<State> state_;
  ActionRun* run_ = nullptr;  // while the clock ticks it
};

}  // namespace engine
