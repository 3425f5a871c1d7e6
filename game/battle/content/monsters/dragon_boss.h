#pragma once

#include <string>
#include <vector>

#include "game/battle/content/monsters/dragon_dive.h"
#include "game/battle/content/movement/side_monster.h"

// The ruler of the dragons: it draws one attack after the other, and now and then falls upon the ship itself.
class BattleDragonBoss : public SideMonster {
 public:
  explicit BattleDragonBoss(BattleEntity* entity)
      : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false}) {}
  void Prepare() override;

 private:
  enum class State { kSelect, kPrepare, kRush, kReturn, kPattern };

  // A shot of an attack, so many seconds after its beginning.
  struct PatternData {
    float time;
    int spawnerIndex;
  };
  struct PatternGroupData {
    explicit PatternGroupData(const TemplateReader& data);

    std::vector<PatternData> patterns;  // by their times
    float duration, rate;               // the higher the rate, the more often it is drawn
    bool isRush, dontMove, isBreathe;
    std::string soundResId;
  };

  void Act(float dt) override;
  void Begin(const PatternGroupData& group);
  void Attack(const PatternGroupData& group);
  void Dive(float dt);
  void SetState(State state);
  void Random_Value_Select();
  void Play_Sequence(const std::string& name);

  std::vector<PatternGroupData> groups_;
  bool selfExclusive_ = false;  // never the same one twice in a row
  DragonDive dive_;

  State state_ = State::kSelect;
  int current_ = -1;  // group
  float homeY_ = 0;   // from where it falls
};
