#pragma once

#include <string>

#include "game/ui/ui_command_type.h"

// The start-up screen, to which the notice servers' answers go while it runs.
class StartUpListener {
 public:
  StartUpListener() { running_ = this; }
  virtual ~StartUpListener() {
    if (running_ == this) running_ = nullptr;
  }
  static StartUpListener* GetRunning() { return running_; }  // none outside the start-up

  virtual void RequestRedirect() = 0;
  virtual void TryCheckClientBinaryVersion() = 0;
  virtual void ReadyLogin() = 0;
  virtual void ShowMessageBoxRetryRequest(UiCommandType reply) = 0;
  virtual void ShowMessageBoxCheckServer(const std::string& title, const std::string& content,
                                         const std::string& url) = 0;
  virtual void ShowMessageBoxUrgentNoticeError(int code, const std::string& type) = 0;
  virtual void ShowMessageBoxImageNoticeError() = 0;
  // `code` tells where it went wrong, `errorCode` and `message` are the platform's.
  virtual void ShowZaftonErrorMessageBox(int code, int errorCode, const std::string& message,
                                         UiCommandType reply, const std::string& buttonPicture) = 0;

 private:
  static inline StartUpListener* running_ = nullptr;
};
