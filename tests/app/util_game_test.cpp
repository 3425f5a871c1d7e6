#include "game/app/util_game.h"

#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "game/app/context_manager.h"
#include "game/app/util_character.h"
#include "game/data/lobby_context.h"
#include "game/platform/device_services.h"
#include "tests/app/run_test.h"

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
  EXPECT_EQ(Util::GetBattlePlayType(8), kPlayUnknown);
  EXPECT_EQ(Util::ItemNoToItemCategory(3), ItemCategory::kBossSpawnBox);
  EXPECT_EQ(Util::ItemNoToItemCategory(4), ItemCategory::kNone);
}

TEST_F(UtilGameTest, CharactersWithoutReactionsStayQuiet) {
  WriteTable("character_seq_effect",
             "<character_seq_effect><character_idx>1</character_idx><type>special</type>"
             "<sequence_name>wave</sequence_name><effect_id>hello</effect_id></character_seq_effect>");
  StartRun();
  EXPECT_EQ(Util::GetCharacterSpecialSeqEffectData(1, 1), Util::SeqEffect("wave", "hello"));
  for (int index : {-1, 0, 2}) EXPECT_EQ(Util::GetCharacterSpecialSeqEffectData(1, index).first, "");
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
  EXPECT_THAT(openedLink, testing::MatchesRegex("http://x\\?appId=[0-9a-f]{32}"));
  openedLink = "none";
  Util::ExternalBrowserOpenURL("", true, true);
  EXPECT_EQ(openedLink, "none");
  LobbyContext::SetMyUserId("");
  Util::ExternalBrowserOpenURL("http://x", true, true);
  EXPECT_EQ(openedLink, "http://x");
}

}  // namespace
