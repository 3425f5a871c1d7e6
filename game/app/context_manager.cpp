/*
 * Creates and destroys what outlives a scene, in two layers: the web view and the start-up texts
 * for the whole game, and the contexts for one run. A flag in the single manager object records
 * whether the contexts exist, which makes repeated calls harmless.
 */
#include "game/app/context_manager.h"

#include <memory>

#include "engine/base/director.h"
#include "game/app/common_context.h"
#include "game/app/text_data_in_init_scene.h"
#include "game/battle/battle_context.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/platform/device_services.h"

namespace {

std::unique_ptr<ContextManager> instance;

}  // namespace

ContextManager& ContextManager::Get() {
  if (!instance) instance.reset(new ContextManager);
  return *instance;
}

void ContextManager::Init() {
  Get().webView_ = engine::MakeInitialised<WebView>();
  TextDataInInitScene::Init();
}

void ContextManager::Uninit() {
  // Must come before the reset: the flag lives in the instance, and a fresh one would say that
  // there are no contexts to take down.
  UninitContexts();
  TextDataInInitScene::Uninit();
  instance.reset();
}

void ContextManager::InitContexts() {
  if (std::exchange(Get().contextsCreated_, true)) return;
  ClientDb::Init();
  CommonContext::Init();
  LobbyContext::Init();
  BattleContext::Init();
}

void ContextManager::UninitContexts() {
  if (!std::exchange(Get().contextsCreated_, false)) return;
  // The reverse of the order in InitContexts.
  BattleContext::Uninit();
  LobbyContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
}

void ContextManager::ExitGame() {
  engine::Director::Get().End();
}

WebView* ContextManager::GetWebView() const {
  return static_cast<WebView*>(webView_.get());
}
