/*
 * Starts the social calls and routes their replies. A request method packs its arguments under a
 * type string, and the table row of that type gives the address, the UI commands and any function
 * to run on the reply. The Tell functions turn fields of the reply into command arguments,
 * KeepRewardMessage stores one in LobbyContext, and two calls have a full Response method because
 * they treat shared data or certain failures in their own way. Accepting, refusing and ending a
 * friendship look up the server's record number in the user data, so those records must be loaded
 * first.
 */
#include "engine/base/log.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"

// Mail and gifts, friends, boasts, invitations, the character's advice.

namespace {

using Util::GetJsonString;
using Util::Int2Str;
using enum UiCommandType;

// Two rows ask the same address for candidates, so both Tell functions below start from this list
// and differ in what they make of it.
std::vector<std::string> GetCandidates(const ServerReply& reply) {
  return Util::GetJsonStrings(reply.document, "candidate_user_id_array");
}

// Posts the count and then that many ids, and the receiver must read them in this order: two
// candidates give 2, the first id, the second id. An empty list is posted too, as a count of 0.
void TellCandidates(const ServerReply& reply) {
  std::vector<std::string> ids = GetCandidates(reply);
  UiCommand command(kFriendCandidateListReceived, true);
  // size() has a width that depends on the platform. The cast makes the payload hold an int, and
  // the reader must take an int.
  command.Payload().Write(static_cast<int>(ids.size()));
  for (const std::string& id : ids) command.Payload().Write(id);
  PostUiCommand(command);
}

void TellOneCandidate(const ServerReply& reply) {
  std::vector<std::string> ids = GetCandidates(reply);
  // The id goes out when there is exactly one. With none, or with two or more, the command carries
  // an empty string, so the page gets its answer in any case.
  PostUiCommand(kBattleResultFriendCandidateReceived, ids.size() == 1 ? ids.front() : std::string());
}

// An onOk list holds bare command types. This command needs two values from the reply, hence a
// function in the row's applied field.
void TellGiftSent(const ServerReply& reply) {
  PostUiCommand(kPlatformFriendGiftSent, GetJsonString(reply.document, "message"),
                Util::GetJsonBool(reply.document, "ignore_recv_opt"));
}

void TellInvitationSent(const ServerReply& reply) {
  PostUiCommand(kReturnUserInviteSent, GetJsonString(reply.document, "message"));
}

void KeepRewardMessage(const ServerReply& reply) {
  // Without the key an earlier message stays in LobbyContext and isn't replaced by an empty one.
  if (!reply.document.HasMember("reward_msg")) return;
  std::string message = GetJsonString(reply.document, "reward_msg");
  engine::Log("json['reward_msg'] = %s", message.c_str());
  LobbyContext::SetEventInviteRewardMsg(message);
}

}  // namespace

// The type is the key, not the address: the friend page and the battle result page share two
// addresses but have rows of their own, so the same question can be answered in different ways. In
// the battle result page a friendship request is silent and has no resend. The break_friendship
// row pairs kApplyAlways with kFillFriendList on success and on failure, so the list is filled
// again from whatever rows came.
std::span<const ServerRequest> GetSocialRequests() {
  static const ServerRequest requests[] = {
      {.type = "request_mail_and_gift_list",
       .path = "/api/mail_gift_list.php",
       .onOk = {kMailAndGiftListReceived}},
      {.type = "read_mail", .path = "/api/read_mail.php", .onOk = {kFillMailList, kRefreshMailboxCounts}},
      {.type = "delete_mail",
       .path = "/api/delete_mail.php",
       .onOk = {kFillMailList, kRefreshMailboxCounts},
       .resend = true},
      {.type = "recv_gift",
       .path = "/api/recv_gift.php",
       .onOk = {kGiftsCollected, kFillGiftList, kRefreshMailboxCounts},
       .resend = true},
      {.type = "recv_all_gift",
       .path = "/api/recv_all_gift.php",
       .onOk = {kGiftsCollected, kFillGiftList, kRefreshMailboxCounts, kAllGiftsCollected},
       .resend = true},
      {.type = "send_kakao_gift",
       .path = "/api/send_kakao_gift.php",
       .onFailure = {kPlatformFriendGiftFailed},
       .applied = TellGiftSent,
       .rows = ServerRequest::kApplyAlways,
       .failureBeforeBox = true,
       .resend = true},
      {.type = "kakao_boast",
       .path = "/api/kakao_boast.php",
       .onOk = {kBoastSent},
       .onFailure = {kBoastFailed},
       .rows = ServerRequest::kApplyAlways,
       .failureBeforeBox = true,
       .resend = true},
      {.type = "update_friend_list", .path = "/api/friend_list.php", .onOk = {kFriendListReceived}},
      {.type = "friend_candidate_list", .path = "/api/friend_candidate_list.php", .applied = TellCandidates},
      {.type = "friend_candidate_list_for_battle_result",
       .path = "/api/friend_candidate_list.php",
       .onFailure = {kBattleResultFriendCandidateReceived},  // nobody: the page goes on all the same
       .applied = TellOneCandidate},
      {.type = "friendship_request",
       .path = "/api/send_friendship_request.php",
       .onOk = {kFriendshipRequestSent},
       .onFailure = {kFriendshipRequestFailed},
       .failureBeforeBox = true,
       .resend = true},
      {.type = "friendship_request_in_battle_result_page",
       .path = "/api/send_friendship_request.php",
       .onOk = {kFriendshipRequestSent},
       .onFailure = {kFriendshipRequestFailed},
       .silent = true},
      {.type = "accept_friendship_request",
       .path = "/api/accept_friendship_request.php",
       .answer = &ServerCommunicator::ResponseAcceptFriendshipRequest},
      {.type = "refuse_friendship_request",
       .path = "/api/refuse_friendship_request.php",
       .onOk = {kFillFriendshipRequestList},
       .resend = true},
      {.type = "break_friendship",
       .path = "/api/break_friendship.php",
       .onOk = {kFillFriendList},
       .onFailure = {kFillFriendList},
       .rows = ServerRequest::kApplyAlways,
       .failureBeforeBox = true,
       .resend = true},
      {.type = "friendship_request_list",
       .path = "/api/friendship_request_list.php",
       .onOk = {kFriendshipRequestListReceived}},
      {.type = "kakao_friend_stage",
       .path = "/api/kakao_friend_stage.php",
       .answer = &ServerCommunicator::ResponseKakaoFriendStage},
      {.type = "send_kakao_for_return_invite",
       .path = "/api/send_comeback_message.php",
       .applied = TellInvitationSent,
       .rows = ServerRequest::kApplyAlways,
       .resend = true},
      {.type = "report_recommend_user_id",
       .path = "/event_api/set_kakao_inviter.php",
       .applied = KeepRewardMessage,
       .rows = ServerRequest::kNeverApply,
       .resend = true,
       .logName = "ResponseReportRecommenderId"},
      {.type = "get_kakao_invite_promotion_reward",
       .path = "/event_api/get_kakao_invite_promotion_reward.php",
       .applied = KeepRewardMessage,
       .rows = ServerRequest::kNeverApply,
       .resend = true,
       .logName = "ResponseRecommendGifticon"},
      {.type = "advice", .path = "/api/get_advice.php", .onOk = {kAdviceReceived}, .resend = true},
      {.type = "advice_gift",
       .path = "/api/recv_advice_gift.php",
       .onOk = {kAdviceGiftCollected},
       .resend = true},
  };
  return requests;
}

// -- Mail and gifts

void ServerCommunicator::RequestMailGiftList() {
  Request("request_mail_and_gift_list", {});
}

void ServerCommunicator::RequestReadMail(int mailNo) {
  // The rows for reading and deleting post the same two commands. They differ in that a deletion
  // may be sent again.
  Request("read_mail", {{"mail_no", Int2Str(mailNo)}});
}

void ServerCommunicator::RequestDeleteMail(int mailNo) {
  Request("delete_mail", {{"mail_no", Int2Str(mailNo)}});
}

void ServerCommunicator::RequestRecvGift(int giftNo, int select) {
  Params params = {{"gift_no", Int2Str(giftNo)}};
  // A negative select means that no choice was made. Gift 7 with select 0 sends both parameters,
  // since 0 is a real choice; gift 7 with -1 sends gift_no alone.
  if (select >= 0) params["select"] = Int2Str(select);
  Request("recv_gift", params);
}

void ServerCommunicator::RequestRecvAllGift() {
  // The row posts what a single gift posts and then kAllGiftsCollected, so a screen that handles
  // the single gift needs one more case at most.
  Request("recv_all_gift", {});
}

// -- Platform friends

void ServerCommunicator::RequestSendKakaoGift(const std::string& userId) {
  // A user id goes out under a key that changes from call to call: kakao_friend_user_id here,
  // boast_target_user_id, friend_user_id or target_user_id elsewhere. The keys are part of the
  // agreement with the server, so they can't be made alike on this side alone.
  Request("send_kakao_gift", {{"kakao_friend_user_id", userId}});
}

void ServerCommunicator::RequestKakaoBoast(const std::string& userId) {
  Request("kakao_boast", {{"boast_target_user_id", userId}});
}

void ServerCommunicator::RequestKakaoFriendStage() {
  Request("kakao_friend_stage", {});
}

// Success alone touches the stored stages. After a failure they stay as they were, with their
// loaded mark, and the command still goes out with false.
void ServerCommunicator::ResponseKakaoFriendStage(const ServerReply& reply) {
  if (reply.ok) {
    ZaftonFriendStageInfo& stages = LobbyContext::GetZaftonFriendStageInfo();
    // Init has to come before ApplyRows, or it would wipe the stages that have just arrived. The
    // loaded mark comes last, so it isn't set while the info is still being filled.
    stages.Init();
    ApplyRows(reply);  // fills it
    stages.SetLoaded(true);
  } else {
    ShowResponseErrorMessageBox(reply.document, kCloseOnly);
  }
  PostUiCommand(kPlatformFriendStagesReplied, reply.ok);
}

void ServerCommunicator::RequestSendKakaoForReturnInvite(const std::string& userId) {
  Request("send_kakao_for_return_invite", {{"friend_user_id", userId}});
}

void ServerCommunicator::RequestReportRecommenderId(const std::string& userId) {
  engine::Log("RequestReportRecommenderId : %s ", userId.c_str());
  Request("report_recommend_user_id", {{"kakao_friend_user_id", userId}});
}

void ServerCommunicator::RequestRecommendGifticon() {
  engine::Log("RequestRecommendGifticon");
  // The type shares no wording with the method. The row's logName, ResponseRecommendGifticon,
  // helps to match the two in the log.
  Request("get_kakao_invite_promotion_reward", {});
}

// -- Game friends

void ServerCommunicator::RequestUpdateFriendList() {
  Request("update_friend_list", {});
}

void ServerCommunicator::RequestFriendCandidateList(int count, CandidateFriendRequestType type) {
  // The choice decides how the answer is told, not what is asked: the friend page gets the whole
  // list, another value a single id. For the latter ask for a count of 1, since TellOneCandidate
  // passes no id on when several come.
  Request(type == CandidateFriendRequestType::kFriendPage ? "friend_candidate_list"
                                                          : "friend_candidate_list_for_battle_result",
          {{"friend_candidate_count", Int2Str(count)}});
}

void ServerCommunicator::RequestSendFriendshipRequest(const std::string& userId) {
  Request("friendship_request", {{"target_user_id", userId}});
}

void ServerCommunicator::RequestSendFriendshipRequestInBattleResultPage(const std::string& userId) {
  Request("friendship_request_in_battle_result_page", {{"target_user_id", userId}});
}

void ServerCommunicator::RequestAcceptFriendshipRequest(const std::string& userId) {
  // The server knows the request by its own number, so the user id is translated through the user
  // data while the request is still listed there.
  Request("accept_friendship_request",
          {{"friendship_request_no", Int2Str(Me().GetFriendshipRequestNo(userId))}});
}

void ServerCommunicator::ResponseAcceptFriendshipRequest(const ServerReply& reply) {
  // The other one withdrew the request, which the list must show all the same.
  std::string status = reply.GetStatus();
  // GetStatus gives text, so the codes are compared as text and must match in full.
  bool withdrawn = status == "134217816" || status == "134217817" || status == "134217840";
  // Both this block and the last line can run for one reply. A withdrawn request isn't ok, so the
  // list is brought up to date first and the error is shown after it. Another failure skips the
  // list and goes straight to ResendOrShowError.
  if (reply.ok || withdrawn) {
    ApplyRows(reply);
    PostUiCommand(kFillFriendshipRequestList);
  }
  if (!reply.ok) ResendOrShowError(reply, kCloseOnly);
}

void ServerCommunicator::RequestRefuseFriendshipRequest(const std::string& userId) {
  Request("refuse_friendship_request",
          {{"friendship_request_no", Int2Str(Me().GetFriendshipRequestNo(userId))}});
}

void ServerCommunicator::RequestBreakFriendship(const std::string& userId) {
  // A friendship that exists has a number other than that of the request it came from, so the
  // lookup differs from the one for accepting and refusing.
  Request("break_friendship", {{"game_friend_info_no", Int2Str(Me().GetGameFriendInfoNo(userId))}});
}

void ServerCommunicator::RequestFriendshipRequestList() {
  Request("friendship_request_list", {});
}

// -- Advice

void ServerCommunicator::RequestAdvice() {
  Request("advice", {});
}
// Sends no number of the advice, so the choice of the gift lies with the server.
void ServerCommunicator::RequestAdviceGift() {
  Request("advice_gift", {});
}
