/*
 * Preloads the intro's first music if there is an audio manager, and clears free resources on
 * entering and leaving.
 */
#include "game/app/intro_scene.h"

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_game.h"

void IntroScene::OnEnter() {
  UiScene::OnEnter();
  Util::ClearFreeResources();
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PreloadBGM("intro_first_half");
}

void IntroScene::OnExit() {
  UiScene::OnExit();
  Util::ClearFreeResources();
}
