#pragma once

#include <vector>

#include "game/screens/start/quest_button_ui.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The quests of one tab of the quest page, one of them selected. Only the list of the open tab is filled.
class QuestPageListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  QuestPageListUi();

 private:
  void UpdateQuestList(int types);
  void ClearIfHidden();
  void OnConfirmed(bool succeeded);
  void AddButton(int index, float& y) override;
  void QuestBtnSelector(const QuestData& quest);
  bool IsShown() const { return GetParent() && GetParent()->IsVisible(); }

  std::vector<QuestData> quests_;  // the last one stands at the top
  int selectedNo_ = 0;
};
