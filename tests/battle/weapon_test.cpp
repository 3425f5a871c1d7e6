/*
 * Checks what the player's weapons make and how their shots fly. The fixture puts a ship on the
 * playground and defines empty templates, so that a weapon's work shows as a count of entities by
 * name. Weapons react to events sent to the ship, such as loot and damage, while shots get events
 * of their own. Most numbers follow from speed times the time stepped.
 */
#include "game/app/common_vars.h"
#include "tests/battle/battle_stage.h"

namespace {

using engine::Vec2;
using testing::Contains;
using testing::FloatNear;
using testing::Not;

// A ship, which hears what happens to it, and what weapons make by name.
class WeaponStage : public BattleStage {
 protected:
  // The basic weapons are switched on and the templates defined before a test spawns its weapon,
  // which refers to them by id.
  WeaponStage() {
    CommonVars::SetBool(CommonVars::kBasicWeaponOn, true);
    std::string templates;
    for (const char* id : {"one", "two", "glow", "fire", "water", "plain", "bang"}) {
      templates +=
          std::string("<entity_template category='data' control_class='empty_control' id='") + id + "'/>";
    }
    Define(templates);
    ship = Spawn(
        "<entity_template category='player' control_class='empty_control'>"
        "<collider collision_type='circle'><circle_collision_data radius='40'/></collider></entity_template>",
        {320, 100});
  }

  int Count(const std::string& templateId) {
    // The templates above have the category data, so they are found in this list. Entities that
    // have left the battle don't count.
    const auto& all = GetPlayground()->GetEntityList(BattleEntityData::kData);
    return static_cast<int>(std::ranges::count_if(all, [&](const BattleEntity* entity) {
      return entity->IsInBattle() && entity->GetData().template_id == templateId;
    }));
  }

  BattleEntity* ship;
};

TEST_F(WeaponStage, TheRavenRisesByTimeAndLootAndFallsByHits) {
  Spawn(
      R"(<entity_template category="attack_controller" control_class="raven_weapon"><raven_weapon_control_data>
      <power_up_data weapon_template_id="one" change_time="1"/><power_up_data weapon_template_id="two" effect_template_id="glow"/>
    </raven_weapon_control_data></entity_template>)",
      {.master = ship, .maker = ship});
  Step(9, 0.1f);
  EXPECT_EQ(Count("one"), 0);
  Step(2, 0.1f);
  EXPECT_EQ(Count("one"), 1);
  // The second level names no change_time, and the time then holds a huge number that no battle
  // reaches.
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kPowerUpTime), 1e30f);
  ship->BroadCastEvent(Looted{BattleLooteeEffect::kPowerUp, 0, 0.5f});
  // Gold must not raise the weapon; the counts below are the work of the power-up alone.
  ship->BroadCastEvent(Looted{BattleLooteeEffect::kGold, 0, 0.5f});
  // A level replaces the one before instead of joining it.
  EXPECT_EQ(Count("one"), 0);
  EXPECT_EQ(Count("two"), 1);
  EXPECT_EQ(Count("glow"), 1);

  // A ceasefire takes the weapon away but not its level: afterwards "two" is back without new
  // loot.
  CommonVars::SetBool(CommonVars::kCeasefire, true);
  Step();
  EXPECT_EQ(Count("two"), 0);
  CommonVars::SetBool(CommonVars::kCeasefire, false);
  Step();
  EXPECT_EQ(Count("two"), 1);

  // Each hit costs one level, from "two" to "one" and then to none, where the time is 0 again.
  ship->BroadCastEvent(Damaged{1, false, -1});
  EXPECT_EQ(Count("one"), 1);
  ship->BroadCastEvent(Damaged{1, false, -1});
  EXPECT_EQ(Count("one"), 0);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kPowerUpTime), 0);
}

TEST_F(WeaponStage, LyniaFiresTheLastElementForAWhile) {
  Spawn(R"(<entity_template category="attack_controller" control_class="lynia_weapon">
      <lynia_weapon_data fire_template_id="fire" water_template_id="water" default_template_id="plain" element_duration="1" delay_before="0.25"/>
    </entity_template>)",
        {.master = ship, .maker = ship});
  Step(3, 0.1f);
  EXPECT_EQ(Count("plain"), 1);
  // The element lasts 1 s from here: 0.9 s later it still fires, and within the 0.3 s after that
  // the plain weapon is back.
  ship->BroadCastEvent(Looted{BattleLooteeEffect::kFireElemental, 1, 0.5f});
  ship->BroadCastEvent(Looted{BattleLooteeEffect::kFriendElemental, 1, 0.5f});  // nobody was hired
  Step(9, 0.1f);
  EXPECT_EQ(Count("fire"), 3);
  Step(3, 0.1f);
  EXPECT_EQ(Count("plain"), 2);
  // The weapon for power-ups has its turn. Both keep their beat.
  CommonVars::SetFloat(CommonVars::kPowerUpTime, 1);
  Step(6, 0.1f);
  // While the time for power-ups is above 0 this weapon makes no shots, so the count stands still
  // for 0.6 s.
  EXPECT_EQ(Count("plain"), 2);
}

std::string Shot(const std::string& control, const std::string& data) {
  return "<entity_template category='player_attack' control_class='" + control + "'>" + data +
         "</entity_template>";
}

constexpr const char* kMonster =
    "<entity_template category='monster' control_class='empty_control' grade='1'/>";

TEST_F(WeaponStage, BouncingShotsVisitOneEnemyAfterTheOther) {
  Spawn(kMonster, {320, 300});
  Spawn(kMonster, {320, 600});
  // Keeps the tag instead of the pointer, because the shot is gone at the end and may only be
  // looked up.
  const int shot =
      Spawn(Shot("bounced_target_control",
                 "<bounced_target_control_data init_speed='600' max_speed='600' "
                 "turn_speed='36000' search_angle='180' max_bounced_count='4' spawn_template_id='bang'/>"),
            {320, 200})
          ->GetTag();
  // At 10 units a frame the first enemy, 100 away, is hit after 10 frames, and each further way of
  // 300 takes 30. The hits fall on frames 10, 40, 70 and 100, two frames before each check. The
  // turn speed is high enough to turn about within one frame.
  Step(12);
  EXPECT_EQ(Count("bang"), 1);
  Step(30);
  EXPECT_EQ(Count("bang"), 2);
  Step(30);
  EXPECT_EQ(Count("bang"), 3);
  EXPECT_NE(GetPlayground()->GetEntity(shot), nullptr);
  Step(30);
  EXPECT_EQ(Count("bang"), 4);
  // The fourth hit uses up max_bounced_count, and the shot goes with it.
  EXPECT_EQ(GetPlayground()->GetEntity(shot), nullptr);
}

TEST_F(WeaponStage, HawksAimTheirBoomsAtStrongEnemies) {
  const std::string data =
      "<sonic_boom_control_data init_speed='100' max_speed='100'>"
      "<sonic_boom_effect spawn_template_id='bang'/></sonic_boom_control_data>";
  // Both enemies stand at the same place, so the direction a boom takes depends on their grade and
  // not on their position.
  BattleEntity* weak = Spawn(kMonster, {420, 100});
  BattleEntity* strong =
      Spawn("<entity_template category='monster' control_class='empty_control' grade='3'/>", {420, 100});
  BattleEntity* boom = Spawn(Shot("sonic_boom_control", data), {320, 100});
  BattleEntity* other = Spawn(Shot("sonic_boom_control", data), {320, 100});
  boom->BroadCastEvent(HawkTarget{strong->GetTag()});
  other->BroadCastEvent(HawkTarget{weak->GetTag()});
  other->BroadCastEvent(HawkTarget{strong->GetTag()});  // the first one counts
  Step(5, 0.1f);
  // In 0.5 s a boom flies 50: to the right when aimed at the strong enemy, straight up when it was
  // given the weak one.
  EXPECT_THAT(Distance(boom->GetPosition(), {370, 100}), FloatNear(0, 0.01f));
  EXPECT_THAT(Distance(other->GetPosition(), {320, 150}), FloatNear(0, 0.01f));
  boom->BroadCastEvent(AttackHit{strong->GetTag(), 1});
  // A second hit on the same enemy brings no second effect.
  boom->BroadCastEvent(AttackHit{strong->GetTag(), 1});
  EXPECT_EQ(Count("bang"), 1);
}

TEST_F(WeaponStage, GeneratorsPushAndSpinDynamicShots) {
  BattleEntity* generator = Spawn(
      "<entity_template category='monster' species='dynamic_force_generator' "
      "control_class='empty_control'/>");
  BattleEntity* shot =
      Spawn(Shot("dynamic_projectile",
                 "<dynamic_projectile_control_data max_speed='500' "
                 "force_acceleration='0.001' rotation_type='spin' spin_speed='90' max_spin_speed='180'/>"),
            {100, 100});
  BattleEntity* heavy =
      Spawn(Shot("dynamic_projectile", "<dynamic_projectile_control_data max_speed='500'/>"), {100, 100});
  // A step without time lets the shots report to the generator before anything moves.
  Step(1, 0);
  EXPECT_THAT(TakeEvents(generator),
              Contains("register with force generator " + std::to_string(shot->GetTag())));
  for (BattleEntity* entity : {shot, heavy}) entity->BroadCastEvent(DynamicForce{true, 90, 100});
  Step(10, 0.1f);
  EXPECT_GT(shot->GetPositionX(), 140);
  // Without a force_acceleration the push has no effect on a shot.
  EXPECT_EQ(heavy->GetPositionX(), 100);
  EXPECT_THAT(shot->GetRotation(), FloatNear(90, 0.1f));
  shot->BroadCastEvent(DynamicSpin{true, 9000});
  Step(10, 0.1f);
  // 9000 is held to max_spin_speed, so one second adds 180 to the 90 from before. Once the extra
  // spin is off, the shot's own 90 a second returns and leads to 360, which is not wrapped to 0.
  EXPECT_THAT(shot->GetRotation(), FloatNear(270, 0.1f));
  shot->BroadCastEvent(DynamicSpin{false});
  Step(10, 0.1f);
  EXPECT_THAT(shot->GetRotation(), FloatNear(360, 0.1f));
}

TEST_F(WeaponStage, SomeShotsBounceOffTheEdgeOnce) {
  BattleEntity* shot = Spawn(Shot("bouncing_projectile",
                                  "<bouncing_proj_control_data radius='20'>"
                                  "<projectile_data rot='90' init_speed='200' acc_after_bounce_x='100' "
                                  "acc_after_bounce_y='-300'/></bouncing_proj_control_data>"),
                             {500, 500});
  const int tag = shot->GetTag();
  // 0.7 s at 200 to the right is 140, from 500 to 640, with the height unchanged until the bounce.
  Step(7, 0.1f);
  EXPECT_THAT(shot->GetPosition().x, FloatNear(640, 0.1f));  // beyond the edge by a frame
  EXPECT_EQ(shot->GetPosition().y, 500);
  // After the bounce -300 pulls it down. In 3 s that alone is about 1350, far below the field, and
  // there is no second bounce to hold it.
  Step(30, 0.1f);
  EXPECT_EQ(GetPlayground()->GetEntity(tag), nullptr);
}

TEST_F(WeaponStage, BoomerangsComeBackAndAreThrownAgain) {
  const auto boomerang = [](const std::string& numbers) {
    return Shot("boomerang",
                "<boomerang_control_data init_speed='800' delay_time='0.5' " + numbers +
                    "/><collider collision_type='circle'><circle_collision_data radius='20'/></collider>");
  };
  // The one that will vanish is kept by its tag, the one that is thrown again by its pointer. Both
  // start at 160, where their radius of 20 just touches the ship's 40 around 100.
  const int lost = Spawn(boomerang(""), {320, 160})->GetTag();
  BattleEntity* caught = Spawn(boomerang("refire_probability='1'"), {320, 160});
  Step(120);
  EXPECT_THAT(caught->GetPositionY(), FloatNear(960, 10));
  // 25 frames are less than the delay_time of 0.5 s, which is 30 frames.
  Step(25);  // it rests
  EXPECT_THAT(caught->GetPositionY(), FloatNear(960, 10));
  // By now both have come back. With a refire_probability of 1 the second was thrown again and is
  // on its way up.
  Step(180);
  EXPECT_EQ(GetPlayground()->GetEntity(lost), nullptr);
  EXPECT_GT(caught->GetPositionY(), 300);

  // A hit holds it, and lets go slowly.
  BattleEntity* held = Spawn(boomerang("freeze_time_on_attack='1'"), {320, 160});
  held->BroadCastEvent(AttackHit{1, 1});
  Step(6);  // free, it would have come 80 far
  EXPECT_LT(held->GetPositionY(), 180);
}

}  // namespace
