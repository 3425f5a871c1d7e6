#pragma once

#include <memory>

#include "game/app/common_const.h"

class AudioManager;
class CCBPool;
class UserLocalData;

// What every part of the game shares during a run.
class CommonContext {
 public:
  static void Init();
  static void Uninit();
  static CommonContext* Get();

  // All of them give none outside a run.
  static const CommonConst* GetConst();
  static CCBPool* GetCCBPool();
  static AudioManager* GetAudioManager();
  static UserLocalData* GetUserLocalData();

  ~CommonContext();

 private:
  CommonContext();

  CommonConst constants_;
  std::unique_ptr<CCBPool> layoutPool_;
  std::unique_ptr<AudioManager> audioManager_;
  std::unique_ptr<UserLocalData> localData_;
};
