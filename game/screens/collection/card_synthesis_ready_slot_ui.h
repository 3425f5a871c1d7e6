#pragma once

#include <array>

#include "game/screens/collection/card_big_button_ui.h"
#include "game/screens/collection/card_synthesis_ready_slot_button_ui.h"

enum class SynthesisSlotMode : int {
  kNone = 0,
  kReady = 1,  // two spirits can be put in
  kRunning = 2,
  kJustComplete = 3,  // under the player's eyes
  kComplete = 4,
};

// One of the three places of synthesis, each for spirits of its own grade: empty with its two prices, at work
// with the time that is left, or done.
class CardSynthesisReadySlotUi : public engine::Layer, public BoundLayout, public UiCommandHandler {
 public:
  // Position 0 is the left price, 1 the right one.
  void SetInitData(int place, int position, CardGrade grade, const Price& price);
  void SetSlotMode(SynthesisSlotMode mode);
  void ShowWhatIsThere();  // as the player's data have it
  void UpdateTime();       // each frame
  void SetTouchEnabled(bool enabled) override;

  CardGrade GetGrade() const { return grade_; }
  int GetPlace() const { return place_; }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { SetSlotMode(SynthesisSlotMode::kReady); }
  int GetCoolTime() const;
  int GetStep() const;
  void UpdateSynthesisStart();
  void AskToFinish();

  void OnRequestSent();
  void OnRequestEnded();
  void OnClear();
  void ImmediatelySynthesisBtnSelector();
  void SynthesisCompleteBtnSelector();

  int place_ = 0;
  CardGrade grade_ = -1;
  SynthesisSlotMode mode_ = SynthesisSlotMode::kNone;

  Ref<engine::Node> ready_, result_, complete_;
  Ref<engine::Sprite> title_;
  std::array<Ref<engine::Sprite>, 3> stars_;
  std::array<Ref<CardSynthesisReadySlotButtonUi>, 2> prices_;
  std::array<Ref<CardBigButtonUi>, 2> cards_;
  Ref<engine::TextLabel> time_, finishPrice_;
  Ref<ZoomControlButtonUi> finish_;
  Ref<engine::ControlButton> take_;
};
