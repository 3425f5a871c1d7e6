#pragma once

#include <span>
#include <vector>

#include "engine/base/object.h"
#include "engine/draw/blend.h"
#include "engine/draw/quad.h"
#include "engine/draw/shader_program.h"
#include "engine/draw/window_area.h"

namespace engine {

class TexturePage;

// The quads of a frame, brought into few draw calls. Those of one kind share a call, unless others lie
// between them.
class DrawCalls {
 public:
  struct Kind {
    const TexturePage* page = nullptr;
    Ref<ShaderProgram> shader;  // none for the default one
    BlendFunction blend;
    Rect clip;
    friend bool operator==(const Kind&, const Kind&) = default;
  };
  struct Call {
    Kind kind;
    int quadCount = 0;
    int firstQuad = 0;  // of the sorted ones
  };
  static constexpr int kMostQuads = 65536 / 4;  // in a call: what 16-bit indices reach

  // Gives room for their vertices, which must be filled before anything else is asked for.
  Vertex* Add(int quadCount, const Kind& kind);
  const std::vector<Call>& GetCalls();
  std::span<const Vertex> Sort();  // once, after all have come: the quads of each call lie side by side
  void Clear();

 private:
  // Quads that came one after the other and belong to one call.
  struct Piece {
    int call, firstQuad, quadCount;
  };
  WindowArea GetAreaOfLast() const;
  void PlaceLast();

  std::vector<Vertex> vertices_, sorted_;  // grow to what a frame needs; `quadCount_` quads are filled
  int quadCount_ = 0;
  std::vector<Call> calls_;
  std::vector<WindowArea> areas_;  // of the calls
  std::vector<Piece> pieces_;
  Call last_;  // what came last has no place yet: its vertices may still be missing
};

}  // namespace engine
