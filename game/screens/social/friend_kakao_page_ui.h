#pragma once

#include "game/screens/social/friend_kakao_page_ranking_node_list_ui.h"
#include "game/ui/base_ui.h"

// This week's ranking of the platform friends, how long it still runs, and the summon points that gifts earn.
class FriendKakaoPageUi : public BaseUi {
 public:
  FriendKakaoPageUi() : BaseUi(UiId::kFriendKakaoPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void UpdateSummonPoint();
  void UpdateRemainWeeklyTime(float);
  void ExitBtnSelector();

  Ref<engine::ScrollView> view_;
  Ref<FriendKakaoPageRankingNodeListUi> list_;
  Ref<engine::TextLabel> remainTime_;
  Ref<engine::BitmapLabel> summonPoints_;
};
