#pragma once

namespace engine {

// GL numbers. Colours are premultiplied, so additive is (one, one).
struct BlendFunction {
  unsigned source = 1;            // one
  unsigned destination = 0x0303;  // one minus source alpha
  friend bool operator==(const BlendFunction&, const BlendFunction&) = default;
};
inline constexpr BlendFunction kBlendNormal{1, 0x0303};
inline constexpr BlendFunction kBlendAdditive{1, 1};

}  // namespace engine
