/*
 * Leads a player through the tutorial's steps, one current at a time. MakeTutorial loads those
 * above the player's grade into a map ordered by number. From then on UI commands go to the
 * current step, and its completed callback moves current_ to the next number. The way into a
 * battle and back is followed here, not in the step.
 */
#include "game/screens/start/lobby_tutorial_manager.h"

#include <utility>

#include "engine/base/log.h"
#include "game/app/util_file.h"
#include "game/ui/ui_command_type.h"

using enum UiCommandType;

void LobbyTutorialManager::Init() {
  for (UiCommandType type :
       {kTutorialAttentionMarkTapped, kTutorialSpeechConfirmed, kActiveScreenChanged, kHomeMessagesFinished,
        kTutorialEventOccurred, kBattleResultReceived, kPopupHidden, kBattleStartAccepted}) {
    RegisterHandleCommandType(type);
  }
}

void LobbyTutorialManager::MakeTutorial(int grade) {
  Uninit();
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/tutorial.xml", document);
  pugi::xml_node node = document.child("root").child("tutorial");
  if (!node) engine::LogProblem("\"GameRes/tutorial.xml\" has no steps");
  for (; node; node = node.next_sibling()) {
    if (node.child("main_grade").text().as_int() <= grade) continue;
    auto step = std::make_unique<LobbyTutorial>();
    step->Init(node);
    step->SetCompletedCallback([this](int no) { HandleTutorialCompleted(no); });
    // Of two steps with the same number the first in the XML stays, and the second is destroyed
    // here.
    steps_.try_emplace(step->GetNumber(), std::move(step));
  }
  if (!steps_.empty()) current_ = steps_.begin()->second.get();
}

void LobbyTutorialManager::Uninit() {
  // Nobody would answer what the overlay shows.
  if (std::exchange(current_, nullptr)) PostUiCommand(kHideTutorial);
  for (const auto& [no, step] : steps_) step->Uninit();
  retired_.push_back(std::exchange(steps_, {}));
  // A step may still be running further up the stack, so destruction waits until calls_ is back at
  // zero.
  if (calls_ == 0) retired_.clear();
}

void LobbyTutorialManager::HandleUiCommand(const UiCommand& command) {
  // This may move current_ on or clear it, hence the check below. After a result the next step
  // hears that same command.
  if (current_ && current_->LeadsToBattle()) FollowBattle(command.Type());
  if (!current_) return;
  ++calls_;
  current_->HandleUiCommand(command);
  if (--calls_ == 0) retired_.clear();
}

void LobbyTutorialManager::HandleTutorialCompleted(int no) {
  // Numbers have to follow without a gap: with steps 3 and 5, nothing comes after 3.
  const auto next = steps_.find(no + 1);
  current_ = next == steps_.end() ? nullptr : next->second.get();
  if (current_) current_->CheckTrigger();
}

// Whichever button led there, and also when the game was killed in the battle. The step is saved with the
// result: before, the box of a failed request would lie over the battle.
void LobbyTutorialManager::FollowBattle(UiCommandType news) {
  if (news != kBattleStartAccepted && news != kBattleResultReceived) return;
  current_->Uninit();
  PostUiCommand(kHideTutorial);
  if (news == kBattleStartAccepted) return;
  current_->HandleMainGradeComplete();
  HandleTutorialCompleted(current_->GetNumber());
}
