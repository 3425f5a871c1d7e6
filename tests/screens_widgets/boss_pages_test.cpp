/*
 * Checks the boss list, a single row of it and the record of fighters, with time under the test's
 * control. Bosses come from rows whose start lies a given age before kNow, and whether one can
 * still be fought follows from that age, his health and the configured duration. The pages fill
 * themselves when a command arrives, so the tables are synced before it is posted. Rows are then
 * read from top to bottom as a player sees them.
 */
#include "engine/base/clock.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/screens/battle_prep/boss_battle_list_button_ui.h"
#include "game/screens/battle_prep/boss_battle_page_ui.h"
#include "game/screens/battle_prep/boss_battle_record_page_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

constexpr int kNow = 1'400'000'000;

class BossPages : public WidgetStage {
 protected:
  BossPages() { SetTime(kNow); }

  // The wall clock and the server's time are set together, so that code reading either one sees
  // the same moment.
  static void SetTime(int seconds) {
    engine::SetWallClock(seconds);
    LobbyContext::SetServerTime(seconds);
  }
  // Number, row in the table, age in seconds, health.
  void MeetBosses(const std::vector<std::array<int, 4>>& bosses) {
    // Builds the rows of one sync. {2, 1, 600, 50}, for example, becomes '2':[2,1,1399999400,50].
    // The age is always counted from kNow, even after SetTime has moved on.
    std::string rows;
    for (const auto& [no, idx, age, hp] : bosses) {
      const std::string key = std::to_string(no);
      rows += (rows.empty() ? "'" : ",'") + key + "':[" + key + "," + std::to_string(idx) + "," +
              std::to_string(kNow - age) + "," + std::to_string(hp) + "]";
    }
    Sync("[{'st':{'tn':'tbl_boss','ra':{" + rows + "}}}]");
  }
  // Syncs tables for the player with this id, so that others can have rows too. The single quotes
  // become double ones, as JSON demands, so the operations can't hold an apostrophe of their own.
  static void Tell(const std::string& id, std::string operations) {
    std::replace(operations.begin(), operations.end(), '\'', '"');
    rapidjson::Document reply;
    reply.Parse(
        (R"({"user_sync_array":[{"user_id":")" + id + R"(","sync_array":[)" + operations + "]}]}").c_str());
    ASSERT_FALSE(reply.HasParseError()) << operations;
    LobbyContext::SyncUserDatasFromServer(reply);
  }
  static std::vector<engine::Node*> GetRows(engine::Node* page) {
    std::vector<engine::Node*> rows;
    for (const auto& row : Find<engine::ScrollView>(page, "list_view_conn")->GetContainer()->GetChildren())
      rows.push_back(row.get());
    // The order of the children need not be the order on the screen. Heights grow upwards, so the
    // largest comes first.
    std::sort(rows.begin(), rows.end(),
              [](const auto* a, const auto* b) { return a->GetPositionY() > b->GetPositionY(); });
    return rows;
  }

  // Seconds from his appearance during which a boss can be fought.
  const int active_ = SharedConfig::Get().boss_active_duration;
};

}  // namespace

TEST_F(BossPages, WhoeverCanBeFoughtStandsAtTheTop) {
  auto page = Open<BossBattlePageUi>("1_5/boss_battle.ccbi", {0, 0});
  page->Show();
  const int hp = ClientDb::GetDBAttribute("boss", 1, "max_hp").ToInt();
  // One is beaten, two can be fought, and the fourth is one second too old. The expected order is
  // 3, 2, 4, 1: those who can be fought, then the one whose time is over, then the beaten one.
  MeetBosses({{1, 1, 10, 0}, {2, 1, 600, hp / 2}, {3, 1, 60, hp}, {4, 1, active_ + 1, hp}});
  PostUiCommand(UiCommandType::kBossBattleListReceived, 0);
  std::vector<std::string> states;
  for (engine::Node* row : GetRows(page.get())) {
    states.push_back(GetPicture(row, "state_image_conn") + " " + GetText(row, "boss_hp_label_conn") +
                     (IsShown(row, "enter_btn_conn") ? " enter" : "") +
                     (IsShown(row, "clear_mark_conn") ? " beaten" : ""));
  }
  EXPECT_THAT(
      states,
      ElementsAre("boss_battle_state_in_battle.png 100% enter", "boss_battle_state_in_battle.png 50% enter",
                  "boss_battle_state_aggregate.png 100%", "boss_battle_state_victory.png 0% beaten"));
  Save("bosses");
}

TEST_F(BossPages, BossLeavesWhenHisTimeIsOver) {
  auto row = Open<BossBattleListButtonUi>("1_5/boss_battle_btn.ccbi");
  // Leaves 121 seconds, shown as 2 whole minutes. At kNow + 62 there are 59 left, which is 0
  // minutes, though he can still be fought.
  row->SetBattleData(7, "", {.no = 7, .idx = 1, .occurTime = kNow - active_ + 121, .hp = 50'000});
  const std::string twoMinutes = GetText(row.get(), "create_time_label_conn");
  SetTime(kNow + 62);
  Step(2, 1);
  EXPECT_EQ(GetText(row.get(), "create_time_label_conn"), "0 min left");
  EXPECT_EQ(twoMinutes, "2 min left");
  // With the schedule stopped the row keeps its old state although the time is over; only after it
  // starts again does it notice.
  row->StopSchedule();
  SetTime(kNow + 121);
  Step(2, 1);
  EXPECT_TRUE(IsShown(row.get(), "enter_btn_conn"));
  row->StartSchedule();
  Step(2, 1);
  EXPECT_FALSE(IsShown(row.get(), "enter_btn_conn"));
  EXPECT_EQ(GetPicture(row.get(), "state_image_conn"), "boss_battle_state_aggregate.png");
}

TEST_F(BossPages, WhoeverHasLeftCantBeFoughtFirst) {
  auto page = Open<BossBattleRecordPageUi>("1_5/boss_battle_record.ccbi", {0, 0});
  page->Show();
  MeetBosses({{1, 1, 10, 500}, {2, 1, 10 * active_, 500}});
  const auto read = [&](int boss) {
    // Opens the record of one boss and lets the page settle before the label is read.
    PostUiCommand(UiCommandType::kOpenBossBattleRecord, boss, std::string("me"));
    Step(2, 0.1f);
    return GetText(page.get(), "nothing_label");
  };
  // Neither boss has a fighter, so the label has to tell the one who can still be fought from the
  // one who left long ago.
  const std::string there = read(1), gone = read(2);
  EXPECT_EQ(there, ClientDb::GetCaption("no_boss_fighter"));
  EXPECT_EQ(gone, ClientDb::GetCaption("boss_left_unfought"));
  // Goes back to the boss who is still there, so that the change afterwards can only come from the
  // passing time.
  read(1);
  SetTime(kNow + active_);
  Step(4, 1);
  EXPECT_EQ(GetText(page.get(), "nothing_label"), gone) << "he left meanwhile";
}

TEST_F(BossPages, FightersGetMedalsByWhatTheyDid) {
  auto page = Open<BossBattleRecordPageUi>("1_5/boss_battle_record.ccbi", {0, 0});
  page->Show();
  // What each did, the place of his medal that the server gave; from top to bottom.
  const auto fight = [&](int count, const char* grade) {
    UiCommand reply(UiCommandType::kBossBattleRecordReceived, true);
    reply.Payload().Write(7);
    reply.Payload().Write(count);
    // Fighter i has 1000 times i points, so the last one stands at the top and the player himself
    // at the bottom. Rows are synced before the reply, which carries only ids.
    for (int i = 1; i <= count; ++i) {
      const std::string id = i == 1 ? "me" : std::to_string(i), score = std::to_string(1000 * i);
      Tell(id, "{'st':{'tn':'tbl_boss_play','ra':{'1':[1,7,500," + score + "," + grade + ",2]}}}");
      reply.Payload().Write(id);
    }
    PostUiCommand(reply);
    std::string medals;
    // The character at index 18 of the picture's name is the digit that tells the medals apart; a
    // shorter name would throw.
    for (engine::Node* row : GetRows(page.get())) medals += GetPicture(row, "medal_mark_conn").at(18);
    return medals;
  };
  // With grade 0 the medal follows from the place among the fighters. The third place gets medal 2
  // among ten, but medal 3 among four.
  EXPECT_EQ(fight(10, "0"), "122233333");  // the last one is out of sight
  // A grade from the server goes before the place, so the four get the same medal.
  EXPECT_EQ(fight(4, "2"), "2222");
  EXPECT_EQ(fight(4, "0"), "1233");

  // Fetched only now, as each reply fills the list anew. These pointers must not be used after the
  // list is cleared below.
  const std::vector<engine::Node*> rows = GetRows(page.get());
  EXPECT_EQ(GetText(rows[0], "total_score_label_conn"), "4,000");
  EXPECT_TRUE(IsShown(rows[0], "request_btn_conn"));
  EXPECT_FALSE(IsShown(rows[3], "request_btn_conn"));  // the player himself
  PostUiCommand(UiCommandType::kClearBossBattleRecord);
  EXPECT_TRUE(GetRows(page.get()).empty());
}
