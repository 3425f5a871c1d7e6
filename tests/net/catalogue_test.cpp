/*
 * Sends the game's requests to a loopback server and checks, after each one, the commands posted
 * to the screens and the player's tables on both sides. Send does this for a list of Request rows,
 * with FindDifference comparing the tables. One test goes through the whole catalogue with a
 * player who can afford it, and ends by checking that no request type was left out; the other
 * repeats many of the requests with empty purses and expects refusals. Within a list the rows
 * build on one another, since they all act on the same player.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <iterator>
#include <set>

#include "game/data/user_data.h"
#include "game/data/user_data_schema.h"
#include "game/ui/ui_command_type.h"
#include "server/rules/goods.h"
#include "server/rules/magic_stones.h"
#include "tests/net/net_test.h"

namespace {

using enum UiCommandType;
using C = ServerCommunicator;

// One row for Send. The name is only for failure messages, so it may carry an addition such as
// "black_market_open cards". The function is a plain pointer, so its lambda can't capture: it
// works on the client it is given and on static helpers such as Me, Row and Stone, which it asks
// at the moment of sending. The posted commands are those that must appear; others may come too,
// except for message boxes, whose number must match.
struct Request {
  const char* name;
  void (*send)(C&);
  std::vector<UiCommandType> posted;
};

// Writes down which requests were answered.
class AnswerList : public ServerConnectionHandler {
 public:
  // The connector is given a plain pointer to this object, so the destructor has to take it back
  // before the object goes.
  AnswerList() { ServerConnector::Get()->AddHandler(this); }
  ~AnswerList() override { ServerConnector::Get()->RemoveHandler(this); }
  // Notes the tag of each reply, whatever the reply says. Several requests of one type, such as
  // the three black_market_open rows, leave a single entry.
  void HandleResponse(const engine::HttpReply& reply) override { types.insert(reply.request->tag); }

  std::set<std::string> types;
};

class CatalogueTest : public NetTest {
 protected:
  CatalogueTest() { Login(); }

  // Gives the player on the server what the rows of IsKnown spend or use. The numbers belong to
  // those rows: card 6 is promoted, combined and fitted with a magic stone, card 20 goes into the
  // fire deck, and item 9 is used in the row "use_item boss lure". Change them only together.
  void MakeRich() {
    Change([](loopback::Game& game, loopback::Player& me) {
      using loopback::Give;
      for (AssetType currency : {AssetType::kGold, AssetType::kSpiritStone, AssetType::kSummonPoint,
                                 AssetType::kMedal, AssetType::kPiece}) {
        Give(game, me, {currency, 0, 0, 9000});
      }
      Give(game, me, {AssetType::kGold, 0, 0, 900000});
      for (int kind : {1, 2}) Give(game, me, {AssetType::kRune, kind, 1, 100});
      for (int item : {7, 8, 9}) Give(game, me, {AssetType::kItem, item, 0, 5});
      for (int grade : {1, 5}) Give(game, me, {AssetType::kCard, 6, grade, 9});
      Give(game, me, {AssetType::kCard, 20, 1, 1});
      // The rows for magic stones use Stone(0) and Stone(1), so there must be at least two when
      // their turn comes.
      for (int i = 0; i < 4; ++i) loopback::GiveMagicStone(game, me, 6, 1);
      // Leaves an advice gift to be collected, for the row "advice_gift".
      me.SetRow("tbl_advice_gift", 1, {{"advice_gift_no", 1}});
    });
    // The gifts were made in the server's data. This request gives the game an answer with which
    // to catch up, before Send starts to compare the two sides.
    Client().RequestFriendshipRequestList();
    EXPECT_TRUE(WaitForAnswers());
  }

  // The record at a place in the table's own order, 0 being the first. The table must hold more
  // than that many records, since stepping past the end is undefined. The reference points into
  // the live table, so it is meant to be read at once and not kept over an answer.
  static const UserData::Record& Row(const char* table, int place = 0) {
    return std::next(Me().GetTable(table)->GetRecordMap().begin(), place)->second;
  }
  // The key is looked up anew at each call. Stone(0) is the same stone for "magic_stone_equip" and
  // "magic_stone_division" only as long as the first place in the table doesn't change between
  // them.
  static int Stone(int place) { return Row("tbl_magicstone", place).GetKey(); }

  // Sends them one by one. Each must post its commands, show no other box, and leave the game knowing what
  // the server knows.
  void Send(std::initializer_list<Request> requests) {
    for (const Request& request : requests) {
      // Throws away what was posted before, so that a command left over from an earlier row can't
      // count for this one.
      TakeCommands();
      request.send(Client());
      // A failure here leaves Send and skips the remaining rows, since a late answer would
      // otherwise be charged to the next request. It doesn't end the test that called Send.
      ASSERT_TRUE(WaitForAnswers()) << request.name;
      std::vector<UiCommandType> posted = TakeCommands();
      // Looks only for the commands that the row names. Further ones are no failure, and their
      // order doesn't matter.
      for (UiCommandType command : request.posted) {
        EXPECT_THAT(posted, testing::Contains(command)) << request.name;
      }
      auto countBoxes = [](const auto& list) {
        return std::count(list.begin(), list.end(), kShowOneButtonMessageBox);
      };
      // Boxes are counted exactly. A row that names none fails on a single box, and a row that
      // names one, such as "review_reward", fails on none or on two.
      EXPECT_EQ(countBoxes(posted), countBoxes(request.posted)) << request.name;
      // Compared after each request, so the first row to fail names the request that drove the two
      // sides apart. Later rows may then report the same difference again.
      EXPECT_EQ(FindDifference(), "") << request.name;
    }
  }

  // Where the game's and the server's tables of the player first differ; "" when they are alike.
  std::string FindDifference() {
    std::string difference;
    // The lambda returns nothing, so the result goes out through the captured string.
    server_->Visit([&](loopback::Game& game) {
      loopback::Player* there = game.people.Find("1001");
      for (const UserDataTableSchema& schema : user_data_schema::kTables) {
        // Stops at the first table that differs. A player whom the server doesn't have gives "" as
        // well, because there is nothing to compare with.
        if (!there || !difference.empty()) return;
        const std::string name(schema.name);
        const UserData::Table& here = *Me().GetTable(name);
        const std::vector<loopback::PlayerRow> rows = there->Rows(name);
        // The loop below walks over the server's rows only, so a record that the game alone has
        // shows up by this count.
        if (here.GetRecordCount() != static_cast<int>(rows.size())) difference = name;
        for (const loopback::PlayerRow& row : rows) {
          // Null when the game lacks the row; then each of its fields counts as different, and
          // none is read.
          const UserData::Record* record = here.GetRecord(row.Key());
          for (const UserDataField& field : schema.Fields()) {
            // Strings are compared as text and all other types as integers. A wrong purse in
            // tbl_balance is reported as the table, the key of the row and the field, for instance
            // "gold". Within one table a later mismatch replaces an earlier one.
            bool same = record && (field.type == UserDataValueType::kString
                                       ? record->GetString(field.name) == row.Text(field.name)
                                       : record->GetValue(field.name)->GetInt() == row.Int(field.name));
            if (!same) difference = name + " " + std::to_string(row.Key()) + " " + std::string(field.name);
          }
        }
      }
    });
    return difference;
  }
};

// Every request, once and with success, by a player who has a little of everything
TEST_F(CatalogueTest, IsKnown) {
  // Made before the first request of this test, so that it hears all of the answers. The login in
  // the fixture's constructor came earlier and is not in its list.
  AnswerList answers;
  MakeRich();
  // The order is part of the test, as many rows need what an earlier one did. Character 2 is
  // bought before it is selected, a composition is begun before it is boosted and finished, a
  // purchase takes its first step before its second, a stone is equipped before it is detached,
  // and a battle starts before it is continued and ended. The account is deleted last. A new
  // request belongs where its needs are met, and must leave enough for the rows after it.
  Send({
      {"server_time", [](C& c) { c.RequestServerTime(); }, {}},
      {"date_change", [](C& c) { c.RequestDateChange(); }, {kDateChanged}},
      {"update_nickname", [](C& c) { c.RequestUpdateNickname("Ellie"); }, {kNicknameChanged}},
      {"update_language", [](C& c) { c.RequestUpdateLanguage(LanguageOption::kKorean); }, {kLanguageChanged}},
      {"complete_tutorial", [](C& c) { c.ReuqestTutorialComplete(120); }, {}},
      {"update_card_slot",
       [](C& c) {
         // The request takes no arguments, so the deck is first changed in the game's own data.
         // The comparison in Send then tells whether the server saved the same deck.
         Me().SetCardNoToDeck(CardType::kFire, 20);
         Me().SetCardGradeToDeck(CardType::kFire, 1);
         c.RequestUpdateCardSlot();
       },
       {kDeckSaved}},
      {"promote_card",
       [](C& c) { c.RequestPromoteCard(Me().FindCardData(6), 1); },
       {kCardPromoted, kShowPromotedCard}},
      {"promote_card_random",
       [](C& c) {
         c.RequestPromoteCardRandom({{6, 3}});
       },
       {kShowRandomlyAwakenedCard, kRandomAwakeningFinished}},
      {"confirm_card_promotion_enable",
       [](C& c) { c.RequestConfirmCardPromotionEnable(0); },
       {kConfirmPromotableCardsReplied}},
      {"confirm_card_acquire_new", [](C& c) { c.RequestConfirmCardAcquireNew(0); }, {kNewCardsConfirmed}},
      {"achieve_card_combination", [](C& c) { c.RequestAchieveCardCombination(1); }, {kEmblemAchieved}},
      {"confirm_card_combination_new",
       [](C& c) { c.RequestConfirmCardCombinationNew(1); },
       {kCardNewMarksChanged, kConfirmNewEmblemReplied}},
      {"unlock_card_combination", [](C& c) { c.RequestUnlockCardCombination(1); }, {kEmblemUnlocked}},
      {"unlock_card_combination_slot", [](C& c) { c.RequestUnlockCardCombinationSlot(2); }, {}},
      {"update_card_combination_slot",
       [](C& c) { c.RequestUpdateCardCombinationSlot(1, 0, 0, 0); },
       {kEmblemSlotsSaved}},
      {"begin_card_composition",
       [](C& c) { c.RequestBeginCardComposition(1, 1, 6, 6); },
       {kStartCardSynthesisReplied}},
      {"boost_card_composition", [](C& c) { c.RequestBoostCardComposition(1); }, {kCardSynthesisBoosted}},
      {"finish_card_composition", [](C& c) { c.RequestFinishCardComposition(1); }, {kCardSynthesisFinished}},
      {"random_card_change",
       [](C& c) {
         // Cards 6 and 20 stand in the first of three lists. The row "random_card_remove" further
         // down names 20 in that same list, so it has to stay behind this one. None of these rows
         // names a command, which leaves the comparison of the tables and the absence of a box as
         // their checks.
         c.RequestRandomCardChange({{{6, 20}, {8}, {14}}}, {});
       },
       {}},
      {"random_card_add", [](C& c) { c.RequestRandomCardAdd({}); }, {}},
      {"random_card_remove",
       [](C& c) {
         c.RequestRandomCardRemove({{{20}, {}, {}}});
       },
       {}},
      {"buy_character", [](C& c) { c.RequestBuyCharacter(2); }, {kCharacterBought}},
      {"select_character", [](C& c) { c.RequestSelectCharacter(2); }, {kCharacterSelected}},
      {"buy_item",
       [](C& c) { c.RequestBuyItem(3, 2); },
       {kItemsChanged, kReinforcementItemBought, kItemBought}},
      {"buy_gold", [](C& c) { c.RequestBuyGold(1); }, {}},
      {"refill_play_coin", [](C& c) { c.RequestRefillPlayCoin(); }, {kShowLoadingDeco, kWingsRefilled}},
      {"package_list", [](C& c) { c.RequestPackageList(); }, {}},
      {"summon_point_gacha", [](C& c) { c.RequestSummonPointGacha(); }, {kCardSummonedWithSummonPoint}},
      {"medal_gacha", [](C& c) { c.RequestMedalGacha(); }, {kCardSummonedWithMedal}},
      {"spirit_stone_gacha",
       [](C& c) { c.RequestSpiritStoneGacha(Me().GetGachaDiscountLevel()); },
       {kCardSummonedWithSpiritStone}},
      {"gacha_2", [](C& c) { c.RequestGacha2(4, 3, -1); }, {kConsecutiveSummonFinished}},
      {"round_gacha_refresh", [](C& c) { c.RequestRoundGachaRefresh(); }, {kRefreshTodayGachaReplied}},
      {"round_gacha",
       [](C& c) { c.RequestRoundGacha(); },
       {kHoldBackGoldOfOperation, kPlayTodayGachaReplied}},
      {"use_coupon", [](C& c) { c.RequestUseCoupon("WELCOME"); }, {kUseCouponReplied}},
      {"black_market_open items", [](C& c) { c.RequestBlackMarketOpen(2); }, {kBlackMarketOpened}},
      {"buy_discount_sale_item",
       [](C& c) { c.RequestBuyDiscountSaleItem(1); },
       {kBlackMarketSpecialItemBought}},
      {"spirit_stone_attribute_gacha",
       [](C& c) { c.RequestSpiritStoneAttributeGacha(CardType::kLight); },
       {kBlackMarketElementCardSummoned}},
      {"black_market_open cards", [](C& c) { c.RequestBlackMarketOpen(4); }, {kBlackMarketOpened}},
      {"reset_bm_selective", [](C& c) { c.RequestResetBMSelective(); }, {kBlackMarketSelectiveCardsReset}},
      {"spirit_stone_gacha_bm_selective",
       [](C& c) { c.RequestSpiritStoneGachaBMSelective(); },
       {kBlackMarketSelectiveCardSummoned}},
      {"black_market_open stones", [](C& c) { c.RequestBlackMarketOpen(5); }, {kBlackMarketOpened}},
      {"reset_bm_magic_stone", [](C& c) { c.RequestResetBMMagicStone(); }, {kBlackMarketMagicStonesReset}},
      {"spirit_stone_gacha_bm_magicstone",
       [](C& c) { c.RequestSpiritStoneGachaBMMagicStone(); },
       {kBlackMarketMagicStoneSummoned}},
      {"buy_spirit_stone_step1", [](C& c) { c.RequestBuySpiritStoneStep1(1); }, {}},
      {"buy_package_step1", [](C& c) { c.RequestBuyPackageStep1(1, 1); }, {}},
      {"buy_spirit_stone_step2",
       [](C& c) { c.RequestBuySpiritStoneStep2_android(1, "stones"); },
       {kShowOneButtonMessageBox}},
      {"buy_package_step2",
       [](C& c) { c.RequestBuyPackageStep2_android(1, "package"); },
       {kPackageShopChanged, kShowOneButtonMessageBox}},
      {"magic_stone_summon_point_gacha",
       [](C& c) { c.RequestMagicStoneSummonPointGacha(); },
       {kMagicStoneSummonedWithSummonPoint}},
      {"magic_stone_gold_gacha", [](C& c) { c.RequestMagicStoneGoldGacha(); }, {kMagicStoneSummonedWithGold}},
      {"magic_stone_piece_gacha",
       [](C& c) { c.RequestMagicStonePieceGacha(); },
       {kMagicStoneSummonedWithPiece}},
      {"magic_stone_spirit_stone_gacha",
       [](C& c) { c.RequestMagicStoneSpiritStoneGacha(Me().GetGachaDiscountLevel()); },
       {kMagicStoneSummonedWithSpiritStone}},
      {"magic_stone_equip", [](C& c) { c.RequestMagicStoneEquip(6, Stone(0)); }, {kMagicStoneEquipped}},
      {"magic_stone_division", [](C& c) { c.RequestMagicStoneDivision(6, Stone(0)); }, {kMagicStoneDetached}},
      {"magic_stone_wish_add", [](C& c) { c.RequestMagicStoneWishAdd(Stone(0)); }, {kMagicStoneWishAdded}},
      {"magic_stone_wish_remove",
       [](C& c) { c.RequestMagicStoneWishRemove(Stone(0)); },
       {kMagicStoneWishRemoved}},
      {"magic_stone_composition",
       [](C& c) { c.RequestMagicStoneComposition(1, Stone(0), Stone(1)); },
       {kMagicStoneSynthesisFinished}},
      {"magic_stone_sell", [](C& c) { c.RequestMagicStoneSell({Stone(0)}); }, {kMagicStonesSold}},
      {"magic_stone_expend", [](C& c) { c.RequestMagicStoneExpend(); }, {kMagicStoneInventoryExpanded}},
      {"request_mail_and_gift_list", [](C& c) { c.RequestMailGiftList(); }, {kMailAndGiftListReceived}},
      {"read_mail",
       [](C& c) { c.RequestReadMail(Row("tbl_mail").GetKey()); },
       {kFillMailList, kRefreshMailboxCounts}},
      {"delete_mail",
       [](C& c) { c.RequestDeleteMail(Row("tbl_mail").GetKey()); },
       {kFillMailList, kRefreshMailboxCounts}},
      {"recv_gift",
       [](C& c) { c.RequestRecvGift(Row("tbl_gift").GetKey()); },
       {kGiftsCollected, kFillGiftList, kRefreshMailboxCounts}},
      {"recv_all_gift",
       [](C& c) { c.RequestRecvAllGift(); },
       {kGiftsCollected, kFillGiftList, kRefreshMailboxCounts, kAllGiftsCollected}},
      {"send_kakao_gift", [](C& c) { c.RequestSendKakaoGift("2001"); }, {kPlatformFriendGiftSent}},
      {"kakao_boast", [](C& c) { c.RequestKakaoBoast("2001"); }, {kBoastSent}},
      {"update_friend_list", [](C& c) { c.RequestUpdateFriendList(); }, {kFriendListReceived}},
      {"friend_candidate_list",
       [](C& c) { c.RequestFriendCandidateList(3, CandidateFriendRequestType::kFriendPage); },
       {kFriendCandidateListReceived}},
      {"friend_candidate_list_for_battle_result",
       [](C& c) { c.RequestFriendCandidateList(1, CandidateFriendRequestType::kBattleResult); },
       {kBattleResultFriendCandidateReceived}},
      {"friendship_request",
       [](C& c) { c.RequestSendFriendshipRequest("900006"); },
       {kFriendshipRequestSent}},
      {"friendship_request_in_battle_result_page",
       [](C& c) { c.RequestSendFriendshipRequestInBattleResultPage("900007"); },
       {kFriendshipRequestSent}},
      {"refuse_friendship_request",
       [](C& c) { c.RequestRefuseFriendshipRequest("nobody"); },
       {kFillFriendshipRequestList}},
      {"friendship_request_list",
       [](C& c) { c.RequestFriendshipRequestList(); },
       {kFriendshipRequestListReceived}},
      {"kakao_friend_stage", [](C& c) { c.RequestKakaoFriendStage(); }, {kPlatformFriendStagesReplied}},
      {"send_kakao_for_return_invite",
       [](C& c) { c.RequestSendKakaoForReturnInvite("2001"); },
       {kReturnUserInviteSent}},
      {"report_recommend_user_id", [](C& c) { c.RequestReportRecommenderId("2001"); }, {}},
      {"get_kakao_invite_promotion_reward", [](C& c) { c.RequestRecommendGifticon(); }, {}},
      {"advice_gift", [](C& c) { c.RequestAdviceGift(); }, {kAdviceGiftCollected}},
      {"advice", [](C& c) { c.RequestAdvice(); }, {kAdviceReceived}},
      {"boss_battle_list", [](C& c) { c.RequestBossBattleList(); }, {kBossBattleListReceived}},
      {"boss_battle_play_list", [](C& c) { c.RequestBossBattlePlayList(1); }, {kBossBattleRecordReceived}},
      {"today_battle_type",
       [](C& c) { c.RequestTodayBattleType(); },
       {kTodayBattleReceived, kFriendListReceived}},
      {"get_stage", [](C& c) { c.RequestGetStage(0); }, {kStageListReceived}},
      {"update_weekly_league_ranking_list",
       [](C& c) { c.RequestUpdateWeeklyLeagueRankingList(); },
       {kLeagueRankingReceived}},
      {"league_insane_rank_list",
       [](C& c) { c.RequestLeagueInsaneRankList(0, 0); },
       {kInsaneLeagueRankingReplied}},
      {"confirm_quest_new",
       [](C& c) { c.RequestConfirmQuestNew(Row("tbl_quest").GetKey()); },
       {kConfirmNewQuestReplied}},
      {"review_reward", [](C& c) { c.RequestReviewReward(); }, {kShowOneButtonMessageBox}},
      {"set_game_option",
       [](C& c) { c.RequestSetGameOption("use_random_card", true); },
       {kRandomCardOptionChanged}},
      {"use_item crystal", [](C& c) { c.RequestUseCrystal(6, "crystal", 2); }, {kCrystalUsed, kItemsChanged}},
      {"use_item for card", [](C& c) { c.RequestUseItemForCard(7, 6); }, {kCrystalUsed, kItemsChanged}},
      {"use_item random box", [](C& c) { c.RequestUseRandomBox(); }, {kRandomBoxOpened, kItemsChanged}},
      {"use_item boss lure", [](C& c) { c.RequestUseRune(9); }, {kBossAppeared, kItemsChanged}},
      {"accept_friendship_request",
       [](C& c) {
         // Takes the first request waiting in the table, so one must still be there. The row
         // "refuse_friendship_request" names "nobody" and so doesn't use it up. The row after this
         // one breaks with the first friend in the table.
         c.RequestAcceptFriendshipRequest(Row("tbl_friendship_request").GetString("requester_user_id"));
       },
       {kFillFriendshipRequestList}},
      {"break_friendship",
       [](C& c) { c.RequestBreakFriendship(Row("tbl_game_friend_info").GetString("friend_user_id")); },
       {kFillFriendList}},
      {"start_play stage", [](C& c) { c.RequestStartPlay(0, 0, 0, "", 0, 0, 0, 1); }, {kBattleStartAccepted}},
      {"continue_battle", [](C& c) { c.RequestContinueBattle(); }, {}},
      {"end_play", [](C& c) { c.RequestEndPlay(); }, {kStageResultReceived, kBattleResultReceived}},
      {"quest_progress_update",
       [](C& c) {
         // The request takes no arguments, so what it sends comes from the game's own state. The
         // quest agents are therefore made anew just before it, after the battle above has ended.
         LobbyContext::RemakeQuestAgents();
         c.RequestQuestProgressUpdate();
       },
       {}},
      {"delete_account", [](C& c) { c.RequestDeleteAccount(); }, {kAccountDeleted}},
  });

  // The other ways in
  Client().SetTestIdPasswd("mira", "a secret");
  for (HandshakeFlow flow : {HandshakeFlow::kPlatformUser, HandshakeFlow::kTestUser, HandshakeFlow::kGuest}) {
    // Without this, the kLoginFinished of the flow before would still be counted, and the wait
    // below would be over before the new login had ended.
    TakeCommands();
    Client().RequestHandshake(flow);
    // Waits for the command that ends a login instead of using Send. The flow is printed as its
    // number, since an enum class has no text of its own.
    ASSERT_TRUE(WaitUntil([] { return Count(kLoginFinished) == 1; })) << static_cast<int>(flow);
  }
  Client().RequestPostLogin();
  EXPECT_TRUE(WaitUntil([] { return Count(kPostLoginFinished) == 1; }));

  // Goes by the types that were really answered and not by the names in the rows. A request added
  // to the catalogue thus fails here until something above sends it.
  for (const ServerRequest* request : GetCatalogue()) {
    EXPECT_TRUE(answers.types.contains(request->type))
        << "Nothing above asks for \"" << request->type << "\": it needs a row there";
  }
}

// Whoever can't pay, or asks for what is not theirs, is told so; the screens hear of it, and nothing changes.
TEST_F(CatalogueTest, RefusesThePoor) {
  // Empties the purses on the server. MakeRich isn't called in this test, so card 6, which a row
  // below looks up, has to come with the login.
  Change([](loopback::Game&, loopback::Player& me) {
    for (const char* purse : {"gold", "spirit_stone", "spirit_stone_from_cash", "premium_ticket",
                              "summon_point", "medal", "play_coin"}) {
      me.One("tbl_balance").Set(purse, 0);
    }
    // With the last refresh set to now, no time has passed in which play coins could have come
    // back.
    me.One("tbl_balance").Set("last_play_coin_refresh_time", kNow);
    me.Clear("tbl_item");
  });
  // Gives the game an answer with which to learn of the empty purses, as the request at the end of
  // MakeRich does for the gifts.
  Client().RequestMailGiftList();
  ASSERT_TRUE(WaitForAnswers());
  // Takes the changes noted for the player so far and drops them, so that the rows below start
  // with none.
  Change([](loopback::Game&, loopback::Player& me) { me.TakeChanges(); });

  constexpr UiCommandType kBox = kShowOneButtonMessageBox;
  // Many rows send the same arguments as in IsKnown, such as character 2 or item 3 twice, so that
  // the empty purse makes the difference. Those that can't be paid for expect one box. Most of
  // those that ask for something that isn't there, like card 999 or no card at all, expect a
  // command of failure or nothing, and then a box would be an error; gift 999 does expect one. An
  // empty list still demands an answer, no box and equal tables.
  Send({
      {"start_play", [](C& c) { c.RequestStartPlay(0, 0, 0, "", 0, 1, 0, 0); }, {kBox}},
      {"continue_battle", [](C& c) { c.RequestContinueBattle(); }, {kBox}},
      {"promote_card",
       [](C& c) { c.RequestPromoteCard(Me().FindCardData(6), 1); },
       {kBox, kCardPromotionFailed}},
      {"promote_card of nobody", [](C& c) { c.RequestPromoteCard(nullptr, 1); }, {kCardPromotionFailed}},
      {"unlock_card_combination_slot", [](C& c) { c.RequestUnlockCardCombinationSlot(2); }, {kBox}},
      {"begin_card_composition of nobody",
       [](C& c) { c.RequestBeginCardComposition(1, 1, 6, 999); },
       {kStartCardSynthesisReplied}},
      {"buy_character", [](C& c) { c.RequestBuyCharacter(2); }, {kBox}},
      {"buy_item", [](C& c) { c.RequestBuyItem(3, 2); }, {kBox}},
      {"buy_gold", [](C& c) { c.RequestBuyGold(1); }, {kBox}},
      {"refill_play_coin", [](C& c) { c.RequestRefillPlayCoin(); }, {kBox}},
      {"use_item of nobody", [](C& c) { c.RequestUseRandomBox(); }, {kItemUseFailed}},
      {"summon_point_gacha", [](C& c) { c.RequestSummonPointGacha(); }, {kBox}},
      {"medal_gacha", [](C& c) { c.RequestMedalGacha(); }, {kBox}},
      {"spirit_stone_gacha", [](C& c) { c.RequestSpiritStoneGacha(0); }, {kBox}},
      {"gacha_2", [](C& c) { c.RequestGacha2(4, 3, -1); }, {kBox}},
      {"use_coupon", [](C& c) { c.RequestUseCoupon("FREE"); }, {kBox, kUseCouponReplied}},
      {"buy_package_step2", [](C& c) { c.RequestBuyPackageStep2_android(99, "x"); }, {}},
      {"magic_stone_gold_gacha", [](C& c) { c.RequestMagicStoneGoldGacha(); }, {kBox}},
      {"magic_stone_equip of nobody", [](C& c) { c.RequestMagicStoneEquip(999, 1); }, {}},
      {"magic_stone_expend", [](C& c) { c.RequestMagicStoneExpend(); }, {kBox}},
      {"recv_gift", [](C& c) { c.RequestRecvGift(999); }, {kBox}},
  });
}

}  // namespace
