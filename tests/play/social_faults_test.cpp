// Whatever becomes of a request of the social pages, the player goes on, and their lists say what the server
// says.

#include <gtest/gtest.h>

#include "game/data/user_data.h"
#include "game/ui/ui_manager.h"
#include "server/rules/goods.h"
#include "server/rules/neighbours.h"
#include "server/rules/visits.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

// MeetPeople reads the strangers up to index 2 * 8 - 1 = 15, so a larger number here needs a
// longer list of strangers.
constexpr int kOfEach = 8;

struct Lists {
  size_t gifts, mails, friends, requests;
  friend bool operator==(const Lists&, const Lists&) = default;
};
// gtest prints both sides of a failed EXPECT_EQ through this operator; without it the report would
// show the bare bytes of the struct.
std::ostream& operator<<(std::ostream& out, const Lists& lists) {
  return out << lists.gifts << " gifts, " << lists.mails << " mails, " << lists.friends << " friends, "
             << lists.requests << " requests";
}

void MeetPeople(loopback::Game& game, loopback::Player& me) {
  const std::vector<std::string> strangers = loopback::Strangers(game.content, 1);
  for (int i = 0; i < kOfEach; ++i) {
    SendGift(game, me, {AssetType::kGold, 0, 0, 100}, "Gold", "");
    SendMail(game, me, "Hello!", "");
    MakeFriends(game, me, game.Meet(strangers[i]));
    // Requests come from strangers 8 to 15 and friends are strangers 0 to 7, so the two lists
    // share no index.
    me.AddRow("tbl_friendship_request",
              {{"requester_user_id", strangers[kOfEach + i]}, {"request_time", game.clock.Now()}});
  }
}

class SocialFaultsTest : public testing::Test, protected play::World {
 protected:
  SocialFaultsTest() : World({.todayCards = 0}, MeetPeople) {}

  // Only the numbers of rows are taken, so a row swapped for another would go unnoticed. Player
  // "1001" must exist, as the result of Find is used unchecked.
  Lists GetServerLists() {
    Lists lists;
    server.Visit([&](loopback::Game& game) {
      loopback::Player& me = *game.people.Find("1001");
      lists = {me.Rows("tbl_gift").size(), me.Rows("tbl_mail").size(), me.Rows("tbl_game_friend_info").size(),
               me.Rows("tbl_friendship_request").size()};
    });
    return lists;
  }
  static Lists GetGameLists() {
    return {Me().GetGiftDataList().size(), Me().GetMailDataList().size(), Me().GetFriendUserIdList().size(),
            Me().GetFriendshipRequestUserIdList().size()};
  }

  // Lists have their first row on top, and their last one first in the layout.
  play::Fault TapTopmost(const std::string& name) {
    // The view below is built after this wait, so the rows are counted when the page has at least
    // one. The count then climbs while a next number is found: with eight rows "name#8" is the
    // last hit and gets the tap, with a single one "name#1".
    if (const play::Fault fault = player->WaitToSee(name); !fault.empty()) return fault;
    const play::ScreenView view;
    int count = 1;
    while (view.Find(name + "#" + std::to_string(count + 1))) ++count;
    return player->Tap(name + "#" + std::to_string(count));
  }
};

TEST_F(SocialFaultsTest, PagesStayUsableAndTrue) {
  ASSERT_EQ(player->GoHome(), "");
  // Each row pairs the request that shall fail with the taps, starting at the home page, that lead
  // up to it.
  const struct {
    const char* path;
    std::vector<const char*> buttons;
  } ways[] = {
      {"/api/mail_gift_list.php", {"letter_btn"}},
      {"/api/recv_gift.php", {"letter_btn", "LetterPageListUi/recv_btn_conn"}},
      {"/api/read_mail.php", {"letter_btn", "tab_mail_btn_conn", "LetterPageListUi/recv_btn_conn"}},
      {"/api/delete_mail.php",
       {"letter_btn", "tab_mail_btn_conn", "LetterPageListUi/recv_btn_conn", "RemoveMailBtnSelector"}},
      {"/api/recv_all_gift.php", {"letter_btn", "recv_all_gift_btn_conn"}},
      {"/api/friend_list.php", {"menu5_btn_conn", "in_game_friend_menu_btn_conn"}},
      {"/api/break_friendship.php",
       {"menu5_btn_conn", "in_game_friend_menu_btn_conn", "PlayerListUi/cancel_friend_btn_conn",
        "friend_box_btn_2_conn"}},
      {"/api/accept_friendship_request.php",
       {"menu5_btn_conn", "friend_request_menu_btn_conn", "PlayerListUi/confirm_btn_conn",
        "friend_box_btn_2_conn"}},
      {"/api/refuse_friendship_request.php",
       {"menu5_btn_conn", "friend_request_menu_btn_conn", "PlayerListUi/reject_btn_conn",
        "friend_box_btn_2_conn"}},
      {"/api/friend_candidate_list.php", {"menu5_btn_conn", "find_friend_menu_btn_conn"}},
      {"/api/send_friendship_request.php",
       {"menu5_btn_conn", "find_friend_menu_btn_conn", "PlayerListUi/request_friend_btn_conn",
        "friend_box_btn_2_conn"}},
      {"/api/send_kakao_gift.php",
       {"menu5_btn_conn", "kakao_menu_btn_conn", "send_gift_btn_conn", "two_box_btn_2_conn"}},
  };
  const struct {
    const char* name;
    Fault fault;
    // Goes along with the fault as the status of a refusal; the reply that is cut off just passes
    // 0.
    int value;
  } faults[] = {{"refused", Fault::kStatus, 134217740}, {"reply cut off", Fault::kCutOff, 0}};
  // All 12 * 2 = 24 rounds share one player and one server, so what a round takes from a list
  // stays gone for the later ones. This is why the single gift is received before the way that
  // receives all of them.
  for (const auto& way : ways) {
    for (const auto& each : faults) {
      SCOPED_TRACE(std::string(way.path) + " " + each.name);
      // Set before the first tap, because for some ways that tap is already the one that opens the
      // page and asks for the list.
      server.GetFaults().Fail(way.path, each.fault, {.value = each.value});
      for (const char* button : way.buttons) {
        ASSERT_EQ(TapTopmost(button), "");
        ASSERT_EQ(player->Run(0.5f), "");
      }
      // How many boxes a failure brings is left open, none included; they are closed one by one,
      // with time between for each to go.
      while (UiManager::Get()->IsUiVisible(UiId::kMessageBoxUi)) {
        ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");
        ASSERT_EQ(player->Run(0.3f), "");
      }
      // The rounds end on different pages, so the way home is a direct call instead of a row of
      // taps.
      UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
      ASSERT_EQ(player->WaitToSee("game_start_btn"), "");
      // A mismatch is noted without ending the test, so the remaining rounds still run.
      EXPECT_EQ(GetGameLists(), GetServerLists());
    }
  }
}

}  // namespace
