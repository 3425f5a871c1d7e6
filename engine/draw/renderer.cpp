/*
 * Collects the quads of a frame on the CPU and draws them with OpenGL ES in one go at its end.
 * BeginFrame measures the frame and resets the transform, clip and group opacity; DrawQuads then
 * applies these three to each batch as they stand at that moment and files it by page, shader,
 * blend and clip. EndFrame or EndFrameAsTexture sorts what was filed, uploads it as one vertex
 * buffer, issues the calls and empties the collection. Positions are in window points until
 * DrawAll's matrix and SetScissor turn them into the frame, both centring the window in the same
 * way.
 */
#include "engine/draw/renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <span>
#include <vector>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/draw/draw_calls.h"
#include "engine/draw/gl_name.h"
#include "engine/draw/shader_program.h"
#include "engine/draw/texture.h"

namespace engine {
namespace {

// Bytes in a frame, after which pictures that nobody sees yet wait.
constexpr size_t kMostUnpackedUnseen = 2'000'000;

}  // namespace

struct Renderer::State {
  DrawCalls calls;
  // DrawQuads adds to it and both ways of ending a frame empty it, after drawing. Only a repeat of
  // the last entry is left out, so a texture may be in it several times.
  std::vector<Ref<Texture>> textures;  // what the calls show must stay until they are drawn
  Rect clip;
  // The clips that PushClip replaced, innermost last.
  std::vector<Rect> outerClips;
  int drawCalls = 0;
  // The frame is in pixels, the window in points. Both are read in BeginFrame and stay fixed until
  // the next one, so collecting and drawing agree.
  Size frame, window;
  size_t unpackedBefore = 0;
  Ref<Texture> white;
  GlName vertexBuffer, indexBuffer;

  void BindBuffers(std::span<const Vertex> vertices);
  void SetScissor(const Rect& clip, float pixelsPerPoint) const;
};

Renderer::Renderer() : state_(std::make_unique<State>()) {}
// Here and not in the header, because unique_ptr needs the whole of State to delete it.
Renderer::~Renderer() = default;

// -- Collecting

void Renderer::BeginFrame() {
  State& state = *state_;
  state.frame = Director::Get().GetFrameSize();
  state.window = GetWindowSize();
  state.clip = {0, 0, state.window.width, state.window.height};
  state.outerClips.clear();
  // The smaller ratio, so that the whole window fits. A frame of 1000 by 600 pixels and a window
  // of 300 by 200 points give min(3.33, 3) = 3, which leaves 50 pixels free on the left and on the
  // right.
  pixelsPerPoint_ =
      std::min(state.frame.width / state.window.width, state.frame.height / state.window.height);
  transform_ = {};
  groupOpacity_ = 255;
  lacksPictures_ = false;
  // DrawQuads measures against this what the frame has unpacked so far.
  state.unpackedBefore = Texture::GetUnpackedSize();
}

void Renderer::DrawQuads(const Vertex* vertices, int quadCount, Texture* texture, BlendFunction blend,
                         ShaderProgram* shader) {
  // The index buffer reaches no further than kMostQuads, so larger batches are cut up. The loop
  // leaves at most that many quads, which the rest of the method handles.
  for (; quadCount > DrawCalls::kMostQuads;
       quadCount -= DrawCalls::kMostQuads, vertices += 4 * DrawCalls::kMostQuads)
    DrawQuads(vertices, DrawCalls::kMostQuads, texture, blend, shader);
  if (quadCount <= 0) return;
  if (!texture) {
    // One white pixel leaves the vertex colours as they are, so plain areas go through the same
    // shader as pictures.
    if (!state_->white) state_->white = Texture::FromPixels("\xff\xff\xff\xff", 1, 1);
    texture = state_->white.get();
  }
  State& state = *state_;
  // Held before anything else happens to it, since the caller may let go of the texture before the
  // frame is drawn.
  if (state.textures.empty() || state.textures.back() != texture) state.textures.emplace_back(texture);
  // What nobody sees yet comes a large picture a frame, so that it is there when it is seen.
  if (!texture->HasPlace() && Texture::GetUnpackedSize() - state.unpackedBefore > kMostUnpackedUnseen &&
      !IsSeen(vertices, quadCount)) {
    // Tells the caller that another frame is needed; the quads are left out of this one, which
    // nobody can notice.
    lacksPictures_ = true;
    return;
  }
  // Comes before the test for opacity, so that a picture in an invisible group gets its place on a
  // page in advance.
  const PagePlace& place = texture->GetPlace();
  if (groupOpacity_ == 0) return;
  // What covers nothing adds its light, and can be drawn together with the rest.
  const bool isLight = blend == kBlendAdditive && !shader;
  // With premultiplied colours, normal blending keeps the share of the background that alpha does
  // not cover. An alpha of 0 keeps all of it and adds the colour, which is what additive blending
  // does: 200, 100, 0, 255 is stored as 200, 100, 0, 0. A shader of the caller's own might use the
  // alpha otherwise, so its blend stays.
  if (isLight) blend = kBlendNormal;
  Vertex* out = state.calls.Add(quadCount, {&place.GetPage(), shader, blend, state.clip});
  const Transform transform = transform_;
  // Texture coordinates count within the texture, but the page is what gets bound. With a box that
  // starts at 0.25 and is 0.5 wide, a u of 0.5 becomes 0.25 + 0.5 * 0.5 = 0.5.
  const Rect onPage = place.GetBoxOnPage();
  for (int i = 0; i < 4 * quadCount; ++i) {
    const Vertex vertex = vertices[i];
    out[i] = {transform.Apply(vertex.position),
              vertex.r,
              vertex.g,
              vertex.b,
              vertex.a,
              onPage.x + vertex.u * onPage.width,
              onPage.y + vertex.v * onPage.height};
  }
  if (groupOpacity_ != 255) {
    for (int i = 0; i < 4 * quadCount; ++i) {  // all four parts: the colours are premultiplied
      // The product is an int, so it can't overflow the byte: 200 at a group opacity of 128 gives
      // 25600 / 255 = 100.
      for (uint8_t* part : {&out[i].r, &out[i].g, &out[i].b, &out[i].a}) *part = *part * groupOpacity_ / 255;
    }
  }
  if (isLight) {
    for (int i = 0; i < 4 * quadCount; ++i) out[i].a = 0;
  }
}

// Goes by the box round the quads in window points, so the transform and the clip must already be
// those of the node being drawn.
bool Renderer::IsSeen(const Vertex* vertices, int quadCount) const {
  return groupOpacity_ > 0 && state_->clip.Intersects(GetBox(vertices, quadCount, transform_));
}

Vec2 Renderer::SnapToPixel(Vec2 point) const {
  const auto snap = [this](float coordinate, float windowLength, float frameLength) {
    // The border beside the window need not be a whole number of pixels, so it takes part in the
    // rounding. With 3 pixels to a point, a window 300 wide in a frame 1001 wide has an edge of
    // 50.5; point 10 lies at pixel 80.5, goes to 81 and comes back as 30.5 / 3 = 10.17.
    const float edge = (frameLength - windowLength * pixelsPerPoint_) / 2;
    return (std::round(coordinate * pixelsPerPoint_ + edge) - edge) / pixelsPerPoint_;
  };
  return {snap(point.x, state_->window.width, state_->frame.width),
          snap(point.y, state_->window.height, state_->frame.height)};
}

void Renderer::ReleaseTextures() {
  state_->white.Reset();
}

void Renderer::FillRect(const Rect& rect, Color color, uint8_t opacity) {
  if (opacity == 0) return;
  Vertex quad[4];
  // The texture size of 1 by 1 matches the white pixel that DrawQuads puts in for a null texture.
  // The rectangle goes through the current transform like any other quad.
  SetQuad(quad, rect, {0, 0, 1, 1}, false, {1, 1});
  SetQuadColor(quad, color, opacity);
  DrawQuads(quad, 1, nullptr);
}

void Renderer::PushClip(const Rect& windowBox) {
  state_->outerClips.push_back(state_->clip);
  // Intersecting means that an inner box can only narrow the outer one.
  state_->clip = Intersect(windowBox, state_->clip);
}

void Renderer::PopClip() {
  // A pop without a push leaves the clip alone.
  if (state_->outerClips.empty()) return;
  state_->clip = state_->outerClips.back();
  state_->outerClips.pop_back();
}

// -- Drawing

void Renderer::EndFrame() {
  State& state = *state_;
  // Taken before the calls are cleared, and for unseen frames too.
  state.drawCalls = static_cast<int>(state.calls.GetCalls().size());
  if (seen_ && HasGl()) {
    DrawAll();
    glFlush();  // without a screen nothing else does, and the driver would keep every frame
  }
  state.calls.Clear();
  state.textures.clear();
}

Ref<Texture> Renderer::EndFrameAsTexture() {
  State& state = *state_;
  const bool isPossible = HasGl() && state.frame.width > 0;
  // Draws whether or not the frame is marked as seen, since its result is the texture. The copy
  // below reads the frame, so it has to come after this.
  if (isPossible) DrawAll();
  state.calls.Clear();
  state.textures.clear();
  if (!isPossible) return nullptr;
  return Texture::FromFrame(static_cast<int>(state.frame.width), static_cast<int>(state.frame.height));
}

void Renderer::State::BindBuffers(std::span<const Vertex> vertices) {
  // The indices are the same for every frame, so they are filled in only when the buffers have to
  // be made, the first time or once their names are no longer alive.
  if (!vertexBuffer.IsAlive()) {
    unsigned names[2];
    glGenBuffers(2, names);
    vertexBuffer = GlName::Of(names[0]);
    indexBuffer = GlName::Of(names[1]);
    std::vector<uint16_t> indices;
    indices.reserve(6 * DrawCalls::kMostQuads);
    // Two triangles for each quad, sharing the edge between bottom right and top left: the second
    // quad gets 4, 5, 6, 6, 5, 7. The highest index, 4 * kMostQuads - 1, must fit into 16 bits.
    for (int first = 0; first < 4 * DrawCalls::kMostQuads; first += 4)
      for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.name);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof indices[0], indices.data(), GL_STATIC_DRAW);
  }
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer.name);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.name);
  glBufferData(GL_ARRAY_BUFFER, vertices.size_bytes(), vertices.data(), GL_STREAM_DRAW);
  for (int attribute :
       {ShaderProgram::kPositionAttribute, ShaderProgram::kColorAttribute, ShaderProgram::kTexCoordAttribute})
    glEnableVertexAttribArray(attribute);
}

// Rounds the edges and takes the width from them, instead of rounding the width, so that boxes
// which touch in points also touch in pixels. In a frame 1000 wide with a window of 300 at 3
// pixels to a point, 10 becomes 500 + (10 - 150) * 3 = 80.
void Renderer::State::SetScissor(const Rect& clip, float pixelsPerPoint) const {
  const auto toPixel = [pixelsPerPoint](float point, float windowLength, float frameLength) {
    return static_cast<int>(std::lround(frameLength / 2 + (point - windowLength / 2) * pixelsPerPoint));
  };
  const int x = toPixel(clip.x, window.width, frame.width);
  const int y = toPixel(clip.y, window.height, frame.height);
  // OpenGL refuses a negative size, so an empty clip becomes one of 0 and shows nothing.
  glScissor(x, y, std::max(0, toPixel(clip.MaxX(), window.width, frame.width) - x),
            std::max(0, toPixel(clip.MaxY(), window.height, frame.height) - y));
}

// The window begins black, whatever lies round it.
void Renderer::ClearFrame() const {
  const State& state = *state_;
  const auto fill = [](Color color) {
    glClearColor(color.r / 255.f, color.g / 255.f, color.b / 255.f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  };
  // glClear keeps to the scissor box. The first fill therefore needs the test off to reach the
  // borders, the second needs it on to stay inside the window; it then stays on for the draw
  // calls.
  glDisable(GL_SCISSOR_TEST);
  fill(borderColor_);
  glEnable(GL_SCISSOR_TEST);
  state.SetScissor({0, 0, state.window.width, state.window.height}, pixelsPerPoint_);
  fill({0, 0, 0});
}

void Renderer::DrawAll() {
  State& state = *state_;
  // Before the test for vertices, so that an empty frame is cleared as well.
  ClearFrame();
  const std::span<const Vertex> vertices = state.calls.Sort();
  if (vertices.empty()) return;
  ShaderProgram* standard = ShaderCache::Get().GetDefault();
  // Rebuilds the program inside the same object, so `standard` remains valid.
  if (!standard->GetGlName()) ShaderCache::Get().ReloadDefaults();
  state.BindBuffers(vertices);
  glViewport(0, 0, static_cast<int>(state.frame.width), static_cast<int>(state.frame.height));
  glEnable(GL_BLEND);
  glActiveTexture(GL_TEXTURE0);

  // From window points to the frame, letterboxed.
  const float scaleX = 2 * pixelsPerPoint_ / state.frame.width;
  const float scaleY = 2 * pixelsPerPoint_ / state.frame.height;
  const float x = -scaleX * state.window.width / 2, y = -scaleY * state.window.height / 2;
  // Column by column, as OpenGL wants it, with the shift in the last line. For 1000 pixels, 300
  // points and 3 pixels to a point, scaleX is 0.006 and x is -0.9: the window runs from -0.9 to
  // 0.9.
  const float matrix[16] = {scaleX, 0,      0, 0,  //
                            0,      scaleY, 0, 0,  //
                            0,      0,      1, 0,  //
                            x,      y,      0, 1};
  // Starts empty in each frame: setting a uniform elsewhere changes the program in use, and the
  // matrix may differ from the last frame's. Each program has a matrix of its own, so it is set at
  // every change.
  ShaderProgram* current = nullptr;
  for (const DrawCalls::Call& call : state.calls.GetCalls()) {
    if (!call.kind.page->GetGlName()) continue;
    ShaderProgram* shader =
        call.kind.shader && call.kind.shader->GetGlName() ? call.kind.shader.get() : standard;
    if (shader != current) {
      current = shader;
      glUseProgram(shader->GetGlName());
      glUniformMatrix4fv(shader->GetMatrixLocation(), 1, GL_FALSE, matrix);
    }
    glBindTexture(GL_TEXTURE_2D, call.kind.page->GetGlName());
    glBlendFunc(call.kind.blend.source, call.kind.blend.destination);
    state.SetScissor(call.kind.clip, pixelsPerPoint_);
    const auto offsetOf = [&](size_t member) {
      // The indices begin at 0 for every call, so the attributes are moved to its first vertex
      // instead: firstQuad 10 skips 40 vertices. They are offsets into the bound vertex buffer,
      // not addresses.
      return reinterpret_cast<const void*>(sizeof(Vertex) * 4 * call.firstQuad + member);
    };
    glVertexAttribPointer(ShaderProgram::kPositionAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          offsetOf(offsetof(Vertex, position)));
    // GL_TRUE maps the bytes 0 to 255 to 0 to 1.
    glVertexAttribPointer(ShaderProgram::kColorAttribute, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          offsetOf(offsetof(Vertex, r)));
    glVertexAttribPointer(ShaderProgram::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          offsetOf(offsetof(Vertex, u)));
    glDrawElements(GL_TRIANGLES, 6 * call.quadCount, GL_UNSIGNED_SHORT, nullptr);
  }
}

int Renderer::GetDrawCallCount() const {
  return state_->drawCalls;
}

std::optional<Image> Renderer::ReadPicture() const {
  if (!HasGl()) return std::nullopt;
  Image image{static_cast<int>(state_->frame.width), static_cast<int>(state_->frame.height), {}};
  const size_t rowSize = size_t{4} * image.width;
  std::vector<uint8_t> fromBelow(rowSize * image.height);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, fromBelow.data());
  // OpenGL delivers the lowest row first, an image begins with the highest.
  for (int row = image.height - 1; row >= 0; --row)
    image.pixels.insert(image.pixels.end(), &fromBelow[rowSize * row], &fromBelow[rowSize * row] + rowSize);
  // The alpha in the frame is only what blending left there; the picture as seen is opaque.
  for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
  return image;
}

}  // namespace engine
