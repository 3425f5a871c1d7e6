#pragma once

#include <string_view>

#include "engine/draw/particle_system.h"
#include "engine/layout/layout_value.h"

namespace engine {

// The attributes that only particle systems have.
int FindParticleProperty(std::string_view name);  // -1 when there is none
bool ParseParticleProperty(int index, std::string_view text, LayoutValue& value);
void SetParticleProperty(ParticleSettings& settings, int index, const LayoutValue& value);

}  // namespace engine
