#pragma once

#include <string>

#include "engine/draw/atlas.h"
#include "engine/draw/shader_program.h"
#include "engine/scene/node.h"

namespace engine {

struct Insets {
  float left = 0, bottom = 0, right = 0, top = 0;
  friend bool operator==(const Insets&, const Insets&) = default;
};

// A picture whose corners keep their size while its middle stretches to the content size.
class NineSliceSprite : public Node {
 public:
  static Ref<NineSliceSprite> create();
  static Ref<NineSliceSprite> create(const std::string& path);  // corners: a third each
  static Ref<NineSliceSprite> create(const std::string& path, const Rect& sourceRect);  // of this part of it
  static Ref<NineSliceSprite> create(const AtlasFrame& frame);
  NineSliceSprite();

  bool SetPicture(const std::string& path);  // keeps size and, if they were set, the corners
  void SetFrame(const AtlasFrame& frame);
  void SetTexture(Texture* texture);
  void SetInsets(const Insets& pixels);
  void SetShader(ShaderProgram* shader) { shader_ = shader; }
  Size GetPictureSize() const { return frame_.untrimmedSize; }

  bool TakesColor() const override { return true; }
  void Draw(Renderer& renderer) override;

 private:
  AtlasFrame frame_;
  Insets insets_;
  bool insetsSet_ = false;
  Ref<ShaderProgram> shader_;
};

}  // namespace engine
