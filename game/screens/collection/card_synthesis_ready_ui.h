#pragma once

#include <array>

#include "game/screens/collection/card_synthesis_ready_slot_ui.h"
#include "game/screens/shop/rune_counts.h"
#include "game/ui/base_ui.h"

// Two spirits become another one of a higher grade, which takes its time. Here the player starts a synthesis
// in one of three places, pays to end it sooner, and takes out what has come.
class CardSynthesisReadyUi : public BaseUi {
 public:
  CardSynthesisReadyUi() : BaseUi(UiId::kCardSynthesisReadyUi) {}
  void Show() override;
  void Hide() override;
  void AfterHideAnimationCallback() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void UpdateSynthesisReady();
  void UpdateTime(float dt);

  // The place for this grade, and the one of which the player wanted something last; none when there is none.
  CardSynthesisReadySlotUi* FindSlot(CardGrade grade) const;
  CardSynthesisReadySlotUi* FindPendingSlot() const { return FindSlot(pendingGrade_); }

  void OnStarted(CardGrade grade, int leftCardNo, int rightCardNo);
  void OnSelected(CardGrade grade) { pendingGrade_ = grade; }
  void OnBoostConfirmed();
  void OnBoosted();
  void OnBoostFailed();
  void OnFinishWanted(CardGrade grade);
  void OnFinished();
  void OnFinishFailed();
  void OnPresented();
  void OnAlarmOptionChanged();

  void ExitBtnSelector();
  void SynthesisFormulaBtnSelector();

  std::array<Ref<CardSynthesisReadySlotUi>, 3> slots_;
  RuneCounts runes_;
  CardGrade pendingGrade_ = -1;
};
