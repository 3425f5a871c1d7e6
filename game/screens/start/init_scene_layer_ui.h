/*
 * Declares the start-up screen as one object with five roles: a UI, the start-up layer and three
 * kinds of event handler. Its public calls, apart from the constructor, are overrides of those
 * bases, so a signature can't be changed here alone. The private steps share the state kept in the
 * fields at the end. Steps that take a float dt have the shape of a timer callback, like those
 * IntroUi hands to ScheduleOnce.
 */
#pragma once

#include <array>
#include <functional>
#include <string>

#include "engine/draw/progress_timer.h"
#include "engine/storage/languages.h"
#include "game/app/notification_node.h"
#include "game/app/start_up_layer.h"
#include "game/net/patch/patch_manager.h"
#include "game/net/server/server_connector.h"
#include "game/platform/morvane_wrapper.h"
#include "game/screens/start/loading_tips.h"
#include "game/ui/base_ui.h"

class MessageBoxUiInInitScene;
// With the underlying type fixed, the enum can be passed by value before its values are known; its
// definition has to name int as well.
enum class MessageBoxButtonKind : int;

// The road from the logo to the lobby: zone, redirect, notice, version, patch, login, loading. Each step
// begins the next one; what goes wrong is told in a box whose button leads on.
class InitSceneLayerUi : public BaseUi,
                         public StartUpLayer,
                         public ServerConnectionHandler,
                         public ResumeHandler,
                         public MorvaneEventHandler {
 public:
  InitSceneLayerUi();
  // messageBox_ refers to a type that is merely declared in this header, so the destructor's body
  // belongs where the full type is known.
  ~InitSceneLayerUi() override;
  bool init() override;

  // -- The scene
  void SetMessageBox(BaseUi* box) override;
  void SetArgument(const std::string& id, const std::string& password) override;
  // Takes effect when loginWay_ is next read; no step is restarted by it. Without a call the way
  // stays kPlatform.
  void SetLoginWay(LoginWay way) override { loginWay_ = way; }
  void InitialHide() override;
  void StartAnimation(engine::TimelineManager* timeline) override;
  void Show() override;
  // Changes the visibility and nothing else: BaseUi::Hide isn't called, unlike in IntroUi.
  void Hide() override { SetVisible(false); }

  // -- The road
  void RequestRedirect() override;
  void TryCheckClientBinaryVersion() override;
  void ReadyLogin() override;
  void ShowMessageBoxCheckServer(const std::string& title, const std::string& content,
                                 const std::string& link) override;
  void ShowMessageBoxRetryRequest(UiCommandType reply) override;
  void ShowMessageBoxUrgentNoticeError(int code, const std::string& type) override;
  void ShowMessageBoxImageNoticeError() override;
  void ShowZaftonErrorMessageBox(int kind, int code, const std::string& message, UiCommandType reply,
                                 const std::string& buttonPicture) override;

  // -- Who answers
  void HandleResponse(const engine::HttpReply& reply) override;
  void HandleMorvaneEventFromBranch(const MorvaneType::MorvaneEventFromBranch& event) override;
  void HandleMorvaneSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent& event) override;
  void HandleMorvaneEventFromZafton(const MorvaneType::MorvaneEventFromZafton& event) override;
  void OnResume() override;

 private:
  // Private, since a virtual call from the base reaches these and users of this class have no need
  // to.
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void KakaoLoginBtnSelector();
  void ZaftonLogoutBtnSelector();
  void GuestLoginBtnSelector();

  void ChooseLanguage();
  void AskForZone();
  void TryUrgentNotice();
  void UpdateResourceFiles();
  void NextResourceUpdateComplete(float dt);
  bool TryLoadResourceConfig();
  void InitAndLoadUiResource();
  void LoadUiResourceStepByStep(float dt);
  void StartLobbySceneUiLoading();
  void LobbySceneUiLoading(float dt);
  void ActoinTips(float dt);
  void SetWaitTip();
  void OnLoginFinished();
  void Relogin();

  // The patcher's reports
  void NotifyFileUpdateState(FileUpdateState state);
  void NotifyFileUpdateProgress(float percent);
  void NotifyResourceUpdateStepPercent(float percent);

  void ShowBox(const std::string& title, const std::string& content, UiCommandType reply,
               const std::string& buttonPicture);
  void ShowErrorBox(const char* contentId, UiCommandType reply, const char* button);
  void ShowClientErrorBox(int kind);
  void CallBackMessageBox(UiCommandType reply, MessageBoxButtonKind button);

  void SetStatus(const std::string& text);
  void SetStatusVisible(bool visible);
  void SetBarVisible(bool visible);
  void SetPatchLabelVisible(bool visible);
  void SetGuestLoginShown(bool shown);
  void MakeProgressBar();

  Ref<engine::TextLabel> statusLabel_, versionLabel_, patchLabel_;
  Ref<engine::Sprite> loadingBox_, barPicture_, barBackground_, gameRating_;
  // One slot for each entry of kLanguages, sized at compile time, so a language added there widens
  // this array too.
  std::array<Ref<engine::Node>, engine::kLanguages.size()> logos_;
  Ref<engine::ControlButton> kakaoLogin_, kakaoLogout_, guestLogin_;
  Ref<engine::ProgressTimer> bar_;
  // SetMessageBox gets a plain BaseUi, so keeping the box here takes a cast down to this type.
  Ref<MessageBoxUiInInitScene> messageBox_;

  LoginWay loginWay_ = LoginWay::kPlatform;
  std::string testId_, testPassword_;
  std::string noticeLink_;
  float lastPercent_ = 0;
  int queuedScreens_ = 0;
  // LoadingTips has no default constructor, so the constructor of this class must pass the highest
  // number: 4 means five tips, 0 to 4. The record of shown tips lives in this object, so a new
  // screen starts a new round.
  LoadingTips tips_;
  bool reloginRequested_ = false;
  bool preloadStarted_ = false, preloadFinished_ = false;
};
