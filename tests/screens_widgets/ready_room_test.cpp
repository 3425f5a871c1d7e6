/*
 * Tests the room where a battle is prepared: the friend list, phase locks, prices, today's battle
 * and the stage page. The fixture fixes the time and changes two prices before it opens the room.
 * A test syncs player rows first and then calls Show, which posts the command and steps the stage
 * so that the room fills in what it reads. The checks go by node name.
 */
#include "engine/base/clock.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/platform/morvane_context.h"
#include "game/screens/battle_prep/game_ready_room_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

constexpr int kNow = 1'400'000'000;

class ReadyRoom : public WidgetStage {
 protected:
  ReadyRoom() {
    // The wall clock and the server time get the same value, so remaining times can be worked out
    // exactly.
    engine::SetWallClock(kNow);
    MorvaneContext::Init();
    LobbyContext::SetServerTime(kNow);
    LobbyContext::SetTomorrowCardType("fire");
    // The shield and the way to phase 11 cost 20 spirit stones.
    for (const char* item : {"unlimited_shield", "free_ticket_2"}) {
      // A node is a handle into the loaded table, so these edits change the table itself. The gold
      // price must be 0 so that the stones are the price.
      pugi::xml_node row = ClientDb::GetTable("item").child("root").find_child_by_attribute("id", item);
      row.child("gold_price").text() = 0;
      row.child("spirit_stone_price").text() = 20;
    }
    room_ = Open<GameReadyRoomUi>("1_5/game_ready_room.ccbi");
  }
  ~ReadyRoom() override {
    // Members die after this body, so without this line the room would outlive the context that
    // Uninit takes down.
    room_ = nullptr;
    MorvaneContext::Uninit();
  }

  void Show(BattleMode mode) {
    PostUiCommand(UiCommandType::kShowReadyRoom, mode, 0);
    Step(2);
  }
  void Press(const std::string& name) {
    Find<engine::ControlButton>(room_.get(), name)->SendControlEvent(engine::kTouchUpInside);
  }
  // These three hide the versions of the base class that take a node, so calls with another root
  // have to name WidgetStage.
  bool IsShown(const std::string& name) const { return WidgetStage::IsShown(room_.get(), name); }
  std::string GetPicture(const std::string& name) const { return WidgetStage::GetPicture(room_.get(), name); }
  std::string GetText(const std::string& name) const { return WidgetStage::GetText(room_.get(), name); }

  // Somebody who lends a fire card at this level; none without a card.
  static void MeetFriend(const std::string& id, int rank, int level) {
    // The entry is fetched before the sync fills it, and the same object then loads its deck.
    UserData& player = *LobbyContext::GetUserData(id);
    const std::string experience = std::to_string(Util::ToCardExp(level));
    rapidjson::Document reply;
    // Row 5 is the friend's card and the slot names row 5 at grade 1. At level 0 both rows are
    // left out, so the deck stays empty.
    reply.Parse((R"({"user_sync_array":[{"user_id":")" + id +
                 R"(","sync_array":[{"st":{"tn":"tbl_play_info","ra":{"1":[)" + std::to_string(rank) +
                 R"(]}}},{"st":{"tn":"tbl_user_deco","ra":{"1":[")" + id + R"("]}}})" +
                 (level == 0 ? ""
                             : R"(,{"st":{"tn":"tbl_card","ra":{"5":[5,1,1,)" + experience +
                                   R"(,1]}}},{"st":{"tn":"tbl_card_slot","ra":{"1":[5,1]}}})") +
                 "]}]}")
                    .c_str());
    ASSERT_FALSE(reply.HasParseError());
    LobbyContext::SyncUserDatasFromServer(reply);
    // The deck can be loaded only after the sync, as it is built from the card and slot rows.
    player.LoadDeck();
  }

  // From top to bottom.
  std::vector<std::string> GetFriends() const {
    // A higher row has a larger y, so the negated value sorts the top row first.
    std::vector<std::pair<float, std::string>> rows;
    for (const auto& row :
         Find<engine::ScrollView>(room_.get(), "friend_list_scrollview")->GetContainer()->GetChildren())
      rows.emplace_back(-row->GetPositionY(), WidgetStage::GetText(row.get(), "nickname_label"));
    std::sort(rows.begin(), rows.end());
    std::vector<std::string> names;
    for (const auto& row : rows) names.push_back(row.second);
    return names;
  }

  Ref<GameReadyRoomUi> room_;
};

}  // namespace

TEST_F(ReadyRoom, TheStrongestFriendsStandAboveThoseWhoRest) {
  MeetFriend("strong", 3, 20);
  MeetFriend("weak", 9, 2);
  MeetFriend("as weak", 5, 2);
  MeetFriend("tired", 9, 30);
  MeetFriend("exhausted", 9, 30);
  MeetFriend("without a card", 9, 0);
  // The third value is the time a friend was last used, or 0. The one used 60 seconds ago stands
  // above the one used 10 seconds ago, and both stand below the rested ones in spite of level 30.
  Sync("[{'st':{'tn':'tbl_game_friend_info','ra':{'1':[1,'weak',0,1],'2':[2,'exhausted'," +
       std::to_string(kNow - 10) + ",1],'3':[3,'strong',0,1],'4':[4,'tired'," + std::to_string(kNow - 60) +
       ",1],'5':[5,'as weak',0,1],'6':[6,'without a card',0,1]}}}]");
  Show(BattleMode::kNormal);
  // Level 20 comes before level 2, and of the two at level 2 the higher rank, 9, comes first. The
  // friend without a card isn't listed.
  EXPECT_THAT(GetFriends(), ElementsAre("strong", "weak", "as weak", "tired", "exhausted"));
}

TEST_F(ReadyRoom, LaterPhasesOpenWithTheirFirstScore) {
  const int ticket = ClientDb::ToNo("item", "free_ticket_1");
  // Scores 1 and 2 open the phases 6 and 11. There is no row 3, so phase 16 stays locked even
  // though row 4 exists.
  Sync(
      "[{'st':{'tn':'tbl_score_archive','ra':{'1':[1,1,1234567],'2':[2,2,1],'4':[4,4,1]}}},"
      "{'st':{'tn':'tbl_item','ra':{'1':[1," +
      std::to_string(ticket) + ",3,0]}}}]");
  Show(BattleMode::kNormal);
  EXPECT_FALSE(IsShown("phase_6_lock_cover_image"));
  EXPECT_FALSE(IsShown("phase_11_lock_cover_image"));
  EXPECT_TRUE(IsShown("phase_16_lock_cover_image"));
  EXPECT_EQ(GetText("phase_6_best_score_label"), "1,234,567");
  EXPECT_EQ(GetText("phase_6_ticket_count_label"), "x 3");
  EXPECT_TRUE(IsShown("phase_6_use_ticket_info_wrapper"));
  // The three tickets are for phase 6 only, so phase 11 shows its price instead.
  EXPECT_TRUE(IsShown("phase_11_use_gold_info_wrapper"));

  // A first-rank player has finished the first episode and can't enter the second.
  Press("btn_reselect_episode");
  EXPECT_FALSE(IsShown("node_lock_ep_1_insane_league_ui"));
  EXPECT_TRUE(IsShown("node_lock_ep_2_general_league_ui"));
  EXPECT_FALSE(Find<engine::Node>(room_.get(), "btn_enter_episode_two")->IsTouchEnabled());
  // The insane half of the first episode has its own wrapper, which takes the place of the normal
  // one.
  Press("btn_enter_episode_one_insane");
  EXPECT_TRUE(IsShown("normal_game_insane_wrapper"));
  EXPECT_FALSE(IsShown("normal_game_wrapper"));
}

TEST_F(ReadyRoom, TakesSpiritStonesWhereTheyAreThePrice) {
  Sync("[{'st':{'tn':'tbl_score_archive','ra':{'1':[1,1,1],'2':[2,2,1]}}}]");
  Show(BattleMode::kNormal);
  EXPECT_EQ(GetPicture("sprite_price_kind"), "gold.png");
  EXPECT_EQ(GetPicture("phase_6_price_kind_image"), "gold.png");
  // This follows from the price set in the fixture; phase 6 keeps its gold price.
  EXPECT_EQ(GetPicture("phase_11_price_kind_image"), "stone.png");
  EXPECT_EQ(GetText("phase_11_use_gold_info_label"), "20 stones");
  // The second item is the shield, so choosing it turns the price from gold to 20 stones.
  Find<engine::ControlButton>(FindNode(room_.get(), "item_btn2_conn"), "self_btn_conn")
      ->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(GetPicture("sprite_price_kind"), "stone.png");
  EXPECT_EQ(GetText("price_label_conn"), "20");

  // Gold is plentiful, so the stones alone decide. The new diary catches one answer for the phase
  // and one for the item, in the order of the presses.
  const auto buyBoth = [&](int stones) {
    Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[100000," + std::to_string(stones) +
         ",0,0,0,0,0,0,0,0,0]}}}]");
    CommandDiary answers({UiCommandType::kShowTwoButtonMessageBox, UiCommandType::kShowLoadingDeco});
    Press("game_start_phase11_btn_conn");
    Press("buy_btn_conn");
    std::vector<std::string> titles;  // "" for a request
    for (const UiCommand& answer : answers.commands) titles.push_back(answer.Payload().Take<std::string>());
    return titles;
  };
  EXPECT_THAT(buyBoth(19), ElementsAre("Out of spirit stones", "Out of spirit stones"));
  // With exactly 20 stones the price is met: the phase goes on to ask for wings, and the item is
  // requested.
  EXPECT_THAT(buyBoth(20), ElementsAre("Out of wings", ""));  // which come next for a flight
}

TEST_F(ReadyRoom, TodaysBattleTellsWhatItGivesAndForHowLong) {
  // The largest unit that fits is shown and the rest is cut off: 7205 seconds give 2 h, 3595 give
  // 59 min. Zero and less both read as over.
  struct {
    int left;
    const char* text;
  } cases[] = {{7200 + 5, "2 h"}, {3600 - 5, "59 min"}, {50, "50 s"}, {0, "Over"}, {-9, "Over"}};
  for (const auto& each : cases) {
    // The end is given as a point in time, so the seconds left are added to the current server
    // time.
    PostUiCommand(UiCommandType::kTodayBattleReceived, 5, LobbyContext::GetCurTime() + each.left, false);
    Show(BattleMode::kDungeon);
    EXPECT_EQ(GetText("today_limit_time_label"), each.text);
  }
  EXPECT_TRUE(GetText("label_today_battle_easy_clear_point").ends_with(" gold"));
  EXPECT_TRUE(IsShown("label_today_battle_try_count"));
  EXPECT_FALSE(IsShown("node_item_ui"));
  // The record carries today's id, so it counts for the battle on show; the last value says that
  // it was cleared.
  Sync("[{'st':{'tn':'tbl_today_battle_record','ra':{'1':[" + std::to_string(LobbyContext::GetCurDailyId()) +
       ",1,true]}}}]");
  Show(BattleMode::kDungeon);
  EXPECT_TRUE(IsShown("sprite_clear_today_battle"));
}

TEST_F(ReadyRoom, TheStagesOpenAtTheOneThatWasReached) {
  // Stages 1 and 2 have 3 and 2 stars, and stage 3 has none yet, so the page must open at stage 3.
  Sync(
      "[{'st':{'tn':'tbl_play_info','ra':{'1':[50]}}},{'st':{'tn':'tbl_stage','ra':{'1':[1,1,3],'2':[2,2,2],'"
      "3':[3,3,0]}}}]");
  LobbyContext::GetZaftonFriendStageInfo().SetLoaded(true);
  Show(BattleMode::kDungeon);
  Press("btn_reselect_episode");
  Press("single_play_btn");  // it can still be seen
  // The button of the current page still works, and its press starts the move back to page 0.
  EXPECT_EQ(room_->GetTimeline()->GetRunningSequence(), "move_to_page0");
  Press("btn_enter_stage_dungeon");
  EXPECT_TRUE(IsShown("node_select_stage"));
  EXPECT_EQ(GetText("label_stage_title"), "Stage 3");
  EXPECT_TRUE(IsShown("btn_game_start_stage"));

  // Finds the stage by the number on its label, presses it, and then counts the marks over all
  // nodes: exactly one may be lit, so the old one has to go out.
  const auto press = [&](int stage) {
    for (const auto& node : Find(room_.get(), "container_node")->GetChildren()) {
      const bool isIt = WidgetStage::GetText(node.get(), "labelbmf_stage_number") == std::to_string(stage);
      if (isIt) Find<engine::ControlButton>(node.get(), "btn_self")->SendControlEvent(engine::kTouchUpInside);
    }
    int marks = 0;
    for (const auto& node : Find(room_.get(), "container_node")->GetChildren())
      marks += WidgetStage::IsShown(node.get(), "node_select_mark");
    EXPECT_EQ(marks, 1);
  };
  press(2);
  // Stage 2 was finished with two stars, so the second is lit and the third isn't.
  EXPECT_TRUE(IsShown("sprite_record_grade_star_2"));
  EXPECT_FALSE(IsShown("sprite_record_grade_star_3"));
  // Stage 4 lies beyond the one reached; it can be selected but not started.
  press(4);
  EXPECT_FALSE(IsShown("btn_game_start_stage"));
}
