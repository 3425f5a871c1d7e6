/*
 * Checks how rows, captions, grouped character data and constants are read from XML through static
 * lookups. Each test writes its tables or config files first, starts the session, and then
 * queries; the expected values follow from the few rows it wrote. The session reads from what the
 * test wrote, so the writing stays ahead of StartSession(). The listener for unknown names and the
 * chosen language are shared state outside the fixture, so the tests that change them set them
 * again at the end.
 */
#include "game/data/client_db.h"

#include "engine/base/director.h"
#include "engine/storage/resource_config.h"
#include "game/data/lobby_const.h"
#include "game/data/shared_config.h"
#include "tests/data/game_data_test.h"

namespace {

class ClientDbTest : public GameDataTest {};

TEST_F(ClientDbTest, FindsRowsByIdNumberAndFields) {
  // The element other sits in the same table but is no card, and id b is there twice, so the
  // lookups must tell element names apart and settle duplicates by order.
  WriteTable("card",
             "<card id='a' no='1'><type>fire</type><cost>010</cost></card>"
             "<other id='z' no='9'><type>fire</type></other>"
             "<card id='b' no='2'><cost>10</cost><grade>2</grade></card>"
             "<card id='b' no='3'><type>fire</type><cost>10</cost><grade>2</grade></card>"
             "<card id=\"it's\" no='4'><type/></card>");
  StartSession();

  EXPECT_EQ(ClientDb::GetDBAttribute("card", "a", "type").ToString(), "fire");
  // An int picks the row by its no, a string by its id; no 3 is the second b, which id b alone
  // doesn't reach.
  EXPECT_EQ(ClientDb::GetDBAttribute("card", 3, "cost").ToInt(), 10);
  EXPECT_EQ(ClientDb::ToNo("card", "b"), 2) << "the first row wins";
  EXPECT_EQ(ClientDb::ToNo("card", "it's"), 4);
  EXPECT_EQ(ClientDb::ToId("card", 2), "b");

  // Numbers compare as numbers, quoted texts as texts; a row without the field never fits, not even for 0.
  EXPECT_EQ(ClientDb::GetDBAttribute("card", "cost", "10", "type").ToString(), "fire");
  // Both conditions must hold in one row: row 1 has fire but no grade, row 2 has the grade but no
  // type, so row 3 answers.
  EXPECT_EQ(ClientDb::GetDBAttribute("card", "type", "fire", "grade", "2", "cost").ToInt(), 10);
  // Row 1 holds 010, which equals the number 10, so it comes before row 3, which fits as well.
  EXPECT_EQ(ClientDb::GetNo("card", "type", "fire", "cost", 10), 1);
  EXPECT_EQ(ClientDb::GetNo("card", "cost", "10", "grade", 2), 2);
  EXPECT_FALSE(ClientDb::VerifyAttribute("card", "grade", 0));
  // Row 4 has an empty type element, and that counts as a field with the text "".
  EXPECT_TRUE(ClientDb::VerifyAttribute("card", "type", ""));
  EXPECT_TRUE(ClientDb::VerifyNo("card", 4));

  // What isn't there reads as nothing.
  EXPECT_FALSE(ClientDb::VerifyNo("card", 9));
  EXPECT_EQ(ClientDb::ToNo("card", std::string(300, 'x') + "' or '1'='1"), 0);
  EXPECT_EQ(ClientDb::ToId("card", 99), "");
  EXPECT_EQ(ClientDb::GetDBAttribute("card", 99, "type").ToString(), "");
  EXPECT_EQ(ClientDb::GetDBAttribute("nothing", "a", "b").ToInt(), 0);
  EXPECT_FALSE(ClientDb::GetTable("nothing").first_child());
}

TEST_F(ClientDbTest, TellsWhatNoTableHas) {
  WriteTable("card", "<card id='a' no='1'><type>fire</type></card><card id='b' no='2'><cost>5</cost></card>");
  StartSession();
  std::vector<std::string> unknown;
  ClientDb::SetUnknownListener([&](const std::string& what) { unknown.push_back(what); });
  for (const DBRow& row : ClientDb::GetRows("card"))
    EXPECT_NE(row["type"].ToString(), row["cost"].ToString());
  // Row b has no type, but row a does, so the name is known to the table and isn't reported.
  ClientDb::GetDBAttribute("card", "b", "type");
  EXPECT_TRUE(unknown.empty());
  ClientDb::GetDBAttribute("card", 1, "tpye");
  // This single call accounts for both card.csot entries in the expected list; the table has two
  // rows.
  ClientDb::GetDBAttribute("card", "csot", "5", "type");
  EXPECT_EQ(ClientDb::GetRows("card")[0]["coast"].ToInt(), 0);
  EXPECT_TRUE(ClientDb::GetRows("crad").empty());
  // The listener holds a reference to the local vector, so it has to go before the vector does. An
  // ASSERT above this line could return early and leave it behind.
  ClientDb::SetUnknownListener(nullptr);
  EXPECT_EQ(unknown, (std::vector<std::string>{"card.tpye", "card.csot", "card.csot", "card.coast", "crad"}));
}

TEST_F(ClientDbTest, SpeaksThePlayersLanguage) {
  WriteTable("caption",
             "<caption id='hello' no='1'><content_eng>Hello//you</content_eng><content_kor>K</content_kor>"
             "</caption><caption id='mute' no='2'><content_eng>E</content_eng><content_kor/></caption>");
  StartSession();
  auto& language = engine::Director::Get().GetResourceConfigData();
  language.SetLanguageOptionAndId(2, "kor");
  EXPECT_EQ(ClientDb::GetCaption("hello"), "K");
  EXPECT_EQ(ClientDb::GetCaption("mute"), "") << "an empty text is a text";
  // No caption has a content_jpn, so the English text is used. Its // becomes a line break, or a
  // space when the second argument is false.
  language.SetLanguageOptionAndId(3, "jpn");
  EXPECT_EQ(ClientDb::GetCaption("hello"), "Hello\nyou");
  EXPECT_EQ(ClientDb::GetCaption("hello", false), "Hello you");
  EXPECT_EQ(ClientDb::GetCaption("unknown"), "");
  language.SetLanguageOptionAndId(1, "eng");
}

TEST_F(ClientDbTest, GroupsWhatCharactersSayAndDo) {
  const auto effect = [](const char* character, const char* type, const char* sequence) {
    return std::string("<character_seq_effect><character_idx>") + character + "</character_idx><type>" +
           type + "</type><sequence_name>" + sequence + "</sequence_name><effect_id>sound</effect_id>" +
           "</character_seq_effect>";
  };
  // Covers an ordinary type with two rows, a selected row without a sequence name, and a type that
  // belongs to no group.
  WriteTable("character_seq_effect", effect("1", "normal", "wave") + effect("1", "normal", "jump") +
                                         effect("1", "selected", "") + effect("2", "strange", "x"));
  WriteTable("advice",
             "<advice><character_index>1</character_index><desc_caption>b</desc_caption></advice>"
             "<advice><character_index>1</character_index><desc_caption>a</desc_caption></advice>");
  StartSession();
  const auto& ellie = ClientDb::GetCharacterSeqEffectData(1);
  ASSERT_EQ(ellie.normal.size(), 2u);
  EXPECT_EQ(ellie.normal[1].first, "jump");
  // The normal group keeps pairs that start with the sequence name, while this one keeps just the
  // effect ids.
  EXPECT_EQ(ellie.selected, std::vector<std::string>{"sound"});
  EXPECT_TRUE(ClientDb::GetCharacterSeqEffectData(2).normal.empty());
  // Table order is kept: sorting would put a before b.
  EXPECT_EQ(ClientDb::GetAdviceData(1), (std::vector<std::string>{"b", "a"}));
  EXPECT_TRUE(ClientDb::GetAdviceData(7).empty());
}

TEST_F(ClientDbTest, ReadsTheConstants) {
  WriteFile("GameRes/shared_config.xml",
            "<root><today_battle_try_cnt_max>3</today_battle_try_cnt_max>"
            "<play_coin_refresh_count_max>10</play_coin_refresh_count_max></root>");
  WriteFile("GameRes/lobby_const.xml",
            "<root><exp_bar_increase_time>1.5</exp_bar_increase_time>"
            "<invite_reward_id_list>a,b,c</invite_reward_id_list>"
            "<lobby_sound_effect_id><data type='boss_intro' effect_id='one'/>"
            "<data type='boss_intro' effect_id='two'/><data type='odd' effect_id='zero'/>"
            "</lobby_sound_effect_id>"
            "<today_battle_hard_wednseday_reward_max>7</today_battle_hard_wednseday_reward_max>"
            "<adjust_event_id><first aos_id='abc'/><second aos_id='def'/></adjust_event_id></root>");
  StartSession();
  EXPECT_EQ(SharedConfig::Get().play_coin_refresh_count_max, 10);
  EXPECT_EQ(SharedConfig::Get().today_battle_try_cnt_max, 3);
  EXPECT_EQ(SharedConfig::Get().dev_version, 0);

  const LobbyConst& constants = LobbyConst::Get();
  EXPECT_EQ(constants.exp_bar_increase_time, 1.5f);
  EXPECT_EQ(constants.invite_reward_id_list, (std::vector<std::string>{"a", "b", "c"}));
  // Of two entries with the same type the first counts.
  EXPECT_EQ(constants.GetLobbySoundEffectId(LobbySoundType::kBossIntro), "one");
  // The type odd matches no known sound and ends up under kNone, where its effect is found.
  EXPECT_EQ(constants.GetLobbySoundEffectId(LobbySoundType::kNone), "zero");
  EXPECT_EQ(constants.GetTodayBattleReward(2, 2).max, 7);
  EXPECT_EQ(constants.GetTodayBattleReward(6, 0).max, 0);
  // Index 1 gives the second entry; 2 lies past the last one and gives an empty text.
  EXPECT_EQ(LobbyContext::GetEventID(1), "def");
  EXPECT_EQ(LobbyContext::GetEventID(2), "");
}

}  // namespace
