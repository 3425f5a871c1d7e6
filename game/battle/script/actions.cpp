/*
 * Carries out trigger actions that need more than a line: sounds, script variables and gold drops.
 * Starting and stopping a sound are linked through the entity's triggers, where the stopping
 * action looks for the starting ones and takes the sound's number from them.
 */
#include "game/battle/script/actions.h"

#include "game/app/common_context.h"
#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/script/trigger.h"

void BattlePlaySoundAction::DoAction() {
  // A repeated start overwrites the number, so a later stop reaches just the latest sound of this
  // action.
  soundId_ = CommonContext::GetAudioManager()->PlaySound(soundResId_);
}

void BattleStopSoundAction::DoAction() {
  for (const auto& trigger : GetEntity()->GetTriggerComps()) {
    if (!trigger->IsFired()) continue;
    for (const auto& action : trigger->GetActionList()) {
      const auto* sound = dynamic_cast<const BattlePlaySoundAction*>(action.get());
      if (!sound || sound->GetSoundResId() != soundResId_) continue;
      CommonContext::GetAudioManager()->StopSound(sound->GetSoundId(), true);
    }
  }
}

void BattleVariable::Prepare(const TemplateReader& data) {
  assignment_ = ScriptArithmeticInterpretor(data.Text("value"));
  global_ = data.Flag("global");
}

void BattleVariable::DoAction() {
  const std::string& name = assignment_.GetVarName();
  const Variable value = assignment_.Compute(GetEntity());
  // An expression without a value neither makes nor changes the variable.
  if (value.Type() == Variable::kNone) return;
  const bool isGlobal = global_ || VariableStorageHelper::IsExist(name, nullptr);
  BattleVariablePropertyHelper(GetEntity()).Set(name, value, isGlobal);
  // Must follow the assignment, since a modifier changes existing variables only.
  ApplyAbilities(name);
}

// A magic stone can give a variable another first value.
void BattleVariable::ApplyAbilities(const std::string& name) {
  for (auto* modifier : Battle::Ability::GetOwn<Battle::Ability::VariableModifier>(GetEntity())) {
    if (modifier->used || !modifier->IsExist(name)) continue;
    VariableStorageHelper::SetToExistVar(name, modifier->GetValue(name), GetEntity());
    // Marked as used so that later assignments to the variable keep their own values.
    modifier->used = true;
  }
}

void BattleRandomSpawnGoldAction::Prepare(const TemplateReader& data) {
  probabilities_ = {data.Number("lv1"), data.Number("lv2"), data.Number("lv3"), data.Number("lv4")};
}

void BattleRandomSpawnGoldAction::DoAction() {
  const float drawn = Uniform();
  float sum = 0;
  for (size_t level = 0; level < probabilities_.size(); ++level) {
    sum += probabilities_[level];
    // Chances add up level by level: with 0.5, 0.3 and 0.1, a draw of 0.6 passes level 1 and stops
    // at 0.8, level 2, while 0.95 drops nothing. The test for zero keeps a draw of 0 from picking
    // a level without a chance.
    if (probabilities_[level] <= 0 || drawn > sum) continue;
    SpawnEntity({.templateId = "drop_item_gold_lv" + std::to_string(level + 1),
                 .position = GetEntity()->GetPosition()});
    return;
  }
}
