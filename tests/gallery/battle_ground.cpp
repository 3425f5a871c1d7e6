/*
 * Fills a layer either with a full battle or with a bare playground for single entities, while the
 * game's contexts are up between entering and leaving. StartBattle can be called repeatedly, as it
 * first removes what the battle before left in the layer. ShowPlayground starts no battle and
 * therefore drives playground and background itself, through Update.
 */
#include "tests/gallery/battle_ground.h"

#include "engine/base/director.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_vars.h"
#include "game/app/context_manager.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/session/battle_scene.h"
#include "game/battle/visual/background.h"
#include "game/battle/visual/visualizer_documents.h"

namespace gallery {
namespace {

constexpr const char* kLooks[] = {"battle_looks", "pilot_looks", "skill_looks"};

}  // namespace

void BattleGround::OnEnter() {
  Layer::OnEnter();
  engine::Director::Get().GetResourceConfigData().LoadLanguageInfo();
  ContextManager::InitContexts();
}

void BattleGround::OnExit() {
  // The children go while the contexts still exist; these are taken down last.
  DetachAllChildren();
  Layer::OnExit();
  ContextManager::UninitContexts();
}

void BattleGround::StartBattle(const BattleInitData& data) {
  DetachAllChildren();
  BattleContext::SetBattleInitData(data);
  BattleContext::FullLoadEntityAndVisualizertemplateXml();
  BattleContext::LoadEntityTemplateDoc("gallery");
  EnterBattle(this);
}

void BattleGround::ShowPlayground() {
  CommonVars::SetFloat(CommonVars::kBackgroundSpeed, 1);
  BattleContext::LoadEntityTemplateDoc("gallery");
  for (const char* looks : kLooks) BattleContext::LoadVisualizerDoc(looks);
  BattleBackground::Get()->Prepare({});
  AppendChild(BattleBackground::Get());
  AppendChild(BattlePlayground::Get());
  Schedule(&BattleGround::Update);
}

void BattleGround::Update(float dt) {
  BattlePlayground::Get()->Update(dt);
  BattleBackground::Get()->Update(dt);
}

std::vector<std::string> BattleGround::GetLooks() {
  VisualizerDocuments documents;
  for (const char* looks : kLooks) documents.Load(looks);
  return documents.GetIds();
}

BattleEntity* BattleGround::ShowLook(const std::string& visualizerId, engine::Vec2 position) {
  // This reference ends with the method, so the returned pointer is good only as long as the
  // playground keeps the entity. Whoever holds it longer should keep an EntityRef.
  auto entity = MakeRef<BattleEntity>(nullptr, nullptr, false);
  entity->SetPosition(position);
  entity->VisualizerTestPrepare(visualizerId);
  BattlePlayground::Get()->AddEntity(entity.get());
  return entity.get();
}

}  // namespace gallery
