#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/data/game_types.h"
#include "game/screens/start/home_character.h"
#include "game/ui/layout_binder.h"

// The home character's speech bubble. Touching the character may bring a gift to collect, an offer of the
// black market that runs out, or just a word of advice.
class HomeAdvice {
 public:
  enum AdviceType : int {
    kNothing = 0,
    kPending = 1,  // there is one that the player hasn't asked for
    kGift = 2,
    kOffer = 3,
    kAdvice = 4,
    kNoOffer = 5,  // a word about the black market, which is closed
  };

  void Bind(LayoutBinder& layout);
  void SetCharacter(HomeCharacter* character) { character_ = character; }
  AdviceType GetState() const { return state_; }

  // The page appears, and goes.
  void SetBlackMarketViewingCheck();
  void SetAdviceButtonState();
  void Close();

  void TouchCharacter();
  void OnAdviceReceived(bool pageVisible);
  void ShowCollectedGift();
  void SetAdviceUI(AdviceType state);
  void Update(float dt);

 private:
  AdviceType GetStateOfStoredAdvice() const;
  AdviceType GetStateOfReceivedAdvice() const;
  std::string GetAdviceBlackMarketDESCCaptionID(AdviceRewardType type) const;
  void Say(const std::string& captionId);
  void SetAdviceDESCUI(bool shown, const std::string& captionId);
  void SetVisibleAdviceInfoButton(bool visible);
  void UpdateAdviceUi();
  void UpdateBlackMarketDiscountTime();

  Ref<engine::Node> background_, infoButton_;
  Ref<engine::TextLabel> text_, remainingTime_;
  Ref<HomeCharacter> character_;

  AdviceType state_ = kNothing;
  bool touchAllowed_ = true;
  int touchCount_ = 0;        // since the last advice
  float secondsToSpeak_ = 0;  // of a word of advice
  int shownSeconds_ = 0;      // of the offer's countdown
  int lastAdvisedTime_ = 0;   // of the offer that was seen last
};
