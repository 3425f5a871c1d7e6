#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/layout/node_loader.h"
#include "game/ui/ui_id.h"

class BaseUi;
class UiProxy;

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
  void AddProxy(UiId id, std::function<std::unique_ptr<UiProxy>()> make);
  // A widget or list inside a screen.
  template <class T>
  void AddWidget(const std::string& name) {
    AddScreen(name, UiId::kEmbedded, std::make_unique<engine::LoaderOf<T>>());
  }
  void AddWidget(const std::string& name, std::unique_ptr<engine::NodeLoader> loader) {
    AddScreen(name, UiId::kEmbedded, std::move(loader));
  }

  UiId FindId(const std::string& name) const;  // kNone when nobody registered it
  std::unique_ptr<UiProxy> MakeProxy(UiId id) const;

 private:
  UiRegistry() = default;
};

// One function per folder; the screen manager calls them all while it starts.
void RegisterUiClasses();          // game/ui
void RegisterStartScreens();       // game/screens/start
void RegisterBattlePrepScreens();  // game/screens/battle_prep
void RegisterCollectionScreens();  // game/screens/collection
void RegisterShopScreens();        // game/screens/shop
void RegisterSocialScreens();      // game/screens/social
