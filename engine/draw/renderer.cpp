#include "engine/draw/renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <vector>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/draw/gl_name.h"
#include "engine/draw/shader_program.h"
#include "engine/draw/texture.h"

namespace engine {

void SetQuad(Vertex quad[4], const Rect& place, const Rect& rect, bool rotated, Size textureSize) {
  quad[0].position = {place.x, place.y};
  quad[1].position = {place.MaxX(), place.y};
  quad[2].position = {place.x, place.MaxY()};
  quad[3].position = {place.MaxX(), place.MaxY()};
  if (textureSize.width <= 0 || textureSize.height <= 0) return;
  const float width = rotated ? rect.height : rect.width, height = rotated ? rect.width : rect.height;
  const float left = rect.x / textureSize.width, right = (rect.x + width) / textureSize.width;
  const float top = rect.y / textureSize.height, bottom = (rect.y + height) / textureSize.height;
  const auto set = [](Vertex& vertex, float u, float v) {
    vertex.u = u;
    vertex.v = v;
  };
  if (rotated) {
    set(quad[0], left, top);
    set(quad[1], left, bottom);
    set(quad[2], right, top);
    set(quad[3], right, bottom);
  } else {
    set(quad[0], left, bottom);
    set(quad[1], right, bottom);
    set(quad[2], left, top);
    set(quad[3], right, top);
  }
}

void SetQuadColor(Vertex quad[4], Color color, uint8_t opacity) {
  const auto fade = [opacity](uint8_t part) { return static_cast<uint8_t>((part * opacity + 127) / 255); };
  const uint8_t r = fade(color.r), g = fade(color.g), b = fade(color.b);
  for (int i = 0; i < 4; ++i) {
    quad[i].r = r;
    quad[i].g = g;
    quad[i].b = b;
    quad[i].a = opacity;
  }
}

namespace {

// What 16-bit indices reach.
constexpr int kMostQuadsPerCall = 65536 / 4;
// Bytes in a frame, after which pictures that nobody sees yet wait.
constexpr size_t kMostUnpackedUnseen = 2'000'000;

// Which part of the window something covers, in tiles.
struct Area {
  static constexpr int kColumns = 32, kRows = 64;
  std::array<uint32_t, kRows> rows{};

  void Add(Rect box, Size window) {
    const auto toTile = [](float place, float length, int count) {
      return std::clamp(static_cast<int>(std::floor(place / length * count)), -1, count);
    };
    const int left = std::max(0, toTile(box.x, window.width, kColumns));
    const int right = std::min(kColumns - 1, toTile(box.MaxX(), window.width, kColumns));
    const int bottom = std::max(0, toTile(box.y, window.height, kRows));
    const int top = std::min(kRows - 1, toTile(box.MaxY(), window.height, kRows));
    if (left > right) return;
    const auto row = static_cast<uint32_t>((uint64_t{2} << right) - (uint64_t{1} << left));
    for (int i = bottom; i <= top; ++i) rows[i] |= row;
  }
  void Add(const Area& other) {
    for (int i = 0; i < kRows; ++i) rows[i] |= other.rows[i];
  }
  bool Meets(const Area& other) const {
    unsigned common = 0;
    for (int i = 0; i < kRows; ++i) common |= rows[i] & other.rows[i];
    return common != 0;
  }
};

// What can be drawn in one call.
struct BatchKind {
  const TexturePage* page;
  Ref<ShaderProgram> shader;
  BlendFunction blend;
  Rect clip;
  friend bool operator==(const BatchKind&, const BatchKind&) = default;
};

struct Batch {
  BatchKind kind;
  int quadCount;
  int firstQuad = 0;
  Area area{};  // without what came last
};

// Quads that came one after the other and belong to one batch.
struct Piece {
  int batch, firstQuad, quadCount;
};

Rect Intersect(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.f, std::min(a.MaxX(), b.MaxX()) - x),
          std::max(0.f, std::min(a.MaxY(), b.MaxY()) - y)};
}

// Round all of them.
Rect GetBox(const Vertex* vertices, int quadCount, const Transform& transform = {}) {
  Vec2 low = transform.Apply(vertices->position), high = low;
  for (int i = 1; i < 4 * quadCount; ++i) {
    const Vec2 place = transform.Apply(vertices[i].position);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

struct Renderer::State {
  std::vector<Vertex> vertices;  // grows to what a frame needs; `quadCount` quads are filled
  int quadCount = 0;
  std::vector<Batch> batches;
  std::vector<Piece> pieces;
  std::vector<Vertex> sorted;
  std::vector<Ref<Texture>> textures;  // what the batches show must stay until they are drawn
  Rect clip;
  std::vector<Rect> outerClips;
  int drawCalls = 0;
  Size frame, window;
  size_t unpackedBefore = 0;
  Ref<Texture> white;
  GlName vertexBuffer, indexBuffer;

  Area GetArea(int firstQuad, int quadCount, const Rect& clip) const;
  void AddLastQuads(int quadCount, const BatchKind& kind);
  void SortPieces();
  void BindBuffers();
  void SetScissor(const Rect& clip, float pixelsPerPoint) const;
};

Renderer::Renderer() : state_(std::make_unique<State>()) {}
Renderer::~Renderer() = default;

// -- Collecting

void Renderer::BeginFrame() {
  State& state = *state_;
  state.quadCount = 0;
  state.batches.clear();
  state.pieces.clear();
  state.textures.clear();
  state.frame = Director::Get().GetFrameSize();
  state.window = GetWindowSize();
  state.clip = {0, 0, state.window.width, state.window.height};
  state.outerClips.clear();
  pixelsPerPoint_ =
      std::min(state.frame.width / state.window.width, state.frame.height / state.window.height);
  transform_ = {};
  groupOpacity_ = 255;
  lacksPictures_ = false;
  state.unpackedBefore = Texture::GetUnpackedSize();
}

Vertex* Renderer::MakeRoom(int quadCount) {
  State& state = *state_;
  const size_t first = size_t{4} * state.quadCount;
  state.quadCount += quadCount;
  if (state.vertices.size() < size_t{4} * state.quadCount)
    state.vertices.resize(std::max(size_t{4096}, size_t{8} * state.quadCount));
  return &state.vertices[first];
}

Area Renderer::State::GetArea(int firstQuad, int quadCount, const Rect& clip) const {
  constexpr int kMostSingle = 32;  // of more quads, all together
  const int step = quadCount > kMostSingle ? quadCount : 1;
  Area area;
  for (int quad = firstQuad; quad < firstQuad + quadCount; quad += step) {
    const Rect seen = Intersect(GetBox(&vertices[size_t{4} * quad], step), clip);
    if (seen.width > 0 && seen.height > 0) area.Add(seen, window);
  }
  return area;
}

// To the earliest batch of their kind, unless something that came later lies under them. In the latest one
// they would lie over what the next row of a list begins with, so that each row had calls of its own.
void Renderer::State::AddLastQuads(int count, const BatchKind& kind) {
  const int first = quadCount - count;
  const auto fits = [&](const Batch& batch) {
    return batch.kind == kind && batch.quadCount + count <= kMostQuadsPerCall;
  };
  if (!pieces.empty()) {
    Piece& last = pieces.back();
    if (batches.size() == 1 && fits(batches.back())) {
      batches.back().quadCount += count;
      last.quadCount += count;
      return;
    }
    batches[last.batch].area.Add(GetArea(last.firstQuad, last.quadCount, batches[last.batch].kind.clip));
  }
  constexpr int kMostLookedAt = 200;
  const Area area = GetArea(first, count, kind.clip);
  const int size = static_cast<int>(batches.size());
  int place = size;
  for (int i = size - 1; i >= std::max(0, size - kMostLookedAt); --i) {
    if (fits(batches[i])) place = i;
    if (batches[i].area.Meets(area)) break;
  }
  if (place == size) batches.push_back({kind, 0});
  batches[place].quadCount += count;
  pieces.push_back({place, first, count});
}

// So that the quads of each batch lie side by side.
void Renderer::State::SortPieces() {
  int next = 0;
  for (Batch& batch : batches) {
    batch.firstQuad = next;
    next += batch.quadCount;
  }
  if (pieces.size() == batches.size()) return;
  sorted.resize(vertices.size());
  for (const Piece& piece : pieces) {
    int& place = batches[piece.batch].firstQuad;
    const auto begin = vertices.begin() + 4 * piece.firstQuad;
    std::copy(begin, begin + 4 * piece.quadCount, sorted.begin() + 4 * place);
    place += piece.quadCount;
  }
  for (Batch& batch : batches) batch.firstQuad -= batch.quadCount;
  std::swap(vertices, sorted);
}

void Renderer::DrawQuads(const Vertex* vertices, int quadCount, Texture* texture, BlendFunction blend,
                         ShaderProgram* shader) {
  for (; quadCount > kMostQuadsPerCall; quadCount -= kMostQuadsPerCall, vertices += 4 * kMostQuadsPerCall)
    DrawQuads(vertices, kMostQuadsPerCall, texture, blend, shader);
  if (quadCount <= 0) return;
  if (!texture) {
    if (!state_->white) state_->white = Texture::FromPixels("\xff\xff\xff\xff", 1, 1);
    texture = state_->white.get();
  }
  State& state = *state_;
  if (state.textures.empty() || state.textures.back() != texture) state.textures.emplace_back(texture);
  // What nobody sees yet comes a large picture a frame, so that it is there when it is seen.
  if (!texture->HasPlace() && Texture::GetUnpackedSize() - state.unpackedBefore > kMostUnpackedUnseen &&
      !IsSeen(vertices, quadCount)) {
    lacksPictures_ = true;
    return;
  }
  const PagePlace& place = texture->GetPlace();
  if (groupOpacity_ == 0) return;
  Vertex* out = MakeRoom(quadCount);
  const Transform transform = transform_;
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
      for (uint8_t* part : {&out[i].r, &out[i].g, &out[i].b, &out[i].a}) *part = *part * groupOpacity_ / 255;
    }
  }
  // What covers nothing adds its light, and can be drawn together with the rest.
  if (blend == kBlendAdditive && !shader) {
    for (int i = 0; i < 4 * quadCount; ++i) out[i].a = 0;
    blend = kBlendNormal;
  }
  state.AddLastQuads(quadCount, {&place.GetPage(), shader, blend, state.clip});
}

bool Renderer::IsSeen(const Vertex* vertices, int quadCount) const {
  return groupOpacity_ > 0 && state_->clip.Intersects(GetBox(vertices, quadCount, transform_));
}

Vec2 Renderer::SnapToPixel(Vec2 point) const {
  const auto snap = [this](float coordinate, float windowLength, float frameLength) {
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
  SetQuad(quad, rect, {0, 0, 1, 1}, false, {1, 1});
  SetQuadColor(quad, color, opacity);
  DrawQuads(quad, 1, nullptr);
}

void Renderer::PushClip(const Rect& windowBox) {
  state_->outerClips.push_back(state_->clip);
  state_->clip = Intersect(windowBox, state_->clip);
}

void Renderer::PopClip() {
  if (state_->outerClips.empty()) return;
  state_->clip = state_->outerClips.back();
  state_->outerClips.pop_back();
}

// -- Drawing

void Renderer::EndFrame() {
  State& state = *state_;
  state.drawCalls = static_cast<int>(state.batches.size());
  if (seen_ && HasGl()) {
    DrawBatches();
    glFlush();  // without a screen nothing else does, and the driver would keep every frame
  }
  state.batches.clear();
  state.pieces.clear();
  state.textures.clear();
}

Ref<Texture> Renderer::EndFrameAsTexture() {
  const bool isPossible = HasGl() && state_->frame.width > 0;
  if (isPossible) DrawBatches();
  state_->batches.clear();
  state_->pieces.clear();
  if (!isPossible) return nullptr;
  return Texture::FromFrame(static_cast<int>(state_->frame.width), static_cast<int>(state_->frame.height));
}

void Renderer::State::BindBuffers() {
  if (!vertexBuffer.IsAlive()) {
    unsigned names[2];
    glGenBuffers(2, names);
    vertexBuffer = GlName::Of(names[0]);
    indexBuffer = GlName::Of(names[1]);
    std::vector<uint16_t> indices;
    indices.reserve(6 * kMostQuadsPerCall);
    for (int first = 0; first < 4 * kMostQuadsPerCall; first += 4)
      for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.name);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof indices[0], indices.data(), GL_STATIC_DRAW);
  }
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer.name);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer.name);
  glBufferData(GL_ARRAY_BUFFER, sizeof(Vertex) * 4 * quadCount, vertices.data(), GL_STREAM_DRAW);
  for (int attribute :
       {ShaderProgram::kPositionAttribute, ShaderProgram::kColorAttribute, ShaderProgram::kTexCoordAttribute})
    glEnableVertexAttribArray(attribute);
}

void Renderer::State::SetScissor(const Rect& clip, float pixelsPerPoint) const {
  const auto toPixel = [pixelsPerPoint](float point, float windowLength, float frameLength) {
    return static_cast<int>(std::lround(frameLength / 2 + (point - windowLength / 2) * pixelsPerPoint));
  };
  const int x = toPixel(clip.x, window.width, frame.width);
  const int y = toPixel(clip.y, window.height, frame.height);
  glScissor(x, y, std::max(0, toPixel(clip.MaxX(), window.width, frame.width) - x),
            std::max(0, toPixel(clip.MaxY(), window.height, frame.height) - y));
}

void Renderer::DrawBatches() {
  State& state = *state_;
  glViewport(0, 0, static_cast<int>(state.frame.width), static_cast<int>(state.frame.height));
  glDisable(GL_SCISSOR_TEST);
  glClearColor(borderColor_.r / 255.f, borderColor_.g / 255.f, borderColor_.b / 255.f, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_SCISSOR_TEST);
  state.SetScissor({0, 0, state.window.width, state.window.height}, pixelsPerPoint_);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  if (state.quadCount == 0) return;

  state.SortPieces();
  ShaderProgram* standard = ShaderCache::Get().GetDefault();
  if (!standard->GetGlName()) ShaderCache::Get().ReloadDefaults();
  state.BindBuffers();
  glEnable(GL_BLEND);
  glActiveTexture(GL_TEXTURE0);

  // From window points to the frame, letterboxed.
  const float scaleX = 2 * pixelsPerPoint_ / state.frame.width;
  const float scaleY = 2 * pixelsPerPoint_ / state.frame.height;
  const float matrix[16] = {scaleX,
                            0,
                            0,
                            0,
                            0,
                            scaleY,
                            0,
                            0,
                            0,
                            0,
                            1,
                            0,
                            -scaleX * state.window.width / 2,
                            -scaleY * state.window.height / 2,
                            0,
                            1};
  ShaderProgram* current = nullptr;
  for (const Batch& batch : state.batches) {
    if (!batch.kind.page->GetGlName()) continue;
    ShaderProgram* shader =
        batch.kind.shader && batch.kind.shader->GetGlName() ? batch.kind.shader.get() : standard;
    if (shader != current) {
      current = shader;
      glUseProgram(shader->GetGlName());
      glUniformMatrix4fv(shader->GetMatrixLocation(), 1, GL_FALSE, matrix);
    }
    glBindTexture(GL_TEXTURE_2D, batch.kind.page->GetGlName());
    glBlendFunc(batch.kind.blend.source, batch.kind.blend.destination);
    state.SetScissor(batch.kind.clip, pixelsPerPoint_);
    const auto offsetOf = [&](size_t member) {
      return reinterpret_cast<const void*>(sizeof(Vertex) * 4 * batch.firstQuad + member);
    };
    glVertexAttribPointer(ShaderProgram::kPositionAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          offsetOf(offsetof(Vertex, position)));
    glVertexAttribPointer(ShaderProgram::kColorAttribute, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          offsetOf(offsetof(Vertex, r)));
    glVertexAttribPointer(ShaderProgram::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          offsetOf(offsetof(Vertex, u)));
    glDrawElements(GL_TRIANGLES, 6 * batch.quadCount, GL_UNSIGNED_SHORT, nullptr);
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
  for (int row = image.height - 1; row >= 0; --row)
    image.pixels.insert(image.pixels.end(), &fromBelow[rowSize * row], &fromBelow[rowSize * row] + rowSize);
  for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
  return image;
}

}  // namespace engine
