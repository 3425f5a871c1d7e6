#pragma once

#include <array>
#include <string>

#include "game/screens/collection/small_card_button_ui.h"

// One of the three spirits that earn an emblem, with the grade and level that it needs. What the player's own
// spirit lacks is dark.
class CombinationCondButtonUi : public engine::Layer, public BoundLayout {
 public:
  // Condition 1, 2 or 3 of the emblem.
  void SetCardButton(const std::string& combinationId, int n);
  void SetCardGrade(CardGrade grade);
  void SetCardGradeEnable(CardGrade grade, bool enable);
  void SetCardLevel(int level);
  void SetCardLevelEnable(bool enable);

  void SetTouchEnabled(bool enabled) override { card_->SetTouchEnabled(enabled); }
  void SetScrollView(engine::ScrollView* view) { card_->SetParentView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { SetTouchEnabled(false); }

  Ref<SmallCardButtonUi> card_;
  Ref<engine::Sprite> levelImage_;
  Ref<engine::BitmapLabel> levelLabel_;
  std::array<Ref<engine::Sprite>, kMaxCardGrade - 1> grades_;
};
