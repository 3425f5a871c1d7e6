/*
 * Turns an XML node into a tutorial action and reports when the player has done what it asks.
 * CreateInitAction picks the class by the type text. A speech waits for its confirmation, while an
 * interaction looks up its button in each frame, moves the mark there and listens for the press.
 * Both end in ReportCompleteAction, whose callback may start the next action before it returns.
 * Callbacks and neighbouring buttons must therefore be set before DoAction.
 */
#include "game/screens/start/lobby_tutorial_action.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/log.h"
#include "game/app/notification_node.h"
#include "game/screens/start/lobby_tutorial_ui.h"
#include "game/screens/start/tutorial_button.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// Somebody speaks, and the player has read it.
class SpeechLobbyTutorialAction : public LobbyTutorialAction {
 public:
  void Init(const pugi::xml_node& node) override {
    LobbyTutorialAction::Init(node);
    captionId_ = node.child("capt_id").text().get();
    speaker_ = ToTutorialSpeaker(node.child("speaker_image").text().get());
    position_ = node.child("speech_pos_id").text().as_int();
  }
  void DoAction() override {
    LobbyTutorialAction::DoAction();
    PostUiCommand(UiCommandType::kShowTutorialSpeech, speaker_, position_, captionId_);
  }
  void HandleUiCommand(const UiCommand& command) override {
    // Actions of the same step get the command too, so the running one alone may answer.
    if (IsRunning() && command.Type() == UiCommandType::kTutorialSpeechConfirmed) ReportCompleteAction();
  }

 private:
  std::string captionId_;
  TutorialSpeakerType speaker_ = TutorialSpeakerType::kNone;
  int position_ = 0;
};

// A mark shows what to press, and presses it when it is tapped. Who presses the button itself is as far.
class InteractionLobbyTutorialAction : public LobbyTutorialAction {
 public:
  void Init(const pugi::xml_node& node) override {
    LobbyTutorialAction::Init(node);
    const std::string word = node.child("reaction_type").text().get();
    target_ = TutorialButton::Find(word);
    // The action stays in the list without a target, and the first Update completes it, so a wrong
    // word doesn't block the tutorial.
    if (!target_) engine::LogProblem("The tutorial points at an unknown \"%s\"", word.c_str());
  }
  const TutorialButton* GetButton() const override { return target_; }
  void SetButtonBefore(const TutorialButton* button) override { before_ = button; }
  void SetButtonAfter(const TutorialButton* button) override { after_ = button; }
  void DoAction() override {
    LobbyTutorialAction::DoAction();
    page_ = UiManager::Get()->GetActiveUiId();
    PostUiCommand(UiCommandType::kShowTutorialAttentionMark);
    everyFrame_.emplace([this](float) { Update(); });
    pressed_ = std::make_shared<Press>([this](const engine::Object* button) {
      // Handlers stay on buttons watched earlier, so a press counts only if it comes from a button
      // the target has now.
      if (button == button_.get() || button == alternative_.get()) OnPressed();
    });
  }
  void Uninit() override {
    LobbyTutorialAction::Uninit();
    StopWatching();
  }
  void HandleUiCommand(const UiCommand& command) override {
    if (IsRunning() && command.Type() == UiCommandType::kTutorialAttentionMarkTapped) ProcEvent();
  }

 private:
  using Press = std::function<void(const engine::Object* button)>;

  void Update() {
    if (!UiManager::Get()->GetUi(UiId::kLobbyTutorialUi)) return;  // in a battle
    // The null check comes first because IsPassed and everything below use target_.
    if (!target_ || target_->IsMissing() || IsPassed()) return Complete();
    // Looked up anew in each frame, as a screen may be closed or rebuilt while the action waits.
    button_ = IsMeantHere() ? target_->FindButton() : nullptr;
    alternative_ = IsMeantHere() ? target_->FindAlternative() : nullptr;
    Watch(button_.get());
    Watch(alternative_.get());
    const engine::Vec2 point = GetAttentionPosition();
    PostUiCommand(UiCommandType::kMoveTutorialAttentionMark, point.x, point.y);
  }

  // The same screen has another way on: who takes a friend along doesn't fly alone.
  bool IsPassed() const {
    // If both buttons are there, or neither is, the action keeps waiting. after_ is null when the
    // next action points at nothing.
    return after_ && after_->screen == target_->screen && !target_->FindPlace() && after_->FindPlace();
  }

  // A message box on another page asks something else.
  bool IsMeantHere() const {
    // A target outside the message box counts on any page. One inside it counts while the active
    // page is the one on which the action began.
    return target_->screen != UiId::kMessageBoxUi || UiManager::Get()->GetActiveUiId() == page_;
  }

  // Who has closed the box or the popup with the button is shown how to open it again.
  engine::Vec2 GetAttentionPosition() {
    constexpr engine::Vec2 kNowhere{-10000, -10000};
    marked_ = target_;
    std::optional<engine::Vec2> place = IsMeantHere() ? target_->FindPlace() : std::nullopt;
    // The earlier button is tried only when the target has no place. marked_ records which of them
    // carries the mark, and ProcEvent relies on that. With neither in sight the mark goes far off
    // the screen.
    if (!place && before_ && (place = before_->FindPlace())) marked_ = before_;
    return place.value_or(kNowhere);
  }

  void Watch(engine::ControlButton* button) {
    const auto isButton = [button](const auto& watched) { return watched.get() == button; };
    // Update calls this in each frame; without the check a button would gain one more handler
    // every time.
    if (!button || std::ranges::any_of(watched_, isButton)) return;
    watched_.emplace_back(button);
    button->AddHandler([press = std::weak_ptr(pressed_)](const engine::Object* sender, unsigned) {
      // After StopWatching the lock fails and the handler does nothing. While it runs, alive keeps
      // the function in existence, even though Complete resets pressed_ in the middle of the call.
      if (const auto alive = press.lock()) (*alive)(sender);
    });
  }

  void ProcEvent() {
    const bool isTarget = !marked_ || marked_ == target_;
    // The strong reference keeps the button alive through its own press, which may close its
    // screen.
    const Ref<engine::ControlButton> button = isTarget ? button_.Lock() : marked_->FindButton();
    if (button) button->SendControlEvent(engine::kTouchUpInside);
    // The press sent above may have completed the action through its handler already;
    // ReportCompleteAction ignores the second report. A tap on the earlier button merely reopens
    // the way and completes nothing.
    if (isTarget) OnPressed();
  }

  // A battle may be refused; LobbyTutorialManager hears when it begins.
  void OnPressed() {
    if (!target_ || !target_->beginsBattle) Complete();
  }
  void Complete() {
    // Stops first, because the report may start the next action at once, and the mark should then
    // follow that one.
    StopWatching();
    ReportCompleteAction();
  }
  void StopWatching() {
    everyFrame_.reset();
    pressed_.reset();
  }

  UiId page_ = UiId::kNone;  // on which it began
  const TutorialButton* target_ = nullptr;
  const TutorialButton *before_ = nullptr, *after_ = nullptr;
  const TutorialButton* marked_ = nullptr;               // one of the two
  WeakRef<engine::ControlButton> button_, alternative_;  // of the target
  std::vector<WeakRef<engine::ControlButton>> watched_;
  std::optional<FrameCallback> everyFrame_;
  std::shared_ptr<Press> pressed_;  // by hand; the button may live longer than this
};

// Takes the place of an unknown type, so MakeAction never returns null and CreateInitAction can
// call Init without a check.
class DummyLobbyTutorialAction : public LobbyTutorialAction {};

std::unique_ptr<LobbyTutorialAction> MakeAction(const std::string& type) {
  if (type == "speech") return std::make_unique<SpeechLobbyTutorialAction>();
  if (type == "interaction") return std::make_unique<InteractionLobbyTutorialAction>();
  engine::LogProblem("The tutorial can't do \"%s\"", type.c_str());
  return std::make_unique<DummyLobbyTutorialAction>();
}

}  // namespace

std::unique_ptr<LobbyTutorialAction> LobbyTutorialAction::CreateInitAction(const pugi::xml_node& node) {
  std::unique_ptr<LobbyTutorialAction> action = MakeAction(node.child("type").text().get());
  action->Init(node);
  return action;
}

void LobbyTutorialAction::Init(const pugi::xml_node& node) {
  // The element's presence decides, not its text: even with 0 inside, it makes the action submit.
  submits_ = !node.child("submit_main_grade_complete").empty();
}

// With the flag and both callbacks cleared, a late press or command can't report anything.
void LobbyTutorialAction::Uninit() {
  isRunning_ = false;
  completed_ = submit_ = nullptr;
}

void LobbyTutorialAction::ReportCompleteAction() {
  // Lets one report through for each run; a second press or a repeated command ends here.
  if (!std::exchange(isRunning_, false)) return;
  // Submitted before the completed callback, so the grade is on its way before the next action
  // begins.
  if (submits_ && submit_) submit_();
  // Moved into a local first, so the function survives its own call even if that leads to Uninit
  // and clears the member.
  if (const auto completed = std::exchange(completed_, nullptr)) completed();
}
