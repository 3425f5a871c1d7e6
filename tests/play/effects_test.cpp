// Nothing that a player wins is idle: each emblem that acts in battles, and each ability of a magic stone,
// changes one in which there is everything for them to do.
#include <gmock/gmock.h>

#include <pugixml.hpp>

#include "engine/base/director.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/card_combination_data.h"
#include "game/battle/session/battle_scene.h"
#include "game/data/client_db.h"
#include "host/options.h"
#include "server/game.h"
#include "tests/play/training_ground.h"

namespace {

using Type = BattleCardCombinationData::Type;

// A spirit card and the one ability that its stone gives it. With the ability left at its default
// the card is still put into the deck, which gives the fight to compare with.
struct Stone {
  int cardNo = 0;
  BattleMagicStoneData::Ability ability{};
};

// Plays the same scripted battle again and again and compares what came of it. Fight sets up a
// battle through Start and Enter, runs its rounds and returns a log, to which
// HandleBattleEntityEvent adds hits and spawned things between the rounds' lines. Two logs that
// differ prove that the emblem or the ability did something, because seed, deck and script are the
// same. BeginsWithAPowerUp uses Enter alone, since it needs another deck and no script.
class Effects : public TrainingGround {
 protected:
  // Half a minute with the same seed. Tells what was hurt, made and won, but nothing that luck alone changes.
  std::string Fight(const std::vector<int>& emblems, const Stone& stone = {}) {
    Start(emblems, stone);
    // Start has already registered the listener and felled monsters. What that wrote is dropped,
    // so the log begins with the first round.
    log_.clear();
    for (int round = 0; round < 60; ++round) {
      // Put back to a half in each round, so that the hits below don't end the battle and a gain
      // as well as a loss has room to show.
      CommonVars::SetFloat(CommonVars::kPlayGauge, 0.5f);
      // Eight weak rounds, then eight strong ones. Elements come in even rounds: 0, 2, 4 and 6
      // bring fire, water, light and friend at strength 1, and 8, 10, 12 and 14 bring the same
      // four at strength 2.
      const bool isStrong = round / 8 % 2 == 1;
      constexpr BattleLooteeEffect::Define kElements[] = {
          BattleLooteeEffect::kFireElemental, BattleLooteeEffect::kWaterElemental,
          BattleLooteeEffect::kLightElemental, BattleLooteeEffect::kFriendElemental};
      if (round % 2 == 0) {
        GetShip()->BroadCastEvent(Looted{kElements[round / 2 % 4], isStrong ? 2.f : 1.f, 0.3f});
      }
      // The ship is hit in rounds 8, 17, 26, 35, 44 and 53. Monsters fall in rounds 11, 23, 35, 47
      // and 59, so round 35 has both.
      if (round % 9 == 8) GetShip()->BroadCastEvent(Damaged{4, false, EntityRef::kNoId});
      if (round % 2 == 1) BattleCoordinator::Get()->ApplyTimeBonus(0.1f, {320, 400});
      if (round % 12 == 11) FellMonsters();
      // Fifteen frames of a thirtieth are half a second, so sixty rounds make the half minute.
      for (int frame = 0; frame < 15; ++frame) engine::Director::Get().Frame(1 / 30.f);
      // Gold and gauge catch the effects that neither hurt a monster nor make anything.
      log_ += std::to_string(CommonVars::GetInt(CommonVars::kGold)) + ' ' +
              std::to_string(CommonVars::GetFloat(CommonVars::kPlayGauge)) + '\n';
    }
    BattleCoordinator::Get()->UnregisterEntityEventHandler(this);
    return log_;
  }

  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    const BattleEntityData& data = sender->GetData();
    const auto* damaged = event.As<Damaged>();
    // Hits on the ship are left out here; what they cost shows in the gauge at the end of the
    // round.
    if (damaged && data.category == BattleEntityData::kMonster) log_ += std::to_string(damaged->damage) + ' ';
    const bool isOfUse =
        data.category == BattleEntityData::kPlayerAttack || data.category == BattleEntityData::kDropItem;
    if (event.Is<AddedToPlayground>() && isOfUse) log_ += data.template_id + ' ';
  }

  // Runs one second of a battle in which the given spirit is the only card, in the water slot, and
  // looks for the power-up while it is still in the playground.
  bool BeginsWithAPowerUp(int phase, int spirit) {
    BattleInitData data;
    data.seed = 7;
    data.phase_set_no = 6;
    data.start_phase = phase;
    data.character_no = data.weapon_character_no = 1;
    data.card_skills[1] = {.card_no = spirit, .grade = 1, .skill_type = BattleSkillType::kWaterCard};
    Enter(data);
    for (int frame = 0; frame < 30; ++frame) engine::Director::Get().Frame(1 / 30.f);
    return BattlePlayground::Get()->GetEntity("drop_item_power_up") != nullptr;
  }

  // A stone lists its possible abilities in several fields that have "_ability_" in their names.
  // It is enough that one of them holds this number.
  static bool CanHave(pugi::xml_node stone, int ability) {
    return stone.find_child([&](pugi::xml_node field) {
      return std::string(field.name()).find("_ability_") != std::string::npos &&
             field.text().as_int() == ability;
    });
  }

  static std::vector<int> FindEmblems(const std::vector<Type>& types) {
    std::vector<int> found;
    for (const DBRow& row : ClientDb::GetRows("card_combination")) {
      BattleCardCombinationData emblem;
      const int no = row.GetNo();
      // Fill comes first: the type means something only after the row has been read, and rows that
      // can't be read are passed over.
      if (emblem.Fill(no) && std::find(types.begin(), types.end(), emblem.type) != types.end())
        found.push_back(no);
    }
    return found;
  }

 private:
  static BattleEntity* GetShip() { return BattlePlayground::Get()->GetPlayerEntity(); }

  void Start(const std::vector<int>& emblems, const Stone& stone) {
    BattleInitData data;
    data.seed = 7;
    data.phase_set_no = data.start_phase = data.character_no = data.weapon_character_no = 1;
    constexpr int kDeck[] = {1, 9, 14, 4};
    // The stone's card takes the place of the deck's card of its own kind. A card with "_water_"
    // in its template id goes to slot 1 instead of card 9, and it alone gets the ability.
    for (int slot = 0; slot < 4; ++slot) {
      BattleCardSkillData& card = data.card_skills[slot];
      const auto type = static_cast<BattleSkillType::Define>(slot);
      card = {.card_no = kDeck[slot], .grade = 2, .count = 1, .level = 1, .skill_type = type};
      const bool isWearer = slot == GetSlot(stone.cardNo);
      if (isWearer) card.card_no = stone.cardNo;
      if (isWearer) card.abilities = {stone.ability};
    }
    data.card_combination_nos = emblems;
    Enter(data);
    // Only after Enter, which begins the new battle whose events are wanted.
    BattleCoordinator::Get()->RegisterEntityEventHandler(this);
    // From here on monsters come only from FellMonsters, four at a time in fixed places. The call
    // below clears away what was there and sets the first four.
    CommonVars::SetBool(CommonVars::kMonsterGeneratorOn, false);
    FellMonsters();
  }

  void Enter(const BattleInitData& data) {
    BattleContext::SetBattleInitData(data);
    BattleContext::LoadEntityTemplateDoc("gallery");
    scene_ = engine::Scene::create();
    engine::Director::Get().ReplaceScene(scene_.get());
    engine::Director::Get().Frame(0);
    EnterBattle(scene_.get());
  }

  // Fire is slot 0, water slot 1 and any other kind slot 2. An empty template id gives -1, which
  // equals no slot, so the deck stays as it is.
  static int GetSlot(int cardNo) {
    const std::string id = ClientDb::GetDBAttribute("card", cardNo, "template_id_grade_1").ToString();
    return id.find("_fire_") != id.npos ? 0 : id.find("_water_") != id.npos ? 1 : id.empty() ? -1 : 2;
  }

  // One burns, one is frozen when they fall; others come.
  static void FellMonsters() {
    // The list is taken before any new target is made, so the new ones outlive this call. Of four
    // monsters the first and third burn and the second and fourth freeze.
    const std::vector<BattleEntity*> monsters =
        BattlePlayground::Get()->GetEntityList(BattleEntityData::kMonster);
    for (size_t i = 0; i < monsters.size(); ++i) {
      if (i % 2 == 0) monsters[i]->BroadCastEvent(Burn{100, 2, 0, EntityRef::kNoId});
      if (i % 2 == 1) monsters[i]->BroadCastEvent(Freeze{2, 1});
      monsters[i]->BroadCastEvent(Destroyed{});
    }
    for (const engine::Vec2 place : {engine::Vec2{120, 640}, {250, 700}, {320, 820}, {520, 880}}) {
      SpawnEntity({.templateId = "gallery_target", .position = place});
    }
  }

  Ref<engine::Scene> scene_;
  std::string log_;
};

TEST_F(Effects, EveryEmblemActs) {
  const std::string plain = Fight({});
  // Two plain fights must agree to the letter. Without that, a difference further down would prove
  // nothing.
  EXPECT_EQ(Fight({}), plain);
  // The others act on what falls, and after a battle.
  for (int type = 0; type < BattleCardCombinationData::kNone; ++type) {
    if (type == Type::kOnePlusOne || type == Type::kFriendElementalProbabilityIncrease ||
        type == Type::kPerfectGame)
      continue;
    const std::vector<int> emblems = FindEmblems({static_cast<Type>(type)});
    // Exactly one emblem has each type, so a difference in the fight can be laid to that type.
    EXPECT_EQ(emblems.size(), 1u) << type;
    EXPECT_NE(Fight(emblems), plain) << type;
  }
}

// Each on one of the spirits whose stones can have it, and as strong as can be, so that luck has no say.
TEST_F(Effects, EveryAbilityActs) {
  // Both fights below wear these emblems, so they are no part of the difference. They give the
  // abilities burning, freezing and light deaths and spawns to work on.
  const std::vector<int> emblems =
      FindEmblems({Type::kBurnDeathSpawn, Type::kFreezeDeathSpawn, Type::kLightAccumulativeSpawn});
  std::map<int, bool> acts;  // by ability
  for (const DBRow& stone : ClientDb::GetRows("magic_stone_total")) {
    const int card = stone["idx"].ToInt();
    // The plain fight already has the stone's card in its slot, without an ability. Otherwise the
    // change of card alone would make the logs differ.
    const std::string plain = Fight(emblems, {card});
    for (const DBRow& row : ClientDb::GetRows("magic_stone_ability")) {
      if (!CanHave(stone.GetElement(), row["ability_no"].ToInt())) continue;
      const int ability = row["idx"].ToInt();
      // Looking up an ability also enters it, as false. One that did nothing on this stone is
      // tried again on the next, and one that never acts stays in the map for the check at the
      // end.
      if (acts[ability]) continue;
      // The highest value the table allows, but at least 100: a maximum of 30 is raised to 100,
      // one of 250 stays.
      const float value1 = std::max(100.f, row["type_sub_data_max_1"].ToFloat());
      acts[ability] = Fight(emblems, {card, {ability, value1, 100}}) != plain;
    }
  }
  // Counts the abilities that were tried, whether they acted or not, so that one no stone can have
  // is missed here.
  EXPECT_EQ(acts.size(), 27u);
  for (const auto& [ability, doesAct] : acts) EXPECT_TRUE(doesAct) << ability;
}

TEST_F(Effects, AStagesOwnSpiritBringsAPowerUp) {
  for (const DBRow& stage : ClientDb::GetRows("stage")) {
    const int spirit = stage["merite_spirit_no"].ToInt();
    const int phase = stage["start_phase"].ToInt();
    EXPECT_TRUE(BeginsWithAPowerUp(phase, spirit)) << phase;
    // The next spirit must not bring it, which shows that the power-up depends on the spirit and
    // isn't simply part of the phase.
    EXPECT_FALSE(BeginsWithAPowerUp(phase, spirit + 1)) << phase;
  }
}

// Nobody else has stones: whoever hires all neighbours has met every ability.
TEST(Neighbours, KnowEveryAbility) {
  loopback::Options options;
  options.content = host::GetProgramFolder() + "../content";
  options.seed = 7;
  loopback::Game game(options);
  std::set<int> abilities;
  for (const loopback::ContentRow& row : game.content.Get("neighbour").Rows()) {
    for (loopback::PlayerRow stone : game.Meet(std::to_string(row.No())).Rows("tbl_magicstone")) {
      EXPECT_TRUE(stone.Int("attached"));
      for (const char* place : {"opt1", "opt2", "opt3"})
        abilities.insert(game.content.Get("magic_stone_ability").Find(stone.Int(place)).Int("idx"));
    }
  }
  // A place without an ability has entered 0, which is no ability.
  abilities.erase(0);
  EXPECT_EQ(abilities.size(), 27u) << testing::PrintToString(abilities);
}

}  // namespace
