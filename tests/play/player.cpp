/*
 * Plays the game as somebody with a finger would: it puts touches and keys into the window's
 * input, passes frames, and looks at the screen to decide what comes next. Nearly everything runs
 * through PassFrame(), which moves the game's clock, the time waited and the checks of the texts,
 * and returns what went wrong as a Fault, empty if nothing did. Two clocks are kept: time_ is the
 * game's and stands still while an answer is on its way, waited_ goes on then too and serves the
 * limits. Problems arrive through listeners that Begin() sets and the destructor takes away.
 */
#include "tests/play/player.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"
#include "engine/input/window_input.h"
#include "engine/java/java.h"
#include "engine/net/http_client.h"
#include "game/app/game_scene.h"
#include "game/data/client_db.h"
#include "game/net/patch/download_client.h"
#include "game/net/server/server_communicator.h"
#include "tests/gallery/gallery.h"
#include "tests/play/screen_view.h"

namespace play {
namespace {

using engine::Director;
using engine::Vec2;
using engine::WindowInput;

constexpr float kFrame = 1 / 60.0f;
constexpr int kFinger = 0;
// Seconds of game time between a press and the next tap, which makes 27 frames.
constexpr float kLook = 0.45f;
constexpr int kLookEvery = 30;  // frames
// With a look every 30 frames, a text has to stay bad for a second, from the first look to the
// third, before it counts.
constexpr int kLooksUntilBad = 3;
constexpr int kRest = 200;  // frames without anything new: a boss's entrance is shorter

// Indexed by the number of the scene's type, so the order has to follow that enumeration, and a
// new type needs its name here.
constexpr const char* kSceneNames[] = {
    "none", "test-initial", "battle-test-config", "intro",        "lobby", "battle",
    "logo", "initial",      "battle-loading",     "lobby-loading"};

Vec2 GetMiddle(const engine::Rect& box) {
  return {box.x + box.width / 2, box.y + box.height / 2};
}

// Climbs from the node to its parents; a node is part of itself, and one without that ancestor
// ends at null, which is false.
bool IsPartOf(const engine::Node* node, const engine::Node* whole) {
  while (node && node != whole) node = node->GetParent();
  return node;
}

// From the game server (a login may still wait for its key), a download or the phone's platform.
bool IsAnswerOnItsWay() {
  // Asks for the communicator only if there is one, so that looking doesn't create it.
  const ServerCommunicator* server = ServerCommunicator::GetIfExists();
  return (server && server->IsWaitingResponse()) || engine::HttpClient::GetPendingCount() > 0 ||
         DownloadClient::GetPendingCount() > 0 ||
         engine::Java::CallBool("com/morvane/zafton/ZaftonManager", "isAnswering", "()Z");
}

// The seconds for which this thread has worked, whatever else the machine does.
double GetWorkTime() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec + time.tv_nsec * 1e-9;
}

std::string GetSceneName() {
  // No running scene, or one that isn't a GameScene, has the empty name.
  auto* scene = dynamic_cast<GameScene*>(Director::Get().GetRunningScene());
  return scene ? kSceneNames[int(scene->GetSceneType())] : "";
}

}  // namespace

std::unique_ptr<Player> Player::Begin(host::Options options) {
  std::unique_ptr<Player> player(new Player);
  // Set before the phone is switched on, so that problems during its start are heard as well. The
  // listeners keep a bare pointer to the player, which the destructor has to withdraw.
  engine::SetProblemListener([self = player.get()](const std::string& line) { self->HearProblem(line); });
  ClientDb::SetUnknownListener(
      [self = player.get()](const std::string& what) { self->HearProblem("No table has " + what); });
  // Unless the caller names a time, the game lives on a fixed day, so results don't depend on the
  // date of the run.
  if (!options.clock) options.clock = kToday;
  engine::SetWallClock(*options.clock);
  setenv("TZ", "UTC", 1);
  // Makes the C library take up the time zone just set.
  tzset();
  setenv("LC_ALL", "C.UTF-8", 1);  // the phone speaks English
  player->phone_ = host::Phone::SwitchOn(options, true);
  // Frames pass without being drawn for anyone, until DrawEveryFrame() or SavePicture() asks for
  // it.
  Director::Get().GetRenderer().SetSeen(false);
  // If the phone didn't come on, the player is destroyed here and its listeners go with it.
  return player->phone_ ? std::move(player) : nullptr;
}

Fault Player::StartGame() {
  if (!phone_->StartGame()) return "The game did not start";
  if (drawsEveryFrame_) {
    // Before it counts: a driver without a GPU compiles for long when a frame is copied for the first time.
    Director::Get().GetRenderer().BeginFrame();
    Director::Get().GetRenderer().EndFrameAsTexture();
  }
  return PassFrame();
}

Fault Player::ShowGallery(const std::string& name) {
  return gallery::Show(name, phone_->GetFrameSize()) ? Run(0.1f) : "There is no scene " + name;
}

Player::~Player() {
  // End() is followed by one frame of no length for the director to act on it, while phone_ still
  // exists. The listeners go last, so what is reported during the end still finds a living player.
  Director::Get().End();
  if (phone_) Director::Get().Frame(0);
  engine::SetProblemListener(nullptr);
  ClientDb::SetUnknownListener(nullptr);
}

// -- Fingers

std::optional<Vec2> Player::FindTouch(const ScreenView& view, const std::string& name,
                                      std::string& hindrance) {
  // The hindrance is written ahead of each check, so whichever one fails has left its reason. It
  // means something only if no point is returned.
  const ScreenView::Part* part = view.Find(name);
  hindrance = "it isn't there";
  if (!part) return std::nullopt;
  const Vec2 point = GetMiddle(part->box);
  // Being on the screen isn't enough: the touch at the middle of the box has to reach the named
  // part, something inside it, or something that it lies in.
  const ScreenView::Part* touched = view.FindTouched(point);
  hindrance = touched ? GetPath(*touched->node) + " lies over it" : "it takes no touch";
  // A text is touched through its button.
  const bool isFree = touched && (IsPartOf(touched->node, part->node) || IsPartOf(part->node, touched->node));
  return isFree ? std::optional(point) : std::nullopt;
}

// Passes frames until kLook after the last press: pressed at 10.0, the next tap comes at 10.45 at
// the earliest. Time spent on answers doesn't count, as time_ stands still then.
Fault Player::Look() {
  Fault fault;
  while (fault.empty() && time_ < lastPress_ + kLook) fault = PassFrame();
  return fault;
}

Fault Player::Tap(const std::string& name, float limit) {
  std::string hindrance;
  std::optional<Vec2> point;
  Fault fault = Look();
  if (!fault.empty()) return fault;
  // Each try takes a new view, because the screen changes with every frame, and keeps the point
  // found in it, so the tap lands where the part was just seen. The description stays empty since
  // the hindrance tells more.
  fault = WaitFor([&] { return (point = FindTouch(ScreenView(), name, hindrance)).has_value(); }, "", limit);
  if (!fault.empty()) return "Can't tap " + name + ": " + (hindrance.empty() ? fault : hindrance);
  return TapAt(*point);
}

Fault Player::TapAt(Vec2 point) {
  Fault fault = Press(point);
  return fault.empty() ? Release() : fault;
}

Fault Player::Drag(Vec2 from, Vec2 to, float seconds) {
  Fault fault = Press(from);
  if (fault.empty()) fault = MoveTo(to, seconds);
  return fault.empty() ? Release() : fault;
}

Fault Player::DragFrom(const std::string& name, Vec2 by, float seconds) {
  Fault fault = WaitToSee(name);
  if (fault.empty()) fault = Look();
  if (!fault.empty()) return fault;
  // The place is taken only now, as the part may have moved during Look(). Unlike Tap(), this
  // doesn't ask whether something lies over it.
  Vec2 from = GetMiddle(ScreenView().Find(name)->box);
  return Drag(from, from + by, seconds);
}

Fault Player::Press(Vec2 point) {
  // MoveTo() and Release() go on from this point, and Look() counts its pause from this time.
  // Points are in the game's own measure and are turned into frame pixels just before they are
  // handed over.
  finger_ = point;
  lastPress_ = time_;
  WindowInput::Get().TouchBegan(kFinger, Director::Get().ToFramePixel(point));
  return PassFrame();
}

Fault Player::MoveTo(Vec2 point, float seconds) {
  // At least one step, so a drag of no duration still arrives; half a second makes 30.
  int steps = std::max(1, int(std::lround(seconds / kFrame)));
  Vec2 from = finger_;
  for (int i = 1; i <= steps; ++i) {
    // Reckoned from the start each time, so rounding doesn't add up. From 100 to 400 in 30 steps,
    // the 15th is at 250 and the last at the goal.
    finger_ = from + (point - from) * (float(i) / steps);
    WindowInput::Get().TouchMoved(kFinger, Director::Get().ToFramePixel(finger_));
    Fault fault = PassFrame();
    if (!fault.empty()) return fault;
  }
  return "";
}

Fault Player::Release() {
  WindowInput::Get().TouchEnded(kFinger, Director::Get().ToFramePixel(finger_));
  return PassFrame();
}

// -- Keys

Fault Player::Type(const std::string& text) {
  WindowInput::Get().InsertText(text);
  return PassFrame();
}

Fault Player::PressReturn() {
  WindowInput::Get().PressReturn();
  return PassFrame();
}

Fault Player::PressBack() {
  WindowInput::Get().PressBackKey();
  return PassFrame();
}

std::optional<Vec2> Player::FindWayOn(const ScreenView& view) {
  // The first name that can be touched wins, so the order decides where several could be. Buttons
  // covered by a box are passed over by FindTouch() until that box is gone.
  constexpr const char* kOnTheWay[] = {"skip_btn",
                                       "confirm_nickname_btn",
                                       "BattleTutoPopupUiLayer/close_btn_conn",
                                       "goto_menu_btn_conn",
                                       "GetNewCardDecoUi/bg_button_conn",
                                       "CardInfoPageUi/bg_button_conn",
                                       "pause_btn_conn",
                                       "reward_item_btn_2",
                                       "change_ranking_confirm_btn",
                                       "boast_confirm_btn",
                                       "leader_board_confirm_btn",
                                       "BattleResultPageUi/friend_box_btn_2_conn",
                                       "BattleResultPageUi/ControlButton",
                                       "InfiniteFlightBattleResultPageUi/ControlButton",
                                       "two_btn_img_confirm_btn",
                                       "one_btn_img_confirm_btn",
                                       "one_box_btn_1_conn",
                                       "quest_reward_btn_1_conn",
                                       "today_card_box_btn_conn",
                                       "today_battle_reward_box_btn_1_conn",
                                       "rune_item_confirm_btn",
                                       "event_close_btn",
                                       "exit_btn_in_item_phase_conn",
                                       "exit_btn_in_friend_phase_conn",
                                       "exit_btn_in_stage_phase_conn",
                                       "btn_close_in_general_battle_selection",
                                       "BossBattleRecordPageUi/ExitBtnSelector",
                                       "BossBattlePageUi/ExitBtnSelector",
                                       "CharacterSelectUi/ExitBtnSelector",
                                       "PopupAttendanceCheckUi/ExitBtnSelector",
                                       "WeeklyScoreUi/ConfirmBtnSelector",
                                       "WeeklyLeagueRankingUi/ConfirmBtnSelector"};
  std::string hindrance;
  for (const char* name : kOnTheWay) {
    if (const std::optional<Vec2> next = FindTouch(view, name, hindrance)) return next;
  }
  return std::nullopt;
}

Fault Player::GoHome(float limit) {
  // Lets a test begin with GoHome() alone, whether or not the game has been started.
  if (!Director::Get().GetApplication()) {
    if (Fault fault = StartGame(); !fault.empty()) return fault;
  }
  // Measured by waited_, because time_ would never reach an end while an answer fails to come.
  const double end = waited_ + limit;
  std::string hindrance;
  // Home is reached only after 200 frames in a row, over three seconds, with nothing to press and
  // no answer due. A box that comes late sets the count back to 0.
  for (int rest = 0; rest < kRest;) {
    if (waited_ >= end) return "Did not come home: " + hindrance;
    const ScreenView view;
    const std::optional<Vec2> next = FindWayOn(view);
    // The start button must be free to touch, not merely there, so a page or box above it means
    // not being home yet.
    const bool isHome = !IsAnswerOnItsWay() && FindTouch(view, "game_start_btn", hindrance);
    rest = isHome && !next ? rest + 1 : 0;
    // Each turn passes at least one frame, by the tap or directly; otherwise the screen would stay
    // the same and the loop would stand still.
    Fault fault = next ? TapAt(*next) : PassFrame();
    if (next && fault.empty()) fault = Run(0.5f);  // what was pressed takes its time to go
    if (!fault.empty()) return fault;
  }
  return "";
}

Fault Player::FollowTutorial(const std::string& pictures, const std::function<bool()>& until, float limit) {
  constexpr int kPatientFrames = 60;  // until something else than the tutorial is tapped
  const double end = waited_ + limit;
  std::string hindrance;
  int count = 0;
  // Counts frames in which the tutorial asked for nothing. Each step, each awaited answer and each
  // other button that was pressed begins the count again.
  for (int rest = 0; rest < kRest; ++rest) {
    if (waited_ >= end) return "The tutorial leads nowhere";
    Fault fault = PassFrame();
    const ScreenView view;
    const bool speaks = FindTouch(view, "confirm_speech_btn", hindrance).has_value();
    if (speaks || FindTouch(view, "attention_mark_btn", hindrance)) {
      // Asked when the tutorial wants its next tap and before that tap is made, so the caller
      // takes over with this step still open.
      if (until && until()) return fault;
      char name[20];
      std::snprintf(name, sizeof name, "/%02d.png", ++count);
      // Time for the step to appear in full before its picture is taken.
      if (fault.empty()) fault = Run(0.8f);
      if (fault.empty() && !pictures.empty()) fault = SavePicture(pictures + name);
      if (fault.empty()) fault = Tap(speaks ? "confirm_speech_btn" : "attention_mark_btn");
      rest = 0;
    } else if (IsAnswerOnItsWay()) {
      rest = 0;
    } else if (rest > kPatientFrames) {
      const std::optional<Vec2> next = FindWayOn(view);
      if (next && fault.empty()) fault = TapAt(*next);
      // Only quiet in the lobby can mean that the tutorial is over. In a battle or while loading
      // the count starts anew, which also means another 60 frames of patience before a button
      // outside the tutorial is pressed.
      if (next || GetSceneName() != "lobby") rest = 0;
    }
    if (!fault.empty()) return fault;
  }
  // Running out of steps is success only for a caller who gave no condition and saw at least one
  // step; with a condition it means that this was never met.
  return count > 0 && !until ? "" : "The tutorial is over";
}

// -- Waiting

Fault Player::Run(float seconds) {
  // Half a frame is taken off, so that sums of 1/60 that fall a little short or long don't cost an
  // extra frame: 0.5 seconds are 30 frames. This is game time, so waiting for answers comes on
  // top.
  for (const double end = time_ + seconds - kFrame / 2; time_ < end;) {
    Fault fault = PassFrame();
    if (!fault.empty()) return fault;
  }
  return "";
}

Fault Player::WaitFor(const std::function<bool()>& condition, const std::string& description, float limit) {
  // The condition is asked before the limit: one that already holds costs no frame, and one
  // fulfilled by the last frame still counts.
  const double end = waited_ + limit;
  while (!condition()) {
    if (waited_ >= end) return "Waited in vain for " + description;
    Fault fault = PassFrame();
    if (!fault.empty()) return fault;
  }
  return "";
}

Fault Player::WaitToSee(const std::string& name, float limit) {
  return WaitFor([&] { return ScreenView().Find(name); }, name, limit);
}

Fault Player::WaitToLose(const std::string& name, float limit) {
  return WaitFor([&] { return !ScreenView().Find(name); }, "the end of " + name, limit);
}

// Until it also answers touches: some scenes are shown before their screens are there.
Fault Player::WaitForScene(const std::string& type, float limit) {
  auto isThere = [&] { return GetSceneName() == type && Director::Get().GetRunningScene()->HasPicture(); };
  return WaitFor(isThere, "the scene " + type, limit);
}

Fault Player::WaitForEnd(float limit) {
  return WaitFor([] { return Director::Get().IsEnded(); }, "the end", limit);
}

void Player::DrawEveryFrame(bool draws) {
  // Remembered as well as passed on, so that SavePicture() can return to it.
  drawsEveryFrame_ = draws;
  Director::Get().GetRenderer().SetSeen(draws);
}

// Answers take real time, and each run another one: the game must not notice.
Fault Player::PassFrame() {
  const double start = GetWorkTime();
  const size_t unpackedBefore = engine::Texture::GetUnpackedSize();
  // Asked once, before the frame: an answer may arrive during it, and the step, the clocks and the
  // sleep have to agree on one reply.
  const bool standsStill = IsAnswerOnItsWay();
  const float passed = standsStill ? 0 : kFrame;
  Director::Get().Frame(passed);
  time_ += passed;
  // The thousandth stands for the millisecond slept below, so a limit also runs out when an answer
  // never comes.
  waited_ += standsStill ? 0.001f : kFrame;
  if (standsStill) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  if (drawsEveryFrame_) glFinish();  // or frames would pile up
  // Work of this thread, not time on the wall, so the sleep above doesn't make a frame look slow.
  frameTimes_.push_back(GetWorkTime() - start);
  unpacked_.push_back((engine::Texture::GetUnpackedSize() - unpackedBefore) / 1e6f);
  // Frames that stand still aren't counted, or a long wait for an answer would make a passing
  // overlap of texts look lasting. The look comes before TakeProblems(), so what it finds is
  // returned with this same frame.
  if (!standsStill && ++frames_ % kLookEvery == 0) LookAtTexts();
  return TakeProblems();
}

// -- Looking

std::vector<std::string> Player::GetTexts() const {
  std::vector<std::string> words;
  for (const ScreenView::Text& text : ScreenView().GetTexts()) words.push_back(text.words);
  return words;
}

Fault Player::SavePicture(const std::string& path) {
  std::error_code error;
  std::filesystem::path folder = std::filesystem::path(path).parent_path();
  // A bare file name has no folder to make. A failure here isn't reported by itself; it shows when
  // the picture can't be written.
  if (!folder.empty()) std::filesystem::create_directories(folder, error);
  Director& director = Director::Get();
  // Drawing is usually off, so it is turned on for one frame of no length, which leaves the game's
  // time where it was, and then set back to what the player had chosen.
  director.GetRenderer().SetSeen(true);
  director.Frame(0);
  bool isSaved = director.SavePicture(path);
  director.GetRenderer().SetSeen(drawsEveryFrame_);
  return isSaved ? "" : "Can't write " + path;
}

void Player::HearProblem(const std::string& line) {
  // A line may be reported from another thread while TakeProblems() goes through the list.
  std::lock_guard lock(mutex_);
  problems_.push_back(line);
}

// Texts may fly through each other; bad is what stays so.
void Player::LookAtTexts() {
  // The counts are built anew from the last look, so a text that was fine once starts again at 1:
  // bad, bad, fine, bad isn't reported.
  std::map<std::string, int> before = std::move(badTexts_);
  badTexts_.clear();
  for (const std::string& line : ScreenView().FindBadTexts()) {
    int looks = badTexts_[line] = before[line] + 1;
    // Equal rather than at least, so a text that stays bad is reported once and not at each
    // further look.
    if (looks == kLooksUntilBad) HearProblem(line);
  }
}

Fault Player::TakeProblems() {
  std::lock_guard lock(mutex_);
  std::string lines;
  for (const std::string& problem : problems_) {
    // An allowed part may stand anywhere in the line, so a short one lets through a lot.
    bool isAllowed = std::any_of(allowed_.begin(), allowed_.end(), [&](const std::string& part) {
      return problem.find(part) != std::string::npos;
    });
    if (!isAllowed) lines += (lines.empty() ? "" : "\n") + problem;
  }
  // Allowed lines are dropped along with the rest, and a problem fails only the frame that takes
  // it, not those after it.
  problems_.clear();
  return lines;
}

}  // namespace play
