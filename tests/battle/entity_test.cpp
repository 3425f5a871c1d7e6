/*
 * Checks what holds for all battle entities whatever their control: their life from birth to
 * removal, delivery of events, ties to masters and makers, and limits on their number. Tests speak
 * to entities through BroadCastEvent and listen with a Hearer or through TakeEvents. Events are
 * delivered at once, while a removed entity leaves the playground in a later Step, so many checks
 * depend on whether a frame has passed in between.
 */
#include <functional>

#include "game/battle/battle_const.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/entity_control.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kMonster = R"(<entity_template category="monster" control_class="empty_control"/>)";

// Does what a test gives it to do.
class Hearer : public BattleEntityEventHandler {
 public:
  // Without an argument the function is empty, and calling an empty std::function throws, hence
  // the test before the call.
  explicit Hearer(std::function<void(const BattleEntityEventData&)> react = {}) : react_(std::move(react)) {}
  // Notes the event before reacting. An event sent from within the reaction therefore stands
  // behind the one that caused it.
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    heard.push_back(Describe(event));
    senders.push_back(sender);
    if (react_) react_(event);
  }
  std::vector<std::string> heard;
  std::vector<BattleEntity*> senders;

 private:
  std::function<void(const BattleEntityEventData&)> react_;
};

TEST_F(BattleStage, ALifeOnlyGoesForward) {
  BattleEntity* monster = Spawn(kMonster);
  // An EntityRef goes empty when the entity leaves, and does not keep it alive. The Ref taken
  // further down does, so the monster can still be asked afterwards.
  const EntityRef ref = monster;
  monster->BroadCastEvent(Destroyed{});
  // The second one has no effect; the list of events below holds a single "destroyed".
  monster->BroadCastEvent(Destroyed{});
  EXPECT_FALSE(monster->IsInBattle());
  EXPECT_EQ(ref.Get(), monster);  // its look may still play its end
  Ref<BattleEntity> hold = monster;
  Step();
  EXPECT_FALSE(ref);
  EXPECT_FALSE(monster->IsOnStage());
  // Too late as well: "removed" appears once, from the frame above.
  monster->BroadCastEvent(Remove{});
  EXPECT_THAT(TakeEvents(monster), ElementsAre("added", "destroyed", "removed"));

  // Without being destroyed first: whoever hears that it leaves still finds it as it was.
  monster = Spawn(kMonster);
  bool wasThere = false;
  // Answers a removal with another removal. If the entity did not ignore it, the two would call
  // each other without end.
  Hearer hearer([&](const BattleEntityEventData&) {
    wasThere = monster->IsInBattle() && EntityRef(monster);
    monster->BroadCastEvent(Remove{});
    monster->BroadCastEvent(Destroyed{});
  });
  monster->RegisterEventHandler(&hearer);
  monster->BroadCastEvent(Remove{});
  EXPECT_TRUE(wasThere);
  EXPECT_THAT(hearer.heard, ElementsAre("removed"));
}

TEST_F(BattleStage, HandlersComeAndGoDuringADelivery) {
  BattleEntity* monster = Spawn(kMonster);
  Hearer late;
  auto leaver = std::make_unique<Hearer>();
  Hearer first([&](const BattleEntityEventData& event) {
    // The event sent below comes back to this same handler, so the guard keeps it from reacting
    // again.
    if (!event.Is<EntranceFinished>()) return;
    monster->RegisterEventHandler(&late);
    // Its turn in the running delivery has not come yet. The delivery has to skip it instead of
    // calling a dead object.
    leaver.reset();  // dies without taking itself back
    monster->BroadCastEvent(HpReachedZero{});
  });
  Hearer last;
  monster->RegisterEventHandler(&first);
  monster->RegisterEventHandler(leaver.get());
  monster->RegisterEventHandler(&last);
  monster->BroadCastEvent(EntranceFinished{});
  EXPECT_THAT(first.heard, ElementsAre("entrance finished", "hp zero"));
  // The inner event is delivered in full before the outer delivery reaches the last handler, so it
  // hears them the other way round.
  EXPECT_THAT(last.heard, ElementsAre("hp zero", "entrance finished"));
  // Whoever joins during a delivery misses the event under way but hears the next one, even a
  // nested one.
  EXPECT_THAT(late.heard, ElementsAre("hp zero"));

  monster->UnregisterEventHandler(&first);
  // Taking back a handler that is no longer registered has no effect.
  monster->UnregisterEventHandler(&first);
  monster->BroadCastEvent(HpReachedZero{});
  EXPECT_EQ(first.heard.size(), 2u);
  EXPECT_EQ(late.heard.size(), 2u);

  // The other way round: the entity ends before its hearers.
  monster->BroadCastEvent(Remove{});
  // The entity is gone by now while first, late and last still live; their ends must not reach for
  // it.
  Step(2);
}

TEST_F(BattleStage, WhoListensToItsMasterPassesItsNewsOn) {
  BattleEntity* player = Spawn(R"(<entity_template category="player" control_class="empty_control"/>)");
  BattleEntity* skill = Spawn(R"(<entity_template category="player_attack" control_class="empty_control"/>)",
                              {.master = player, .listenToMaster = true});
  Hearer hearer, atPlayer;
  skill->RegisterEventHandler(&hearer);
  player->RegisterEventHandler(&atPlayer);
  player->BroadCastEvent(Looted{BattleLooteeEffect::kGold, 2, 0.5f});
  EXPECT_THAT(hearer.heard, ElementsAre("looted 8 2"));
  // The sender stays the player although the skill passed the event on.
  EXPECT_EQ(hearer.senders.back(), player);

  atPlayer.heard.clear();
  skill->BroadCastEvent(Destroyed{});
  EXPECT_THAT(hearer.heard, ElementsAre("looted 8 2", "destroyed"));
  // News goes from master to follower, not back.
  EXPECT_THAT(atPlayer.heard, IsEmpty());
  EXPECT_THAT(TakeEvents(skill), IsEmpty());  // the battle does not hear of it
  Step(2);
  // The skill has ended, and the player must no longer try to pass anything to it.
  player->BroadCastEvent(HpReachedZero{});
}

TEST_F(BattleStage, TheMadeTakeOverFromTheirMakers) {
  // The skill type needs no mark to be handed down, unlike the properties below.
  BattleEntity* maker = Spawn(kMonster, {.skillType = BattleSkillType::kLightCard});
  maker->SetProperty("card_no", 8);
  maker->SetProperty("skill_fixed_damage_multiplier", 1.5f);
  maker->SetProperty("own", "x");
  // Properties pass to the made only when marked. The mark passes too, so the grandchild gets them
  // through the child.
  maker->SetPropertyInheritance("card_no", true);
  maker->SetPropertyInheritance("skill_fixed_damage_multiplier", true);
  BattleEntity* child = Spawn(kMonster, {.maker = maker});
  BattleEntity* grandchild = Spawn(kMonster, {.maker = child, .spawnerIndex = 3});
  BattleEntity* other = Spawn(kMonster);

  EXPECT_EQ(grandchild->GetData().skill_type, BattleSkillType::kLightCard);
  EXPECT_EQ(other->GetData().skill_type, BattleSkillType::kNone);
  int cardNo = 0;
  float multiplier = 0;
  std::string own = "none";
  EXPECT_TRUE(grandchild->GetProperty("card_no", cardNo) &&
              grandchild->GetProperty("skill_fixed_damage_multiplier", multiplier));
  EXPECT_EQ(cardNo, 8);
  EXPECT_EQ(multiplier, 1.5f);
  // A property that is not found leaves the variable as it was, here "none".
  EXPECT_FALSE(grandchild->GetProperty("own", own));
  EXPECT_EQ(own, "none");

  EXPECT_THAT(child->GetChildEntityList(), ElementsAre(grandchild->GetTag()));
  // The 3 is the spawner index given at birth, followed by the tag of the new entity.
  EXPECT_EQ(TakeEvents(child).back(), "child added 3 " + std::to_string(grandchild->GetTag()));
  EXPECT_EQ(grandchild->GetRoot(), maker);
  child->BroadCastEvent(Remove{});
  Step(2);
  EXPECT_EQ(grandchild->GetMaker(), nullptr);
  EXPECT_EQ(grandchild->GetRoot(), maker);  // the grandparent took it in
  maker->BroadCastEvent(Remove{});
  Step(2);
  EXPECT_EQ(grandchild->GetRoot(), grandchild);
}

TEST_F(BattleStage, FollowsItsMasterAndAimsAhead) {
  BattleEntity* ship =
      Spawn(R"(<entity_template category="player" control_class="moving_control"><moving_control_data x="60"/>
      <collidee collision_type="circle"><circle_collision_data radius="5" offset_y="10"/></collidee></entity_template>)",
            {100, 100});
  BattleEntity* buff = Spawn(R"(<entity_template category="player_buff" control_class="empty_control"/>)",
                             {.master = ship, .offsetFromMaster = {0, 50}, .syncScale = false});
  // The second ahead adds nothing, because speed is known from movement and there was none. What
  // remains is the offset: 100 + 10.
  EXPECT_EQ(ship->GetAttackeeCenter(1), (engine::Vec2{100, 110}));  // it has not moved yet
  ship->SetRotation(90);
  ship->SetScale(2);
  Step(2, 0.5f);
  // One second at 60 takes the ship to x 160. The buff keeps its offset of 50 upwards; the ship's
  // turn and scale do not bend or stretch it.
  EXPECT_EQ(buff->GetPosition(), (engine::Vec2{160, 150}));
  EXPECT_EQ(buff->GetRotation(), 90);
  EXPECT_EQ(buff->GetScale(), 1);
  const engine::Vec2 ahead = ship->GetAttackeeCenter(2);  // turned by 90 degrees, the offset points right
  // 160 plus two seconds at 60 is 280, plus the offset of 10. The ship's scale of 2 does not
  // double the offset.
  EXPECT_NEAR(ahead.x, 290, 0.01f);
  EXPECT_NEAR(ahead.y, 100, 0.01f);
  // Passing no time must leave the position at 160.
  Step(1, 0);  // a hit-stop is an ordinary frame
  EXPECT_EQ(ship->GetPositionX(), 160);
}

// Has one more like itself made before it is done.
struct Matryoshka : BattleEntityControl {
  using BattleEntityControl::BattleEntityControl;
  // Runs while its own entity is still being born, so births nest inside each other until the
  // limit stops them.
  void Prepare() override { SpawnEntity({.templateId = "matryoshka", .maker = GetEntity()}); }
  void UpdateControl(float) override {}
};

TEST_F(BattleStage, BirthsHaveLimits) {
  // There is no playground yet. The call gives null and reports nothing.
  EXPECT_EQ(SpawnEntity({.templateId = "before_the_battle"}), nullptr);
  BattleEntityControlFactory::Get().Add<Matryoshka>("matryoshka");
  Spawn(R"(<entity_template id="matryoshka" category="data" control_class="matryoshka"/>)");
  // The ninth nested birth is refused, and the eight before it stay.
  EXPECT_EQ(GetPlayground()->GetEntityList(BattleEntityData::kData).size(), 8u);
  EXPECT_THAT(TakeProblems(), ElementsAre("Entity matryoshka is not made: births within births go too deep"));

  EXPECT_EQ(SpawnEntity({.templateId = "nobody"}), nullptr);
  // An empty id gives null in silence; the list below names "nobody" alone.
  EXPECT_EQ(SpawnEntity({}), nullptr);
  EXPECT_THAT(TakeProblems(), ElementsAre("There is no entity template nobody"));

  Define(R"(<entity_template id="shot" category="monster_attack" control_class="empty_control"/>)");
  // Starts at 8 because the matryoshkas still take up room.
  int count = 8;
  while (SpawnEntity({.templateId = "shot"})) ++count;
  EXPECT_EQ(count, BattlePlayground::kMaxEntities);
  // Those that leave count until they are gone.
  GetPlayground()->GetEntityList(BattleEntityData::kMonsterAttack).front()->BroadCastEvent(Remove{});
  EXPECT_EQ(SpawnEntity({.templateId = "shot"}), nullptr);
  Step();
  EXPECT_NE(SpawnEntity({.templateId = "shot"}), nullptr);
  // One for the refusal that ended the loop, one for the refusal before the Step.
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(BattleStage, APreviewOnlyLooks) {
  Define(R"(<entity_template id="visual_test_entity" category="decoration" control_class="empty_control"/>
      <entity_template id="bee" category="monster" z_order="20" control_class="mover"><collidee/></entity_template>)");
  Ref<BattleEntity> preview = MakeRef<BattleEntity>(nullptr, nullptr, false);
  // Takes the look of "bee", such as z_order 20, but the category of visual_test_entity, and no
  // collidee to be hit by.
  preview->EntityTestPrepare("bee");
  EXPECT_EQ(preview->GetData().z_order, 20);
  EXPECT_EQ(preview->GetData().category, BattleEntityData::kDecoration);
  EXPECT_EQ(preview->GetCollideeComp(), nullptr);
  GetPlayground()->AddEntity(preview.get());
  Step();
  EXPECT_TRUE(EntityRef(preview.get()));
}

}  // namespace
