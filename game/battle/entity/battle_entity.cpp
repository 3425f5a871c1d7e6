#include "game/battle/entity/battle_entity.h"

#include "engine/base/log.h"
#include "game/app/common_const.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/util_battle.h"

BattleEntity::BattleEntity(BattleEntity* master, BattleEntity* maker, bool listenToMaster)
    : master_(master),
      maker_(maker),
      listensToMaster_(listenToMaster && master),
      createdPhase_(CommonVars::GetInt(CommonVars::kPhase)) {
  if (master) {
    SetPosition(master->GetPosition());
    SetRotation(master->GetRotation());
    SetScale(master->GetScaleX(), master->GetScaleY());
  }
  if (maker) {
    link_.SetParent(&maker->link_);
    for (const auto& [name, property] : maker->properties_) {
      if (property.inheritable && property.isSet) properties_.emplace(name, property);
    }
  }
  if (listensToMaster_) master->RegisterEventHandler(this);
}

// One that never entered the playground also ends its components.
BattleEntity::~BattleEntity() {
  End();
}

void BattleEntity::Prepare(const std::string& templateId, BattleSkillType::Define skillType) {
  data_.Load(templateId);
  const BattleEntity* maker = GetMaker();
  data_.skill_type = skillType == BattleSkillType::kNone && maker ? maker->GetData().skill_type : skillType;
  SetTag(BattlePlayground::Get()->GenerateEntityTag());
  PickLook(GetTemplate().Text("visualizer_id"));
  MakeComponents();
  MakeControl();
  // It can be met before its first update, where and as large as its control has made it.
  for (BattleCollisionComp* shape : {GetColliderComp(), GetCollideeComp()}) {
    if (shape) shape->Update(0);
  }
  posBase_ = lastPosBase_ = GetPosition();
}

void BattleEntity::EntityTestPrepare(const std::string& templateId) {
  BattleEntityData shown;
  shown.Load(templateId);
  const std::string companion = shown.GetTemplate().Child("visual_slave").Text("visual_slave_template_id");
  if (!companion.empty()) shown.Load(companion);
  PrepareLook(shown.GetTemplate().Text("visualizer_id"), shown.z_order);
}

void BattleEntity::VisualizerTestPrepare(const std::string& visualizerId) {
  constexpr int kInFront = 5000;
  PrepareLook(visualizerId, kInFront);
}

void BattleEntity::PrepareLook(const std::string& visualizerIds, int zOrder) {
  data_.Load("visual_test_entity");
  data_.skill_type = BattleSkillType::kNone;
  data_.z_order = zOrder;
  SetTag(BattlePlayground::Get()->GenerateEntityTag());
  PickLook(visualizerIds);
  MakeControl();
  posBase_ = lastPosBase_ = GetPosition();
}

void BattleEntity::PickLook(const std::string& visualizerIds) {
  if (visualizerIds.empty()) return;
  std::vector<std::string> ids;
  Util::Split(visualizerIds, ",", ids);
  MakeLook(ids[*PickIndex(static_cast<int>(ids.size()))]);
}

void BattleEntity::MakeComponents() {
  const TemplateReader data = GetTemplate();
  for (const BattleComponent::Kind kind : BattleComponent::kCreationOrder) {
    const char* name = BattleComponent::kElements[kind];
    const TemplateReader element = data.Child(name);
    if (!element && kind != BattleComponent::kAbilities) continue;
    components_[kind] = GetComponentFactory().Create(name, this);
    if (components_[kind]) components_[kind]->Prepare(element);
  }
}

// Without a control an entity only stands there.
void BattleEntity::MakeControl() {
  control_ = BattleEntityControlFactory::Create(this);
  if (control_) {
    control_->Prepare();
  } else {
    engine::LogProblem("Entity template %s has the unknown control class \"%s\"", data_.template_id.c_str(),
                       GetTemplate().Text("control_class").c_str());
  }
}

float BattleEntity::WithoutSlowMotion(float dt) const {
  const BattleCoordinator* battle = ignoreSlowMotion_ ? BattleCoordinator::Get() : nullptr;
  return battle ? Ratio(dt, battle->GetSlotMotionTimeScale(), dt) : dt;
}

void BattleEntity::UpdatePre(float) {
  SetPosition(posBase_);
}

void BattleEntity::Update(float dt) {
  dt = WithoutSlowMotion(dt);
  if (life_ == Life::kDestroyed && IsLookCleared()) {
    BroadCastEvent(Remove{});
    return;
  }
  elapsedTime_ += dt;
  FollowMaster();
  dt = UpdateFreeze(dt);
  if (control_) control_->UpdateControl(dt);
  for (const BattleComponent::Kind kind : BattleComponent::kUpdateOrder) {
    if (BattleComponent* component = components_[kind].get()) component->Update(dt);
  }
  lastPosBase_ = posBase_;
  posBase_ = GetPosition();
  lastDeltaTime_ = dt;
  outOfWindow_ = Util::OutOfWindow(this);
}

void BattleEntity::FollowMaster() {
  const BattleEntity* master = GetMaster();
  if (!master) return;
  SetPosition(master->GetPosition() + offsetFromMaster_);
  if (syncRotation_) SetRotation(master->GetRotation());
  if (syncScale_) SetScale(master->GetScaleX(), master->GetScaleY());
}

void BattleEntity::UpdatePost(float dt) {
  dt = WithoutSlowMotion(dt);
  SetPosition(posBase_ + UpdateShake(dt) * CommonConst::Get().lengthScale);
  UpdateLook(dt);
}

void BattleEntity::BroadCastEvent(const BattleEntityEventData& event) {
  if (event.Is<Remove>()) {
    // Whoever hears of it still finds the entity as it was.
    if (std::exchange(isLeaving_, true)) return;
    Deliver(Removed{});
    life_ = Life::kLeaving;
    BattlePlayground::Get()->RequestEntityRemoval(this);
    return;
  }
  if (event.Is<Destroyed>()) {
    if (life_ != Life::kInBattle || isLeaving_) return;
    life_ = Life::kDestroyed;
  }
  Deliver(event);
}

void BattleEntity::Deliver(const BattleEntityEventData& event) {
  HandleBattleEntityEvent(this, event);
  if (!listensToMaster_) {
    if (BattleCoordinator* battle = BattleCoordinator::Get()) battle->HandleBattleEntityEvent(this, event);
  }
  handlers_.Deliver(this, event);
}

void BattleEntity::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != this) {
    // What happens to the master is news for everybody who listens here.
    if (sender->GetTag() == master_.GetId()) handlers_.Deliver(sender, event);
    return;
  }
  if (const auto* damaged = event.As<Damaged>()) PassOnToVisualSlave(*damaged);
  if (const auto* reset = event.As<ResetTrigger>()) ResetTriggerAt(reset->index);
}

engine::Vec2 BattleEntity::GetAttackeeCenter(float leadTime) const {
  const BattleCollisionComp* collidee = GetCollideeComp();
  const BaseCollisionShape* shape = collidee ? collidee->GetCollisionShape() : nullptr;
  const engine::Vec2 center = shape ? shape->GetCenter() : posBase_;
  if (leadTime <= 0 || lastDeltaTime_ <= 0) return center;
  return center + (posBase_ - lastPosBase_) * (leadTime / lastDeltaTime_);
}

bool BattleEntity::IsCollide(const BaseCollisionShape* shape) const {
  const BattleCollisionComp* collidee = GetCollideeComp();
  return collidee && collidee->GetCollisionShape() && collidee->GetCollisionShape()->Collide(shape);
}

BattleCollisionComp* BattleEntity::GetColliderComp() const {
  return static_cast<BattleCollisionComp*>(GetComponent(BattleComponent::kCollider));
}
BattleCollisionComp* BattleEntity::GetCollideeComp() const {
  return static_cast<BattleCollisionComp*>(GetComponent(BattleComponent::kCollidee));
}

bool BattleEntity::GetProperty(const std::string& name, std::string& value) const {
  const auto found = properties_.find(name);
  if (found == properties_.end() || !found->second.isSet) return false;
  value = found->second.text;
  return true;
}

bool BattleEntity::GetProperty(const std::string& name, int& value) const {
  std::string text;
  if (!GetProperty(name, text)) return false;
  value = Util::Str2Int(text);
  return true;
}

bool BattleEntity::GetProperty(const std::string& name, float& value) const {
  std::string text;
  if (!GetProperty(name, text)) return false;
  value = Util::Str2Float(text);
  return true;
}

void BattleEntity::SetProperty(const std::string& name, const std::string& value) {
  Property& property = properties_[name];
  property.text = value;
  property.isSet = true;
}

void BattleEntity::SetProperty(const std::string& name, int value) {
  SetProperty(name, std::to_string(value));
}

void BattleEntity::SetProperty(const std::string& name, float value) {
  SetProperty(name, std::to_string(value));
}

void BattleEntity::SetPropertyInheritance(const std::string& name, bool inheritable) {
  properties_[name].inheritable = inheritable;
}

void BattleEntity::OnExit() {
  visualizer_ = nullptr;
  DetachAllChildren();
  End();
  Node::OnExit();
}

void BattleEntity::End() {
  if (control_) control_->Finalize();
  control_.reset();
  for (const BattleComponent::Kind kind : BattleComponent::kEndOrder) {
    if (components_[kind]) components_[kind]->Finalize();
    components_[kind].reset();
  }
  StopListening();
}
