/*
 * Shows the list of one quest tab along with the title, content and rewards of the selected quest,
 * or a notice when there is none. Bind and then Init come first; after that the page calls
 * SetVisibleQuestInfo and, if there is a quest, UpdateQuestData.
 */
#include "game/screens/start/quest_tab.h"

#include <vector>

#include "game/app/util_text.h"
#include "game/data/table_asset.h"
#include "game/screens/start/open_quests.h"
#include "game/ui/auto_loading_layer.h"

void QuestTab::Bind(LayoutBinder& layout, const std::string& wrapper, const std::string& nameEnd) {
  layout.Bind(wrapper, wrapper_);
  layout.Bind("quest_btn_list_view" + nameEnd, listView_);
  layout.Bind("quest_title_label_conn" + nameEnd, title_);
  layout.Bind("quest_content_label_conn" + nameEnd, content_);
  for (size_t i = 0; i < rewards_.size(); ++i) {
    // Widget names count from 1: the first reward of the tab ending in _in_today_quest is
    // reward_1_btn_conn_in_today_quest.
    layout.Bind("reward_" + std::to_string(i + 1) + "_btn_conn" + nameEnd, rewards_[i]);
  }
  layout.Bind("no_quest_image_conn" + nameEnd, noQuestPicture_);
  layout.Bind("no_quest_label_conn" + nameEnd, noQuestText_);
  layout.Bind("quest_character_image" + nameEnd, noQuestCharacter_);
}

void QuestTab::Init(engine::Node* page) {
  const Ref<ScrollBarUi> bar = ScrollBarUi::AddToPage(page, listView_.get());
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(listView_->GetContainer())) {
    list->SetScrollBar(bar.get(), listView_.get());
  }
  noQuestText_->SetCaption(ClientDb::GetCaption("not_exist_quest_desc"));
}

void QuestTab::SetVisible(bool visible) {
  wrapper_->SetVisible(visible);
  listView_->SetVisible(visible);
}

void QuestTab::SetVisibleQuestInfo(bool visible) {
  noQuestPicture_->SetVisible(!visible);
  noQuestText_->SetVisible(!visible);
  noQuestCharacter_->SetVisible(!visible);
  title_->SetVisible(visible);
  content_->SetVisible(visible);
  // This turns on the three reward buttons together, so UpdateQuestData has to follow to hide
  // those without a reward.
  for (const auto& reward : rewards_) reward->SetVisible(visible);
}

void QuestTab::UpdateQuestData(const QuestData& quest) {
  title_->SetCaption(GetQuestTitle(quest.idx));
  content_->SetCaption(
      ClientDb::GetCaption(ClientDb::GetDBAttribute("quest", quest.idx, "content_capt_id").ToString()));
  ShowRewards(quest.idx);
}

void QuestTab::ShowRewards(int questIdx) {
  std::vector<std::string> ids;
  Util::Split(ClientDb::GetDBAttribute("quest", questIdx, "reward_id_list").ToString(), ",", ids);
  std::vector<engine::Node*> shown;
  // With two ids the third button is hidden and left out of shown, so the row is made of the
  // visible two; ids past the third are ignored.
  for (size_t i = 0; i < rewards_.size(); ++i) {
    rewards_[i]->SetVisible(i < ids.size());
    if (i >= ids.size()) continue;
    rewards_[i]->SetAssetData(ReadAsset("quest_reward", ids[i]));
    shown.push_back(rewards_[i].get());
  }
  // The first button's scaled width stands for that of the others.
  PlaceInCenteredRow(shown, rewards_[0]->GetContentSize().width * rewards_[0]->GetScaleX(), 12);
}
