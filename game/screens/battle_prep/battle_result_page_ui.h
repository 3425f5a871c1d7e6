#pragma once

#include <vector>

#include "game/screens/battle_prep/battle_result_boss.h"
#include "game/screens/battle_prep/battle_result_exp_bar.h"
#include "game/screens/battle_prep/battle_result_ranking.h"
#include "game/screens/battle_prep/battle_result_rewards.h"
#include "game/screens/battle_prep/battle_result_score.h"
#include "game/ui/base_ui.h"
#include "game/ui/boxes/player_introduction.h"
#include "game/ui/ui_proxy.h"

// What the result page must still know when it is made anew, after the player looked at a card.
struct BattleResultStory {
  bool isEpisode = false;
  bool isNewBest = false;
  int previousBest = 0;      // of the week
  std::vector<int> rewards;  // rows of "asset_random_selection": what was won, then what lay beside it
  int selectedSlot = 0;      // 1 to 3
  std::string stranger;      // who could become a friend
};

// A battle's result, told as a feast: the score row by row, the experience, a reward under one of three
// tiles, the week's ranking, and at last a stranger who could become a friend. It goes on by itself, and
// where it waits, by a tap.
class BattleResultPageUi : public BaseUi {
 public:
  BattleResultPageUi() : BaseUi(UiId::kBattleResultPageUi) {}
  void Show() override;
  void Hide() override;

  const BattleResultStory& GetStory() const { return story_; }
  void SetStory(const BattleResultStory& story) { story_ = story; }

 private:
  // What is told at the moment. A tap changes the first two, and leads on from those that are over.
  enum class Step {
    kNothing,
    kScore,
    kExpBar,
    kScoreIsOver,
    kChoice,  // of a tile
    kTurningTiles,
    kRewardIsOver,
    kRankingChange,
    kBoastList,
    kLeaderBoard,
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void SelfBtnSelector();

  void OnResult(const EndPlaySummary& summary);
  bool QueueTodayBattleReward();

  // -- The score
  void PlayScoreIntro();
  void PlayBossDamage();
  void PlayNewBestSound();
  void FillExpBar();
  void UpdateExpBar(float dt);
  void EndScore();

  // -- The reward
  void PlayBoxIntro();
  void PlayCardIntro();
  void BeginChoice();
  void HandleUserSelect(int slot);
  void OnTileTurned();
  void OnCardPresented();
  void PlayPremiumEffect();
  void PlaySelectedCard();
  void EndReward();

  // -- The week's ranking
  void PlayRanking();
  void ChangeRankingConfirmBtnSelector();
  void BoastBtnSelector();
  void BoastConfirmBtnSelector();
  void PlayLeaderBoard(const std::string& sequence);
  void LeaderBoardConfirmBtnSelector();

  // -- A stranger
  void OnStrangerFound(const std::string& userId);
  void OnBackFromCard();
  void FillRequestFriendBox(const std::string& userId);
  void Btn1Selector();
  void OnFriendshipRequestSent();
  void OnFriendshipRequestFailed();
  void OnFriendshipTold();

  void ExitAndGotoHomepage();
  // Runs a sequence and then, unless another one took its place, a function of the page.
  void Play(const std::string& sequence, void (BattleResultPageUi::*then)() = nullptr);

  Step step_ = Step::kNothing;
  BattleResultStory story_;
  bool isBossBattle_ = false;
  bool isFirstCard_ = false;  // the reward is a card that the player never had at this grade
  BattleResultScore score_;
  BattleResultExpBar expBar_;
  BattleResultBoss boss_;
  BattleResultRewards rewards_;
  BattleResultRanking ranking_;
  PlayerIntroduction stranger_;
  Ref<engine::TextLabel> strangerTitle_, strangerMessage_;
};

// Keeps the story while the player looks at a card.
class BattleResultPageUiProxy : public CommandListProxy {
 public:
  BattleResultPageUiProxy();
  void BeforeUnLoadUi() override;
  void LoadUiComplete() override;

 private:
  BattleResultStory story_;
};
