/*
 * Declares the layer that shows a single mail; it starts hidden, opens through a command that
 * names the mail, and keeps that number for a later delete request.
 */
#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/input/scroll_view.h"
#include "game/ui/base_ui.h"

// A mail, open above the mailbox.
class LetterPageReadMailUi : public BaseUi {
 public:
  LetterPageReadMailUi() : BaseUi(UiId::kLetterPageReadMailUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnMailOpened(int mailNo);
  void ShowContent(const std::string& content);
  void RemoveMailBtnSelector();
  void CloseMailReadWindowBtnSelector();

  int mailNo_ = 0;
  Ref<engine::TextLabel> title_, content_;
  Ref<engine::ScrollView> contentView_;
};
