#pragma once

#include <string>

#include "game/data/game_types.h"

enum class UiCommandType : int;

namespace engine {
class TimelineManager;
}
class BaseUi;

// The layer that runs the start-up, as its scene and the platform's notice client see it. The screen itself
// lies with the other screens.
class StartUpLayer {
 public:
  virtual ~StartUpLayer() = default;

  // -- Its scene, in this order
  virtual void SetMessageBox(BaseUi* box) = 0;
  virtual void SetArgument(const std::string& id, const std::string& password) = 0;
  virtual void SetLoginWay(LoginWay way) = 0;
  virtual void InitialHide() = 0;
  virtual void StartAnimation(engine::TimelineManager* timeline) = 0;

  // -- The platform and its notice servers
  virtual void RequestRedirect() = 0;
  // `kind` tells where it went wrong, `code` and `message` are the platform's.
  virtual void ShowZaftonErrorMessageBox(int kind, int code, const std::string& message, UiCommandType reply,
                                         const std::string& buttonPicture) = 0;
  virtual void ShowMessageBoxCheckServer(const std::string& title, const std::string& content,
                                         const std::string& link) = 0;
  virtual void ShowMessageBoxRetryRequest(UiCommandType reply) = 0;
  virtual void ShowMessageBoxUrgentNoticeError(int code, const std::string& type) = 0;
  virtual void ShowMessageBoxImageNoticeError() = 0;
  virtual void TryCheckClientBinaryVersion() = 0;
  virtual void ReadyLogin() = 0;
};
