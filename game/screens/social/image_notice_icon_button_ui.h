#pragma once

#include <functional>
#include <string>

#include "engine/draw/sprite.h"
#include "game/ui/culling_layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A row of the news: the notice's small picture, which may still be on its way.
class ImageNoticeIconButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  using Callback = std::function<void(int noticeIdx)>;

  void SetImageNoticeData(int idx, const std::string& iconUrl);
  // A picture has been fetched, perhaps the one that this row waits for.
  void TrySetImageNoticeImageTextureFromFile(bool succeeded, const std::string& url);
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void SetImageNoticeImageTextureFromFile(const std::string& url);
  void ImageNoticeBtnSelector();

  int idx_ = 0;
  std::string awaitedUrl_;
  Callback callback_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> picture_;
};
