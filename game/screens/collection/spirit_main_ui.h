#pragma once

#include "game/ui/base_ui.h"
#include "game/ui/rank_lock.h"
#include "game/ui/zoom_button.h"

// The collection's front door: here lie the ways to the player's spirits and emblems.
class SpiritMainUi : public BaseUi {
 public:
  SpiritMainUi() : BaseUi(UiId::kSpiritMainUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void HideMagicStones();
  void UpdateNewMark();

  void SpiritBtnSelector();
  void EmblemBtnSelector();
  void MagicStoneBtnSelector();

  Ref<ZoomControlButtonUi> spirits_, emblems_, magicStones_;
  RankLock spiritLock_, emblemLock_, magicStoneLock_;
  Ref<engine::Node> spiritMark_, emblemMark_, magicStoneMark_;
};
