#pragma once

#include <array>
#include <map>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/data/data_records.h"
#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/ui/layout_binder.h"

// A prize on the wheel of the day. The light runs over it, and when it is won it gets a stamp.
class TodayGachaSlotUi : public engine::Node, public BoundLayout {
 public:
  void ShowTodayGachaSlot(const TodayGachaData& prize);
  void SetVisibleSelection(bool visible);
  void RunGachaCompleteAni();  // posts kTodayGachaPrizeAnimationFinished at its end

 private:
  void Bind(LayoutBinder& layout) override;
  void ShowPrize(const TodayGachaData& prize);

  Ref<engine::Sprite> selection_, wonCover_, wonStamp_;
  Ref<CardBigButtonUi> card_;
  Ref<MagicStoneIconUi> stone_;
  std::map<AssetType, Ref<engine::Sprite>> pictures_;  // of what needs no look of its own
  Ref<engine::TextLabel> name_;
};
