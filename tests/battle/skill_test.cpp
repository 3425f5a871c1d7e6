/*
 * Drives card skills, player attacks and falling monster attacks from their spawning to what they
 * leave behind. Loot sends an element through the ship, the skill or cloud under test answers with
 * its spawners, and the decorations made are counted by template id. Controls that end by
 * themselves are held in an EntityRef, which turns false once the entity is gone, where a plain
 * pointer would dangle. Expected moments come from adding up the frames stepped since the spawn.
 */
#include "game/app/common_vars.h"
#include "tests/battle/battle_stage.h"

namespace {

using engine::Vec2;
using testing::Contains;
using testing::ElementsAre;
using testing::SizeIs;

// A ship that collects elements, and what skills make by name.
class SkillStage : public BattleStage {
 protected:
  SkillStage() {
    WriteConstants("<player_invincible_time_on_damaged>2</player_invincible_time_on_damaged>");
    std::string templates;
    // Skills ask for skill_invoke_fire and elemental_charging_fire on their own; no spawner in the
    // tests names them, so both have to be defined here.
    for (const char* id : {"one", "two", "skill_invoke_fire", "elemental_charging_fire", "left", "right"}) {
      templates += std::string("<entity_template category='decoration' control_class='empty_control' id='") +
                   id + "'/>";
    }
    Define(templates);
    ship = Spawn(
        "<entity_template category='player' control_class='empty_control'><attackee "
        "hp='9'/></entity_template>",
        {320, 100});
  }

  BattleEntity* SpawnMonster(Vec2 place) {
    return Spawn(
        "<entity_template category='monster' control_class='empty_control' grade='1'><attackee hp='99'/>"
        "<collidee collision_type='circle'><circle_collision_data radius='30'/></collidee></entity_template>",
        place);
  }

  // For card skills an amount of 1 calls the normal spawners and 2 the ex ones. The random number
  // is held against the skill's random section, so a test decides the draw itself.
  void Loot(BattleLooteeEffect::Define effect, float amount = 1, float random = 0.5f) {
    ship->BroadCastEvent(Looted{effect, amount, random});
  }

  BattleEntity* ship;
};

TEST_F(SkillStage, CardSkillsAnswerTheirElement) {
  // Index 7 has no spawner behind it; the ex call must pass over it and still start 0 and 1.
  BattleEntity* skill =
      Spawn(R"(<entity_template category="attack_controller" control_class="simple_spawn_card_skill">
      <simple_card_skill_control_data normal_spawner_indices="0" ex_spawner_indices="0,1,7"/>
      <spawner_list><spawner spawn_template_id="one"/><spawner spawn_template_id="two"/></spawner_list></entity_template>)",
            {.master = ship, .listenToMaster = true, .skillType = BattleSkillType::kFireCard});
  Loot(BattleLooteeEffect::kWaterElemental);
  Loot(BattleLooteeEffect::kFriendElemental);
  EXPECT_THAT(FindAll("one"), SizeIs(0));
  Loot(BattleLooteeEffect::kFireElemental);
  EXPECT_THAT(FindAll("one"), SizeIs(1));
  EXPECT_THAT(FindAll("two"), SizeIs(0));
  EXPECT_THAT(FindAll("skill_invoke_fire"), SizeIs(1));
  Loot(BattleLooteeEffect::kFireElemental, 2);
  EXPECT_THAT(FindAll("one"), SizeIs(2));
  EXPECT_THAT(FindAll("two"), SizeIs(1));

  // The section is open at its lower end: a draw of 0.5 lies outside 0.5 to 1 and leaves the count
  // at 2, while 0.51 lies inside and makes it 3.
  skill->SetProperty("random_section_bot", 0.5f);
  skill->SetProperty("random_section_top", 1.f);
  Loot(BattleLooteeEffect::kFireElemental, 1, 0.5f);
  EXPECT_THAT(FindAll("one"), SizeIs(2));
  Loot(BattleLooteeEffect::kFireElemental, 1, 0.51f);
  EXPECT_THAT(FindAll("one"), SizeIs(3));
}

TEST_F(SkillStage, DelayedSkillsGatherTheirElement) {
  Spawn(R"(<entity_template category="attack_controller" control_class="simple_spawn_card_skill">
      <simple_card_skill_control_data normal_spawner_indices="0,1"/>
      <spawner_list><spawner spawn_template_id="one" delay_before="1"/><spawner spawn_template_id="two" delay_before="2"/></spawner_list>
    </entity_template>)",
        {.master = ship, .listenToMaster = true, .skillType = BattleSkillType::kFireCard});
  Loot(BattleLooteeEffect::kFireElemental);
  // Half of the shorter delay has passed. Both spawners wait, yet they share one charging display,
  // and the invoke effect has not been shown.
  Step(5, 0.1f);
  ASSERT_THAT(FindAll("elemental_charging_fire"), SizeIs(1));
  const BattleEntity* display = FindAll("elemental_charging_fire").front();
  EXPECT_NEAR(display->GetRotation(), 146.25f, 0.01f);
  EXPECT_NEAR(display->GetScaleX(), 0.325f, 0.001f);
  EXPECT_THAT(FindAll("skill_invoke_fire"), SizeIs(0));
  // After 1.1 seconds in all the display is gone with the first delay, although the second spawner
  // waits until 2 seconds.
  Step(6, 0.1f);
  EXPECT_THAT(FindAll("elemental_charging_fire"), SizeIs(0));
  EXPECT_THAT(FindAll("one"), SizeIs(1));
}

// An ability repeats what the card does, as often as its luck lasts.
TEST_F(SkillStage, LuckySkillsRepeatThemselves) {
  BattleCardSkillData card;
  card.skill_type = BattleSkillType::kFireCard;
  // The same index, probability and count stand in the template's ability_list. A probability of
  // 100 takes chance out of the test, so one loot gives 3 instead of 1.
  card.abilities = {{5, 100, 3, BattleSkillType::kFireCard}};
  GetPlayground()->SetAbilityList(card);
  Spawn(R"(<entity_template category="attack_controller" control_class="simple_spawn_card_skill">
      <simple_card_skill_control_data normal_spawner_indices="0"/>
      <ability_list><ability index="5" type="random_skill_repeat_spawn_count" probability="100" repeat_count="3"/></ability_list>
      <spawner_list><spawner spawn_template_id="one" delay_after="0.1"/></spawner_list></entity_template>)",
        {.master = ship, .listenToMaster = true, .skillType = BattleSkillType::kFireCard});
  Loot(BattleLooteeEffect::kFireElemental);
  Step(5, 0.1f);
  EXPECT_THAT(FindAll("one"), SizeIs(3));
}

// Those of one call stay together.
TEST_F(SkillStage, QuickCallsReplaceEachOtherToo) {
  Spawn(R"(<entity_template category="attack_controller" control_class="simple_spawn_card_skill">
      <simple_card_skill_control_data normal_spawner_indices="0" ex_spawner_indices="0,1">
        <normal_replace_spawn_module group_count="1"/><ex_replace_spawn_module group_count="1"/>
      </simple_card_skill_control_data>
      <spawner_list><spawner spawn_template_id="one" delay_before="0.4" generate_count_per_spawn="2" spawn_angle="20"/>
        <spawner spawn_template_id="two" delay_before="0.4"/></spawner_list></entity_template>)",
        {.master = ship, .listenToMaster = true, .skillType = BattleSkillType::kFireCard});
  // Counts only those still in battle, so a replaced one is left out even if it can still be found
  // by its id.
  const auto countInBattle = [this](const std::string& id) {
    return std::ranges::count_if(FindAll(id),
                                 [](const BattleEntity* entity) { return entity->IsInBattle(); });
  };
  Loot(BattleLooteeEffect::kFireElemental);
  Loot(BattleLooteeEffect::kFireElemental);
  Step(1, 0.1f);
  // It comes within the 0.4 seconds that the first two calls wait, and replaces them although it
  // is an ex call and they are normal ones. Its own group is left, 2 of one and 1 of two, where
  // three calls kept side by side would give 6 and 1.
  Loot(BattleLooteeEffect::kFireElemental, 2);
  Step(10, 0.1f);
  EXPECT_EQ(countInBattle("one"), 2);
  EXPECT_EQ(countInBattle("two"), 1);
  Loot(BattleLooteeEffect::kFireElemental);
  // The old group leaves at the call itself, not when the new one arrives 0.4 seconds later.
  EXPECT_EQ(countInBattle("one"), 0);
  Step(10, 0.1f);
  EXPECT_EQ(countInBattle("one"), 2);
}

constexpr const char* kCloud = R"(<entity_template category="player_attack" control_class="cloud_control">
    <cloud_control_data x_pos_gap="50" speed="100" life_time="4" disappear_delay_time="0.5"><caret_move_module/></cloud_control_data>
    <spawner_list><spawner spawn_template_id="one"/></spawner_list></entity_template>)";

TEST_F(SkillStage, CloudsDriftTurnAndLeave) {
  const EntityRef cloud = Spawn(kCloud, {100, 600});
  // At speed 100 it drifts left from 100, turns at the gap of 50 after half a second and is back
  // at about 60 after 0.6.
  Step(6, 0.1f);
  EXPECT_NEAR(cloud.Get()->GetPositionX(), 60, 12);
  Step(30, 0.1f);
  EXPECT_GT(cloud.Get()->GetPositionX(), 300);
  Step(45, 0.1f);
  EXPECT_FALSE(cloud);
}

TEST_F(SkillStage, CloudsStrikeOnceOnTheOtherElement) {
  EntityBirth birth{.position = Vec2{300, 600}, .skillType = BattleSkillType::kWaterCard};
  BattleEntity* water = Spawn(kCloud, birth);
  birth.skillType = BattleSkillType::kLightCard;
  BattleEntity* light = Spawn(kCloud, birth);
  // Drops what the spawn itself reported, so that an empty list below means that the light cloud
  // did nothing.
  TakeEvents(light);
  // The second round gives the water cloud another chance to strike, which it must not use. The
  // light cloud stays quiet at fire and at its own element, and answers the water sent afterwards.
  for (int i = 0; i < 2; ++i) {
    Loot(BattleLooteeEffect::kFireElemental);
    Loot(BattleLooteeEffect::kLightElemental);
  }
  EXPECT_THAT(TakeEvents(water), Contains("spawner -1 on").Times(1));
  EXPECT_THAT(TakeEvents(light), ElementsAre());
  Loot(BattleLooteeEffect::kWaterElemental);
  EXPECT_THAT(TakeEvents(light), Contains("spawner -1 on"));
}

// Under bad weather, which a big cloud brings, small ones strike by themselves.
TEST_F(SkillStage, BigCloudsBringBadWeather) {
  BattleEntity* big =
      Spawn(R"(<entity_template category="player_attack" control_class="cloud_control">
      <cloud_control_data big_cloud="true" min_transform_time="0.5"/></entity_template>)",
            {.maker = ship, .position = Vec2{300, 600}, .skillType = BattleSkillType::kWaterCard});
  // Sent at once, yet the transformation waits for min_transform_time: it is missing after 0.4
  // seconds and there after 0.6, without further loot.
  Loot(BattleLooteeEffect::kLightElemental);
  Step(4, 0.1f);
  EXPECT_THAT(TakeEvents(big), testing::Not(Contains("sequence transform")));
  Step(2, 0.1f);
  EXPECT_THAT(TakeEvents(big), Contains("sequence transform"));
  // No loot follows this cloud, so its strike in the next frame comes from the weather alone.
  Spawn(kCloud, {.maker = ship, .position = Vec2{300, 600}});
  Step();
  EXPECT_THAT(FindAll("one"), SizeIs(1));
}

TEST_F(SkillStage, CatsJumpScratchAndLeave) {
  Define(R"(<entity_template id="cat" category="player_attack" control_class="cat">
      <collider collision_type="circle"><circle_collision_data radius="30"/></collider>
      <cat_control_data hor_jump_dist_min="100" hor_jump_dist_max="100" ver_jump_dist_max="300" active_duration="5" attack_count="1"
          leftward_visualize_template_id="left" rightward_visualize_template_id="right" scratch_template_id="one"
          spawn_cat_template_id="two" spawn_cat_count="1"/></entity_template>)");
  const EntityRef cat = SpawnEntity({.templateId = "cat", .position = Vec2{320, 100}});
  SpawnMonster({520, 300});
  // The monster is 200 to the right and 200 up. With 100 to the side for a jump, the cat is
  // halfway in both directions after 0.5 seconds.
  Step(5, 0.1f);
  EXPECT_EQ(cat.Get()->GetPosition(), (Vec2{420, 200}));
  EXPECT_THAT(FindAll("right"), SizeIs(1));
  EXPECT_THAT(FindAll("two"), SizeIs(0));
  Step(6, 0.1f);
  EXPECT_THAT(FindAll("one"), SizeIs(1));
  ASSERT_THAT(FindAll("two"), SizeIs(1));
  EXPECT_THAT(TakeEvents(FindAll("two").front()), Contains("cat state true"));
  // Past active_duration 5 the cat is gone, and neither of its visuals may stay behind.
  Step(60, 0.1f);
  EXPECT_FALSE(cat);
  EXPECT_THAT(FindAll("left"), SizeIs(0));
  EXPECT_THAT(FindAll("right"), SizeIs(0));
}

TEST_F(SkillStage, SwordsSlashFromSideToSide) {
  SpawnMonster({200, 600});
  const EntityRef sword = Spawn(R"(<entity_template category="player_attack" control_class="flying_sword">
      <flying_sword_control_data life_time="1" aim_duration="0.1" slash_duration="0.4" slash_half_dist="100" trail_entity_template_id="one"/>
    </entity_template>)",
                                {100, 300});
  // 0.18 seconds are past the aim of 0.1: it stands slash_half_dist to the left of the monster,
  // 200 - 100, at its height, and the trail has begun.
  Step(3, 0.06f);
  EXPECT_EQ(sword.Get()->GetPosition(), (Vec2{100, 600}));
  EXPECT_THAT(FindAll("one"), SizeIs(1));
  Step(5, 0.06f);
  EXPECT_GT(sword.Get()->GetPositionX(), 220);
  Step(2, 0.06f);
  EXPECT_THAT(FindAll("one"), SizeIs(0));
  Step(2, 0.06f);
  // It comes out on the other side, 200 + 100. A rotation of 270 looks to the left, back at the
  // monster, as 90 looks to the right.
  EXPECT_EQ(sword.Get()->GetPosition(), (Vec2{300, 600}));
  EXPECT_FLOAT_EQ(sword.Get()->GetRotation(), 270);
  Step(10, 0.06f);
  EXPECT_FALSE(sword);
}

TEST_F(SkillStage, FunnelsFlyTurnAndFire) {
  SpawnMonster({200, 600});
  // Equal inner and outer radius fix the distance to the target at 100, whichever angle the funnel
  // takes.
  BattleEntity* funnel = Spawn(R"(<entity_template category="player_attack" control_class="fin_funnel">
      <fin_funnel_control_data moving_sec="0.25" fire_turn_sec="0.25" inner_radius="100" outer_radius="100" fire_after_delay="0.25" life_time="9"/>
      <spawner_list><spawner spawn_template_id="one"/></spawner_list></entity_template>)",
                               {300, 100});
  Step(5, 0.1f);
  EXPECT_NEAR(Distance(funnel->GetPosition(), {200, 600}), 100, 0.01f);
  EXPECT_THAT(FindAll("one"), SizeIs(0));
  Step(4, 0.1f);
  EXPECT_THAT(FindAll("one"), SizeIs(1));
  const Vec2 aim = funnel->GetPosition() + AngleToDirection(funnel->GetRotation()) * 100;
  EXPECT_NEAR(Distance(aim, {200, 600}), 0, 0.1f);
  // Three shots in 31 frames fit phases that end on whole frames: 0.25 takes three frames of 0.1,
  // and a round of move, turn and delay takes nine. Rounds of exactly 0.75 seconds would have
  // given a fourth.
  Step(22, 0.1f);
  EXPECT_THAT(FindAll("one"), SizeIs(3));
}

TEST_F(SkillStage, CombosAreCompleteAfterSoManyHits) {
  BattleEntity* blow = Spawn(R"(<entity_template category="player_attack" control_class="combo_attack">
      <combo_attack_control_data max_combo="3" maker_attacker_disable="true"><combo template_id="one"/><combo template_id="two"/></combo_attack_control_data>
    </entity_template>)",
                             {.maker = ship});
  // The templates take turns: one, two, one. The third hit reaches max_combo, and the blow
  // switches off its own attacker and, by maker_attacker_disable, that of the ship.
  for (int i = 0; i < 3; ++i) blow->BroadCastEvent(AttackHit{7, 1});
  EXPECT_THAT(FindAll("one"), SizeIs(2));
  EXPECT_THAT(FindAll("two"), SizeIs(1));
  EXPECT_THAT(TakeEvents(blow), Contains("attacker active false"));
  EXPECT_THAT(TakeEvents(ship), Contains("attacker active false"));
}

TEST_F(SkillStage, HawksShowTheirBoomsWhomTheyHit) {
  BattleEntity* monster = SpawnMonster({300, 300});
  BattleEntity* hawk = Spawn(R"(<entity_template category="player_attack" control_class="hawk_control">
      <attacker damage="1"/><collider collision_type="circle"><circle_collision_data radius="30"/></collider>
      <hawk_control_data activate_all_spawner="true"/>
      <spawner_list><spawner spawn_template_id="one"/></spawner_list></entity_template>)",
                             {300, 300});
  // Both stand on the same spot. This frame lets the hawk touch the monster before it is
  // destroyed, so that it can name its target to what it spawns.
  Step();
  hawk->BroadCastEvent(Destroyed{});
  ASSERT_THAT(FindAll("one"), SizeIs(1));
  EXPECT_THAT(TakeEvents(FindAll("one").front()),
              Contains("hawk target " + std::to_string(monster->GetTag())));
}

TEST_F(SkillStage, BrokenShieldsLeaveAMomentOfSafety) {
  // Begins above 0, so that the 0 read later shows that breaking the shield cleared it.
  CommonVars::SetFloat(CommonVars::kShieldTime, 5);
  BattleEntity* shield = Spawn(
      "<entity_template category='player_buff' control_class='shield_buff'><attackee "
      "hp='1'/></entity_template>");
  ship->BroadCastEvent(SetAttackeeActive{false});
  Step();
  EXPECT_FALSE(shield->CanBeAttacked());
  shield->BroadCastEvent(Destroyed{});
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kShieldTime), 0);
  EXPECT_THAT(TakeEvents(ship), Contains("invincible 1"));
}

TEST_F(SkillStage, MinesFlyToTheirSpotAndBlowUp) {
  const EntityRef mine = Spawn(R"(<entity_template category="player_attack" control_class="electronic_mine">
      <electronic_mine_control_data moving_sec="1"/></entity_template>)",
                               {320, 100});
  // After 0.9 of moving_sec 1 it is still under way; 1.2 is past the end.
  Step(9, 0.1f);
  EXPECT_GT(mine.Get()->GetPositionY(), 300);
  Step(3, 0.1f);
  EXPECT_FALSE(mine);
}

TEST_F(SkillStage, WhatFallsWaitsForItsWarning) {
  // A warning that ends by itself after 0.5 seconds, unlike the empty decorations, since the
  // meteor and the ball wait for it.
  Define(
      R"(<entity_template id="line" category="decoration" control_class="time_limited_control"><time_limited_control_data time="0.5"/></entity_template>)");
  const EntityRef meteor = Spawn(R"(<entity_template category="monster_attack" control_class="meteor">
      <meteor_control_data speed="1000" notify_laser_template_id="line"/></entity_template>)",
                                 {200, 300});
  const EntityRef ball = Spawn(R"(<entity_template category="monster_attack" control_class="drop_remon">
      <drop_remon_control_data init_speed="-1000" bounce_speed="500" bounce_acceleration_y="-1000" notify_laser_template_id="line"/></entity_template>)",
                               {400, 900});
  ASSERT_THAT(FindAll("line"), SizeIs(2));
  EXPECT_EQ(FindAll("line").front()->GetPositionX(), 200);
  // Neither has fallen after 0.5 seconds. The meteor, spawned at y 300, waits above its spot at
  // 960.
  Step(5, 0.1f);
  EXPECT_EQ(meteor.Get()->GetPosition(), (Vec2{200, 960}));
  EXPECT_EQ(ball.Get()->GetPositionY(), 900);
  Step(20, 0.1f);
  EXPECT_FALSE(meteor);
  EXPECT_FALSE(ball);
}

}  // namespace
