#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/battle_prep/battle_choice.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// The ready room's panel for today's battle: what it gives at each difficulty, the tries, and how long it
// lasts.
class ReadyRoomTodayBattle {
 public:
  explicit ReadyRoomTodayBattle(BattleChoice& choice) : choice_(choice) {}
  void Bind(LayoutBinder& layout);

  void SetVisible(bool visible) { panel_->SetVisible(visible); }
  void SetTodayBattleUi();
  bool UpdateTodayBattleTime();  // false when it is over

 private:
  void OnReceived(int type, int endTime, bool isRandom);
  void ShowPictures();
  void ShowTries();
  void TodayBattleEasyBtnSelector() { Start(1); }
  void TodayBattleNormalBtnSelector() { Start(2); }
  void TodayBattleHardBtnSelector() { Start(3); }
  void TodayBattleHellBtnSelector() { Start(4); }
  void Start(int difficulty);

  BattleChoice& choice_;
  int type_ = 0;  // 1 to 5
  bool isRandom_ = false;
  int endTime_ = 0;
  int remainSec_ = 0;  // as shown last

  Ref<engine::Node> panel_;
  Ref<engine::Sprite> character_, info_, cleared_;
  Ref<engine::TextLabel> limitTime_, tryCount_;
  std::array<Ref<engine::TextLabel>, 4> rewards_;
  Ref<ZoomControlButtonUi> hell_;
};
