#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/ui/boxes/unanswered_boxes.h"
#include "game/ui/control_button_action.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_info.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_registry.h"

// What the screen manager's own files share.
struct UiManager::State {
  struct Move {
    enum Kind { kNone, kSwitch, kBack } kind = kNone;
    UiId target = UiId::kNone;
  };

  UiConst constants;
  ControlButtonActionFactory buttonActions;
  std::unique_ptr<TutorialGuide> tutorial;

  std::map<SceneType, std::map<UiId, std::unique_ptr<UiInfo>>> rows;
  std::deque<UiInfo*> waiting;
  std::vector<UiInfo*> loaded, unloading;
  UiInfo* reading = nullptr;  // whose layout is being read

  // -- Navigation
  UiId active = UiId::kNone, previous = UiId::kNone;
  bool activeIsHidden = false;  // there was nothing to go back to
  std::vector<UiId> backStack;
  Move pending;                 // waits until the active screen has hidden itself
  Move next;                    // asked for while another one was being completed
  UiId arriving = UiId::kNone;  // the target of the one being completed
  bool isAskingToLeave = false, isCompleting = false;
  WeakRef<BaseUi> layer;
  bool leftReadyRoom = false;  // with the home page, above which it lies

  // -- Handed from one screen to the next. A page gets its command each time it is shown.
  BattleMode battleMode = BattleMode::kNormal;
  std::string friendshipRequestFriendId, friendRequestTarget, leavingFriend;
  FriendshipRequestType friendshipRequestType = FriendshipRequestType::kNone;
  std::optional<UiCommand> cardInfo, cardPromotion, cardSynthesis;
  UnansweredBoxes unansweredBoxes;
  int emblem = -1;
};
