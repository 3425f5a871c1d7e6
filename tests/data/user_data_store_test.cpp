/*
 * Checks how synced replies change a player's tables and what those tables remember. Operations
 * set, delete or clear rows, optionally under a modifier name, and each value can be asked for its
 * latest state, its state at the last ClearDirty, or what one modifier did. Deleted rows stay
 * readable until the marks are cleared. The later tests send malformed or extreme replies and look
 * at the dirty marks and the Outbox to see that nothing else moved.
 */
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "tests/data/game_data_test.h"

namespace {

class UserDataStoreTest : public GameDataTest {
 protected:
  // Needs a row in tbl_balance, so a test syncs one first. Field 0 under key 1, which SetGold
  // writes, is this value.
  const UserData::Value& Gold() { return *Me().GetTable("tbl_balance")->GetSingleRecord()->GetValue("gold"); }
  static std::string SetGold(int gold, const std::string& modifier) {
    return "[{'sv':{'tn':'tbl_balance','k':1,'f':0,'v':" + std::to_string(gold) + ",'m':'" + modifier +
           "'}}]";
  }
};

// Each operation of a reply can be asked for what it did, and no write is lost.
TEST_F(UserDataStoreTest, RemembersWhatEachOperationWrote) {
  StartSession();
  Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[100]}}}]");
  Me().ClearDirty();
  EXPECT_FALSE(Me().IsDirty());

  // Gold goes from 100 to 130 and then to 80. The general previous value stays at the cleared 100,
  // while "tax" remembers the 130 it found.
  Sync(SetGold(130, "basic_battle_reward"));
  Sync(SetGold(80, "tax"));
  EXPECT_EQ(Gold().GetInt(), 80);
  EXPECT_EQ(Gold().GetPrevInt(), 100);
  EXPECT_EQ(Gold().GetInt("basic_battle_reward"), 130);
  EXPECT_EQ(Gold().GetPrevInt("basic_battle_reward"), 100);
  EXPECT_EQ(Gold().GetPrevInt("tax"), 130);

  // The second "tax" write changes its value to 70, but its previous value remains 130 from its
  // first write, not the 80 in between.
  Sync(SetGold(70, "tax"));
  EXPECT_EQ(Gold().GetInt("tax"), 70);
  EXPECT_EQ(Gold().GetPrevInt("tax"), 130);
  // A write without a name moves only the latest value; what "tax" wrote can still be read.
  Sync(SetGold(60, ""));
  EXPECT_EQ(Gold().GetInt(), 60);
  EXPECT_EQ(Gold().GetInt("tax"), 70);
  Sync(SetGold(90, "basic_battle_reward"));
  EXPECT_EQ(Gold().GetInt(), 90) << "the last write counts, whoever wrote first";

  EXPECT_FALSE(Gold().IsDirty("other"));
  // For a modifier that wrote nothing, both reads give -1 instead of falling back to the latest
  // value.
  EXPECT_EQ(Gold().GetInt("other"), -1);
  EXPECT_EQ(Gold().GetPrevInt("other"), -1);

  Me().ClearDirty();
  EXPECT_EQ(Gold().GetInt(), 90);
  // Clearing makes the latest value the new starting point, so both reads give 90.
  EXPECT_EQ(Gold().GetPrevInt(), 90);
  EXPECT_FALSE(Gold().IsDirty("tax"));
  EXPECT_FALSE(Me().IsDirty());
}

TEST_F(UserDataStoreTest, RowsTakeWhatFits) {
  StartSession();
  Sync(
      "[{'st':{'tn':'tbl_quest','ra':{'3':[1,2.5,'x',4294967296],'7':[1,2,3,4,true,1,99,98]},'m':'gift'}},"
      "{'st':{'tn':'tbl_mail','ra':{'1':[1,2,5]}}}]");
  const UserData::Table& quests = *Me().GetTable("tbl_quest");
  const UserData::Record& first = *quests.GetRecord(3);
  EXPECT_EQ(first.GetInt("no"), 1);
  EXPECT_EQ(first.GetValue("no")->GetPrevInt("gift"), 0);
  // None of 2.5, a text and 4294967296 fits a 32-bit integer, so these fields are skipped, while
  // the 1 in front of them is kept.
  for (const char* field : {"idx", "recv_time", "progress"}) EXPECT_FALSE(first.IsFieldDirty(field)) << field;
  EXPECT_TRUE(quests.GetRecord(7)->GetBool("new")) << "a number other than 0 is true";
  // With two rows in the table, the single record is the one under key 7, not the first one.
  EXPECT_EQ(quests.GetSingleRecord(), quests.GetRecord(7));
  EXPECT_EQ(quests.FindRecord("no", 1), &first);
  EXPECT_EQ(quests.FindRecord("no", 5), nullptr);
  // An unknown field gives null just like a value that no row holds.
  EXPECT_EQ(quests.FindRecord("nothing", 5), nullptr);

  const UserData::Record& mail = *Me().GetRecord("tbl_mail", 1);
  // A text field that has received no text holds this placeholder rather than an empty string.
  EXPECT_EQ(mail.GetString("title"), "invalid string");
  EXPECT_EQ(Me().GetTable("tbl_card")->GetFieldIndex("grade6_cnt"), 14);
  EXPECT_EQ(Me().GetTableMap().size(), 55u);
  // Row 3 brought only four values and never reached "new", so only row 7 is found.
  EXPECT_EQ(Me().QueryDirty("tbl_quest", "new", "no").size(), 1u);
  EXPECT_TRUE(Me().QueryDirty("nothing", "new", "no").empty());
}

TEST_F(UserDataStoreTest, AppliesOperationsInOrder) {
  StartSession();
  const UserData::Table& cards = *Me().GetTable("tbl_stage");
  Sync("[{'st':{'tn':'tbl_stage','ra':{'1':[1,10,1],'2':[2,20,2]}}}]");
  Me().ClearDirty();

  // Cleared and set again: the rows are new ones.
  Sync(
      "[{'ct':{'tn':'tbl_stage'},'st':{'tn':'tbl_stage','ra':{'9':[9]}}},"
      "{'st':{'tn':'tbl_stage','ra':{'1':[1,11]}}}]");
  // Row 9 was set in the same entry that clears the table and does not outlast it. Only row 1 from
  // the next entry remains.
  EXPECT_EQ(cards.GetRecordCount(), 1);
  EXPECT_EQ(cards.GetRecord(1)->GetInt("stage_idx"), 11);
  // 0 and not the old 10, because clearing dropped the former row 1 with its history.
  EXPECT_EQ(cards.GetRecord(1)->GetValue("stage_idx")->GetPrevInt(), 0);
  Me().ClearDirty();

  // Deleted rows can be read until the marks are cleared; setting a row again revives it, a value does not.
  Sync(
      "[{'sr':{'tn':'tbl_stage','k':'2','va':[2,20,2]}},{'sr':{'tn':'tbl_stage','k':3,'va':[3,30,3]}},"
      "{'dr':{'tn':'tbl_stage','k':1}},{'dr':{'tn':'tbl_stage','k':2}},"
      "{'sr':{'tn':'tbl_stage','k':2,'va':[2,21]}},{'dr':{'tn':'tbl_stage','k':3},'sv':{'tn':'tbl_stage','k':"
      "3,'f':1,'v':31}}]");
  EXPECT_TRUE(cards.GetRecord(1)->IsReserveDeleted());
  // A deleted row counts as dirty for whatever modifier is asked.
  EXPECT_TRUE(cards.GetRecord(1)->IsDirty("any"));
  // The value reached the deleted row, yet row 3 still disappears at the next ClearDirty.
  EXPECT_EQ(cards.GetRecord(3)->GetInt("stage_idx"), 31);
  Me().ClearDirty();
  EXPECT_FALSE(cards.HasRecord(1));
  EXPECT_FALSE(cards.HasRecord(3));
  // Row 2 was deleted and then set again in the same reply, so it survives with the later value.
  EXPECT_EQ(cards.GetRecord(2)->GetInt("stage_idx"), 21);
}

// Nothing that a reply may hold by mistake changes a value or marks a table.
TEST_F(UserDataStoreTest, LeavesMalformedOperationsAlone) {
  StartSession();
  Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[100,50]}}}]");
  Me().ClearDirty();
  // The reply above posted commands of its own, which would fail the emptiness checks in the loop.
  Outbox::Get() = {};
  // Each text takes the place of the operations array, from values that are no array at all to
  // operations with one part missing or of the wrong type. None may mark a value or post a
  // command.
  const char* const kOperations[] = {"7",
                                     "null",
                                     "{}",
                                     "[[]]",
                                     "[1,null,'x',{}]",
                                     "[{'xx':{'tn':'tbl_balance'}}]",
                                     "[{'ct':1}]",
                                     "[{'ct':{'tn':3}}]",
                                     "[{'ct':{}}]",
                                     "[{'ct':{'tn':'tbl_unknown'}}]",
                                     "[{'st':{'tn':'tbl_balance'}}]",
                                     "[{'st':{'tn':'tbl_balance','ra':[[1]]}}]",
                                     "[{'st':{'tn':['tbl_balance'],'ra':{'1':[1]}}}]",
                                     "[{'sr':{'tn':'tbl_balance','k':1}}]",
                                     "[{'sr':{'tn':'tbl_balance','k':1,'va':{'0':1}}}]",
                                     "[{'dr':{'tn':'tbl_balance'}}]",
                                     "[{'dr':{'tn':'tbl_balance','k':'1'}}]",
                                     "[{'sv':{'tn':'tbl_balance','k':'1','f':0,'v':1}}]",
                                     "[{'sv':{'tn':'tbl_balance','f':0,'v':1}}]"};
  for (const char* operations : kOperations) {
    Sync(operations);
    EXPECT_FALSE(Me().IsDirty()) << operations;
    EXPECT_TRUE(Outbox::Get().commands.empty()) << operations;
  }

  // These name a table, so its views are made anew, but no value changes.
  for (const char* operations :
       {"[{'sv':{'tn':'tbl_balance','k':1,'f':99,'v':1}}]",
        "[{'sv':{'tn':'tbl_balance','k':1,'f':-1,'v':1}}]", "[{'sv':{'tn':'tbl_balance','k':1,'f':0}}]",
        "[{'sv':{'tn':'tbl_balance','k':5,'f':0,'v':1}}]", "[{'dr':{'tn':'tbl_balance','k':5}}]",
        "[{'st':{'tn':'tbl_balance','ra':{'1':4,'2':null}}}]",
        "[{'sr':{'tn':'tbl_balance','k':1,'va':['x',null]}}]"}) {
    Sync(operations);
    EXPECT_FALSE(Me().IsDirty()) << operations;
  }

  // Odd keys and modifiers are read as far as they go.
  Sync(
      "[{'sr':{'tn':'tbl_stage','va':[1]}},{'st':{'tn':'tbl_stage','ra':{' "
      "-12x':[2],'99999999999':[3]},'m':5}}]");
  const UserData::Table& stages = *Me().GetTable("tbl_stage");
  // A row sent without a key lands under 0, and " -12x" is read as -12. The third row comes from
  // the key too large for an int; only its presence is checked, not where it ends up.
  EXPECT_TRUE(stages.HasRecord(0));
  EXPECT_TRUE(stages.HasRecord(-12));
  EXPECT_EQ(stages.GetRecordCount(), 3);
  LobbyContext::SyncUserDatasFromServer(Parse("[]"));
  // Entries that are no object, have a numeric user id or lack the operations are passed over, and
  // no player "x" is created for the last one.
  LobbyContext::SyncUserDatasFromServer(
      Parse("{'user_sync_array':[4,{'user_id':7,'sync_array':[]},{'user_id':'x'}]}"));
  EXPECT_FALSE(LobbyContext::ExistUserData("x"));
}

// Gains list one entry a copy, so a wrong count would fill the memory.
TEST_F(UserDataStoreTest, SurvivesAbsurdNumbers) {
  StartSession();
  Sync(
      "[{'sr':{'tn':'tbl_card','k':1,'va':[1,1,1,0,2147483647],'m':'gacha'}},"
      "{'st':{'tn':'tbl_balance','ra':{'1':[0,2147483647,2147483647]}}}]");
  std::vector<Asset> gains;
  Me().FindAsset("gacha", gains);
  // The card count of 2147483647 would ask for as many entries; the list stops at 1000.
  EXPECT_EQ(gains.size(), 1000u);
  // The two stone counts together exceed the range of an int. The call only has to return; its
  // result is not checked.
  Me().GetSpiritStone();
}

TEST_F(UserDataStoreTest, TellsWhatAnAchievementNeeds) {
  StartSession();
  Sync("[{'st':{'tn':'tbl_achievement','ra':{'1':[1,5],'2':[3,5],'3':[3,6],'4':[9,9]}}}]");
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kAcquiredGoldChanged), 1);
  // Both come from one reply, so repeated commands are not merged into one.
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kAcquiredCardsChanged), 2);
}

// Nobody else clears the marks of other players' data.
TEST_F(UserDataStoreTest, ForgetsOtherPlayersOldMarks) {
  StartSession();
  Sync("[{'st':{'tn':'tbl_boss','ra':{'1':[1],'2':[2]}}}]", "friend");
  Sync("[{'dr':{'tn':'tbl_boss','k':1}}]", "friend");
  const UserData::Table& bosses = *LobbyContext::GetUserData("friend")->GetTable("tbl_boss");
  // Row 1 is only marked as deleted here and still counts.
  EXPECT_EQ(bosses.GetRecordCount(), 2);
  Sync("[{'sr':{'tn':'tbl_boss','k':3,'va':[3]}}]", "friend");
  // The next reply first clears the old marks, which removes row 1, and then adds row 3, so the
  // count is 2 again.
  EXPECT_EQ(bosses.GetRecordCount(), 2);
  EXPECT_FALSE(bosses.HasRecord(1));
}

}  // namespace
