#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/control_button.h"
#include "game/ui/base_ui.h"

// The one modal screen in which the game tells the player something or asks him. A command chooses the box
// and fills it; each of its buttons posts the reply that came with the command. A new box takes the place of
// the present one, which comes again after it.
class MessageBoxUi : public BaseUi {
 public:
  class BaseMessageBox;
  class MessageBox;
  class MessageBoxLabelBtn;
  class TwoBtnTwoLabelMessageBox;
  class BuyDiscountSaleItemBox;
  class CharReinforcementDetailViewBox;
  class OpeningBox;
  class GainBox;
  class GetItemBox;
  class TodayBattleRewardBox;
  class QuestRewardBox;
  class ThisWeekCardBox;
  class InviteRewardBox;
  class RequestFriendBox;
  class ImageNoticeBox;
  class RuneCollectionWayBox;
  class RuneItemBox;
  class UseItemBox;

  MessageBoxUi();
  ~MessageBoxUi() override;
  void Finalize() override { KeepUnanswered(); }
  void Show() override;
  void HideAndClear();

  // -- For the boxes
  void SetReply(int button, UiCommandType reply) { replies_[button - 1] = reply; }
  UiCommandType GetReply(int button) const { return replies_[button - 1]; }
  void SetLinkAddress(const std::string& url) { linkAddress_ = url; }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  // A box that comes up on these commands.
  template <class Box, class... Arguments>
  Box* Add(std::initializer_list<UiCommandType> openedBy, Arguments&&... arguments);

  void OpenBox(BaseMessageBox& box, const UiCommand& command);
  void KeepUnanswered();
  void ShowUnanswered(float dt);
  void CloseAll();
  void Btn1Selector();
  void Btn2Selector();
  void Btn3Selector();
  void ImageBtnSelector();
  void ImageNoticeCheckBtnSelector();
  void OnImageNoticeDownloaded(bool succeeded, const std::string& url);
  void ShowReturnUserInvite();
  void CompletedAnimationCb(const std::string& sequence);
  void StepBehindCardInfo();
  void ReturnToOwnDepth();

  Ref<engine::ControlButton> cover_;
  std::vector<std::unique_ptr<BaseMessageBox>> boxes_;
  std::vector<std::pair<UiCommandType, BaseMessageBox*>> openedBy_;
  QuestRewardBox* questReward_ = nullptr;
  std::array<ImageNoticeBox*, 2> imageNotices_{};
  std::array<UiCommandType, 3> replies_{};
  std::optional<UiCommand> present_;  // the box that waits for its answer
  bool isAboveTutorial_ = false;
  std::string linkAddress_;  // of the image notice
};
