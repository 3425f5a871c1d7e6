/*
 * Leads the player through three pages to a battle and keeps all he picks in choice_, which the
 * panels for episodes, today's battle and stages share by reference. OnShow fills choice_ for the
 * battle mode, then Show draws page 1 from it. The handlers write choice_ first and refresh the
 * panels after, because the panels read it while they draw. Starting sends choice_ to the server,
 * and the battle is entered when the acceptance is heard. Replies can come late, so their handlers
 * check that the page is still in a state to use them.
 */
#include "game/screens/battle_prep/game_ready_room_ui.h"

#include "engine/base/director.h"
#include "engine/scene/scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/battle_hand_over.h"
#include "game/screens/battle_prep/battle_start.h"
#include "game/screens/battle_prep/ready_room_friend_list_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr float kScrollBarMargin = 50;
constexpr int kBelowThePages = -1;

// The minimum rank itself is enough: were it 10, rank 9 would find the stages locked and rank 10
// would find them open.
bool HasStageRank() {
  return Me().GetRank() >= LobbyConst::Get().open_infinite_flight_battle_min_rank;
}

}  // namespace

void GameReadyRoomUi::Bind(LayoutBinder& layout) {
  using Self = GameReadyRoomUi;
  using enum UiCommandType;
  episodeOne_.Bind(layout);
  episodeTwo_.Bind(layout);
  today_.Bind(layout);
  stages_.Bind(layout);
  items_.Bind(layout);

  layout.Bind("node_dungeon", dungeons_);
  layout.Bind("node_stage_dungeon", stageDungeon_);
  layout.Bind("node_lock_today_dungeon", todayDungeonLock_);
  layout.Bind("node_lock_stage_dungeon", stageDungeonLock_);
  layout.Bind("label_lock_stage_dungeon_rank", stageDungeonLockText_);
  layout.Bind("node_select_friend", selectFriend_);
  layout.Bind("friend_list_scrollview", friendList_);
  layout.Bind("friend_list_scrollbar_parent", friendScrollBar_);
  layout.Bind("boss_game_wrapper", bossPanel_);
  layout.Bind("selected_friend_btn", friendCard_);
  layout.Bind("sprite_without_friend", withoutFriend_);
  layout.Bind("ccb_select_card_fire", deck_[0]);
  layout.Bind("ccb_select_card_water", deck_[1]);
  layout.Bind("ccb_select_card_light", deck_[2]);
  for (const char* name :
       {"btn_select_random_card", "node_random_select_card", "node_lock", "label_lock", "btn_ready_room1"}) {
    layout.BindAll(name, unused_);
  }

  layout.Handle("GeneralBattleSelectionCloseBtnSelector", this, &Self::Hide);
  layout.Handle("EnterEpisodeOneBattleBtnSelector",
                [this] { EnterEpisode(NormalBattleType::kEpisode1, BattleLeague::kGeneral); });
  layout.Handle("EnterEpisodeTwoBattleBtnSelector",
                [this] { EnterEpisode(NormalBattleType::kEpisode2, BattleLeague::kGeneral); });
  layout.Handle("EnterEpisodeOneInsaneBattleBtnSelector",
                [this] { EnterEpisode(NormalBattleType::kEpisode1, BattleLeague::kInsane); });
  layout.Handle("EnterEpisodeTwoInsaneBattleBtnSelector",
                [this] { EnterEpisode(NormalBattleType::kEpisode2, BattleLeague::kInsane); });
  layout.Handle("EnterTodayDungeonBtnSelector", this, &Self::EnterTodayDungeonBtnSelector);
  layout.Handle("EnterStageDungeonBtnSelector", this, &Self::EnterStageDungeonBtnSelector);
  layout.Handle("HideBtnSelector", this, &Self::Hide);
  layout.Handle("ReselectEpisodeSelector", this, &Self::ReselectEpisodeSelector);
  layout.Handle("SinglePlayBtnSelector", this, &Self::SinglePlayBtnSelector);
  layout.Handle("ExitBtnSelector", [this] { Move("move_to_page1"); });
  layout.Handle("ReselectFriendSelector", [this] { Move("move_to_page1"); });
  layout.Handle("RandomCardBtnSelector", this, &Self::RandomCardBtnSelector);
  layout.Handle("GameStartBtnSelectorBoss", this, &Self::GameStartBtnSelectorBoss);

  layout.Hear(kShowReadyRoom, this, &Self::OnShow);
  layout.Hear(kHideReadyRoom, this, &Self::OnHide);
  // A refill asked for here is answered by kWingsRefilled, on which the start of the battle is
  // requested again.
  layout.Hear(kRefillWings, [](const UiCommand&) { TryRefillWing(); });
  layout.Hear(kWingsRefilled, this, &Self::OnWingsRefilled);
  layout.Hear(kBattleStartAccepted, this, &Self::OnBattleStartAccepted);
  layout.Hear(kItemsChanged, this, &Self::OnItemsChanged);
  layout.Hear(kHireFriendSelected, this, &Self::OnFriendSelected);
  layout.Hear(kCardInfoShown, this, &Self::OnCardInfoShown);
  layout.Hear(kCardInfoHidden, this, &Self::OnCardInfoHidden);
  layout.Hear(kStartCharacterTrial, this, &Self::OnTrialWanted);
  layout.Hear(kRandomCardOptionChanged, this, &Self::OnRandomCardOptionChanged);
  layout.Hear(kOpenRandomCardSelection,
              [](const UiCommand&) { UiManager::Get()->SetActiveUi(UiId::kCardRandomSelectUi); });
  layout.Hear(kTurnOffRandomCardOption, [](const UiCommand&) {
    ServerCommunicator::Get()->RequestSetGameOption("use_random_card", false);
  });
  layout.Hear(kStageListReceived, this, &Self::OnStageListReceived);
  layout.Hear(kPlatformFriendStagesReplied, this, &Self::OnFriendStagesReceived);

  for (const char* name :
       {"page1_idle", "move_to_page0", "move_to_page1", "move_to_page2", "move_from_page0_to_page1"}) {
    layout.Sequence(name);
  }
}

void GameReadyRoomUi::OnNodesLoaded() {
  episodeOne_.OnNodesLoaded();
  episodeTwo_.OnNodesLoaded();
  stages_.OnNodesLoaded();
  items_.OnNodesLoaded();
  // The layout still holds these nodes, so they are bound just to be hidden.
  for (const auto& node : unused_) node->SetVisible(false);
  todayDungeonLock_->SetVisible(false);
  stageDungeonLockText_->SetCaption(Util::FormatText(
      ClientDb::GetCaption("content_rank_info"), {LobbyConst::Get().open_infinite_flight_battle_min_rank}));

  const auto friendBar =
      ScrollBarUi::CreateScrollBar(friendScrollBar_.get(), friendList_.get(), kScrollBarMargin);
  friendBar->ConvertToPlatformRatio();
  // The scroll view's container comes as a plain node. If it is of another class, the cast gives
  // null and the list is not told of its scroll bar.
  if (auto* list = dynamic_cast<ReadyRoomFriendListUi*>(friendList_->GetContainer())) {
    list->SetScrollBar(friendBar.get(), friendList_.get());
  }
  // The page stays out of sight until kShowReadyRoom is heard.
  Hide();
}

// -- Opening and closing

void GameReadyRoomUi::OnShow(BattleMode mode, int bossNo) {
  choice_.battle_mode = mode;
  choice_.boss_no = bossNo;
  const bool isBack = UiManager::Get()->IsComingBack();  // and has chosen already
  if (!isBack) {
    choice_.normal_battle_type = static_cast<int>(NormalBattleType::kEpisode1);
    choice_.league_type = BattleLeague::kGeneral;
  }
  // ReselectEpisodeSelector leaves kNotChosen behind if the player goes away from page 0. Page 1,
  // where the room opens, can't be set up without a dungeon, so today's battle is taken. A fresh
  // opening starts with it too, even if the stages were chosen the last time.
  if (!isBack || choice_.dungeon_type == DungeonType::kNotChosen) {
    choice_.dungeon_type = DungeonType::kTodayBattle;
  }
  Show();
}

// Draws everything anew from choice_, so that must be complete before the call. Someone who comes
// back finds the mode, league and stage he left.
void GameReadyRoomUi::Show() {
  BaseUi::Show();
  const bool isDungeon = choice_.battle_mode == BattleMode::kDungeon;
  items_.ShowItems();
  items_.SetVisible(!isDungeon);
  SetCheckBoxUseRandomCard();
  ShowBattleMode();
  if (choice_.IsTodayBattle()) SetTodayBattleUi();
  if (choice_.battle_mode == BattleMode::kNormal) {
    (choice_.IsEpisode(NormalBattleType::kEpisode2) ? episodeTwo_ : episodeOne_).ShowPhases();
  }
  // The number is 0 if ReselectEpisodeSelector has cleared it and no stage was picked since.
  if (choice_.IsStage()) ShowStages(choice_.selected_stage_no);
  Move("page1_idle");
  PostUiCommand(UiCommandType::kFillHireFriendList);
  PostUiCommand(UiCommandType::kActiveScreenChanged, UiId::kGameReadyRoomUi, UiId::kNone);
}

// The countdown of today's battle must not go on under a hidden page. Showing that battle again
// schedules it anew.
void GameReadyRoomUi::Hide() {
  BaseUi::Hide();
  Unschedule(&GameReadyRoomUi::UpdateTodayBattleTime);
}

void GameReadyRoomUi::AfterHideAnimationCallback() {
  // Listeners hear of the closing when the animation is over, not when Hide is called.
  BaseUi::AfterHideAnimationCallback();
  PostUiCommand(UiCommandType::kReadyRoomHidden);
}

void GameReadyRoomUi::OnHide() {
  if (IsVisible()) Hide();
}

void GameReadyRoomUi::OnCardInfoShown() {
  if (IsVisible()) SetZOrder(kBelowThePages);
}

void GameReadyRoomUi::OnCardInfoHidden() {
  // Not tied to visibility, unlike the step down: if the room was closed while the card info was
  // open, it would otherwise keep its low depth at the next opening.
  SetZOrder(UiManager::Get()->GetUiOriginDepth(GetUiId()));
}

// -- Page 0: which episode or dungeon

void GameReadyRoomUi::ReselectEpisodeSelector() {
  if (choice_.battle_mode == BattleMode::kBoss) {  // chosen on the bosses' page
    Hide();
    return;
  }
  // From here until a dungeon is entered, IsChoosingDungeon holds in dungeon mode: replies about
  // stages may move the page, and a touched friend may not.
  choice_.dungeon_type = DungeonType::kNotChosen;
  choice_.selected_stage_no = 0;
  ShowChoices();
  // The stages can be seen until they are gone.
  GetTimeline()->RunSequence("move_to_page0", 0, [this] { stages_.SetInfiniteFlightButtonList(false); });
}

void GameReadyRoomUi::ShowChoices() {
  const bool isDungeon = choice_.battle_mode == BattleMode::kDungeon;
  dungeons_->SetVisible(isDungeon);  // it covers the episodes
  stageDungeon_->SetVisible(isDungeon);
  // The rank is read at each call, so a rank gained since the last visit opens the lock.
  stageDungeonLock_->SetVisible(!HasStageRank());
  stageDungeonLockText_->SetVisible(!HasStageRank());
  episodeOne_.ShowLeagues();
  episodeTwo_.ShowLeagues();
}

// Serves the four episode buttons, two episodes with two leagues each. Both values must be in
// choice_ before ShowBattleMode and ShowPhases, since the panels look there.
void GameReadyRoomUi::EnterEpisode(NormalBattleType type, BattleLeague league) {
  choice_.normal_battle_type = static_cast<int>(type);
  choice_.league_type = league;
  ShowBattleMode();
  (type == NormalBattleType::kEpisode1 ? episodeOne_ : episodeTwo_).ShowPhases();
  Move("move_from_page0_to_page1");
}

void GameReadyRoomUi::EnterTodayDungeonBtnSelector() {
  choice_.dungeon_type = DungeonType::kTodayBattle;
  ShowBattleMode();
  SetTodayBattleUi();
  Move("move_from_page0_to_page1");
}

void GameReadyRoomUi::EnterStageDungeonBtnSelector(engine::Object*, unsigned event) {
  // The lock is a picture, so the rank is checked again here before anything is asked of the
  // server.
  if (event != engine::kTouchUpInside || !HasStageRank()) return;
  // A stage number of 0 means that the stages aren't known yet. The way then goes on in
  // OnStageListReceived.
  if (const int stageNo = Me().GetCurrentStageNo()) {
    TryEnterStageDungeonUi(stageNo);
  } else {
    ServerCommunicator::Get()->RequestGetStage(0);
  }
}

// -- Page 1: who comes along, or which stage

void GameReadyRoomUi::ShowBattleMode() {
  // Without a dungeon there is nothing to set page 1 up for, so its panels keep their state.
  if (choice_.battle_mode == BattleMode::kDungeon && choice_.dungeon_type == DungeonType::kNotChosen) return;
  // Friends and stages share page 1, and one of the two is shown: a stage is flown without
  // choosing a companion.
  selectFriend_->SetVisible(!choice_.IsStage());
  stages_.SetVisible(choice_.IsStage());
  episodeOne_.ShowPanel();
  episodeTwo_.ShowPanel();
  bossPanel_->SetVisible(choice_.battle_mode == BattleMode::kBoss);
  today_.SetVisible(choice_.IsTodayBattle());
}

// The stages are opened from page 0. What they need may have to be asked for first.
bool GameReadyRoomUi::IsChoosingDungeon() const {
  // A reply that comes after the player has closed the room or entered today's battle fails this
  // test and doesn't pull him to the stages.
  return IsVisible() && choice_.battle_mode == BattleMode::kDungeon &&
         choice_.dungeon_type == DungeonType::kNotChosen;
}

void GameReadyRoomUi::OnStageListReceived() {
  const int stageNo = Me().GetCurrentStageNo();
  // The list can also arrive when nobody waits for it, or without a current stage. Neither opens
  // the stages.
  if (IsChoosingDungeon() && stageNo != 0) TryEnterStageDungeonUi(stageNo);
}

void GameReadyRoomUi::OnFriendStagesReceived() {
  if (IsChoosingDungeon()) EnterStageDungeonUi(Me().GetCurrentStageNo());
}

// Second of the two things the stages need: the friends' progress. If it is missing it is
// requested, and OnFriendStagesReceived enters in place of this call.
void GameReadyRoomUi::TryEnterStageDungeonUi(int stageNo) {
  if (LobbyContext::GetZaftonFriendStageInfo().IsLoaded()) {
    EnterStageDungeonUi(stageNo);
  } else {
    ServerCommunicator::Get()->RequestKakaoFriendStage();
  }
}

void GameReadyRoomUi::EnterStageDungeonUi(int stageNo) {
  // Has to come before ShowBattleMode, which returns at once while the dungeon is kNotChosen.
  choice_.dungeon_type = DungeonType::kStages;
  ShowBattleMode();
  ShowStages(stageNo);
  Move("move_from_page0_to_page1");
}

void GameReadyRoomUi::ShowStages(int stageNo) {
  // The buttons are put up before one of them is selected.
  stages_.SetInfiniteFlightButtonList(true);
  stages_.TrySelectStageNo(stageNo);
}

void GameReadyRoomUi::SinglePlayBtnSelector() {
  // An empty id means flying alone, and SetFriendCard goes by it. Clearing both values drops a
  // friend chosen earlier.
  choice_.hire_friend_type = 0;
  choice_.hire_friend_user_id.clear();
  MoveToPage2();
}

void GameReadyRoomUi::OnFriendSelected(const std::string& userId) {
  choice_.hire_friend_user_id = userId;
  // A system friend gets type 0, as flying alone does, so the type can't tell the two apart. The
  // id can.
  choice_.hire_friend_type = LobbyContext::IsSystemFriend(userId) ? 0 : LobbyContext::GetFriendType(userId);
  MoveToPage2();
}

// -- Page 2: the start

void GameReadyRoomUi::MoveToPage2() {
  if (IsChoosingDungeon()) return;  // a friend touched while page 1 was on its way out
  SetFriendCard();
  SetCheckBoxUseRandomCard();
  Move("move_to_page2");
}

void GameReadyRoomUi::SetFriendCard() {
  const std::string& id = choice_.hire_friend_user_id;
  friendCard_->SetVisible(!id.empty());
  withoutFriend_->SetVisible(id.empty());
  if (!id.empty()) ShowLentCard(friendCard_, id);
}

// The player's own deck, also while he plays with a random one.
void GameReadyRoomUi::SetCheckBoxUseRandomCard() {
  for (int slot = 0; slot < 3; ++slot) {
    // kDeckElements must keep the order in which Bind fills deck_: fire, water, light. Otherwise a
    // card would appear in another element's place.
    const CardType element = kDeckElements[slot];
    const CardData* card = Me().GetCardDataFromDeck(element);
    // A slot without a card is hidden, which also keeps the card it showed before from staying.
    deck_[slot]->SetVisible(card != nullptr);
    if (card) {
      deck_[slot]->SetCardData(card->cardNo, Me().GetCardGradeFromDeck(element), card->exp,
                               CardInfoViewType::kOwnCard);
    }
  }
}

void GameReadyRoomUi::OnRandomCardOptionChanged() {
  // A hidden page can skip this, since Show reads the deck again.
  if (IsVisible()) SetCheckBoxUseRandomCard();
}

void GameReadyRoomUi::OnItemsChanged() {
  if (IsVisible()) items_.UpdateCounts();
}

void GameReadyRoomUi::RandomCardBtnSelector() {
  const bool isOn = Me().GetUseRandomCard();
  // Switching the option off needs no check, while switching it on needs pools that pass. Nothing
  // changes on the page until kRandomCardOptionChanged is heard.
  if (isOn || CheckRandomCardPools())
    ServerCommunicator::Get()->RequestSetGameOption("use_random_card", !isOn);
}

void GameReadyRoomUi::SetTodayBattleUi() {
  today_.SetTodayBattleUi();
  Schedule(&GameReadyRoomUi::UpdateTodayBattleTime);
}

void GameReadyRoomUi::UpdateTodayBattleTime(float) {
  // The countdown ends itself as soon as the panel reports that there is nothing more to count.
  if (!today_.UpdateTodayBattleTime()) Unschedule(&GameReadyRoomUi::UpdateTodayBattleTime);
}

void GameReadyRoomUi::GameStartBtnSelectorBoss() {
  // OnShow puts episode 1 and the general league into choice_ for a boss, too, and a ticket or
  // today's battle may remain from an earlier choice. They are cleared so that the request names
  // the boss alone.
  choice_.ticket_idx = choice_.today_battle_idx = choice_.normal_battle_type = 0;
  choice_.league_type = BattleLeague::kNone;
  TryRequestStartPlay(choice_);
}

// -- Into the battle

void GameReadyRoomUi::OnWingsRefilled() {
  PostUiCommand(UiCommandType::kHideLoadingDeco);  // the refill's reply covered the lobby
  // choice_ has been kept since the first attempt, so the same battle is requested. Wings refilled
  // while the room is closed start nothing.
  if (IsVisible()) RepeatRequestStartPlay(choice_);
}

bool GameReadyRoomUi::IsInRunningScene() const {
  // Holds while the page hangs directly in the scene that is running. Once another scene has taken
  // over, a late message starts no second battle from here.
  return GetParent() == engine::Director::Get().GetRunningScene();
}

void GameReadyRoomUi::OnBattleStartAccepted(bool freeTicketUse) {
  if (IsVisible() && IsInRunningScene()) EnterGame(choice_, freeTicketUse);
}

void GameReadyRoomUi::OnTrialWanted(int characterIndex) {
  // A trial takes its pilot from the message and nothing from choice_, so the room needn't be
  // visible.
  if (IsInRunningScene()) EnterExperienceGame(characterIndex);
}
