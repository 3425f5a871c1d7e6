#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/hold_press.h"
#include "game/ui/zoom_button.h"

// Equal copies of a spirit become one of the next grade. The page shows what the player has of each grade,
// and what the step would bring and cost.
class CardPromotionPageUi : public BaseUi {
 public:
  CardPromotionPageUi() : BaseUi(UiId::kCardPromotionPageUi) {}
  void Show() override;

  // -- Pressed by the lobby's tutorial too
  bool HasEnoughCopies(CardGrade grade) const;
  void SelectGrade(CardGrade grade);
  void PromotionBtnSelector();

 private:
  static constexpr CardGrade kTopGrade = kMaxCardGrade - 1;  // to which promotion leads

  // A grade in numbers.
  struct CardGradeData {
    Ref<engine::TextLabel> reinforcement, cost;
    std::array<Ref<engine::Sprite>, kTopGrade> stars;
  };
  struct SubEffectGroup {
    enum State { kLocked, kNext, kOpen };
    void Set(State state);

    Ref<engine::Node> background, mark, lock;
    Ref<engine::TextLabel> label;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnShowCard(const std::string& cardId);
  void OnCardPromoted();
  void OnPromotionAgreed();
  void OnPromote();

  const CardData* FindCard() const;
  void Reset();
  void SetCardData(const CardData& card);
  void ShowNewMarks(const CardData& card);
  void UpdateNeedCardCount(const CardData& card);
  void FillCardGradeData(const CardGradeData& data, const CardData& card, CardGrade grade);
  void ShowSubEffects();
  void UpdateNeedGoldAndBtnState();
  void SetNumbersVisible(bool visible);

  void OnGradeTapped(MiddleCardButtonUi* tile) { SelectGrade(tile->GetCardGrade()); }
  void OnGradeHeld(MiddleCardButtonUi* tile);
  void ExitBtnSelector();
  void GoAwakeningBtnSelector();

  std::string cardId_;
  CardGrade selected_ = -1;
  engine::Color goldColor_;  // as the layout has it

  std::array<Ref<MiddleCardButtonUi>, kTopGrade> tiles_;
  std::array<Ref<engine::TextLabel>, kTopGrade> copies_;
  CardGradeData before_, after_;
  std::array<SubEffectGroup, kTopGrade> subEffects_;
  Ref<engine::Node> goldRow_, afterPanel_, cover_, unlockMark_;
  Ref<engine::Sprite> afterWord_;
  Ref<engine::TextLabel> gold_, topGradeWords_, coverLine1_, coverLine2_;
  Ref<ZoomControlButtonUi> promote_, awakening_;
  HoldPress<MiddleCardButtonUi> press_{this, &CardPromotionPageUi::OnGradeTapped,
                                       &CardPromotionPageUi::OnGradeHeld};
};
