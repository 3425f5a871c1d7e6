#pragma once

#include <array>

#include "game/battle/battle_hud.h"
#include "game/screens/battle/battle_grade_star_ui.h"
#include "game/screens/battle/battle_ui_emblem_slot.h"
#include "game/ui/base_ui.h"

// The display over the battle: time left, score and gold, who and what helps, and the button that pauses.
class BattleUiFrameLayer : public BaseUi, public BattleHud {
 public:
  BattleUiFrameLayer() : BaseUi(UiId::kBattleUiFrameLayer) {}

  void ShowPlayGauge(float rate, uint8_t warningOpacity) override;
  void ShowScore(int score) override { score_.Show(score); }
  void ShowGold(int gold) override { gold_.Show(gold); }
  void SetPlayGaugeVisible(bool visible) override { gaugeRoot_->SetVisible(visible); }
  void PlaceGradeStar(int star, float y) override;
  void SwitchGradeStar(int star, bool on) override { stars_[star]->Switch(on); }
  void ShowCard(int slot, const std::string& picture, int grade) override;
  engine::Vec2 GetItemPlace(int place) const override;
  void ShowEmblem(int slot, const std::string& picture) override;
  void SetSuperpositionCount(int slot, int count) override { emblems_[slot]->SetSuperpositionCount(count); }
  void PlayEmblemAnimation(int slot, EmblemSequence sequence) override {
    emblems_[slot]->PlayAnimation(sequence);
  }

 private:
  void Bind(LayoutBinder& layout) override;
  void PauseBtnSelector();

  // A number that is handed over in every frame, and drawn when it has changed.
  struct Counter {
    void Show(int number);
    Ref<engine::BitmapLabel> label;
    int shown = 0;
  };
  static constexpr int kTopCardGrade = 6;  // has one star of its own
  struct Card {
    void SetGrade(int grade);
    Ref<engine::Sprite> picture;
    std::array<Ref<engine::Sprite>, kTopCardGrade> stars;
  };

  Counter score_, gold_;
  Ref<engine::Node> gaugeRoot_;
  Ref<engine::Sprite> gauge_, gaugeWarning_;
  std::array<Ref<BattleGradeStarUi>, kGradeStars> stars_;
  std::array<Card, kCards> cards_;
  std::array<Ref<engine::Node>, kItemPlaces> itemPlaces_;
  std::array<Ref<BattleUIEmblemSlot>, kEmblemSlots> emblems_;
};
