#pragma once

#include <string>
#include <vector>

#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The news, the latest at the top. A touched one is shown in large by the message box.
class ImageNoticeImageListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  ImageNoticeImageListUi();

 private:
  void ShowImageNoticeList();
  void OnDownloaded(bool succeeded, const std::string& url);
  void AddButton(int index, float& y) override;
  static void ImageBtnSelector(int noticeIdx);

  std::vector<int> notices_;
};
