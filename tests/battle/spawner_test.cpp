/*
 * Checks spawners through the events and frames their owner receives: a switch event starts or
 * stops them, updates carry their delays and repeats, and the shots appear in the playground's
 * list in the order of their birth. The tests read that list by index and so depend on this order.
 * One shot template serves most tests, and its species lets a spawner count the living.
 */
#include "game/battle/spawn/spawner.h"

#include "game/battle/entity/battle_playground.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;
using testing::Gt;
using testing::IsEmpty;
using testing::SizeIs;

class SpawnerTest : public BattleStage {
 protected:
  void SetUp() override {
    Define(R"(<entity_template id="shot" category="monster_attack" species="shots"
                control_class="empty_control"/>)");
  }

  // Somebody at (100, 200), turned by 90 degrees, with these spawners.
  BattleEntity* SpawnOwner(const std::string& spawners, const std::string& list = "") {
    return Spawn(
        "<entity_template category='monster' control_class='empty_control'><attackee hp='100'/>"
        "<spawner_list " +
            list + ">" + spawners + "</spawner_list></entity_template>",
        {.position = engine::Vec2{100, 200}, .rotation = 90.f});
  }
  const BattlePlayground::EntityList& GetShots() {
    return GetPlayground()->GetEntityList(BattleEntityData::kMonsterAttack);
  }
  int CountShots() { return static_cast<int>(GetShots().size()); }
  // After how many frames of a tenth of a second the number of shots grew, within so many.
  std::vector<int> GetBirthFrames(int frames) {
    // Frames count from 1, and a frame with several births appears once, since only the numbers
    // before and after it are compared.
    std::vector<int> births;
    for (int i = 1; i <= frames; ++i) {
      const int before = CountShots();
      Step(1, 0.1f);
      if (CountShots() > before) births.push_back(i);
    }
    return births;
  }
};

constexpr SwitchSpawner kOn{SwitchSpawner::kAll, true}, kOff{SwitchSpawner::kAll, false};

TEST_F(SpawnerTest, RepeatsWithItsDelays) {
  BattleEntity* owner = SpawnOwner(
      "<spawner spawn_template_id='shot' repeat_count='3' delay_before='0.95' delay_after='2'/>"
      "<spawner spawn_template_id='shot'/>");
  EXPECT_THAT(GetBirthFrames(20), IsEmpty());
  owner->BroadCastEvent(SwitchSpawner{0, true});
  EXPECT_TRUE(owner->GetSpawnerComps()[0]->IsRunning());
  // What a frame overshoots is carried over: births are due at 0.95 and then 2 + 0.95 later each
  // time, at 3.9 and 6.85, so in frames 10, 39 and 69. Delays rounded up one by one would give 10,
  // 40 and 70.
  EXPECT_THAT(GetBirthFrames(100), ElementsAre(10, 39, 69));
  EXPECT_FALSE(owner->GetSpawnerComps()[0]->IsRunning());
}

TEST_F(SpawnerTest, FansOutAroundItsOwner) {
  BattleEntity* owner = SpawnOwner(
      "<spawner spawn_template_id='shot' generate_count_per_spawn='3' spawn_angle='60' pos_y='10' rot='5'/>"
      "<spawner spawn_template_id='shot' use_entity_pos='false' use_entity_rot='false' pos_y_inv='60'/>");
  owner->BroadCastEvent(kOn);
  std::vector<float> rotations;
  for (const BattleEntity* shot : GetShots()) rotations.push_back(shot->GetRotation());
  // The fan of 60 is centred on 90 + 5 = 95 in steps of 30. The last shot ignores the owner's
  // rotation and keeps 0.
  EXPECT_THAT(rotations, ElementsAre(65, 95, 125, 0));
  EXPECT_NEAR(GetShots()[1]->GetPositionX(), 110, 1e-3f);  // ahead of one who looks to the right
  EXPECT_NEAR(GetShots()[1]->GetPositionY(), 200, 1e-3f);
  // pos_y_inv counts down from 960: 960 - 60 = 900. The index 1 below is that of the spawner in
  // its list, not of the shot.
  EXPECT_EQ(GetShots()[3]->GetPosition(), engine::Vec2(0, 900));
  EXPECT_EQ(GetShots()[3]->GetSpawnedIndex(), 1);
}

TEST_F(SpawnerTest, FiresByItselfWhileItsOwnerIsWeak) {
  BattleEntity* owner =
      SpawnOwner("<spawner spawn_template_id='shot' max_hp='50' delay_after='0.24'/>", "auto_spawn='true'");
  owner->BroadCastEvent(kOn);  // hears nothing
  EXPECT_THAT(GetBirthFrames(10), IsEmpty());
  // Leaves exactly 50 of 100 hp, which max_hp still includes. Births are then due at 0, 0.24, 0.48
  // and 0.72 seconds and show in frames 1, 3, 5 and 8.
  owner->BroadCastEvent(Damaged{50, false, -1});
  EXPECT_THAT(GetBirthFrames(8), ElementsAre(1, 3, 5, 8));
  owner->BroadCastEvent(Destroyed{});
  EXPECT_THAT(GetBirthFrames(10), IsEmpty());
}

TEST_F(SpawnerTest, WaitsUntilFewerOfASpeciesLive) {
  BattleEntity* owner = SpawnOwner(
      "<spawner spawn_template_id='shot' repeat_count='-1' species_count_limit_on_stage='2' "
      "count_species='shots'/>");
  owner->BroadCastEvent(kOn);
  Step(10);
  EXPECT_THAT(GetShots(), SizeIs(2));
  // The endless repeat waits at the limit and does not end there, so a gap is filled while the
  // spawner is on. After kOff it stays open.
  GetShots()[0]->BroadCastEvent(Remove{});
  Step(2);
  EXPECT_THAT(GetShots(), SizeIs(2));
  owner->BroadCastEvent(kOff);
  GetShots()[0]->BroadCastEvent(Remove{});
  Step(2);
  EXPECT_THAT(GetShots(), SizeIs(1));
}

TEST_F(SpawnerTest, NeverHangs) {
  BattleEntity* endless = SpawnOwner("<spawner spawn_template_id='shot' repeat_count='-1'/>");
  endless->BroadCastEvent(kOn);
  // Without a delay the repeats would never use up an update, so the switch makes one and each
  // frame one more: 1 + 3 = 4.
  EXPECT_EQ(CountShots(), 1);  // one in each update
  Step(3);
  EXPECT_EQ(CountShots(), 4);
  endless->BroadCastEvent(kOff);

  // Two billion rounds of nothing must neither hold up the call nor add to the 4.
  SpawnOwner("<spawner spawn_template_id='shot' repeat_count='2000000000' generate_count_per_spawn='0'/>")
      ->BroadCastEvent(kOn);
  EXPECT_EQ(CountShots(), 4);
  BattleEntity* greedy = SpawnOwner(
      "<spawner spawn_template_id='shot' repeat_count='2000000000' generate_count_per_spawn='2000000000'/>");
  // Here the full playground is the limit: it stops the spawner, with a single problem reported
  // and not one for each lost shot.
  greedy->BroadCastEvent(kOn);
  EXPECT_TRUE(GetPlayground()->IsFull());
  EXPECT_FALSE(greedy->GetSpawnerComps()[0]->IsRunning());
  EXPECT_THAT(TakeProblems(), SizeIs(1));
}

TEST_F(SpawnerTest, ADestroyedOwnerStillLeavesSomethingBehind) {
  BattleEntity* owner = SpawnOwner("<spawner spawn_template_id='shot'/>");
  owner->BroadCastEvent(Destroyed{});
  // The switch still works after the owner's end, unlike auto_spawn, which falls silent at
  // Destroyed.
  owner->BroadCastEvent(kOn);
  EXPECT_EQ(CountShots(), 1);
}

TEST_F(SpawnerTest, AttachesToWhomItShould) {
  BattleEntity* player = Spawn(R"(<entity_template category="player" control_class="empty_control">
      <collidee collision_type="box"><box_collision_data width="40" height="20"/></collidee></entity_template>)");
  BattleEntity* owner = SpawnOwner(
      "<spawner spawn_template_id='shot' attach_to_maker='true' pos_x='7'/>"
      "<spawner spawn_template_id='shot' attach_to_last_attack_entity='true'/>"
      "<spawner spawn_template_id='shot' attach_to_player='true' use_random_offset_by_collidee='true' "
      "generate_count_per_spawn='50'/>");
  owner->BroadCastEvent(kOn);
  Step();
  EXPECT_EQ(GetShots()[0]->GetMaster(), owner);
  // The owner is turned by 90 degrees, yet pos_x 7 stays along x for an attached shot.
  EXPECT_EQ(GetShots()[0]->GetPosition(), engine::Vec2(107, 200));
  EXPECT_EQ(GetShots()[1]->GetMaster(), owner);  // it hit nobody yet
  EXPECT_EQ(GetShots()[2]->GetMaster(), player);
  EXPECT_EQ(GetShots()[2]->GetMaker(), owner);
  float farthest = 0;
  // The box of 40 by 20 allows 20 and 10 to each side. If spread evenly, about half of the 50 lie
  // beyond 10 in x, so the check after the loop fails only by an extreme chance.
  for (int i = 2; i < 52; ++i) {
    const engine::Vec2 offset = GetShots()[i]->GetPosition() - player->GetPosition();
    EXPECT_LE(std::abs(offset.x), 20);
    EXPECT_LE(std::abs(offset.y), 10);
    farthest = std::max(farthest, std::abs(offset.x));
  }
  EXPECT_THAT(farthest, Gt(10));
}

TEST_F(SpawnerTest, ItsCompanionGoesOverToTheHeir) {
  Define(R"(<entity_template id="look" category="monster_visual_slave" control_class="empty_control"/>
            <entity_template id="heir" category="monster" control_class="empty_control"><visual_slave/>
            </entity_template>)");
  BattleEntity* owner = Spawn(R"(<entity_template category="monster" control_class="empty_control">
      <visual_slave visual_slave_template_id="look"/>
      <spawner_list><spawner spawn_template_id="heir" inherit_visual_slave="true"/></spawner_list>
    </entity_template>)");
  Step();
  const BattleEntity* look = GetPlayground()->GetEntity("look");
  owner->BroadCastEvent(kOn);
  const BattleEntity* heir = GetPlayground()->GetEntity("heir");
  // The same companion changes hands: the heir is told its tag and the owner -1, so that they do
  // not both hold it.
  EXPECT_EQ(look->GetMaster(), heir);
  EXPECT_THAT(TakeEvents(heir), ElementsAre("added", "visual slave " + std::to_string(look->GetTag())));
  EXPECT_EQ(TakeEvents(owner).back(), "visual slave -1");
}

}  // namespace
