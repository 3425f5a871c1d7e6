#pragma once

#include <deque>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/input/control_button.h"
#include "game/data/data_records.h"
#include "game/ui/base_ui.h"

// A summon: what was paid flies up and opens the sky. Then everything that came is shown, one thing after the
// other, or all of a series on its board.
class GachaDecoUi : public BaseUi {
 public:
  GachaDecoUi() : BaseUi(UiId::kGachaDecoUi) {}
  void Show() override;
  void Hide() override;

 private:
  struct Result {
    Asset asset;
    bool isNew = false;  // a card that the player never had at this grade
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnResults(GachaType type, GachaPaymentType payment, const std::vector<Asset>& results);
  void OnSeries(GachaType type, GachaPaymentType payment);
  void Begin(GachaType type, GachaPaymentType payment);

  // -- One summon
  void PlayNext();
  void PlaySummon();
  void SkipBtnSelector();
  void OnSummonPlayed();
  bool Present(const Result& result) const;
  void SetVisibleSkip(bool visible);
  void OnClosed();

  GachaType type_ = GachaType::kNone;
  GachaPaymentType payment_ = GachaPaymentType::kMedal;
  bool isSeries_ = false;
  std::deque<Result> waiting_;

  Ref<engine::ControlButton> skip_;
  Ref<engine::Sprite> skipPicture_;
  Ref<engine::Node> spirit_, item_, magicStone_;  // what seems to come
};
