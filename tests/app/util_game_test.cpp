/*
 * Checks helpers that draw on tables, on the player's synced data and on the clock. Each test
 * writes its tables and resources first and then calls StartRun, after which the helpers find the
 * rows. Links go to a replacement for the browser, which keeps the latest one in openedLink.
 */
#include "game/app/util_game.h"

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "game/app/context_manager.h"
#include "game/app/util_character.h"
#include "game/data/lobby_context.h"
#include "game/platform/device_services.h"
#include "tests/support/run_test.h"

namespace {

std::string openedLink;

}  // namespace

// Stands in for the phone's browser.
void WebView::externalBrowserOpenURL(const std::string& url) {
  openedLink = url;
}

namespace {

class UtilGameTest : public RunTest {};

TEST_F(UtilGameTest, GameDaysBeginAt15OClock) {
  LobbyContext::SetServerTime(1'600'000'000);
  constexpr int kBegin = 1'600'009'200;  // 15:00 UTC
  // One second before 15:00 still belongs to the day that began 86400 seconds earlier; 15:00
  // itself opens the new one.
  for (auto [now, day] : {std::pair(kBegin - 1, kBegin - 86400), {kBegin, kBegin}, {kBegin + 5, kBegin}}) {
    engine::SetWallClock(now);
    EXPECT_EQ(Util::GetDailyTime(), day);
  }
}

TEST_F(UtilGameTest, RowsTellTheirKind) {
  WriteTable("card", "<card id='a' no='1'><type>fire, light</type></card>");
  WriteTable("phase", "<phase id='b' no='7'><battle_type>boss_battle</battle_type></phase>");
  WriteTable("item", "<item id='c' no='3'><category>7</category></item>");
  StartRun();
  EXPECT_EQ(Util::ToCardType(1), CardType::kFireLight);
  EXPECT_TRUE(Util::IsRaidPhase(7));
  // There is no phase 8 and, below, no item 4: a missing row gives the unknown value, not an
  // error.
  EXPECT_EQ(Util::GetBattlePlayType(8), kPlayUnknown);
  EXPECT_EQ(Util::ItemNoToItemCategory(3), ItemCategory::kBossSpawnBox);
  EXPECT_EQ(Util::ItemNoToItemCategory(4), ItemCategory::kNone);
}

TEST_F(UtilGameTest, ARiseInRankTellsWhatItBrings) {
  WriteTable("player_rank",
             "<player_rank id='1' no='1'><score_bonus>1</score_bonus><cost>5</cost></player_rank>"
             "<player_rank id='2' no='2'><score_bonus>1.5</score_bonus><cost>8</cost></player_rank>"
             "<player_rank id='3' no='3'><score_bonus>1.5</score_bonus><cost>8</cost></player_rank>");
  WriteTable(
      "caption",
      "<caption id='battle_result_increase_bonus'><content_eng>+%.1f (%.1f to %.1f)//</content_eng></caption>"
      "<caption id='battle_result_increase_cost'><content_eng>+%d (%d to %d)</content_eng></caption>"
      "<caption id='alert_rankup_content_with_change'><content_eng>New: %s</content_eng></caption>"
      "<caption id='alert_rankup_content_without_change'><content_eng>100% luck</content_eng></caption>");
  StartRun();
  // Rank 2 raises the bonus from 1.0 to 1.5 and the cost from 5 to 8, so both lines appear, parted
  // by the // of the first caption. Rank 3 has the values of rank 2, so the other caption is used,
  // and its bare % must come through unharmed.
  for (auto [rank, message] : {std::pair("2", "New: +0.5 (1.0 to 1.5)\n+3 (5 to 8)"), {"3", "100% luck"}}) {
    rapidjson::Document reply;
    reply.Parse(
        (std::string(R"({"user_sync_array":[{"user_id":"me","sync_array":[{"st":{"tn":"tbl_play_info",)") +
         R"("ra":{"1":[)" + rank + "]}}}]}]}")
            .c_str());
    // The rank reaches the player's data as it would in play, through a sync of tbl_play_info for
    // the user "me".
    LobbyContext::SyncUserDatasFromServer(reply);
    EXPECT_EQ(Util::MakeRankUpBonusMessage(), message);
  }
}

TEST_F(UtilGameTest, ABossEscapesAfterItsTime) {
  // With 100 seconds of activity and 10 of escape, a battle is escaping once exactly 100 seconds
  // have passed, and over at 110.
  WriteResource(
      "GameRes/shared_config.xml",
      "<root><boss_active_duration>100</boss_active_duration><boss_escape_delay>10</boss_escape_delay>"
      "</root>");
  StartRun();
  const int now = LobbyContext::GetCurTime();
  EXPECT_EQ(Util::CalcBattleState(0, now), Util::kNoBattle);
  EXPECT_EQ(Util::CalcBattleState(1, now), Util::kBattleActive);
  EXPECT_EQ(Util::CalcBattleState(1, now - 100), Util::kBattleEscaping);
  EXPECT_EQ(Util::CalcBattleState(1, now - 110), Util::kBattleOver);
}

TEST_F(UtilGameTest, CharactersWithoutReactionsStayQuiet) {
  WriteTable("character_seq_effect",
             "<character_seq_effect><character_idx>1</character_idx><type>special</type>"
             "<sequence_name>wave</sequence_name><effect_id>hello</effect_id></character_seq_effect>");
  StartRun();
  EXPECT_EQ(Util::GetCharacterSpecialSeqEffectData(1, 1), Util::SeqEffect("wave", "hello"));
  // Effects are counted from 1, and the character has one. Any other index gives an empty pair
  // instead of reading outside the list.
  for (int index : {-1, 0, 2}) EXPECT_EQ(Util::GetCharacterSpecialSeqEffectData(1, index).first, "");
  // The table has no normal effect and there is no advice either, so a random choice from nothing
  // must yield empty texts.
  EXPECT_EQ(Util::GetCharacterRandomNormalSeqEffectData(1).first, "");
  EXPECT_EQ(Util::GetRandomAdviceDescData(5), "");
}

TEST_F(UtilGameTest, LinksMayCarryThePlayersId) {
  ContextManager::Init();
  StartRun();
  struct Case {
    const char* url;
    bool append, encipher;
    std::string expected;
  };
  // The id follows a ? or, if the address has a query already, an &. Without the wish to append
  // it, the wish to encipher has no effect.
  const Case cases[] = {
      {"http://x", false, true, "http://x"},
      {"http://x", true, false, "http://x?appId=me"},
      {"http://x?a=1", true, false, "http://x?a=1&appId=me"},
  };
  for (const Case& c : cases) {
    Util::ExternalBrowserOpenURL(c.url, c.append, c.encipher);
    EXPECT_EQ(openedLink, c.expected);
  }
  Util::ExternalBrowserOpenURL("http://x", true, true);
  // 32 hexadecimal digits are 16 bytes, one AES block, although the id "me" has just two letters.
  // The plain id must not show.
  EXPECT_THAT(openedLink, testing::MatchesRegex("http://x\\?appId=[0-9a-f]{32}"));
  // A marker, to tell that the browser was not called at all.
  openedLink = "none";
  Util::ExternalBrowserOpenURL("", true, true);
  EXPECT_EQ(openedLink, "none");
  // Without a user the link still opens, but nothing is appended.
  LobbyContext::SetMyUserId("");
  Util::ExternalBrowserOpenURL("http://x", true, true);
  EXPECT_EQ(openedLink, "http://x");
}

}  // namespace
