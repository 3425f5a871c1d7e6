/*
 * Shows a card's level and moves the bar through a gain over time. Show draws an experience and
 * remembers it, and Run starts from there, so Show has to come first. A frame callback then drives
 * Update, which fills the bar, waits for the burst sequence when the level has changed, fills on
 * and at last finishes. Each filling step draws through Show again, which moves experience_ along.
 */
#include "game/ui/feeding_gauge.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "game/app/common_const.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/card_feeding.h"

namespace {

constexpr const char* kBurst = "crystal_levelup";

}  // namespace

FeedingGauge::~FeedingGauge() = default;

void FeedingGauge::Bind(LayoutBinder& layout, const std::string& bar, const std::string& percent,
                        const std::string& level) {
  layout.Bind(bar, bar_);
  layout.Bind(percent, percent_);
  layout.Bind(level, level_);
  layout.Sequence(kBurst);
}

void FeedingGauge::Show(int cardNo, int experience) {
  cardNo_ = cardNo;
  experience_ = experience;
  const CardData* card = Me().FindCardData(cardNo);
  const int cap = SharedConfig::Get().card_level_cap + (card ? card->levelCapIncrease : 0);
  level_->SetCaption(Util::FormatText("%d / %d", {Util::ToCardLevel(experience), cap}));
  const float fraction = CardFeeding::GetLevelFraction(experience);
  bar_->SetScaleX(fraction * CommonConst::Get().lengthScale);
  percent_->SetCaption(Util::FormatText("%3.2f%%", {fraction * 100}));
}

void FeedingGauge::Run(engine::TimelineManager* timeline, int gain, std::function<void()> ended) {
  constexpr float kSecondsPerLevel = 0.35f, kShortest = 1;
  timeline_ = timeline;
  // A run still under way is replaced, and its own callback is never called.
  ended_ = std::move(ended);
  from_ = experience_;
  gain_ = gain;
  const int levels = Util::ToCardLevel(from_ + gain) - Util::ToCardLevel(from_);
  // 2 levels would take 0.7 s and are stretched to 1 s; 6 levels take 2.1 s.
  duration_ = std::max(kSecondsPerLevel * levels, kShortest);
  elapsed_ = 0;
  state_ = State::kFilling;
  run_ = std::make_unique<FrameCallback>([this](float dt) { Update(dt); });
}

void FeedingGauge::Skip() {
  state_ = State::kFinishing;
}

void FeedingGauge::Update(float dt) {
  switch (state_) {
    case State::kFilling: Fill(dt); break;
    case State::kBursting:
      if (!timeline_ || timeline_->GetRunningSequence() != kBurst) state_ = State::kFilling;
      break;
    case State::kFinishing: Finish(); break;
  }
}

void FeedingGauge::Fill(float dt) {
  constexpr float kGaugesPerSecond = 4;
  const auto experienceAt = [this](float seconds) {
    return from_ + static_cast<int>(gain_ * std::clamp(seconds / duration_, 0.f, 1.f));
  };
  const int before = experienceAt(elapsed_), next = experienceAt(elapsed_ + dt);
  const float start = CardFeeding::GetLevelFraction(before), end = CardFeeding::GetLevelFraction(next);
  const float movement = Util::ToCardLevel(before) < Util::ToCardLevel(next) ? 1 - start + end : end - start;
  const float limit = kGaugesPerSecond * dt;
  // The bar moves at most 4 lengths a second, and a longer step slows the run instead: with a dt
  // of 0.1 the limit is 0.4, so a movement of 0.8 advances elapsed_ by only 0.05.
  elapsed_ += movement > limit ? dt * limit / movement : dt;

  const int level = Util::ToCardLevel(experience_);
  Show(cardNo_, experienceAt(elapsed_));
  if (elapsed_ >= duration_) state_ = State::kFinishing;
  if (Util::ToCardLevel(experience_) == level) return;
  // Also overrides kFinishing: a last step that reaches a new level still bursts, and the Fill
  // after it finds the level unchanged and finishes.
  state_ = State::kBursting;
  bar_->SetScaleX(0);
  percent_->SetCaption("0%");
  if (timeline_) timeline_->RunSequence(kBurst);
}

void FeedingGauge::Finish() {
  Stop();
  Show(cardNo_, from_ + gain_);
  // Taken out before the call, so that `ended` can start another run without losing the new
  // callback.
  const std::function<void()> ended = std::exchange(ended_, nullptr);
  if (ended) ended();
}
