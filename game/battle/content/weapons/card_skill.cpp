/*
 * Answers the elements a pilot collects by firing spawners of the skill's own entity. Prepare
 * reads two lists of spawner indices, one for a single element and one for a larger amount, and
 * abilities may replace them. A Looted event that passes IsMeantBy picks one list and hands it to
 * a replacing module or to Spawn, after which Announce shows the delay or the throw. UpdateControl
 * then drives the modules and the delay displayers until they finish.
 */
#include "game/battle/content/weapons/card_skill.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/battle/ability/ability.h"
#include "game/battle/ability/loot_abilities.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/spawn/spawner.h"

BattleSimpleSpawnCardSkill::BattleSimpleSpawnCardSkill(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleSimpleSpawnCardSkill::Prepare() {
  const TemplateReader data = ReadData();
  showsDelay_ = !data.Flag("delay_displayer_disable");
  // An ability may carry its own index lists. They override the template's lists in PrepareAnswer,
  // but an empty list changes nothing.
  const auto* changer = Battle::Ability::GetFirstOwn<Battle::Ability::SimpleSkillSpawnerChanger>(GetEntity());
  PrepareAnswer(normal_, data, "normal", changer ? &changer->normalIndices : nullptr);
  PrepareAnswer(extra_, data, "ex", changer ? &changer->exIndices : nullptr);
  repeating_ = Battle::Ability::GetFirstOwn<Battle::Ability::SkillRepeatSpawner>(GetEntity());
}

// The kind is the prefix of the template's names: "ex" reads "ex_spawner_indices" and
// "ex_replace_spawn_module". The spawner list has to be final before the module is prepared,
// because the module is given that list.
void BattleSimpleSpawnCardSkill::PrepareAnswer(Answer& answer, const TemplateReader& data,
                                               const std::string& kind,
                                               const std::vector<int>* otherSpawners) {
  Util::FillIndices(data.Text((kind + "_spawner_indices").c_str()), answer.spawners);
  if (otherSpawners && !otherSpawners->empty()) answer.spawners = *otherSpawners;
  const TemplateReader module = data.Child((kind + "_replace_spawn_module").c_str());
  if (!module) return;
  answer.replacing = std::make_unique<BattleReplaceSpawnModule>(GetEntity());
  answer.replacing->Prepare(module.Integer("group_count"), answer.spawners);
}

void BattleSimpleSpawnCardSkill::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* loot = event.As<Looted>();
  if (!loot || !IsMeantBy(*loot)) return;
  // An amount of 1 takes the normal answer, 2 or more the extra one.
  const Answer& answer = loot->amount > 1 ? extra_ : normal_;
  // A replacing module takes over the firing completely, so the repeats rolled in Spawn don't
  // apply to it.
  if (answer.replacing) {
    answer.replacing->DoSpawn();
  } else {
    Spawn(answer.spawners);
  }
  Announce(GetDelayBefore(answer.spawners));
}

// Several skills can share one element: each answers its part of the random values.
bool BattleSimpleSpawnCardSkill::IsMeantBy(const Looted& loot) const {
  float top = 0, bottom = 0;
  GetEntity()->GetProperty("random_section_bot", bottom);
  // The section excludes its lower bound and includes its upper one, so neighbouring skills never
  // both answer a value on their border: with 0.3 and 0.6, a roll of 0.3 is refused and 0.6
  // accepted. Without a top there is no section and the roll doesn't matter.
  if (GetEntity()->GetProperty("random_section_top", top) && (loot.random <= bottom || loot.random > top)) {
    return false;
  }
  const auto element = Battle::Ability::GetElementOf(GetEntity()->GetData().skill_type);
  // A skill whose type has no element answers whatever is collected.
  return element == BattleLooteeEffect::kNone || element == loot.effect;
}

void BattleSimpleSpawnCardSkill::Spawn(const std::vector<int>& spawners) {
  const int repeats = RollRepeats();
  // Repeats above 0 imply that repeating_ is set, so it is safe to read here and in the loop
  // below, which runs over an empty list otherwise.
  const std::vector<int> repeated = repeats > 0 ? repeating_->GetRepeatIndices() : std::vector<int>();
  for (const int index : repeated) {
    BattleSpawnerComp* spawner = FindSpawner(index);
    if (!spawner) continue;
    spawner->SetTempRepeatSpawnCount(repeats);
    if (repeating_->hasDelayBefore) spawner->SetTempBeforeDelay(repeating_->delayBefore);
  }
  // The temporary counts and delays have to be in place before the spawners fire. They are cleared
  // right after, or the next collected element would repeat without a roll of its own.
  for (const int index : spawners) Fire(index);
  for (const int index : repeated) {
    if (BattleSpawnerComp* spawner = FindSpawner(index)) spawner->ClearTemp();
  }
}

// Counts successes in a row, up to repeatCount. With a probability of 0.5 and a limit of 3, draws
// of 0.2, 0.4 and 0.7 give 2 repeats, since the third one fails.
int BattleSimpleSpawnCardSkill::RollRepeats() const {
  int repeats = 0;
  while (repeating_ && repeats < repeating_->repeatCount && repeating_->probability > Uniform()) ++repeats;
  return repeats;
}

// The pilot gathers the element until the skill begins, or throws it at once.
void BattleSimpleSpawnCardSkill::Announce(float delay) {
  BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  // A delay with its displayer disabled takes the other branch, so the throw is shown at once
  // although the spawners still wait.
  if (delay > 0 && showsDelay_) {
    displayers_.push_back(std::make_unique<BattleCardSkilDelayDisplayer>(GetEntity()));
    displayers_.back()->Prepare(delay);
    if (player) GetEntity()->SetPosition(player->GetPosition());
  } else if (player) {
    SpawnEntity({.templateId = GetEffectOf("skill_invoke_", GetEntity()), .master = player, .maker = player});
  }
}

// Indices come from templates and abilities, so one that is negative or past the end gives null,
// and callers skip it.
BattleSpawnerComp* BattleSimpleSpawnCardSkill::FindSpawner(int index) const {
  const auto& spawners = GetEntity()->GetSpawnerComps();
  return index >= 0 && index < std::ssize(spawners) ? spawners[index].get() : nullptr;
}

float BattleSimpleSpawnCardSkill::GetDelayBefore(const std::vector<int>& spawners) const {
  // Starting from the largest float lets any real delay win, and tells "no spawner found" from a
  // delay of 0. Delays of 1.5 and 0.5 give 0.5, and an index without a spawner is passed over.
  constexpr float kNone = std::numeric_limits<float>::max();
  float shortest = kNone;
  for (const int index : spawners) {
    if (const BattleSpawnerComp* spawner = FindSpawner(index))
      shortest = std::min(shortest, spawner->GetDelayBefore());
  }
  return shortest == kNone ? 0 : shortest;
}

void BattleSimpleSpawnCardSkill::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  for (const Answer* answer : {&normal_, &extra_}) {
    if (answer->replacing) answer->replacing->Update(dt);
  }
  // The predicate runs once for each displayer, so it can also advance it. A finished one must be
  // finalized before it is erased, as that is what removes its effect from the battle.
  std::erase_if(displayers_, [dt](const auto& displayer) {
    displayer->Update(dt);
    if (displayer->IsFInished()) displayer->Finalize();
    return displayer->IsFInished();
  });
}

// Displayers still running when the skill ends would otherwise leave their effects behind.
void BattleSimpleSpawnCardSkill::Finalize() {
  for (const auto& displayer : displayers_) displayer->Finalize();
}
