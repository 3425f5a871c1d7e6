#pragma once

#include <array>
#include <vector>

#include "engine/layout/timeline_manager.h"
#include "game/screens/battle_prep/lent_card.h"
#include "game/screens/battle_prep/ready_room_episode.h"
#include "game/screens/battle_prep/ready_room_items.h"
#include "game/screens/battle_prep/ready_room_stages.h"
#include "game/screens/battle_prep/ready_room_today_battle.h"
#include "game/ui/base_ui.h"

// Where every battle begins. Three pages beside each other: which episode or dungeon (0), who comes along or
// which stage (1), and the start (2). It lies above the home page and opens on page 1.
class GameReadyRoomUi : public BaseUi {
 public:
  GameReadyRoomUi() : BaseUi(UiId::kGameReadyRoomUi) {}
  void Show() override;
  void Hide() override;
  void AfterHideAnimationCallback() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  // -- Opening and closing
  void OnShow(BattleMode mode, int bossNo);
  void OnHide();
  void OnCardInfoShown();
  void OnCardInfoHidden();

  // -- Page 0
  void ReselectEpisodeSelector();
  void ShowChoices();
  void EnterEpisode(NormalBattleType type, BattleLeague league);
  void EnterTodayDungeonBtnSelector();
  void EnterStageDungeonBtnSelector(engine::Object* sender, unsigned event);

  // -- Page 1
  void ShowBattleMode();
  bool IsChoosingDungeon() const;
  void OnStageListReceived();
  void OnFriendStagesReceived();
  void TryEnterStageDungeonUi(int stageNo);
  void EnterStageDungeonUi(int stageNo);
  void ShowStages(int stageNo);
  void SinglePlayBtnSelector();
  void OnFriendSelected(const std::string& userId);

  // -- Page 2
  void MoveToPage2();
  void SetFriendCard();
  void SetCheckBoxUseRandomCard();
  void OnRandomCardOptionChanged();
  void RandomCardBtnSelector();
  void OnItemsChanged();
  void SetTodayBattleUi();
  void UpdateTodayBattleTime(float dt);
  void GameStartBtnSelectorBoss();

  // -- The start
  void OnWingsRefilled();
  void OnBattleStartAccepted(bool freeTicketUse);
  void OnTrialWanted(int characterIndex);
  bool IsInRunningScene() const;

  void Move(const char* sequence) { GetTimeline()->RunSequence(sequence); }

  BattleChoice choice_;
  ReadyRoomEpisode episodeOne_{NormalBattleType::kEpisode1, choice_};
  ReadyRoomEpisode episodeTwo_{NormalBattleType::kEpisode2, choice_};
  ReadyRoomTodayBattle today_{choice_};
  ReadyRoomStages stages_{choice_};
  ReadyRoomItems items_;

  Ref<engine::Node> dungeons_, stageDungeon_, stageDungeonLock_, todayDungeonLock_, selectFriend_, bossPanel_;
  Ref<engine::TextLabel> stageDungeonLockText_;
  Ref<engine::ScrollView> friendList_;
  Ref<engine::Node> friendScrollBar_;
  Ref<SmallCardButtonUi> friendCard_;
  Ref<engine::Sprite> withoutFriend_;
  std::array<Ref<SmallCardButtonUi>, 3> deck_;
  std::vector<Ref<engine::Node>> unused_;  // the way to the random deck has moved to the spirits' pages
};
