/*
 * Loads a particle system from a layout and hands it to the particle manager, which moves it with
 * the entity. The alphas of the layout are kept, so that each new opacity starts from them and not
 * from the last result.
 */
#include "game/battle/visual/ccb_particle_system.h"

#include "engine/layout/layout_reader.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/visual/particle_manager.h"

void BattleCCBParticleSystem::Prepare(const TemplateReader& data, const Place& place) {
  const Ref<engine::Node> root = engine::ReadLayout(data.Text("file"));
  // Null for a missing layout or a root of another kind; the opacity is then remembered, but
  // nothing is registered.
  system_ = dynamic_cast<engine::ParticleSystem*>(root.get());
  if (system_) {
    const engine::ParticleSettings& settings = system_->GetSettings();
    startAlpha_ = {settings.startColor.value.a, settings.startColor.variance.a};
    endAlpha_ = {settings.endColor.value.a, settings.endColor.variance.a};
  }
  SetOpacity(static_cast<uint8_t>(data.Integer("opacity", 255)));
  if (!system_) return;
  const float scale = place.scaleX * (data.Flag("apply_entity_scale") ? GetEntity()->GetScaleX() : 1);
  BattleParticleManager::Get()->RegisterParticleSystem(GetEntity(), system_.get(), place.offset, scale,
                                                       ReadZOrder(data));
}

void BattleCCBParticleSystem::SetOpacity(uint8_t opacity) {
  opacity_ = opacity;
  if (!system_) return;
  engine::ParticleSettings& settings = system_->GetSettings();
  // At opacity 51 the rate is 0.2, so an alpha of 0.5 with variance 0.1 becomes 0.1 with 0.02.
  const float rate = opacity / 255.f;
  settings.startColor.value.a = startAlpha_.value * rate;
  settings.startColor.variance.a = startAlpha_.variance * rate;
  settings.endColor.value.a = endAlpha_.value * rate;
  settings.endColor.variance.a = endAlpha_.variance * rate;
}
