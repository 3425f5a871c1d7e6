/*
 * Leads the player through everything that follows a battle: score, experience, reward tiles, the
 * week's ranking, boasting and perhaps a new friend. step_ says what is going on; most button
 * handlers check it, and a finished sequence calls the method that sets the next step. OnResult()
 * shares the battle's result among the parts of the page and keeps in story_ what later steps
 * need. The proxy saves story_ when the page is unloaded and gives it to the next one, so a look
 * at a card doesn't lose the thread.
 */
#include "game/screens/battle_prep/battle_result_page_ui.h"

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/battle_gold.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

void PlaySound(LobbySoundType type) {
  CommonContext::GetAudioManager()->PlayLobbyEventEffect(type);
}

}  // namespace

void BattleResultPageUi::Bind(LayoutBinder& layout) {
  using Self = BattleResultPageUi;
  using enum UiCommandType;
  score_.Bind(layout);
  expBar_.Bind(layout);
  boss_.Bind(layout);
  rewards_.Bind(layout);
  ranking_.Bind(layout);
  stranger_.Bind(layout);
  layout.Bind("friend_title_label_conn", strangerTitle_);
  layout.Bind("friend_msg_label_conn", strangerMessage_);
  layout.Handle("SelfBtnSelector", this, &Self::SelfBtnSelector);
  layout.Handle("ChangeRankingConfirmBtnSelector", this, &Self::ChangeRankingConfirmBtnSelector);
  layout.Handle("BoastBtnSelector", this, &Self::BoastBtnSelector);
  layout.Handle("BoastConfirmBtnSelector", this, &Self::BoastConfirmBtnSelector);
  layout.Handle("LeaderBoardConfirmBtnSelector", this, &Self::LeaderBoardConfirmBtnSelector);
  layout.Handle("Btn1Selector", this, &Self::Btn1Selector);
  layout.Handle("Btn2Selector", this, &Self::ExitAndGotoHomepage);
  layout.Hear(kShowBattleResult, this, &Self::Show);
  layout.Hear(kHideBattleResult, this, &Self::Hide);
  layout.Hear(kBattleResultReceived, this, &Self::OnResult);
  layout.Hear(kRewardTileTurned, this, &Self::OnTileTurned);
  layout.Hear(kBattleResultCardPresented, this, &Self::OnCardPresented);
  layout.Hear(kRefreshPlayerInfo, &ranking_, &BattleResultRanking::UpdateSummonPoint);
  layout.Hear(kBattleResultFriendCandidateReceived, this, &Self::OnStrangerFound);
  layout.Hear(kFriendCandidateCardInfoClosed, this, &Self::OnBackFromCard);
  layout.Hear(kFriendshipRequestSent, this, &Self::OnFriendshipRequestSent);
  layout.Hear(kFriendshipRequestFailed, this, &Self::OnFriendshipRequestFailed);
  layout.Hear(kOpenHomePageAfterBattleResult, this, &Self::OnFriendshipTold);
  for (const char* name : {"init", "add_friend_intro", "score_intro_1", "boss_score_intro_1",
                           "boss_score_intro_2", "score_shown"}) {
    layout.Sequence(name);
  }
}

void BattleResultPageUi::OnNodesLoaded() {
  rewards_.OnNodesLoaded([this](int slot) { HandleUserSelect(slot); });
  ranking_.OnNodesLoaded();
  Hide();
}

void BattleResultPageUi::Show() {
  BaseUi::Show();
  // The menus stay off until Hide() turns them on again, so each way out of the page has to end
  // there.
  Util::SetTouchEnableMenus(false);
  Play("init");
}

void BattleResultPageUi::Hide() {
  // With no step set, a late tap on the page or a tile falls through its handler.
  step_ = Step::kNothing;
  if (GetTimeline()) GetTimeline()->StopSequence();
  BaseUi::Hide();
  Util::SetTouchEnableMenus(true);
}

// Without a method in `then` the page rests after the sequence and waits for a button.
void BattleResultPageUi::Play(const std::string& sequence, void (BattleResultPageUi::*then)()) {
  GetTimeline()->RunSequence(sequence, 0, [this, then] {
    if (then) (this->*then)();
  });
}

void BattleResultPageUi::SelfBtnSelector() {
  switch (step_) {
    // FillExpBar() plays this sound on its way to kExpBar. A skip from kScore comes before that
    // and has to play it here; a skip from kExpBar must not repeat it.
    case Step::kScore: PlayNewBestSound(); [[fallthrough]];
    case Step::kExpBar:
      Play("score_shown");  // all at once
      return EndScore();
    case Step::kScoreIsOver: return PlayBoxIntro();
    case Step::kRewardIsOver:
      // Other kinds of battle, and guests for whom IsDiscriminatedGuest() holds, go home without
      // seeing the ranking.
      return story_.isEpisode && !LobbyContext::IsDiscriminatedGuest() ? PlayRanking()
                                                                       : ExitAndGotoHomepage();
    default: return;
  }
}

void BattleResultPageUi::OnResult(const EndPlaySummary& summary) {
  if (!IsVisible() || summary.playType == kPlayStageBattle) return;  // a stage has a page of its own
  int exp = 0, unused = 0, basicGold = 0, previousBest = 0;
  bool isNewBest = false;
  Me().GetPlayBattleResult(exp, unused, basicGold, isNewBest, previousBest,
                           static_cast<BattlePlayType>(summary.playType));
  const int totalScore = BattleResultScore::GetTotalScore(summary.scoreMultiplier);
  score_.SetScoreData(summary, basicGold, isNewBest);

  const bool isRandomDeck =
      CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToLobby && Me().GetUseRandomCard();
  score_.SetRandomCardBonus(summary, isRandomDeck);
  if (isRandomDeck) Me().SetRandomCardCombinationEffectData({});

  expBar_.SetExpData(exp);
  boss_.SetBossBattleData(summary);
  isBossBattle_ = summary.IsBossBattle();
  // Replaces the whole story, so the chosen slot and the stranger of the battle before are reset
  // too. OnCardPresented() depends on that, as it takes slot 0 for "nothing chosen yet".
  story_ = {.isEpisode = summary.IsEpisode(),
            .isNewBest = isNewBest,
            .previousBest = previousBest,
            .rewards = rewards_.SetRewardData(summary, totalScore)};
  // Gold is held back in two parts that are released at different moments: the basic gold in
  // PlayCardIntro(), the reward's in HandleUserSelect(). A new way through the page has to pass
  // both.
  HoldBackGold(kBasicBattleGold, basicGold);
  const Asset reward = GetBattleReward(summary.reward);
  if (reward.type == AssetType::kGold) {
    // The factor belongs to the amount held back: a reward of 500 with a factor of 2 holds back
    // 1000.
    HoldBackGold(kRewardBattleGold, reward.quantity * summary.GetRewardGoldFactor());
  }
  // Kept for OnTileTurned(), which presents a card the player didn't have before. It isn't part of
  // story_, so a page loaded anew doesn't know it; OnCardPresented() gets by without it.
  isFirstCard_ = reward.type == AssetType::kCard && Me().IsFirstAcquireCard(reward.idx, reward.grade, {});
  // The order of the two conditions matters: QueueTodayBattleReward() posts a command and may run
  // for this kind of battle alone.
  score_.SetTodayBattleLost(summary.playType == kPlayTodayBattle && !QueueTodayBattleReward());

  const std::string timeEvent = score_.SetTimeEvent(summary);
  timeEvent.empty() ? PlayScoreIntro() : Play(timeEvent, &BattleResultPageUi::PlayScoreIntro);
}

// The home page shows it. False when there is none: the battle was lost.
bool BattleResultPageUi::QueueTodayBattleReward() {
  std::vector<Asset> gains;
  Me().FindAsset("today_battle_clear_reward", gains);
  if (gains.empty()) return false;
  // Just the first gain is passed on.
  const Asset& gain = gains.front();
  PostUiCommand(UiCommandType::kQueueTodayBattleReward, gain.type, gain.idx, gain.grade, gain.quantity);
  return true;
}

// -- The score

void BattleResultPageUi::PlayScoreIntro() {
  step_ = Step::kScore;
  // The bar stays hidden during the intro. FillExpBar() shows it, or EndScore() if the player
  // skips.
  expBar_.SetVisible(false);
  if (isBossBattle_) {
    Play("boss_score_intro_1", &BattleResultPageUi::PlayBossDamage);
  } else {
    Play("score_intro_1", &BattleResultPageUi::FillExpBar);
  }
  PlaySound(LobbySoundType::kBattleResultIntroScore);
}

void BattleResultPageUi::PlayBossDamage() {
  boss_.PlayBossDamageDirection();
  Play("boss_score_intro_2", &BattleResultPageUi::FillExpBar);
}

// The ribbon comes last on the sheet.
void BattleResultPageUi::PlayNewBestSound() {
  if (story_.isNewBest) CommonContext::GetAudioManager()->PlaySound("reward");
}

void BattleResultPageUi::FillExpBar() {
  // Set before the bar moves, so that a tap from now on skips without a second sound.
  step_ = Step::kExpBar;
  PlayNewBestSound();
  expBar_.Begin();
  // Runs until EndScore() unschedules it.
  Schedule(&BattleResultPageUi::UpdateExpBar);
}

void BattleResultPageUi::UpdateExpBar(float dt) {
  if (!expBar_.Fill(dt)) EndScore();
}

void BattleResultPageUi::EndScore() {
  Unschedule(&BattleResultPageUi::UpdateExpBar);
  // EndScore() is reached when the bar is full and also by a skip from kScore or kExpBar. It
  // therefore sets the final state of the bar and the boss itself, whatever was shown until then.
  expBar_.ShowAll();
  if (isBossBattle_) boss_.PlayBossDamageDirection();
  PostUiCommand(UiCommandType::kShowCurrentWings);
  step_ = Step::kScoreIsOver;
}

// -- The reward

void BattleResultPageUi::PlayBoxIntro() {
  // Taps do nothing from here until BeginChoice() opens the tiles.
  step_ = Step::kNothing;
  Play("box_intro", &BattleResultPageUi::PlayCardIntro);
  PlaySound(LobbySoundType::kBattleResultIntroBox);
}

void BattleResultPageUi::PlayCardIntro() {
  ReleaseGold(kBasicBattleGold);
  Play("card_intro", &BattleResultPageUi::BeginChoice);
  PlaySound(LobbySoundType::kBattleResultIntroReward);
}

void BattleResultPageUi::BeginChoice() {
  step_ = Step::kChoice;
  rewards_.LetChoose();
}

void BattleResultPageUi::HandleUserSelect(int slot) {
  // Leaving kChoice at the first tap makes the choice final; a tap on a second tile ends here.
  if (step_ != Step::kChoice) return;
  step_ = Step::kTurningTiles;
  // Slots count from 1, as 0 means that no tile was chosen. The number also becomes part of a
  // sequence name in PlaySelectedCard().
  story_.selectedSlot = slot;
  PlaySound(LobbySoundType::kBattleResultItemSelected);
  rewards_.TurnOver(story_.rewards, slot);
  ReleaseGold(kRewardBattleGold);
}

// Of the three tiles the first one counts.
void BattleResultPageUi::OnTileTurned() {
  if (step_ != Step::kTurningTiles) return;
  step_ = Step::kNothing;
  if (!isFirstCard_) return PlayPremiumEffect();
  // isFirstCard_ was worked out from the summary's reward, so this relies on that reward standing
  // first in the list.
  const Asset card = GetBattleReward(story_.rewards.front());
  PresentCard(card.idx, card.grade, true, UiCommandType::kBattleResultCardPresented,
              UiCommandType::kCloseOnly);
}

// The player may have looked at the card, and the page be a new one.
void BattleResultPageUi::OnCardPresented() {
  if (story_.selectedSlot == 0) return;
  // A page loaded anew hasn't turned its tiles, so they are shown turned before the sequence goes
  // on.
  rewards_.ShowTurned(story_.rewards, story_.selectedSlot);
  PlayPremiumEffect();
}

void BattleResultPageUi::PlayPremiumEffect() {
  for (int reward : story_.rewards) {
    // One premium reward among the tiles is enough, even one the player didn't pick, and the
    // effect plays once.
    if (IsPremiumReward(reward)) return Play("card_premium_effect", &BattleResultPageUi::PlaySelectedCard);
  }
  PlaySelectedCard();
}

void BattleResultPageUi::PlaySelectedCard() {
  // Slot 2 plays "card_select_play_2".
  Play("card_select_play_" + std::to_string(story_.selectedSlot), &BattleResultPageUi::EndReward);
  PlaySound(LobbySoundType::kBattleResultShowWindowItem);
}

void BattleResultPageUi::EndReward() {
  step_ = Step::kRewardIsOver;
}

// -- The week's ranking

void BattleResultPageUi::PlayRanking() {
  // SetRankingChange() is asked only after a new best. If it returns false, the page goes straight
  // to the leader board.
  if (!story_.isNewBest || !ranking_.SetRankingChange(story_.previousBest))
    return PlayLeaderBoard("leader_board_intro_1");
  step_ = Step::kRankingChange;
  // Nothing follows by itself: the player either confirms, which leads to the leader board, or
  // opens the boast list.
  Play("result_change_intro");
}

void BattleResultPageUi::ChangeRankingConfirmBtnSelector() {
  if (step_ == Step::kRankingChange) PlayLeaderBoard("leader_board_intro_2");
}

void BattleResultPageUi::BoastBtnSelector() {
  if (step_ != Step::kRankingChange) return;
  step_ = Step::kBoastList;
  ranking_.FillBoastList(story_.previousBest);
  Play("pride_intro");
}

void BattleResultPageUi::BoastConfirmBtnSelector() {
  if (step_ == Step::kBoastList) PlayLeaderBoard("leader_board_intro_3");
}

void BattleResultPageUi::PlayLeaderBoard(const std::string& sequence) {
  step_ = Step::kLeaderBoard;
  // Three ways lead here, each with its own intro sequence, and all of them need the list filled
  // anew.
  ranking_.FillLeaderBoard();
  Play(sequence);
}

void BattleResultPageUi::LeaderBoardConfirmBtnSelector() {
  if (step_ != Step::kLeaderBoard) return;
  // Besides stopping a second tap, this lets OnFriendshipTold() leave the page later. While the
  // step is kLeaderBoard, a request sent from a row of the ranking keeps the page open.
  step_ = Step::kNothing;
  ranking_.HideLeaderBoard();
  // A stranger is proposed only if the player has room for another friend. One candidate is
  // requested, and OnStrangerFound() goes on with the answer.
  if (Me().IsExsitEmptyFriendSlot()) {
    ServerCommunicator::Get()->RequestFriendCandidateList(1, CandidateFriendRequestType::kBattleResult);
  } else {
    ExitAndGotoHomepage();
  }
}

// -- A stranger

void BattleResultPageUi::OnStrangerFound(const std::string& userId) {
  if (userId.empty()) return ExitAndGotoHomepage();
  // Stored in the story because the player may open the stranger's card; OnBackFromCard() then
  // needs the id to fill the box again.
  story_.stranger = userId;
  FillRequestFriendBox(userId);
  Play("add_friend_intro");
}

// The page is a new one.
void BattleResultPageUi::OnBackFromCard() {
  OnStrangerFound(story_.stranger);
}

void BattleResultPageUi::FillRequestFriendBox(const std::string& userId) {
  strangerTitle_->SetCaption(ClientDb::GetCaption("request_friend_title"));
  strangerMessage_->SetCaption(ClientDb::GetCaption("request_friend_content"));
  // The command is the one to be posted when the card is closed, and it leads to OnBackFromCard().
  stranger_.ShowPlayer(userId, UiCommandType::kFriendCandidateCardInfoClosed);
}

void BattleResultPageUi::Btn1Selector() {
  ServerCommunicator::Get()->RequestSendFriendshipRequestInBattleResultPage(story_.stranger);
}

void BattleResultPageUi::OnFriendshipRequestSent() {
  if (!IsVisible()) return;
  // Success and failure differ in their text alone; closing either box leads to
  // OnFriendshipTold().
  ShowOneButtonMessageBox("friendship_request_success_title", "friendship_request_success",
                          UiCommandType::kOpenHomePageAfterBattleResult);
}

void BattleResultPageUi::OnFriendshipRequestFailed() {
  if (!IsVisible()) return;
  ShowOneButtonMessageBox("friendship_request_failed_title", "friendship_request_failed",
                          UiCommandType::kOpenHomePageAfterBattleResult);
}

// A friend may have been found in the ranking, too.
void BattleResultPageUi::OnFriendshipTold() {
  if (step_ != Step::kLeaderBoard) ExitAndGotoHomepage();
}

// The page may be gone after the first line.
void BattleResultPageUi::ExitAndGotoHomepage() {
  ServerCommunicator::Get()->GoHome();
  PostUiCommand(UiCommandType::kHideBattleResult);
}

// -- While the page is not there

BattleResultPageUiProxy::BattleResultPageUiProxy()
    : CommandListProxy(UiId::kBattleResultPageUi, {UiCommandType::kShowBattleResult},
                       {UiCommandType::kHideBattleResult}, {}) {}

void BattleResultPageUiProxy::BeforeUnLoadUi() {
  // If the loaded UI isn't this page, the cast gives null and the story saved before is kept.
  if (const auto* page = dynamic_cast<const BattleResultPageUi*>(GetBaseUi())) story_ = page->GetStory();
}

void BattleResultPageUiProxy::LoadUiComplete() {
  // The story goes in before the base class completes the loading, so the page has it for whatever
  // comes next.
  if (auto* page = dynamic_cast<BattleResultPageUi*>(GetBaseUi())) page->SetStory(story_);
  CommandListProxy::LoadUiComplete();
}
