/*
 * Runs the spawners of an entity. BattleSpawnerList makes them in data order and steps them; a
 * spawner begins a job in Prepare if it spawns by itself, or else on a SwitchSpawner event. A job
 * copies its delays and repetitions when it begins but goes on reading data_, so the component has
 * to outlive it. Several jobs of one spawner can overlap.
 */
#include "game/battle/spawn/spawner.h"

#include <algorithm>

#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_entity.h"

BattleSpawnerComp::BattleSpawnerComp(BattleEntity* entity) : BattleObject(entity), helper_(entity) {
  entity->RegisterEventHandler(this);
}

void BattleSpawnerComp::Prepare(const TemplateReader& data, int index, bool autoSpawn) {
  helper_.Prepare(data);
  data_ = SpawnData(data, index, autoSpawn);
  // Has to come before BeginJob, as a job under way keeps the delays it began with.
  ApplyAbilities();
  if (autoSpawn) BeginJob();
}

void BattleSpawnerComp::ApplyAbilities() {
  for (const auto* faster : Battle::Ability::GetOwn<Battle::Ability::SpanwerDelayDecrease>(GetEntity())) {
    if (!faster->IsExistIndex(data_.index)) continue;
    // A rate of 30 turns 2 seconds into 1.4. Several abilities multiply, so two of 50 leave a
    // quarter, and above 100 the delay stays at zero.
    const float rate = std::max(0.f, 1 - faster->rate / 100);
    data_.delayBefore *= rate;
    data_.delayAfter *= rate;
  }
  for (const auto* changer : Battle::Ability::GetOwn<Battle::Ability::SpawnerDataChanger>(GetEntity())) {
    if (changer->spawnerIndex != data_.index) continue;
    if (!changer->entityId.empty()) helper_.SetTemplateId(changer->entityId);
    const std::string attach = changer->GetChangeData("attach_to_maker");
    // Other text leaves the element's own setting.
    if (attach == "true" || attach == "false") helper_.SetAttachToMaker(attach == "true");
  }
}

void BattleSpawnerComp::Update(float dt) {
  if (GetEntity()->IsInBattle()) RunJobs(dt);
}

// What a destroyed entity leaves behind it still makes at once.
void BattleSpawnerComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  const auto* news = event.As<SwitchSpawner>();
  if (!news || sender != GetEntity() || data_.autoSpawn) return;
  if (news->index != SwitchSpawner::kAll && news->index != data_.index) return;
  if (news->on) {
    BeginJob();
  } else {
    // They are just marked here, since the event may come from inside one of them; RunJobs removes
    // them.
    for (const auto& job : jobs_) job->Deactivate();
  }
  // A zero step lets a new job without a delay spawn now, even if the entity is not in battle.
  RunJobs(0);
}

void BattleSpawnerComp::BeginJob() {
  // A temporary count can't ask for endless repetition, as values below 1 fall back to the data.
  const int repeatCount = tempRepeatCount_ >= 1 ? tempRepeatCount_ : data_.repeatCount;
  jobs_.push_back(std::make_unique<BattleSpawnJob>(data_, GetDelayBefore(), GetDelayAfter(), repeatCount));
}

void BattleSpawnerComp::RunJobs(float dt) {
  // A birth can switch its own spawner: the loop that made it goes on with what is new.
  if (std::exchange(isRunningJobs_, true)) return;
  // The index and the size are read anew each time, because a birth may append to jobs_ and move
  // its storage.
  for (size_t i = 0; i < jobs_.size(); ++i) jobs_[i]->Update(GetEntity(), helper_, dt);
  std::erase_if(jobs_, [](const auto& job) { return !job->IsActive(); });
  isRunningJobs_ = false;
}

void BattleSpawnerComp::ClearTemp() {
  tempDelayBefore_.reset();
  tempDelayAfter_.reset();
  tempRepeatCount_ = 0;
}

bool BattleSpawnerComp::IsRunning() const {
  return std::ranges::any_of(jobs_, [](const auto& job) { return job->IsActive(); });
}

int BattleSpawnerComp::CountBirths() const {
  // Three angles repeated twice make 6. An endless spawner counts as one cycle.
  return static_cast<int>(data_.angles.size()) * std::max(1, data_.repeatCount);
}

void BattleSpawnerList::Prepare(const TemplateReader& data) {
  const bool autoSpawn = data.Flag("auto_spawn");
  for (const auto& element : data.Children("spawner")) {
    spawners_.push_back(std::make_unique<BattleSpawnerComp>(GetEntity()));
    // The index is the place in the list, by which events and abilities address a spawner.
    spawners_.back()->Prepare(element, static_cast<int>(spawners_.size()) - 1, autoSpawn);
  }
}

void BattleSpawnerList::Update(float dt) {
  for (const auto& spawner : spawners_) spawner->Update(dt);
}

const std::vector<std::unique_ptr<BattleSpawnerComp>>& BattleEntity::GetSpawnerComps() const {
  // Gives an entity without spawners something that a reference can outlive the call with.
  static const std::vector<std::unique_ptr<BattleSpawnerComp>> none;
  const auto* list = static_cast<const BattleSpawnerList*>(GetComponent(BattleComponent::kSpawners));
  return list ? list->GetSpawners() : none;
}
