/*
 * Writes a small but complete game content to disk, so that a server can start from it without the
 * real game. The constructor lays down XML tables under GameRes/Db, a list that names them, and a
 * shared configuration; GetServerOptions then points a server at the folder. A test can replace a
 * table with AddTable and restart the server to have it read. The tables refer to one another by
 * number and by name, and tests rely on their amounts, so a changed row can fail a test far from
 * here.
 */
#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <utility>

#include "server/options.h"
#include "tests/support/temporary_folder.h"

// A game of a few rows for the server and its client, in a folder that goes away with it.
class GameFolder : public TemporaryFolder {
 public:
  // The base class has made the folder by the time this body runs, so the files can be written at
  // once. The order of the tables doesn't matter, as they only meet when a server reads them.
  GameFolder() {
    // Two of the four cards share the type fire, and water and light have one each. The
    // combination below asks for number 6, ember.
    AddTable(
        "card",
        "<card id='ember' no='6'><type>fire</type></card><card id='finley' no='8'><type>water</type></card>"
        "<card id='lumi' no='14'><type>light</type></card><card id='kit' no='20'><type>fire</type></card>");
    AddTable("card_combination",
             "<card_combination id='campfire' no='1'><spirit_stone>10</spirit_stone><rank>1</rank>"
             "<card_1_no>6</card_1_no><card_1_grade>1</card_1_grade><card_1_level>1</card_1_level>"
             "</card_combination>");
    // kai_winter has the base character 2, like kai, but its own price in another currency and
    // higher bonuses. The first character has no price.
    AddTable(
        "character",
        "<character id='ellie' no='1'><base_character_idx>1</base_character_idx>"
        "<weapon_type>char_weapon_classic</weapon_type></character>"
        "<character id='kai' no='2'><base_character_idx>2</base_character_idx><gold_price>1000</gold_price>"
        "<gold_bonus>10</gold_bonus><score_bonus>0</score_bonus></character>"
        "<character id='kai_winter' no='12'><base_character_idx>2</base_character_idx>"
        "<spirit_stone_price>40</spirit_stone_price><gold_bonus>20</gold_bonus><score_bonus>50</score_bonus>"
        "</character>");
    AddTable("card_random_reward",
             "<card_random_reward id='r3' no='1'><count>3</count><score>50</score><gold>100</gold>"
             "<exp>100</exp><item>0</item></card_random_reward>");
    // Fields are left out where an item has none, such as the price of the crystal or the box. The
    // ticket has a price in both currencies.
    AddTable("item",
             "<item id='mana_enhancer' no='3'><category>3</category><gold_price>200</gold_price></item>"
             "<item id='crystal' no='7'><category>4</category><effect_amount>40</effect_amount></item>"
             "<item id='box' no='8'><category>2</category></item>"
             "<item id='lure' no='9'><category>7</category></item>"
             "<item id='crown' no='10'><category>10</category><gold_price>100</gold_price></item>"
             "<item id='ticket' no='11'><gold_price>100</gold_price>"
             "<spirit_stone_price>5</spirit_stone_price></item>");
    // Only the first quest has a number and a reward: five kills lead to r1, which the next table
    // turns into 4 medals. The second has neither.
    AddTable(
        "quest",
        "<quest id='main_1' no='1'><type>main</type><condition_type>group_kill</condition_type>"
        "<condition_number>5</condition_number><reward_id_list>r1</reward_id_list></quest>"
        "<quest id='main_2' no='2'><type>main</type><condition_type>league_rank</condition_type></quest>");
    AddTable("quest_reward",
             "<quest_reward id='r1' no='1'><asset_type>medal</asset_type>"
             "<asset_quantity>4</asset_quantity></quest_reward>");
    AddTable("gold_shop_item",
             "<gold_shop_item id='gold' no='1'><gold_amount>1000</gold_amount>"
             "<spirit_stone_payment>5</spirit_stone_payment></gold_shop_item>");
    AddTable("spirit_stone_shop_item",
             "<spirit_stone_shop_item id='stone' no='1'><spirit_stone_amount>100</spirit_stone_amount>"
             "<aos_cash_payment>9.99</aos_cash_payment></spirit_stone_shop_item>");
    AddSummons();
    AddTable("card_synthesis_ready",
             "<card_synthesis_ready id='first' no='1'><place>0</place><grade>1</grade>"
             "<synthesis_time>60</synthesis_time></card_synthesis_ready>");
    // Tests that want a player in the league set or fly up to rank 5, so this level and theirs
    // belong together.
    AddTable("league", "<league id='bronze' no='1'><start_level>5</start_level></league>");
    AddTable("league_reward",
             "<league_reward id='first' no='1'><league_type>1</league_type>"
             "<reward_sub_type_1>rank_reward</reward_sub_type_1><reward_sub_type_2>1</reward_sub_type_2>"
             "<asset_type>spirit_stone</asset_type><asset_quantity>10</asset_quantity></league_reward>");
    std::string pilots;
    // Twelve pilots whose ranks follow from their numbers: 2001 has rank 5 and 2012 has rank 16.
    // Only 2001 to 2004 are on the platform, the same four that the neighbours' tests name as the
    // player's platform friends.
    for (int no = 2001; no <= 2012; ++no) {
      pilots += "<neighbour id='n" + std::to_string(no) + "' no='" + std::to_string(no) + "'><name>Pilot " +
                std::to_string(no) + "</name><rank>" + std::to_string(no - 1996) +
                "</rank><flights>20</flights><platform>" + (no < 2005 ? "1" : "0") +
                "</platform></neighbour>";
    }
    AddTable("neighbour", pilots);
    // The two packages differ in the each_weekend mark, which only the second has.
    AddTable("package_shop_item",
             "<package_shop_item id='start' no='1'/><package_shop_item id='again' no='2'>"
             "<each_weekend>1</each_weekend></package_shop_item>");
    AddTable("black_market_special_item", "<black_market_special_item id='deal' no='1'/>");
    AddTable("magic_stone_total",
             "<magic_stone_total id='stone_ember' no='6'><idx>6</idx><type>fire</type></magic_stone_total>");
    std::string ranks;
    // Sixty ranks, with exp rising by 100 from 100 to 6000. The room for friends stays at 5, so a
    // higher rank doesn't change the counts in the tests about friendship.
    for (int rank = 1; rank <= 60; ++rank) {
      ranks += "<player_rank id='rank_" + std::to_string(rank) + "' no='" + std::to_string(rank) + "'><exp>" +
               std::to_string(100 * rank) + "</exp><friend_count>5</friend_count></player_rank>";
    }
    AddTable("player_rank", ranks);
    AddTable("boss", "<boss id='king' no='1'><max_hp>5000</max_hp></boss>");
    AddTable("stage", "<stage id='stage_1' no='1'/><stage id='stage_2' no='2'/>");
    // Goes to a file of its own and not through AddTable, so it doesn't show up in the list of
    // tables.
    AddConstants();
  }

  // Joins the two as plain text and puts no separator between them.
  std::filesystem::path operator/(const std::string& path) const { return GetPath() + path; }

  // A server for this game, at a fixed time and with the same draws each time.
  loopback::Options GetServerOptions(int clock, int seed) const {
    // The saved players and the packs lie in this folder too, so they vanish with it, and two
    // tests with folders of their own don't see each other's players.
    loopback::Options options;
    options.content = GetPath();
    options.players = *this / "players.json";
    options.packs = *this / "packs";
    options.clock = clock;
    options.seed = seed;
    return options;
  }

  // In place of a table that was there. The server reads each once, so it wants a restart.
  void AddTable(const std::string& name, const std::string& rows) {
    // The rows go in as they are, without escaping, so the caller must give well-formed XML.
    // Writing the same name again replaces the whole table and doesn't add to it.
    Write("GameRes/Db/" + name + ".xml", "<root>" + rows + "</root>");
    // Before the list is built, or the new table would be missing from it. As a set it names a
    // replaced table only once.
    tables_.insert(name);
    std::string list;
    for (const std::string& table : tables_) list += "<table_name>" + table + "</table_name>";
    // The list is written anew after each table, so it is complete whenever a server starts.
    Write("GameRes/Db/db_list.xml", "<root>" + list + "</root>");
  }

 private:
  // The summons are kept as short rows because the name of each price is put together from parts.
  // The result must be a name that AddConstants writes.
  void AddSummons() {
    const struct {
      // Serves as the number of the row and, after an "s", as its id.
      int kind;
      const char* of;
      const char* pays;
      // The middle of the constant's name. It is apart from what is paid since the two can differ:
      // summon_point is paid, but the constant says point.
      const char* price;
      // Ready XML. The chances add up to 100 in every row, counting the gift: kind 2 has 80 and a
      // gift of 20.
      const char* odds;
    } kSummons[] = {
        {1, "card", "spirit_stone", "spirit_stone", "<chance_3>70</chance_3><chance_4>30</chance_4>"},
        {2, "card", "medal", "medal", "<chance_2>80</chance_2><gift>20</gift>"},
        {4, "card", "summon_point", "point", "<chance_1>100</chance_1>"},
        {13, "card", "premium_ticket", "premium_ticket", "<chance_5>100</chance_5>"},
        {9, "magic_stone", "spirit_stone", "spirit_stone", "<chance_2>100</chance_2>"},
        {10, "magic_stone", "piece", "piece", "<chance_2>100</chance_2>"},
        {11, "magic_stone", "gold", "gold", "<chance_1>100</chance_1>"},
        {12, "magic_stone", "summon_point", "point", "<chance_1>100</chance_1>"},
        {14, "magic_stone", "scroll", "scroll", "<chance_2>100</chance_2>"},
    };
    std::string rows;
    for (const auto& summon : kSummons) {
      const std::string no = std::to_string(summon.kind);
      // Turning one side into a std::string makes this compare the text. Two const char* would
      // compare their addresses.
      const std::string end = summon.of == std::string("card") ? "_for_summon" : "_for_ms_summon";
      // Kind 4 gets the price need_point_for_summon, which is 100 below, and kind 12 gets
      // need_point_for_ms_summon, which is 1.
      rows += "<summon id='s" + no + "' no='" + no + "'><of>" + summon.of + "</of><pays>" + summon.pays +
              "</pays><price>need_" + summon.price + end + "</price>" + summon.odds + "</summon>";
    }
    AddTable("summon", rows);
  }

  void AddConstants() {
    // Low, round values that make the sums in tests easy to follow. The need_ entries for summons
    // are found by the names that AddSummons builds, so renaming one here breaks the summon that
    // refers to it.
    constexpr std::pair<const char*, int> kConstants[] = {
        {"boss_active_duration", 3600},
        {"card_combination_slot_2_open_gold", 10000},
        {"card_level_cap", 50},
        {"crystal_valid_level_max", 30},
        {"gacha_discount_duration", 600},
        {"gacha_discount_level_2_effect", 10},
        {"hire_friend_summon_point_reward", 10},
        {"kakao_gift_send_cycle", 3600},
        {"kakao_send_return_user_invite_cycle", 7},
        {"ms_composition_b", 1000},
        {"ms_inventory_expansion_gold", 5000},
        {"ms_inventory_expansion_limit_count", 10},
        {"ms_inventory_expansion_size", 10},
        {"ms_inventory_initial_size", 50},
        {"ms_inventory_piece_limit_size", 9999},
        {"need_consecutive_spirit_stone_for_summon", 200},
        {"need_gold_for_ms_summon", 1},
        {"need_gold_for_round_gacha_reset", 1000},
        {"need_medal_for_summon", 1},
        {"need_piece_for_ms_summon", 1},
        {"need_point_for_ms_summon", 1},
        {"need_point_for_summon", 100},
        {"need_premium_ticket_for_summon", 1},
        {"need_scroll_for_ms_summon", 1},
        {"need_spirit_stone_for_bm_elemental_summon", 40},
        {"need_spirit_stone_for_bm_selective_summon", 50},
        {"need_spirit_stone_for_bm_selective_summon_reset", 5},
        {"need_spirit_stone_for_ms_summon", 1},
        {"need_spirit_stone_for_round_gacha_1", 10},
        {"need_spirit_stone_for_summon", 20},
        {"need_spirit_stone_to_refill_play_coin", 5},
        {"need_spirit_stone_to_refill_play_coin_max", 50},
        {"one_off_mana_recovery_price_in_battle", 5},
        {"play_coin_refresh_count_max", 5},
        {"play_coin_refresh_time", 600},
        {"player_rank_cap_increase_max", 10},
        {"today_battle_try_cnt_max", 3},
        {"wing_insane_refresh_count_max", 1},
        {"wing_stage_refresh_count_max", 3},
        {"wing_stage_refresh_time", 600},
    };
    std::string constants;
    for (const auto& [key, value] : kConstants) {
      // The name becomes the element itself, as in <card_level_cap>50</card_level_cap>, and not a
      // row with an id as in the tables.
      constants += "<" + std::string(key) + ">" + std::to_string(value) + "</" + key + ">";
    }
    Write("GameRes/shared_config.xml", "<root>" + constants + "</root>");
  }

  // The names written so far, from which AddTable makes the list. It must remember the earlier
  // ones, as each new list takes the place of the last.
  std::set<std::string> tables_;
};
