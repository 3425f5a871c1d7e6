#pragma once

#include <memory>

#include "engine/draw/atlas.h"
#include "engine/draw/blend.h"
#include "engine/scene/node.h"

namespace engine {

// A value and how far chance may move it to either side.
template <class T>
struct Varied {
  T value{}, variance{};
};

// Everything that describes a particle system. Angles count counter-clockwise from the right (90 is up),
// spins clockwise.
struct ParticleSettings {
  int count = 100;
  float duration = -1;  // -1 is endless
  float emissionRate = 20;
  Varied<float> life{1, 0};
  Vec2 positionVariance;
  Varied<float> angle{90, 0};
  Varied<float> startSize{32, 0}, endSize{-1, 0};  // end -1: as at the start
  Varied<ColorF> startColor{{1, 1, 1, 1}, {0, 0, 0, 0}}, endColor{{1, 1, 1, 0}, {0, 0, 0, 0}};
  Varied<float> startSpin, endSpin;

  bool radiusMode = false;
  // gravity mode
  Vec2 gravity;
  Varied<float> speed, tangentialAcceleration, radialAcceleration;
  // radius mode: particles circle the emission point
  Varied<float> startRadius, endRadius, degreesPerSecond;

  bool additive = false;
};

// Sparks, smoke, rain: many small pictures that live for a moment, and stay in place when the system moves.
class ParticleSystem : public Node {
 public:
  static Ref<ParticleSystem> create(const ParticleSettings& settings, Texture* texture = nullptr);
  ParticleSystem();
  ~ParticleSystem() override;

  ParticleSettings& GetSettings() { return settings_; }  // changes count from the next particle on
  void SetSettings(const ParticleSettings& settings);
  Texture* GetTexture() const { return frame_.texture.get(); }
  void SetTexture(Texture* texture);
  void SetFrame(const AtlasFrame& frame);
  BlendFunction GetBlendFunction() const { return settings_.additive ? kBlendAdditive : blend_; }
  void SetBlendFunction(BlendFunction blend);

  bool IsActive() const { return active_; }
  void SetActive(bool active) { active_ = active; }  // off: no new particles, the living ones go on
  void Restart();                                    // without the particles of before
  int GetParticleCount() const;

  void OnEnter() override;
  void Draw(Renderer& renderer) override;

 private:
  struct Particles;
  void Step(float dt);
  void Emit();

  ParticleSettings settings_;
  AtlasFrame frame_;
  BlendFunction blend_;
  std::unique_ptr<Particles> particles_;
  bool active_ = true;
};

// A plain group: the renderer batches by itself.
class ParticleBatchNode : public Node {
 public:
  static Ref<ParticleBatchNode> create(Texture* texture, int capacity = 500);
  Texture* GetTexture() const { return texture_.get(); }

 private:
  Ref<Texture> texture_;
};

}  // namespace engine
