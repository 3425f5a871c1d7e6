#include "game/battle/battle_context.h"

#include <map>

#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_rooms.h"
#include "game/battle/combat/drop_item_generator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/entity_template.h"
#include "game/battle/visual/background.h"
#include "game/battle/visual/motion_streak_manager.h"
#include "game/battle/visual/particle_manager.h"
#include "game/battle/visual/sprite_batch_node_manager.h"
#include "game/battle/visual/visualizer_documents.h"

struct BattleContext::State {
  BattleConst constants;
  BattleInitData initData;
  EntityTemplates templates;
  VisualizerDocuments visualizers;
  BattleDropItemGenerator dropItems;
  std::map<std::string, int> nonBatchIds;
  BattleParticleManager particleManager;
  BattleMotionStreakManager motionStreakManager;
  BattleSpriteBatchNodeManager spriteBatchNodeManager;
  Ref<BattlePlayground> playground;
  Ref<BattleBackground> background;
  Ref<BattleCoordinator> coordinator;
};

namespace {

std::unique_ptr<BattleContext> instance;

}  // namespace

BattleContext::BattleContext() : state_(std::make_unique<State>()) {}
BattleContext::~BattleContext() = default;

void BattleContext::Init() {
  RegisterEntities();
  RegisterAbilities();
  RegisterVisuals();
  RegisterCombat();
  RegisterSpawning();
  RegisterScripts();
  RegisterMovement();
  RegisterWeapons();
  RegisterMonsters();
  RegisterCombinations();

  instance = std::make_unique<BattleContext>();
  instance->state_->constants.Load();
  instance->state_->dropItems.Init();
  instance->state_->playground = MakeRef<BattlePlayground>();
  instance->state_->background = MakeRef<BattleBackground>();
  instance->state_->coordinator = MakeRef<BattleCoordinator>();
}

void BattleContext::Uninit() {
  instance.reset();
}

BattleContext* BattleContext::Get() {
  return instance.get();
}

BattlePlayground* BattleContext::GetPG() {
  return instance ? instance->state_->playground.get() : nullptr;
}
BattleBackground* BattleContext::GetBG() {
  return instance ? instance->state_->background.get() : nullptr;
}
BattleCoordinator* BattleContext::GetCoordi() {
  return instance ? instance->state_->coordinator.get() : nullptr;
}
BattleParticleManager* BattleContext::GetParticleManager() {
  return instance ? &instance->state_->particleManager : nullptr;
}
BattleMotionStreakManager* BattleContext::GetMotionStreakManager() {
  return instance ? &instance->state_->motionStreakManager : nullptr;
}
BattleSpriteBatchNodeManager* BattleContext::GetSpriteBatchNodeManager() {
  return instance ? &instance->state_->spriteBatchNodeManager : nullptr;
}
BattleDropItemGenerator* BattleContext::GetDropItemGenerator() {
  return instance ? &instance->state_->dropItems : nullptr;
}
const BattleConst* BattleContext::GetConst() {
  return instance ? &instance->state_->constants : nullptr;
}

void BattleContext::SetBattleInitData(const BattleInitData& data) {
  if (!instance) return;
  instance->state_->initData = data;
  instance->state_->initData.SelectBackground();
}

const BattleInitData& BattleContext::GetBattleInitData() {
  static const BattleInitData nothing;
  return instance ? instance->state_->initData : nothing;
}

pugi::xml_node BattleContext::GetEntityTemplate(const std::string& id) {
  return instance ? instance->state_->templates.Find(id) : pugi::xml_node();
}
pugi::xml_node BattleContext::GetVisualizerData(const std::string& id) {
  return instance ? instance->state_->visualizers.Find(id) : pugi::xml_node();
}
void BattleContext::LoadEntityTemplateDoc(const std::string& name) {
  if (instance) instance->state_->templates.Load(name);
}
bool BattleContext::IsLoadedEntityTemplateXml(const std::string& name) {
  return instance && instance->state_->templates.IsLoaded(name);
}
void BattleContext::UnloadEntityTemplateXml() {
  if (instance) instance->state_->templates.Clear();
}
void BattleContext::LoadVisualizerDoc(const std::string& name) {
  if (instance) instance->state_->visualizers.Load(name);
}
void BattleContext::UnloadVisualizerXml() {
  if (instance) instance->state_->visualizers.Clear();
}
void BattleContext::ReloadEntityTemplateXml() {
  if (instance) instance->state_->templates.Reload();
}

int BattleContext::MakeCompositedZOrder(int layer, unsigned textureId) {
  return (layer << 16) + static_cast<int>(textureId % 32767);
}
int BattleContext::MakeCompositedZOrder(int layer, int nonBatchId) {
  return (layer << 16) + ((nonBatchId % 32767) | 0x8000);
}

int BattleContext::GetNonBatchIdentifier(const std::string& name) {
  auto& ids = instance->state_->nonBatchIds;
  return ids.emplace(name, static_cast<int>(ids.size())).first->second;
}
void BattleContext::ClearAllNonBatchIdentifiers() {
  if (instance) instance->state_->nonBatchIds.clear();
}
