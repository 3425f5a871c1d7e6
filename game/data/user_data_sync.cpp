/*
 * Applies a server reply to the player's tables and then renews what depends on them.
 * SyncFromServer first has a SyncReader go through the operations in order, writing to the tables
 * and noting the names of those it touches. Only after the last operation are these names held
 * against kRefreshes, and a matching entry runs once, in list order. A refresh therefore works on
 * the tables as the whole reply left them. A view that depends on a further table needs an entry
 * there.
 */
#include <algorithm>
#include <cstdlib>
#include <limits>

#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

// What of the views is made anew when one of the tables has changed, in this order.
struct Refresh {
  // One changed table is enough to run the entry, and several still run it just once.
  std::vector<std::string_view> tables;
  void (*run)(UserData& data);
};

// Info and recommended set are renewed on each call. The combination check and the UI command
// follow only when a rank-up event exists, which is asked after UpdatePlayerInfo has run.
void RefreshPlayer(UserData& data) {
  data.UpdatePlayerInfo();
  data.CheckBestRecommendSet(false);
  if (!data.IsExistRankupEvent()) return;
  data.CheckAchieveCardCombination();
  PostUiCommand(UiCommandType::kPlayerRankChanged);
}

// Posts once per live row with a dirty `count`, so changed rows of types 3 and 4 post
// kAcquiredCardsChanged twice. The table is used without a null check because this runs only when
// tbl_achievement was marked as changed, and a table is marked only after GetTable has found it.
void AnnounceAchievements(UserData& data) {
  constexpr int kGold = 1, kFirstCards = 2, kLastCards = 5;
  for (const auto& [key, row] : data.GetTable("tbl_achievement")->GetRecordMap()) {
    if (!row.IsLive() || !row.IsFieldDirty("count")) continue;
    const int type = row.GetInt("type");
    if (type == kGold) PostUiCommand(UiCommandType::kAcquiredGoldChanged);
    if (type >= kFirstCards && type <= kLastCards) PostUiCommand(UiCommandType::kAcquiredCardsChanged);
  }
}

// The order counts when one reply changes several tables: the card map is renewed before the deck
// is loaded, and achievements are announced last. If both tbl_card and tbl_card_slot changed,
// UpdateCombinationEffectData runs twice, the second time after LoadDeck.
const Refresh kRefreshes[] = {
    {{"tbl_card"},
     [](UserData& data) {
       data.UpdateCardDataMap();
       data.CheckAchieveCardCombination();
       data.UpdateCombinationEffectData();
     }},
    {{"tbl_card_slot"},
     [](UserData& data) {
       data.LoadDeck();
       data.UpdateCombinationEffectData();
     }},
    {{"tbl_play_info", "tbl_balance", "tbl_user_deco"}, RefreshPlayer},
    {{"tbl_card_combination"},
     [](UserData& data) {
       data.UpdateCardCombinationDataList();
       data.CheckAchieveCardCombination();
       data.UpdateCostUpQuantity();
     }},
    {{"tbl_item"}, [](UserData& data) { data.UpdateItemDataList(); }},
    {{"tbl_mail"}, [](UserData& data) { data.UpdateMailDataList(); }},
    {{"tbl_gift"}, [](UserData& data) { data.UpdateGiftDataList(); }},
    {{"tbl_quest"}, [](UserData& data) { data.UpdateQuestDataList(); }},
    {{"tbl_game_friend_info"}, [](UserData& data) { data.UpdateFriendUserIdList(); }},
    {{"tbl_card_combination_slot"}, [](UserData& data) { data.UpdateCardCombinationSlotList(); }},
    {{"tbl_character"}, [](UserData& data) { data.UpdateHasCharacterIdxList(); }},
    {{"tbl_friendship_request"}, [](UserData& data) { data.UpdateFriendshipRequestUserIdList(); }},
    {{"tbl_kakao_invite_reward"}, [](UserData& data) { data.CheckKakaoInviteReward(); }},
    {{"tbl_gacha_discount"}, [](UserData& data) { data.UpdateGachaDiscountState(); }},
    {{"tbl_package_shop_item"}, [](UserData& data) { data.UpdatePackageShopItemList(); }},
    {{"tbl_weekly_league_top_rank"}, [](UserData& data) { data.UpdateWeeklyLeagueTopRankList(); }},
    {{"tbl_bm_special"}, [](UserData& data) { data.UpdateDiscountSaleItemList(); }},
    {{"tbl_advice"}, [](UserData& data) { data.UpdateAdviceRewardData(); }},
    {{"tbl_bm_selective"}, [](UserData& data) { data.UpdateBlackMarketFixedSpiritSummonsInfo(); }},
    {{"tbl_rune"}, [](UserData& data) { data.UpdateRuneData(); }},
    {{"tbl_cap_increase"},
     [](UserData& data) {
       data.UpdateCapIncreaseRank();
       data.UpdateCapIncreaseFriendCount();
     }},
    {{"tbl_rune_mission"}, [](UserData& data) { data.UpdateRuneMissionList(); }},
    {{"tbl_card_composition"}, [](UserData& data) { data.UpdateSynthesisData(); }},
    {{"tbl_card_composition_instant"}, [](UserData& data) { data.UpdateSynthesisImmediatelyData(); }},
    {{"tbl_magicstone_conf"}, [](UserData& data) { data.UpdateMagicStoneSummon(); }},
    {{"tbl_magicstone"}, [](UserData& data) { data.UpdateMagicStone(); }},
    {{"tbl_bm_magicstone"}, [](UserData& data) { data.UpdateBlackMarketFixedMagicStoneSummonsInfo(); }},
    {{"tbl_round_gacha"}, [](UserData& data) { data.UpdateRoundGachaInfo(); }},
    {{"tbl_composition_formula"},
     [](UserData& data) {
       data.UpdateSynthesisFormula();
       data.UpdateNewSynthesisFormulaData();
     }},
    {{"tbl_random_card"}, [](UserData& data) { data.UpdateCardRandomData(); }},
    {{"tbl_comeback_reward"}, [](UserData& data) { data.CheckReturnUserInviteReward(); }},
    {{"tbl_weekly_score_insane"}, [](UserData& data) { data.UpdateWeeklyScoreInsaneData(); }},
    {{"tbl_weekly_league_card"}, [](UserData& data) { data.UpdateWeeklyScoreCardData(); }},
    {{"tbl_weekly_league_insane_top_rank"},
     [](UserData& data) { data.UpdateWeeklyLeagueInsaneTopRankData(); }},
    {{"tbl_stage"}, [](UserData& data) { data.UpdateStageData(); }},
    {{"tbl_stage_friends"}, [](UserData& data) { data.UpdateStageFriendsData(); }},
    {{"tbl_achievement"}, AnnounceAchievements},
};

// Applies the operations of one reply to the player's tables. What it can't make out it leaves alone.
class SyncReader {
 public:
  explicit SyncReader(UserData& data) : data_(data) {}

  const UserData::ChangedTables& GetChangedTables() const { return changed_; }

  // The first of `ct`, `st` and `sr` that holds an object is applied and ends the call. `dr`
  // doesn't end it, so an `sv` in the same operation is still applied after the deletion.
  void Apply(const rapidjson::Value& operation) {
    if (const rapidjson::Value* clear = FindObject(operation, "ct")) return ClearTable(*clear);
    if (const rapidjson::Value* set = FindObject(operation, "st")) return SetRows(*set);
    if (const rapidjson::Value* set = FindObject(operation, "sr")) return SetRow(*set);
    if (const rapidjson::Value* remove = FindObject(operation, "dr")) DeleteRow(*remove);
    if (const rapidjson::Value* set = FindObject(operation, "sv")) SetValue(*set);
  }

 private:
  // Null stands for a missing name and for a value that is no object; FindMember may only be
  // called on an object, so that check comes first. The pointer leads into the reply and lasts no
  // longer than it.
  static const rapidjson::Value* Find(const rapidjson::Value& object, const char* name) {
    if (!object.IsObject()) return nullptr;
    auto found = object.FindMember(name);
    return found == object.MemberEnd() ? nullptr : &found->value;
  }

  static const rapidjson::Value* FindObject(const rapidjson::Value& object, const char* name) {
    const rapidjson::Value* value = Find(object, name);
    return value && value->IsObject() ? value : nullptr;
  }

  // IsInt also asks that the number fits an int, so 3000000000 counts as missing, just like 1.5 or
  // a text.
  static const rapidjson::Value* FindInt(const rapidjson::Value& object, const char* name) {
    const rapidjson::Value* value = Find(object, name);
    return value && value->IsInt() ? value : nullptr;
  }

  // Text that doesn't start with a number gives 0. A number that is too large stops at the limit
  // instead of wrapping: "99999999999" becomes 2147483647.
  static int ToKey(const char* text) {
    const long long key = std::strtoll(text, nullptr, 10);
    return static_cast<int>(
        std::clamp<long long>(key, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
  }

  UserData::Table* FindTable(const rapidjson::Value& arguments) {
    const rapidjson::Value* name = Find(arguments, "tn");
    if (!name || !name->IsString()) return nullptr;
    return data_.GetTable(std::string_view(name->GetString(), name->GetStringLength()));
  }

  static UserData::Modifier ReadModifier(const rapidjson::Value& arguments) {
    const rapidjson::Value* name = Find(arguments, "m");
    if (!name || !name->IsString()) return {};
    return std::string_view(name->GetString(), name->GetStringLength());
  }

  void MarkChanged(const UserData::Table& table) { changed_.insert(table.GetName()); }

  // Setting a row takes back a deletion that was only reserved: `dr` followed by `sr` for the same
  // key leaves the row alive with the new values. A key without a record gets a new one.
  void WriteRow(UserData::Table& table, int key, const rapidjson::Value& values,
                UserData::Modifier modifier) {
    UserData::Record* record = table.GetRecord(key);
    if (!record) return table.AddRecord(key, values, modifier);
    record->SetReserveDeleted(false);
    record->Set(values, modifier);
  }

  void ClearTable(const rapidjson::Value& arguments) {
    UserData::Table* table = FindTable(arguments);
    if (!table) return;
    table->ClearAllRecords();
    MarkChanged(*table);
  }

  void SetRows(const rapidjson::Value& arguments) {
    UserData::Table* table = FindTable(arguments);
    const rapidjson::Value* rows = FindObject(arguments, "ra");
    if (!table || !rows) return;
    // Marked before the rows are looked at, so an empty `ra` also causes a refresh. Below, a row
    // that isn't an array is skipped and the rest are still written.
    MarkChanged(*table);
    const UserData::Modifier modifier = ReadModifier(arguments);
    for (const auto& row : rows->GetObject()) {
      if (row.value.IsArray()) WriteRow(*table, ToKey(row.name.GetString()), row.value, modifier);
    }
  }

  void SetRow(const rapidjson::Value& arguments) {
    UserData::Table* table = FindTable(arguments);
    const rapidjson::Value* values = Find(arguments, "va");
    if (!table || !values || !values->IsArray()) return;
    MarkChanged(*table);
    const rapidjson::Value* key = Find(arguments, "k");
    // A key that is missing, or neither an int nor a text, writes row 0. Text goes through ToKey,
    // so "12" and 12 mean the same row.
    int number = 0;
    if (key && key->IsInt()) number = key->GetInt();
    if (key && key->IsString()) number = ToKey(key->GetString());
    WriteRow(*table, number, *values, ReadModifier(arguments));
  }

  void DeleteRow(const rapidjson::Value& arguments) {
    UserData::Table* table = FindTable(arguments);
    const rapidjson::Value* key = FindInt(arguments, "k");
    if (!table || !key) return;
    MarkChanged(*table);
    // The record is only marked and stays in the table, where WriteRow can find and revive it. The
    // table already counts as changed, even if the key has no record.
    if (UserData::Record* record = table->GetRecord(key->GetInt())) record->SetReserveDeleted();
  }

  // Changes one field of an existing row and, unlike SetRow, never adds one. `k` and `f` must be
  // numbers here. The table is marked as soon as it and the key are known, so a missing row or
  // field still leads to a refresh.
  void SetValue(const rapidjson::Value& arguments) {
    UserData::Table* table = FindTable(arguments);
    const rapidjson::Value* key = FindInt(arguments, "k");
    if (!table || !key) return;
    MarkChanged(*table);
    UserData::Record* record = table->GetRecord(key->GetInt());
    const rapidjson::Value* field = FindInt(arguments, "f");
    const rapidjson::Value* content = Find(arguments, "v");
    if (!record || !field || !content) return;
    if (UserData::Value* value = record->GetValue(field->GetInt())) {
      value->Set(*content, ReadModifier(arguments));
    }
  }

  UserData& data_;
  // Tables that were touched, whether or not their contents ended up different.
  UserData::ChangedTables changed_;
};

}  // namespace

void UserData::SyncFromServer(const rapidjson::Value& operations) {
  const ChangedTables changed = ApplyOperations(operations);
  for (const Refresh& refresh : kRefreshes) {
    const bool isNeeded = std::any_of(refresh.tables.begin(), refresh.tables.end(),
                                      [&](std::string_view table) { return changed.contains(table); });
    if (isNeeded) refresh.run(*this);
  }
}

UserData::ChangedTables UserData::ApplyOperations(const rapidjson::Value& operations) {
  // Anything but an array changes nothing and gives an empty set, so no refresh runs.
  if (!operations.IsArray()) return {};
  SyncReader reader(*this);
  for (const rapidjson::Value& operation : operations.GetArray()) reader.Apply(operation);
  // Copied out, since the reader that owns the set ends with this call.
  return reader.GetChangedTables();
}
