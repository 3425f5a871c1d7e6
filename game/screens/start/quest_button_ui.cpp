/*
 * Fills a quest row from its record and the client tables, and reports a press to the list that
 * owns the callback. The row works on its own copy of the quest, so ResetQuestMark has to fetch
 * the new flag from the player's list.
 */
#include "game/screens/start/quest_button_ui.h"

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/start/open_quests.h"

void QuestButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("quest_title_label_conn", title_);
  layout.Bind("quest_count_label_conn", count_);
  layout.Bind("self_btn_conn", button_);
  layout.Bind("today_mark_node", todayMark_);
  layout.Bind("event_mark_node", eventMark_);
  layout.Bind("new_mark_node", newMark_);
  layout.Handle("SelfBtnSelector", this, &QuestButtonUi::SelfBtnSelector);
}

void QuestButtonUi::SetQuestData(const QuestData& quest) {
  quest_ = quest;
  const auto read = [&quest](const char* field) {
    return ClientDb::GetDBAttribute("quest", quest.idx, field);
  };
  title_->SetCaption(GetQuestTitle(quest.idx));
  count_->SetVisible(read("is_display_progress_count").ToBool());
  // Progress 3 towards a condition of 10 reads (3/10).
  count_->SetCaption(Util::FormatText("(%d/%d)", {quest.progress, read("condition_number").ToInt()}));
  ResetQuestMark();
}

void QuestButtonUi::ResetQuestMark() {
  // A quest that is no longer in the list keeps the flag it had.
  if (const QuestData* quest = FindOpenQuest(quest_.no)) quest_.isNew = quest->isNew;
  const bool isEvent = quest_.type == QuestType::kEvent;
  todayMark_->SetVisible(false);
  eventMark_->SetVisible(isEvent);
  // Event quests carry their own mark instead, and daily ones show none.
  newMark_->SetVisible(quest_.isNew && !isEvent && quest_.type != QuestType::kDaily);
}

void QuestButtonUi::SetSelected(bool selected) {
  Util::ChangeControlButtonSprite(button_.get(),
                                  selected ? "Graphics/Lobby/UI/Image/Quest/quest_btn_bg_selected.png"
                                           : "Graphics/Lobby/UI/Image/Quest/quest_btn_bg.png");
}

void QuestButtonUi::SelfBtnSelector() {
  // The flag isn't changed here; it follows the player's list at the next ResetQuestMark.
  if (quest_.isNew) ServerCommunicator::Get()->RequestConfirmQuestNew(quest_.no);
  if (callback_) callback_(quest_);
}
