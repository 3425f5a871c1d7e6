/*
 * Checks the texts and replies of ready-made error boxes, and that they get through while ordinary
 * commands are switched off. Captions come from a small table written first; BoxListener notes
 * what would be shown as content and reply number, in the order of the calls.
 */
#include "game/ui/boxes/ready_boxes.h"

#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/net/server/server_request.h"
#include "game/ui/ui_command_type.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;

namespace {

// Notes the content and the reply of message boxes with one button.
struct BoxListener : UiCommandHandler {
  BoxListener() { RegisterHandleCommandType(UiCommandType::kShowOneButtonMessageBox); }
  void HandleUiCommand(const UiCommand& command) override {
    // The title is taken just to reach the content behind it.
    command.Payload().Take<std::string>();
    const std::string content = command.Payload().Take<std::string>();
    events.push_back(content + " > " + std::to_string(command.Payload().Take<int>()));
  }
};

void ShowError(const char* reply) {
  rapidjson::Document document;
  document.Parse(reply);
  ShowResponseErrorMessageBox(document, UiCommandType::kExitGame);
}

}  // namespace

TEST_F(LobbyStage, ErrorsReachThePlayerWhileASceneIsBuilt) {
  Write("GameRes/Db/db_list.xml", "<root><table_name>caption</table_name></root>");
  std::string longText(254, 'x');
  Write("GameRes/Db/caption.xml", R"(<root>
    <caption id="unknown_error_content" no="1"><content_eng>Error %d%n</content_eng></caption>
    <caption id="relogin_process" no="2"><content_eng>Again</content_eng></caption>
    <caption id="response_failed" no="4"><content_eng>No answer</content_eng></caption>
    <caption id="fail_load_kakao_info_desc" no="3"><content_eng>)" +
                                      longText + R"(한 %d</content_eng></caption>
  </root>)");
  UiManager::Init();
  ClientDb::Init();
  LobbyContext::Init();
  const BoxListener listener;
  // From here ordinary commands are dropped. The five errors arrive all the same, while the retry
  // box leaves no event.
  UiManager::Get()->SetActivateSubject(false);

  // The leading digits are enough, so this counts as 17, and a reply without a status counts as 0.
  // In the caption %d is replaced, while %n stays as plain text.
  ShowError(R"({"status": "17x"})");
  ShowError("[]");
  ShowError(R"({"status": "268435464"})");  // the client's own time-out: log in again
  ShowError(R"({"status": "268435462"})");  // a reply that nobody can read
  // The server's own text replaces the one from the table, and its percent sign is not taken for a
  // format.
  LobbyContext::SetErrorMsgFromServer("100% full");
  ShowError(R"({"status": "17"})");
  ShowRetryRequestMessageBox(UiCommandType::kExitGame);  // an ordinary one is lost
  EXPECT_THAT(TakeEvents(), ElementsAre("Error 17%n > 268", "Error 0%n > 268", "Again > 188",
                                        "No answer > 268", "100% full > 268"));

  UiManager::Get()->SetActivateSubject(true);
  // The character behind the 254 letters has three bytes in UTF-8 and would end at 257. It is left
  // out whole, since a part of it would not be valid text.
  ShowKakaoErrorMessage(5);  // cut before the character that has no room
  EXPECT_THAT(TakeEvents(), ElementsAre(longText + " > 16"));
  LobbyContext::Uninit();
  ClientDb::Uninit();
}
