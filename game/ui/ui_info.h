#pragma once

#include <memory>
#include <string>

#include "engine/layout/timeline_manager.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_proxy.h"

struct UiManager::UiInfo {
  UiId id = UiId::kNone;
  std::string name, file, descCaptionId, visibilityAnimation;
  int zOrder = 0;
  bool staticLoad = false;  // loaded with its scene; else its proxy, or a switch to it, loads it

  Ref<BaseUi> screen;  // none while it is not loaded
  Ref<engine::TimelineManager> timeline;
  std::unique_ptr<UiProxy> proxy;
  bool isLoading = false;
  int timesShown = 0;  // by the manager
};
