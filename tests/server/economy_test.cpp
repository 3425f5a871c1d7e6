// What players earn in a month of visits, by the server's rules and the sample game's tables. They spend
// nothing, so what they have is what they got.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "server/server.h"
#include "tests/server/client.h"

namespace {

using loopback::ContentRow;
using loopback::Game;
using loopback::Player;
using loopback::PlayerRow;

constexpr int kDay = 86400;
// Whole weeks added to the base keep its weekday and hour. Every day number in the tests counts
// from this moment.
constexpr int kStart = 1389024000 + 52 * 7 * kDay + 8 * 3600;  // a Monday morning
constexpr char kPlayer[] = "1001";

// In which phase somebody's flight ends after so many days.
using Curve = std::array<std::pair<double, double>, 6>;
// Pairs of day and phase, which GetPhaseOfFall joins with straight lines. The days must rise from
// 0, since it looks for the first point that lies later than today.
constexpr Curve kEager = {
    {{0, 4}, {0.04, 6}, {1, 8}, {7, 12}, {14, 16}, {30, 20}}};  // as balance_bench has it
constexpr Curve kCasual = {{{0, 4}, {1, 5}, {4, 5.5}, {7, 6}, {14, 8}, {30, 10}}};

// A battle without its details. Its phases are worth what the bots get for them.
struct Flight {
  // The phase of the fall itself earns nothing. Flight(1, 4) is paid for phases 1, 2 and 3: 1800 +
  // 2250 + 2700 = 6750 points and 24 + 29 + 34 = 87 gold, with fractions dropped phase by phase. A
  // fall before the first phase is raised to it, so Phases() can't be negative.
  Flight(int first, int fall) : first(first), fall(std::max(first, fall)) {
    for (int phase = first; phase < fall; ++phase) {
      points += (1500 + 500 * phase) * 9 / 10;
      gold += (30 + 7 * phase) * 2 / 3;
    }
  }
  // For battles that are measured in damage: no phases passed and no gold.
  explicit Flight(int damage) : points(damage) {}

  int Phases() const { return fall - first; }
  bool Passes(int phase) const { return first <= phase && phase < fall; }

  int first = 0, fall = 0;
  int points = 0, gold = 0;
};

// Plays one person against a real server through the client. Arrive sets the day and logs in, the
// Fly methods and FightGiant choose a battle, and Fly reports it and counts the quests that it
// completes. Arrive must come first, because the strength of the player depends on day_. The
// requests go through the client, while the giants and open quests are read straight from the
// server's game.
class Economy : public testing::Test {
 protected:
  Economy() {
    // The content is found from the place of the test program, not from the working directory.
    // /proc/self/exe exists on Linux.
    const auto content = std::filesystem::canonical("/proc/self/exe").parent_path() / "../content";
    // A fixed clock and seed let the month run the same way each time, so the limits in the tests
    // can be tight.
    server_ =
        std::make_unique<loopback::Server>(loopback::Options{.content = content, .clock = kStart, .seed = 7});
    EXPECT_TRUE(server_->Start());
    client_ = std::make_unique<Client>(server_->GetPort());
    pugi::xml_document waves;
    waves.load_file((content / "GameRes/waves_episode_1.xml").c_str());
    // Turns the waves around, from phases with their monsters to monsters with their phases. A set
    // counts a monster once per phase, however many groups of that phase hold it.
    for (const pugi::xml_node group : waves.child("root").children("monster_spawn_group")) {
      for (const pugi::xml_node monster : group.child("monster_list").children("monster"))
        homes_[monster.attribute("entity_template_id").value()].insert(group.attribute("phase").as_int());
    }
  }

  // A straight line between the two points around today. On day 4 the eager curve lies between (1,
  // 8) and (7, 12): 8 + 4 * 3 / 6 = 10. From the last point on, the phase stays the same.
  double GetPhaseOfFall() const {
    // The first point is at day 0 and day_ is never below it, so the search never stops at the
    // first point and std::prev has something to return.
    const auto next = std::ranges::find_if(curve_, [&](const auto& point) { return day_ < point.first; });
    if (next == curve_.end()) return curve_.back().second;
    const auto [from, low] = *std::prev(next);
    return low + (next->second - low) * (day_ - from) / (next->first - from);
  }

  // The clock moves before the login, so that the server sees the visit at the new time. Days may
  // have fractions: 0.5 is twelve hours after kStart. The gifts are taken at once, so that they
  // count in what the player has.
  void Arrive(double day) {
    day_ = day;
    server_->Visit([&](Game& game) { game.clock.Set(kStart + static_cast<int>(day * kDay)); });
    ASSERT_EQ(client_->Login(kPlayer), "0");
    client_->Ask("/api/kakao_friend_info.php");
    client_->Ask("/api/recv_all_gift.php");
  }

  // Every fourth flight goes to the second episode, as soon as it is open; it is harder.
  void FlyEpisode() {
    // Good and bad flights take turns in place of random ones, which keeps the result repeatable.
    constexpr double kLuck[] = {0, -1.5, 0.6, -0.5};
    // Must be worked out before the next line moves flights_ on. Both repeat after four flights,
    // so a flight to the second episode always has the luck of -0.5.
    const bool isSecond = flights_ % 4 == 3 && Get("tbl_play_info", "rank") >= 8;
    // On day 0 the eager player's second flight gives 4 - 1.5 = 2.5, which the 0.5 below rounds to
    // 3: phases 1 and 2 are passed.
    const double fall = GetPhaseOfFall() + kLuck[flights_++ % std::size(kLuck)] - (isSecond ? 2 : 0);
    Fly({{"normal_battle_type", isSecond ? "2" : "1"}}, Flight(1, static_cast<int>(fall + 0.5)),
        isSecond ? "normal_battle_2_score" : "normal_battle_1_score");
  }

  // The easy one first, and the hard one after two weeks
  void FlyToday() {
    client_->Ask("/api/today_battle_type.php");
    // Difficulties 1, 2 and 3 begin at phases 1, 6 and 11, and three phases are passed in each.
    const int difficulty = day_ < 5 ? 1 : day_ < 14 ? 2 : 3, level = 5 * difficulty - 4;
    // The table has three rows for a type, one per difficulty: type 2 at difficulty 3 is row 6.
    // The type is read from the reply just received, so no other request may come between.
    const int row = (client_->Number("today_battle_type") - 1) * 3 + difficulty;
    Fly({{"today_battle_idx", std::to_string(row)}}, Flight(level, level + 3), "today_battle_score");
  }

  void FlyStage() {
    if (Get("tbl_play_info", "rank") < 5) return;
    client_->Ask("/api/get_stage.php");
    // The number of stage rows that the client knows serves as the stage to fly. It is tried only
    // while it lies below the phase the player can reach.
    const auto stage = static_cast<int>(client_->Keys("tbl_stage").size());
    if (stage < GetPhaseOfFall()) Fly({{"stage_idx", std::to_string(stage)}}, Flight(0), "");
  }

  // False when there is no living giant or the server refuses the start. True means only that a
  // battle took place, so the callers may go for the same giant again.
  bool FightGiant() {
    int giant = 0, kind = 0;
    server_->Visit([&](Game& game) {
      for (const PlayerRow& boss : game.people.Find(kPlayer)->Rows("tbl_boss")) {
        // The loop doesn't stop at the first one: of several living giants the last row is taken.
        if (boss.Int("hp") > 0) giant = boss.Key(), kind = boss.Int("idx");
      }
    });
    // The damage grows with the player's skill: phase 4 gives 11000 and phase 10 gives 26000.
    const Flight battle(static_cast<int>(1000 + 2500 * GetPhaseOfFall()));
    if (giant == 0 || !Fly({{"boss_no", std::to_string(giant)}}, battle,
                           "raid_battle_" + std::to_string(kind) + "_score")) {
      return false;
    }
    ++giantBattles_;
    // Reads the reply to end_play, which is still the last one because Fly asks nothing after it.
    if (client_->Number("boss_hp") == 0) ++giants_;
    return true;
  }

  // False when the server refuses the start, as a battle may not be open to the player; nothing is
  // counted then. Once started, the battle must also end with "0", or the test fails.
  bool Fly(const Client::Parameters& start, const Flight& flight, const std::string& score) {
    if (client_->Ask("/api/start_play.php", start) != "0") return false;
    const std::string phases = std::to_string(flight.Phases());
    // The total is a JSON list of six strings with the points first and the phases last: Flight(1,
    // 4) sends ["6750","0","0","0","0","3"].
    EXPECT_EQ(client_->Ask("/api/end_play.php", {{"total", "[\"" + std::to_string(flight.points) +
                                                               R"(","0","0","0","0",")" + phases + "\"]"},
                                                 {"gold", std::to_string(flight.gold)},
                                                 {"stage_grade", "3"},
                                                 {"quest_progress_update", CountForQuests(flight, score)}}),
              "0");
    for (const auto& done : client_->Reply()["completed_quest_idx_array"].GetArray()) {
      // Quest numbers below 100 are taken for main quests and the others for daily ones.
      const bool isMain = done.GetInt() < 100;
      (isMain ? mainQuests_ : dailyQuests_)++;
      // std::exchange returns the day of the previous main quest while storing today, so the gap
      // is measured before it is lost. A second main quest in the same reply adds a gap of 0.
      if (isMain) longestWait_ = std::max(longestWait_, day_ - std::exchange(lastMainQuest_, day_));
    }
    return true;
  }

  // The game counts the progress of quests itself, so the test has to do the same. It must happen
  // before end_play is answered, as it builds on the progress the server holds.
  std::string CountForQuests(const Flight& flight, const std::string& score) {
    std::string list;
    server_->Visit([&](Game& game) {
      for (const PlayerRow& quest : game.people.Find(kPlayer)->Rows("tbl_quest")) {
        // A player's quest has two numbers: idx finds its row in the content, and its key names it
        // in the report.
        const ContentRow& row = game.content.Get("quest").Find(quest.Int("idx"));
        const int more = Count(row, flight, score);
        if (more == 0 || quest.Int("completed")) continue;
        // The new total is sent, not the gain: a quest at 5 that gains 7 is reported with 12.
        list += (list.empty() ? "" : ",") + std::string("{\"no\":") + std::to_string(quest.Key()) +
                ",\"progress\":" + std::to_string(quest.Int("progress") + more) + "}";
      }
    });
    return "[" + list + "]";
  }

  // How much one flight adds to a quest, by rough rates in place of a real battle. Kinds of quest
  // that it doesn't know get 0 and so stay out of the report.
  int Count(const ContentRow& quest, const Flight& flight, const std::string& score) const {
    const std::string kind = quest.Text("condition_type"), which = quest.Text("condition_sub_data_1");
    // Three passed phases make 11 skills, and 11 / 8 = 1 of the ex kind. A battle without phases
    // still has 2 skills.
    const int skills = 2 + 3 * flight.Phases();
    // A score quest has a type equal to the score's name and gains 1 or 0. This one flight must
    // reach the number; points of several flights don't add up.
    if (kind == score) return flight.points >= quest.Int("condition_number");
    if (kind == "group_kill") return flight.Phases() * 10 / 3;
    if (kind == "use_skill") return skills;
    if (kind == "use_ex_skill") return skills / 8;
    if (kind == "get_grade" && score == "normal_battle_1_score") {
      // The quest names a phase that the flight must pass. Three phases give 1, five or more give
      // 2, and a single one gives 0.
      return flight.Passes(std::stoi(which)) ? std::min(flight.Phases(), 5) / 2 : 0;
    }
    // homes_ knows the first episode's waves alone, so kills elsewhere can't be judged.
    if (kind != "monster_kill" || score != "normal_battle_1_score") return 0;
    // Of a list of monsters, only the first is looked up.
    const bool isMet = std::ranges::any_of(GetHomes(which.substr(0, which.find(','))),
                                           [&](int phase) { return flight.Passes(phase); });
    // One meeting fills the whole quest, whatever number it asks for.
    return isMet ? quest.Int("condition_number") : 0;
  }

  // The phases in which a monster lives
  std::set<int> GetHomes(const std::string& monster) const {
    // A monster that no wave has gets an empty set, so its quest gains nothing.
    const auto home = homes_.find(monster);
    return home == homes_.end() ? std::set<int>() : home->second;
  }

  // Includes the wait that is still running. Without it, a player whose main quests ran dry early
  // would seem to have waited only briefly.
  double GetLongestWait() const { return std::max(longestWait_, day_ - lastMainQuest_); }

  int Get(const char* table, const char* field) { return client_->Get(table, field); }

  void Print(const char* after) {
    const auto runes = [&](const std::string& kind) {
      return std::to_string(Get("tbl_rune", (kind + "_low").c_str())) + " " +
             std::to_string(Get("tbl_rune", (kind + "_mid").c_str())) + " " +
             std::to_string(Get("tbl_rune", (kind + "_high").c_str()));
    };
    // The widths match the heading that the month's test prints.
    std::printf("%-9s %5d %7d %7d %7d %7d %8d  %-10s  %-10s %6d %7d  %d of %d\n", after,
                Get("tbl_play_info", "rank"), Get("tbl_play_info", "best_score"), Get("tbl_balance", "gold"),
                Get("tbl_balance", "spirit_stone"), Get("tbl_balance", "summon_point"),
                Get("tbl_balance", "medal"), runes("boss").c_str(), runes("dungeon").c_str(), mainQuests_,
                dailyQuests_, giants_, giantBattles_);
  }

  std::unique_ptr<loopback::Server> server_;
  std::unique_ptr<Client> client_;
  std::map<std::string, std::set<int>> homes_;
  Curve curve_ = kEager;
  double day_ = 0;
  int flights_ = 0, giantBattles_ = 0, giants_ = 0, mainQuests_ = 0, dailyQuests_ = 0;
  // Both in days, like day_.
  double lastMainQuest_ = 0, longestWait_ = 0;
};

TEST_F(Economy, AsksForMonstersThatCanBeMet) {
  server_->Visit([&](Game& game) {
    for (const ContentRow& quest : game.content.Get("quest").Rows()) {
      if (quest.Text("condition_type") != "monster_kill") continue;
      std::stringstream monsters(quest.Text("condition_sub_data_1"));
      // Exactly one home per monster makes it clear which phase a flight must pass. None would
      // mean a quest that the first episode can't fulfil.
      for (std::string monster; std::getline(monsters, monster, ',');)
        EXPECT_EQ(GetHomes(monster).size(), 1u) << quest.Id() << " asks for " << monster;
    }
  });
}

TEST_F(Economy, AlwaysHasAQuestWithinReachAndSomethingForTomorrow) {
  std::puts(
      "after      rank    best    gold  stones  points   medals  boss runes  dungeon r.  quests   daily  "
      "giants");
  Arrive(0);
  for (int i = 0; i < 14; ++i) {
    // About 43 minutes later, within the same first hour, so the player logs in anew between the
    // flights.
    if (i == 3) Arrive(0.03);
    FlyEpisode();
  }
  Print("an hour");
  const int questsOfTheFirstHour = mainQuests_;
  for (int day = 0; day < 30; ++day) {
    for (const double time : {0.2, 0.5}) {
      Arrive(day + time);
      for (int i = 0; i < 5; ++i) FlyEpisode();
      FlyToday();
      FlyStage();
      // The second battle is tried only if the first took place.
      if (FightGiant()) FightGiant();
      // 0.06 of a day is a little over 86 minutes. It is a new visit, so gifts and giants that
      // came meanwhile are found.
      Arrive(day + time + 0.06);  // before the giant leaves
      if (FightGiant()) FightGiant();
    }
    if (day == 0 || day == 6 || day == 13) Print(day == 0 ? "a day" : day == 6 ? "a week" : "two weeks");
  }
  Print("a month");

  EXPECT_LE(questsOfTheFirstHour, 10) << "some are left for the day";
  EXPECT_LE(GetLongestWait(), 5) << "days without a main quest done";
  // Two for each of the thirty days.
  EXPECT_GE(dailyQuests_, 2 * 30);
  EXPECT_GE(Get("tbl_balance", "spirit_stone"), 350) << "a second pilot, or a summon every day";
  // A synthesis of the first place costs ten runes of a kind.
  EXPECT_GE(Get("tbl_rune", "boss_low") + Get("tbl_rune", "boss_mid") + Get("tbl_rune", "boss_high"),
            10 * 15);
  EXPECT_GE(Get("tbl_rune", "dungeon_low") + Get("tbl_rune", "dungeon_mid") + Get("tbl_rune", "dungeon_high"),
            10 * 15);
}

TEST_F(Economy, BringsAMainQuestAWeekToWhoFliesThreeTimesADay) {
  // Must be set before the first visit, as the flights take their phase from it.
  curve_ = kCasual;
  for (int day = 0; day < 30; ++day) {
    Arrive(day + 0.5);
    FlyEpisode();
    FlyEpisode();
    // The day's battle fills the third place only when there is no giant to fight.
    if (!FightGiant()) FlyToday();
    if (day % 10 == 9) Print("3 a day");
  }
  EXPECT_LE(GetLongestWait(), 7);
}

}  // namespace
