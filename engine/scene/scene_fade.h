#pragma once

#include "engine/draw/texture.h"

namespace engine {

class Renderer;

// The last scene's picture over the next one. It stays until that one has something to show, and fades away.
class SceneFade {
 public:
  void Begin(Ref<Texture> picture);  // upside down, as a frame is copied
  void Update(float dt, bool hasPictureBelow);
  void Draw(Renderer& renderer) const;
  bool IsOpaque() const { return picture_ && opacity_ == 1; }
  void End() { picture_.Reset(); }

 private:
  Ref<Texture> picture_;
  float opacity_ = 0;
};

}  // namespace engine
