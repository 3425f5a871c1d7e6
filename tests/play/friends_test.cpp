// Friendships begin and end, and what the pages show is true.

#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_id.h"
#include "game/ui/ui_manager.h"
#include "server/rules/bosses.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

// How many ask for friendship, as the main menu says
std::string GetMark() {
  const play::ScreenView view;
  const auto* part = view.Find("candidate_friends_count_label");
  // No label means that nobody asks, so it reads as "0" and can be compared with a count.
  return part ? dynamic_cast<engine::TextInterface*>(part->node)->GetCaption() : "0";
}

// Takes one friendship through its whole life and then looks at a boss's record. The numbers are
// compared with those at the start, and each change is waited for, because it comes with the
// server's answer. The parts build on each other: the friend accepted first makes up for the one
// given up later, and the boss summoned in the setup is used at the end.
TEST(FriendsTest, BeginAndEnd) {
  int boss = 0;
  play::World world({.todayCards = 0}, [&](loopback::Game& game, loopback::Player& me) {
    // The key is kept outside the setup, since the row and the page are looked up by it much
    // later.
    boss = SummonBoss(game, me).Key();
    for (const char* id : {"2003", "2004"}) {
      me.AddRow("tbl_friendship_request", {{"requester_user_id", id}, {"request_time", game.clock.Now()}});
    }
  });
  auto& [server, player] = world;
  ASSERT_EQ(player->GoHome(), "");
  // Taken before anything is tapped, so the test doesn't depend on how many friends and requests
  // there are at the start.
  const size_t friends = Me().GetFriendUserIdList().size();
  const size_t requests = Me().GetFriendshipRequestUserIdList().size();
  EXPECT_EQ(GetMark(), std::to_string(requests));

  // One is welcome, one is not.
  UiManager::Get()->SetActiveUi(UiId::kFriendPageMainUi);
  ASSERT_EQ(player->Tap("friend_request_menu_btn_conn"), "");
  ASSERT_EQ(player->Tap("PlayerListUi/confirm_btn_conn"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  ASSERT_EQ(player->WaitFor([&] { return Me().GetFriendUserIdList().size() == friends + 1; }, "a friend"),
            "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->Tap("PlayerListUi/reject_btn_conn"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  // One request went with the yes and one with the no, so two fewer are left, while friends grew
  // by one only.
  ASSERT_EQ(player->WaitFor([&] { return Me().GetFriendshipRequestUserIdList().size() == requests - 2; },
                            "no request"),
            "");
  EXPECT_EQ(GetMark(), std::to_string(requests - 2));
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->PressBack(), "");

  // Who was asked can't be asked again.
  ASSERT_EQ(player->Tap("find_friend_menu_btn_conn"), "");
  ASSERT_EQ(player->Tap("PlayerListUi/request_friend_btn_conn#8"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  const auto isGrey = [] {
    const play::ScreenView view;
    // The same place in the list as was tapped above. If the button isn't there at the moment, the
    // answer is no and the wait goes on.
    const auto* part = view.Find("PlayerListUi/request_friend_btn_conn#8");
    return part && !dynamic_cast<engine::ControlButton*>(part->node)->IsTouchEnabled();
  };
  EXPECT_EQ(player->WaitFor(isGrey, "the grey button"), "");
  ASSERT_EQ(player->PressBack(), "");

  ASSERT_EQ(player->Tap("in_game_friend_menu_btn_conn"), "");
  ASSERT_EQ(player->Tap("PlayerListUi/cancel_friend_btn_conn"), "");
  // The card's page opens over the question and closes again. The question must still be there to
  // be answered.
  ASSERT_EQ(player->Tap("request_friend_box_conn/fire_card_conn"), "");  // a last look
  ASSERT_EQ(player->Tap("CardInfoPageUi/exit_btn_conn"), "");
  ASSERT_EQ(player->Tap("friend_box_btn_2_conn"), "");
  // One friend came and one went, which leaves the number from the start.
  EXPECT_EQ(player->WaitFor([&] { return Me().GetFriendUserIdList().size() == friends; }, "the end"), "");

  // They have come to help against a boss.
  std::vector<std::string> scores;
  server.Visit([&](loopback::Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    loopback::PlayerRow row = me.Find("tbl_boss", boss);
    // The boss is moved into the past, so that there is time behind it in which the neighbours can
    // have fought.
    row.Set("occur_time", game.clock.Now() - 3000);
    LetNeighboursFight(game, me, row);
    for (const std::string& id : BossFighters(game, me, boss)) {
      // Read from the server's own rows and written with commas as the page does, so 1234567 is
      // looked for as 1,234,567.
      const int score = game.Meet(id).FindWhere("tbl_boss_play", "boss_no", boss).Int("total_score");
      scores.push_back(Util::Int2IncludeCommasString(score));
    }
  });
  // With no scores at all the loop below would have nothing to look for and would pass.
  EXPECT_GT(scores.size(), 1u);
  PostUiCommand(UiCommandType::kOpenBossBattleRecord, boss, LobbyContext::GetMyUserId());
  // The quotes ask for a text on the screen and not for the name of a part.
  for (const std::string& score : scores) EXPECT_EQ(player->WaitToSee('"' + score + '"'), "");
}

}  // namespace
