#pragma once

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/base_ui.h"
#include "game/ui/rank_lock.h"
#include "game/ui/zoom_button.h"

// The two ways to summon: spirits, and magic stones. While summons cost less, a banner tells how long. No way
// leads here yet.
class SummonMainUi : public BaseUi {
 public:
  SummonMainUi() : BaseUi(UiId::kSummonMainUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void UpdateDiscount();
  void UpdateCountdown(float);
  void SummonSpiritBtnSelector();
  void SummonMagicStoneBtnSelector();

  Ref<ZoomControlButtonUi> magicStones_;
  RankLock spiritLock_, magicStoneLock_;
  Ref<engine::Node> spiritMark_, magicStoneMark_, sale_;
  Ref<engine::Sprite> ellie_, tienna_;  // who calls out the lower and the higher discount
  Ref<engine::TextLabel> countdown_;
};
