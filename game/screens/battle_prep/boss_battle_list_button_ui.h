#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/app/util_game.h"
#include "game/data/data_records.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A boss whom the player or a friend met: how much is left of him, who found him, and for how long he stays.
class BossBattleListButtonUi : public engine::Layer, public BoundLayout {
 public:
  using RecordCallback =
      std::function<void(BossBattleListButtonUi* row, int bossNo, const std::string& finderId)>;
  using EnterCallback = std::function<void(BossBattleListButtonUi* row, int bossNo)>;

  void SetBattleData(int bossNo, const std::string& finderId, const BossBattleData& data);
  void SetParentScrollView(engine::ScrollView* view);
  bool CanBeFought() const { return state_ == Util::kBattleActive; }
  void SetTouchEnabled(bool enabled) override;
  void HideRecordBtn();
  void SetCallbackRecordBtnSelector(RecordCallback callback) { showRecord_ = std::move(callback); }
  void SetCallbackEnterBtnSelector(EnterCallback callback) { enter_ = std::move(callback); }

  // The time that he still stays runs only while somebody sees it.
  void StartSchedule();
  void StopSchedule();

 private:
  void Bind(LayoutBinder& layout) override;
  void SetState(Util::BattleState state);
  void SetHp(int hp, int maxHp);
  int GetRemainTime() const;
  void MakeRemainTimeString();
  void Update(float dt);
  void RecordBtnSelector();
  void EnterBtnSelector();

  int bossNo_ = 0, occurTime_ = 0;
  std::string finderId_;
  Util::BattleState state_{};
  float sinceRefresh_ = 0;
  RecordCallback showRecord_;
  EnterCallback enter_;

  Ref<engine::Sprite> stateImage_, bossImage_, hpBar_, clearMark_;
  Ref<engine::TextLabel> finder_, remainTime_;
  Ref<engine::BitmapLabel> hp_, level_;
  Ref<engine::Node> besideEnter_, alone_;  // the places of the record button
  Ref<ZoomControlButtonUi> recordButton_, enterButton_;
};
