#pragma once

#include <array>

#include "engine/input/scroll_view.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/ui/base_ui.h"

// Friends who haven't flown for long can be called back, and the player is rewarded for it in four steps.
class PopupReturnUserInviteUi : public BaseUi {
 public:
  PopupReturnUserInviteUi() : BaseUi(UiId::kPopupReturnUserInviteUi) {}

 private:
  struct Step {
    Ref<BattleResultRewardButtonUi> reward;
    Ref<engine::Sprite> picture, completed;
    Ref<engine::TextLabel> description;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(bool fromHomeMessages);
  void OnClosed();
  void OnRewardReached(int step);
  void ShowInviteRewardData();
  void UpdateProgress();
  void ShowReturnInviteRewardMessageBox();
  void ExitBtnSelector();

  bool fromHomeMessages_ = false;  // the home page has more to tell
  Ref<engine::TextLabel> title_, totalInvited_;
  Ref<engine::BitmapLabel> medals_;
  Ref<engine::ScrollView> view_;
  std::array<Step, 4> steps_;
};
