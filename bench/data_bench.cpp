// What the game data costs: look-ups in the game's tables, the player's tables at login, the recommended
// deck.
#include <rapidjson/document.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <unordered_map>
#include <vector>

#include "bench/bench.h"
#include "engine/storage/files.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "tests/support/temporary_folder.h"

namespace {

// Measures three costs of the data: look-ups in the game's tables, taking over the player's cards,
// and choosing a deck. main first writes made-up tables, which ClientDb::Init then reads. The
// first two costs are ratios to a plain way of doing the same work in the same run, so the speed
// of the machine hardly matters; the third is plain milliseconds. All results flow into sink.
constexpr int kSmallTable = 200, kLargeTable = 20000;
constexpr int kLoginCards = 5000;
constexpr int kOwnedCards = 200;

volatile long sink = 0;  // keeps the results from being optimised away

std::string Text(int number) {
  return std::to_string(number);
}

// Rows as wide as those of the cards.
std::string MakeRows(const std::string& table, int count) {
  const char* const kElements[] = {"fire", "water", "light", "fire,water"};
  std::string rows = "<root>";
  for (int no = 1; no <= count; ++no) {
    rows += "<" + table + " id='" + table + "_" + Text(no) + "' no='" + Text(no) + "'>";
    for (const char* field : {"card_name_caption", "card_desc_caption", "image", "mask", "skill", "sound"}) {
      rows += std::string("<") + field + ">" + field + "_" + Text(no) + "</" + field + ">";
    }
    // no % 9 + 1 stays between 1 and 9, so each row points to one of the nine rows that
    // MakeGradeRows writes: number 8 to grow_9 and cost_9, number 9 to grow_1 and cost_1.
    rows += std::string("<type>") + kElements[no % 4] + "</type><sort_index>" + Text(no) + "</sort_index>" +
            "<reinforce_table_id>grow_" + Text(no % 9 + 1) + "</reinforce_table_id><cost_table_id>cost_" +
            Text(no % 9 + 1) + "</cost_table_id><exp>" + Text(100 * no) + "</exp></" + table + ">";
  }
  return rows + "</root>";
}

// Nine rows of six grades, where a value is factor * (no + grade). With the ending "_reinforce"
// and the factor 40, row 2 has 40 * (2 + 3) = 200 in grade_3_reinforce.
std::string MakeGradeRows(const std::string& table, const std::string& id, const std::string& ending,
                          int factor) {
  std::string rows = "<root>";
  for (int no = 1; no <= 9; ++no) {
    rows += "<" + table + " id='" + id + "_" + Text(no) + "' no='" + Text(no) + "'>";
    for (int grade = 1; grade <= 6; ++grade) {
      const std::string field = "grade_" + Text(grade) + ending;
      rows += "<" + field + ">" + Text(factor * (no + grade)) + "</" + field + ">";
    }
    rows += "</" + table + ">";
  }
  return rows + "</root>";
}

void WriteTables(const std::string& folder) {
  std::filesystem::create_directories(folder + "GameRes/Db");
  std::string list = "<root>";
  // Writes a table and notes its name at once, so that no file is left out of the list. The stream
  // closes at the end of its line, so the file is complete before the next one.
  const auto write = [&](const std::string& table, const std::string& rows) {
    std::ofstream(folder + "GameRes/Db/" + table + ".xml") << rows;
    list += "<table_name>" + table + "</table_name>";
  };
  write("card", MakeRows("card", kSmallTable));
  write("large", MakeRows("large", kLargeTable));
  write("card_level", MakeRows("card_level", 60));
  // The names grow and cost must match the references that MakeRows puts into the cards.
  write("card_reinforce", MakeGradeRows("card_reinforce", "grow", "_reinforce", 40));
  write("card_cost", MakeGradeRows("card_cost", "cost", "", 1));
  write("player_rank", "<root><player_rank id='r1' no='1'><cost>20</cost></player_rank></root>");
  // Written only now, when all the tables have added their names.
  std::ofstream(folder + "GameRes/Db/db_list.xml") << list + "</root>";
  std::ofstream(folder + "GameRes/shared_config.xml") << "<root/>";
  std::ofstream(folder + "GameRes/lobby_const.xml") << "<root/>";
}

// Against a map of the same rows, which reaches as far into the memory: a small one would stay in the
// processor's cache, and the figure tell what else runs on the machine.
void MeasureLookups(const std::string& table, int count) {
  std::vector<std::string> ids;
  std::unordered_map<std::string, std::vector<std::string>> map;
  for (int i = 0; i < count; ++i) {
    // Visits every row exactly once but in a scattered order, since 7919 is a prime and divides
    // neither 200 nor 20000. With 200 rows it begins with 1, 120, 39. Another count must have no
    // factor in common with it either.
    const int no = 1 + static_cast<int>(i * 7919L % count);
    ids.push_back(table + "_" + Text(no));
  }
  int sortIndex = 0;
  for (const DBRow& row : ClientDb::GetRows(table.c_str())) {
    std::vector<std::string>& fields = map[row.GetId()];
    for (const pugi::xml_node field : row.GetElement().children()) {
      // The place of the field is the same in each row, since MakeRows writes them all in one
      // order: six captions and names, the type, then this one at 7. The map can thus reach it by
      // index.
      if (std::string_view(field.name()) == "sort_index") sortIndex = static_cast<int>(fields.size());
      fields.emplace_back(field.text().get());
    }
  }
  double plain = 1e9, byId = 1e9, byNo = 1e9;
  const auto measure = [](double& best, const auto& work) { best = std::min(best, bench::Measure(work, 1)); };
  // The three ways take turns, so a disturbance of the machine hits all of them and the ratios
  // stay fair.
  for (int run = 0; run < 50; ++run) {
    measure(plain, [&] {
      // Turns the text into a number as well, so that both sides of the ratio do this work.
      for (const std::string& id : ids) sink = sink + std::atoi(map.find(id)->second[sortIndex].c_str());
    });
    measure(byId, [&] {
      for (const std::string& id : ids)
        sink = sink + ClientDb::GetDBAttribute(table, id, "sort_index").ToInt();
    });
    measure(byNo, [&] {
      for (int i = 0; i < count; ++i) {
        // The same scattered order as in ids, worked out within the measured time.
        const int no = 1 + static_cast<int>(i * 7919L % count);
        sink = sink + ClientDb::GetDBAttribute(table, no, "sort_index").ToInt();
      }
    });
  }
  const std::string what = " in " + Text(count) + " rows, in map look-ups";
  bench::Check(("field by id" + what).c_str(), byId / plain, 3);
  bench::Check(("field by number" + what).c_str(), byNo / plain, 3);
}

// Builds a server reply that sets the whole table at once, with the rows under their keys. Key 3
// becomes "3":[3,3,1,270, and so on, and a comma stands before every key but the first.
std::string MakeCardRows(int count) {
  std::string json = R"([{"st":{"tn":"tbl_card","ra":{)";
  for (int key = 1; key <= count; ++key) {
    json += (key == 1 ? "\"" : ",\"") + Text(key) + "\":[" + Text(key) + "," + Text(key) + ",1," +
            Text(90 * key) + ",1,2,1,0,0,7,7,0,0,0,0]";
  }
  return json + "}}}]";
}

// Goes through arrays and objects down to the last value, so that the plain parse is also read in
// full. Integers and the lengths of names are added up; other values count as 0.
long Walk(const rapidjson::Value& value) {
  long sum = 0;
  if (value.IsInt()) return value.GetInt();
  if (value.IsArray()) {
    for (const auto& element : value.GetArray()) sum += Walk(element);
  }
  if (value.IsObject()) {
    for (const auto& member : value.GetObject()) sum += member.name.GetStringLength() + Walk(member.value);
  }
  return sum;
}

void MeasureSync() {
  const std::string json = MakeCardRows(kLoginCards);
  // A player made just for this, so that the 5000 cards don't reach the one whose deck is measured
  // later.
  UserData player("me");
  player.Init();
  double plain = 1e9, sync = 1e9;
  for (int run = 0; run < 50; ++run) {
    plain = std::min(plain, bench::Measure(
                                [&] {
                                  rapidjson::Document document;
                                  document.Parse(json.c_str());
                                  sink = sink + Walk(document);
                                },
                                1));
    // Emptied outside the measured time, so that every run adds all the cards anew and doesn't
    // just overwrite them.
    player.GetTable("tbl_card")->ClearAllRecords();
    sync = std::min(sync, bench::Measure(
                              [&] {
                                rapidjson::Document document;
                                // The parse belongs to this time too, so a ratio of 1 would mean
                                // that applying the cards costs no more than walking through them.
                                document.Parse(json.c_str());
                                player.ApplyOperations(document);
                              },
                              1));
  }
  bench::Check("5000 cards at login, in parses of the reply", sync / plain, 3);
}

void MeasureRecommendation() {
  rapidjson::Document cards;
  cards.Parse(MakeCardRows(kOwnedCards).c_str());
  UserData& me = *LobbyContext::GetMyUserData();
  rapidjson::Document rank;
  rank.Parse(R"([{"st":{"tn":"tbl_play_info","ra":{"1":[1]}}}])");
  // Rank and cards are both taken over before the clock starts; only the choosing of the deck is
  // timed.
  me.SyncFromServer(rank);
  me.SyncFromServer(cards);
  const double seconds = bench::Measure([&] {
    // Every run starts again from -1, so none builds on the result of the one before.
    int fire = -1, water = -1, light = -1;
    CardGrade fireGrade = -1, waterGrade = -1, lightGrade = -1;
    sink = sink +
           static_cast<long>(me.GetRecommendCardSet(fire, fireGrade, water, waterGrade, light, lightGrade));
  });
  bench::Check("recommended deck out of 200 cards, ms", 1000 * seconds, 16);
}

}  // namespace

int main() {
  const TemporaryFolder folder;
  // The files must be there and the folder set before ClientDb::Init, which loads the tables from
  // it.
  WriteTables(folder.GetPath());
  engine::SetResourceFolder(folder.GetPath());
  ClientDb::Init();
  MeasureLookups("card", kSmallTable);
  MeasureLookups("large", kLargeTable);
  MeasureSync();
  MeasureRecommendation();
  ClientDb::Uninit();
  return bench::Finish();
}
