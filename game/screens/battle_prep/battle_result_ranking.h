#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/input/scroll_view.h"
#include "game/screens/social/kakao_change_ranking_button_ui.h"
#include "game/ui/layout_binder.h"

// Whether the player's new total of this week lies above this friend's, which his former best did not.
bool WasOvertaken(const std::string& userId, int previousBest);

// The week's ranking on the result page: whom the player has just passed, and how it stands now.
class BattleResultRanking {
 public:
  void Bind(LayoutBinder& layout);
  void OnNodesLoaded();

  // False when the battle changed nobody's place.
  bool SetRankingChange(int previousBest);
  void FillBoastList(int previousBest);
  void FillLeaderBoard();
  void HideLeaderBoard() { leaderBoard_->SetVisible(false); }
  void UpdateSummonPoint();

 private:
  Ref<engine::ScrollView> leaderBoard_, boastList_;
  Ref<KakaoChangeRankingButtonUi> friendRow_, myRow_;
  Ref<engine::TextLabel> change_;
  Ref<engine::BitmapLabel> summonPoints_;
};
