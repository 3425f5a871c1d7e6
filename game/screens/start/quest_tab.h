#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "engine/input/scroll_view.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"

// A tab of the quest page with quests: their list, and what the selected one asks for and gives.
class QuestTab {
 public:
  // The layout tells the widgets of the tabs apart by the end of their names.
  void Bind(LayoutBinder& layout, const std::string& wrapper, const std::string& nameEnd);
  void Init(engine::Node* page);

  void SetVisible(bool visible);
  void SetVisibleQuestInfo(bool visible);  // or that there is nothing to do
  void UpdateQuestData(const QuestData& quest);

 private:
  void ShowRewards(int questIdx);

  Ref<engine::Node> wrapper_;
  Ref<engine::ScrollView> listView_;
  Ref<engine::TextLabel> title_, content_, noQuestText_;
  Ref<engine::Sprite> noQuestPicture_, noQuestCharacter_;
  std::array<Ref<BattleResultRewardButtonUi>, 3> rewards_;
};
