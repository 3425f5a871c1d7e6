#pragma once

#include <memory>
#include <string>

#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_id.h"

class VisibilityAnimationManager;

// A screen of the game: a layer built from a layout, which shows and hides itself and hears UI commands.
class BaseUi : public engine::Layer, public BoundLayout, public UiCommandHandler {
 public:
  explicit BaseUi(UiId id);
  ~BaseUi() override;
  bool init() override;

  // Once, after the layout is loaded and the screen knows how it was loaded.
  virtual void Prepare() {}
  // Before the scene unloads its screens.
  virtual void Finalize() {}
  virtual void Show();
  virtual void Hide();
  // Another screen wants to take this one's place. One that has to finish something first returns false, and
  // calls UiManager::NotifyUiHideWorkEnd later.
  virtual bool TryHide();
  // The back key closes a box that the page itself has opened before it leads back; false without one.
  virtual bool TryCloseBox() { return false; }
  virtual void AfterHideAnimationCallback();
  // What the screen's proxy hears reaches it through the proxy, and so once.
  void RegisterHandleCommandType(UiCommandType type) override;

  UiId GetUiId() const { return id_; }
  void OnUiLoaded();
  void SetVisibilityAnimationManager(std::unique_ptr<VisibilityAnimationManager> manager);
  void SetStaticLoadUi(bool isStatic) { staticLoad_ = isStatic; }
  bool IsStaticLoadUi() const { return staticLoad_; }
  static bool CheckNotifyUiShowed(UiId id);
  static void NotifyUiShowed(const std::string& captionId, UiId id);

 private:
  UiId id_;
  std::unique_ptr<VisibilityAnimationManager> visibilityAnimation_;
  bool staticLoad_ = true;
};
