#include "game/screens/start/lobby_tutorial_manager.h"

#include <algorithm>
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
    steps_.try_emplace(step->GetNumber(), std::move(step));
  }
  if (!steps_.empty()) current_ = steps_.begin()->second.get();
}

void LobbyTutorialManager::Uninit() {
  // Nobody would answer what the overlay shows.
  if (std::exchange(current_, nullptr)) PostUiCommand(kHideTutorial);
  flown_ = nullptr;
  for (const auto& [no, step] : steps_) step->Uninit();
  retired_.push_back(std::exchange(steps_, {}));
  if (calls_ == 0) retired_.clear();
}

void LobbyTutorialManager::HandleUiCommand(const UiCommand& command) {
  if (!current_) return;
  if (command.Type() == kBattleStartAccepted) return CompleteFlight();
  if (command.Type() == kBattleResultReceived) {
    CompleteFlight();  // that of a game that was killed
    if (flown_) std::exchange(flown_, nullptr)->HandleMainGradeComplete();
  }
  ++calls_;
  current_->HandleUiCommand(command);
  if (--calls_ == 0) retired_.clear();
}

void LobbyTutorialManager::HandleTutorialCompleted(int no) {
  const auto next = steps_.find(no + 1);
  current_ = next == steps_.end() ? nullptr : next->second.get();
  if (current_) current_->CheckTrigger();
}

// Whichever button led there. The next steps wait until the player is home again.
void LobbyTutorialManager::CompleteFlight() {
  constexpr int kGradeOfFlight = 4;
  if (current_->GetMainGrade() != kGradeOfFlight) return;
  flown_ = current_;  // saved with the battle's result: a box would lie over the battle
  current_->Uninit();
  PostUiCommand(kHideTutorial);
  const auto next = std::find_if(steps_.begin(), steps_.end(), [](const auto& step) {
    return step.second->GetMainGrade() > kGradeOfFlight;
  });
  current_ = next == steps_.end() ? nullptr : next->second.get();
}
