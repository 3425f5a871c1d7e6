/*
 * Checks how the playground keeps its entities: the order in which they move, how they are found
 * and counted, and what happens when one leaves or the whole battle ends. Small controls made for
 * these tests misbehave on purpose, spawning during a frame, removing themselves in Prepare or
 * making a successor in Finalize. They are registered with the factory under a name, and the
 * templates choose them by control_class. Removal has two stages: lookups forget an entity at
 * once, while its list gives it up with the next Step.
 */
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/entity_control.h"
#include "tests/battle/battle_stage.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Shared by all Tellers, so that it shows their order across the lists. It outlives a test, so
// clear it before the frame that counts.
std::vector<std::string> moved;

// Writes down that it moves. The first "maker" also makes two others then.
struct Teller : BattleEntityControl {
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override {}
  void UpdateControl(float) override {
    moved.push_back(GetEntity()->GetData().template_id);
    // The id is asked first, so made_ changes only in the player_buff entity and the spawning
    // happens once. The copy player_buff_2 has another id and makes nothing.
    if (GetEntity()->GetData().template_id != "player_buff" || std::exchange(made_, true)) return;
    SpawnEntity({.templateId = "player_buff_2"});  // its own list: moves in this frame
    SpawnEntity({.templateId = "monster"});        // was before: moves in the next
    SpawnEntity({.templateId = "decoration"});     // is still to come
  }

 private:
  bool made_ = false;
};

// The expected order belongs to the playground and differs from the order in the table. An entity
// of the category "data" is spawned as well but does not move at all.
TEST_F(BattleStage, MovesTheCategoriesInTheirOrder) {
  BattleEntityControlFactory::Get().Add<Teller>("teller");
  std::string templates;
  const std::vector<std::string> categories = {"player",
                                               "player_attack",
                                               "player_buff",
                                               "monster_destroyer",
                                               "monster",
                                               "monster_attack",
                                               "attack_controller",
                                               "drop_item",
                                               "decoration",
                                               "monster_visual_slave",
                                               "data"};
  for (const std::string& category : categories) {
    templates +=
        "<entity_template control_class='teller' id='" + category + "' category='" + category + "'/>";
  }
  Define(templates + "<entity_template id='player_buff_2' src_id='player_buff'/>");
  // Spawning from last to first shows that the category decides who moves first, not the time of
  // birth.
  for (auto id = categories.rbegin(); id != categories.rend(); ++id) SpawnEntity({.templateId = *id});
  moved.clear();
  Step();
  // Twelve moves: ten of the eleven spawned here, since "data" stays still, plus player_buff_2 and
  // the second decoration, which were made during this very frame.
  EXPECT_THAT(moved, ElementsAre("player", "monster", "drop_item", "attack_controller", "player_attack",
                                 "monster_destroyer", "monster_attack", "player_buff", "player_buff_2",
                                 "decoration", "decoration", "monster_visual_slave"));
  moved.clear();
  Step();
  // The monster made in the frame before joins in now. It would be three if the maker had spawned
  // again.
  EXPECT_EQ(std::count(moved.begin(), moved.end(), "monster"), 2);
}

TEST_F(BattleStage, FindsWhoIsThere) {
  Define(R"(<entity_template id="bee" category="monster" species="bees" control_class="empty_control"/>
            <entity_template id="wasp" src_id="bee"/>
            <entity_template id="ship" category="player" control_class="empty_control"/>)");
  BattlePlayground* playground = GetPlayground();
  EXPECT_EQ(playground->GetPlayerEntity(), nullptr);
  BattleEntity* ship = SpawnEntity({.templateId = "ship"});
  BattleEntity* bee = SpawnEntity({.templateId = "bee"});
  BattleEntity* wasp = SpawnEntity({.templateId = "wasp"});
  EXPECT_EQ(playground->GetPlayerEntity(), ship);
  EXPECT_EQ(playground->GetEntity(bee->GetTag()), bee);
  EXPECT_EQ(playground->GetEntity(-1), nullptr);
  EXPECT_EQ(playground->GetEntity("wasp"), wasp);
  EXPECT_EQ(playground->CountSpecies("bees"), 2);
  EXPECT_EQ(playground->CountSpecies(""), 0);

  // A false ends only the list at hand, not the whole inquiry. The ship is asked first because its
  // category comes before the monsters, and the wasp is left out because it stands behind the bee
  // in the same list.
  std::vector<BattleEntity*> asked;
  playground->InquireEntity([&](BattleEntity* entity) {
    asked.push_back(entity);
    return entity != bee;  // the rest of the monsters is skipped
  });
  EXPECT_THAT(asked, ElementsAre(ship, bee));

  SpawnEntity({.templateId = "ship"});
  EXPECT_EQ(playground->GetPlayerEntity(), nullptr);  // with two nobody is the player

  // Tag and species stop finding the bee at once, though its list still holds it until the Step
  // below. That is why its tag can still be read here.
  bee->BroadCastEvent(Remove{});
  EXPECT_EQ(playground->GetEntity(bee->GetTag()), nullptr);
  EXPECT_EQ(playground->CountSpecies("bees"), 1);
  EXPECT_EQ(playground->GetEntityList(BattleEntityData::kMonster).size(), 2u);  // it is still in sight
  Step();
  EXPECT_THAT(playground->GetEntityList(BattleEntityData::kMonster), ElementsAre(wasp));
}

// A card without abilities leaves no entry, so the card with ability 4 can still fill the place
// afterwards. From then on the entry stands, and ability 5 does not replace it.
TEST_F(BattleStage, KeepsTheFirstAbilitiesOfACard) {
  BattlePlayground* playground = GetPlayground();
  BattleCardSkillData card;
  card.skill_type = BattleSkillType::kWaterCard;
  playground->SetAbilityList(card);
  EXPECT_EQ(playground->GetAbilityList(BattleSkillType::kWaterCard), nullptr);
  card.abilities = {{.ability_no = 4}};
  playground->SetAbilityList(card);
  card.abilities = {{.ability_no = 5}};
  playground->SetAbilityList(card);
  EXPECT_EQ(playground->GetAbilityList(BattleSkillType::kWaterCard)->front().ability_no, 4);
}

// Gives up before it is there.
struct Coward : BattleEntityControl {
  using BattleEntityControl::BattleEntityControl;
  // Prepare runs while the entity is still being spawned, so this removal comes before the
  // playground has announced it.
  void Prepare() override { GetEntity()->BroadCastEvent(Remove{}); }
  void UpdateControl(float) override {}
};

TEST_F(BattleStage, WhoLeavesBeforeItEntersMeetsNobody) {
  BattleEntityControlFactory::Get().Add<Coward>("coward");
  BattleEntity* maker = Spawn(R"(<entity_template category="monster" control_class="empty_control"/>)");
  // Spawn still hands the entity back, and the Ref holds on to it for the check in the next line.
  // The maker hears nothing of it: its only event is its own "added".
  Ref<BattleEntity> coward = Spawn(
      R"(<entity_template category="monster" species="cowards" control_class="coward"/>)", {.maker = maker});
  EXPECT_EQ(EntityRef(coward.get()).Get(), nullptr);
  EXPECT_EQ(GetPlayground()->CountSpecies("cowards"), 0);
  EXPECT_THAT(TakeEvents(maker), ElementsAre("added"));
  Step();
  EXPECT_THAT(GetPlayground()->GetEntityList(BattleEntityData::kMonster), ElementsAre(maker));
}

// Makes another one while it ends.
struct Phoenix : BattleEntityControl {
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override {}
  void UpdateControl(float) override {}
  // Clearing a battle by ending entities until none is left would go on forever with this one, as
  // each end brings a new phoenix.
  void Finalize() override { SpawnEntity({.templateId = "phoenix"}); }
};

// Closing has to tell the entities first, then empty lists, children and variables, even though
// the phoenix tries to spawn during it.
TEST_F(BattleStage, NothingIsLeftOfABattle) {
  BattleEntityControlFactory::Get().Add<Phoenix>("phoenix");
  BattleEntity* last = Spawn(R"(<entity_template id="phoenix" category="monster" control_class="phoenix"/>)");
  EXPECT_TRUE(CommonVars::GetBool(CommonVars::kBattleRuns));
  GetPlayground()->GetVariables().Set("boss", 1);
  const int id = last->GetTag();
  // The Ref keeps the playground alive after its parent lets go, so that its remains can be looked
  // at.
  Ref<BattlePlayground> playground = BattlePlayground::Get();
  playground->DetachFromParent();
  EXPECT_EQ(TakeEvents(last).back(), "battle closing");
  EXPECT_FALSE(CommonVars::GetBool(CommonVars::kBattleRuns));
  EXPECT_THAT(playground->GetChildren(), IsEmpty());
  EXPECT_THAT(playground->GetEntityList(BattleEntityData::kMonster), IsEmpty());
  EXPECT_FALSE(playground->GetVariables().IsExist("boss"));
  // Emblems tell odd ids from even ones, so each battle begins alike.
  const int next = playground->GenerateEntityTag();
  EXPECT_EQ(next % 2, 0);
  EXPECT_GT(next, id);
}

}  // namespace
