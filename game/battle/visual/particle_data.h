#pragma once

#include "engine/draw/particle_system.h"
#include "game/battle/entity/template_reader.h"

// What a "gravity_particle_data" or "radial_particle_data" element describes, without its picture.
engine::ParticleSettings ReadGravityParticles(const TemplateReader& data);
engine::ParticleSettings ReadRadialParticles(const TemplateReader& data);

// Everything that is a length or a speed.
void ScaleParticles(engine::ParticleSettings& settings, float scale);
