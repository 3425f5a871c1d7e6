#pragma once

#include <string>
#include <vector>

#include "engine/input/control_button.h"
#include "game/data/data_records.h"
#include "game/data/game_types.h"
#include "game/screens/social/promotion_league_animation.h"
#include "game/ui/layout_binder.h"

// What the home page has to tell: rewards, news, offers, the attendance board. One popup at a time; the next
// comes when the player has closed the one before. When nothing is left, the tutorial may go on.
class HomeMessageQueue {
 public:
  void Bind(LayoutBinder& layout);

  // -- What happened before the player came home
  void OnBattleEnded();
  void AddAsset(const Asset& asset);
  void OnDateChanged();

  // -- A visit of the page. A silent one tells nothing.
  void BeginVisit(bool silent);
  void EndVisit();
  void OnHomeIntroEnded();
  // Shows the next popup, or reports that there is none. `goesOn`: the one before was just closed.
  void ShowQueueMessages(bool goesOn);
  bool IsPopupOpen() const;

  // The server's time is asked for when the first queue of this run is done, and from then on at every return
  // from the background.
  static bool IsServerTimeRequested() { return serverTimeRequested_; }
  // The player counts as greeted today: neither today's cards nor the attendance board come.
  static void SkipDailyGreetings();

 private:
  void ShowNext() { ShowQueueMessages(true); }
  void OpenTextNoticeLink();
  void OpenImageNoticeLink();

  // One kind of message; true when it shows one.
  using Step = bool (HomeMessageQueue::*)();
  static const Step kSteps[];

  bool TryShowPaymentError();
  bool TryShowFriendCardUse();
  bool TryShowTodayCard();
  bool TryShowRankUp();
  bool TryShowAsset();
  bool TryPresentNewCard();
  bool TryShowCompletedQuest();
  bool TryShowLastWeekScore();
  bool TryShowLastWeekLeague();
  bool TryShowLobbyQuest();
  bool TryShowTextNotice();
  bool TryShowImageNotice();
  bool TryShowGuestWarning();
  bool TryAskForReview();
  bool TryShowPackageOffer();
  bool TryShowLeagueAnimation();
  bool TryShowAttendanceBoard();
  bool TryShowInviteReward();

  void Finish();
  bool CheckShowRuneCollectionMissionInformation() const;
  void ShowRuneCollectionMissionInformation();

  Ref<engine::ControlButton> questButton_;
  Ref<PromotionLeagueAnimation> leagueAnimation_;

  // -- What waits to be told
  bool rankedUp_ = false, asksForReview_ = false, leaguePopupShown_ = false;
  std::vector<Asset> assets_, newCards_;  // the new cards among them are presented after their box
  std::vector<int> completedQuests_;
  int friendUseCount_ = 0, friendUsePoints_ = 0;
  int textNotice_ = -1, imageNotice_ = -1;  // the ones shown last
  bool attendanceChecked_ = false;

  // -- This visit
  bool silent_ = false, finishPending_ = false;
  bool homeIntroEnded_ = false, runeHintWaits_ = false;
  bool offerShown_ = false, battleEnded_ = false;

  static bool serverTimeRequested_;
};
