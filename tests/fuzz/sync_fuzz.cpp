/*
 * Sends server replies to a logged-in player, first the raw bytes as JSON, then operations that
 * OperationWriter builds from each half of them. Apply parses a reply, syncs it and calls methods
 * that work on the resulting tables. At the end every row must have as many values as its table
 * has fields, and clearing must leave nothing dirty.
 */
#include <cstdlib>
#include <string>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_data_schema.h"

namespace {

// Makes operations out of any bytes: well-formed ones in every order, and now and then something else.
class OperationWriter {
 public:
  OperationWriter(const uint8_t* data, size_t size) : next_(data), end_(data + size) {}

  std::string WriteAll() {
    std::string json = "[";
    // Stops when the bytes run out or after 64 operations, which bounds the work for a long input.
    for (int i = 0; next_ != end_ && i < 64; ++i) json += (i == 0 ? "" : ",") + WriteOperation();
    return json + "]";
  }

 private:
  // Returns 0 when no bytes are left, so an operation already begun is still finished as
  // well-formed JSON.
  int Take(int count) { return next_ == end_ ? 0 : *next_++ % count; }

  std::string WriteOperation() {
    const char* const kNames[] = {"ct", "st", "sr", "dr", "sv", "xx"};
    const char* const kModifiers[] = {"", ",\"m\":\"reward\"", ",\"m\":\"recv_gift\"", ",\"m\":null",
                                      ",\"m\":[]"};
    const std::string name = kNames[Take(6)];
    std::string arguments = "\"tn\":" + WriteTableName() + kModifiers[Take(5)];
    if (name == "st")
      arguments += ",\"ra\":{\"" + WriteKey() + "\":" + WriteRow() + ",\"7\":" + WriteRow() + "}";
    if (name != "st" && name != "ct") arguments += ",\"k\":" + WriteKey();
    if (name == "sr") arguments += ",\"va\":" + WriteRow();
    if (name == "sv") arguments += ",\"f\":" + std::to_string(Take(20) - 1) + ",\"v\":" + WriteValue();
    return "{\"" + name + "\":{" + arguments + "}}";
  }

  std::string WriteTableName() {
    const size_t table = Take(57);
    // Numbers past the last table give a name that does not exist when even, and a number in place
    // of a name when odd.
    if (table >= std::size(user_data_schema::kTables)) return table % 2 == 0 ? "\"tbl_unknown\"" : "5";
    return "\"" + std::string(user_data_schema::kTables[table].name) + "\"";
  }

  // Keys run from -1 to 10, few enough that operations often meet the same row.
  std::string WriteKey() { return std::to_string(Take(12) - 1); }

  std::string WriteRow() {
    // One byte value in 16 puts a single value where an array belongs. Otherwise the row has 0 to
    // 18 values, whatever the table's field count.
    if (Take(16) == 15) return WriteValue();
    std::string row = "[";
    for (int i = 0, count = Take(19); i < count; ++i) row += (i == 0 ? "" : ",") + WriteValue();
    return row + "]";
  }

  std::string WriteValue() {
    const char* const kOdd[] = {"true",        "false", "null", "\"text\"", "2147483647",
                                "-2147483648", "1e99",  "{}",   "[1]"};
    const int value = Take(64);
    // The first nine numbers choose an odd value; the rest become integers, 9 giving -3 and 63
    // giving 51.
    return value < static_cast<int>(std::size(kOdd)) ? kOdd[value] : std::to_string(value - 12);
  }

  const uint8_t* next_;
  const uint8_t* end_;
};

void Require(bool holds) {
  // Aborting ends the process in every build, so the fuzzer records the input as a crash.
  if (!holds) std::abort();
}

void Apply(UserData& player, const std::string& json) {
  rapidjson::Document operations;
  operations.Parse(json.data(), json.size());
  // Raw bytes are seldom JSON; such a reply ends here and leaves the player as it was.
  if (operations.HasParseError()) return;
  player.SyncFromServer(operations);
  player.GetTotalCost();
  player.GetCalculatedWingCount();
  player.IsCompleteCardSynthesis(SynthesisDataType::kAny);
  player.InitRecommendSet();
  std::vector<Asset> gains;
  player.FindAsset("reward", gains);
  player.GetSummonGachaResult(gains, "reward");
  std::vector<NewCardData> cards;
  player.AcquireNewBitChangeCardFromGift(cards);
  player.GetNewCardList(cards);
  player.GetBossBattleData(1);
  CardSlotData deck;
  player.GetRandomCardSet(deck);
}

}  // namespace

// Replies of any kind reach a player who is logged in: as they are, and as operations made from their bytes.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  LobbyContext::SetMyUserId("me");
  UserData& player = *LobbyContext::GetMyUserData();
  // The same player serves all inputs, so it is set up anew before each one.
  player.Uninit();
  player.Init();
  player.InitMyUser();

  Apply(player, std::string(reinterpret_cast<const char*>(data), size));
  // The halves do not overlap: of 5 bytes the first 2 go here and the last 3 to the second batch,
  // which meets the tables that this one leaves.
  Apply(player, OperationWriter(data, size / 2).WriteAll());
  player.ClearDirty();
  Require(!player.IsDirty());
  Apply(player, OperationWriter(data + size / 2, size - size / 2).WriteAll());
  for (const auto& [name, table] : player.GetTableMap()) {
    // Short and overlong rows from the replies must have been brought to the table's width, or
    // this aborts.
    for (const auto& [key, row] : table.GetRecordMap()) Require(row.GetValueCount() == table.GetFieldCount());
  }
  player.ClearDirty();
  Require(!player.IsDirty());
  return 0;
}
