#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "host/phone.h"

namespace play {

class ScreenView;

// Tells what went wrong; "" when nothing did.
using Fault = std::string;

// Plays the real game without a window, at full speed: looks at the screen, taps, types and waits. Time
// passes in frames of 1/60 s, and only there; it stands still while an answer is on its way. Unless asked for
// otherwise it is the same day in the same place each time, so what happens repeats. Every step fails on a
// problem that the game logs and that was not allowed, on a column that no table has, and on a text that
// leaves the window or lies over another one of its screen.
//
//   EXPECT_EQ(player.Tap("start_btn"), "");
//
// Things are named as ScreenView::Find says. Limits are in seconds of the game.
class Player {
 public:
  static constexpr float kPatience = 10;
  static constexpr int kToday = 1'750'200'000;  // a Tuesday: at weekends battles pay more

  // There is one phone in a process, so one player too.
  static std::unique_ptr<Player> Begin(host::Options options);
  ~Player();

  Fault StartGame();
  Fault ShowGallery(const std::string& name);  // instead of the game

  // -- Fingers
  Fault Tap(const std::string& name, float limit = kPatience);  // as soon as it can be touched
  Fault TapAt(engine::Vec2 point);
  Fault Drag(engine::Vec2 from, engine::Vec2 to, float seconds = 0.3f);
  Fault DragFrom(const std::string& name, engine::Vec2 by, float seconds = 0.3f);
  // One finger that stays on the glass.
  Fault Press(engine::Vec2 point);
  Fault MoveTo(engine::Vec2 point, float seconds = 0);
  Fault Release();

  // -- Keys
  Fault Type(const std::string& text);  // into the field that was tapped
  Fault PressReturn();
  Fault PressBack();

  // From the icon to the home page at rest: past the story, and through the day's messages.
  Fault GoHome(float limit = 60);
  // From the icon by the hand of the tutorial, until that is so, or to its end. Leaves a picture of all that
  // it says and shows, unless there is no folder for them.
  Fault FollowTutorial(const std::string& pictures, const std::function<bool()>& until = nullptr,
                       float limit = 120);

  // -- Waiting
  Fault Run(float seconds);
  Fault WaitFor(const std::function<bool()>& condition, const std::string& description,
                float limit = kPatience);
  Fault WaitToSee(const std::string& name, float limit = kPatience);
  Fault WaitToLose(const std::string& name, float limit = kPatience);
  Fault WaitForScene(const std::string& type, float limit = kPatience);  // "lobby", as in SceneType
  Fault WaitForEnd(float limit = kPatience);

  // -- Looking
  std::vector<std::string> GetTexts() const;
  Fault SavePicture(const std::string& path);

  // Draws every frame, as on a phone, and not only those of which a picture is taken.
  void DrawEveryFrame(bool draws = true);
  double GetTime() const { return time_; }  // the game's own, in seconds
  // Of each frame: the seconds for which the game's thread worked, and the megabytes of pictures that it
  // unpacked.
  const std::vector<float>& GetFrameTimes() const { return frameTimes_; }
  const std::vector<float>& GetUnpacked() const { return unpacked_; }

  // Problems whose line contains this are expected from now on.
  void Allow(const std::string& partOfProblem) { allowed_.push_back(partOfProblem); }
  host::Phone& GetPhone() { return *phone_; }

 private:
  Player() = default;
  void HearProblem(const std::string& line);
  // The point where a finger would press it; none after telling what hinders it.
  static std::optional<engine::Vec2> FindTouch(const ScreenView& view, const std::string& name,
                                               std::string& hindrance);
  // What a player on the way home closes next.
  static std::optional<engine::Vec2> FindWayOn(const ScreenView& view);
  Fault Look();  // at what the last tap has done
  Fault PassFrame();
  void LookAtTexts();
  Fault TakeProblems();

  std::unique_ptr<host::Phone> phone_;
  std::vector<std::string> allowed_;
  engine::Vec2 finger_;
  double time_ = 0;  // of the game, in seconds
  double lastPress_ = -1;
  double waited_ = 0;  // for anything: as long, and for each look for an answer a millisecond
  int frames_ = 0;
  bool drawsEveryFrame_ = false;
  std::vector<float> frameTimes_, unpacked_;

  std::mutex mutex_;  // downloads report from their threads
  std::vector<std::string> problems_;
  std::map<std::string, int> badTexts_;  // and in how many looks they stood there
};

}  // namespace play
