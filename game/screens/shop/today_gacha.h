#pragma once

#include <array>

#include "game/screens/shop/today_gacha_button_ui.h"
#include "game/screens/shop/today_gacha_slot_ui.h"
#include "game/ui/base_ui.h"

// The wheel of the day, the event shop's second menu: six prizes, and three plays, each dearer than the last.
// The light runs over what can still be won until the player stops it. Meanwhile the server has decided.
class TodayGacha {
 public:
  explicit TodayGacha(BaseUi& screen) : screen_(screen) {}
  void Bind(LayoutBinder& layout);
  void Init();

  void Show();
  void Hide() { menu_->SetVisible(false); }
  void Leave();  // a play that still runs ends unseen
  bool IsIdle() const { return state_ == State::kIdle; }
  void Update(float dt);

 private:
  enum class State { kIdle, kSpinning, kSlowing, kHalted, kShown };
  static constexpr int kNoSlot = -1;

  void ShowSlots();
  void ShowNextPlay();

  // -- Questions
  void RefreshGachaListBtnSelector();
  void StartGachaBtnSelector();
  void AskToPlay();
  void RequestNewPrizes();
  void OnNewPrizes(bool success);

  // -- A play
  void Play();
  void OnPlayReplied(bool success);
  void StopGachaBtnSelector();
  void Step();
  int FindNextSlot() const;
  void OnPrizeShown();
  void End();
  void ReleaseGold();

  BaseUi& screen_;
  State state_ = State::kIdle;
  float time_ = 0;                       // in this state
  float stepTime_ = 0, stepLength_ = 0;  // of the light
  int current_ = kNoSlot, won_ = kNoSlot;
  bool isDecided_ = false;
  std::array<bool, 6> canWin_{};

  Ref<engine::Node> menu_;
  Ref<engine::TextLabel> title_, price_, playsLeft_;
  Ref<ZoomControlButtonUi> toPackages_, refresh_;
  Ref<TodayGachaButtonUi> button_;
  std::array<Ref<TodayGachaSlotUi>, 6> slots_;
};
