#pragma once

#include "engine/base/object.h"

class WebView;

// Keeps what lives longer than a scene: the game tables, the lobby session and the battle session from the
// start-up to the next logo scene, the web view and two notes for the next start as long as the game runs.
class ContextManager {
 public:
  static void Init();
  static void Uninit();
  static ContextManager& Get();

  // The contexts of a run; doing either twice does nothing.
  static void InitContexts();
  static void UninitContexts();
  static void ExitGame();

  // The player is logged in through the platform.
  void SetZaftonLoginFlag(bool loggedIn) { zaftonLogin_ = loggedIn; }
  bool GetZaftonLoginFlag() const { return zaftonLogin_; }
  // The way back to the logo scene that is under way comes from a change of language.
  void SetRestartGameByLanguageChange(bool restart) { restartByLanguageChange_ = restart; }
  bool GetRestartGameByLanguageChange() const { return restartByLanguageChange_; }
  WebView* GetWebView() const;  // none before Init

 private:
  ContextManager() = default;

  bool contextsCreated_ = false;
  bool zaftonLogin_ = false;
  bool restartByLanguageChange_ = false;
  Ref<engine::Object> webView_;
};
