#pragma once

#include <utility>
#include <vector>

#include "game/ui/ui_command.h"
#include "game/ui/ui_id.h"

class BaseUi;

// Stands in for a screen that is not loaded: creates it on its show commands, deletes it on its hide
// commands, passes everything else on, and keeps what the screen must still hear.
class UiProxy : public UiCommandHandler {
 public:
  explicit UiProxy(UiId id) : id_(id) {}

  virtual void Prepare() {}
  virtual void Finalize();
  virtual void LoadUiComplete();
  virtual void BeforeUnLoadUi() {}

  UiId GetUiId() const { return id_; }
  BaseUi* GetBaseUi() const { return screen_; }
  void SetBaseUi(BaseUi* screen) { screen_ = screen; }
  bool CreateUi();
  void DeleteUi();

  // -- What a proxy does on a command that it hears
  void ShowUi(const UiCommand& command);
  void HideUi(const UiCommand& command);
  void PassOn(const UiCommand& command);  // a screen that is still to come gets what is kept for it

 private:
  UiId id_;
  BaseUi* screen_ = nullptr;  // owned by the screen manager, which tells of its end
  std::vector<UiCommand> kept_;
};

// The proxy that most screens have: these commands show it, these hide it, these are kept for it. All others
// the screen hears itself while it is loaded.
class CommandListProxy : public UiProxy {
 public:
  CommandListProxy(UiId id, std::vector<UiCommandType> show, std::vector<UiCommandType> hide,
                   std::vector<UiCommandType> other)
      : UiProxy(id), show_(std::move(show)), hide_(std::move(hide)), other_(std::move(other)) {}
  void Prepare() override;

 private:
  std::vector<UiCommandType> show_, hide_, other_;
};
