// What goes wrong on the road to the lobby is told in a box, and its button leads on.
#include <algorithm>

#include "game/app/config.h"
#include "game/app/context_manager.h"
#include "game/app/text_data_in_init_scene.h"
#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/platform/morvane_communicator.h"
#include "game/screens/start/init_scene_layer_ui.h"
#include "game/screens/start/message_box_ui_in_init_scene.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr const char* kButtonFolder = "Graphics/InitScene/Image/common/kor/";

std::string Text(const char* id) {
  return TextDataInInitScene::GetCaption(id);
}

}  // namespace

void InitSceneLayerUi::ShowBox(const std::string& title, const std::string& content, UiCommandType reply,
                               const std::string& buttonPicture) {
  if (!messageBox_) return;
  UiCommand box(UiCommandType::kShowOneButtonMessageBox, true);
  box.Payload().Write(title);
  box.Payload().Write(content);
  box.Payload().Write(reply);
  box.Payload().Write(std::string(kButtonFolder) + buttonPicture);
  WeakRef<InitSceneLayerUi> self(this);
  messageBox_->ShowMessageBox(box, [self](UiCommandType pressed, MessageBoxButtonKind button) {
    if (auto layer = self.Lock()) layer->CallBackMessageBox(pressed, button);
  });
}

void InitSceneLayerUi::ShowErrorBox(const char* contentId, UiCommandType reply, const char* button) {
  ShowBox(Text("error_from_server_title"), Text(contentId), reply, button);
}

void InitSceneLayerUi::ShowClientErrorBox(int kind) {
  ShowBox(Text("error_from_server_title"), Util::FormatText(Text("client_unkown_error"), {kind}),
          UiCommandType::kExitGameAfterClientError, "btn_confirm.png");
}

void InitSceneLayerUi::ShowMessageBoxRetryRequest(UiCommandType reply) {
  ShowBox(Text("network_error_title"), Text("response_failed_desc"), reply, "retry_btn.png");
}

void InitSceneLayerUi::ShowMessageBoxCheckServer(const std::string& title, const std::string& content,
                                                 const std::string& link) {
  noticeLink_ = link;
  ShowBox(title, content, UiCommandType::kOpenUrgentNoticeLink,
          link.empty() ? "btn_confirm.png" : "detail_btn.png");
}

void InitSceneLayerUi::ShowMessageBoxUrgentNoticeError(int code, const std::string& type) {
  std::string content = Text("urgent_notice_error_desc");
  if (code != 0) content += "\n(" + std::to_string(code) + (type.empty() ? "" : ": " + type) + ")";
  ShowBox(Text("error_from_server_title"), content, UiCommandType::kContinueAfterUrgentNoticeError,
          "btn_confirm.png");
}

void InitSceneLayerUi::ShowMessageBoxImageNoticeError() {
  ShowErrorBox("image_notice_error_desc", UiCommandType::kContinueAfterImageNoticeError, "btn_confirm.png");
}

void InitSceneLayerUi::ShowZaftonErrorMessageBox(int kind, int code, const std::string& message,
                                                 UiCommandType reply, const std::string& buttonPicture) {
  std::string oneLine = message;
  std::replace(oneLine.begin(), oneLine.end(), '\n', ' ');
  ShowBox(Text("error_from_server_title"), Util::FormatText(Text("zafton_error_msg"), {kind, oneLine, code}),
          reply, buttonPicture);
}

void InitSceneLayerUi::CallBackMessageBox(UiCommandType reply, MessageBoxButtonKind) {
  MorvaneWrapper& platform = *MorvaneWrapper::sharedMorvaneWrapper();
  switch (reply) {
    case UiCommandType::kOpenAppUpdatePage:
      Util::ExternalBrowserOpenURL(Config::Get().binary_update_url, false, false);
      ContextManager::ExitGame();
      break;
    case UiCommandType::kOpenUrgentNoticeLink:
      if (!noticeLink_.empty()) Util::ExternalBrowserOpenURL(noticeLink_, false, false);
      ContextManager::ExitGame();
      break;
    case UiCommandType::kRetryUrgentNotice: MorvaneCommunicator::Get()->RequestUrgentNotice(); break;
    case UiCommandType::kRetryResourcePatch: UpdateResourceFiles(); break;
    case UiCommandType::kRetryRedirect: RequestRedirect(); break;
    case UiCommandType::kContinueAfterUrgentNoticeError: TryCheckClientBinaryVersion(); break;
    case UiCommandType::kContinueAfterImageNoticeError: ReadyLogin(); break;
    case UiCommandType::kExitGameAfterClientError: ContextManager::ExitGame(); break;
    case UiCommandType::kRetryBranchZone: platform.RequestBranchGetZone(); break;
    case UiCommandType::kRetryPlatformLogin: platform.ZaftonLogin(); break;
    case UiCommandType::kRetryPlatformProfile: platform.RequestProfile(); break;
    case UiCommandType::kRetryPlatformFriends: platform.RequestFriends(); break;
    case UiCommandType::kDownloadWithoutWifi: PatchManager::Get().TryMultiUpdateResourceFile(); break;
    default: break;
  }
}
