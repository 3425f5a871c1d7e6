#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/screens/social/player_row.h"
#include "game/ui/culling_layer.h"

// A pilot in the table of a league: place, name, score and the spirits that fly with him.
class WeeklyLeagueRankingButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  // Nobody there: the row hides.
  void SetRankUserData(int place, const LeagueRankingUserData& user, LeagueSubcategory category);
  void SetParentScrollView(engine::ScrollView* view) { scoreInfoButton_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void ScoreInfoBtnSelector();

  int place_ = 0;
  std::string userId_;
  LeagueSubcategory category_ = LeagueSubcategory::kGeneral;

  Ref<engine::BitmapLabel> rank_, placeNumber_;
  Ref<engine::TextLabel> nickname_, score_;
  Ref<engine::Sprite> medal_;
  DeckCards deck_;
  Ref<ZoomControlButtonUi> scoreInfoButton_;
};
