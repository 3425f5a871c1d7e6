/*
 * Shows the title of a fulfilled quest when the command for it arrives, and hides itself after a
 * time set in the lobby constants.
 */
#include "game/screens/battle/quest_message_in_battle_ui.h"

#include "engine/scene/action.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/ui/ui_command_type.h"

void QuestMessageInBattleUi::Bind(LayoutBinder& layout) {
  layout.Bind("msg_label_conn", message_);
  layout.Hear(UiCommandType::kQuestAccomplished, this, &QuestMessageInBattleUi::OnAccomplished);
}

void QuestMessageInBattleUi::OnAccomplished(const std::string& questId) {
  // The quest's row holds the id of a caption, not the title itself, so a second lookup follows
  // below.
  const std::string title = ClientDb::GetDBAttribute("quest", questId, "title_capt_id").ToString();
  message_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("accomplishment_quest"), {ClientDb::GetCaption(title)}));
  Show();
  // An action stands still with the battle, and so does the message.
  message_->StopAllActions();
  // The earlier delay was stopped above. Otherwise a second quest would be hidden when the time of
  // the first ran out.
  message_->RunAction(engine::Sequence({engine::Delay(LobbyConst::Get().quest_msg_in_battle_show_time),
                                        engine::CallFunction([this] { Hide(); })})
                          .get());
}
