#pragma once

#include <array>
#include <vector>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/zoom_button.h"

// The board on which all that a series of summons brought lights up.
class GetNewConsecutiveSummonDecoUi : public BaseUi {
 public:
  GetNewConsecutiveSummonDecoUi() : BaseUi(UiId::kGetNewConsecutiveSummonDecoUi) {}

 private:
  struct Result {
    Asset asset;
    bool isNew = false;
  };
  // How many of the summons were discounted at one level.
  struct DiscountCounter {
    Ref<engine::Node> node;
    Ref<engine::TextLabel> count;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnResults(UiId source, const std::vector<Asset>& assets, const std::vector<int>& discounts);
  void OnShown(UiCommandType closeCommand);
  void ShowTile(size_t place);
  void ShowDiscounts();
  void SetCanClose(bool canClose);
  void OnRevealed();
  void OnTileTapped(int place) const;
  void CloseBtnSelector();

  UiId source_ = UiId::kNone;  // the page that summoned
  std::vector<Result> results_;
  std::vector<int> discounts_;  // the level of each
  int gold_ = 0;
  bool canClose_ = false;
  UiCommandType closeCommand_ = UiCommandType::kCloseOnly;

  Ref<ZoomControlButtonUi> close_;
  Ref<engine::TextLabel> hint_;
  std::array<DiscountCounter, 2> discountCounters_;
  std::array<Ref<BattleResultRewardButtonUi>, 12> tiles_;
  std::array<Ref<engine::Node>, 12> places_;  // of the tiles, with the light out of which each comes
  std::array<Ref<engine::Node>, 12> shines_;  // the light behind great spirits
};
