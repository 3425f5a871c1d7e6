/*
 * Ties the types of emblem rows to agent classes, and defines two agents small enough to live
 * here. RegisterCombinations has to run before the agents of a battle are created, as Create looks
 * them up in this factory.
 */
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/battle_rooms.h"
#include "game/battle/content/combination/accumulated_spawn.h"
#include "game/battle/content/combination/attack_superposition.h"
#include "game/battle/content/combination/death_spawn.h"
#include "game/battle/entity/battle_playground.h"

namespace {

// Whoever hits the pilot, or the pilot's shield, sets off a bomb.
class BattleBombOnDamagedCCAgent : public BattleCardCombinationAgent {
 public:
  using BattleCardCombinationAgent::BattleCardCombinationAgent;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
    const bool isShield = sender->GetData().player_buff_type == BattleEntityData::kShield;
    // The player is needed even when the shield was hit, because the bomb goes off at the player's
    // position, not at the shield's or the attacker's.
    if (!event.Is<Damaged>() || !player || (sender != player && !isShield)) return;
    // Asked again at each hit, so a change of the variable counts from the next bomb on.
    const bool isSpecialist = CommonVars::GetBool(CommonVars::kBombSpecialist);
    Strike(isSpecialist ? "lynia_bomb_attack" : "bomb_attack", BattleSkillType::kNone, player->GetPosition());
  }
};

// The friend's elementals fall more often.
class BattleFriendElementalProbabilityIncreaser : public BattleCardCombinationAgent {
 public:
  using BattleCardCombinationAgent::BattleCardCombinationAgent;
  std::pair<float, float> GetFriendElementalWeights() const override {
    // Read from the row at each call, normal first: "2" and "3" give {2, 3}.
    return {Util::Str2Float(GetData().values[0]), Util::Str2Float(GetData().values[1])};
  }
};

}  // namespace

void RegisterCombinations() {
  auto& agents = BattleCardCombinationAgent::GetFactory();
  agents.Add<BattleBombOnDamagedCCAgent>("bomb_on_damaged");
  agents.Add<BattleBurnDeathSpawnCCAgent>("burn_death_spawn");
  agents.Add<BattleFreezeDeathSpawnCCAgent>("freeze_death_spawn");
  agents.Add<BattleFreezeDeathSpawnTwoCCAgent>("freeze_death_spawn_two");
  agents.Add<BattleLightAccumSpawnCCAgent>("light_accumulative_spawn");
  agents.Add<BattleBurnAccumSpawnCCAgent>("burn_accumulative_spawn");
  // One class serves three names. The element comes from the first value of the row, not from the
  // name, so a row under any of them that starts with "water" counts water.
  agents.Add<BattleAttackSuperposition>("fire_attack_superposition");
  agents.Add<BattleAttackSuperposition>("water_attack_superposition");
  agents.Add<BattleAttackSuperposition>("light_attack_superposition");
  agents.Add<BattleFriendElementalProbabilityIncreaser>("friend_elemental_probability_increase");
}
