/*
 * Checks the rows of the social screens: the ranking row with its buttons, the row for a change of
 * place, the record card, and the order of the friends' ranking. The fixture sets a fixed time and
 * a player "me", then feeds server replies as JSON into LobbyContext, from which the rows and the
 * ranking draw what they show. Tests change that shared state first, hand the row its data or let
 * it check again, and then read its buttons and labels as one string. The context is global, so
 * the fixture's destructor takes it down after each test.
 */
#include "engine/base/clock.h"
#include "game/data/shared_config.h"
#include "game/platform/morvane_context.h"
#include "game/screens/social/friend_ranking.h"
#include "game/screens/social/kakao_change_ranking_button_ui.h"
#include "game/screens/social/kakao_ranking_button_ui.h"
#include "game/screens/social/player_row.h"
#include "game/screens/social/user_record_card_button_ui.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

constexpr int kNow = 1'400'000'000;

class SocialRowsTest : public WidgetStage {
 protected:
  // The order matters: Fly() asks for the current weekly id, so the context and the server time
  // have to be there before the player's own score is told.
  SocialRowsTest() {
    engine::SetWallClock(kNow);
    MorvaneContext::Init();
    LobbyContext::SetServerTime(kNow);
    MorvaneContext::Get()->SetMyUserId("me");
    Fly("me", 500, 0);
  }
  ~SocialRowsTest() override { MorvaneContext::Uninit(); }

  static void Tell(const std::string& id, const std::string& tables) {
    rapidjson::Document reply;
    // Wraps the given tables in a reply for one user. The tables must be a valid JSON list without
    // its brackets; a slip in them fails here, before anything is synced.
    reply.Parse(
        (R"({"user_sync_array":[{"user_id":")" + id + R"(","sync_array":[)" + tables + "]}]}").c_str());
    ASSERT_FALSE(reply.HasParseError()) << tables;
    LobbyContext::SyncUserDatasFromServer(reply);
  }
  // Scores carry the id of the current week, which makes them count for the ranking.
  static void Fly(const std::string& id, int first, int second) {
    Tell(id, R"({"st":{"tn":"tbl_weekly_score","ra":{"1":[)" +
                 std::to_string(LobbyContext::GetCurWeeklyId()) + "," + std::to_string(first) + "," +
                 std::to_string(second) + "]}}}");
  }
  static void AcceptGifts(const std::string& id, bool accepts) {
    Tell(id, R"({"st":{"tn":"tbl_game_option","ra":{"1":[0,0,)" + std::to_string(accepts) + ",0]}}}");
  }
  // "request gift(clock) 12 min": what the row offers.
  std::string Offers(const std::string& id, KakaoRankingButtonUi::ButtonMode mode) {
    MorvaneType::ZaftonFriendData data;
    data.f_userkey = id;
    row->SetMode(mode);
    row->SetFriendData(data, 4);
    return Offers();
  }
  // Reads the row as it is now, without giving it data again, so a test can see what the row
  // changed by itself. Hidden buttons are left out, and "(off)" marks one that is seen but can't
  // be touched. Every button adds a space behind it, which is why the expected texts end in one
  // when no time is shown.
  std::string Offers() {
    std::string text;
    for (const char* name : {"request_friend", "send_gift", "recv_gift_setting", "boast"}) {
      auto* button = Find<engine::ControlButton>(row.get(), std::string(name) + "_btn_conn");
      if (button->IsVisible()) text += std::string(name) + (button->IsTouchEnabled() ? " " : "(off) ");
    }
    return text + (IsShown(row.get(), "remain_gift_time_label_conn")
                       ? GetText(row.get(), "remain_gift_time_label_conn")
                       : "");
  }
  // Sends the event straight to the button, without asking whether it is visible or enabled.
  void Press(const std::string& name) {
    Find<engine::ControlButton>(row.get(), name)->SendControlEvent(engine::kTouchUpInside);
  }

  Ref<KakaoRankingButtonUi> row = Open<KakaoRankingButtonUi>("1_5/kakao_ranking_btn.ccbi");
};

}  // namespace

TEST_F(SocialRowsTest, RankingHoldsAllWhoPlayAndThePlayer) {
  for (const char* id : {"1", "2", "3"}) MorvaneContext::Get()->AddTestFriend(id);
  Fly("1", 100, 0);
  Fly("2", 300, 400);
  Tell("3", R"({"st":{"tn":"tbl_weekly_score","ra":{"1":[1,9000,0]}}})");  // long ago
  std::vector<MorvaneType::ZaftonFriendData> list;
  Util::GetAppFriendInfoSortedListByScore(list);
  std::vector<std::string> ids;
  for (const auto& each : list) ids.push_back(each.f_userkey);
  // The two scores of a week add up: "2" has 300 + 400 = 700 and passes the 500 of "me", which
  // neither part would do alone. The 9000 of "3" belong to another week and don't count, so he
  // comes last.
  EXPECT_THAT(ids, ElementsAre("2", "me", "1", "3"));
}

TEST_F(SocialRowsTest, EachRowOffersWhatItsListIsFor) {
  using Row = KakaoRankingButtonUi;
  AcceptGifts("1", true);
  EXPECT_EQ(Offers("1", Row::kRankingPage), "request_friend send_gift ");
  EXPECT_EQ(Offers("1", Row::kBoastList), "boast ");
  row->HideBoastButton();
  EXPECT_EQ(Offers(), "");
  EXPECT_EQ(Offers("1", Row::kLeaderBoard), "request_friend ");
  EXPECT_EQ(Offers("me", Row::kRankingPage), "recv_gift_setting ");
  EXPECT_EQ(Offers("me", Row::kLeaderBoard), "");
  AcceptGifts("1", false);
  // A friend who refuses gifts keeps the button, but it is switched off.
  EXPECT_EQ(Offers("1", Row::kRankingPage), "request_friend send_gift(off) ");

  std::string heard;
  row->SetRequestFriendshipCallbackFunc([&](const std::string& id) { heard += "ask " + id; });
  row->SetSendGiftModeCallbackFunc([&](const std::string& id) { heard += " give " + id; },
                                   [&](bool receive) { heard += receive ? " take" : " refuse"; });
  // The boast callback also gets the row it came from; a wrong one would leave a gap in the text.
  row->SetBoastModeCallbackFunc(
      [&](const std::string& id, Row* from) { heard += from == row.get() ? " boast " + id : ""; });
  // The row still shows "1" on the ranking page, where boasting is hidden and the gift is off.
  // Press() reaches these buttons all the same, so one row is enough to try all four callbacks.
  for (const char* name :
       {"request_friend_btn_conn", "send_gift_btn_conn", "recv_gift_setting_btn_conn", "boast_btn_conn"})
    Press(name);
  EXPECT_EQ(heard, "ask 1 give 1 take boast 1");
}

TEST_F(SocialRowsTest, NextGiftOpensOnTime) {
  const int cycle = SharedConfig::Get().kakao_gift_send_cycle;
  AcceptGifts("1", true);
  // Records that the player sent "1" a gift that many seconds before kNow.
  const auto sentBefore = [](int seconds) {
    Tell("me", R"({"st":{"tn":"tbl_kakao_friend_info","ra":{"1":[1,"1",)" + std::to_string(kNow - seconds) +
                   ",0]}}}");
  };
  // Sent 3600 seconds short of a full cycle ago, so an hour is left to wait.
  sentBefore(cycle - 3600);
  EXPECT_EQ(Offers("1", KakaoRankingButtonUi::kRankingPage), "request_friend send_gift(off) 1 h 0 min");
  sentBefore(cycle - 5);
  // The row got its data before this sync, so it is told to look at the gift times again. The 5
  // seconds left are less than a minute and read as 0 min.
  row->CheckGiftModeState();
  EXPECT_EQ(Offers(), "request_friend send_gift(off) 0 min");
  // Long enough for the 5 seconds to run out; the row has to open the button by itself, as nothing
  // else is called on it.
  Step(60 * 8);
  EXPECT_EQ(Offers(), "request_friend send_gift ");
}

TEST_F(SocialRowsTest, ThreeMedalsThenNumbers) {
  auto change = Open<KakaoChangeRankingButtonUi>("Common/kakao_change_ranking_btn.ccbi", {100, 200});
  MorvaneType::ZaftonFriendData data;
  data.f_userkey = "me";
  change->SetFriendData(data, 2);
  EXPECT_EQ(GetPicture(change.get(), "medal_image_conn"), "rank_2.png");
  EXPECT_EQ(GetPicture(change.get(), "arrow_image_conn"), "roc_ranking_up.png");
  EXPECT_FALSE(IsShown(change.get(), "ranking_label_conn"));
  data.f_userkey = "1";
  // The same row goes from place 2 to place 12, so the medal has to make way for the number.
  change->SetFriendData(data, 12);
  EXPECT_EQ(GetText(change.get(), "ranking_label_conn"), "12");
  EXPECT_EQ(GetPicture(change.get(), "arrow_image_conn"), "roc_ranking_down.png");
  EXPECT_FALSE(IsShown(change.get(), "medal_image_conn"));
  Save("social_rows");
}

TEST_F(SocialRowsTest, RecordCardTellsItsOwner) {
  auto card = Open<UserRecordCardButtonUi>("Common/user_record_card_btn.ccbi");
  card->SetCardData(CardType::kWater, 1, 3, 7);
  EXPECT_TRUE(IsShown(card.get(), "grade_3_star_conn"));
  EXPECT_FALSE(IsShown(card.get(), "grade_4_star_conn"));
  EXPECT_EQ(GetPicture(card.get(), "property_mark_conn"), "home_card_mark_water.png");
  auto* button = Find<engine::ControlButton>(card.get(), "self_btn_conn");
  button->SendControlEvent(engine::kTouchUpInside);  // nobody listens yet
  std::string heard;
  card->SetCallbackFunc([&](int no, CardGrade grade, int value, unsigned) {
    heard = std::to_string(no) + "/" + std::to_string(grade) + "/" + std::to_string(value);
  });
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(heard, "1/3/7");
  // The star nodes don't add up: grade 6 leaves the node of grade 1 hidden.
  card->SetCardData(CardType::kFire, 1, 6, 0);
  EXPECT_FALSE(IsShown(card.get(), "grade_1_star_conn"));
}
