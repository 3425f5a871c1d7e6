#include "game/app/app_delegate.h"

#include "engine/base/director.h"
#include "engine/scene/scene.h"

namespace {

// Shows an empty scene until the start-up is here.
class AppDelegate : public engine::Application {
 public:
  bool OnLaunched() override {
    engine::Director::Get().RunScene(engine::Scene::create().get());
    return true;
  }
  void OnEnteredBackground() override {}
  void OnEnteringForeground() override {}
};

}  // namespace

std::unique_ptr<engine::Application> MakeApplication() {
  return std::make_unique<AppDelegate>();
}
