#pragma once

#include <string>

#include "game/screens/battle_prep/boss_battle_list_button_ui.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/base_ui.h"
#include "game/ui/list_edge_ui.h"

// One boss, and who did how much to him.
class BossBattleRecordPageUi : public BaseUi {
 public:
  BossBattleRecordPageUi() : BaseUi(UiId::kBossBattleRecordPageUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpen(int bossNo, const std::string& finderId);
  void OnFriendsReceived();
  void UpdateWord(float);
  void EnterBtnSelector(BossBattleListButtonUi* row, int bossNo);

  Ref<BossBattleListButtonUi> boss_;
  Ref<engine::ScrollView> listView_;
  Ref<ListEdgeUi> listEdge_;
  Ref<engine::TextLabel> name_;
  int chosenBossNo_ = 0;  // waits for the news about the friends
};
