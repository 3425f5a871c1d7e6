#pragma once

namespace engine {

// The game, as the engine sees it. The director owns it and destroys it after the last scene.
class Application {
 public:
  virtual ~Application() = default;
  virtual bool OnLaunched() = 0;
  virtual void OnEnteredBackground() = 0;
  virtual void OnEnteringForeground() = 0;
};

}  // namespace engine
