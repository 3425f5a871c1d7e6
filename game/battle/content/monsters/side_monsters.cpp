#include "game/battle/content/monsters/side_monsters.h"

#include "game/battle/content/movement/pattern_change_by_hp_rate_module.h"
#include "game/battle/content/movement/placers.h"
#include "game/battle/content/movement/side_monster.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

namespace {

// Shoots in other ways the less health is left.
class BattleIncubus : public SideMonster {
 public:
  explicit BattleIncubus(BattleEntity* entity, Arrival arrival = {})
      : SideMonster(entity, arrival), patterns_(entity) {}
  void Prepare() override {
    SideMonster::Prepare();
    patterns_.Prepare(ReadPatterns());
  }

 private:
  virtual TemplateReader ReadPatterns() const {
    return ReadData().Child(BattlePatternChangeByHpRateModule::kElement);
  }
  void Act(float dt) override {
    Sweep(dt);
    patterns_.Update(dt);
  }

  BattlePatternChangeByHpRateModule patterns_;
};

// The same; its patterns stand in its own element.
class BattleMandragora : public BattleIncubus {
 public:
  explicit BattleMandragora(BattleEntity* entity) : BattleIncubus(entity, {.actsAtOnce = false}) {}

 private:
  TemplateReader ReadPatterns() const override { return ReadData(); }
};

// Is there from the beginning, and sweeps.
class BattleSuccubus : public SideMonster {
 public:
  using SideMonster::SideMonster;
  void Prepare() override {
    sweep_.Prepare(ReadData().Child(BattleCaretMoveModule::kElement));
    sweep_.Start(GetEntity()->GetPosition(), IsInLeftHalf());
  }
};

class BattleAS1 : public SideMonster {
 public:
  explicit BattleAS1(BattleEntity* entity)
      : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false, .toRandomSide = true}) {}
};

// Comes in and stays, or falls through the window when its way in is that long.
class BattleSunflowerRobot : public BattleEntranceControl {
 public:
  using BattleEntranceControl::BattleEntranceControl;
  void UpdateControl(float dt) override {
    BattleEntranceControl::UpdateControl(dt);
    if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
  }
};

}  // namespace

void RegisterSideMonsters() {
  auto& controls = BattleEntityControlFactory::Get();
  // What these do beside it, their spawners do.
  for (const char* name : {"flying_scull", "baby_succubus", "queen_bee", "elder", "treant"}) {
    controls.Add<SideMonster>(name);
  }
  controls.Add<BattleAS1>("as1");
  controls.Add<BattleSuccubus>("succubus");
  controls.Add<BattleIncubus>("incubus");
  controls.Add<BattleMandragora>("mandragora");
  controls.Add<BattleEntranceControl>("penut_tree");
  controls.Add<BattleSunflowerRobot>("sunflower_robot");
}
