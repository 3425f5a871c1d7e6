// Summons: what the page shows is what the server takes and draws, whatever becomes of its replies.

#include <gtest/gtest.h>

#include <map>
#include <regex>

#include "engine/draw/label.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "server/catalogue.h"
#include "server/rules/collector.h"
#include "server/rules/magic_stones.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

loopback::Player& GetMe(loopback::Game& game) {
  // The result of Find is used unchecked, so the player must exist. Tests with a running server
  // call this inside Visit only.
  return *game.people.Find("1001");
}

// Pieces and scrolls lie in the table of the magic stones, and any other name is looked for in the
// balance, so a new currency kept elsewhere needs a case here.
loopback::PlayerRow FindPurse(loopback::Player& me, const std::string& currency) {
  return me.One(currency == "piece" || currency == "scroll" ? "tbl_magicstone_conf" : "tbl_balance");
}

void StartDiscount(loopback::Player& me, int level) {
  loopback::PlayerRow discount = me.One("tbl_gacha_discount");
  discount.Set("level", level);
  // The end is reckoned from the game's own clock, 500 ahead of it, so the discount is still
  // running when the page is read.
  discount.Set("end_time", LobbyContext::GetCurTime() + 500);
}

// The first number that stands there; none when nothing is shown.
std::optional<int> ReadNumber(const std::string& label) {
  const play::ScreenView view;
  const play::ScreenView::Part* part = view.Find(label);
  // A part that is missing, or that is no text label, ends up as empty words, in which no digit is
  // found, so the answer is none.
  const auto* text = part ? dynamic_cast<engine::TextLabel*>(part->node) : nullptr;
  std::smatch found;
  std::string words = text ? text->GetCaption() : "";
  // Commas go before the search: "1,250" has to be read as 1250, while the pattern would stop at
  // the comma and give 1.
  std::erase(words, ',');
  if (!std::regex_search(words, found, std::regex("\\d+"))) return std::nullopt;
  return std::stoi(found[0]);
}

// One press on the page, and what pays for it.
struct Way {
  const char* name;
  const char* path;
  const char* button;
  const char* price;  // where it is told
  // ReadTotal looks at the first character of this name and leaves out the discount when the name
  // is empty.
  const char* discounted;
  const char* currency;
  // Multiplies the price of one summon, and also decides which answer of the box is tapped.
  int count;
  bool isSeriesPrice = false;  // the price is that of all
};

class SummonTest : public testing::Test, protected play::World {
 protected:
  SummonTest() : World({.todayCards = 0}, loopback::MakeCollector, {.collector = true}) {}

  void Open(const std::string& page) {
    // Kept for LookAtResults, which waits for this page to come back after the last result.
    page_ = page;
    ASSERT_EQ(player->GoHome(), "");
    player->GetPhone().OpenPage(page);
    ASSERT_EQ(player->WaitToSee(page), "");
  }

  int GetOwned(const std::string& currency) {
    int owned = 0;
    server.Visit([&](loopback::Game& game) {
      owned = FindPurse(GetMe(game), currency).Int(currency);
      // Spirit stones are kept in two fields, and a summon may draw on either, so only their sum
      // shows what was paid.
      if (currency == "spirit_stone") owned += GetMe(game).One("tbl_balance").Int("spirit_stone_from_cash");
    });
    return owned;
  }

  // Changes what the player has. The game learns of it with its next reply.
  void Change(const std::function<void(loopback::Player&)>& change) {
    server.Visit([&](loopback::Game& game) { change(GetMe(game)); });
    // Any request would do here, as the changed rows come along with the reply; this one buys
    // nothing.
    ServerCommunicator::Get()->RequestPackageList();
    ASSERT_EQ(player->WaitFor([] { return !ServerCommunicator::Get()->IsWaitingResponse(); }, "a reply"), "");
    // Sent after the reply is in, so that whoever handles it finds the new amounts.
    PostUiCommand(UiCommandType::kAllSummonResultsPresented);
  }

  // Taps its way through everything that the summon brought.
  void LookAtResults() {
    ASSERT_EQ(player->WaitToSee("GachaDecoUi"), "");
    // Forty taps with half a second after each are the limit. A presentation that never ends
    // therefore leaves the loop after some 20 seconds, and the wait for the page below reports it.
    for (int taps = 0; UiManager::Get()->GetUi(UiId::kGachaDecoUi) && taps < 40; ++taps) {
      // Built anew for each tap, because each tap can bring up another stage with other buttons.
      const play::ScreenView view;
      if (view.Find("skip_btn")) {
        ASSERT_EQ(player->Tap("skip_btn"), "");
      } else if (view.Find("GetNewConsecutiveSummonDecoUi")) {
        ASSERT_EQ(player->Tap("btn_close"), "");
      } else {
        ASSERT_EQ(player->TapAt({270, 500}), "");
      }
      ASSERT_EQ(player->Run(0.5f), "");
    }
    ASSERT_EQ(player->WaitToSee(page_), "");
  }

  void Give(const std::string& currency, int amount) {
    Change([&](loopback::Player& me) { FindPurse(me, currency).Add(currency, amount); });
  }
  // Each way costs what the page tells, and costs it once, whatever becomes of the reply.
  void ExpectPaidOnce(const std::vector<Way>& ways);
  void ExpectBannerAfterTheBoard();

  std::string page_;
};

// What one press takes, as the page tells it.
int ReadTotal(const Way& way) {
  // An unreadable price counts as -1, so without a discount the total is negative and the check
  // for a positive total fails.
  const int price = ReadNumber(way.price).value_or(-1);
  // A discount label that is not on the screen falls back to the price itself, which makes the
  // saving 0.
  const int saved = *way.discounted ? price - ReadNumber(way.discounted).value_or(price) : 0;
  // The saving is taken off once per press, not once per summon. With a price of 30, discounted to
  // 24, ten summons cost 300 - 6 = 294. If 270 is the price of the whole series, discounted to
  // 240, the total is 270 - 30 = 240.
  return (way.isSeriesPrice ? price : price * way.count) - saved;
}

void SummonTest::ExpectPaidOnce(const std::vector<Way>& ways) {
  const struct {
    const char* name;
    std::optional<Fault> fault;
    // Level 0 starts no new discount; one from an earlier round may still be running, and the page
    // is read either way.
    int discount = 0;  // its level
  } rounds[] = {{"all is well", {}, 2},
                {"reply lost", Fault::kLoseReply, 1},
                {"cut off", Fault::kCutOff},
                {"garbled", Fault::kGarbage}};
  for (const Way& way : ways) {
    for (const auto& round : rounds) {
      SCOPED_TRACE(std::string(way.name) + ", " + round.name);
      const std::string currency = way.currency;
      // Tickets and scrolls are given anew in each round, just as many as one press takes. None
      // are left over to pay for a later press that is meant to cost something else.
      if (currency == "premium_ticket" || currency == "scroll") Give(currency, way.count);
      if (round.discount > 0) {
        Change([&](loopback::Player& me) { StartDiscount(me, round.discount); });
      }
      // Both are read before the press, since afterwards the page may already tell another price.
      const int total = ReadTotal(way), owned = GetOwned(currency);
      EXPECT_GT(total, 0);

      if (round.fault) server.GetFaults().Fail(way.path, *round.fault);
      ASSERT_EQ(player->Tap(way.button), "");
      // The box offers one summon first and ten second. A button that is itself for ten has its
      // only price there, so it takes the first answer in spite of its count.
      const bool isFirstAnswer = way.count == 1 || way.isSeriesPrice;
      ASSERT_EQ(player->Tap(isFirstAnswer ? "two_label_box_btn_1_conn" : "two_label_box_btn_2_conn"), "");
      if (round.fault) {
        // This sends the request again. If the server had already carried out the first one, the
        // purse must still have gone down only once at the end.
        ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");  // once more
      }
      // A failed ASSERT leaves only the function it stands in; this wrapper makes it end the
      // caller as well.
      ASSERT_NO_FATAL_FAILURE(LookAtResults());
      EXPECT_EQ(owned - GetOwned(currency), total);
    }
  }
}

// A discount that came with the results is news when all of them were seen, and not below the board.
void SummonTest::ExpectBannerAfterTheBoard() {
  constexpr const char* kBanner = "gacha_discount_info_label";
  // Set on the server alone, without Change, so that the page first hears of the discount in the
  // reply to the summon itself.
  server.Visit([](loopback::Game& game) { StartDiscount(GetMe(game), 1); });
  // The second answer asks for ten, which puts the results together on a board.
  for (const char* button : {"point_summon_btn", "two_label_box_btn_2_conn", "skip_btn"}) {
    ASSERT_EQ(player->Tap(button), "") << button;
  }
  ASSERT_EQ(player->Run(4), "");
  // Looking at one result and going back closes a page as well, yet the board is still open, so
  // the banner must not take this for the end.
  ASSERT_EQ(player->Tap("icon_gacha_1"), "");
  ASSERT_EQ(player->WaitToSee("CardInfoPageUi"), "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->PressBack(), "");
  ASSERT_EQ(player->WaitToLose("CardInfoPageUi"), "");
  EXPECT_FALSE(play::ScreenView().Find(kBanner)) << "below the other results";
  ASSERT_EQ(player->Tap("btn_close"), "");
  // One second is the limit, as closing the board is what should bring the banner.
  EXPECT_EQ(player->WaitToSee(kBanner, 1), "");
}

constexpr const char* kDiscounted = "discounted_spirit_stone_info_label";

TEST_F(SummonTest, TakesWhatItShowsOnce) {
  ASSERT_NO_FATAL_FAILURE(Open("SummonSpiritUi"));
  Give("summon_point", 1'000'000);
  Give("medal", 100'000);
  ASSERT_NO_FATAL_FAILURE(ExpectBannerAfterTheBoard());
  ExpectPaidOnce(
      {{"points", "/api/summon_point_gacha.php", "point_summon_btn", "point_info_label_conn", "",
        "summon_point", 1},
       {"medals", "/api/medal_gacha.php", "medal_summon_btn", "medal_info_label_conn", "", "medal", 1},
       {"spirit stones", "/api/spirit_stone_gacha.php", "spirit_stone_summon_btn",
        "spirit_stone_info_label_conn", kDiscounted, "spirit_stone", 1},
       {"ten for points", "/api/gacha2.php", "point_summon_btn", "point_info_label_conn", "", "summon_point",
        10},
       {"ten for stones", "/api/gacha2.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn",
        kDiscounted, "spirit_stone", 10},
       {"the button for ten", "/api/gacha2.php", "consecutive_spirit_stone_summon_btn",
        "consecutive_spirit_stone_info_label_conn", "consecutive_discounted_spirit_stone_info_label",
        "spirit_stone", 10, true},
       {"a ticket", "/api/spirit_stone_gacha.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn",
        "", "premium_ticket", 1},
       {"ten tickets", "/api/gacha2.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn", "",
        "premium_ticket", 10}});

  // A refusal leaves the player where he was, with both bars.
  server.GetFaults().Fail("/api/summon_point_gacha.php", Fault::kStatus, {.value = 99, .message = "Not now"});
  // The last tap is the proof: the menu bar must be there again and answer after the refusal.
  for (const char* button : {"point_summon_btn", "two_label_box_btn_1_conn",
                             "MessageBoxUi/one_box_btn_1_conn", "menu6_btn_conn"}) {
    ASSERT_EQ(player->Tap(button), "") << button;
  }
  EXPECT_EQ(player->WaitToSee("SystemOptionPageUi"), "");
  ASSERT_EQ(player->Tap("menu1_btn_conn"), "");

  ASSERT_NO_FATAL_FAILURE(Open("SummonMagicStoneUi"));
  // Each stone takes a slot, and the rounds below bring many, so the collector's own stones are
  // cleared away first.
  Change([](loopback::Player& me) { me.Clear("tbl_magicstone"); });  // room for others
  Give("summon_point", 1'000'000);
  Give("piece", 500);
  ExpectPaidOnce(
      {{"points", "/api/ms_gacha_summon_point.php", "point_summon_btn", "point_info_label_conn", "",
        "summon_point", 1},
       {"gold", "/api/ms_gacha_gold.php", "gold_summon_btn", "gold_info_label_conn", "", "gold", 1},
       {"pieces", "/api/ms_gacha_piece.php", "magic_piece_summon_btn", "magic_piece_info_label_conn", "",
        "piece", 1},
       {"spirit stones", "/api/ms_gacha_ss.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn",
        kDiscounted, "spirit_stone", 1},
       {"ten for stones", "/api/gacha2.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn",
        kDiscounted, "spirit_stone", 10},
       {"a scroll", "/api/ms_gacha_ss.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn", "",
        "scroll", 1},
       {"ten scrolls", "/api/gacha2.php", "spirit_stone_summon_btn", "spirit_stone_info_label_conn", "",
        "scroll", 10}});
}

// The page's odds: "Grade  1: 60%  2: 32%  gift: 5%".
std::map<std::string, int> ReadOdds(const std::string& caption) {
  std::map<std::string, int> odds;
  // Only a word directly before a colon is taken as a name, so the leading "Grade" is skipped. The
  // example gives 1 = 60, 2 = 32 and gift = 5; odds have to be whole numbers.
  const std::regex entry("(\\w+): (\\d+)%");
  for (std::sregex_iterator at(caption.begin(), caption.end(), entry), end; at != end; ++at) {
    odds[(*at)[1]] = std::stoi((*at)[2]);
  }
  return odds;
}

// Counts what the player has of everything that a summon can bring.
std::map<std::string, int> CountResults(loopback::Player& me) {
  // The keys must be spelled as in the captions, "1" to "5" for cards and "B" to "SS" for stones,
  // because the test compares the two by name.
  std::map<std::string, int> counts;
  for (const loopback::PlayerRow& card : me.Rows("tbl_card")) {
    for (int grade = 1; grade <= 5; ++grade) {
      // Adding makes the entry even for a count of 0, so a single card is enough for all five
      // grades to appear.
      counts[std::to_string(grade)] += card.Int("grade" + std::to_string(grade) + "_cnt");
    }
  }
  for (const loopback::PlayerRow& stone : me.Rows("tbl_magicstone")) {
    // The grade of a stone is the index here and must stay within 0 to 4; 1 stands for "B" and 4
    // for "SS".
    constexpr const char* kRanks[] = {"", "B", "A", "S", "SS"};
    ++counts[kRanks[stone.Int("grade")]];
  }
  return counts;
}

TEST(SummonOdds, AreWhatThePageShows) {
  // 100,000 divides by 8 without rest, so the loop makes 12,500 calls and draws exactly the number
  // that the shares are reckoned from.
  constexpr int kSummons = 100'000, kAtOnce = 8;  // ten would bring two more
  // Some kinds share a caption: 1 and 13 do, and so do 9 and 14, so both of a pair are held to the
  // same odds.
  constexpr std::pair<int, const char*> kOdds[] = {{1, "spirit_stone_result_grade_in_card_summon"},
                                                   {2, "medal_result_grade_in_card_summon"},
                                                   {4, "point_result_grade_in_card_summon"},
                                                   {13, "spirit_stone_result_grade_in_card_summon"},
                                                   {9, "spirit_stone_result_grade_in_magic_stone_summon"},
                                                   {10, "magic_piece_result_grade_in_magic_stone_summon"},
                                                   {11, "gold_result_grade_in_magic_stone_summon"},
                                                   {12, "point_result_grade_in_magic_stone_summon"},
                                                   {14, "spirit_stone_result_grade_in_magic_stone_summon"}};
  // The fixed seed makes each run draw the same, so a failure can be repeated.
  loopback::Game game({.content = host::GetProgramFolder() + "../content/", .seed = 1});
  loopback::Player& me = game.people.Add("1001");
  me.One("tbl_play_info").Set("tutorial_state", 2);  // the very first summon never brings a gift
  for (const auto& [kind, captionId] : kOdds) {
    SCOPED_TRACE(kind);
    std::map<std::string, int> drawn;
    // Adds what the player holds to the tally, empties both tables and fills the purses again.
    // Counting has to come before clearing, or the results would be lost.
    const auto collect = [&] {
      for (const auto& [name, count] : CountResults(me)) drawn[name] += count;
      for (const char* table : {"tbl_card", "tbl_magicstone"}) me.Clear(table);
      for (const char* currency : {"gold", "spirit_stone", "premium_ticket", "summon_point", "medal"}) {
        me.One("tbl_balance").Set(currency, 1'000'000'000);
      }
      for (const char* currency : {"piece", "scroll"}) me.One("tbl_magicstone_conf").Set(currency, 100'000);
      me.TakeChanges();
    };
    collect();
    // The first call only prepares the player; whatever he held before the first summon must not
    // count as drawn.
    drawn.clear();
    for (int i = 0; i < kSummons; i += kAtOnce) {
      // Up to eight stones can come at once, so the slots are emptied before fewer than that are
      // free.
      if (FreeStoneSlots(game, me) < kAtOnce) collect();
      loopback::Session session;
      loopback::Call call(game, session, {{"type", std::to_string(kind)}, {"count", std::to_string(kAtOnce)}},
                          "EN");
      // Stands in for a login, since the handler is called directly and no request goes over the
      // network.
      call.SetPlayer(&me);
      loopback::FindRoute("/api/gacha2.php")->handler(call);
      ASSERT_FALSE(call.IsRefused());
    }
    // What has come since the last emptying is still with the player and has to be added.
    collect();
    int others = kSummons;
    for (const auto& [name, count] : drawn) others -= count;
    // Whatever is neither card nor stone counts as a gift: with 95,000 of the 100,000 accounted
    // for, 5,000 remain, which is 5%.
    drawn["gift"] = others;

    std::map<std::string, int> told =
        ReadOdds(game.content.Get("caption").Find(captionId).Text("content_eng"));
    // Without this check an empty caption would make each told share 0, and the reason for the
    // failures below would be hard to see.
    EXPECT_FALSE(told.empty());
    // The margin is one percentage point. For a share of 50% the usual deviation over 100,000
    // independent draws is about 0.16 points, so chance hardly reaches it. A name that the caption
    // lacks is told as 0 and may make up 1% at most.
    for (const auto& [name, count] : drawn) EXPECT_NEAR(100.0 * count / kSummons, told[name], 1) << name;
  }
}

}  // namespace
