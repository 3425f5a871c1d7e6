/*
 * Describes each table as a constexpr list of named, typed fields, so both the list and the checks
 * on it are worked out by the compiler. The small helper functions build one field each, kTables
 * strings them together, and a static_assert walks the finished list to make sure that fields
 * named like times are marked as times, and no others. At run time FindTable leads from a name to
 * a table, and Fields or FieldIndex lead on to its columns. Nothing here is ever changed or
 * allocated, so pointers and spans into kTables stay good for the whole run.
 */
#pragma once

#include <cstddef>
#include <span>
#include <string_view>

// The player's tables as the game server sends them: a row's values travel in exactly this field order. They
// are saved in it, too, so a new field goes to the end of its table. The game and the loopback server share
// this file, so it includes nothing of either.

enum class UserDataValueType : int { kInt = 0, kString = 1, kBool = 2 };

// What a number of seconds since 1970 stands for: a server whose clock was ahead mends its times by this.
enum class UserDataTime {
  // The default, for ids, counts, flags and texts: the number or text has nothing to do with the
  // clock.
  kNone,
  kPast,  // something has happened, or a day has begun
  kWeek,  // a week has begun
  // The one kind that normally lies ahead of now, while the other two name a moment already
  // reached.
  kEnd,   // something ends
};

// An aggregate whose members have defaults, so an unused slot of a table is a field with an empty
// name. That empty name is what marks the end of a table's fields.
struct UserDataField {
  std::string_view name;
  // Decides how a JSON value is checked and stored: the store's Value::Set drops a number sent for
  // a kString field, for example.
  UserDataValueType type = UserDataValueType::kInt;
  UserDataTime time = UserDataTime::kNone;
};

// Holds its fields in place rather than in a vector, which lets a whole table be a compile-time
// constant. Used slots come first and the unused ones follow, without gaps.
struct UserDataTableSchema {
  // Equals the longest table, tbl_bm_special: twelve item columns plus five more make 17. An 18th
  // field there would not compile until this is raised, and raising it makes every table larger,
  // since the slots are stored inline.
  static constexpr size_t kMaxFieldCount = 17;

  std::string_view name;
  UserDataField slots[kMaxFieldCount];

  // The span points into this object, so the schema must outlive it. That holds for the entries of
  // kTables, but not for a temporary copy.
  constexpr std::span<const UserDataField> Fields() const {
    // Counts up to the first empty name. The bound is tested first, because a full table such as
    // tbl_bm_special has no empty slot to stop at. A nameless field in the middle would hide all
    // those after it.
    size_t count = 0;
    while (count < kMaxFieldCount && !slots[count].name.empty()) ++count;
    return {slots, count};
  }

  // The position of a field in a row's values, or -1.
  constexpr int FieldIndex(std::string_view field) const {
    // Compares names exactly and takes the first match, so a name used twice in one table would
    // only ever lead to the earlier column. In tbl_item, "cnt" gives 2, after "no" and "idx".
    auto fields = Fields();
    for (size_t i = 0; i < fields.size(); ++i) {
      if (fields[i].name == field) return static_cast<int>(i);
    }
    // Callers have to test for this before they use the result as an index.
    return -1;
  }
};

namespace user_data_schema {

// Leaves the time at kNone, so a column that holds a moment needs Past, Week or End instead, or
// the check below the list stops the build.
constexpr UserDataField Int(std::string_view name) {
  return {name, UserDataValueType::kInt};
}
constexpr UserDataField Text(std::string_view name) {
  return {name, UserDataValueType::kString};
}
// Kept apart from Int because the store reads the two differently: a kBool field takes true, false
// or a number, while a kInt field takes only an integer.
constexpr UserDataField Bool(std::string_view name) {
  return {name, UserDataValueType::kBool};
}

// Times travel as ordinary integers, so the three time helpers differ from Int only in the mark
// they add. A daily id counts as a Past too, as it stands for the start of a day.
constexpr UserDataField Past(std::string_view name) {
  return {name, UserDataValueType::kInt, UserDataTime::kPast};
}
// For the id of a week, which is the time at which that week began.
constexpr UserDataField Week(std::string_view name) {
  return {name, UserDataValueType::kInt, UserDataTime::kWeek};
}
// For deadlines, such as the end_time of an offer.
constexpr UserDataField End(std::string_view name) {
  return {name, UserDataValueType::kInt, UserDataTime::kEnd};
}

// Being inline, this is one object for the whole program, so a pointer to an entry is the same
// wherever it is taken. Table names must be unique, since FindTable stops at the first match.
// Options appear both in tbl_play_info, as Bool, and in tbl_game_option, as Int, so a reader has
// to pick the table as well as the field.
inline constexpr UserDataTableSchema kTables[] = {
    {"tbl_user_deco", {Text("nickname")}},
    {"tbl_play_info",
     {Int("rank"), Int("exp"), Past("last_play_time"), Int("best_score"), Int("character_no"),
      Int("tutorial_state"), Bool("option_boss_push"), Bool("option_kakao_message"), Bool("option_recv_gift"),
      Int("best_score2")}},
    {"tbl_balance",
     {Int("gold"), Int("spirit_stone"), Int("spirit_stone_from_cash"), Int("premium_ticket"),
      Int("summon_point"), Int("medal"), Int("play_coin"), Past("last_play_coin_refresh_time"), Int("star"),
      Past("play_coin_refill_daily_id"), Int("play_coin_refill_cnt")}},
    {"tbl_card",
     {Int("no"), Int("idx"), Int("level"), Int("exp"), Int("grade1_cnt"), Int("grade2_cnt"),
      Int("grade3_cnt"), Int("grade4_cnt"), Int("grade5_cnt"), Int("acquire_new_bits_change"),
      Int("acquire_new_bits_confirm"), Int("promotion_enable_bits"), Int("level_cap_increase"),
      Int("magicstone_no"), Int("grade6_cnt")}},
    {"tbl_card_slot",
     {Int("slot1_card_no"), Int("slot1_card_grade"), Int("slot2_card_no"), Int("slot2_card_grade"),
      Int("slot3_card_no"), Int("slot3_card_grade")}},
    {"tbl_item", {Int("no"), Int("idx"), Int("cnt"), Past("last_buy_time")}},
    {"tbl_score_archive",
     {Int("no"), Int("identifier"), Int("basic_score"), Int("group_kill_score"), Int("grade_score"),
      Int("ss_grade_cnt"), Int("s_grade_cnt"), Int("a_grade_cnt"), Int("b_grade_cnt"), Int("r_grade_cnt")}},
    {"tbl_quest",
     {Int("no"), Int("idx"), Past("recv_time"), Int("progress"), Bool("completed"), Bool("new")}},
    {"tbl_mail",
     {Int("no"), Past("recv_time"), Text("title"), Text("content"), Bool("waiting_delete"), Bool("confirmed"),
      Int("type")}},
    {"tbl_gift",
     {Int("no"), Past("recv_time"), Text("title"), Text("content"), Bool("waiting_delete"), Int("type"),
      Int("asset_type"), Int("asset_idx"), Int("asset_grade"), Int("asset_quantity")}},
    {"tbl_kakao_friend_info",
     {Int("no"), Text("kakao_friend_user_id"), Past("last_send_gift_time"), Past("last_hire_time")}},
    {"tbl_game_friend_info", {Int("no"), Text("friend_user_id"), Past("last_hire_time"), Past("make_time")}},
    {"tbl_boss", {Int("no"), Int("idx"), Past("occur_time"), Int("hp")}},
    {"tbl_boss_play",
     {Int("no"), Int("boss_no"), Int("best_score"), Int("total_score"), Int("reward_grade"),
      Int("play_count")}},
    {"tbl_card_combination",
     {Int("no"), Int("idx"), Bool("achieved"), Bool("confirmed"), Bool("rank_unlocked")}},
    {"tbl_card_combination_slot",
     {Int("slot1_comb_no"), Int("slot2_comb_no"), Int("slot3_comb_no"), Bool("slot2_unlocked"),
      Bool("slot3_unlocked"), Int("slot4_comb_no"), Bool("slot4_unlocked")}},
    {"tbl_friendship_request", {Int("no"), Text("requester_user_id"), Past("request_time")}},
    {"tbl_character", {Int("no"), Int("idx")}},
    {"tbl_kakao_invite", {Int("no"), Text("kakao_friend_user_id"), Past("invite_time")}},
    {"tbl_kakao_invite_reward", {Int("no"), Int("total_invite"), Int("reward_step")}},
    {"tbl_review_reward", {Past("recv_time")}},
    {"tbl_weekly_score", {Week("weekly_id"), Int("score"), Int("score2")}},
    {"tbl_package_shop_item", {Int("no"), Int("idx"), Bool("sold_out"), Int("package_shop_no")}},
    {"tbl_gacha_discount", {Int("level"), End("end_time")}},
    {"tbl_weekly_league", {Int("account_id"), Int("league"), Int("last_league")}},
    {"tbl_weekly_league_top_rank", {Int("no"), Text("user_id"), Int("total"), Int("score"), Int("score2")}},
    {"tbl_advice", {Past("advised_time"), End("end_time"), Int("advice_type")}},
    {"tbl_advice_gift", {Int("advice_gift_no"), Int("received")}},
    {"tbl_bm_special",
     {Int("item_idx_1"), Int("item_count_1"), Int("item_idx_2"), Int("item_count_2"), Int("item_idx_3"),
      Int("item_count_3"), Int("item_idx_4"), Int("item_count_4"), Int("item_idx_5"), Int("item_count_5"),
      Int("item_idx_6"), Int("item_count_6"), Past("daily_id"), Int("open_count"), Past("start_time"),
      End("end_time"), Int("price_type")}},
    {"tbl_bm_selective",
     {Int("reset_count"), Int("buy_count"), Int("card_idx_1"), Int("card_grade_1"), Int("card_idx_2"),
      Int("card_grade_2"), Int("card_idx_3"), Int("card_grade_3"), Past("daily_id"), Int("open_count"),
      Past("start_time"), End("end_time")}},
    {"tbl_rune",
     {Int("boss_high"), Int("boss_mid"), Int("boss_low"), Int("dungeon_high"), Int("dungeon_mid"),
      Int("dungeon_low")}},
    {"tbl_cap_increase", {Int("rank"), Int("friend_count")}},
    {"tbl_rune_mission",
     {Int("no"), Past("daily_id"), Int("type"), Int("arg"), Int("high"), Int("mid"), Int("low")}},
    {"tbl_card_composition",
     {Past("start_time_1"), Past("start_time_2"), Past("start_time_3"), Int("grade1_card1_idx"),
      Int("grade1_card2_idx"), Int("grade2_card1_idx"), Int("grade2_card2_idx"), Int("grade3_card1_idx"),
      Int("grade3_card2_idx")}},
    {"tbl_card_composition_instant",
     {Past("grade_time_1"), Int("grade_step_1"), Past("grade_time_2"), Int("grade_step_2"),
      Past("grade_time_3"), Int("grade_step_3")}},
    {"tbl_magicstone_conf", {Int("expand"), Int("piece"), Int("scroll")}},
    {"tbl_magicstone",
     {Int("no"), Int("idx"), Int("grade"), Int("opt1"), Int("v11"), Int("v12"), Int("opt2"), Int("v21"),
      Int("v22"), Int("opt3"), Int("v31"), Int("v32"), Int("attached"), Int("mark")}},
    {"tbl_bm_magicstone",
     {Int("reset_count"), Int("buy_count"), Int("magicstone_idx_1"), Int("magicstone_grade_1"),
      Int("magicstone_idx_2"), Int("magicstone_grade_2"), Int("magicstone_idx_3"), Int("magicstone_grade_3"),
      Past("daily_id"), Int("open_count"), Past("start_time"), End("end_time")}},
    {"tbl_today_battle_record", {Past("daily_id"), Int("try_cnt"), Bool("clear")}},
    {"tbl_round_gacha",
     {Int("slot_no"), Int("type"), Int("idx"), Int("grade"), Int("quantity"), Int("disabled")}},
    {"tbl_round_gacha_status", {Past("daily_id"), Int("gacha_count")}},
    {"tbl_composition_formula", {Int("no"), Int("type"), Int("idx")}},
    {"tbl_random_card", {Int("no"), Int("type"), Int("idx")}},
    {"tbl_game_option",
     {Int("option_boss_push"), Int("option_kakao_message"), Int("option_recv_gift"), Int("use_random_card")}},
    {"tbl_attending", {Int("reward_day"), Int("comeback")}},
    {"tbl_comeback_invite", {Int("no"), Text("friend_user_id"), Past("invite_time")}},
    {"tbl_comeback_reward", {Int("invite_count")}},
    {"tbl_kakao_friend_login", {Int("no"), Text("friend_user_id"), Past("login_time")}},
    {"tbl_playcoin",
     {Int("account_id"), Int("wing_insane"), Past("wing_insane_refresh_time"), Int("wing_stage"),
      Past("wing_stage_refresh_time")}},
    {"tbl_weekly_score_insane",
     {Int("no"), Week("weekly_id"), Int("score_type"), Int("score"), Int("best_score")}},
    {"tbl_weekly_league_card",
     {Int("no"), Int("league_type"), Int("normal_battle_type"), Int("slot"), Int("card_idx"),
      Int("card_grade"), Int("card_level")}},
    {"tbl_weekly_league_insane_top_rank",
     {Int("no"), Text("user_id"), Int("total"), Int("score"), Int("score2")}},
    {"tbl_stage", {Int("no"), Int("stage_idx"), Int("grade")}},
    {"tbl_stage_friends", {Int("account_id"), Text("friend_user_id"), Int("stage_idx")}},
    {"tbl_achievement", {Int("type"), Int("count")}},
};

// Compares what a field's name suggests with the mark it carries, for all tables, and fails at the
// first mismatch. It can't tell whether the right mark was chosen: a weekly_id marked as Past
// would pass.
constexpr bool KnowsEveryTime() {
  for (const UserDataTableSchema& table : kTables) {
    for (const UserDataField& field : table.Fields()) {
      // "_time" may stand anywhere in the name, because of columns such as start_time_1 and
      // grade_time_2. The ids are matched at the end, which also covers play_coin_refill_daily_id.
      const bool isTime = field.name.find("_time") != field.name.npos || field.name.ends_with("daily_id") ||
                          field.name.ends_with("weekly_id");
      // Works in both directions: Int("end_time") fails for want of a mark, and Past("level")
      // fails because its name doesn't look like a time. A new time column therefore needs a name
      // that fits this pattern.
      if (isTime != (field.time != UserDataTime::kNone)) return false;
    }
  }
  return true;
}
static_assert(KnowsEveryTime(), "Is the new time a Past, a Week or an End?");

// The table of that name, or null.
constexpr const UserDataTableSchema* FindTable(std::string_view name) {
  // A linear search over a short list. The loop variable has to be a reference, since the address
  // of a copy would be dead on return.
  for (const UserDataTableSchema& table : kTables) {
    if (table.name == name) return &table;
  }
  // Reached for a name that no table has; the match is exact, including the "tbl_" prefix.
  return nullptr;
}

}  // namespace user_data_schema
