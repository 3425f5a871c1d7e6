/*
 * Spawns a lightning, a flash and a nova at one point straight above or below the player's
 * position, and then removes itself, also when there is no player. To find the point, the shape of
 * the nova is built in Prepare and used as a probe: it is placed at several heights around an
 * enemy, and the height that catches the most wins. Without a shape or an enemy the point is at
 * the default height from the player.
 */
#include "game/battle/content/weapons/call_lightning.h"

#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/nearest_enemy.h"

void BattleCallLightning::Prepare() {
  const TemplateReader data = ReadData();
  lightning_ = data.Child("call_lightning_template").Text("id");
  nova_ = data.Child("nova_template").Text("id");
  flash_ = data.Child("flash_template").Text("id");
  defaultHeight_ = data.Length("default_pos_y");
  novaShape_ =
      BaseCollisionShape::Create(TemplateReader(BattleContext::GetEntityTemplate(nova_)).Child("collider"));
}

// Only the nova is the skill's own: the others carry no card's value.
void BattleCallLightning::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  if (const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity()) {
    const engine::Vec2 point = CalcGeneratePos(player->GetPosition());
    SpawnEntity({.templateId = lightning_, .position = point});
    SpawnEntity({.templateId = flash_, .position = point});
    SpawnEntity({.templateId = nova_, .maker = GetEntity(), .position = point});
  }
  GetEntity()->BroadCastEvent(Remove{});
}

engine::Vec2 BattleCallLightning::CalcGeneratePos(engine::Vec2 player) {
  const engine::Vec2 before = player + engine::Vec2{0, defaultHeight_};
  const BattleEntity* enemy = novaShape_ ? FindEnemyAbove(player) : nullptr;
  if (!enemy || !enemy->GetCollideeComp()) return before;

  const BaseCollisionShape* target = enemy->GetCollideeComp()->GetCollisionShape();
  const float height = target ? target->GetSize().height : enemy->GetBoundingBoxSize().height;
  // Within this reach the smaller of the two stays inside the height of the larger. A nova of 300
  // and an enemy of 100 at 500, without an offset, give a reach of 100: heights from 400 to 600 in
  // steps of 20.
  const float reach = std::abs(novaShape_->GetSize().height - height) / 2;
  const float middle = enemy->GetPositionY(), step = reach / 5;
  engine::Vec2 point = {player.x, middle - reach + (target ? target->offset.y : 0)}, best = before;
  int most = 0;
  while (true) {
    novaShape_->Place(point, 0);
    const int count = GetMonsterCount(novaShape_.get());
    // Of equal counts the lowest height stays, and one that catches nothing never replaces the
    // default point.
    if (count > most) {
      most = count;
      best = point;
    }
    const float y = point.y + step;
    // With equal heights the step is 0, and a tiny one can vanish in rounding; without the first
    // test the loop would not end.
    if (y == point.y || y > middle + reach) return best;
    point.y = y;
  }
}

BattleEntity* BattleCallLightning::FindEnemyAbove(engine::Vec2 player) {
  const engine::Vec2 offset = novaShape_->offset;
  Util::FindNearestEnemyParam search;
  search.gradeCeiling = 1;
  search.skip = Util::UnderPosAndNotCollideExceptor(player, novaShape_.get());
  BattleEntity* enemy = Util::FindNearestEnemy(GetEntity(), search);
  novaShape_->offset = offset;  // the search moves it
  novaShape_->RefreshShape();
  return enemy;
}

int BattleCallLightning::GetMonsterCount(const BaseCollisionShape* shape) {
  constexpr int kChampionCount = 100;  // worth as many others
  int count = 0;
  for (const BattleEntity* monster : BattlePlayground::Get()->GetEntityList(BattleEntityData::kMonster)) {
    if (!monster->IsInBattle() || monster->OutOfWindow() || !monster->IsCollide(shape)) continue;
    // A champion with two others counts 102, and so outweighs fifty that have none among them.
    count += monster->GetData().grade >= BattleEntityData::kChampionGrade ? kChampionCount : 1;
  }
  return count;
}
