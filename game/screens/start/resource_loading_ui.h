#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "engine/draw/progress_timer.h"
#include "game/ui/base_ui.h"

class CardBigButtonUi;

// The screen of the two loading scenes: a bar, a tip, and before some battles the cards that chance has
// dealt.
class ResourceLoadingUi : public BaseUi {
 public:
  ResourceLoadingUi();
  ~ResourceLoadingUi() override;
  void Show() override;

 private:
  // What the random cards bring: "+12 %". The layout places the percent sign; both texts stand around it.
  struct Reward {
    Ref<engine::TextLabel> value, percent;
    engine::Vec2 position;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SetProgressBar();
  void SetPercentage(float percent) { progress_->SetPercentage(percent); }
  void ShowTip();
  std::string GetLoadingTipCaptionID() const;
  bool HasRandomCards() const;
  void ShowRandomCardUi();
  void ShowCards();
  void ShowReward(Reward& reward, const std::string& value);

  Ref<engine::ControlButton> cover_;
  Ref<engine::Sprite> bar_, wing_;
  Ref<engine::ProgressTimer> progress_;
  Ref<engine::Node> tip_, wingNode_, defaultLoading_, randomLoading_;
  Ref<engine::TextLabel> tipLabel_;
  std::array<Ref<CardBigButtonUi>, 3> cards_;  // fire, water, light
  Reward score_, gold_, item_, experience_;
};
