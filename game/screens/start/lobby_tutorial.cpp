/*
 * Reads one tutorial step from XML and runs its actions in order as soon as one of its triggers is
 * satisfied. UI commands go down to the triggers and actions, which report back through callbacks
 * set in Init. action_ marks the present action; past the last one, the completed callback gets
 * the step's number. Set that callback before CheckTrigger, which may start the step at once.
 */
#include "game/screens/start/lobby_tutorial.h"

#include <algorithm>
#include <utility>

#include "game/data/lobby_context.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/screens/start/tutorial_button.h"
#include "game/ui/ui_command_type.h"

void LobbyTutorial::Init(const pugi::xml_node& node) {
  no_ = node.attribute("no").as_int();
  mainGrade_ = node.child("main_grade").text().as_int();
  pugi::xml_node each = node.child("trigger_list").child("trigger_condition");
  for (; each; each = each.next_sibling()) {
    triggers_.push_back(LobbyTutorialTrigger::CreateInitTrigger(each));
    // This callback and those of the actions capture this, so the object must stay at its address
    // after Init.
    triggers_.back()->SetStatisfyCallback([this] { HandleTriggerConditionSatisfied(); });
  }
  for (each = node.child("action_list").child("action"); each; each = each.next_sibling()) {
    actions_.push_back(LobbyTutorialAction::CreateInitAction(each));
    // Links direct neighbours. With three actions, the second learns the first one's button now
    // and the third one's in the next round.
    if (actions_.size() > 1) {
      LobbyTutorialAction& before = *actions_[actions_.size() - 2];
      actions_.back()->SetButtonBefore(before.GetButton());
      before.SetButtonAfter(actions_.back()->GetButton());
    }
    actions_.back()->SetCompletedCallback([this] { HandleActionCompleted(); });
    actions_.back()->SetSubmitMainGradeCompltedCallback([this] { HandleMainGradeComplete(); });
  }
}

void LobbyTutorial::Uninit() {
  for (const auto& trigger : triggers_) trigger->Uninit();
  for (const auto& action : actions_) action->Uninit();
  completed_ = nullptr;
}

bool LobbyTutorial::LeadsToBattle() const {
  return std::any_of(actions_.begin(), actions_.end(), [](const auto& action) {
    const TutorialButton* button = action->GetButton();
    // An action that points at nothing has no button and doesn't count.
    return button && button->beginsBattle;
  });
}

void LobbyTutorial::CheckTrigger() {
  for (const auto& trigger : triggers_) trigger->CheckCondition();
}

// The last action first: what completes one may begin the next, which is not meant by it.
void LobbyTutorial::HandleUiCommand(const UiCommand& command) {
  for (const auto& trigger : triggers_) {
    // Reading a payload moves its position, so each receiver needs it rewound.
    command.Payload().Rewind();
    trigger->HandleUiCommand(command);
  }
  // Two speeches in a row both wait for kTutorialSpeechConfirmed. Going forwards, the first would
  // start the second, and the same command would then confirm that one unread.
  for (auto action = actions_.rbegin(); action != actions_.rend(); ++action) {
    command.Payload().Rewind();
    (*action)->HandleUiCommand(command);
  }
}

void LobbyTutorial::HandleTriggerConditionSatisfied() {
  // Several triggers may be satisfied, or one repeatedly; the first report starts the step and the
  // others are ignored.
  if (std::exchange(isStarted_, true)) return;
  if (actions_.empty()) {
    CompleteTutorialGrade();
    return;
  }
  PostUiCommand(UiCommandType::kShowTutorial);
  actions_.front()->DoAction();
}

void LobbyTutorial::HandleActionCompleted() {
  // The index moves before DoAction, so an action that completes at once goes on from the right
  // place.
  if (++action_ < actions_.size()) {
    actions_[action_]->DoAction();
  } else {
    CompleteTutorialGrade();
  }
}

void LobbyTutorial::HandleMainGradeComplete() const {
  constexpr int kGradeOfFirstDay = 5;
  if (mainGrade_ == kGradeOfFirstDay) {
    AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kTutorialGrade5));
  }
  ServerCommunicator::Get()->ReuqestTutorialComplete(mainGrade_);
}

void LobbyTutorial::CompleteTutorialGrade() {
  // Hidden before the callback, so that a step begun by it can show the tutorial again.
  PostUiCommand(UiCommandType::kHideTutorial);
  if (completed_) completed_(no_);
}
