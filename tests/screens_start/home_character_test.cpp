/*
 * Tests how the pilot at home answers touches, and how its advice keeps it from answering. The
 * fixture writes a small database and a layout, and Start adds the constants, sets up the managers
 * and puts the pilot into the scene. Each test calls Start first, then touches the pilot and reads
 * the name of the sequence that is running.
 */
#include "game/screens/start/home_character.h"

#include "engine/layout/layout_reader.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/screens/start/home_advice.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;

namespace {

class HomeCharacterTest : public LobbyStage {
 protected:
  // There is only one normal sequence, so even a random choice among them gives "nod". The special
  // ones are two, "spin" and "fly", and their order can be checked.
  HomeCharacterTest() {
    Write("GameRes/ui.xml", R"(<root><ui_list scene_type="lobby"/></root>)");
    Write("GameRes/Db/db_list.xml", "<root><table_name>character_seq_effect</table_name></root>");
    Write("GameRes/Db/character_seq_effect.xml", R"(<root>
      <character_seq_effect id="a" no="1"><character_idx>1</character_idx><type>normal</type><sequence_name>nod</sequence_name></character_seq_effect>
      <character_seq_effect id="b" no="2"><character_idx>1</character_idx><type>special</type><sequence_name>spin</sequence_name></character_seq_effect>
      <character_seq_effect id="c" no="3"><character_idx>1</character_idx><type>special</type><sequence_name>fly</sequence_name></character_seq_effect>
      <character_seq_effect id="d" no="4"><character_idx>1</character_idx><type>advice</type><sequence_name>talk</sequence_name></character_seq_effect></root>)");
    // Only "idle" starts by itself and follows itself. The others last 9, so a Step(10) outlasts
    // any of them.
    Write("pilot.ccbi", R"(<HomeCharacter><sequence name="idle" length="1" next="idle" auto="true"/>
      <sequence name="nod" length="9"/><sequence name="spin" length="9"/><sequence name="fly" length="9"/>
      <sequence name="talk" length="9"/></HomeCharacter>)");
  }
  // They are taken down in the reverse of the order in which Start set them up.
  ~HomeCharacterTest() override {
    LobbyContext::Uninit();
    ClientDb::Uninit();
  }

  // The test's own constants go in front of the common ones. Three touches get a normal answer,
  // the next two a special one, and a touch within 0.1 of the last is refused.
  void Start(const std::string& constants) {
    Write("GameRes/lobby_const.xml",
          "<root>" + constants + R"(<home_character_touch_count>3</home_character_touch_count>
      <home_character_special_action_count>2</home_character_special_action_count>
      <home_character_effect_rejection_time>0.1</home_character_effect_rejection_time>
      <advice_info_cool_time>0.5</advice_info_cool_time></root>)");
    UiManager::Init();
    ClientDb::Init();
    LobbyContext::Init();
    const Ref<engine::Node> root = engine::ReadLayout("pilot.ccbi");
    pilot_ = dynamic_cast<HomeCharacter*>(root.get());
    ASSERT_TRUE(pilot_);
    pilot_->SetCharacterIdx(1);
    scene_->AppendChild(pilot_.get());
  }
  std::string Pose() const { return pilot_->GetTimeline()->GetRunningSequence(); }

  Ref<HomeCharacter> pilot_;
};

TEST_F(HomeCharacterTest, AnswersTouchesAtRandomAndThenWithItsSpecialSeries) {
  Start("");
  std::vector<std::string> poses;
  for (int touch = 0; touch < 6; ++touch) {
    pilot_->TouchHandler();
    poses.push_back(Pose());
    // No time has passed since the first touch, so this one must not count. If it did, the third
    // pose in the list would be "fly" instead of "nod".
    pilot_->TouchHandler();  // too soon
    Step(10);
  }
  // Three normal answers, the series of two, and then the count begins anew.
  EXPECT_THAT(poses, ElementsAre("nod", "nod", "nod", "spin", "fly", "nod"));
  Step(40);
  EXPECT_EQ(Pose(), "idle");
}

TEST_F(HomeCharacterTest, SpeaksAndMeanwhileHearsNoTouch) {
  // Chances outside 0 to 100 leave nothing to the dice: -1 is to rule the gift out, and 101 to
  // make the advice certain.
  Start(R"(<gift_black_market_occurrence_probability_start>-1</gift_black_market_occurrence_probability_start>
    <advice_occurrence_probability>101</advice_occurrence_probability>)");
  HomeAdvice advice;
  LayoutBinder layout;
  advice.Bind(layout);
  layout.FillMembers();
  advice.SetCharacter(pilot_.get());
  advice.TouchCharacter();
  EXPECT_EQ(advice.GetState(), HomeAdvice::kAdvice);
  EXPECT_EQ(Pose(), "talk");
  Step(10);
  advice.TouchCharacter();
  // An ordinary touch would have given "nod".
  EXPECT_EQ(Pose(), "talk");
  // The advice gets its time by hand here: 0.4 is still below the 0.5 of advice_info_cool_time,
  // and 0.6 in all is beyond it.
  advice.Update(0.4f);
  EXPECT_EQ(advice.GetState(), HomeAdvice::kAdvice);
  advice.Update(0.2f);
  EXPECT_EQ(advice.GetState(), HomeAdvice::kNothing);
}

}  // namespace
