#pragma once

#include <string>

#include "engine/draw/atlas.h"
#include "engine/draw/blend.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shader_program.h"
#include "engine/scene/node.h"

namespace engine {

// A picture in the scene.
class Sprite : public Node {
 public:
  static Ref<Sprite> create();  // draws nothing
  static Ref<Sprite> create(Texture* texture);
  static Ref<Sprite> create(const AtlasFrame& frame);
  static Ref<Sprite> create(const std::string& path);  // none when the picture can't be read
  Sprite();

  Texture* GetTexture() const { return texture_.get(); }

  // Shows the whole texture in its own size; none draws nothing.
  virtual void SetTexture(Texture* texture);
  // The same by path; an empty or unreadable one leaves the sprite as it is and gives false.
  bool SetPicture(const std::string& path);
  // Keeps the displayed size: the new texture is scaled into the content size.
  void FitTexture(Texture* texture);
  void SetFrame(const AtlasFrame& frame);
  void SetTextureRect(const Rect& rect, bool rotated, Size untrimmedSize);

  BlendFunction GetBlendFunction() const { return blend_; }
  void SetBlendFunction(BlendFunction blend) { blend_ = blend; }
  ShaderProgram* GetShader() const { return shader_.get(); }
  void SetShader(ShaderProgram* shader) { shader_ = shader; }

  bool IsKind(Kind kind) const override { return kind == Kind::kNode || kind == Kind::kSprite; }
  bool TakesColor() const override { return true; }
  void SetContentSize(Size size) override;
  void Draw(Renderer& renderer) override;

  // The picture's place in the node and in the texture, coloured: what Draw hands to the renderer.
  const Vertex* GetQuad();

 private:
  Ref<Texture> texture_;
  Ref<ShaderProgram> shader_;
  BlendFunction blend_;
  Rect rect_;
  Size untrimmedSize_;
  bool rotated_ = false;

  // Made anew when something of it changed.
  Vertex quad_[4];
  bool quadStale_ = true;
  Color quadColor_;
  uint8_t quadOpacity_ = 0;
};

// Plain groups: the renderer batches by itself.
class SpriteBatchNode : public Node {
 public:
  static Ref<SpriteBatchNode> create(Texture* texture, int capacity = 29);
  Texture* GetTexture() const { return texture_.get(); }
  BlendFunction GetBlendFunction() const { return blend_; }
  void SetBlendFunction(BlendFunction blend) { blend_ = blend; }

 private:
  Ref<Texture> texture_;
  BlendFunction blend_;
};

}  // namespace engine
