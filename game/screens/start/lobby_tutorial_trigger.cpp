/*
 * Makes and runs the moments for which a tutorial step waits. CreateInitTrigger picks a class by
 * the node's type and lets it read its settings. A trigger can then find its moment in two ways:
 * CheckCondition for a state that is already there, and HandleUiCommand for news. Both end in
 * ReportSatisfyCondition, which uses up the callback. Types and home conditions are looked up by
 * name in two tables.
 */
#include "game/screens/start/lobby_tutorial_trigger.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/base/log.h"
#include "game/data/card_rules.h"
#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

UiId ReadScreen(const pugi::xml_node& node, const char* name) {
  return UiManager::Get()->ToUiId(node.child(name).text().get());
}

bool IsActive(UiId screen) {
  return UiManager::Get()->GetActiveUiId() == screen;
}

// -- What may be true at home

bool CanPromote() {
  const std::vector<const CardData*> cards = Me().GetCardDataList(-1);
  return std::any_of(cards.begin(), cards.end(), [](const CardData* card) {
    // One card at one grade must have its copies while the gold covers that same promotion. If it
    // takes 10 copies and 500 gold, 10 copies and 499 gold do not pass.
    for (CardGrade grade = 1; grade <= 4; ++grade) {
      const auto [copies, gold] = Util::GetNeedPromotionResource(card->cardNo, grade);
      if (card->GetCardCount(grade) >= copies && Me().GetGold() >= gold) return true;
    }
    return false;
  });
}

bool CanEquipCombination() {
  if (Me().GetRank() < LobbyConst::Get().emblem_use_user_min_rank) return false;  // their page is closed
  const auto& emblems = Me().GetCardCombinationDataList(CombinationSortingType::kByHighRank);
  return std::any_of(emblems.begin(), emblems.end(),
                     [](const CardCombinationData* emblem) { return emblem->achieved; });
}

struct HomeCondition {
  const char* name;
  bool (*isTrue)(int data);
};
// The first entry has to stay the one that is true for everybody, since condition_ starts there.
// Only rank_over reads its data, and it includes the limit: rank 5 passes for data 5.
constexpr HomeCondition kHomeConditions[] = {
    {"none", [](int) { return true; }},
    {"can_promotion", [](int) { return CanPromote(); }},
    {"can_equip_combination", [](int) { return CanEquipCombination(); }},
    {"has_quest", [](int) { return !Me().GetQuestDataList().empty(); }},
    {"has_rune_quest", [](int) { return !Me().GetRuneMissionInfo().empty(); }},
    {"rank_over", [](int rank) { return Me().GetRank() >= rank; }},
};

// -- The moments

// A page is there.
class LobbyTutorialEnterUiTrigger : public LobbyTutorialTrigger {
 public:
  void Init(const pugi::xml_node& node) override { screen_ = ReadScreen(node, "ui_name"); }
  void CheckCondition() override {
    if (IsActive(screen_)) ReportSatisfyCondition();
  }
  void HandleUiCommand(const UiCommand& command) override {
    if (command.Type() != UiCommandType::kActiveScreenChanged) return;
    if (command.Payload().Take<UiId>() == screen_) ReportSatisfyCondition();
  }

 private:
  UiId screen_ = UiId::kNone;
};

// The player is at home and has read all messages, and something is true of him.
class LobbyTutorialEnterHomeUiTrigger : public LobbyTutorialTrigger {
 public:
  void Init(const pugi::xml_node& node) override {
    const std::string name = node.child("sub_condition").text().get();
    const auto found = std::find_if(std::begin(kHomeConditions), std::end(kHomeConditions),
                                    [&name](const HomeCondition& each) { return each.name == name; });
    // An unknown name is logged and leaves "none" in place, so the step then comes at home without
    // a condition. An empty or missing name does the same quietly.
    if (found != std::end(kHomeConditions)) {
      condition_ = found;
    } else if (!name.empty()) {
      engine::LogProblem("The tutorial knows no condition \"%s\"", name.c_str());
    }
    data_ = node.child("sub_condition_data").text().as_int();
  }
  // The ready room lies above the home page; who is there is on the way into a battle.
  void CheckCondition() override {
    if (IsActive(UiId::kHomePageMainUi) && !UiManager::Get()->IsUiVisible(UiId::kGameReadyRoomUi)) Check();
  }
  void HandleUiCommand(const UiCommand& command) override {
    if (command.Type() == UiCommandType::kHomeMessagesFinished) Check();
  }

 private:
  void Check() {
    // What is false now isn't remembered or watched. It is asked again at the next CheckCondition
    // or kHomeMessagesFinished.
    if (condition_->isTrue(data_)) ReportSatisfyCondition();
  }

  const HomeCondition* condition_ = &kHomeConditions[0];
  int data_ = 0;
};

// An event of the given name has occurred. There is no CheckCondition here, so one that came
// before the trigger was listening doesn't count.
class LobbyTutorialDirectionCompleteTrigger : public LobbyTutorialTrigger {
 public:
  void Init(const pugi::xml_node& node) override { name_ = node.child("direction_name").text().get(); }
  void HandleUiCommand(const UiCommand& command) override {
    if (command.Type() != UiCommandType::kTutorialEventOccurred) return;
    if (command.Payload().Take<std::string>() == name_) ReportSatisfyCondition();
  }

 private:
  std::string name_;
};

class LobbyTutorialEndBattleTrigger : public LobbyTutorialTrigger {
 public:
  void HandleUiCommand(const UiCommand& command) override {
    if (command.Type() == UiCommandType::kBattleResultReceived) ReportSatisfyCondition();
  }
};

// The player comes from one page back to another.
class LobbyTutorialHideUiTrigger : public LobbyTutorialTrigger {
 public:
  void Init(const pugi::xml_node& node) override {
    hidden_ = ReadScreen(node, "hide_ui_name");
    active_ = ReadScreen(node, "ui_name");
  }
  void CheckCondition() override {
    Check(UiManager::Get()->GetActiveUiId(), UiManager::Get()->GetPrevActivationUiId());
  }
  void HandleUiCommand(const UiCommand& command) override {
    if (command.Type() != UiCommandType::kActiveScreenChanged) return;
    // The payload is read in order, the page now active before the one that was left. The first
    // goes into a variable because C++ doesn't fix the order in which arguments are evaluated.
    const auto active = command.Payload().Take<UiId>();
    Check(active, command.Payload().Take<UiId>());
  }

 private:
  void Check(UiId active, UiId left) {
    // A kNone in either name keeps this moment from coming, even if the page it is compared with
    // is kNone too.
    if (hidden_ == UiId::kNone || active_ == UiId::kNone) return;
    if (active == active_ && left == hidden_) ReportSatisfyCondition();
  }

  UiId hidden_ = UiId::kNone, active_ = UiId::kNone;
};

// No popup lies above the page.
class LobbyTutorialHidePopupUiTrigger : public LobbyTutorialTrigger {
 public:
  void Init(const pugi::xml_node& node) override {
    popup_ = ReadScreen(node, "hide_ui_name");
    active_ = ReadScreen(node, "ui_name");
  }
  void CheckCondition() override {
    // A popup that was not opened at all counts as hidden too.
    if (!UiManager::Get()->IsUiVisible(popup_)) Check();
  }
  void HandleUiCommand(const UiCommand& command) override {
    if (command.Type() == UiCommandType::kPopupHidden && command.Payload().Take<UiId>() == popup_) Check();
  }

 private:
  void Check() {
    // The page has to be active at this very moment. A popup that closes over another page isn't
    // kept in mind.
    if (popup_ != UiId::kNone && active_ != UiId::kNone && IsActive(active_)) ReportSatisfyCondition();
  }

  UiId popup_ = UiId::kNone, active_ = UiId::kNone;
};

// Inherits handlers that do nothing, so the step just waits and the caller of CreateInitTrigger
// doesn't get null.
class DummyLobbyTutorialTrigger : public LobbyTutorialTrigger {};

// Returns the base type, so that the makers share one signature and fit into a table of plain
// function pointers.
template <class T>
std::unique_ptr<LobbyTutorialTrigger> Make() {
  return std::make_unique<T>();
}

constexpr std::pair<const char*, std::unique_ptr<LobbyTutorialTrigger> (*)()> kTypes[] = {
    {"enter_ui", Make<LobbyTutorialEnterUiTrigger>},
    {"enter_home", Make<LobbyTutorialEnterHomeUiTrigger>},
    {"direction_complete", Make<LobbyTutorialDirectionCompleteTrigger>},
    {"end_battle", Make<LobbyTutorialEndBattleTrigger>},
    {"hide_ui", Make<LobbyTutorialHideUiTrigger>},
    {"hide_popup_ui", Make<LobbyTutorialHidePopupUiTrigger>},
};

}  // namespace

std::unique_ptr<LobbyTutorialTrigger> LobbyTutorialTrigger::CreateInitTrigger(const pugi::xml_node& node) {
  std::unique_ptr<LobbyTutorialTrigger> trigger;
  const std::string type = node.child("type").text().get();
  for (const auto& [name, make] : kTypes) {
    if (name == type) trigger = make();
  }
  if (!trigger) {
    engine::LogProblem("The tutorial waits for an unknown \"%s\"", type.c_str());
    trigger = std::make_unique<DummyLobbyTutorialTrigger>();
  }
  trigger->Init(node);
  return trigger;
}

void LobbyTutorialTrigger::ReportSatisfyCondition() {
  // The callback is taken out before it is called. So a second report does nothing, and a callback
  // that runs Uninit or sets a new one doesn't destroy the function that is just running.
  if (const auto satisfied = std::exchange(satisfied_, nullptr)) satisfied();
}
