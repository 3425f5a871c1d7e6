#include "game/ui/message_box_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/box_standard.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr int kReinforcedPilotKind = 9;  // the only kind with a box of its own
constexpr int kDepthBehindCardInfo = -1;

}  // namespace

template <class Box, class... Arguments>
Box* MessageBoxUi::Add(std::initializer_list<UiCommandType> openedBy, Arguments&&... arguments) {
  auto box = std::make_unique<Box>(*this, std::forward<Arguments>(arguments)...);
  Box* result = box.get();
  for (UiCommandType type : openedBy) openedBy_[type] = result;
  boxes_.push_back(std::move(box));
  return result;
}

MessageBoxUi::MessageBoxUi() : BaseUi(UiId::kMessageBoxUi) {
  using enum UiCommandType;
  using Parts = MessageBox::Parts;
  Add<MessageBox>({kShowOneButtonMessageBox}, Parts{"one_bt_box_conn", "one_box", 1});
  Add<MessageBox>({kShowBigOneButtonMessageBox}, Parts{"big_one_bt_box_conn", "big_one_box", 1, false});
  Add<MessageBox>({kShowTwoButtonMessageBox}, Parts{"two_bt_box_conn", "two_box", 2});
  Add<MessageBox>({kShowBigTwoButtonMessageBox}, Parts{"big_two_bt_box_conn", "big_two_box", 2, false});
  Add<BuyDiscountSaleItemBox>({kShowBlackMarketSpecialItemMessageBox});
  Add<CharReinforcementDetailViewBox>({kShowCharacterReinforcementMessageBox});
  Add<TwoBtnTwoLabelMessageBox>({kShowTwoTextMessageBox});
  Add<MessageBoxLabelBtn>({kShowTextButtonMessageBox});
}

MessageBoxUi::~MessageBoxUi() = default;

void MessageBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("cover_bg_btn_conn", cover_);
  for (const auto& box : boxes_) box->Bind(layout);
  layout.Handle("Btn1Selector", this, &MessageBoxUi::Btn1Selector);
  layout.Handle("Btn2Selector", this, &MessageBoxUi::Btn2Selector);
  layout.Handle("Btn3Selector", this, &MessageBoxUi::Btn3Selector);
}

void MessageBoxUi::OnNodesLoaded() {
  using enum UiCommandType;
  for (const auto& [type, box] : openedBy_) RegisterHandleCommandType(type);
  for (UiCommandType type :
       {kHideMessageBox, kItemUseFailed, kHideVisibleMessageBox, kCardInfoShown, kCardInfoHidden}) {
    RegisterHandleCommandType(type);
  }
  for (const auto& box : boxes_) box->Init();
  HideAndClear();
  if (GetTimeline()) {
    GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                                 CompletedAnimationCb(name);
                               }).get());
  }
}

void MessageBoxUi::Show() {
  HideAndClear();
  BaseUi::Show();
}

void MessageBoxUi::HideAndClear() {
  replies_.fill(UiCommandType::kNoCommand);
  for (const auto& box : boxes_) box->Hide();
  Hide();
}

void MessageBoxUi::HandleUiCommand(const UiCommand& command) {
  if (command.Type() == UiCommandType::kShowCharacterReinforcementMessageBox) {
    const int kind = command.Payload().Take<int>();
    command.Payload().Rewind();
    if (kind != kReinforcedPilotKind) return;
  }
  const auto opened = openedBy_.find(command.Type());
  if (opened != openedBy_.end()) {
    Show();
    opened->second->Open(command);
    return;
  }
  switch (command.Type()) {
    case UiCommandType::kHideMessageBox:
    case UiCommandType::kItemUseFailed: HideAndClear(); break;
    case UiCommandType::kHideVisibleMessageBox:
      if (IsVisible()) HideAndClear();
      break;
    case UiCommandType::kCardInfoShown: StepBehindCardInfo(); break;
    case UiCommandType::kCardInfoHidden: ReturnToOwnDepth(); break;
    default:
      for (const auto& box : boxes_) box->HandleUiCommand(command);
  }
}

// A card that was opened from a box lies above it.
void MessageBoxUi::StepBehindCardInfo() {
  if (IsVisible() && GetZOrder() != kDepthBehindCardInfo) SetZOrder(kDepthBehindCardInfo);
}

void MessageBoxUi::ReturnToOwnDepth() {
  const int depth = UiManager::Get()->GetUiOriginDepth(GetUiId());
  if (GetZOrder() != depth) SetZOrder(depth);
}

// While the lobby is being loaded its own copy of this screen holds the same box, which is answered too.
void MessageBoxUi::CloseAll() {
  HideAndClear();
  ForceUiCommand(UiCommandType::kHideMessageBox);
}

void MessageBoxUi::Btn1Selector() {
  const UiCommandType reply = GetReply(1);
  for (const auto& box : boxes_) box->BeforeAnswer();
  CloseAll();
  if (reply == UiCommandType::kReturnToImageNoticeList) {
    ForceUiCommand(UiCommandType::kShowImageNoticeList);
  } else if (reply != UiCommandType::kCloseOnly) {
    ForceUiCommand(reply);
  }
}

void MessageBoxUi::Btn2Selector() {
  const UiCommandType reply = GetReply(2);
  for (const auto& box : boxes_) box->BeforeAnswer();
  CloseAll();
  if (reply != UiCommandType::kCloseOnly) ForceUiCommand(reply);
}

void MessageBoxUi::Btn3Selector() {
  const UiCommandType reply = GetReply(3);
  CloseAll();
  if (reply != UiCommandType::kCloseOnly) ForceUiCommand(reply);
}

void MessageBoxUi::CompletedAnimationCb(const std::string& sequence) {
  for (const auto& box : boxes_) box->CompletedAnimation(sequence);
}
