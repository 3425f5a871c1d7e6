#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/layout/timeline_manager.h"
#include "game/ui/ui_command.h"

// Which of its layout's sequences a screen plays when it appears and when it goes. "GameRes/ui.xml" names the
// kind for each screen, and the sequences for each kind.
class VisibilityAnimationManager {
 public:
  // "default", "boss_occur"; anything else plays nothing. `timeline` is that of the screen's own layout.
  static std::unique_ptr<VisibilityAnimationManager> CreateVisibilityAniMgr(
      const std::string& type, engine::TimelineManager* timeline);
  virtual ~VisibilityAnimationManager() = default;

  // Runs when the screen has gone, unless it was shown again meanwhile.
  void SetHideAnimationCallback(std::function<void()> callback) { onHidden_ = std::move(callback); }
  void DoShowAnimation();
  void DoHideAnimation();

 protected:
  explicit VisibilityAnimationManager(engine::TimelineManager* timeline) : timeline_(timeline) {}
  virtual void PlayShowTimeline() { Play(showTimelineName_); }
  void Play(const std::string& name);

  std::string showTimelineName_, hideTimelineName_;

 private:
  void SetHiding(bool hiding);
  void FinishHiding();

  Ref<engine::TimelineManager> timeline_;
  std::function<void()> onHidden_;
  bool hiding_ = false;
};

class DummyVisibilityAnimationManager : public VisibilityAnimationManager {
 public:
  DummyVisibilityAnimationManager() : VisibilityAnimationManager(nullptr) {}
};

class DefaultVisibilityAnimationManager : public VisibilityAnimationManager {
 public:
  explicit DefaultVisibilityAnimationManager(engine::TimelineManager* timeline);
};

// The home page's: once after a boss was met, it appears with the boss's entrance.
class BossOccurVisibilityAnimationManager : public VisibilityAnimationManager, public UiCommandHandler {
 public:
  explicit BossOccurVisibilityAnimationManager(engine::TimelineManager* timeline);

 private:
  void PlayShowTimeline() override;
  void OnBossAppeared() { bossOccurred_ = true; }

  std::string bossOccurShowTimelineName_;
  bool bossOccurred_ = false;
};
