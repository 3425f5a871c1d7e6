/*
 * Each DoSpawn call turns the settings that Prepare has read into one birth, with a fresh offset
 * and rotation. An attached birth gets a master and a place relative to it, picked by FindMaster,
 * FindShape and PickPointIn; a free one gets a position and rotation in the world. Without a
 * master nothing is made. Once the entity exists, the owner's visual slave may pass to it.
 */
#include "game/battle/spawn/spawn_helper.h"

#include "game/battle/combat/companions.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"

void BattleSpawnHelper::Prepare(const TemplateReader& data) {
  templateId_ = data.Text("spawn_template_id");
  position_ = {data.Length("pos_x"),
               data.Has("pos_y_inv") ? data.FromTop("pos_y_inv") : data.Length("pos_y")};
  positionVariation_ = {data.Length("pos_x_var"), data.Length("pos_y_var")};
  rotation_ = data.Number("rot");
  rotationVariation_ = data.Number("rot_var");
  useEntityPosition_ = data.Flag("use_entity_pos", true);
  useEntityRotation_ = data.Flag("use_entity_rot", true);
  attachToLastAttackEntity_ = data.Flag("attach_to_last_attack_entity");
  attachToMaker_ = data.Flag("attach_to_maker");
  attachToPlayer_ = data.Flag("attach_to_player");
  inheritVisualSlave_ = data.Flag("inherit_visual_slave");
  useCollidee_ = data.Flag("use_random_offset_by_collidee");
  useCollider_ = data.Flag("use_random_offset_by_collider");
  offsetRate_ = data.Number("offset_rate", 1);
  // PickPointIn multiplies the half size by this, so zero would shrink the shape to its center.
  if (offsetRate_ <= 0) offsetRate_ = 1;
}

BattleEntity* BattleSpawnHelper::DoSpawn(float angle, int spawnedIndex) {
  BattleEntity* owner = GetEntity();
  EntityBirth birth{.templateId = templateId_, .maker = owner, .spawnerIndex = spawnedIndex};
  engine::Vec2 offset;
  offset.x = Vary(position_.x, positionVariation_.x);
  offset.y = Vary(position_.y, positionVariation_.y);
  const float rotation = Vary(rotation_, rotationVariation_) + angle;

  if (IsAttached()) {
    birth.master = FindMaster();
    if (!birth.master) return nullptr;
    const BaseCollisionShape* shape = FindShape(birth.master);
    // A shape replaces the offset from the data. The rotation and the angle are not used for an
    // attached birth.
    birth.offsetFromMaster = shape ? PickPointIn(*shape) : offset;
  } else {
    // The offset turns with the owner before it is added, so it is meant in the owner's own frame.
    // For the rotation, an owner at 90 with a spawner rotation of 10 and an angle of -15 gives 85.
    if (useEntityRotation_) offset = Turned(offset, owner->GetRotation());
    birth.position = useEntityPosition_ ? owner->GetPosition() + offset : offset;
    birth.rotation = useEntityRotation_ ? owner->GetRotation() + rotation : rotation;
  }
  BattleEntity* entity = SpawnEntity(birth);
  if (entity && inheritVisualSlave_) HandOverVisualSlave(entity);
  return entity;
}

BattleEntity* BattleSpawnHelper::FindMaster() const {
  if (attachToLastAttackEntity_) {
    // The target may be gone by now; the owner then takes its place.
    BattleEntity* target = EntityRef(GetEntity()->GetLastAttackEntityId()).Get();
    return target ? target : GetEntity();
  }
  return attachToMaker_ ? GetEntity() : BattlePlayground::Get()->GetPlayerEntity();
}

const BaseCollisionShape* BattleSpawnHelper::FindShape(const BattleEntity* master) const {
  // The collidee wins when both are set. If the owner of the shape lacks that part, the other is
  // not tried and the plain offset counts.
  const BattleCollisionComp* part = useCollidee_   ? master->GetCollideeComp()
                                    : useCollider_ ? master->GetColliderComp()
                                                   : nullptr;
  return part ? part->GetCollisionShape() : nullptr;
}

engine::Vec2 BattleSpawnHelper::PickPointIn(const BaseCollisionShape& shape) const {
  const engine::Vec2 scale = shape.GetScale();
  // A width of 40 at scale 2 and rate 0.5 reaches 20 to either side.
  const engine::Vec2 reach = {shape.GetSize().width / 2 * scale.x * offsetRate_,
                              shape.GetSize().height / 2 * scale.y * offsetRate_};
  const engine::Vec2 center = {shape.offset.x * scale.x, shape.offset.y * scale.y};
  if (shape.GetType() == BaseCollisionShape::kCircle) {
    // The width alone gives a circle its radius.
    const float distance = Vary(0, reach.x);
    return center + AngleToDirection(static_cast<float>(*PickIndex(360))) * distance;
  }
  const float x = Vary(center.x, reach.x);
  return {x, Vary(center.y, reach.y)};
}

void BattleSpawnHelper::HandOverVisualSlave(BattleEntity* heir) {
  const BattleVisualSlaveComp* companion = GetEntity()->GetVisualSlaveComp();
  BattleEntity* slave = companion ? companion->GetVisualSlave() : nullptr;
  if (!slave) return;
  slave->SetMaster(heir->GetTag());
  // The old link is cut, so that the owner and the heir don't both hold the slave.
  GetEntity()->BroadCastEvent(SetVisualSlave{EntityRef::kNoId});
  heir->BroadCastEvent(SetVisualSlave{slave->GetTag()});
}
