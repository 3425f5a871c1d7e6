/*
 * Sets up a battle's monster generators from XML, drives them each frame, and ends a phase when a
 * listed champion falls. Prepare() looks up the wave file of the battle's phase set and shows its
 * groups to each generator. Update() keeps the two times by which groups decide whether to begin,
 * then moves the generators on.
 */
#include "game/battle/spawn/level_designer.h"

#include "game/app/common_vars.h"
#include "game/app/util_file.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_entity.h"
#include "game/data/client_db.h"

void BattleLevelDesigner::Prepare() {
  generators_.clear();
  phaseElevatingMonsters_.clear();

  const int phaseSet = BattleContext::GetBattleInitData().phase_set_no;
  const std::string waves =
      ClientDb::GetDBAttribute("phase_set", phaseSet, "monster_spawn_groups").ToString();
  // Both documents end with this function, so the generators have to copy what they read from
  // them.
  pugi::xml_document constants, groups;
  Util::LoadXmlDoc("GameRes/battle_const.xml", constants);
  if (!waves.empty()) Util::LoadXmlDoc("GameRes/" + waves + ".xml", groups);

  const TemplateReader root(constants.child("root"));
  for (const auto& config :
       root.Child("monster_spawn_group_config_list").Children("monster_spawn_group_config")) {
    generators_.push_back(
        std::make_unique<BattleMonsterGenerator>(config, TemplateReader(groups.child("root"))));
  }
  for (const auto& champion :
       root.Child("phase_elevating_monster_list").Children("phase_elevating_monster")) {
    phaseElevatingMonsters_[champion.Text("entity_template_id")] = champion.Number("time_bonus");
  }
}

void BattleLevelDesigner::Update(float dt) {
  CommonVars::ModifyFloat(CommonVars::kPhaseTime, dt);
  float& emptyGaugeTime = CommonVars::GetFloatRef(CommonVars::kEmptyGaugeTime);
  // Counts only an unbroken stretch at an empty gauge: any other value sets it back to 0. Both
  // times must be up to date before the generators run, since the groups read them in this frame.
  emptyGaugeTime = CommonVars::GetFloat(CommonVars::kPlayGauge) != 0 ? 0 : emptyGaugeTime + dt;
  for (const auto& generator : generators_) generator->Update(dt);
}

void BattleLevelDesigner::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  const BattleEntityData& data = sender->GetData();
  if (!event.Is<Destroyed>() || data.category != BattleEntityData::kMonster ||
      data.grade != BattleEntityData::kChampionGrade) {
    return;
  }
  const auto champion = phaseElevatingMonsters_.find(data.template_id);
  if (champion == phaseElevatingMonsters_.end()) return;
  BattleCoordinator* battle = BattleCoordinator::Get();
  battle->ApplyTimeBonus(champion->second, sender->GetPosition());
  battle->AdvancePhase();
}
