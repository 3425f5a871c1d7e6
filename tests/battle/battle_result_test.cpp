/*
 * Checks that battle results, score blocks and rewards come back unchanged from where they are
 * kept: a text, the counters of CommonVars and a stream. The text is JSON that is passed through
 * XOR and then base64, and one test undoes both layers to turn back the version number. MakeResult
 * supplies the filled result that is written, and also the filled target that a failed or partial
 * read has to clear.
 */
#include "game/battle/battle_result.h"

#include <gtest/gtest.h>

#include "game/app/common_vars.h"
#include "game/app/data_stream.h"
#include "game/app/util_crypto.h"
#include "game/app/util_json.h"

namespace {

BattleResult MakeResult() {
  BattleResult result;
  result.phase5 = {100, 20, 30, 1, 2, 3, 4, 5};
  result.phase1020.basicScore = 7;
  result.total.gradeScore = 9;
  result.is_raid = result.use_random_card = true;
  result.perfect_game_combination_no = 11;
  result.play_battle_type = 13;
  result.gold = 500;
  // This is a JSON array whose one string is an escaped quote. It comes back whole only if its
  // quotes and backslash survive being stored inside another JSON text.
  result.quest_progress_update = "[\"\\\"\"]";
  result.card3 = {8, 2};
  result.stage_grade = 4;
  return result;
}

TEST(BattleResult, ComesBackAsItWasStored) {
  std::string text;
  MakeResult().WriteTo(text);
  BattleResult result;
  result.ReadFrom(text);
  EXPECT_EQ(result.phase5, MakeResult().phase5);
  // The total is 100 + 20 + 30. The five counts behind them do not enter it, or it would be 165.
  EXPECT_EQ(result.phase5.GetTotalScore(), 150);
  EXPECT_EQ(result.phase1020.basicScore, 7);
  EXPECT_EQ(result.total.gradeScore, 9);
  EXPECT_TRUE(result.is_raid && result.use_random_card);
  EXPECT_EQ(result.perfect_game_combination_no, 11);
  EXPECT_EQ(result.play_battle_type, 13);
  EXPECT_EQ(result.gold, 500);
  EXPECT_EQ(result.quest_progress_update, MakeResult().quest_progress_update);
  EXPECT_EQ(result.card3.no, 8);
  EXPECT_EQ(result.stage_grade, 4);
}

TEST(BattleResult, ReadsWhatOlderVersionsStored) {
  std::string text;
  MakeResult().WriteTo(text);
  rapidjson::Document document;
  // XOR with the same key undoes itself, so one function serves for opening the text here and for
  // closing it again below.
  document.Parse(Util::XOROperation(base64_decode(text)).c_str());
  document["version"] = 4;
  // The target starts full, so the zeros expected below show that reading resets what a version 4
  // text does not supply.
  BattleResult result = MakeResult();
  result.ReadFrom(base64_encode(Util::XOROperation(Util::ToPrettyJson(document))));
  EXPECT_EQ(result.phase5.basicScore, 100);
  EXPECT_EQ(result.perfect_game_combination_no, 11);
  EXPECT_EQ(result.play_battle_type, 1);
  EXPECT_EQ(result.phase1020, BattleScoreData());
  EXPECT_FALSE(result.use_random_card);
  EXPECT_EQ(result.card3.no + result.stage_grade, 0);
}

TEST(BattleResult, BrokenTextIsAnEmptyResult) {
  // The last text is well-formed base64 and fails only after decoding, the others before that.
  for (const char* text : {"", "?", "YWJj"}) {
    BattleResult result = MakeResult();
    result.ReadFrom(text);
    EXPECT_EQ(result.gold, 0);
    EXPECT_EQ(result.phase5, BattleScoreData());
  }
}

TEST(BattleScoreData, SharesTheCountersOfTheRunningBattle) {
  const BattleScoreData score = {1, 2, 3, 4, 5, 6, 7, 8};
  score.WriteToCommonVars();
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kSsGradeCount), 5);
  BattleScoreData read;
  read.ReadFromCommonVars();
  EXPECT_EQ(read, score);
  // The counters are global and would otherwise still hold these scores in the next test.
  CommonVars::Release();
}

TEST(BattleResultReward, TravelsInAStream) {
  // The lengths are four bytes a number: kinds 0 and 1 send the kind and both values, kind 2 drops
  // the second, kind 3 sends the kind alone.
  for (auto [kind, length] : {std::pair(0, 12), {1, 12}, {2, 8}, {3, 4}}) {
    DataStream stream;
    BattleResultReward{kind, 5, 6}.WriteToStream(&stream);
    EXPECT_EQ(stream.GetLength(), length);
    stream.Rewind();
    BattleResultReward reward;
    reward.LoadFromStream(&stream);
    EXPECT_EQ(reward.kind, kind);
    EXPECT_EQ(reward.value1, kind < 3 ? 5 : 0);
    EXPECT_EQ(reward.value2, kind < 2 ? 6 : 0);
  }
}

}  // namespace
