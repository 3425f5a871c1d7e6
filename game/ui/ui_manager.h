#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/app/scene_type.h"
#include "game/data/game_types.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_id.h"

namespace engine {
class TimelineManager;
}
class BaseUi;
class ControlButtonActionFactory;
class GameScene;
class UiProxy;
class UnansweredBoxes;
struct UiConst;

// Loads, shows and switches the screens, and carries the UI commands between them.
class UiManager : public UiCommandSubject, public UiCommandHandler {
 public:
  // The screen of one row of "GameRes/ui.xml".
  struct UiInfo;

  static void Init();
  static void Uninit();
  static UiManager* Get();  // answers from the beginning of Init
  ~UiManager() override;

  // -- Loading: scenes queue their screens, load one a frame and attach them
  int PrepareStaticLoadingUi(SceneType scene);
  int PrepareLoadingUi(SceneType scene);
  bool DoLoading();                  // true when nothing waits any more
  int GetLoadingUiCount() const;     // loaded and not attached yet
  UiId GetLoadingUiId() const;       // whose layout is being read
  UiProxy* GetProxy(UiId id) const;  // of the screen that is being loaded; none for those loaded with a scene
  int GetWaitingUiSize() const;
  void AttachLoadedUiList(GameScene* scene);
  void PrepareUnloadingUi(SceneType scene);
  void DetachWaitingUnloadUiList(GameScene* scene);
  void DropUnattachedUi();  // the logo scene: screens loaded for a lobby that never came
  BaseUi* CreateUiInCurScene(UiId id);
  void DeleteUiInCurScene(UiId id);

  // -- Navigation
  void SetActiveUi(UiId id);
  void BackToBeforeUi();
  void NotifyUiHideWorkEnd(bool proceed);
  bool IsSwitchPending() const;  // another page is wanted, and the active one has still to let go
  bool IsComingBack() const;     // the page that is being shown was left for the active one
  void HandleBackButtonClickEvent();
  UiId GetActiveUiId() const;
  UiId GetPrevActivationUiId() const;
  void ClearActiveUi();
  void ShowLayerUi(UiId id);
  void HideLayerUi();
  void SetTopMostMessageBoxUi(bool topMost);

  // -- Look-ups
  BaseUi* GetUi(UiId id) const;  // the first loaded screen with that id
  template <class T>
  T* GetUi(UiId id) const {
    return dynamic_cast<T*>(GetUi(id));
  }
  bool IsUiVisible(UiId id) const;  // loaded and visible
  int GetUiOriginDepth(UiId id) const;
  engine::TimelineManager* GetAnimationManager(UiId id) const;
  UiId ToUiId(const std::string& name) const;
  std::string ToUiName(UiId id) const;
  std::string GetDescCaptId(UiId id) const;
  UiInfo* GetUiInfoInCurScene(UiId id) const;
  const UiConst& GetConst() const;
  ControlButtonActionFactory& GetButtonActions() const;
  UnansweredBoxes& GetUnansweredBoxes() const;
  void LoadUiConstMSGBoxBtnRes();

  // -- Handed from one screen to the next
  void SetBattleMode(BattleMode mode);
  BattleMode GetBattleMode() const;
  void SetFriendshipRequestFriendId(const std::string& userId, FriendshipRequestType type);
  const std::string& GetFriendshipRequestFriendId() const;
  void SetFriendshipRequestType(FriendshipRequestType type);
  void AskBreakFriendship(const std::string& userId);
  void MakeTutorial(int grade);
  void RemoveTutorial();
  void DoChangeDayProcess() {}

 private:
  struct State;

  UiManager();
  void Start();
  void ReadyLoadUiResource();  // "GameRes/ui.xml"
  void RegisterCommands();
  const UiInfo* FindRow(const std::function<bool(const UiInfo&)>& fits) const;
  const UiInfo* FindLoaded(UiId id) const;

  bool Load(UiInfo& row);
  void UnloadScreen(UiInfo& row);
  void Unload(UiInfo& row);  // the proxy too

  void AskActiveUiToLeave();
  bool ShowUiInCurScene(UiId id);
  void CompleteSwitch(UiId target);
  void CompleteBack();
  UiId PopBackStack();
  bool IsPopupOpen() const;
  void SendAfterCreate(UiId shown);
  void SendAfterBack(UiId shown, UiId left);
  void ShowFriendshipReplyBox();
  void AskSendFriendshipRequest(const DataStream& payload);
  void SendFriendshipRequest();
  void BreakFriendship();
  void RestoreMessageBoxDepth();
  void OpenOwnCardInfo(const UiCommand& command);
  void OpenOtherPlayerCardInfo(const UiCommand& command);
  void OpenCardPromotion(const UiCommand& command);
  void OpenCardSynthesis(const UiCommand& command);
  void OpenEmblemDetail(int emblem);

  std::unique_ptr<State> state_;
};
