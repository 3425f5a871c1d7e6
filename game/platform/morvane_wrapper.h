#pragma once

#include <string>
#include <vector>

#include "game/platform/morvane_types.h"

// Hears what the platform SDK answers, from its making to its end.
class MorvaneEventHandler {
 public:
  MorvaneEventHandler();
  virtual ~MorvaneEventHandler();
  MorvaneEventHandler(const MorvaneEventHandler&) = delete;
  MorvaneEventHandler& operator=(const MorvaneEventHandler&) = delete;
  virtual void HandleMorvaneEventFromBranch(const MorvaneType::MorvaneEventFromBranch&) {}
  virtual void HandleMorvaneSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent&) {}
  virtual void HandleMorvaneEventFromZafton(const MorvaneType::MorvaneEventFromZafton&) {}
};

// The one place where the game talks to the platform SDK, which runs on the Java side.
class MorvaneWrapper {
 public:
  static MorvaneWrapper* sharedMorvaneWrapper();
  static void Release();

  void InitData() {}
  void RegisterMorvaneEventHandler(MorvaneEventHandler* handler);
  void UnregisterMorvaneEventHandler(MorvaneEventHandler* handler);

  std::string GetGameCode();
  std::string GetDeviceID();
  std::string GetMCC();
  std::string GetLanguage();
  std::string GetCountryISO();
  std::string GetAccessToken();
  bool IsBeforeSuccessfulLogin();
  void ShowMorvaneMainUI();
  void RequestBranchGetZone();  // answers through HandleMorvaneEventFromBranch
  void ZaftonLogin();           // answers through HandleMorvaneSessionCallBack
  void ZaftonLogout();
  void ZaftonWithDraw();
  void RequestProfile();  // answers through HandleMorvaneEventFromZafton
  void RequestFriends();

  // The SDK's answers, on the main thread.
  void HandleSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent& event);
  void HandleResponseFromBranch(const MorvaneType::MorvaneEventFromBranch& event);
  void HandleResponseFromZafton(const MorvaneType::MorvaneEventFromZafton& event);

 private:
  template <class Event>
  void Tell(void (MorvaneEventHandler::*hear)(const Event&), const Event& event);

  std::vector<MorvaneEventHandler*> handlers_;
};
