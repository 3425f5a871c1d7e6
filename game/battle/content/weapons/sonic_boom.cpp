#include "game/battle/content/weapons/sonic_boom.h"

#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

BattleSonicBoom::BattleSonicBoom(BattleEntity* entity) : BattleEntityControl(entity), flight_(entity) {
  entity->RegisterEventHandler(this);
}

void BattleSonicBoom::Prepare() {
  const TemplateReader data = ReadData();
  flight_.Prepare(data);
  lifeTime_ = data.Number("life_time");
  spawnedAtHit_ = data.Child("sonic_boom_effect").Text("spawn_template_id");
}

void BattleSonicBoom::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  flight_.elapsed += dt;
  flight_.Accelerate(dt);
  GetEntity()->SetPosition(GetEntity()->GetPosition() + flight_.GetWay(dt));
  if (lifeTime_ > 0 && flight_.elapsed > lifeTime_) GetEntity()->BroadCastEvent(Destroyed{});
}

void BattleSonicBoom::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (const auto* hit = event.As<AttackHit>()) MarkHit(hit->targetId);
  const auto* aim = event.As<HawkTarget>();
  if (!aim || flight_.target != EntityRef()) return;
  flight_.target = EntityRef(aim->targetId);
  constexpr int kStrong = 3;
  const BattleEntity* target = flight_.target.Get();
  if (target && target->GetData().grade >= kStrong) AimAt(target);
}

void BattleSonicBoom::AimAt(const BattleEntity* target) {
  const engine::Vec2 position = GetEntity()->GetPosition();
  engine::Vec2 point = target->GetAttackeeCenter();
  const engine::Vec2 ahead = target->GetAttackeeCenter(Ratio(Distance(position, point), flight_.speed, 0));
  if (!Util::OutOfWindow(ahead)) point = ahead;
  flight_.moveAngle = AngleTo(position, point, flight_.moveAngle);
  GetEntity()->SetRotation(flight_.moveAngle);
}

void BattleSonicBoom::MarkHit(int targetId) {
  if (!hitIds_.insert(targetId).second) return;
  const BattleEntity* target = BattlePlayground::Get()->GetEntity(targetId);
  const BattleEntity* place = target ? target : GetEntity();
  SpawnEntity({.templateId = spawnedAtHit_, .maker = GetEntity(), .position = place->GetAttackeeCenter()});
}
