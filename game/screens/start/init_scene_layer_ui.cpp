#include "game/screens/start/init_scene_layer_ui.h"

#include <algorithm>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/scene/action.h"
#include "engine/storage/file_cache.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/user_defaults.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/config.h"
#include "game/app/context_manager.h"
#include "game/app/game_option.h"
#include "game/app/scene_factory.h"
#include "game/app/text_data_in_init_scene.h"
#include "game/app/util_file.h"
#include "game/app/util_game.h"
#include "game/app/util_json.h"
#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/battle/battle_result.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_notice_info.h"
#include "game/platform/platform_helper.h"
#include "game/screens/start/client_version.h"
#include "game/screens/start/message_box_ui_in_init_scene.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr const char* kLogoPlay = "logo_play";
constexpr const char* kRedirectTag = "redirect";
constexpr const char* kLanguageKey = "language_opt";
constexpr const char* kFirstUpdateKey = "is_resource_update_first_complete";
// In the order of the languages
constexpr std::array kLogoNames = {"node_logo_en", "node_logo_kr", "node_logo_jp", "node_logo_ch"};
constexpr const char* kSavedResourceList = "resource_config.xml";

// Where it went wrong, as the boxes tell it.
enum ErrorKind : int {
  kRedirectUnreadable = 10001,
  kPatchRefused = 10002,
  kPlatformLoginFailed = 10016,
  kProfileFailed = 10017,
  kFriendsFailed = 10018,
  kNoBranchZone = 10019,
};

constexpr int kLoginCancelled = -500;

std::string Text(const char* id) {
  return TextDataInInitScene::GetCaption(id);
}
std::string Caption(const char* id) {
  return ClientDb::GetCaption(id);
}

engine::ResourceConfig& Resources() {
  return engine::Director::Get().GetResourceConfigData();
}

bool CanTryLoginAgain(int code) {
  return code == -229 || code == -110 || (code >= -23 && code <= -1);
}

}  // namespace

InitSceneLayerUi::InitSceneLayerUi()
    : BaseUi(UiId::kInitSceneLayerUi),
      tips_(Util::Str2Int(TextDataInInitScene::GetCaption("tip_max_num", false))) {
  ServerConnector::Get()->AddHandler(this);
  NotificationNode::Get().RegisterResumeHandler(this);
}

InitSceneLayerUi::~InitSceneLayerUi() {
  ServerConnector::Get()->RemoveHandler(this);
  NotificationNode::Get().UnregisterResumeHandler(this);
}

bool InitSceneLayerUi::init() {
  RegistPush();
  return BaseUi::init();
}

// -- The layout

void InitSceneLayerUi::Bind(LayoutBinder& layout) {
  layout.Bind("status_label", statusLabel_);
  layout.Bind("version_info_label", versionLabel_);
  layout.Bind("res_status_label_2", patchLabel_);
  layout.Bind("loading_box", loadingBox_);
  layout.Bind("sprite_loading_bar", barPicture_);
  layout.Bind("sprite_bg_loading_bar", barBackground_);
  layout.Bind("sprite_game_rating", gameRating_);
  static_assert(kLogoNames.size() == engine::kLanguages.size(), "a language lacks its logo");
  for (size_t i = 0; i < logos_.size(); ++i) layout.Bind(kLogoNames[i], logos_[i]);
  layout.Bind("kakao_login_btn", kakaoLogin_);
  layout.Bind("kakao_logout_btn", kakaoLogout_);
  layout.Bind("guest_login_btn", guestLogin_);
  layout.Handle("KakaoLoginBtnSelector", this, &InitSceneLayerUi::KakaoLoginBtnSelector);
  layout.Handle("KakaoLogoutBtnSelector", this, &InitSceneLayerUi::ZaftonLogoutBtnSelector);
  layout.Handle("GuestLoginBtnSelector", this, &InitSceneLayerUi::GuestLoginBtnSelector);
  layout.Sequence(kLogoPlay);
}

void InitSceneLayerUi::OnNodesLoaded() {
  int language = engine::UserDefaults::Get().GetInt(kLanguageKey, -1);
  if (language == -1) {
    language = static_cast<int>(
        Util::ConvertCountryISOToLanguageOption(MorvaneContext::Get()->GetMorvanePlatformCountryISO()));
  }
  for (size_t i = 0; i < logos_.size(); ++i) {
    logos_[i]->SetVisible(engine::kLanguages[i].number == language);
  }
  MakeProgressBar();
  versionLabel_->SetCaption("VER. " + GetBinaryVersion());
  patchLabel_->SetCaption("");
  SetUsable(kakaoLogin_, false);
}

void InitSceneLayerUi::MakeProgressBar() {
  bar_ = engine::ProgressTimer::create(barPicture_.get());
  bar_->SetMidpoint({0, 0});
  bar_->SetChangeRate({1, 0});
  bar_->SetPercentage(0);
  bar_->SetPosition(barPicture_->GetPosition());
  bar_->SetScale(barPicture_->GetScaleX(), barPicture_->GetScaleY());
  if (barPicture_->GetParent()) barPicture_->GetParent()->AppendChild(bar_.get());
}

void InitSceneLayerUi::SetStatus(const std::string& text) {
  statusLabel_->SetCaption(text);
}

void InitSceneLayerUi::SetStatusVisible(bool visible) {
  loadingBox_->SetVisible(visible);
  statusLabel_->SetVisible(visible);
}

void InitSceneLayerUi::SetBarVisible(bool visible) {
  bar_->SetVisible(visible);
}

void InitSceneLayerUi::SetPatchLabelVisible(bool visible) {
  patchLabel_->SetVisible(visible);
}

void InitSceneLayerUi::SetGuestLoginShown(bool shown) {
  SetUsable(guestLogin_, shown);
}

// -- The scene

void InitSceneLayerUi::SetMessageBox(BaseUi* box) {
  messageBox_ = dynamic_cast<MessageBoxUiInInitScene*>(box);
}

void InitSceneLayerUi::SetArgument(const std::string& id, const std::string& password) {
  testId_ = id;
  testPassword_ = password;
}

void InitSceneLayerUi::InitialHide() {
  SetGuestLoginShown(false);
  SetStatusVisible(false);
  SetBarVisible(false);
  SetPatchLabelVisible(false);
  barPicture_->SetVisible(false);  // the bar draws it
  barBackground_->SetVisible(false);
}

void InitSceneLayerUi::StartAnimation(engine::TimelineManager* timeline) {
  timeline->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                          if (name == kLogoPlay) Show();
                        }).get());
  timeline->RunSequence(kLogoPlay);
}

void InitSceneLayerUi::Show() {
  int platform = PlatformHelper::GetServicePlatform();
  gameRating_->SetVisible(platform == PlatformHelper::kNStore || platform == PlatformHelper::kWin32);
  SetStatusVisible(true);
  barBackground_->SetVisible(true);
  SetVisible(true);
  if (loginWay_ != LoginWay::kLanguageChange) ChooseLanguage();
  SetStatus(Text("initializing"));
  if (loginWay_ == LoginWay::kLanguageChange) {
    TryUrgentNotice();
  } else {
    AskForZone();
  }
}

// Before the first text. A new player's is that of his country.
void InitSceneLayerUi::ChooseLanguage() {
  if (engine::UserDefaults::Get().Has(kLanguageKey)) {
    Resources().LoadLanguageInfo();
  } else {
    std::string country = MorvaneContext::Get()->GetMorvanePlatformCountryISO();
    Resources().SetLanguageOptionAndId(static_cast<int>(Util::ConvertCountryISOToLanguageOption(country)),
                                       Util::ConvertCountryISOToLanguageID(country));
  }
}

// -- Zone, redirect, notice, version

void InitSceneLayerUi::AskForZone() {
  if (Config::Get().use_test_account_ui) {
    RequestRedirect();
  } else {
    MorvaneWrapper::sharedMorvaneWrapper()->RequestBranchGetZone();
  }
}

void InitSceneLayerUi::HandleMorvaneEventFromBranch(const MorvaneType::MorvaneEventFromBranch& event) {
  if (!IsVisible() || event.requestCode != MorvaneType::kRequestBranchZone) return;
  if (event.errorCode == 0) {
    RequestRedirect();
  } else {
    ShowZaftonErrorMessageBox(kNoBranchZone, event.errorCode, event.errorMessage,
                              UiCommandType::kRetryBranchZone, "retry_btn.png");
  }
}

void InitSceneLayerUi::RequestRedirect() {
  // Test accounts come without a zone.
  std::string address = MorvaneContext::Get()->GetZaftonBrachData().game_server;
  if (address.empty()) address = Config::Get().redirect_server_url;
  ServerConnector::Get()->Request(
      kRedirectTag, address,
      "service_platform=" + PlatformHelper::GetServicePlatformString(PlatformHelper::kCurrent) +
          "&client_binary_version=" + GetBinaryVersion());
}

void InitSceneLayerUi::HandleResponse(const engine::HttpReply& reply) {
  if (reply.request->tag != kRedirectTag) return;
  if (!reply.succeeded) {
    ShowMessageBoxRetryRequest(UiCommandType::kRetryRedirect);
    return;
  }
  rapidjson::Document document;
  if (!Util::ParseJson(reply.body, document) || !document.IsObject()) {
    ShowClientErrorBox(kRedirectUnreadable);
    return;
  }
  Config::Get().LoadFromRedirectServer(document);
  TryUrgentNotice();
}

void InitSceneLayerUi::TryUrgentNotice() {
  // Without a zone there is nobody to ask.
  if (!Config::Get().check_urgent_notice || MorvaneContext::Get()->GetZaftonBrachData().sys.empty()) {
    TryCheckClientBinaryVersion();
    return;
  }
  SetStatus(Text("receiving_urgent_notice"));
  MorvaneCommunicator::Get()->RequestUrgentNotice();
}

void InitSceneLayerUi::TryCheckClientBinaryVersion() {
  if (IsClientVersionCompatible(GetBinaryVersion(), Config::Get().binary_version)) {
    UpdateResourceFiles();
  } else {
    ShowErrorBox("must_update_app_desc", UiCommandType::kOpenAppUpdatePage, "update_btn.png");
  }
}

// -- The patch

void InitSceneLayerUi::UpdateResourceFiles() {
  WeakRef<InitSceneLayerUi> self(this);
  bool started = PatchManager::Get().TryUpdateResourceFile(
      [self](FileUpdateState state) {
        if (auto layer = self.Lock()) layer->NotifyFileUpdateState(state);
      },
      [self](float percent) {
        if (auto layer = self.Lock()) layer->NotifyFileUpdateProgress(percent);
      },
      [self](const std::string& text) {
        if (auto layer = self.Lock()) layer->SetStatus(text);
      },
      [self](float percent) {
        if (auto layer = self.Lock()) layer->NotifyResourceUpdateStepPercent(percent);
      },
      [self](ResourceUpdateResultType) {
        if (auto layer = self.Lock())
          layer->ScheduleOnce(&InitSceneLayerUi::NextResourceUpdateComplete, 0.5f);
      });
  if (!started) {
    ShowClientErrorBox(kPatchRefused);
    return;
  }
  SetPatchLabelVisible(true);
  SetBarVisible(true);
}

void InitSceneLayerUi::NotifyFileUpdateState(FileUpdateState state) {
  if (state == FileUpdateState::kServerListRequested) lastPercent_ = 0;
  if (state == FileUpdateState::kPackFinished) NotifyFileUpdateProgress(100);
  if (state == FileUpdateState::kWaitingForConsent) {
    ShowErrorBox("wifi_warning_msg", UiCommandType::kDownloadWithoutWifi, "btn_confirm.png");
  }
}

void InitSceneLayerUi::NotifyFileUpdateProgress(float percent) {
  percent = std::min(percent, 100.0f);
  bar_->StopAllActions();
  if (percent == 0) {
    bar_->SetPercentage(0);
  } else {
    bar_->SetPercentage(lastPercent_);
    bar_->RunAction(engine::ProgressFromTo(0.1f, lastPercent_, percent).get());
  }
  lastPercent_ = percent;
}

void InitSceneLayerUi::NotifyResourceUpdateStepPercent(float percent) {
  NotifyFileUpdateProgress(percent);
  patchLabel_->SetCaption(Util::FormatText(Text("patch_progress_rate_total"), {static_cast<int>(percent)}));
}

void InitSceneLayerUi::NextResourceUpdateComplete(float) {
  if (!TryLoadResourceConfig()) {
    ShowErrorBox("resource_error_desc", UiCommandType::kRetryResourcePatch, "btn_confirm.png");
    return;
  }
  // Whoever logs in again may have seen the files as they were before.
  Util::ClearFreeResources();
  engine::ReadResourcesAnew();
  engine::UserDefaults& device = engine::UserDefaults::Get();
  if (device.GetBool(kFirstUpdateKey, true)) {
    AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kFirstUpdate));
    device.SetBool(kFirstUpdateKey, false);
    device.Flush();
  }
  Resources().LoadLanguageInfo();
  if (loginWay_ == LoginWay::kLanguageChange) {
    UiManager::Get()->LoadUiConstMSGBoxBtnRes();
    InitAndLoadUiResource();
  } else {
    MorvaneWrapper::sharedMorvaneWrapper()->ZaftonLogin();
  }
}

bool InitSceneLayerUi::TryLoadResourceConfig() {
  if (!engine::IsUsingResourcePacks()) return true;
  pugi::xml_document list;
  if (!Util::LoadXmlFromWriteablePath(kSavedResourceList, list)) return false;
  Resources().Init(list);
  return true;
}

// -- The platform: session, profile, friends

void InitSceneLayerUi::HandleMorvaneSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent& event) {
  switch (event.state) {
    case MorvaneType::kOpen:
      engine::Log("The platform session is open");
      if (messageBox_ && messageBox_->IsVisible()) messageBox_->HideAndClear();
      MorvaneWrapper::sharedMorvaneWrapper()->RequestProfile();
      break;
    case MorvaneType::kAccessFailed: {
      engine::Log("The platform login failed: %d", event.errorCode);
      if (event.errorCode == kLoginCancelled) break;
      bool retry = CanTryLoginAgain(event.errorCode) &&
                   MorvaneWrapper::sharedMorvaneWrapper()->IsBeforeSuccessfulLogin();
      ShowZaftonErrorMessageBox(kPlatformLoginFailed, event.errorCode, event.errorMessage,
                                retry ? UiCommandType::kRetryPlatformLogin : UiCommandType::kCloseOnly,
                                retry ? "retry_btn.png" : "btn_confirm.png");
      break;
    }
    case MorvaneType::kClosed:
      if (IsVisible() && std::exchange(reloginRequested_, false)) AskForZone();
      break;
    default: break;
  }
}

void InitSceneLayerUi::HandleMorvaneEventFromZafton(const MorvaneType::MorvaneEventFromZafton& event) {
  MorvaneContext& platform = *MorvaneContext::Get();
  if (event.requestCode == MorvaneType::kRequestProfile && !platform.GetRecvZaftonMyProfileDataFlag()) {
    if (event.errorCode != 0) {
      ShowZaftonErrorMessageBox(kProfileFailed, event.errorCode, Text("morvane_profile_error"),
                                UiCommandType::kRetryPlatformProfile, "retry_btn.png");
      return;
    }
    platform.SetRecvZaftonMyProfileDataFlag(true);
    MorvaneWrapper::sharedMorvaneWrapper()->RequestFriends();
  } else if (event.requestCode == MorvaneType::kRequestFriends && !platform.GetRecvZaftonFriendDataFlag()) {
    if (event.errorCode != 0) {
      ShowZaftonErrorMessageBox(kFriendsFailed, event.errorCode, Text("morvane_friend_error"),
                                UiCommandType::kRetryPlatformFriends, "retry_btn.png");
      return;
    }
    platform.SetRecvZaftonFriendDataFlag(true);
    InitAndLoadUiResource();
    const std::string& userId = platform.GetZaftonMyProfileData().userkey;
    LobbyContext::SetMyUserId(userId);
    CommonContext::GetUserLocalData()->SetUserId(userId);
    LobbyContext::GetGameOption().LoadGameOption();
  }
}

// -- Screens, notices, login

void InitSceneLayerUi::InitAndLoadUiResource() {
  SetStatus(Text("loading_resource"));
  if (!preloadStarted_) {
    preloadStarted_ = true;
    SetPatchLabelVisible(false);
    SetBarVisible(false);
    NotifyFileUpdateProgress(0);
    UiManager::Init();  // first: services of the contexts register for commands
    Hear(UiCommandType::kLoginFinished, this, &InitSceneLayerUi::OnLoginFinished);
    Hear(UiCommandType::kPostLoginFinished, this, &InitSceneLayerUi::StartLobbySceneUiLoading);
    ContextManager::InitContexts();
    LobbyContext::GetMorvaneNoticeInfo().SetShowTextNoticeComplete(false);
    LobbyContext::GetMorvaneNoticeInfo().SetShowImageNoticeComplete(false);
    queuedScreens_ = UiManager::Get()->PrepareStaticLoadingUi(SceneType::kInitial);
  }
  Schedule(&InitSceneLayerUi::LoadUiResourceStepByStep);
}

void InitSceneLayerUi::LoadUiResourceStepByStep(float) {
  if (!preloadFinished_) {
    if (!UiManager::Get()->DoLoading()) return;
    UiManager::Get()->AttachLoadedUiList(dynamic_cast<GameScene*>(engine::Director::Get().GetRunningScene()));
    Hear(UiCommandType::kReloginAfterLeavingGame, this, &InitSceneLayerUi::Relogin);
    Hear(UiCommandType::kExitGame, [](const UiCommand&) { ContextManager::ExitGame(); });
    preloadFinished_ = true;
  }
  Unschedule(&InitSceneLayerUi::LoadUiResourceStepByStep);
  if (MorvaneContext::Get()->GetZaftonBrachData().sys.empty()) {
    ReadyLogin();
    return;
  }
  SetStatus(Caption("receiving_notice"));
  MorvaneCommunicator::Get()->RequestTextNotice();
}

void InitSceneLayerUi::ReadyLogin() {
  ServerCommunicator& server = *ServerCommunicator::Get();
  if (loginWay_ == LoginWay::kLanguageChange) {
    StartLobbySceneUiLoading();
  } else if (loginWay_ == LoginWay::kTestAccount) {
    if (testId_.empty() || testPassword_.empty()) return;
    SetStatus(Caption("game_server_connecting"));
    server.SetTestIdPasswd(testId_, testPassword_);
    server.RequestHandshake(HandshakeFlow::kTestUser);
  } else {
    SetStatusVisible(false);
    SetBarVisible(false);
    barBackground_->SetVisible(false);
    SetPatchLabelVisible(false);
    SetGuestLoginShown(false);
    SetStatus(Caption("game_server_connecting"));
    server.RequestHandshake(HandshakeFlow::kPlatformUser);
  }
}

// A battle result that still waits is reported before anything else.
void InitSceneLayerUi::OnLoginFinished() {
  const bool resultWaits = CommonContext::GetUserLocalData()->GetBoolForKey(BattleResult::kWaitsKey, false) &&
                           CommonVars::GetInt(CommonVars::kReturnAfterBattle) != kReturnToCharacterSelect;
  if (resultWaits) {
    StartLobbySceneUiLoading();
  } else {
    ServerCommunicator::Get()->RequestPostLogin();
  }
}

void InitSceneLayerUi::Relogin() {
  reloginRequested_ = true;
  SetStatusVisible(true);
  barBackground_->SetVisible(true);
  SetStatus(" ");
  if (ContextManager::Get().GetZaftonLoginFlag()) MorvaneWrapper::sharedMorvaneWrapper()->ZaftonLogout();
}

// -- The lobby's screens

void InitSceneLayerUi::StartLobbySceneUiLoading() {
  SetStatusVisible(true);
  SetStatus(Caption("loading_lobby_resource"));
  SetBarVisible(true);
  barBackground_->SetVisible(true);
  // Queued in the first step: it stops the commands, and the reply that led here still has some to post.
  queuedScreens_ = 0;
  Schedule(&InitSceneLayerUi::ActoinTips, 4.0f);
  SetWaitTip();
  Schedule(&InitSceneLayerUi::LobbySceneUiLoading);
}

void InitSceneLayerUi::LobbySceneUiLoading(float) {
  UiManager& screens = *UiManager::Get();
  if (queuedScreens_ == 0) queuedScreens_ = screens.PrepareLoadingUi(SceneType::kLobby);
  float percent =
      queuedScreens_ == 0 ? 100 : (queuedScreens_ - screens.GetWaitingUiSize()) * 100.0f / queuedScreens_;
  NotifyFileUpdateProgress(percent);
  if (!screens.DoLoading()) return;
  NotifyFileUpdateProgress(100);
  Unschedule(&InitSceneLayerUi::LobbySceneUiLoading);
  Unschedule(&InitSceneLayerUi::ActoinTips);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLobbyScene().get());
}

void InitSceneLayerUi::ActoinTips(float) {
  WeakRef<InitSceneLayerUi> self(this);
  auto changeTip = [self] {
    if (auto layer = self.Lock()) layer->SetWaitTip();
  };
  statusLabel_->RunAction(engine::Sequence({engine::CallFunction(changeTip), engine::FadeIn(0.7f),
                                            engine::Delay(2.5f), engine::FadeOut(0.7f)})
                              .get());
}

void InitSceneLayerUi::SetWaitTip() {
  SetStatus(Text(("tip_" + std::to_string(tips_.Next())).c_str()));
}

// -- Buttons

void InitSceneLayerUi::KakaoLoginBtnSelector() {
  SetGuestLoginShown(false);
  loginWay_ = LoginWay::kPlatformChosen;
  MorvaneWrapper::sharedMorvaneWrapper()->ZaftonLogin();
}

void InitSceneLayerUi::ZaftonLogoutBtnSelector() {
  MorvaneWrapper::sharedMorvaneWrapper()->ZaftonLogout();
}

void InitSceneLayerUi::GuestLoginBtnSelector() {
  SetGuestLoginShown(false);
  ContextManager::Get().SetZaftonLoginFlag(false);
  ServerCommunicator::Get()->RequestHandshake(HandshakeFlow::kGuest);
}

void InitSceneLayerUi::OnResume() {
  guestLogin_->SetTouchEnabled(true);
}
