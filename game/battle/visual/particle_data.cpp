/*
 * Turns template data into particle settings. ReadParticles reads what both kinds share, and the
 * gravity and radial readers add the fields of their own mode. ScaleParticles works in place on
 * finished settings, so calling it twice scales twice.
 */
#include "game/battle/visual/particle_data.h"

#include <algorithm>
#include <string>

namespace {

engine::Varied<float> ReadVaried(const TemplateReader& data, const std::string& name, float value = 0,
                                 float variance = 0) {
  // The name "speed" reads the keys "speed" and "speed_var".
  return {data.Number(name.c_str(), value), data.Number((name + "_var").c_str(), variance)};
}

// "start_r", "start_r_var" and so on, each 0 to 255.
engine::Varied<engine::ColorF> ReadColor(const TemplateReader& data, const std::string& name) {
  const auto part = [&](const std::string& part, int otherwise = 0) {
    // A part that is absent counts as 0, except alpha, which is then 255 and so opaque; 51 becomes
    // 0.2.
    return static_cast<uint8_t>(data.Integer((name + part).c_str(), otherwise)) / 255.f;
  };
  return {{part("_r"), part("_g"), part("_b"), part("_a", 255)},
          {part("_r_var"), part("_g_var"), part("_b_var"), part("_a_var")}};
}

engine::ParticleSettings ReadParticles(const TemplateReader& data) {
  engine::ParticleSettings settings;
  const float life = data.Number("life");
  // The variance equals the value, so a life of 2 lets particles last up to 4 seconds.
  settings.life = {life, life};
  settings.emissionRate = data.Number("emit_per_sec");
  // Room for all particles that can be alive at once: 50 per second with a life of 2 give 201. The
  // clamp comes before the cast, as a float beyond the range of int must not be converted; the
  // count lies between 1 and 10001.
  settings.count = static_cast<int>(std::clamp(settings.emissionRate * 2 * life, 0.f, 10'000.f)) + 1;
  settings.positionVariance = {data.Number("pos_x_var"), data.Number("pos_y_var")};
  // The data counts clockwise from straight up, as the battle does.
  settings.angle = {90 - data.Number("angle"), data.Number("angle_var", 360)};
  settings.startSize = ReadVaried(data, "start_size");
  settings.endSize = ReadVaried(data, "end_size", -1);
  settings.startColor = ReadColor(data, "start");
  settings.endColor = ReadColor(data, "end");
  settings.startSpin = ReadVaried(data, "start_spin", 0, 360);
  settings.endSpin = ReadVaried(data, "end_spin", 0, 360);
  settings.additive = data.Flag("additive", true);
  return settings;
}

void Scale(engine::Varied<float>& varied, float scale) {
  varied.value *= scale;
  varied.variance *= scale;
}

}  // namespace

engine::ParticleSettings ReadGravityParticles(const TemplateReader& data) {
  engine::ParticleSettings settings = ReadParticles(data);
  settings.gravity = {data.Number("gravity_x"), data.Number("gravity_y")};
  settings.speed = ReadVaried(data, "speed");
  settings.tangentialAcceleration = ReadVaried(data, "tangential_accel");
  settings.radialAcceleration = ReadVaried(data, "radial_accel");
  return settings;
}

engine::ParticleSettings ReadRadialParticles(const TemplateReader& data) {
  engine::ParticleSettings settings = ReadParticles(data);
  // The radii and the turning below belong to this mode; gravity, speed and accelerations are not
  // read for it.
  settings.radiusMode = true;
  settings.startRadius = ReadVaried(data, "start_radius");
  settings.endRadius = ReadVaried(data, "end_radius");
  settings.degreesPerSecond = ReadVaried(data, "rotate");
  return settings;
}

void ScaleParticles(engine::ParticleSettings& settings, float scale) {
  Scale(settings.startSize, scale);
  // Scaled by 2 the mark would become -2 and lose its meaning.
  if (settings.endSize.value != -1) Scale(settings.endSize, scale);  // -1 is the size at the start
  settings.positionVariance = settings.positionVariance * scale;
  settings.gravity = settings.gravity * scale;
  // Angles, spins and times stay as they are, so that the effect keeps its form at another size.
  for (auto* varied : {&settings.speed, &settings.tangentialAcceleration, &settings.radialAcceleration,
                       &settings.startRadius, &settings.endRadius}) {
    Scale(*varied, scale);
  }
}
