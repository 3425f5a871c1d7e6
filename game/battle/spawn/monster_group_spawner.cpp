/*
 * Plays one group: creates its kill bonuses at once and each monster when its time comes. The
 * bonuses are told their indices before the first birth, and later of each birth and of the
 * phase's end, by events on their entities. IsDefeated() uses the same references to see whether
 * monsters and bonuses are gone.
 */
#include "game/battle/spawn/monster_group_spawner.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

MonsterGroupSpawner::MonsterGroupSpawner(const MonsterSpawnGroupData& group) : group_(&group) {
  for (const MonsterKillBonusData& data : group.killBonuses) {
    BattleEntity* bonus = SpawnEntity({.templateId = data.templateId});
    if (!bonus) continue;
    bonus->BroadCastEvent(GroupMembers{data.monsterIndices});
    killBonuses_.emplace_back(bonus);
  }
}

void MonsterGroupSpawner::Update(float dt) {
  const float previous = elapsed_;
  elapsed_ += dt;
  for (size_t i = 0; i < group_->monsters.size(); ++i) {
    const float time = group_->monsters[i].spawnTime;
    // The window includes its start and leaves out its end, so each monster comes once: a time of
    // 0 falls into the first frame, and one equal to elapsed_ into the next.
    if (previous <= time && time < elapsed_) Spawn(static_cast<int>(i));
  }
}

void MonsterGroupSpawner::Spawn(int index) {
  constexpr float kWidth = 100;  // of a monster that may come anywhere
  const MonsterSpawnData& data = group_->monsters[index];
  engine::Vec2 position = data.position;
  const float middle = engine::GetWindowSize().width / 2;
  if (data.isXRandom) position.x = Util::GetRandomPosXInScreen(kWidth, middle, middle);

  BattleEntity* monster =
      SpawnEntity({.templateId = data.templateId, .position = position, .rotation = data.rotation});
  // Added even when the birth was refused, since IsDefeated() compares the sizes and the bonuses
  // notice the refusal by the id.
  monsters_.emplace_back(monster);
  const GroupMemberSpawned news{index, monsters_.back().GetId()};
  for (const EntityRef& ref : killBonuses_) {
    if (BattleEntity* bonus = ref.Get()) bonus->BroadCastEvent(news);
  }
}

void MonsterGroupSpawner::TellOutOfPhase() const {
  for (const EntityRef& ref : killBonuses_) {
    if (BattleEntity* bonus = ref.Get()) bonus->BroadCastEvent(GroupOutOfPhase{});
  }
}

bool MonsterGroupSpawner::IsDefeated() const {
  const auto isFighting = [](const EntityRef& ref) {
    const BattleEntity* monster = ref.Get();
    return monster && monster->IsInBattle();
  };
  return monsters_.size() == group_->monsters.size() && std::ranges::none_of(monsters_, isFighting) &&
         std::ranges::none_of(killBonuses_, &EntityRef::Get);
}
