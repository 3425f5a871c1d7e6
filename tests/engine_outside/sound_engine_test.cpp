/*
 * Checks that the sound engine keeps its books without an audio device: lengths, effect ids,
 * volume and whether music plays. The sounds are silent wave files made here and read through the
 * resource folder.
 */
#include "engine/sound/sound_engine.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/storage/files.h"
#include "tests/support/temporary_folder.h"

using namespace engine;

namespace {

// Mono with 16 bits: 0.5 s gives 11025 samples or 22050 bytes, and 36 more make the RIFF size
// 22086. number() takes the bytes as they lie in memory, low ones first on a little-endian
// machine.
std::string MakeWave(float seconds) {
  const uint32_t rate = 22050, size = uint32_t(rate * seconds) * 2;
  auto number = [](uint32_t value, int bytes) { return std::string(reinterpret_cast<char*>(&value), bytes); };
  return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
         number(rate, 4) + number(rate * 2, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) +
         std::string(size, '\0');
}

// There is no audio device where the tests run.
TEST(SoundEngineTest, WorksSilentlyWithoutADevice) {
  TemporaryFolder folder;
  folder.Write("half.wav", MakeWave(0.5f));
  folder.Write("broken.wav", "RIFF no sound");
  SetResourceFolder(folder.GetPath());
  SoundEngine& sound = SoundEngine::Get();

  EXPECT_NEAR(sound.GetEffectDuration("half.wav"), 0.5f, 0.01f);
  EXPECT_EQ(sound.GetEffectDuration("broken.wav"), 0);
  EXPECT_EQ(sound.GetEffectDuration("missing.wav"), 0);

  std::set<unsigned> ids;
  // They loop, so none ends by itself, and all forty need ids of their own.
  for (int i = 0; i < 40; ++i) ids.insert(sound.PlayEffect("half.wav", true));
  EXPECT_EQ(ids.size(), 40u);
  EXPECT_FALSE(ids.contains(SoundEngine::kNoEffect));
  sound.PauseAllEffects();
  sound.StopEffect(*ids.begin());
  sound.StopEffect(12345);
  sound.ResumeAllEffects();
  sound.SetEffectsVolume(0.25f);
  EXPECT_EQ(sound.GetEffectsVolume(), 0.25f);
  sound.UnloadEffect("half.wav");

  sound.SetMusicVolume(0, 0);
  sound.PlayMusic("half.wav", true, 0);
  EXPECT_TRUE(sound.IsMusicPlaying());
  sound.PauseMusic(0);
  sound.ResumeMusic(0);
  sound.StopMusic(true, 0);
  EXPECT_FALSE(sound.IsMusicPlaying());
  sound.End();
  // A stop must still be possible after End().
  sound.StopAllEffects();
}

}  // namespace
