#include "engine/draw/particle_system.h"

namespace engine {

struct ParticleSystem::Particles {};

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
}
void ParticleSystem::SetTexture(Texture* texture) {
  frame_.texture = texture;
}
void ParticleSystem::SetFrame(const AtlasFrame& frame) {
  frame_ = frame;
}
void ParticleSystem::Restart() {}
int ParticleSystem::GetParticleCount() const {
  return 0;
}
void ParticleSystem::OnEnter() {
  Node::OnEnter();
}
void ParticleSystem::Draw(Renderer&) {}
void ParticleSystem::Step(float) {}

Ref<ParticleBatchNode> ParticleBatchNode::create(Texture* texture, int) {
  auto node = MakeInitialised<ParticleBatchNode>();
  node->texture_ = texture;
  return node;
}

}  // namespace engine
