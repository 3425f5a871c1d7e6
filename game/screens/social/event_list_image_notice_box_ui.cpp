/*
 * Shows and hides the box with the image notices, whose content is supplied by whoever hears its
 * commands. Showing the box asks for the list to be filled, and the end of its hide animation asks
 * for it to be cleared.
 */
#include "game/screens/social/event_list_image_notice_box_ui.h"

#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command_type.h"

void EventListImageNoticeBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("image_notice_image_list", view_);
  layout.Handle("EventListCloseBtnSelector", this, &EventListImageNoticeBoxUi::EventListCloseBtnSelector);
  layout.HandleNothing("TouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowImageNoticeList, this, &EventListImageNoticeBoxUi::Show);
  layout.Hear(UiCommandType::kHideImageNoticeList, this, &EventListImageNoticeBoxUi::Hide);
}

void EventListImageNoticeBoxUi::OnNodesLoaded() {
  const Ref<ScrollBarUi> bar = ScrollBarUi::CreateScrollBar(this, view_.get(), 35);
  bar->SetZOrder(-1);
  // The bar is linked to the list only if the container is an AutoLoadingLayer.
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(view_->GetContainer())) {
    list->SetScrollBar(bar.get(), view_.get());
  }
  Hide();
}

void EventListImageNoticeBoxUi::Show() {
  BaseUi::Show();
  PostUiCommand(UiCommandType::kFillImageNoticeList);
}

void EventListImageNoticeBoxUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  // Sent after the animation and not when hiding begins, so that the images stay in place while
  // the box leaves the screen.
  PostUiCommand(UiCommandType::kClearImageNoticeList);
}
