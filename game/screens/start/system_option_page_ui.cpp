/*
 * Runs the options page: sound, sensitivity and alarm switches, language, nickname and coupon,
 * account actions and links to web pages. UpdateState draws the switches and account buttons from
 * stored data, both in Show and when stored options change. Logging out and deleting the account
 * pass through message boxes, whose buttons post commands that this page hears and answers with
 * the next step.
 */
#include "game/screens/start/system_option_page_ui.h"

#include "engine/base/director.h"
#include "engine/storage/languages.h"
#include "engine/storage/resource_config.h"
#include "game/app/config.h"
#include "game/app/game_option.h"
#include "game/app/util_game.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/patch/patch_manager.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_wrapper.h"
#include "game/platform/platform_helper.h"
#include "game/ui/boxes/input_message_box_ui.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr int kBuildNumber = 150072;

std::string Picture(const char* name) {
  return std::string("Graphics/Lobby/UI/Image/system/") + name;
}

void SetSwitch(engine::ControlButton* button, bool on) {
  Util::ChangeControlButtonSprite(button, Picture(on ? "system_btn_on.png" : "system_btn_off.png"));
}

// The No button just closes the box, while Yes posts the given command, so the caller decides what
// the next step is.
void AskToDeleteAccount(const char* titleId, const char* contentId, UiCommandType yes) {
  PostUiCommand(UiCommandType::kShowBigTwoButtonMessageBox, ClientDb::GetCaption(titleId),
                ClientDb::GetCaption(contentId), UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, yes,
                MessageBoxBtnType::kYes);
}

// Goes by the game's own language option. The homepage and enquiry handlers use the English
// address for the other languages.
bool SpeaksKorean() {
  return LobbyContext::GetGameOption().GetOptionInt("language_opt") ==
         static_cast<int>(LanguageOption::kKorean);
}

}  // namespace

void SystemOptionPageUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_slow_motion", slowMotion_);
  layout.Bind("bgm_btn_conn", options_.music);
  layout.Bind("effect_sound_btn_conn", options_.effects);
  layout.Bind("alert_boss_btn_conn", bossAlarm_);
  layout.Bind("alert_synthesis_btn_conn", synthesisAlarm_);
  layout.Bind("control_sensitivity_btn1_conn", options_.sensitivity[0]);
  layout.Bind("control_sensitivity_btn2_conn", options_.sensitivity[1]);
  layout.Bind("control_sensitivity_btn3_conn", options_.sensitivity[2]);
  layout.Bind("kakao_logout_btn_conn", platformLogout_);
  layout.Bind("guest_logout_btn_conn", guestLogout_);
  layout.Bind("homepage_btn_conn", homepage_);
  layout.Bind("enquiry_btn_conn", enquiry_);
  layout.Bind("dropout_btn_conn", deleteAccount_);
  layout.Bind("input_coupon_btn_conn", coupon_);
  layout.Bind("set_language_btn_conn", language_);
  layout.Bind("show_morvane_main_btn_conn", platformMain_);
  layout.Bind("game_version_label_conn", version_);
  layout.Bind("member_number", accountCaption_);

  using Self = SystemOptionPageUi;
  // Sound and sensitivity taps go straight to options_, without a method of this page in between.
  layout.Handle("BgmBtnSelector", &options_, &OptionButtons::ToggleMusic);
  layout.Handle("EffectSoundBtnSelector", &options_, &OptionButtons::ToggleEffects);
  layout.Handle("AlertBossBtnSelector", this, &Self::AlertBossBtnSelector);
  layout.Handle("ControlSensitivity1BtnSelector", &options_, &OptionButtons::SetLowSensitivity);
  layout.Handle("ControlSensitivity2BtnSelector", &options_, &OptionButtons::SetMediumSensitivity);
  layout.Handle("ControlSensitivity3BtnSelector", &options_, &OptionButtons::SetHighSensitivity);
  layout.Handle("LogoutBtnSelector", this, &Self::LogoutBtnSelector);
  layout.Handle("HomepageBtnSelector", this, &Self::HomepageBtnSelector);
  layout.Handle("EnquiryBtnSelector", this, &Self::EnquiryBtnSelector);
  layout.Handle("ManagementPolicyBtnSelector", this, &Self::ManagementPolicyBtnSelector);
  layout.Handle("CopyUserIdBtnSelector", this, &Self::CopyUserIdBtnSelector);
  layout.Handle("DropoutBtnSelector", this, &Self::DropoutBtnSelector);
  layout.Handle("ChangeNicknameBtnSelector", this, &Self::ChangeNicknameBtnSelector);
  layout.Handle("InputCouponBtnSelector", this, &Self::InputCouponBtnSelector);
  layout.Handle("SetLanguageBtnSelector", this, &Self::SetLanguageBtnSelector);
  layout.Handle("ShowMorvaneMainBtnSelector", this, &Self::ShowMorvaneMainBtnSelector);
  // Options that players can't change here.
  layout.HandleNothing("SlowMotionBtnSelector");
  layout.HandleNothing("AlertSynthesisBtnSelector");

  layout.Hear(UiCommandType::kNotificationOptionsChanged, this, &Self::OnOptionsStored);
  // From kLogOut to kDeleteAccount these are the commands that this page hands to its own message
  // boxes, so the player's answers arrive here.
  layout.Hear(UiCommandType::kLogOut, this, &Self::LogOut);
  layout.Hear(UiCommandType::kAskDeleteAccountAgain, this, &Self::AskToDeleteAccountAgain);
  layout.Hear(UiCommandType::kShowDeleteAccountNotice, this, &Self::ShowLastWarning);
  layout.Hear(UiCommandType::kDeleteAccount, this, &Self::DeleteAccount);
  layout.Hear(UiCommandType::kAccountDeleted, this, &Self::OnAccountDeleted);
}

void SystemOptionPageUi::OnNodesLoaded() {
  // On other platforms the coupon button keeps the visibility that the layout gave it, and
  // disable_coupon isn't looked at.
  if (PlatformHelper::GetServicePlatform() == PlatformHelper::kAppStore) {
    coupon_->SetVisible(!Config::Get().disable_coupon);
  }
  HideUnusedButtons();
  Hide();
}

void SystemOptionPageUi::HideUnusedButtons() {
  synthesisAlarm_->SetVisible(false);
  slowMotion_->SetVisible(false);
}

void SystemOptionPageUi::Show() {
  // Repeated at each showing, so that the two buttons are hidden even if something made them
  // visible since loading.
  HideUnusedButtons();
  BaseUi::Show();
  UpdateState();
}

void SystemOptionPageUi::UpdateState() {
  options_.Refresh();
  const bool limited = LobbyContext::IsDiscriminatedGuest();
  // A limited guest sees the alarm as off, whatever is stored.
  SetSwitch(bossAlarm_.get(), !limited && LobbyContext::GetMyUserData()->IsSubscribeBossPush());

  const bool guest = LobbyContext::IsGuest();
  // The two logout buttons exclude each other: a guest can use the guest one, other players the
  // platform one.
  SetUsable(guestLogout_.get(), guest);
  SetUsable(platformLogout_.get(), !guest);
  SetUsable(deleteAccount_.get(), !limited);
  accountCaption_->SetPicture(Util::ConvertResourcePathByLanguageOpt(
      Picture(guest ? "kor/system_id_ver_2.png" : "kor/system_id_ver.png")));
  const std::string& description = Config::Get().client_desc;
  // The description is handed over in both cases, but the shorter format has no place for it.
  // Binary version 1.4 and minor version 7 give Ver : 1.4.7.150072, and a description is added in
  // brackets.
  version_->SetCaption(Util::FormatText(
      description.empty() ? "Ver : %s.%d.%d" : "Ver : %s.%d.%d (%s)",
      {GetBinaryVersion(), PatchManager::Get().GetMinorVersion(), kBuildNumber, description}));
}

// -- Options

void SystemOptionPageUi::OnOptionsStored() {
  // The command can arrive while the page is closed; Show refreshes the state anyway, so nothing
  // is lost.
  if (IsVisible()) UpdateState();
}

void SystemOptionPageUi::AlertBossBtnSelector() {
  if (LobbyContext::IsDiscriminatedGuest()) {
    ShowGuestWarningBox();
  } else {
    // Asks for the opposite of the stored value. The switch isn't redrawn here; that happens in
    // UpdateState once kNotificationOptionsChanged is heard.
    ServerCommunicator::Get()->RequestSetGameOption("option_boss_push",
                                                    !LobbyContext::GetMyUserData()->IsSubscribeBossPush());
  }
}

void SystemOptionPageUi::SetLanguageBtnSelector(engine::Object*, unsigned event) {
  const int language = engine::Director::Get().GetResourceConfigData().GetLanguageOption();
  // Control events other than a release inside the button are ignored, and a language value that
  // IsLanguage rejects opens no popup.
  if (event == engine::kTouchUpInside && engine::IsLanguage(language))
    PostUiCommand(UiCommandType::kShowLanguagePopup, language);
}

void SystemOptionPageUi::ChangeNicknameBtnSelector() {
  PostUiCommand(UiCommandType::kShowInputMessageBox, InputMessageBoxType::kNickname);
}

void SystemOptionPageUi::InputCouponBtnSelector() {
  PostUiCommand(UiCommandType::kShowInputMessageBox, InputMessageBoxType::kCoupon);
}

// -- The account

void SystemOptionPageUi::LogoutBtnSelector() {
  // Guests get texts of their own, but both boxes lead to the same kLogOut and so to LogOut.
  const bool guest = LobbyContext::IsGuest();
  ShowTwoButtonMessageBox(guest ? "guest_logout_title" : "logout_title",
                          guest ? "guest_logout_content" : "logout_content", UiCommandType::kCloseOnly,
                          MessageBoxBtnType::kNo, UiCommandType::kLogOut, MessageBoxBtnType::kYes);
}

void SystemOptionPageUi::LogOut() {
  const std::string& userId = LobbyContext::GetMyUserId();
  // The push token request needs the user id, so it is sent before DoLogout; with an empty id it
  // is skipped.
  if (!userId.empty()) MorvaneCommunicator::Get()->RequestPushTokenLogout(userId);
  MorvaneContext::Get()->DoLogout();
}

void SystemOptionPageUi::DropoutBtnSelector() {
  // First of three boxes: Yes here asks again, Yes there brings the notice, and the notice's
  // button posts kDeleteAccount.
  AskToDeleteAccount("leave_game_title_1", "leave_game_content_1", UiCommandType::kAskDeleteAccountAgain);
}

void SystemOptionPageUi::AskToDeleteAccountAgain() {
  AskToDeleteAccount("leave_game_title_2", "leave_game_content_2", UiCommandType::kShowDeleteAccountNotice);
}
void SystemOptionPageUi::ShowLastWarning() {
  // This box has a single button, so the choice to go on is made in the two before it.
  ShowOneButtonMessageBox("leave_game_title", "leave_game_content", UiCommandType::kDeleteAccount);
}
void SystemOptionPageUi::DeleteAccount() {
  ServerCommunicator::Get()->RequestDeleteAccount();
}
void SystemOptionPageUi::OnAccountDeleted() {
  // Follows when kAccountDeleted is heard and not right after the request, so the platform's part
  // doesn't run on the strength of a request alone.
  MorvaneContext::Get()->DoDeleteAccount();
}

void SystemOptionPageUi::CopyUserIdBtnSelector() {
  CopyToClipBoard(LobbyContext::GetMyUserId());
}

void SystemOptionPageUi::ShowMorvaneMainBtnSelector(engine::Object*, unsigned event) {
  if (event == engine::kTouchUpInside) MorvaneWrapper::sharedMorvaneWrapper()->ShowMorvaneMainUI();
}

// -- Web pages

void SystemOptionPageUi::HomepageBtnSelector() {
  const LobbyConst& pages = LobbyContext::GetConst();
  Util::ExternalBrowserOpenURL(SpeaksKorean() ? pages.game_homepage_url_kor : pages.game_homepage_url_eng,
                               true, true);
}

void SystemOptionPageUi::EnquiryBtnSelector() {
  const LobbyConst& pages = LobbyContext::GetConst();
  Util::ExternalBrowserOpenURL(SpeaksKorean() ? pages.inquiry_page_url_kor : pages.inquiry_page_url_eng, true,
                               false);
}

void SystemOptionPageUi::ManagementPolicyBtnSelector() {
  // One address serves the different languages here.
  Util::ExternalBrowserOpenURL(LobbyContext::GetConst().management_policy_url, false, false);
}
