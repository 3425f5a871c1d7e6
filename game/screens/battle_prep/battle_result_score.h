#pragma once

#include <array>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/screens/battle_prep/end_play_summary.h"
#include "game/ui/layout_binder.h"

// The rows of a battle's score on its result page, with the gold and what the weekend and a random deck
// added.
class BattleResultScore {
 public:
  void Bind(LayoutBinder& layout);

  // Points and the bonus on them.
  static int GetTotalScore(float scoreMultiplier);
  void SetScoreData(const EndPlaySummary& summary, int basicGold, bool isNewBest);
  void SetRandomCardBonus(const EndPlaySummary& summary, bool isShown);
  // Tells that today's battle was lost, and how many tries are left.
  void SetTodayBattleLost(bool isLost);
  // The sequence that tells of a double hour; "" when there is none.
  std::string SetTimeEvent(const EndPlaySummary& summary);

 private:
  Ref<engine::BitmapLabel> basic_, groupKill_, grade_, total_, gold_;
  std::array<Ref<engine::BitmapLabel>, 5> gradeCounts_;  // R, SS, S, A, B
  Ref<engine::TextLabel> scoreBonus_, goldBonus_, todayLostMessage_;
  Ref<engine::Sprite> newBest_, newBestToo_, goldEvent_, expEvent_;
  Ref<engine::Node> randomCardBonus_, todayLost_;
  std::array<Ref<engine::Sprite>, 4> randomCardIcons_;  // score, gold, experience, reward
};
