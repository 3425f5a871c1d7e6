#pragma once

#include <array>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/base_ui.h"

// The lobby's settings: sound, steering and alarms; language, nickname, coupon; web pages; logging out and
// deleting the account.
class SystemOptionPageUi : public BaseUi {
 public:
  SystemOptionPageUi() : BaseUi(UiId::kSystemOptionPageUi) {}
  void Prepare() override {}
  void Show() override;
  void HandleUiCommand(const UiCommand& command) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void HideUnusedButtons();
  void UpdateState();
  void ToggleSound(const char* option);
  void SetControlSensitivity(int value);

  void BgmBtnSelector() { ToggleSound("bgm"); }
  void EffectSoundBtnSelector() { ToggleSound("effect_sound"); }
  void AlertBossBtnSelector();
  void ControlSensitivity1BtnSelector() { SetControlSensitivity(1); }
  void ControlSensitivity2BtnSelector() { SetControlSensitivity(2); }
  void ControlSensitivity3BtnSelector() { SetControlSensitivity(3); }
  void LogoutBtnSelector();
  void HomepageBtnSelector();
  void EnquiryBtnSelector();
  void ManagementPolicyBtnSelector();
  void CopyUserIdBtnSelector();
  void DropoutBtnSelector();
  void ChangeNicknameBtnSelector();
  void InputCouponBtnSelector();
  void SetLanguageBtnSelector(engine::Object* sender, unsigned event);
  void ShowMorvaneMainBtnSelector(engine::Object* sender, unsigned event);

  Ref<engine::ControlButton> slowMotion_, music_, effects_, bossAlarm_, synthesisAlarm_;
  std::array<Ref<engine::ControlButton>, 3> sensitivity_;
  Ref<engine::ControlButton> platformLogout_, guestLogout_, homepage_, enquiry_, deleteAccount_, coupon_,
      language_, platformMain_;
  Ref<engine::TextLabel> version_;
  Ref<engine::Sprite> accountCaption_;
};
