#include "engine/draw/draw_calls.h"

#include <algorithm>

#include "engine/base/window_size.h"

namespace engine {

Vertex* DrawCalls::Add(int quadCount, const Kind& kind) {
  // As long as all are of one kind, none of them needs a place of its own.
  const bool joinsLast = calls_.empty() && last_.kind == kind && last_.quadCount + quadCount <= kMostQuads;
  if (!joinsLast) {
    PlaceLast();
    last_ = {kind, 0, quadCount_};
  }
  last_.quadCount += quadCount;
  const size_t first = size_t{4} * quadCount_;
  quadCount_ += quadCount;
  if (vertices_.size() < size_t{4} * quadCount_)
    vertices_.resize(std::max(size_t{4096}, size_t{8} * quadCount_));
  return &vertices_[first];
}

// In the earliest call of their kind, unless something that came later lies under them. In the latest one
// they would lie over what the next row of a list begins with, so that each row had calls of its own.
void DrawCalls::PlaceLast() {
  if (last_.quadCount == 0) return;
  constexpr int kMostLookedAt = 200;
  const int size = static_cast<int>(calls_.size());
  const WindowArea area = size > 0 ? GetAreaOfLast() : WindowArea();  // nobody looks behind the first call
  int place = size;
  for (int i = size - 1; i >= std::max(0, size - kMostLookedAt); --i) {
    const Call& call = calls_[i];
    if (call.kind == last_.kind && call.quadCount + last_.quadCount <= kMostQuads) place = i;
    if (areas_[i].Meets(area)) break;
  }
  if (place == size) {
    calls_.push_back({last_.kind});
    areas_.emplace_back();
  }
  calls_[place].quadCount += last_.quadCount;
  areas_[place].Add(area);
  pieces_.push_back({place, last_.firstQuad, last_.quadCount});
  last_.quadCount = 0;
}

WindowArea DrawCalls::GetAreaOfLast() const {
  constexpr int kMostSingle = 32;  // of more quads, all together
  const int step = last_.quadCount > kMostSingle ? last_.quadCount : 1;
  const Size window = GetWindowSize();
  WindowArea area;
  for (int quad = 0; quad < last_.quadCount; quad += step) {
    const Vertex* vertices = &vertices_[size_t{4} * (last_.firstQuad + quad)];
    const Rect seen = Intersect(GetBox(vertices, step), last_.kind.clip);
    if (seen.width > 0 && seen.height > 0) area.Add(seen, window);
  }
  return area;
}

const std::vector<DrawCalls::Call>& DrawCalls::GetCalls() {
  PlaceLast();
  return calls_;
}

std::span<const Vertex> DrawCalls::Sort() {
  PlaceLast();
  int next = 0;
  for (Call& call : calls_) {
    call.firstQuad = next;
    next += call.quadCount;
  }
  if (pieces_.size() > calls_.size()) {
    sorted_.resize(vertices_.size());
    for (const Piece& piece : pieces_) {
      int& place = calls_[piece.call].firstQuad;
      const auto begin = vertices_.begin() + 4 * piece.firstQuad;
      std::copy(begin, begin + 4 * piece.quadCount, sorted_.begin() + 4 * place);
      place += piece.quadCount;
    }
    for (Call& call : calls_) call.firstQuad -= call.quadCount;
    std::swap(vertices_, sorted_);
  }
  return {vertices_.data(), size_t{4} * quadCount_};
}

void DrawCalls::Clear() {
  quadCount_ = 0;
  calls_.clear();
  areas_.clear();
  pieces_.clear();
  last_ = {};
}

}  // namespace engine
