#pragma once

#include "engine/input/scroll_view.h"
#include "game/ui/base_ui.h"

// The news: what the publisher has to tell, to be looked up again at any time.
class EventListImageNoticeBoxUi : public BaseUi {
 public:
  EventListImageNoticeBoxUi() : BaseUi(UiId::kEventListImageNoticeBoxUi) {}
  void Show() override;
  void AfterHideAnimationCallback() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void EventListCloseBtnSelector() { Hide(); }

  Ref<engine::ScrollView> view_;
};
