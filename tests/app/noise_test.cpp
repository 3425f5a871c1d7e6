/*
 * Checks two values that change with time: a noise that fades out and a number that glides to its
 * target. Both depend on the seconds given to Update.
 */
#include "game/app/noise.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

TEST(Noise1DGenerator, FadesOverItsDuration) {
  Noise1DGenerator noise;
  noise.amplitude = 10;
  noise.frequency = 30;
  noise.Trigger();
  noise.Update(0.5f);
  EXPECT_EQ(noise.value, 0) << "no duration, no noise";
  EXPECT_FALSE(noise.running);

  noise.duration = 1;
  noise.Trigger();
  // Each step shows the amplitude at its start: 10 at 0 s, 5 at 0.5 s.
  for (float expected : {10.f, 5.f}) {
    noise.Update(0.5f);
    EXPECT_EQ(noise.currentAmplitude, expected);
    EXPECT_LE(std::abs(noise.value), 2 * expected);
  }
  noise.Update(0.5f);
  EXPECT_FALSE(noise.running);
  EXPECT_EQ(noise.value, 0);
}

TEST(SmoothFloat, HalvesTheDistanceWhateverTheFrameRate) {
  SmoothFloat value;
  value.SetSpeed(2);
  value.SetTargetValue(8);
  value.Update(0.5f);
  EXPECT_FLOAT_EQ(value.GetCurValue(), 4);
  // Ten short steps make the same half second, so half of the remaining 4 is covered: 4 + 2 = 6.
  for (int i = 0; i < 10; ++i) value.Update(0.05f);
  EXPECT_NEAR(value.GetCurValue(), 6, 1e-4);
  value.SetGradient(1);
  value.Update(1);
  EXPECT_NEAR(value.GetCurValue(), 6, 1e-4);
  // Gradient 1 holds the value, 0 jumps to the target even without time passing.
  value.SetGradient(0);
  value.Update(0);
  EXPECT_EQ(value.GetCurValue(), 8);
}

}  // namespace
