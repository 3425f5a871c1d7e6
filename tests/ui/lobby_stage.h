/*
 * Builds a lobby for tests to run in: a temporary resource folder, a running scene and fake
 * screens that do what a script says. What screens and listeners go through is written as text
 * into one shared list, which a test takes with TakeEvents and compares. A test with fake screens
 * calls AddFake, fills in scripts by id and then calls Enter; the constructor has emptied scripts
 * and events before that. Frames run when Step is called, so time stands still between steps.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/file_cache.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/app/game_scene.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_registry.h"
#include "tests/support/temporary_folder.h"

// What a fake screen does, and what it went through.
struct Script {
  std::function<void(BaseUi*)> onShow, onHide;
  std::function<void(BaseUi*, const UiCommand&)> onCommand;
  std::function<void()> onEnd;
  bool leavesAtOnce = true;
};
inline std::map<UiId, Script> scripts;
inline std::vector<std::string> events;

inline std::string Name(UiId id) {
  return std::to_string(static_cast<int>(id));
}

// A screen of nothing but its script.
template <UiId id>
class FakeUi : public BaseUi {
 public:
  FakeUi() : BaseUi(id) {}
  ~FakeUi() override {
    events.push_back(Name(id) + " ends");
    // The action is copied before it runs, so it stays alive even if it changes or clears scripts.
    // A screen without a script gets an empty one from the lookup.
    if (auto act = scripts[id].onEnd) act();
  }
  void Prepare() override {
    if (IsStaticLoadUi()) RegisterHandleCommandType(UiCommandType::kShowMail);
  }
  void Finalize() override { events.push_back(Name(id) + " finalized"); }
  void Show() override {
    BaseUi::Show();
    events.push_back(Name(id) + " shown");
    if (auto act = scripts[id].onShow) act(this);
  }
  void Hide() override {
    BaseUi::Hide();
    events.push_back(Name(id) + " hidden");
    if (auto act = scripts[id].onHide) act(this);
  }
  // With leavesAtOnce off the base class is not asked at all, and the answer is no.
  bool TryHide() override { return scripts[id].leavesAtOnce && BaseUi::TryHide(); }
  void HandleUiCommand(const UiCommand& command) override {
    events.push_back(Name(id) + " hears " + std::to_string(command.Payload().Take<int>()));
    if (auto act = scripts[id].onCommand) act(this, command);
  }

 private:
  void Bind(LayoutBinder&) override {}
};

// What a Listener notes of a command, as far as its values are numbers.
inline std::string Heard(UiCommandType type, const std::vector<int>& values = {}) {
  // Type 12 with the values 3 and 4 gives "12: 3 4", and without values "12:".
  std::string text = std::to_string(static_cast<int>(type)) + ":";
  for (int value : values) text += " " + std::to_string(value);
  return text;
}

// Notes the values of one command.
class Listener : public UiCommandHandler {
 public:
  explicit Listener(UiCommandType type) { RegisterHandleCommandType(type); }
  void HandleUiCommand(const UiCommand& command) override {
    // Reads the payload as whole numbers of four bytes, so it suits commands that carry nothing
    // else; of five bytes the last would be left out.
    std::vector<int> values(command.Payload().GetLength() / 4);
    for (int& value : values) value = command.Payload().Take<int>();
    events.push_back(Heard(command.Type(), values));
  }
};

// A running lobby scene with a screen manager, on layouts of its own.
class LobbyStage : public testing::Test {
 protected:
  LobbyStage() {
    engine::SetResourceFolder(folder_);
    engine::SetWritableFolder(folder_ + "writable/");
    engine::SetPrivateFolder(folder_ + "private/");
    // The cache may still hold files of the test before, under the same names but from another
    // folder.
    engine::FileCache::Get().Purge();
    engine::SetProblemListener([this](const std::string& line) { problems_.push_back(line); });
    director_.SetFrameSize(640, 1138);
    director_.SetDesignSize(640, 1138);
    CommonContext::Init();
    scene_ = MakeRef<GameScene>(SceneType::kLobby);
    director_.RunScene(scene_.get());
    Step();
    scripts.clear();
    events.clear();
  }
  ~LobbyStage() override {
    // Also runs after a derived fixture has already ended the manager, or when a test did not
    // start it. The problem listener is removed last: it points to this object and should still
    // hear the steps before.
    UiManager::Uninit();
    director_.ReplaceScene(engine::Scene::create().get());
    scene_ = nullptr;
    Step();
    CommonContext::Uninit();
    engine::SetProblemListener(nullptr);
  }

  void Step(int frames = 1) {
    while (frames-- > 0) director_.Frame(1 / 60.f);
  }
  void Write(const std::string& name, const std::string& text) { temporary_.Write(name, text); }
  template <UiId id>
  void AddFake(const std::string& name) {
    UiRegistry::Get().AddScreen<FakeUi<id>>(name, id);
    // The only element of the layout bears the name under which the screen is registered, so that
    // reading the file builds this screen.
    Write(name + ".ccbi", "<" + name + "/>");
  }
  // Loads the lobby's screens as scenes do.
  void Enter() {
    UiManager::Get()->PrepareLoadingUi(SceneType::kLobby);
    // Loads without running frames: DoLoading is called until it reports the end.
    while (!UiManager::Get()->DoLoading()) {
    }
    UiManager::Get()->AttachLoadedUiList(scene_.get());
    events.clear();
  }
  void Leave() {
    UiManager::Get()->PrepareUnloadingUi(SceneType::kLobby);
    UiManager::Get()->DetachWaitingUnloadUiList(scene_.get());
  }
  static std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }

  engine::Director& director_ = engine::Director::Get();
  Ref<GameScene> scene_;
  std::vector<std::string> problems_;
  const TemporaryFolder temporary_;
  const std::string& folder_ = temporary_.GetPath();
};
