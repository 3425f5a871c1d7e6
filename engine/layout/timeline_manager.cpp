/*
 * Plays the sequences of a layout file on the nodes bound to it. SetFile comes before BindNode,
 * and a root must be set before RunSequence, which adds the manager to its clock's actions. Each
 * Tick first finishes the glide from the old poses to the sequence's first ones; then Advance
 * moves the tracks and plays the sounds, and EndSequence reports the end and goes on to a reserved
 * or following sequence. Callbacks may give new orders at any of these points, so the code
 * compares `orders` before and after and drops the rest of an outdated step.
 */
#include "engine/layout/timeline_manager.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/layout/keyed_node.h"
#include "engine/layout/layout_file.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/action_manager.h"

namespace engine {
namespace {

constexpr int kNone = -1;

std::function<void(const std::string&)>& SoundPlayer() {
  static std::function<void(const std::string&)> player;
  return player;
}

// Four parabolas that join without a jump: at t = 1/2.75 both the first and the second give 1,
// then the value dips to 0.75 at 1.5/2.75 and returns. The last one ends at 1 for t = 1.
float Bounce(float t) {
  constexpr float kWidth = 2.75f, kSteepness = 7.5625f;
  if (t < 1 / kWidth) return kSteepness * t * t;
  if (t < 2 / kWidth) return kSteepness * (t - 1.5f / kWidth) * (t - 1.5f / kWidth) + 0.75f;
  if (t < 2.5f / kWidth) return kSteepness * (t - 2.25f / kWidth) * (t - 2.25f / kWidth) + 0.9375f;
  return kSteepness * (t - 2.625f / kWidth) * (t - 2.625f / kWidth) + 0.984375f;
}

float Ease(Easing easing, float t) {
  constexpr float kOvershoot = 1.70158f;
  // Runs from -1 to 0, so that the curves below can be written from their end. kInOut gives 0.5
  // from both formulas at t = 0.5, and kBack passes its goal: about 1.1 at t = 0.6.
  float back = t - 1;
  switch (easing) {
    case Easing::kInstant: return 0;
    case Easing::kLinear: return t;
    case Easing::kIn: return t * t;
    case Easing::kOut: return 1 - back * back;
    case Easing::kInOut: return t < 0.5f ? 2 * t * t : 1 - 2 * back * back;
    case Easing::kBack: return 1 + back * back * ((kOvershoot + 1) * back + kOvershoot);
    case Easing::kBounce: return Bounce(t);
  }
  return t;
}

// Progress may exceed 1, as it does with kBack; the result then goes beyond `to`.
Pose Mix(const Pose& from, const Pose& to, float progress) {
  Pose mixed;
  for (size_t i = 0; i < mixed.size(); ++i) mixed[i] = from[i] + (to[i] - from[i]) * progress;
  return mixed;
}

// The last key up to that time; before the first one, the first.
size_t FindKey(const std::vector<LayoutKey>& keys, float time) {
  // Needs a list that is sorted by time and not empty. Of keys with the same time it finds the
  // last: with 0, 1, 1, 2 and time 1 it returns index 2.
  auto next = std::upper_bound(keys.begin(), keys.end(), time,
                               [](float value, const LayoutKey& key) { return value < key.time; });
  return next == keys.begin() ? 0 : next - keys.begin() - 1;
}

void MoveNode(const KeyedNode& node, const std::vector<LayoutKey>& keys, float from, float to) {
  size_t i = FindKey(keys, to);
  const LayoutKey& key = keys[i];
  // Before its first key a track writes nothing; the node keeps the pose from ShowFirstPose.
  if (key.time > to) return;
  Pose pose = node.Resolve(key);
  if (i + 1 < keys.size() && key.easing != Easing::kInstant) {
    const LayoutKey& next = keys[i + 1];
    Pose nextPose = node.Resolve(next);
    if (pose != nextPose) {
      // FindKey makes sure that the next key lies after `to`, so the divisor is above zero. With
      // keys at 1 and 3 and `to` at 1.5, t is 0.25, which kIn turns into 0.0625.
      node.Write(Mix(pose, nextPose, Ease(key.easing, (to - key.time) / (next.time - key.time))));
      return;
    }
  }
  // A value that stands still is written once, so what code sets then stays.
  if (key.time > from) node.Write(pose);
}

}  // namespace

void SetLayoutSoundPlayer(std::function<void(const std::string&)> player) {
  SoundPlayer() = std::move(player);
}

struct TimelineManager::State {
  // A run of a name that the file lacks, kept until ReportUnknownSequences reports it as ended.
  struct UnknownRun {
    std::string name;
    std::function<void()> onEnd;
  };

  // Starts as an empty file, so questions asked before SetFile meet no null pointer.
  std::shared_ptr<const LayoutFile> file = std::make_shared<LayoutFile>();
  float speed = 1;
  // Chosen once, at construction, so that the manager is removed from the same clock's actions to
  // which it was added.
  int clock = Director::Get().GetUpdateSelection();
  WeakRef<Node> root;
  std::vector<KeyedNode> nodes;
  Ref<TimelineDelegate> delegate;

  int running = kNone;
  float time = 0;  // since the sequence's start, in the file's seconds
  float heard =
      -1;  // until when; the first sounds wait for the first tick, so that nothing is heard off stage
  // A length of 0 means that no glide is under way. Both count in real seconds, untouched by
  // `speed`.
  float tweenTime = 0, tweenLength = 0;
  std::vector<Pose> tweenStart;
  std::function<void()> onEnd;
  std::string reserved;
  std::vector<UnknownRun> unknownRuns;
  unsigned orders = 0;  // to run or to stop, from outside

  // An empty one when none runs: a node that is moved may stop what moves it.
  const LayoutSequence& GetRunning() const {
    static const LayoutSequence kNothing;
    return running == kNone ? kNothing : file->sequences[running];
  }

  const LayoutTrack* FindTrack(size_t i) const {
    const std::vector<LayoutTrack>& tracks = GetRunning().tracks;
    // The search relies on tracks sorted by their `keyed` index.
    auto track = std::lower_bound(tracks.begin(), tracks.end(), static_cast<int>(i),
                                  [](const LayoutTrack& each, int keyed) { return each.keyed < keyed; });
    return track == tracks.end() || track->keyed != static_cast<int>(i) ? nullptr : &*track;
  }
  // A sequence that keeps touches just the nodes with a track of their own; another one also sends
  // the rest back to their own pose.
  bool Concerns(size_t i) const { return !GetRunning().keeps || FindTrack(i); }
  Pose GetFirstPose(size_t i) const {
    const LayoutTrack* track = FindTrack(i);
    return track ? nodes[i].Resolve(track->keys[FindKey(track->keys, 0)]) : nodes[i].GetOwn();
  }
  // Needed even though Move follows: MoveNode writes a resting value only if its key lies after
  // `from`, so one at time 0 would be missed.
  void ShowFirstPose() const {
    for (size_t i = 0; i < nodes.size(); ++i) {
      if (Concerns(i)) nodes[i].Write(GetFirstPose(i));
    }
  }
  void Glide(float progress) const {
    for (size_t i = 0; i < nodes.size(); ++i) {
      // Start has already put the nodes that can't glide in place.
      if (!nodes[i].CanGlide() || !Concerns(i)) continue;
      Pose end = GetFirstPose(i);
      if (end != tweenStart[i]) nodes[i].Write(Mix(tweenStart[i], end, progress));
    }
  }
  void Move(float from, float to) {
    for (const LayoutTrack& track : GetRunning().tracks) MoveNode(nodes[track.keyed], track.keys, from, to);
    // Asks for the running sequence anew, so no sound plays if moving a node has stopped it.
    PlaySounds(std::exchange(heard, to), to);
  }
  void PlaySounds(float after, float until) const {
    for (const LayoutSound& sound : GetRunning().sounds) {
      // A sound at exactly `until` plays now and not again in the next step. As `heard` starts at
      // -1, a sound at time 0 is included.
      if (sound.time > after && sound.time <= until && SoundPlayer()) SoundPlayer()(sound.name);
    }
  }

  ActionManager& GetActions() const { return Director::Get().GetScheduler(clock).GetActions(); }
};

TimelineManager::TimelineManager() : state_(std::make_unique<State>()) {}

TimelineManager::~TimelineManager() {
  Sleep();
}

// -- Reading

void TimelineManager::SetFile(std::shared_ptr<const LayoutFile> file, float speed) {
  state_->file = std::move(file);
  // Zero, negative, infinite and NaN speeds all become 1; GetSequenceLength can therefore divide
  // by it.
  state_->speed = speed > 0 && std::isfinite(speed) ? speed : 1;
  // Makes room for each keyed property, which BindNode then reaches by index without a check.
  state_->nodes.resize(state_->file->keyed.size());
}

void TimelineManager::SetRootNode(Node* root) {
  state_->root = root;
}

void TimelineManager::BindNode(int keyedProperty, Node* node, Size parentSize) {
  KeyedNode& keyed = state_->nodes[keyedProperty];
  keyed = KeyedNode(state_->file->keyed[keyedProperty], node, parentSize);
  // A widget further up may have started a sequence already.
  if (state_->running != kNone) keyed.Write(state_->GetFirstPose(keyedProperty));
}

// -- Orders

void TimelineManager::RunSequence(const std::string& name, float tweenSeconds, std::function<void()> onEnd) {
  State& state = *state_;
  // Such a call is dropped, and its onEnd is not called.
  if (name.empty() || !state.root) return;
  int sequence = state.file->FindSequence(name);
  if (sequence == kNone) {
    LogProblem("The layout of <%s> has no sequence '%s'", state.file->root.className.c_str(), name.c_str());
    // The running sequence goes on. The answer is posted, so the callback does not run inside the
    // caller's own call.
    state.unknownRuns.push_back({name, std::move(onEnd)});
    // Also while the running sequence is paused.
    Director::Get().PostToMainThread([asked = WeakRef<TimelineManager>(this)] {
      // The manager may be gone by the time the post runs, hence the weak reference.
      if (Ref<TimelineManager> manager = asked.Lock()) manager->ReportUnknownSequences();
    });
    return;
  }
  // Tells any step further up the stack that its sequence is no longer the one to finish. The old
  // onEnd is replaced below without being called.
  ++state.orders;
  state.unknownRuns.clear();
  state.reserved.clear();
  state.onEnd = std::move(onEnd);
  Start(sequence, tweenSeconds);
  // Once more for each run: what was paused before does not hold back a new one.
  state.GetActions().AddTimeline(this);
}

// Leaves `orders` and onEnd alone, because EndSequence also uses it for the successor, which
// nobody ordered from outside.
void TimelineManager::Start(int sequence, float tweenSeconds) {
  State& state = *state_;
  state.running = sequence;
  state.time = state.tweenTime = 0;
  state.tweenLength = std::max(tweenSeconds, 0.f);
  state.heard = -1;
  if (state.tweenLength == 0) return state.ShowFirstPose();
  state.tweenStart.resize(state.nodes.size());
  for (size_t i = 0; i < state.nodes.size(); ++i) {
    const KeyedNode& node = state.nodes[i];
    // Read for all nodes, also those that won't glide, so tweenStart has the same indices as
    // `nodes`. It must come before the write below.
    state.tweenStart[i] = node.Read();
    if (!node.CanGlide() && state.Concerns(i)) node.Write(state.GetFirstPose(i));
  }
}

// Nodes stay where they are, and onEnd is dropped without a call.
void TimelineManager::StopSequence() {
  State& state = *state_;
  ++state.orders;
  state.running = kNone;
  state.reserved.clear();
  state.unknownRuns.clear();
  state.onEnd = nullptr;
  Sleep();
}

// Ends the ticks alone; the sequence's state is left to the caller.
void TimelineManager::Sleep() {
  if (run_) state_->GetActions().RemoveTimeline(this);
}

void TimelineManager::ReserveSequence(const std::string& name) {
  if (state_->running == kNone) {
    RunSequence(name);
  } else {
    // Holds one name: a later reservation replaces it, and it goes before the file's own
    // successor.
    state_->reserved = name;
  }
}

// -- The clock's side

void TimelineManager::Tick(float dt) {
  // Keeps the manager alive to the end of the tick if a callback lets go of the last other
  // reference.
  Ref<TimelineManager> self(this);
  State& state = *state_;
  if (!state.root) return StopSequence();
  if (state.running == kNone) return Sleep();

  if (state.tweenLength > 0) {
    state.tweenTime += dt;
    if (state.tweenTime < state.tweenLength) return state.Glide(state.tweenTime / state.tweenLength);
    // What the glide did not use goes to the sequence: with a length of 0.5, 0.4 gone and a tick
    // of 0.2, 0.1 is left, which a speed of 2 turns into 0.2 of the file's seconds.
    dt = state.tweenTime - state.tweenLength;
    state.tweenLength = 0;
    state.ShowFirstPose();
  }
  Advance(dt * state.speed);
}

// Screens wait for the end of a sequence that their layout may not have.
void TimelineManager::ReportUnknownSequences() {
  State& state = *state_;
  if (!state.root) return StopSequence();
  unsigned orders = state.orders;
  // Takes the list out first, so names asked for during the callbacks wait for their own post. If
  // several posts are waiting, the first reports all and the others find nothing.
  for (State::UnknownRun& run : std::exchange(state.unknownRuns, {})) {
    if (run.onEnd) run.onEnd();
    if (Ref<TimelineDelegate> delegate = state.delegate) delegate->OnSequenceEnded(run.name);
    if (state.orders != orders) return;
  }
}

void TimelineManager::Advance(float seconds) {
  State& state = *state_;
  float length = state.GetRunning().length;
  // Time stops at the length, and the surplus goes to EndSequence: with a length of 2, a time of
  // 1.9 and a step of 0.3, Move covers 1.9 to 2 and 0.2 is left.
  float from = std::exchange(state.time, std::min(state.time + seconds, length));
  unsigned orders = state.orders;
  state.Move(from, state.time);
  if (state.orders == orders && from + seconds >= length) EndSequence(from + seconds - length);
}

void TimelineManager::EndSequence(float secondsLeft) {
  State& state = *state_;
  // `ended` points into this file, so the copy keeps it valid if a callback sets another one.
  std::shared_ptr<const LayoutFile> file = state.file;
  const LayoutSequence& ended = state.GetRunning();
  unsigned orders = state.orders;
  // Cleared before the callbacks, so that a ReserveSequence from there starts at once.
  state.running = kNone;
  // Emptied before the call, so it runs once and an onEnd that the callback sets is not lost.
  if (std::function<void()> onEnd = std::exchange(state.onEnd, nullptr)) onEnd();
  if (Ref<TimelineDelegate> delegate = state.delegate) delegate->OnSequenceEnded(ended.name);
  if (state.orders != orders) return;

  if (!state.reserved.empty()) return RunSequence(std::exchange(state.reserved, {}));
  if (ended.next == kNone) return Sleep();
  // The time left belongs to the successor, which ends in the next tick at the earliest.
  Start(ended.next, 0);
  // Capped at the successor's length, so a surplus beyond that is dropped and not passed on
  // through a chain of short sequences.
  state.time = std::min(secondsLeft, state.GetRunning().length);
  state.Move(0, state.time);
}

// -- Questions

bool TimelineManager::HasSequence(const std::string& name) const {
  return state_->file->FindSequence(name) != kNone;
}

std::string TimelineManager::GetRunningSequence() const {
  return state_->GetRunning().name;
}

std::string TimelineManager::GetAutoPlaySequence() const {
  int autoPlay = state_->file->autoPlay;
  return autoPlay == kNone ? "" : state_->file->sequences[autoPlay].name;
}

float TimelineManager::GetSequenceLength(const std::string& name) const {
  int sequence = state_->file->FindSequence(name);
  // In real seconds: 3 seconds in the file last 2 at a speed of 1.5. An unknown name gives 0.
  return sequence == kNone ? 0 : state_->file->sequences[sequence].length / state_->speed;
}

void TimelineManager::SetDelegate(TimelineDelegate* delegate) {
  state_->delegate = delegate;
}

Node* TimelineManager::GetRootNode() const {
  return state_->root.get();
}

}  // namespace engine
