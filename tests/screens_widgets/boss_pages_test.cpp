#include "engine/base/clock.h"
#include "game/data/shared_config.h"
#include "game/screens/battle_prep/boss_battle_list_button_ui.h"
#include "game/screens/battle_prep/boss_battle_page_ui.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

constexpr int kNow = 1'400'000'000;

class BossPages : public WidgetStage {
 protected:
  BossPages() { SetTime(kNow); }

  static void SetTime(int seconds) {
    engine::SetWallClock(seconds);
    LobbyContext::SetServerTime(seconds);
  }
  // Number, row in the table, age in seconds, health.
  void MeetBosses(const std::vector<std::array<int, 4>>& bosses) {
    std::string rows;
    for (const auto& [no, idx, age, hp] : bosses) {
      const std::string key = std::to_string(no);
      rows += (rows.empty() ? "'" : ",'") + key + "':[" + key + "," + std::to_string(idx) + "," +
              std::to_string(kNow - age) + "," + std::to_string(hp) + "]";
    }
    Sync("[{'st':{'tn':'tbl_boss','ra':{" + rows + "}}}]");
  }
  static std::vector<engine::Node*> GetRows(engine::Node* page) {
    std::vector<engine::Node*> rows;
    for (const auto& row : Find<engine::ScrollView>(page, "list_view_conn")->GetContainer()->GetChildren())
      rows.push_back(row.get());
    std::sort(rows.begin(), rows.end(),
              [](const auto* a, const auto* b) { return a->GetPositionY() > b->GetPositionY(); });
    return rows;
  }

  const int active_ = SharedConfig::Get().boss_active_duration;
};

}  // namespace

TEST_F(BossPages, WhoeverCanBeFoughtStandsAtTheTop) {
  auto page = Open<BossBattlePageUi>("1_5/boss_battle.ccbi", {0, 0});
  page->Show();
  MeetBosses({{1, 1, 10, 0}, {2, 1, 600, 25'000}, {3, 1, 60, 50'000}, {4, 1, active_ + 1, 50'000}});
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
  row->SetBattleData(7, "", {.no = 7, .idx = 1, .occurTime = kNow - active_ + 121, .hp = 50'000});
  const std::string twoMinutes = GetText(row.get(), "create_time_label_conn");
  SetTime(kNow + 62);
  Step(2, 1);
  EXPECT_EQ(GetText(row.get(), "create_time_label_conn"), "0 min left");
  EXPECT_EQ(twoMinutes, "2 min left");
  row->StopSchedule();
  SetTime(kNow + 121);
  Step(2, 1);
  EXPECT_TRUE(IsShown(row.get(), "enter_btn_conn"));
  row->StartSchedule();
  Step(2, 1);
  EXPECT_FALSE(IsShown(row.get(), "enter_btn_conn"));
  EXPECT_EQ(GetPicture(row.get(), "state_image_conn"), "boss_battle_state_aggregate.png");
}
