#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/layout/node_loader.h"
#include "game/ui/ui_id.h"

enum class UiCommandType : int;
class BaseUi;
class UiProxy;

// Who leads new players, as the screen manager knows him. He lives with the screens, which register him.
class TutorialGuide {
 public:
  virtual ~TutorialGuide() = default;
  virtual void Init() = 0;
  virtual void Uninit() = 0;
  virtual void MakeTutorial(int grade) = 0;
};

// Which class stands behind the name of a screen or widget. Every folder of screens adds its own in one
// function.
class UiRegistry {
 public:
  static UiRegistry& Get();

  // A screen that layouts and "GameRes/ui.xml" name so.
  template <class T>
  void AddScreen(const std::string& name, UiId id) {
    AddScreen(name, id, std::make_unique<engine::LoaderOf<T>>());
  }
  void AddScreen(const std::string& name, UiId id, std::unique_ptr<engine::NodeLoader> loader);
  // A screen that is loaded on demand: these commands show it, these hide it, these are kept for it.
  void AddProxy(UiId id, std::vector<UiCommandType> show, std::vector<UiCommandType> hide,
                std::vector<UiCommandType> kept = {});
  void AddProxy(UiId id, std::function<std::unique_ptr<UiProxy>()> make);
  void SetTutorial(std::function<std::unique_ptr<TutorialGuide>()> make) { makeTutorial_ = std::move(make); }
  // A widget or list inside a screen.
  template <class T>
  void AddWidget(const std::string& name) {
    AddScreen(name, UiId::kEmbedded, std::make_unique<engine::LoaderOf<T>>());
  }
  void AddWidget(const std::string& name, std::unique_ptr<engine::NodeLoader> loader) {
    AddScreen(name, UiId::kEmbedded, std::move(loader));
  }

  UiId FindId(const std::string& name) const;         // kNone when nobody registered it
  std::unique_ptr<UiProxy> MakeProxy(UiId id) const;  // none for screens without one
  std::unique_ptr<TutorialGuide> MakeTutorial() const { return makeTutorial_ ? makeTutorial_() : nullptr; }

 private:
  UiRegistry() = default;

  std::map<std::string, UiId> ids_;
  std::map<UiId, std::function<std::unique_ptr<UiProxy>()>> proxies_;
  std::function<std::unique_ptr<TutorialGuide>()> makeTutorial_;
};

// One function per folder; the screen manager calls them all while it starts.
void RegisterUiClasses();          // game/ui
void RegisterStartScreens();       // game/screens/start
void RegisterBattlePrepScreens();  // game/screens/battle_prep
void RegisterBattleScreens();      // game/screens/battle
void RegisterCollectionScreens();  // game/screens/collection
void RegisterShopScreens();        // game/screens/shop
void RegisterSocialScreens();      // game/screens/social
