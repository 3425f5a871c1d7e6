/*
 * Simulates and draws many short-lived pictures. Step moves the living particles, removes the
 * expired ones and then lets Emit add new ones, each with values drawn once from the settings;
 * Draw blends between a particle's start and end values by its age. Offsets are relative to the
 * place of emission, which is remembered in the parent's space. The settings are read anew in each
 * step, so changes to gravity or mode also reach living particles.
 */
#include "engine/draw/particle_system.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <vector>

#include "engine/draw/renderer.h"

namespace engine {
namespace {

// Limits both the memory reserved and the number alive, whatever count the settings ask for.
constexpr int kMostParticles = 20000;

// Sparks must not disturb the numbers that the game draws.
float DrawVariance() {
  // One generator with the default seed serves all systems, so a run draws the same sequence as
  // the one before.
  static std::minstd_rand generator;
  return std::uniform_real_distribution<float>(-1, 1)(generator);
}

// A value of 90 with a variance of 10 gives 80 to 100. Without variance no number is drawn from
// the generator.
float Choose(const Varied<float>& varied) {
  return varied.variance == 0 ? varied.value : varied.value + varied.variance * DrawVariance();
}

ColorF ChooseColor(const Varied<ColorF>& varied) {
  const auto part = [](float value, float variance) {
    return std::clamp(Choose({value, variance}), 0.f, 1.f);
  };
  const auto& [value, variance] = varied;
  return {part(value.r, variance.r), part(value.g, variance.g), part(value.b, variance.b),
          part(value.a, variance.a)};
}

float ToRadians(float degrees) {
  return degrees * (std::numbers::pi_v<float> / 180);
}

float Between(float from, float to, float progress) {
  return from + (to - from) * progress;
}

uint8_t ToByte(float part) {
  return static_cast<uint8_t>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
}

}  // namespace

struct ParticleSystem::Particles {
  struct Particle {
    Vec2 emittedAt;  // where the system stood, in the parent
    Vec2 offset;     // from there
    float age, life;
    float startSize, endSize, startSpin, endSpin;
    ColorF startColor, endColor;
    // gravity mode
    Vec2 velocity;
    float tangential, radial;
    // radius mode
    float angle, startRadius, endRadius, degreesPerSecond;
  };

  std::vector<Particle> living;
  // The debt is the fraction of a particle still owed: at 20 a second and 60 steps a second it
  // grows by 1/3, giving a particle about every third step.
  float elapsed = 0, emissionDebt = 0;
};

Ref<ParticleSystem> ParticleSystem::create(const ParticleSettings& settings, Texture* texture) {
  auto system = MakeInitialised<ParticleSystem>();
  system->SetSettings(settings);
  system->SetTexture(texture);
  return system;
}

ParticleSystem::ParticleSystem() : particles_(std::make_unique<Particles>()) {}
ParticleSystem::~ParticleSystem() = default;

void ParticleSystem::SetSettings(const ParticleSettings& settings) {
  settings_ = settings;
  // Only reserves room. A count raised later through GetSettings works too, but the vector may
  // then grow while emitting.
  particles_->living.reserve(std::clamp(settings.count, 0, kMostParticles));
}

void ParticleSystem::SetTexture(Texture* texture) {
  const Size size = texture ? texture->GetSize() : Size{};
  SetFrame({texture, {0, 0, size.width, size.height}, false, size});
}

void ParticleSystem::SetFrame(const AtlasFrame& frame) {
  frame_ = frame;
}

void ParticleSystem::SetBlendFunction(BlendFunction blend) {
  // GetBlendFunction prefers this flag to blend_, so it must be cleared here for another blend to
  // take effect.
  settings_.additive = blend == kBlendAdditive;
  blend_ = blend;
}

void ParticleSystem::Restart() {
  particles_->living.clear();
  particles_->elapsed = particles_->emissionDebt = 0;
  active_ = true;
}

int ParticleSystem::GetParticleCount() const {
  return static_cast<int>(particles_->living.size());
}

void ParticleSystem::OnEnter() {
  Node::OnEnter();
  // Entering resets nothing here: living particles and elapsed time carry on. Restart is what
  // begins anew.
  Schedule(&ParticleSystem::Step);
}

void ParticleSystem::Emit() {
  const ParticleSettings& s = settings_;
  // The braces zero the age and the fields of the mode that is not in use.
  Particles::Particle particle{};
  particle.emittedAt = GetPosition();
  particle.offset = {s.positionVariance.x * DrawVariance(), s.positionVariance.y * DrawVariance()};
  // Step and Draw divide by the life, so it must stay above 0.
  particle.life = std::max(Choose(s.life), 0.001f);
  particle.startSize = std::max(Choose(s.startSize), 0.f);
  // Exactly -1 copies the start size already drawn, variance included; other negative sizes become
  // 0.
  particle.endSize = s.endSize.value == -1 ? particle.startSize : std::max(Choose(s.endSize), 0.f);
  particle.startSpin = Choose(s.startSpin);
  particle.endSpin = Choose(s.endSpin);
  particle.startColor = ChooseColor(s.startColor);
  particle.endColor = ChooseColor(s.endColor);
  // The direction of flight in gravity mode, the place on the circle in radius mode.
  particle.angle = Choose(s.angle);
  if (s.radiusMode) {
    particle.startRadius = Choose(s.startRadius);
    particle.endRadius = Choose(s.endRadius);
    particle.degreesPerSecond = Choose(s.degreesPerSecond);
  } else {
    const float speed = Choose(s.speed), angle = ToRadians(particle.angle);
    particle.velocity = {speed * std::cos(angle), speed * std::sin(angle)};
    particle.tangential = Choose(s.tangentialAcceleration);
    particle.radial = Choose(s.radialAcceleration);
  }
  particles_->living.push_back(particle);
}

void ParticleSystem::Step(float dt) {
  Particles& particles = *particles_;
  for (Particles::Particle& p : particles.living) {
    p.age += dt;
    if (settings_.radiusMode) {
      // Worked out from the age rather than step by step, so errors do not add up. With angle 0,
      // 90 degrees a second, a life of 2 and a radius from 100 to 0, the offset at age 1 is (0,
      // 50).
      const float angle = ToRadians(p.angle + p.degreesPerSecond * p.age);
      const float radius = Between(p.startRadius, p.endRadius, std::min(p.age / p.life, 1.f));
      p.offset = {radius * std::cos(angle), radius * std::sin(angle)};
      continue;
    }
    const float distance = std::hypot(p.offset.x, p.offset.y);
    // At the very centre there is no outward direction, so radial and tangential acceleration do
    // nothing there.
    const Vec2 outward = distance > 0 ? p.offset * (1 / distance) : Vec2{};
    const Vec2 sideways{-outward.y, outward.x};
    p.velocity = p.velocity + (outward * p.radial + sideways * p.tangential + settings_.gravity) * dt;
    p.offset = p.offset + p.velocity * dt;
  }
  // Happens before emission, so that the places freed can be filled in the same step. The order of
  // the others is kept, and with it the order of drawing.
  std::erase_if(particles.living, [](const auto& p) { return p.age >= p.life; });

  // While inactive, the elapsed time stands still as well.
  if (!active_) return;
  const size_t most = std::clamp(settings_.count, 0, kMostParticles);
  if (settings_.emissionRate > 0) {
    particles.emissionDebt += dt * settings_.emissionRate;
    for (; particles.emissionDebt >= 1 && particles.living.size() < most; --particles.emissionDebt) {
      Emit();
      // The loop's decrement still runs on continue, so the debt is paid in both modes.
      if (!settings_.radiusMode) continue;
      Particles::Particle& p = particles.living.back();
      // Emit leaves the position variance in the offset. Radius mode replaces it at once, as the
      // particle is drawn before the next step moves it.
      p.offset = {p.startRadius * std::cos(ToRadians(p.angle)), p.startRadius * std::sin(ToRadians(p.angle))};
    }
    // A full system does not save up for a burst.
    particles.emissionDebt = std::min(particles.emissionDebt, 1.f);
  }
  particles.elapsed += dt;
  // A negative duration never ends. A duration of 0 ends after one step, which may still emit.
  if (settings_.duration >= 0 && particles.elapsed >= settings_.duration) active_ = false;
}

void ParticleSystem::Draw(Renderer& renderer) {
  if (!frame_.texture || particles_->living.empty()) return;
  const Transform own = renderer.GetTransform();
  const Transform parent = GetParent() ? GetParent()->GetTransformToWindow() : Transform{};
  const float opacity = Node::GetOpacity() / 255.f;
  Vertex quad[4];
  for (const Particles::Particle& p : particles_->living) {
    const float progress = std::min(p.age / p.life, 1.f);
    const float size = Between(p.startSize, p.endSize, progress);
    // The longer side of the picture gets the particle's size.
    const Rect& rect = frame_.rect;
    // The floor of 1 avoids dividing by zero for an empty frame. A 64 by 32 picture at size 32 is
    // drawn 32 by 16.
    const float longer = std::max({rect.width, rect.height, 1.f});
    const float width = size * rect.width / longer, height = size * rect.height / longer;
    SetQuad(quad, {-width / 2, -height / 2, width, height}, rect, frame_.rotated, frame_.texture->GetSize());

    const ColorF &from = p.startColor, &to = p.endColor;
    const float alpha = Between(from.a, to.a, progress) * opacity;
    // Colours are multiplied by alpha, as in SetQuadColor: full red at alpha 0.5 gives 128 for
    // both red and alpha.
    const uint8_t r = ToByte(Between(from.r, to.r, progress) * alpha);
    const uint8_t g = ToByte(Between(from.g, to.g, progress) * alpha);
    const uint8_t b = ToByte(Between(from.b, to.b, progress) * alpha);
    for (Vertex& vertex : quad) {
      vertex.r = r;
      vertex.g = g;
      vertex.b = b;
      vertex.a = ToByte(alpha);
    }

    const float spin = ToRadians(Between(p.startSpin, p.endSpin, progress));
    const float cosine = std::cos(spin), sine = std::sin(spin);
    // The quad is centred on the origin, so the spin turns the particle about its own middle
    // before the offset moves it.
    const Transform placed = Transform{cosine, -sine, sine, cosine, p.offset.x, p.offset.y}.Then(own);
    // It stays where it was emitted while the system moves on.
    const Vec2 moved = parent.Apply(p.emittedAt) - parent.Apply(GetPosition());
    // If the system went from (0, 0) to (30, 0) under an unscaled parent, this shifts the particle
    // by (-30, 0). Only the move is undone: a turn or scale of the system still affects living
    // particles.
    renderer.SetTransform(placed.Then({1, 0, 0, 1, moved.x, moved.y}));
    renderer.DrawQuads(quad, 1, frame_.texture.get(), GetBlendFunction());
  }
  renderer.SetTransform(own);
}

Ref<ParticleBatchNode> ParticleBatchNode::create(Texture* texture, int) {
  auto node = MakeInitialised<ParticleBatchNode>();
  node->texture_ = texture;
  return node;
}

}  // namespace engine
