#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/draw/label.h"
#include "engine/layout/timeline_manager.h"
#include "game/app/notification_node.h"
#include "game/ui/layout_binder.h"

// A card's level and how full it is. After a meal the gauge runs through the levels gained and bursts at
// each.
class FeedingGauge {
 public:
  ~FeedingGauge();
  // The layout's names, and its sequence "crystal_levelup" with which the gauge bursts.
  void Bind(LayoutBinder& layout, const std::string& bar, const std::string& percent,
            const std::string& level);
  void Show(int cardNo, int experience);

  // From what is shown to what the card has gained; `ended` hears of the end.
  void Run(engine::TimelineManager* timeline, int gain, std::function<void()> ended);
  void Skip();
  void Stop() { run_.reset(); }  // nobody hears of it
  bool IsRunning() const { return run_ != nullptr; }

 private:
  enum class State { kFilling, kBursting, kFinishing };

  void Update(float dt);
  void Fill(float dt);
  void Finish();

  Ref<engine::Sprite> bar_;
  Ref<engine::BitmapLabel> percent_, level_;
  int cardNo_ = 0, experience_ = 0;

  std::unique_ptr<FrameCallback> run_;
  Ref<engine::TimelineManager> timeline_;
  std::function<void()> ended_;
  State state_ = State::kFilling;
  int from_ = 0, gain_ = 0;
  float elapsed_ = 0, duration_ = 1;
};
