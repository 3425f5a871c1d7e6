// What the lobby's pages read: lists and sums made from the tables that the server sends.

#include "engine/base/clock.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "tests/data/game_data_test.h"

namespace {

using ViewsTest = GameDataTest;

// Returns the keys in the order in which the map is walked, so a comparison with a vector checks
// both which entries exist and how they are ordered.
template <class Map>
std::vector<int> Keys(const Map& map) {
  std::vector<int> keys;
  for (const auto& entry : map) keys.push_back(entry.first);
  return keys;
}

TEST_F(ViewsTest, MailAndGiftsFollowTheirRows) {
  StartSession();
  // Fields count from 0. The second mail has 1 in field 4, which keeps it out of the list. The
  // list goes by the id in field 0 (11), not by the key of the record (1).
  Sync(
      "[{'st':{'tn':'tbl_mail','ra':{'1':[11,5,'Hello','Text',0,0,0],'2':[12,6,'Gone','',1,0,0]}}},"
      "{'st':{'tn':'tbl_gift','ra':{'1':[21,5,'Gold','',0,0,3,9,4,500],'2':[22,5,'Card','',0,0,1,7,3,1]}}}]");
  EXPECT_EQ(Keys(Me().GetMailDataList()), std::vector<int>({11}));
  EXPECT_TRUE(Me().GetMailDataList().at(11).unread);
  EXPECT_EQ(Me().GetGiftDataList().at(21).quantity, 500);
  // The gold row does carry a 9 in field 7, the place where the card row has its 7. For gold the
  // view must answer 0 instead of passing that number on.
  EXPECT_EQ(Me().GetGiftDataList().at(21).assetIdx, 0) << "gold has no index";
  EXPECT_EQ(Me().GetGiftDataList().at(22).assetIdx, 7);
  EXPECT_EQ(Me().GetGiftDataList().at(22).assetGrade, 3);
  Me().ClearDirty();

  // An 'sv' sets one field of one record, a 'dr' drops a record, and both name it by its key in
  // the table. Field 5 marks mail 11 as read. The gifts go in two ways: the first loses its
  // record, the second gets the same flag in field 4 that hid mail 12.
  Sync(
      "[{'sv':{'tn':'tbl_mail','k':1,'f':5,'v':1}},{'dr':{'tn':'tbl_gift','k':1}},"
      "{'sv':{'tn':'tbl_gift','k':2,'f':4,'v':1}}]");
  EXPECT_FALSE(Me().GetMailDataList().at(11).unread);
  EXPECT_TRUE(Me().GetGiftDataList().empty());
}

TEST_F(ViewsTest, TellsWhatAnOperationBrought) {
  StartSession();
  Sync(
      "[{'st':{'tn':'tbl_balance','ra':{'1':[100,5]}}},"
      "{'st':{'tn':'tbl_card','ra':{'1':[1,31,1,0,1,0]}}},{'st':{'tn':'tbl_item','ra':{'1':[1,7,2]}}},"
      "{'st':{'tn':'tbl_rune','ra':{'1':[0,0,0,0,0,0]}}}]");
  // The opening stock has to be settled here, so that what is asked below tells only of the second
  // Sync.
  Me().ClearDirty();
  Sync(
      "[{'sv':{'tn':'tbl_balance','k':1,'f':0,'v':150,'m':'reward'}},"
      "{'sv':{'tn':'tbl_card','k':1,'f':5,'v':2,'m':'reward'}},"
      "{'sv':{'tn':'tbl_item','k':1,'f':2,'v':1,'m':'use'}},"
      "{'sr':{'tn':'tbl_rune','k':1,'va':[6,5,4,3,2,1],'m':'gift'}}]");

  std::vector<Asset> reward, use, gift;
  // FindAsset picks the changes by their 'm' and reports differences, not new values. Gold goes
  // from 100 to 150 and gives 50. The card's field 5 goes from 0 to 2 and gives two entries of one
  // card each, not one entry of two.
  Me().FindAsset("reward", reward);
  const Asset spirit{AssetType::kCard, 31, 2, 1};
  EXPECT_EQ(reward, std::vector<Asset>({{AssetType::kGold, 0, -1, 50}, spirit, spirit}));
  Me().FindAsset("use", use);
  // A loss comes back as a negative quantity: the item went from 2 to 1.
  EXPECT_EQ(use, std::vector<Asset>({{AssetType::kItem, 7, -1, -1}}));
  Me().FindAsset("gift", gift);
  // Each half of the rune row belongs to one index and holds its grades from 3 down to 1, while
  // the result counts them up. So 6,5,4 becomes 4,5,6 for index 1, and 3,2,1 becomes 1,2,3 for
  // index 2.
  EXPECT_EQ(gift, std::vector<Asset>({{AssetType::kRune, 1, 1, 4},
                                      {AssetType::kRune, 1, 2, 5},
                                      {AssetType::kRune, 1, 3, 6},
                                      {AssetType::kRune, 2, 1, 1},
                                      {AssetType::kRune, 2, 2, 2},
                                      {AssetType::kRune, 2, 3, 3}}));
  std::vector<int> used, bought;
  Me().GetUsedItemList(used);
  Me().GetBuyedItemList(bought);
  EXPECT_EQ(used, std::vector<int>({7}));
  EXPECT_TRUE(bought.empty());
  EXPECT_EQ(Me().GetItemQuantity(7), 1);
}

TEST_F(ViewsTest, FriendsKeepTheirPlacesAndQuestsTheirProgress) {
  WriteTable("quest", Row("quest", "q1", 1, {{"type", "daily"}}));
  StartSession();
  Sync(
      "[{'st':{'tn':'tbl_game_friend_info','ra':{'1':[1,'zoe',50,10],'2':[2,'adam',0,20]}}},"
      "{'st':{'tn':'tbl_quest','ra':{'1':[31,1,5,0,0,1],'2':[32,1,5,0,1,1]}}}]");
  // The order is that of the records, not of the alphabet: zoe stays before adam.
  EXPECT_EQ(Me().GetFriendUserIdList(), std::vector<std::string>({"zoe", "adam"}));
  EXPECT_EQ(Me().GetLastHireTime("zoe"), 50);
  EXPECT_EQ(Me().GetGameFriendInfoNo("adam"), 2);
  // Somebody who is no friend gets -1 instead of a number.
  EXPECT_EQ(Me().GetGameFriendInfoNo("eve"), -1);
  ASSERT_EQ(Me().GetQuestDataList().size(), 1u) << "a completed quest is none";
  Me().ClearDirty();

  Sync(
      "[{'dr':{'tn':'tbl_game_friend_info','k':1}},"
      "{'sr':{'tn':'tbl_game_friend_info','k':3,'va':[3,'bob',0,30]}},"
      "{'sv':{'tn':'tbl_quest','k':1,'f':3,'v':4}}]");
  // Dropping record 1 moves adam to the front, and the new record 3 goes behind him.
  EXPECT_EQ(Me().GetFriendUserIdList(), std::vector<std::string>({"adam", "bob"}));
  EXPECT_EQ(Me().GetQuestDataList().front().progress, 4);
}

TEST_F(ViewsTest, SynthesisTakesItsTime) {
  std::string places;
  // Places count from 0 but the rows from 1. Each place needs 100 seconds.
  for (int place = 0; place < 3; ++place) {
    places += Row("card_synthesis_ready", "p" + std::to_string(place), place + 1,
                  {{"place", std::to_string(place)}, {"synthesis_time", "100"}});
  }
  WriteTable("card_synthesis_ready", places);
  StartSession();
  const std::string start = std::to_string(kNow - 40), before = std::to_string(kNow - 200);
  // The first three fields are the starts of the places, and 0 means idle. Place 0 began 40
  // seconds ago, so 100 - 40 = 60 remain; place 1 began 200 seconds ago and is done. An idle place
  // also has 0 seconds left, so the remaining time alone can't tell whether something is finished.
  Sync("[{'st':{'tn':'tbl_card_composition','ra':{'1':[" + start + "," + before + ",0,1,2,3,4]}}}]");
  EXPECT_EQ(Me().GetSynthesisRemainTime(0), 60);
  EXPECT_EQ(Me().GetSynthesisRemainTime(2), 0);
  EXPECT_FALSE(Me().IsCompleteCardSynthesis(SynthesisDataType(0)));
  EXPECT_TRUE(Me().IsCompleteCardSynthesis(SynthesisDataType(1)));
  EXPECT_FALSE(Me().IsCompleteCardSynthesis(SynthesisDataType(2))) << "an idle place is not finished";

  // Finished for a price.
  Sync("[{'st':{'tn':'tbl_card_composition_instant','ra':{'1':[" + start + ",1]}}}]");
  EXPECT_TRUE(Me().IsCompleteCardSynthesis(SynthesisDataType(0)));
}

TEST_F(ViewsTest, KeepsTheHundredBestOfTheInsaneLeague) {
  StartSession();
  std::string rows;
  for (int i = 1; i <= 120; ++i) {
    const std::string n = std::to_string(i);
    // Each row but the first brings its own comma, which gives '1':[1,'u1',1],'2':[2,'u2',2] and
    // so on.
    rows += (i > 1 ? ",'" : "'") + n + "':[" + n + ",'u" + n + "'," + n + "]";
  }
  Sync("[{'st':{'tn':'tbl_weekly_league_insane_top_rank','ra':{" + rows + "}}}]");
  ASSERT_EQ(Me().GetWeeklyLeagueInsaneTopRankData().size(), 100u);
  EXPECT_EQ(Me().GetWeeklyLeagueInsaneTopRankData().front().userId, "u120");
  EXPECT_EQ(Me().GetWeeklyLeagueInsaneTopRankData().back().userId, "u21");
  // Of 120 rows the lowest 20 leave the table itself, not just the view.
  EXPECT_FALSE(Me().GetTable("tbl_weekly_league_insane_top_rank")->HasRecord(20));
}

TEST_F(ViewsTest, AnAdviceIsConfirmedOnce) {
  StartSession();
  const char* const advice = "[{'st':{'tn':'tbl_advice','ra':{'1':[10,20,1]}}}]";
  Sync(advice);
  Me().SetConfirmAdviceReward(true);
  // The same row arriving again must not undo the confirmation; only a row with other values does,
  // as the last Sync shows.
  Sync(advice);
  EXPECT_TRUE(Me().GetConfirmAdviceReward()) << "the same advice again";
  Sync("[{'st':{'tn':'tbl_advice','ra':{'1':[30,40,1]}}}]");
  EXPECT_FALSE(Me().GetConfirmAdviceReward());
}

}  // namespace
