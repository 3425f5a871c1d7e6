/*
 * Plays the logo's timeline and then replaces the scene. Show sets the delegate before it starts
 * the sequence, and the delegate's callback chooses among a restart after a language change, a
 * battle test, a test account scene and the usual login.
 */
#include "game/screens/start/logo_scene_layer_ui.h"

#include "engine/base/director.h"
#include "game/app/config.h"
#include "game/app/context_manager.h"
#include "game/app/scene_factory.h"
#include "game/app/util_game.h"
#include "game/screens/start/open_battle_test.h"
#include "game/ui/animation_manager_delegate.h"

namespace {
constexpr const char* kPlay = "play";
}

void LogoSceneLayerUi::Bind(LayoutBinder& layout) {
  layout.Sequence(kPlay);
}

void LogoSceneLayerUi::Show() {
  SetPosition(0, 0);
  SetVisible(true);
  timeline_->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                           AnimationCompleteCb(name);
                         }).get());
  timeline_->RunSequence(kPlay);
}

void LogoSceneLayerUi::Finalize() {
  // The delegate's callback holds this object's address, so it is taken away before the reference
  // is dropped. The manager may not have been set.
  if (timeline_) timeline_->SetDelegate(nullptr);
  timeline_.Reset();
}

void LogoSceneLayerUi::AnimationCompleteCb(const std::string& sequence) {
  if (sequence != kPlay) return;
  engine::Director& director = engine::Director::Get();
  ContextManager& contexts = ContextManager::Get();
  // A language change goes before both test settings. Its flag is reset after the new scene has
  // been created, so it is still set during that.
  if (contexts.GetRestartGameByLanguageChange()) {
    director.ReplaceScene(SceneFactory::CreateInitialScene(LoginWay::kLanguageChange).get());
    Util::ClearFreeResources();
    contexts.SetRestartGameByLanguageChange(false);
  } else if (Config::Get().battle_test) {
    OpenBattleTest();
  } else if (Config::Get().use_test_account_ui) {
    director.ReplaceScene(SceneFactory::CreateTestInitialScene().get());
  } else {
    director.ReplaceScene(SceneFactory::CreateInitialScene(LoginWay::kPlatform).get());
  }
}
