#pragma once

#include <array>

#include "game/app/notification_node.h"
#include "game/screens/collection/small_card_button_ui.h"
#include "game/screens/social/platform_game_service_button_ui.h"
#include "game/screens/start/home_advice.h"
#include "game/screens/start/home_character.h"
#include "game/screens/start/home_message_queue.h"
#include "game/screens/start/quick_select_button_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/zoom_button.h"

// The page where the player is at home: the pilot, the deck, and the ways to every battle and page.
class HomePageMainUi : public BaseUi, public ResumeHandler {
 public:
  HomePageMainUi();
  ~HomePageMainUi() override;
  bool init() override;
  void Show() override;
  void Hide() override;
  void AfterHideAnimationCallback() override;
  void OnResume() override;
  void OnBackKey() override;

  // The tutorial presses these too.
  void NormalBattleBtnSelector();
  void QuestBtnSelector();

 private:
  static constexpr int kCombinationIcons = 4;

  void Bind(LayoutBinder& layout) override;
  void BindButtons(LayoutBinder& layout);
  void HearNews(LayoutBinder& layout);
  void OnNodesLoaded() override;
  void AnimationCompleteCb(const std::string& name);
  void Update(float dt) { advice_.Update(dt); }

  // -- What the page shows
  void UpdateLetterCount();
  void UpdateQuestMarks();
  void UpdateBossMark();
  void UpdateDeckCards();
  void UpdateCardCombinations();
  void SetCharacterSetting();
  void MakeCharacter(int idx);
  void RemoveCharacter();
  void SetCharacterVisible(bool visible);
  void SetResizeHomeEmblemSelect();
  void SetCharacterSelectionBtnNewMark();
  void SetPositionTopQuickButton();

  // -- News
  void OnDateChanged();
  void OpenReviewPage();
  void OpenDeckPage();
  void OnMailReceived();
  void OnFriendsReceived();
  void OnLeagueRankingReceived();
  void OnQuestsConfirmed(bool succeeded);
  void OnBossAppeared() { bossAppeared_ = true; }
  void ShowCharacter(bool visible);
  void OnQuickButtonsFolded();
  void OnQuickButtonsUnfolded();
  void OnAdviceReceived();
  void OnAdviceGiftCollected();

  bool CheckCost();
  void CheckDate();
  void MoveLeagueRankingUi();

  // -- Buttons
  void BossBattleBtnSelector();
  void TodayBattleBtnSelector();
  void LetterBoxBtnSelector();
  void ShowThisWeekCardBtnSelector();
  void CharacterSelectBtnSelector();
  void TouchCharacterSelector() { advice_.TouchCharacter(); }
  void ViewEventBtnSelector();
  void LeagueRankingBtnSelector();
  void LimitedSaleBtnSelector();
  void AdviceByTouchBtnSelector();
  void HomeSpiritBtnSelector();
  void HomeEmblemBtnSelector();
  void PGSBtnSelector();

  HomeMessageQueue queue_;
  HomeAdvice advice_;
  Ref<HomeCharacter> character_;

  Ref<engine::BitmapLabel> letterCount_;
  Ref<engine::Node> letterBadge_, questNewMark_, questEventMark_, bossMark_, characterNewMark_;
  Ref<engine::Node> characterWrapper_, menuButtons_;
  Ref<QuickSelectButtonUi> quickButtons_;
  Ref<PlatformGameServiceButtonUi> gameServices_;
  std::array<Ref<SmallCardButtonUi>, 3> deckCards_;  // fire, water, light
  std::array<Ref<engine::Sprite>, kCombinationIcons> combinationIcons_, combinationFrames_;
  Ref<engine::Sprite> background_, bossBackground_;
  Ref<ZoomControlButtonUi> googlePlayButton_, gameCenterButton_, startButton_, saleButton_, leagueButton_,
      characterButton_;
  Ref<engine::ControlButton> eventButton_, spiritButton_, emblemButton_;

  engine::Size emblemButtonSize_;
  bool bossAppeared_ = false;
  bool shownBefore_ = false;
  bool wantsReadyRoom_ = false;  // as soon as it is known which friends can come along
};
