/*
 * Finds a gallery scene by name, builds it and hands it to the director. Show looks the name up in
 * kScenes or takes it as a battle name, starts an empty application if none is running, and lets
 * the build function fill a fresh scene.
 */
#include "tests/gallery/gallery.h"

#include <algorithm>

#include "engine/base/application.h"
#include "engine/base/director.h"
#include "game/app/app_delegate.h"
#include "game/app/game_scene.h"

namespace gallery {
namespace {

using namespace engine;

// Both Show and GetNames read this table, so a new row is enough to make a scene known and listed.
constexpr struct {
  const char* name;
  void (*build)(Scene*);
} kScenes[] = {
    {"coordinates", BuildCoordinates},  {"scenes", BuildScenes},   {"clocks", BuildClocks},
    {"drawing", BuildDrawing},          {"layouts", BuildLayouts}, {"sequences", BuildSequences},
    {"touches", BuildTouches},          {"typing", BuildTyping},   {"outside", BuildOutside},
    {"endings", BuildEndings},          {"boxes", BuildBoxes},     {"widgets", BuildWidgets},
    {"summons", BuildSummons},          {"parts", BuildParts},     {"battle_pictures", BuildBattlePictures},
    {"battle_looks", BuildBattleLooks},
};

// Runs the engine without a game.
class EmptyApplication : public Application {
 public:
  bool OnLaunched() override { return true; }
  void OnEnteredBackground() override {}
  void OnEnteringForeground() override {}
};

void LaunchEngine(Size frameSize) {
  Director& director = Director::Get();
  // An application that is already there keeps its sizes; otherwise they are set before the
  // launch.
  if (director.GetApplication()) return;
  director.SetFrameSize(frameSize.width, frameSize.height);
  Size design = GetDesignSize(frameSize);
  director.SetDesignSize(design.width, design.height);
  director.Launch(std::make_unique<EmptyApplication>());
}

// "battle/ID" shows one entity of the battle.
constexpr std::string_view kArena = "battle";

}  // namespace

bool Show(const std::string& name, Size frameSize) {
  const bool isArena = name == kArena || name.starts_with("battle/");
  auto entry = std::find_if(std::begin(kScenes), std::end(kScenes),
                            [&](const auto& scene) { return name == scene.name; });
  // An unknown name is turned away before the engine or the shown scene is touched.
  if (entry == std::end(kScenes) && !isArena) return false;
  LaunchEngine(frameSize);
  Ref<Scene> scene = MakeRef<GameScene>(SceneType::kLobby);  // so that a page can open screens
  if (isArena) {
    // The ID starts after "battle/", at 7. Plain "battle" has only 6 characters, and substr(7)
    // would throw, so min makes it substr(6), which is empty.
    BuildBattle(scene.get(), name.substr(std::min(kArena.size() + 1, name.size())));
  } else {
    entry->build(scene.get());
  }
  Director::Get().RunScene(scene.get());
  return true;
}

std::vector<std::string> GetNames() {
  std::vector<std::string> names;
  for (const auto& entry : kScenes) names.push_back(entry.name);
  // A hint for the reader, not a name that Show would find.
  names.push_back("battle[/ENTITY_TEMPLATE]");
  return names;
}

}  // namespace gallery
