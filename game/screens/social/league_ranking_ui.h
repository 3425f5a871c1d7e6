/*
 * Declares the weekly league page and the proxy that outlives it. Both use the same UiId and each
 * holds a category. The proxy's copy bridges the time between unloading and the next loading,
 * while the page's copy decides which data is shown.
 */
#pragma once

#include "game/screens/social/league_ranking_list_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_proxy.h"
#include "game/ui/zoom_button.h"

// The player's league this week: his place and score, how long it still runs, what it pays, and the best.
class LeagueRankingUi : public BaseUi {
 public:
  LeagueRankingUi() : BaseUi(UiId::kLeagueRankingUi) {}
  void Show() override;

  // Only stores the league. A page already on view keeps its contents until Show or ShowLeagueMenu
  // runs.
  void SetCategory(LeagueSubcategory category) { category_ = category; }
  LeagueSubcategory GetCategory() const { return category_; }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  // Concerns the general weekly league, even while the insane one is displayed.
  static bool IsEnterLeague();

  void ShowLeagueMenu(LeagueSubcategory category);
  void SetMyLeagueName();
  void SetMyLeagueRankingData();
  void SetMyLeagueScoreData();
  void UpdateRemainWeeklyTime(float);
  void OnInsaneRankingReplied();

  void ExitBtnSelector();
  void GeneralLeagueBtnSelector();
  void InsaneLeagueBtnSelector();
  void ShowRewardBtnSelector();

  LeagueSubcategory category_ = LeagueSubcategory::kGeneral;

  Ref<engine::ScrollView> view_;
  // Created inside view_ by OnNodesLoaded, not bound from the layout.
  Ref<LeagueRankingListUi> list_;
  Ref<engine::Sprite> title_;
  Ref<engine::TextLabel> remainTime_, notInLeague_;
  Ref<engine::TextLabel> placeTitle_, place_, percent_;
  Ref<engine::TextLabel> scoreTitle_, firstScoreTitle_, secondScoreTitle_;
  Ref<engine::TextLabel> score_, firstScore_, secondScore_;
  Ref<ZoomControlButtonUi> generalButton_, insaneButton_, rewardButton_;
};

// Remembers which league was seen last.
class LeagueRankingUiProxy : public UiProxy {
 public:
  LeagueRankingUiProxy() : UiProxy(UiId::kLeagueRankingUi) {}
  void Prepare() override;
  void LoadUiComplete() override;
  void BeforeUnLoadUi() override;

 private:
  // Written in BeforeUnLoadUi and read in LoadUiComplete.
  LeagueSubcategory category_ = LeagueSubcategory::kGeneral;
};
