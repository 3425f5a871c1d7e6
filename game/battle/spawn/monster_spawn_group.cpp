/*
 * Reads monster groups from the battle's data and decides when one may begin. Positions and
 * rotations are varied once, while reading, whereas CanBegin() checks phase, time, budget and
 * living species afresh at each call. Problems in the data are logged and do not stop the reading.
 */
#include "game/battle/spawn/monster_spawn_group.h"

#include <algorithm>

#include "engine/base/log.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/battle_playground.h"

MonsterSpawnData::MonsterSpawnData(const TemplateReader& data)
    : templateId(data.Text("entity_template_id")),
      spawnTime(data.Number("spawn_time")),
      isXRandom(!data.Has("spawn_pos_x")) {
  if (!isXRandom) position.x = Vary(data.Length("spawn_pos_x"), data.Length("spawn_pos_x_var"));
  position.y = Vary(data.FromTop("spawn_pos_y_inv"), data.Length("spawn_pos_y_var"));
  rotation = Vary(data.Number("spawn_rot"), data.Number("spawn_rot_var"));
}

MonsterKillBonusData::MonsterKillBonusData(const TemplateReader& data)
    : templateId(data.Text("bonus_template_id")) {
  Util::FillIndices(data.Text("monster_indices"), monsterIndices);
}

MonsterSpawnExtraCond::MonsterSpawnExtraCond(const TemplateReader& data)
    : species(data.Text("species")), least(0), most(std::numeric_limits<int>::max()) {
  const std::string type = data.Text("type");
  const int count = data.Integer("count");
  if (type == "species_count_equal") {
    least = most = count;
  } else if (type == "species_count_less_than") {
    // For a count of 3 the range is 0 to 2. For 0 or less `most` is -1, which no number of living
    // monsters meets.
    most = std::max(count, 0) - 1;
  } else {
    // The range stays at 0 to the greatest int, so an unknown condition does not hold its group
    // back.
    engine::LogProblem("A spawn group has a condition of the unknown type \"%s\"", type.c_str());
  }
}

bool MonsterSpawnExtraCond::IsSatisfied() const {
  const int living = BattlePlayground::Get()->CountSpecies(species);
  return least <= living && living <= most;
}

// Missing limits become -1. That means no earliest progress and no wait between two beginnings,
// but a missing progress_max keeps the group from beginning, as no progress from 0 upwards meets
// it.
MonsterSpawnGroupData::MonsterSpawnGroupData(const TemplateReader& data)
    : progressMin(data.Number("progress_min", -1)),
      progressMax(data.Number("progress_max", -1)),
      priority(data.Integer("priority", -1)),
      cost(data.Integer("cost")),
      progressOccupation(data.Number("progress_occupation")),
      occupationToFit(data.Number("progress_occupation_multiplier_on_spawn", 0.5f)),
      progressForNextSpawn(data.Number("progress_for_next_spawn", -1)),
      isHurdle(data.Flag("is_hurdle")),
      isSpector(data.Text("category") == "spector"),
      phase(data.Integer("phase")) {
  // The monsters have to be read first, since isMember checks the indices of the bonuses against
  // their number.
  for (const auto& monster : data.Child("monster_list").Children()) monsters.emplace_back(monster);
  const auto isMember = [this](int index) { return 0 <= index && index < std::ssize(monsters); };
  for (const auto& bonus : data.Child("kill_bonus_list").Children()) {
    if (std::ranges::all_of(killBonuses.emplace_back(bonus).monsterIndices, isMember)) continue;
    // It would wait for ever, and so would the phase.
    engine::LogProblem("A spawn group has a kill bonus for monsters that it doesn't have");
    killBonuses.pop_back();
  }
  for (const auto& condition : data.Child("extra_cond_list").Children()) {
    extraConditions.emplace_back(condition);
  }
}

bool MonsterSpawnGroupData::CanBegin(int freeQuantity) const {
  const float progress = isSpector ? CommonVars::GetFloat(CommonVars::kEmptyGaugeTime)
                                   : CommonVars::GetFloat(CommonVars::kPhaseTime);
  // With an occupation of 20 and a share of 0.5, a progress of 50 needs a progressMax of at least
  // 60. timeSinceSpawn starts at kNever, the greatest float, so a first beginning need not wait.
  // The species are counted last, only if all else holds.
  return !monsters.empty() && phase == CommonVars::GetInt(CommonVars::kPhase) && progressMin <= progress &&
         progress + progressOccupation * occupationToFit <= progressMax && cost <= freeQuantity &&
         timeSinceSpawn >= progressForNextSpawn &&
         std::ranges::all_of(extraConditions, &MonsterSpawnExtraCond::IsSatisfied);
}
