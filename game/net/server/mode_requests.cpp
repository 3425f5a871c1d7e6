/*
 * Sends the requests about special battles, leagues and the player's settings, and holds the
 * functions that work on their replies. The table ties the two together: an entry names the
 * commands to post, a function to run on the reply, or, for the nickname, a method that takes over
 * the whole answer. The reply functions either pack the data into a UI command or store it in the
 * player's data.
 */
#include "game/app/util_json.h"
#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/league_reply.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

// Lists of the special battles, leagues, the player's name, language and options.

namespace {

using Util::GetJsonInt;
using Util::Int2Str;
using enum UiCommandType;

// Turns the reply's pairs of boss number and user id into one command. The payload starts with the
// count, followed by number and id for each boss, and its reader must take them in that order.
void TellBossBattles(const ServerReply& reply) {
  // Gathered in a map first, so the bosses go out in rising order of number, and the count written
  // later covers just the pairs kept.
  std::map<int, std::string> finders;
  if (const rapidjson::Value* pairs = Util::GetJsonObject(reply.document, "boss_no_user_id_pairs")) {
    for (const auto& pair : pairs->GetObject()) {
      // Pairs whose value isn't a string are left out. With boss 12 found by a, 5 by b and 3
      // holding null, the payload is 2, 5, b, 12, a. Should a number come twice, emplace keeps the
      // first.
      if (pair.value.IsString())
        finders.emplace(Util::Str2Int(pair.name.GetString()), pair.value.GetString());
    }
  }
  UiCommand command(kBossBattleListReceived, true);
  command.Payload().Write(static_cast<int>(finders.size()));
  for (const auto& [bossNo, userId] : finders) {
    command.Payload().Write(bossNo);
    command.Payload().Write(userId);
  }
  PostUiCommand(command);
}

void TellBossBattleRecord(const ServerReply& reply) {
  const std::vector<std::string> players = Util::GetJsonStrings(reply.document, "user_id_list");
  UiCommand command(kBossBattleRecordReceived, true);
  // The payload's order is boss number, count of players, then their ids as the server listed
  // them.
  command.Payload().Write(GetJsonInt(reply.document, "boss_no"));
  command.Payload().Write(static_cast<int>(players.size()));
  for (const std::string& id : players) command.Payload().Write(id);
  PostUiCommand(command);
}

void TellTodayBattle(const ServerReply& reply) {
  int type = GetJsonInt(reply.document, "today_battle_type");
  // Type 0 means there is no battle today: a message box takes the place of the command, and the
  // friend list isn't asked for.
  if (type == 0) {
    ShowNotExistTodayBattleMessageBox();
    return;
  }
  PostUiCommand(kTodayBattleReceived, type, GetJsonInt(reply.document, "end_time"),
                GetJsonInt(reply.document, "random_battle") == 1);
  // Queried after the command is posted, and only when there is a battle.
  ServerCommunicator::Get()->RequestUpdateFriendList();
}

void KeepLeagueInfo(const ServerReply& reply) {
  SetLeagueInfoFromReply(reply.document);
}

void KeepInsaneLeagueInfo(const ServerReply& reply) {
  WeeklyInsaneInfo& info = Me().GetWeeklyInsaneInfo();
  // The present value is handed in as the fallback, so a field the reply lacks leaves the stored
  // number as it was instead of resetting it.
  info.lastUpdate = GetJsonInt(reply.document, "last_update", info.lastUpdate);
  info.rank = GetJsonInt(reply.document, "league_insane_rank", info.rank);
  info.total = GetJsonInt(reply.document, "league_insane_total", info.total);
}

void TellChangedOption(const ServerReply&) {
  // The reply isn't read; the dirty marks in the player's data tell which option was changed. They
  // must still be set when this runs.
  if (Me().IsDirtyKakaoGiftOpt()) PostUiCommand(kReceiveGiftOptionChanged);
  // Two options share this command, so it is posted once even when both are dirty.
  if (Me().IsDirtyKakaoMessageOpt() || Me().IsDirtyBossPush()) PostUiCommand(kNotificationOptionsChanged);
  if (Me().IsDirtyUseRandomCard()) PostUiCommand(kRandomCardOptionChanged);
}

// Fits the box, which needs nothing from the reply, to the signature the table expects.
void ThankForReview(const ServerReply&) {
  ShowReviewRewardMesssageBox();
}

}  // namespace

// The array is static because the span returned refers to its entries. Most of them leave the
// reply to the fields given here; update_nickname names a member function as its answer instead,
// and that one must apply the rows itself.
std::span<const ServerRequest> GetModeRequests() {
  static const ServerRequest requests[] = {
      {.type = "boss_battle_list", .path = "/api/boss_list.php", .applied = TellBossBattles},
      {.type = "boss_battle_play_list", .path = "/api/boss_play_list.php", .applied = TellBossBattleRecord},
      {.type = "today_battle_type", .path = "/api/today_battle_type.php", .applied = TellTodayBattle},
      {.type = "get_stage", .path = "/api/get_stage.php", .onOk = {kStageListReceived}, .resend = true},
      {.type = "update_weekly_league_ranking_list",
       .path = "/api/league_rank_list.php",
       .onOk = {kLeagueRankingReceived},
       .applied = KeepLeagueInfo},
      {.type = "league_insane_rank_list",
       .path = "/api/league_insane_rank_list.php",
       .announce = kInsaneLeagueRankingReplied,
       .applied = KeepInsaneLeagueInfo},
      {.type = "update_nickname",
       .path = "/api/update_nickname.php",
       .answer = &ServerCommunicator::ResponseUpdateNickName},
      {.type = "update_language",
       .path = "/api/update_language.php",
       .onOk = {kLanguageChanged},
       .rows = ServerRequest::kNeverApply,
       .resend = true},
      {.type = "set_game_option",
       .path = "/api/set_game_option.php",
       .applied = TellChangedOption,
       .resend = true},
      {.type = "complete_tutorial", .path = "/api/update_tutorial_state.php", .resend = true},
      {.type = "delete_account",
       .path = "/api/delete_account.php",
       .onOk = {kAccountDeleted},
       .rows = ServerRequest::kNeverApply,
       .resend = true},
      {.type = "confirm_quest_new",
       .path = "/api/confirm_quest_new.php",
       .announce = kConfirmNewQuestReplied},
      {.type = "review_reward", .path = "/api/review_reward.php", .applied = ThankForReview, .resend = true},
  };
  return requests;
}

// -- Special battles and leagues

void ServerCommunicator::RequestBossBattleList() {
  Request("boss_battle_list", {});
}

void ServerCommunicator::RequestBossBattlePlayList(int bossNo) {
  Request("boss_battle_play_list", {{"boss_no", Int2Str(bossNo)}});
}

void ServerCommunicator::RequestTodayBattleType() {
  Request("today_battle_type", {});
}
void ServerCommunicator::RequestGetStage(int lastNo) {
  Request("get_stage", {{"last_no", Int2Str(lastNo)}});
}

void ServerCommunicator::RequestUpdateWeeklyLeagueRankingList() {
  Request("update_weekly_league_ranking_list", {});
}

void ServerCommunicator::RequestLeagueInsaneRankList(int weeklyId, int lastUpdate) {
  Request("league_insane_rank_list",
          {{"weekly_id", Int2Str(weeklyId)}, {"last_update", Int2Str(lastUpdate)}});
}

// -- The player

void ServerCommunicator::RequestUpdateNickname(const std::string& nickname) {
  Request("update_nickname", {{"nickname", nickname}});
}

// Answers for update_nickname in three ways: success applies the rows and then reports the new
// name, a refusal with a reason shows that reason, and anything else goes to ResendOrShowError.
void ServerCommunicator::ResponseUpdateNickName(const ServerReply& reply) {
  if (reply.ok) {
    // Rows come first, so the player's data is up to date when the command is posted.
    ApplyRows(reply);
    PostUiCommand(kNicknameChanged);
  } else if (reply.GetStatus() == "134217845" && !LobbyContext::GetLastErrorMsgFromServer().empty()) {
    // Refused with a reason: the field steps aside for it and comes back.
    PostUiCommand(kHideNicknameInput);
    // The command passed along brings the input back, undoing the hiding above. The two must stay
    // a pair, or the field would remain hidden.
    ShowResponseErrorMessageBox(reply.document, kShowNicknameInput);
  } else {
    ResendOrShowError(reply, kCloseOnly);
  }
}

void ServerCommunicator::RequestUpdateLanguage(LanguageOption language) {
  Request("update_language", {{"lan", Util::ConvertLanguageOptionToLanguageCode(language)}});
}

void ServerCommunicator::RequestSetGameOption(const std::string& name, bool on) {
  // The option's name is itself the parameter's name, with "1" for on and "0" for off. An empty
  // name sends nothing and reports nothing.
  if (!name.empty()) Request("set_game_option", {{name, on ? "1" : "0"}});
}

void ServerCommunicator::ReuqestTutorialComplete(int state) {
  Request("complete_tutorial", {{"tutorial_state", Int2Str(state)}});
}

void ServerCommunicator::RequestDeleteAccount() {
  Request("delete_account", {});
}

void ServerCommunicator::RequestConfirmQuestNew(int questNo) {
  Request("confirm_quest_new", {{"quest_no", Int2Str(questNo)}});
}

void ServerCommunicator::RequestReviewReward() {
  Request("review_reward", {});
}
