/*
 * Shows the test screen while the scene runs; if its layout can't be read, the scene stays empty.
 */
#include "game/app/test_initial_scene.h"

#include "game/app/start_up_layout.h"

void TestInitialScene::OnEnter() {
  GameScene::OnEnter();
  layer_ = ReadStartUpLayout("test_intro.ccbi");
  if (!layer_) return;
  AppendChild(layer_.get(), 1);
  layer_->Show();
}

void TestInitialScene::OnExit() {
  RemoveStartUpScreen(layer_);
  GameScene::OnExit();
}
