/*
 * Checks how the battle's constants are read from XML, including lists, backgrounds and magic
 * stones, and what stands in for values that are absent. The design size and the constants are set
 * before the battle begins, and the results are then read from the one shared BattleConst.
 */
#include "game/battle/battle_const.h"

#include "engine/base/director.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;

TEST_F(BattleStage, ReadsTheBattlesConstants) {
  // Must come before Begin, since a speed is scaled by this width: 300 x 1.5 = 450. The closing
  // time stays 2.
  engine::Director::Get().SetDesignSize(960, 1440);  // 1.5 times as wide as the data's window
  WriteConstants(R"(<precache>true</precache><drop_item_init_speed_y>300</drop_item_init_speed_y>
      <close_battle_time>2</close_battle_time><drop_gold_lv3_ammount>25</drop_gold_lv3_ammount>
      <battle_test_card_combination_no_list>3,,7</battle_test_card_combination_no_list>
      <elemental_list><elemental type="ex_friend" entity_template_id="drop" probability="0.5"/></elemental_list>
      <background_list><background id="sea" darkened_color_multiplier="0.4"><background_layer speed="20">
        <tile file="a.png"/><tile file="b.ccbi"/></background_layer></background><background id="sky"/></background_list>
      <use_magic_stone_data>
        <magic_stone element="water" grade="ss"/><magic_stone element="earth" grade="s"/>
        <magic_stone element="water" grade="a"><ability/><ability><no>4</no><value1>1.5</value1></ability></magic_stone>
      </use_magic_stone_data>)");
  Begin();
  const BattleConst& constants = BattleConst::Get();
  EXPECT_TRUE(constants.precache);
  // Constants that the data does not name come out as false or 0.
  EXPECT_FALSE(constants.show_profiler);
  EXPECT_EQ(constants.phase_max, 0);
  EXPECT_EQ(constants.drop_item_init_speed_y, 450);
  EXPECT_EQ(constants.close_battle_time, 2);
  EXPECT_EQ(constants.GetGoldAmount(3), 25);
  EXPECT_EQ(constants.GetGoldAmount(6), 0);
  // The empty place between the two commas is skipped and does not become a 0.
  EXPECT_THAT(constants.battle_test_card_combination_no_list, ElementsAre(3, 7));
  EXPECT_EQ(constants.elemental_list.at(0).type, BattleConst::Elemental::kExFriend);
  EXPECT_THAT(constants.FindBackground("sea")->layers.at(0).files, ElementsAre("a.png", "b.ccbi"));
  // An unknown id falls back to the first background in the list.
  EXPECT_EQ(constants.FindBackground("unknown"), constants.FindBackground("sea"));

  // Of three stones one is left: the later water stone with grade a. Of its two abilities, the
  // empty one is not counted.
  ASSERT_EQ(constants.use_magic_stone_data.size(), 1u);
  const auto& [card, stone] = *constants.use_magic_stone_data.begin();
  EXPECT_EQ(card, BattleSkillType::kWaterCard);
  EXPECT_EQ(stone.grade, MagicStoneRankType::kA);
  ASSERT_EQ(stone.abilities.size(), 1u);
  EXPECT_EQ(stone.abilities[0].ability_no, 4);
  EXPECT_EQ(stone.abilities[0].value1, 1.5f);
}

}  // namespace
