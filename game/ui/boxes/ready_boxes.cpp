/*
 * Turns captions, error codes and gains into message box commands and posts them. Ordinary boxes
 * are just posted; forced ones pass through ForceBox, which also puts the command on the
 * unanswered list if the message box screen is not visible after the post. From there the screen
 * picks it up once it can show it. Boxes that list gains look them up in the reply being handled,
 * so they must be called during that handling.
 */
#include "game/ui/boxes/ready_boxes.h"

#include "engine/base/utf8.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/base_ui.h"
#include "game/ui/boxes/unanswered_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr const char* kTimeOutStatus = "268435464";  // the client's own code for a request without a reply

std::string FormatContent(const std::string& captionId, int number) {
  // The limit counts bytes, not characters: at three bytes each, as for Hangul in UTF-8, 255 bytes
  // hold 85 characters.
  return engine::CutAtByte(Util::FormatText(ClientDb::GetCaption(captionId), {number}), 255);
}

UiCommand MakeBox(const std::string& title, const std::string& content, UiCommandType reply,
                  const std::vector<Asset>& gains = {}) {
  UiCommand box(UiCommandType::kShowOneButtonMessageBox, true);
  // The order of these writes is the format that the opened box reads: title, content, reply,
  // button, then the gains. No count is written before the gains.
  box.Payload().Write(title);
  box.Payload().Write(content);
  box.Payload().Write(reply);
  box.Payload().Write(MessageBoxBtnType::kConfirm);
  for (const Asset& gain : gains) gain.WriteToStream(box.Payload());
  return box;
}

void ForceBox(const UiCommand& box) {
  // The post comes first and the check after it. If the post has opened the box, the screen is
  // visible by now and nothing is kept. Otherwise the command waits in the list, until OpenBox
  // forgets it on showing it.
  PostUiCommand(box, true);
  const UiManager* manager = UiManager::Get();
  if (manager && !manager->IsUiVisible(UiId::kMessageBoxUi)) manager->GetUnansweredBoxes().Keep(box);
}

// What an operation of the reply that is being handled gave.
std::vector<Asset> GetGains(const char* operation) {
  std::vector<Asset> gains;
  // If no asset is found for the operation, the list stays empty and the box is built without
  // gains.
  Me().FindAsset(operation, gains);
  return gains;
}

}  // namespace

void ShowForcedMessageBox(const std::string& title, const std::string& content, UiCommandType reply) {
  ForceBox(MakeBox(title, content, reply));
}

void ShowGainMessageBox(const std::string& title, const std::string& content, const std::vector<Asset>& gains,
                        UiCommandType reply) {
  PostUiCommand(MakeBox(title, content, reply, gains));
}

void ShowOneButtonMessageBox(const std::string& titleCaptionId, const std::string& contentCaptionId,
                             UiCommandType reply, MessageBoxBtnType button) {
  // Sends the same four values in the same order as MakeBox, but takes caption ids instead of
  // finished texts.
  PostUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption(titleCaptionId),
                ClientDb::GetCaption(contentCaptionId), reply, button);
}

void ShowTwoButtonMessageBox(const std::string& titleCaptionId, const std::string& contentCaptionId,
                             UiCommandType reply1, MessageBoxBtnType button1, UiCommandType reply2,
                             MessageBoxBtnType button2) {
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption(titleCaptionId),
                ClientDb::GetCaption(contentCaptionId), reply1, button1, reply2, button2);
}

void ShowNetworkErrorMessageBox(UiCommandType reply) {
  ShowForcedMessageBox(ClientDb::GetCaption("network_error_title"), ClientDb::GetCaption("response_failed"),
                       reply);
}

// Has the same content text as the network error box, under another title, but is not forced.
void ShowRetryRequestMessageBox(UiCommandType reply) {
  ShowOneButtonMessageBox("retry_request_to_server_title", "response_failed", reply);
}

void ShowTextNoticeErrorMessageBox() {
  ShowOneButtonMessageBox("not_receive_text_notice_title", "not_receive_text_notice",
                          UiCommandType::kContinueAfterTextNoticeError);
}

void ShowReviewRewardMesssageBox() {
  ShowGainMessageBox(ClientDb::GetCaption("recv_review_reward_title"),
                     ClientDb::GetCaption("recv_review_reward_content"), GetGains("review_reward"));
}

void ShowGuestWarningBox() {
  ShowOneButtonMessageBox("guest_dont_use_title", "guest_dont_use_content");
}

void ShowNotExistTodayBattleMessageBox() {
  ShowOneButtonMessageBox("today_battle_close_title", "today_battle_close_desc");
}

void ShowGetConfigErrorMessageBox(int code, UiCommandType reply) {
  // MakeBox is used directly because the content is already a finished text with the code in it,
  // not a caption id.
  PostUiCommand(MakeBox(ClientDb::GetCaption("unknown_error_title"),
                        FormatContent("fail_get_config_from_server", code), reply));
}

void ShowDoNotSupportMessageBox() {
  ShowOneButtonMessageBox("do_not_support_title", "do_not_support");
}

void ShowKakaoErrorMessage(int code) {
  PostUiCommand(MakeBox(ClientDb::GetCaption("unknown_error_title"),
                        FormatContent("fail_load_kakao_info_desc", code), UiCommandType::kCloseOnly));
}

void ShowUnknownErrorMessageBox(const rapidjson::Value& document, UiCommandType reply) {
  const std::string message = LobbyContext::GetLastErrorMsgFromServer();
  const std::string status = Util::GetJsonString(document, "status");
  // The server's own message wins over the status. Without a message, the time-out status offers a
  // new login and `reply` goes unused. Another status, say "500", is put as the number 500 into
  // the unknown-error text, and the button posts `reply`.
  if (!message.empty()) {
    ShowForcedMessageBox(ClientDb::GetCaption("error_from_server_title"), message, reply);
  } else if (status == kTimeOutStatus) {
    ShowForcedMessageBox(ClientDb::GetCaption("server_response_error_title"),
                         ClientDb::GetCaption("relogin_process"), UiCommandType::kRelogin);
  } else {
    ShowForcedMessageBox(ClientDb::GetCaption("unknown_error_title"),
                         FormatContent("unknown_error_content", Util::Str2Int(status)), reply);
  }
}

void ShowPurchaseSuccessBox() {
  UiManager* manager = UiManager::Get();
  if (!manager) return;
  // Above the tutorial, until the box is read.
  if (manager->GetUi(UiId::kLobbyTutorialUi)) {
    // Raised before the box is posted, so that it opens above the tutorial: if the tutorial lies
    // at depth 10, the box gets 11.
    if (BaseUi* box = manager->GetUi(UiId::kMessageBoxUi)) {
      box->SetZOrder(manager->GetUiOriginDepth(UiId::kLobbyTutorialUi) + 1);
    }
    PostUiCommand(UiCommandType::kDisableTutorialTouch);
  }
  // The reply is a real command, since Btn1Selector would not pass kCloseOnly on and nobody would
  // learn that the box was read.
  ForceBox(MakeBox(ClientDb::GetCaption("success_purchase_title"),
                   ClientDb::GetCaption("success_purchase_content"), UiCommandType::kRestoreMessageBoxDepth,
                   GetGains("purchase")));
}

void ShowNotEnoughGoldBox() {
  // "No" carries kCloseOnly, so refusing only closes the box, while "yes" sends the command that
  // opens the shop.
  ShowTwoButtonMessageBox("not_enough_gold_title", "not_enough_gold_content", UiCommandType::kCloseOnly,
                          MessageBoxBtnType::kNo, UiCommandType::kOpenGoldShop, MessageBoxBtnType::kYes);
}

// The caller can replace what "yes" leads to; the wording and the "no" button stay the same.
void ShowNotEnoughSpiritStoneBox(UiCommandType yes) {
  ShowTwoButtonMessageBox("not_enough_spirit_stone_for_buy_gold_title",
                          "not_enough_spirit_stone_for_buy_gold_content", UiCommandType::kCloseOnly,
                          MessageBoxBtnType::kNo, yes, MessageBoxBtnType::kYes);
}
