#pragma once

#include <vector>

#include "game/data/data_records.h"
#include "game/ui/auto_loading_layer.h"

// The best pilots of a league, from the first place down.
class LeagueRankingListUi : public engine::Layer, public AutoLoadingLayer {
 public:
  LeagueRankingListUi();
  void ShowRanking(LeagueSubcategory category);

 private:
  void AddButton(int index, float& y) override;

  LeagueSubcategory category_ = LeagueSubcategory::kGeneral;
  std::vector<LeagueRankingUserData> users_;  // the best one last
};
