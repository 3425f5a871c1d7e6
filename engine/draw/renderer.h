#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/draw/blend.h"
#include "engine/draw/image.h"
#include "engine/draw/quad.h"

namespace engine {

class ShaderProgram;
class Texture;

// Draws a frame. Pictures that are drawn before anybody can see them, outside the window or at no opacity,
// are unpacked a large one a frame.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  // The transform from the node being drawn to the window; DrawTree keeps it.
  void SetTransform(const Transform& transform) { transform_ = transform; }
  const Transform& GetTransform() const { return transform_; }
  // Of everything that is drawn until it changes; DrawTree keeps it.
  void SetGroupOpacity(uint8_t opacity) { groupOpacity_ = opacity; }
  uint8_t GetGroupOpacity() const { return groupOpacity_; }
  // Pixels of the frame for one point of the window.
  float GetPixelsPerPoint() const { return pixelsPerPoint_; }
  Vec2 SnapToPixel(Vec2 windowPoint) const;

  void DrawQuads(const Vertex* vertices, int quadCount, Texture* texture, BlendFunction blend = kBlendNormal,
                 ShaderProgram* shader = nullptr);
  void FillRect(const Rect& rect, Color color, uint8_t opacity);

  // Only what lies in the box is drawn until PopClip; boxes nest by intersection. In window coordinates.
  void PushClip(const Rect& windowBox);
  void PopClip();

  void BeginFrame();
  void EndFrame();
  Ref<Texture> EndFrameAsTexture();  // upside down; none without a window
  void SetBorderColor(Color color) { borderColor_ = color; }
  // Frames at which nobody looks are collected like any other, but light no pixel.
  void SetSeen(bool seen) { seen_ = seen; }
  int GetDrawCallCount() const;
  // Some that were drawn outside the window or at no opacity are still packed, and come in the next frames.
  bool LacksPictures() const { return lacksPictures_; }
  std::optional<Image> ReadPicture() const;  // what was drawn last; none without a window
  void ReleaseTextures();                    // at the game's end

 private:
  bool IsSeen(const Vertex* vertices, int quadCount) const;
  void ClearFrame() const;
  void DrawAll();

  Transform transform_;
  float pixelsPerPoint_ = 1;
  uint8_t groupOpacity_ = 255;
  Color borderColor_{0, 0, 0};  // round the window
  bool lacksPictures_ = false;
  bool seen_ = true;
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
