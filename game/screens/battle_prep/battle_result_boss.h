#pragma once

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/screens/battle_prep/end_play_summary.h"
#include "game/ui/layout_binder.h"

// The boss on the result page, and how far his bar fell.
class BattleResultBoss {
 public:
  void Bind(LayoutBinder& layout);
  void SetBossBattleData(const EndPlaySummary& summary);
  void PlayBossDamageDirection();

 private:
  // The bar and its percentage.
  void SetHp(const Ref<engine::Sprite>& bar, int hp);

  int hp_ = 0, maxHp_ = 0;
  Ref<engine::Node> panel_;
  Ref<engine::Sprite> picture_, hpNow_, hpBefore_, beaten_, gone_, timeOver_;
  Ref<engine::BitmapLabel> level_;
  Ref<engine::TextLabel> name_, hpPercent_;
};
