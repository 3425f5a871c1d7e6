/*
 * Tests in which order the messages at home are told, one for each call. The fixture listens for
 * the commands that the queue sends, and Next asks for one message and returns the kinds of
 * command heard. A test fills LobbyContext or the queue, begins a visit and calls Next until
 * kHomeMessagesFinished comes.
 */
#include "game/screens/start/home_message_queue.h"

#include <list>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum UiCommandType;

namespace {

class HomeMessages : public LobbyStage {
 protected:
  HomeMessages() {
    Write("GameRes/ui.xml", R"(<root><ui_list scene_type="lobby"/></root>)");
    UiManager::Init();
    Enter();
    LobbyContext::Init();
    for (UiCommandType type : {kShowOneButtonMessageBox, kShowAttendanceBoard,
                               kShowTodayBattleRewardMessageBox, kShowNewCard, kHomeMessagesFinished}) {
      listeners_.emplace_back(type);
    }
  }
  ~HomeMessages() override { LobbyContext::Uninit(); }

  // What is told next.
  std::vector<std::string> Next() {
    queue_.ShowQueueMessages(true);
    std::vector<std::string> told;
    // Keeps the text up to and including the colon and drops the arguments, so "7:1" becomes "7:".
    // Without a colon nothing would be left, as npos + 1 is 0.
    for (const std::string& event : TakeEvents()) told.push_back(event.substr(0, event.find(':') + 1));
    return told;
  }

  HomeMessageQueue queue_;
  // A list builds each listener in place and never moves it when more are added.
  std::list<Listener> listeners_;
};

// The payment error and the friends' summon points each take a message box of their own, before
// any reward.
TEST_F(HomeMessages, ComeOneAfterTheOther) {
  LobbyContext::SetPaymentErrorMSG("The store is closed");
  LobbyContext::SetSummonPointFromFriend(2, 20);
  for (int gold : {100, 200, 300}) queue_.AddAsset({AssetType::kGold, 0, 0, gold});
  queue_.BeginVisit(false);
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowOneButtonMessageBox)));
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowOneButtonMessageBox)));
  // Next would cut off the arguments, and here they matter: the 100 shows that the first of the
  // three rewards is told.
  queue_.ShowQueueMessages(true);
  EXPECT_THAT(TakeEvents(),
              ElementsAre(testing::StartsWith(
                  Heard(kShowTodayBattleRewardMessageBox, {3, 0, 0, 100, int(kShowNextHomeMessage)}))));
  // The other two rewards are dropped. The attendance board is the last.
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowAttendanceBoard)));
  EXPECT_THAT(Next(), ElementsAre(Heard(kHomeMessagesFinished)));
  EXPECT_THAT(Next(), IsEmpty());
}

TEST_F(HomeMessages, PresentASpiritThatIsNew) {
  // The same id stands in the reply below, whose card belongs to this user.
  LobbyContext::SetMyUserId("me");
  Me().InitMyUser();
  rapidjson::Document reply;
  reply.Parse(R"({"user_sync_array":[{"user_id":"me","sync_array":[{"sr":{"tn":"tbl_card","k":1,
      "va":[1,6,1,0,1,1,0,0,0,2,0,0,0,0,0],"m":"today_battle_clear_reward"}}]}]})");
  LobbyContext::SyncUserDatasFromServer(reply);
  queue_.BeginVisit(false);
  // An asset may also come after the visit has begun.
  queue_.AddAsset({AssetType::kCard, 6, 2, 1});
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowTodayBattleRewardMessageBox)));
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowNewCard)));
  // This card differs from the one before only in its third field, 1 instead of 2. Its reward is
  // told, but no new spirit is presented.
  queue_.AddAsset({AssetType::kCard, 6, 1, 1});
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowTodayBattleRewardMessageBox)));
  EXPECT_THAT(Next(), ElementsAre(Heard(kHomeMessagesFinished)));
}

TEST_F(HomeMessages, WaitWhileTheDeckCostsTooMuch) {
  queue_.AddAsset({AssetType::kGold, 0, 0, 100});
  // With true the visit tells nothing, yet the gold stays in the queue. It outlasts EndVisit and
  // is told on the next visit, which begins with false.
  queue_.BeginVisit(true);
  EXPECT_THAT(Next(), IsEmpty());
  queue_.EndVisit();
  queue_.BeginVisit(false);
  EXPECT_THAT(Next(), ElementsAre(Heard(kShowTodayBattleRewardMessageBox)));
}

}  // namespace
