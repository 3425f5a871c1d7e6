/*
 * Checks the way of loot from the drop through its fall to the ship that collects it, and the
 * magic that monsters work on it. The fixture writes the constants and drop groups; SpawnPlayer
 * adds the item templates, so it has to run before anything is dropped by group. Items come either
 * from the generator, by group, or directly from SpawnEntity, and the tests then step through the
 * frames and read the events of player and item. The magic tests build on the same fixture and add
 * a caster, whose magic they drive by hand.
 */
#include "game/battle/combat/loot.h"

#include <map>

#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/combat/drop_item_generator.h"
#include "game/battle/combat/drop_item_magic.h"
#include "game/battle/entity/battle_playground.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class LootTest : public BattleStage {
 protected:
  LootTest() {
    // The numbers are chosen for easy sums: an item thrown up at 200 against a gravity of 400
    // reaches its top after 0.5 s, 50 above its start, and shrinking takes 0.5 s as well.
    WriteConstants(R"(
        <drop_item_gravity_acceleration>-400</drop_item_gravity_acceleration>
        <drop_item_init_speed_y>200</drop_item_init_speed_y><drop_item_init_speed_x>90</drop_item_init_speed_x>
        <drop_item_dwindle_time>0.5</drop_item_dwindle_time>
        <player_gold_magnet_range_x>150</player_gold_magnet_range_x>
        <player_gold_magnet_range_y>200</player_gold_magnet_range_y>
        <elemental_drop_correction min_count="1" max_count="3" multiplier_min="0.5" multiplier_max="1" ex_prd_coeff="1000"/>
        <elemental_list>
          <elemental type="normal" entity_template_id="fire" probability="1"/>
          <elemental type="normal_friend" entity_template_id="friend" probability="1"/>
          <elemental type="ex" entity_template_id="fire_ex" probability="1"/>
        </elemental_list>)");
    // A probability of 1 or more is a sure drop: even at the lowest correction of 0.5, 2.5 still
    // gives 1.25. The entry of type "mistake" adds no drops despite its 5.
    WriteResource("GameRes/drop_item_group_table.xml", R"(<root>
        <drop_item_gruop id="fire"><drop_item type="elemental" drop_item_entity_template_id="fire" probability="2.5"/>
        </drop_item_gruop>
        <drop_item_gruop id="items"><drop_item type="item" drop_item_entity_template_id="drop_item_shield" probability="1"/>
        </drop_item_gruop>
        <drop_item_gruop id="rare"><drop_item type="mistake" probability="5"/>
          <drop_item type="elemental" drop_item_entity_template_id="fire" probability="0.6"/></drop_item_gruop></root>)");
  }

  // Besides the player this defines the templates that the drop groups and the elemental list
  // name. The width is that of the box that collects; at 640 an item can't fall past it.
  BattleEntity* SpawnPlayer(int width = 40) {
    Define(R"(<entity_template id="fire" category="drop_item" control_class="drop_item">
          <drop_item_control_data/><lootee type="elemental_fire" amount="1"/>
          <collidee collision_type="circle"><circle_collision_data radius="20"/></collidee></entity_template>
        <entity_template id="fire_ex" src_id="fire"/><entity_template id="friend" src_id="fire"/>
        <entity_template id="drop_item_shield" src_id="fire"/>)");
    return Spawn(R"(<entity_template category="player" control_class="empty_control"><looter/>
        <collider collision_type="box"><box_collision_data width=")" +
                     std::to_string(width) + R"(" height="40"/></collider></entity_template>)",
                 {320, 160});
  }
  static BattleDropItemGenerator& GetGenerator() { return *BattleContext::GetDropItemGenerator(); }
  const BattlePlayground::EntityList& GetItems() {
    return GetPlayground()->GetEntityList(BattleEntityData::kDropItem);
  }
};

TEST_F(LootTest, WhatFallsIsCollected) {
  BattleEntity* player = SpawnPlayer(640);
  BattleEntity* monster = Spawn(R"(<entity_template category="monster" control_class="empty_control">
                 <item_drop drop_item_group_id="fire"/></entity_template>)",
                                {320, 700});
  monster->BroadCastEvent(Destroyed{});
  ASSERT_EQ(GetItems().size(), 1u);
  // The Ref keeps the item alive after it has left the battle, so that its events can still be
  // read.
  const Ref<BattleEntity> item = GetItems().front();
  // The limit of 300 frames, five seconds, ends the loop even if the item is never collected.
  for (int i = 0; i < 300 && item->IsInBattle(); ++i) {
    Step();
    EXPECT_GT(item->GetPositionX(), 0);
    EXPECT_LT(item->GetPositionX(), 640);
  }
  EXPECT_THAT(TakeEvents(player), ElementsAre("added", "lootee prepared 0", "looted 0 1"));
  EXPECT_THAT(TakeEvents(item.get()), Contains("destroyed"));

  // What is destroyed below the ship leaves nothing.
  monster = Spawn(R"(<entity_template category="monster" control_class="empty_control">
                       <item_drop drop_item_group_id="fire"/></entity_template>)",
                  {320, 100});
  monster->BroadCastEvent(Destroyed{});
  Step(2);
  EXPECT_THAT(GetItems(), IsEmpty());
}

TEST_F(LootTest, ATemplateSaysHowLongABuffLastsForWhom) {
  WriteTable("character", R"(<character no="2"><base_character_idx>4</base_character_idx></character>)");
  Begin();
  BattleInitData data;
  // The table leads from character 2 to base index 4, which picks the effect with 9 for the
  // magnet. Gold ignores the effects and keeps its own amount of 5.
  data.character_no = 2;
  BattleContext::SetBattleInitData(data);
  const auto getAmount = [&](const std::string& lootee) {
    return Spawn("<entity_template category='drop_item' control_class='empty_control'>" + lootee +
                 "</entity_template>")
        ->GetLooteeComp()
        ->GetEffectAmount();
  };
  const std::string effects =
      R"(<effect base_character_idx="3" amount="7"/><effect base_character_idx="4" amount="9"/>)";
  EXPECT_EQ(getAmount("<lootee type='magnet' amount='5'>" + effects + "</lootee>"), 9);
  EXPECT_EQ(getAmount("<lootee type='gold' amount='5'>" + effects + "</lootee>"), 5);
}

TEST_F(LootTest, GroupsDropByTheirWeights) {
  BattleEntity* source = SpawnPlayer();
  Spawn(R"(<entity_template id="x" category="monster" control_class="empty_control"/>)");
  int drops = 0;
  for (int i = 0; i < 1000; ++i) {
    GetGenerator().ProcessDropItemGeneration(source, "rare");
    drops += static_cast<int>(GetItems().size());
    // The items leave with the following Step, so each round starts with an empty list and counts
    // only its own drop.
    for (BattleEntity* item : GetItems()) item->BroadCastEvent(Remove{});
    Step();
  }
  // With a chance of 0.6 the count has a standard deviation of about 15.5, so a margin of 50 is
  // more than three times that.
  EXPECT_NEAR(drops, 600, 50);
  GetGenerator().ProcessDropItemGeneration(source, "unknown");
  EXPECT_THAT(GetItems(), IsEmpty());

  // No second item within four seconds.
  GetGenerator().ProcessDropItemGeneration(source, "items");
  GetGenerator().ProcessDropItemGeneration(source, "items");
  EXPECT_EQ(GetItems().size(), 1u);
  // Hands the generator its four seconds without moving the battle on, so the first item is still
  // in the list and makes two with the next.
  GetGenerator().Update(4);
  GetGenerator().ProcessDropItemGeneration(source, "items");
  EXPECT_EQ(GetItems().size(), 2u);
  // With two things in sight elementals are rarer.
  EXPECT_EQ(GetGenerator().ComputeElementalCorrectionMutliplier(), 0.75f);
}

TEST_F(LootTest, ExtraElementalsTakeTheirTime) {
  SpawnPlayer();
  EXPECT_EQ(GetGenerator().SelectElemental(true), "fire");
  // An extra elemental comes only when false is passed, and once drawn it has to wait: the next
  // call gives a normal one, and after eight seconds an extra one is due again.
  EXPECT_EQ(GetGenerator().SelectElemental(false), "fire_ex");
  EXPECT_EQ(GetGenerator().SelectElemental(false), "fire");
  GetGenerator().Update(8);
  EXPECT_EQ(GetGenerator().SelectElemental(false), "fire_ex");
  // Friends join the draw only with this rate set. The extra one has just been drawn, so fifty
  // quick draws give the two normal kinds; the set sorts them for the comparison.
  CommonVars::SetFloat(CommonVars::kFriendCardDamageRate, 1);
  std::set<std::string> drawn;
  for (int i = 0; i < 50; ++i) drawn.insert(GetGenerator().SelectElemental(false));
  EXPECT_THAT(drawn, ElementsAre("fire", "friend"));
}

TEST_F(LootTest, MagnetsDrawThingsToTheShip) {
  BattleEntity* player = SpawnPlayer();
  // The item starts 280 to the right of a ship whose box is 40 wide, so it would miss it without
  // being drawn there.
  BattleEntity* item = SpawnEntity({.templateId = "fire", .position = engine::Vec2{600, 700}});
  CommonVars::SetFloat(CommonVars::kMagnetTime, 1);
  Step();
  CommonVars::SetFloat(CommonVars::kMagnetTime, 0);  // it never lets go again
  for (int i = 0; i < 300 && item->IsInBattle(); ++i) Step();
  EXPECT_THAT(TakeEvents(player), Contains("looted 0 1"));

  // One pilot draws only gold, from near by.
  CommonVars::SetBool(CommonVars::kAttractsGold, true);
  const std::string gold = R"(<entity_template category="drop_item" control_class="drop_item">
      <lootee type="gold" amount="2"/><collidee collision_type="circle"><circle_collision_data radius="5"/></collidee>
      </entity_template>)";
  // The magnet reaches 150 to the side. This item is 120 from the ship at x = 320, the other one
  // 300; both are 40 above it, well within the 200 in height.
  const engine::Ref<BattleEntity> near(Spawn(gold, {440, 200}));
  const engine::Ref<BattleEntity> far(Spawn(gold, {620, 200}));
  Step(240);
  EXPECT_THAT(TakeEvents(near.get()), Contains("destroyed"));
  EXPECT_THAT(TakeEvents(far.get()), Not(Contains("destroyed")));
}

class MagicTest : public LootTest {
 protected:
  BattleEntity* SpawnCaster(const std::string& data) {
    SpawnPlayer();
    Define(R"(<entity_template id="stopper" category="monster" control_class="drop_item_stopper_helper">
                <attackee hp="1"/></entity_template>
              <entity_template id="junk" category="monster" control_class="empty_control"/>)");
    return Spawn(
        "<entity_template category='monster' control_class='empty_control'>"
        "<drop_item_magician_control_data " +
            data + "/></entity_template>",
        {320, 800});
  }
  // Casts in each frame until it is over; gives how many frames that took.
  int Cast(BattleDropItemMagic& magic) {
    // Action is asked once after each frame, as the magic waits for its moment. A result of -1
    // means that it did not finish in 299 frames, which fails the comparisons with the expected
    // count.
    for (int frames = 1; frames < 300; ++frames) {
      Step();
      if (magic.Action()) return frames;
    }
    return -1;
  }
};

TEST_F(MagicTest, ShrinksWhatIsAtItsHeight) {
  auto magic = BattleMagicFactory::Create(SpawnCaster("magic_type='dwindle' dwindling_scale='0.4'"));
  BattleEntity* item = SpawnEntity({.templateId = "fire", .position = engine::Vec2{320, 600}});
  // The cast is over when the item is at the top of its flight, 200 / 400 = 0.5 s or 30 frames
  // after its start.
  EXPECT_NEAR(Cast(*magic), 30, 1);
  EXPECT_FALSE(magic->Action());  // it is enchanted already
  // Half of the 0.5 s has passed, so the scale is halfway from 1 to 0.4. Twenty frames more go
  // beyond the end, where it stays at 0.4 while the item falls on.
  Step(15);
  EXPECT_NEAR(item->GetScale(), 0.7f, 0.03f);
  const float height = item->GetPositionY();
  Step(20);
  EXPECT_EQ(item->GetScale(), 0.4f);
  EXPECT_EQ(item->GetCollisionScaleX(), 0.4f);
  EXPECT_LT(item->GetPositionY(), height);
}

TEST_F(MagicTest, TurnsThingsIntoOthers) {
  auto magic = BattleMagicFactory::Create(
      SpawnCaster("magic_type='change' dwindling_scale='0.2' spawn_template_id='junk'"));
  BattleEntity* item = SpawnEntity({.templateId = "fire", .position = engine::Vec2{320, 600}});
  // About 30 frames to the top and 30 for the shrinking; only then is the item destroyed and the
  // new thing put in its place.
  EXPECT_NEAR(Cast(*magic), 62, 2);
  EXPECT_THAT(TakeEvents(item), Contains("destroyed"));
  EXPECT_EQ(GetPlayground()->GetEntity("junk")->GetPosition(), item->GetPosition());
}

TEST_F(MagicTest, HoldsThingsUntilTheStopperIsDestroyed) {
  auto magic =
      BattleMagicFactory::Create(SpawnCaster("magic_type='stop' stop_fire_elemental='true' "
                                             "max_stop_pos_y='900' stopper_helper_template_id='stopper'"));
  BattleEntity* item = SpawnEntity({.templateId = "fire", .position = engine::Vec2{320, 600}});
  EXPECT_NEAR(Cast(*magic), 30, 1);
  // The height is read one frame after the cast, when the item is already held.
  Step();
  const float height = item->GetPositionY();
  Step(30);
  EXPECT_EQ(item->GetPositionY(), height);
  EXPECT_FALSE(magic->Action());
  // The stopper has a single hit point, so this destroys it and frees the item.
  GetPlayground()->GetEntity("stopper")->BroadCastEvent(Damaged{1, false, -1});
  Step(4);
  EXPECT_GT(item->GetPositionY(), height);  // thrown up again
  // Thrown at 200 again, the item is 200 * 1.5 - 200 * 1.5 * 1.5 = -150 from the held height after
  // 1.5 s, so it is below it.
  Step(90);
  EXPECT_LT(item->GetPositionY(), height);
  EXPECT_EQ(BattleMagicFactory::Create(SpawnCaster("magic_type='other'")), nullptr);
}

}  // namespace
