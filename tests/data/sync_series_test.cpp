// Long series of replies in hostile order: rows come, change, go and come back, tables are cleared in
// between.

#include <algorithm>
#include <cstdlib>
#include <random>
#include <set>
#include <sstream>
#include <tuple>

#include "game/data/user_data.h"
#include "game/data/user_data_schema.h"
#include "tests/data/game_data_test.h"

namespace {

const std::string kOperations[] = {"", "reward", "recv_gift", "quest_reward"};

// What a value has to tell, kept the simple way: every operation with what it wrote and what it replaced.
struct ExpectedValue {
  // One entry per operation name, in the order in which the names first wrote.
  struct Write {
    std::string operation;
    std::string value, replaced;
  };

  // base is the value at the last ClearDirty, current the latest write by whichever operation.
  std::string base, current;
  std::vector<Write> writes;

  // A repeated operation updates its value but keeps what its first write replaced. From base 1,
  // "reward" writing 3, "recv_gift" writing 2 and "reward" writing 4 leave "reward" with value 4
  // and replaced 1, "recv_gift" with 2 and 3, and current at 4.
  void Set(const std::string& value, const std::string& operation) {
    auto known = std::find_if(writes.begin(), writes.end(),
                              [&](const Write& write) { return write.operation == operation; });
    if (known == writes.end()) {
      writes.push_back({operation, value, current});
    } else {
      known->value = value;
    }
    current = value;
  }

  void ClearDirty() {
    base = current;
    writes.clear();
  }
};

struct ExpectedRow {
  std::vector<ExpectedValue> values;
  // A deleted row keeps its values and still counts as a row until ClearDirty removes it.
  bool deleted = false;
};

// Writes replies at random and keeps what the tables must hold after them.
class Server {
 public:
  explicit Server(unsigned seed) : random_(seed) {}

  // The expected tables change while the text is written, so each reply has to be synced once and
  // in order, or the two sides drift apart.
  std::string WriteReply() {
    std::string operations;
    // 1 to 12 operations, which may hit the same row several times within one reply.
    for (int i = 0, count = 1 + Below(12); i < count; ++i) {
      operations += (i == 0 ? "" : ",") + WriteOperation();
    }
    return "[" + operations + "]";
  }

  void ClearDirty() {
    for (auto& [name, rows] : tables_) {
      // Deleted rows go first; those that stay then take their current values as the new base. A
      // table left without rows keeps its entry and is still compared.
      std::erase_if(rows, [](const auto& row) { return row.second.deleted; });
      for (auto& [key, row] : rows) {
        for (ExpectedValue& value : row.values) value.ClearDirty();
      }
    }
  }

  // The tables as one login would bring them.
  std::string WriteLogin() const {
    // Sends current values only, without operation names or history. The deleted flag is not
    // looked at, so call ClearDirty before this, or deleted rows would come back as live ones.
    std::string operations;
    for (const auto& [name, rows] : tables_) {
      for (const auto& [key, row] : rows) {
        std::string values;
        for (const ExpectedValue& value : row.values) values += (values.empty() ? "" : ",") + value.current;
        operations += (operations.empty() ? "" : ",") + ("{'sr':{'tn':'" + name) +
                      "','k':" + std::to_string(key) + ",'va':[" + values + "]}}";
      }
    }
    return "[" + operations + "]";
  }

  const std::map<std::string, std::map<int, ExpectedRow>>& GetTables() const { return tables_; }

 private:
  // Gives 0 to count - 1, so count must be positive. The C++ standard fixes the output of mt19937
  // for a given seed, which a standard distribution would not guarantee across libraries.
  int Below(int count) { return static_cast<int>(random_() % count); }

  std::string WriteOperation() {
    const UserDataTableSchema& table =
        user_data_schema::kTables[Below(static_cast<int>(std::size(user_data_schema::kTables)))];
    // The lookup creates the table's entry even if the operation then adds no row, so ExpectTables
    // also checks that such a table is empty.
    auto& rows = tables_[std::string(table.name)];
    // Just four keys per table, so deletions, rewrites and single values keep meeting the same
    // rows.
    const int key = 1 + Below(4);
    const std::string operation = kOperations[Below(4)];
    const std::string head = "'tn':'" + std::string(table.name) + "','m':'" + operation + "'";
    // Out of 12 draws, one clears the table, two delete a row, three set one value and the other
    // six write a whole row.
    switch (Below(12)) {
      // Clearing drops rows at once together with their history, unlike deletion, which only marks
      // them. A row written later under the same key starts from nothing.
      case 0: rows.clear(); return "{'ct':{" + head + "}}";
      case 1:
      case 2:
        // The deletion is sent even when the key is unknown; the player's table must then stay as
        // it is.
        if (rows.contains(key)) rows[key].deleted = true;
        return "{'dr':{" + head + ",'k':" + std::to_string(key) + "}}";
      case 3:
      case 4:
      case 5: {
        const int field = Below(static_cast<int>(table.Fields().size()));
        const std::string value = WriteValue(table.Fields()[field], key);
        // A single value never creates a row, and it does not revive a deleted one: the value
        // changes while the deleted flag stays.
        if (rows.contains(key)) rows[key].values[field].Set(value, operation);
        return "{'sv':{" + head + ",'k':" + std::to_string(key) + ",'f':" + std::to_string(field) +
               ",'v':" + value + "}}";
      }
      default: return WriteRow(table, rows, key, head, operation);
    }
  }

  std::string WriteRow(const UserDataTableSchema& table, std::map<int, ExpectedRow>& rows, int key,
                       const std::string& head, const std::string& operation) {
    // An existing row keeps its history, so writing it again after a deletion revives it with the
    // old values as what was replaced.
    auto [row, isNew] = rows.try_emplace(key);
    row->second.deleted = false;
    std::string values;
    for (size_t i = 0; i < table.Fields().size(); ++i) {
      const UserDataField& field = table.Fields()[i];
      if (isNew) {
        // What a field holds before its first write, by type. This becomes both base and the value
        // that the first operation replaced.
        const std::string nothing = field.type == UserDataValueType::kInt      ? "0"
                                    : field.type == UserDataValueType::kString ? "'invalid string'"
                                                                               : "false";
        row->second.values.push_back({nothing, nothing, {}});
      }
      const std::string value = WriteValue(field, key);
      row->second.values[i].Set(value, operation);
      values += (i == 0 ? "" : ",") + value;
    }
    return "{'st':{" + head + ",'ra':{'" + std::to_string(key) + "':[" + values + "]}}}";
  }

  // A row's number never changes, as on the server.
  std::string WriteValue(const UserDataField& field, int key) {
    // Key 3 gives 13, whatever operation writes it.
    if (field.name == "no") return std::to_string(10 + key);
    if (field.type == UserDataValueType::kBool) return Below(4) == 0 ? "true" : "false";
    // With only five values, a write often repeats the current one. It is still recorded as a
    // write, and ExpectTables then wants the value to be dirty.
    const std::string number = std::to_string(Below(5));
    return field.type == UserDataValueType::kInt ? number : "'user " + number + "'";
  }

  std::mt19937 random_;
  std::map<std::string, std::map<int, ExpectedRow>> tables_;
};

// Gives the value in the same text form as WriteValue, with strings in single quotes, so both
// sides compare as plain text.
std::string Read(const UserData::Value& value, const std::string& operation, bool previous) {
  switch (value.GetType()) {
    case UserDataValueType::kInt:
      return std::to_string(previous ? value.GetPrevInt(operation) : value.GetInt(operation));
    case UserDataValueType::kBool:
      return (previous ? value.GetPrevBool(operation) : value.GetBool(operation)) ? "true" : "false";
    default: return "'" + (previous ? value.GetPrevString(operation) : value.GetString(operation)) + "'";
  }
}

// A failed ASSERT leaves only this function, so the caller has to ask HasFatalFailure before it
// goes on.
void ExpectTables(const UserData& player, const Server& server) {
  for (const auto& [name, rows] : server.GetTables()) {
    const UserData::Table& table = *player.GetTable(name);
    // The count reveals surplus rows, which the loop over the expected keys would not notice.
    ASSERT_EQ(table.GetRecordCount(), static_cast<int>(rows.size())) << name;
    for (const auto& [key, row] : rows) {
      const UserData::Record& record = *table.GetRecord(key);
      ASSERT_EQ(record.IsReserveDeleted(), row.deleted) << name << " " << key;
      for (int field = 0; field < record.GetValueCount(); ++field) {
        const UserData::Value& value = *record.GetValue(field);
        const ExpectedValue& expected = row.values[field];
        SCOPED_TRACE(name + " " + std::to_string(key) + " " + value.GetFieldName());
        ASSERT_EQ(Read(value, "", false), expected.current);
        // Without an operation name, the previous value is the one from the last ClearDirty,
        // however many writes followed.
        ASSERT_EQ(Read(value, "", true), expected.base);
        ASSERT_EQ(value.IsDirty(), !expected.writes.empty());
        for (const ExpectedValue::Write& write : expected.writes) {
          // Writes without a name are already covered by the general checks above.
          if (write.operation.empty()) continue;
          ASSERT_TRUE(value.IsDirty(write.operation));
          ASSERT_EQ(Read(value, write.operation, false), write.value);
          ASSERT_EQ(Read(value, write.operation, true), write.replaced);
        }
      }
    }
  }
}

// The views that follow from the tables alone, whatever road led there.
std::string DescribeViews(UserData& player) {
  std::ostringstream text;
  // For lists whose order may depend on the order of arrival. The set sorts them and also drops
  // repeated entries. Views printed without this helper must agree in order too.
  const auto sorted = [&](const char* name, const std::vector<std::string>& entries) {
    text << "\n" << name << ":";
    for (const std::string& entry : std::set<std::string>(entries.begin(), entries.end()))
      text << " " << entry;
  };
  for (const auto& [no, mail] : player.GetMailDataList()) text << "\nmail " << no << mail.unread;
  for (const auto& [no, gift] : player.GetGiftDataList()) text << "\ngift " << no;
  std::vector<std::string> quests;
  for (const QuestData& quest : player.GetQuestDataList()) {
    quests.push_back(std::to_string(quest.no) + "/" + std::to_string(quest.progress) + "/" +
                     std::to_string(quest.recvTime));
  }
  sorted("quests", quests);
  std::vector<std::string> stones;
  for (const MagicStoneData& stone : player.GetMagicStoneDataList()) {
    stones.push_back(std::to_string(stone.no) + "/" + std::to_string(stone.idx) + "/" +
                     std::to_string(stone.attached));
  }
  sorted("stones", stones);
  sorted("friends", player.GetFriendUserIdList());
  sorted("requests", player.GetFriendshipRequestUserIdList());
  for (const auto& [idx, item] : player.GetItemDataList()) {
    // An item counted down to 0 is treated like one that was never there.
    if (item.count != 0) text << "\nitem " << idx << " x" << item.count;
  }
  for (const auto& [shop, items] : player.GetPackageShopItemList()) {
    for (const PackageShopItem& item : items) text << "\npackage " << shop << " " << item.no << item.soldOut;
  }
  const BlackMarketFixedSpiritSummonInfo& cards = player.GetBlackMarketFixedSpiritSummonInfo();
  text << "\nblack market " << cards.startTime << cards.buyCount << cards.cards.size()
       << player.GetBlackMarketFixedMagicStoneSummonInfo().endTime
       << player.GetBlackMarketOpenCount(BlackMarketSummonType::kSpecial)
       << player.GetDiscountSaleItemData().items[0].idx;
  for (const LeagueRankingUserData& user : player.GetWeeklyLeagueInsaneTopRankData()) {
    text << "\ninsane " << user.no << " " << user.total;
  }
  for (const LeagueRankingUserData& user : player.GetWeeklyLeagueRankingUserList())
    text << "\ntop " << user.no;
  for (const WeeklyScoreInsaneData& score : player.GetWeeklyInsaneInfo().scores)
    text << "\nscore " << score.score;
  for (const auto& [stage, grade] : player.GetStageClearGradeDataList()) text << "\nstage " << stage << grade;
  for (const auto& [no, mission] : player.GetRuneMissionInfo()) text << "\nmission " << no << mission.high;
  // Grades run from 1 up to and including kMaxCardGrade.
  for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
    for (const CardData* card : player.GetCardDataList(grade)) {
      text << "\ncard " << card->recordKey << " " << card->cardNo << " " << card->GetCardCount(grade);
    }
  }
  for (CardType element : kDeckElements) {
    text << "\npool";
    for (int card : player.GetRandomCardList(element)) text << " " << card;
  }
  text << "\none row " << player.GetRuneData("boss", "low") << player.GetRuneData("dungeon", "high")
       << player.GetSynthesisStartTime(1) << player.GetSynthesisGradeStep(2)
       << player.GetMagicStoneSummonData().scroll << player.GetCapIncreaseRank()
       << static_cast<int>(player.GetAdviceRewardData().type) << player.GetAdviceRewardData().endTime;
  return text.str();
}

class SyncSeriesTest : public GameDataTest {
 protected:
  void WriteTables() {
    std::string cards, stones;
    // Numbers 0 to 4 are exactly the integers that WriteValue produces, so random rows can refer
    // to cards and stones that exist.
    for (int no = 0; no < 5; ++no) {
      const std::string number = std::to_string(no);
      stones += Row("magic_stone_total", "stone_" + number, no, {{"idx", number}, {"type", "fire"}});
      cards += Row("card", "card_" + number, no,
                   {{"type", no % 2 ? "fire" : "water"}, {"today_card_type", "fire"}});
    }
    WriteTable("card", cards);
    WriteTable("magic_stone_total", stones);
    WriteTable("quest", Row("quest", "q", 1, {{"type", "daily"}}));
  }
};

TEST_F(SyncSeriesTest, TablesHistoryAndViewsHold) {
  WriteTables();
  StartSession();
  Server server(7);
  for (int reply = 0; reply < 1500; ++reply) {
    // Checks run on every third reply only, so the writes of up to three replies pile up before
    // they are compared and cleared.
    Sync(server.WriteReply());
    if (reply % 3 != 0) continue;  // some marks stay for the next replies
    ExpectTables(Me(), server);
    if (HasFatalFailure()) FAIL() << "in reply " << reply;
    Me().ClearDirty();
    server.ClearDirty();
    // Reached only for multiples of 3, so the login comparison runs at replies 0, 150, 300 and so
    // on, ten times in all.
    if (reply % 50 != 0) continue;
    // A new id each time, so the newcomer has no earlier state. It gets the same tables in one go,
    // sorted by key, and must show the same views as the player who went through the whole series.
    const std::string newcomer = "newcomer " + std::to_string(reply);
    Sync(server.WriteLogin(), newcomer);
    ASSERT_EQ(DescribeViews(Me()), DescribeViews(*LobbyContext::GetUserData(newcomer))) << "reply " << reply;
  }
}

// The same seed, clock and replies end in the same state.
TEST_F(SyncSeriesTest, RunsRepeat) {
  WriteTables();
  const auto run = [&] {
    // The recorded commands are part of the comparison, so each run starts with none.
    Outbox::Get() = {};
    StartSession();
    // The state of this C library generator is global. Without a new seed the second run would
    // continue where the first one stopped.
    srand48(11);
    Server server(3);
    for (int reply = 0; reply < 500; ++reply) {
      Sync(server.WriteReply());
      Me().ClearDirty();
    }
    // Replaces the random cards with known rows, so that there is something to draw decks from.
    Sync(
        "[{'ct':{'tn':'tbl_card'}},{'ct':{'tn':'tbl_random_card'}},"
        "{'st':{'tn':'tbl_card','ra':{'1':[1,1,1,0,1,1],'2':[2,2,1,0,1,1],'3':[3,3,1,0,1,1],'4':[4,4,1,0,1,1]"
        "}}},"
        "{'st':{'tn':'tbl_random_card','ra':{'1':[1,1,1],'2':[2,1,3],'3':[3,2,2],'4':[4,2,4],'5':[5,3,1],'6':"
        "[6,3,2]}}}]");
    std::vector<CardSlotData> decks(20);
    for (CardSlotData& deck : decks) Me().GetRandomCardSet(deck);
    // Guards the comparison: two runs that both failed to fill a deck would be equal as well.
    EXPECT_NE(decks.front().cardNos[0], -1);
    return std::tuple(DescribeViews(Me()), decks, Outbox::Get().commands);
  };
  const auto first = run();
  // The second run begins in the same process without a teardown, so StartSession itself has to
  // get rid of everything the first run left behind.
  EXPECT_EQ(run(), first);
}

}  // namespace
