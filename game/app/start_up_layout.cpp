/*
 * Reads the screens shown before the lobby, choosing the folder by window shape, and removes them
 * again.
 */
#include "game/app/start_up_layout.h"

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"

namespace {

constexpr const char* kTallFolder = "Graphics/InitScene/CCB/1_67/";
constexpr const char* kWideFolder = "Graphics/InitScene/CCB/1_5/";

Ref<BaseUi> Read(const std::string& path, Ref<engine::TimelineManager>* timeline) {
  engine::LayoutOptions options;
  options.manager = timeline;
  Ref<engine::Node> root = engine::ReadLayout(path, options);
  // Gives null both when nothing was read and when the root is no BaseUi; callers must check for
  // it.
  Ref<BaseUi> screen = dynamic_cast<BaseUi*>(root.get());
  if (!screen) engine::LogProblem("\"%s\" is no start-up screen", path.c_str());
  return screen;
}

}  // namespace

Ref<BaseUi> ReadStartUpLayout(const std::string& name, Ref<engine::TimelineManager>* timeline) {
  // A window of 768 by 1024 has the ratio 0.75 and counts as wide, one of 1080 by 1920 has 0.5625
  // and counts as tall.
  const engine::Size window = engine::GetWindowSize();
  // "At least": screens of "GameRes/ui.xml" are wide only above this ratio.
  const bool wide = window.width / window.height >= 0.61f;
  return Read((wide ? kWideFolder : kTallFolder) + name, timeline);
}

Ref<BaseUi> ReadStartUpMessageBox() {
  return Read(std::string(kTallFolder) + "message_box_init_scene.ccbi", nullptr);
}

// Empties the caller's reference, so a second call does nothing. The purge is requested last,
// after that reference has been given up.
void RemoveStartUpScreen(Ref<BaseUi>& screen) {
  if (!screen) return;
  screen->Hide();
  screen->Finalize();
  screen->DetachFromParent();
  screen.Reset();
  engine::Director::Get().SetPurgeTextures();
}
