#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/data/game_types.h"
#include "game/ui/base_ui.h"

// What a league pays when the week ends: to its first four places, and to seven bands of all others.
class PopupLeagueRewardUi : public BaseUi {
 public:
  PopupLeagueRewardUi() : BaseUi(UiId::kPopupLeagueRewardUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnOpened(WeeklyLeagueType league);
  void SetLeagueRewardInfo(WeeklyLeagueType league);
  void ConfirmBtnSelector();

  Ref<engine::TextLabel> title_, tip_;
  std::array<Ref<engine::TextLabel>, 4> placeRewards_;
  std::array<Ref<engine::TextLabel>, 7> percentRewards_;
};
