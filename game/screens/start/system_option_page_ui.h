/*
 * Declares a screen that registers under its own UiId and fills in the layout hooks of BaseUi.
 * Beyond what BaseUi offers, outside code can only construct it and call Show; the rest is
 * private.
 */
#pragma once

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/base_ui.h"
#include "game/ui/option_buttons.h"

// The lobby's settings: sound, steering and alarms; language, nickname, coupon; web pages; logging out and
// deleting the account.
class SystemOptionPageUi : public BaseUi {
 public:
  SystemOptionPageUi() : BaseUi(UiId::kSystemOptionPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void HideUnusedButtons();
  void UpdateState();
  void OnOptionsStored();
  void LogOut();
  void AskToDeleteAccountAgain();
  void ShowLastWarning();
  void DeleteAccount();
  void OnAccountDeleted();

  void AlertBossBtnSelector();
  void LogoutBtnSelector();
  void HomepageBtnSelector();
  void EnquiryBtnSelector();
  void ManagementPolicyBtnSelector();
  void CopyUserIdBtnSelector();
  void DropoutBtnSelector();
  void ChangeNicknameBtnSelector();
  void InputCouponBtnSelector();
  // These two take the sender and the event, unlike the handlers above, so they need a binding
  // that passes both.
  void SetLanguageBtnSelector(engine::Object* sender, unsigned event);
  void ShowMorvaneMainBtnSelector(engine::Object* sender, unsigned event);

  OptionButtons options_;
  // Each Ref holds its node as long as the page exists, even if the node leaves its parent.
  Ref<engine::ControlButton> slowMotion_, bossAlarm_, synthesisAlarm_;
  Ref<engine::ControlButton> platformLogout_, guestLogout_, homepage_, enquiry_, deleteAccount_, coupon_,
      language_, platformMain_;
  Ref<engine::TextLabel> version_;
  Ref<engine::Sprite> accountCaption_;
};
