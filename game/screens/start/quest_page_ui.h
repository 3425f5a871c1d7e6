#pragma once

#include "game/screens/start/quest_tab.h"
#include "game/ui/base_ui.h"
#include "game/ui/zoom_button.h"

// The player's open quests: the main ones, those of today, and the runes that he collects.
class QuestPageUi : public BaseUi {
 public:
  enum QuestTabMenu : int { kRuneCollection = 0, kMainQuests = 1, kTodayQuests = 2 };

  QuestPageUi() : BaseUi(UiId::kQuestPageUi) {}
  void Show() override;
  void Hide() override;
  bool TryHide() override;

  void RuneCollectionWayViewBtnSelector();

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void TryShowQuestInfo(QuestTabMenu menu);
  void ShowQuestInfo(QuestTabMenu menu);
  void HideQuestInfo(QuestTabMenu menu);
  void TrySetHelpDESC(const char* captionId);

  void OnQuestSelected(const DataStream& payload);
  void OnConfirmed(bool succeeded);
  void ShowRuneCharacter(bool visible);
  void SetMainMenuNewMark();
  bool TryConfirmAllQuestNew();  // false when there is nothing to tell the server

  void ExitBtnSelector();
  void MainQuestMenuBtnSelector() { TryShowQuestInfo(kMainQuests); }
  void TodayQuestMenuBtnSelector() { TryShowQuestInfo(kTodayQuests); }
  void RuneCollectionMenuBtnSelector() { TryShowQuestInfo(kRuneCollection); }

  QuestTabMenu menu_ = kMainQuests;
  bool opensOnMainTab_ = false;
  bool isLeaving_ = false;  // as soon as the server knows which quests were seen
  QuestTab main_, today_;
  Ref<ZoomControlButtonUi> mainButton_, todayButton_, runeButton_, runeWayButton_;
  Ref<engine::Node> mainNewMark_, runeWrapper_;
  Ref<engine::ScrollView> runeListView_;
  Ref<engine::TextLabel> runeWayText_;
  Ref<engine::Sprite> runeCharacter_;
};
