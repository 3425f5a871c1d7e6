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
  explicit Hearer(std::function<void(const BattleEntityEventData&)> react = {}) : react_(std::move(react)) {}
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
  const EntityRef ref = monster;
  monster->BroadCastEvent(Destroyed{});
  monster->BroadCastEvent(Destroyed{});
  EXPECT_FALSE(monster->IsInBattle());
  EXPECT_EQ(ref.Get(), monster);  // its look may still play its end
  Ref<BattleEntity> hold = monster;
  Step();
  EXPECT_FALSE(ref);
  EXPECT_FALSE(monster->IsOnStage());
  monster->BroadCastEvent(Remove{});
  EXPECT_THAT(TakeEvents(monster), ElementsAre("added", "destroyed", "removed"));

  // Without being destroyed first: whoever hears that it leaves still finds it as it was.
  monster = Spawn(kMonster);
  bool wasThere = false;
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

}  // namespace
