/*
 * Tests the audio manager against a sound device that only writes down its calls. Start writes
 * small effect and music tables, switches both options on and creates the manager. The tests then
 * play sounds, pass time through Update, and compare the device's log, the returned ids and the
 * names collected by the end callbacks.
 */
#include "game/app/audio_manager.h"

#include <gmock/gmock.h>

#include "game/app/game_option.h"
#include "game/data/lobby_context.h"
#include "tests/support/run_test.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A sound device that writes down what it is told.
class ListeningOutput : public SoundOutput {
 public:
  explicit ListeningOutput(std::vector<std::string>& log) : log_(log) {}
  unsigned PlayEffect(const std::string& path, bool loop) override {
    // Logs the file name without its folders. Ids count up from 1, so the tests can tell which
    // sound a "stop 16" means.
    log_.push_back((loop ? "loop " : "play ") + path.substr(path.rfind('/') + 1));
    return ++lastId_;
  }
  void StopEffect(unsigned id) override { log_.push_back("stop " + std::to_string(id)); }
  void StopAllEffects() override { log_.push_back("stop all"); }
  void PauseAllEffects() override {}
  void ResumeAllEffects() override {}
  void PreloadEffect(const std::string&) override {}
  void UnloadEffect(const std::string&) override {}
  void SetEffectsVolume(float volume) override { log_.push_back("effects " + Print(volume)); }
  // One file alone has a length of its own, 3, to set against the play time of 1 in its table row.
  float GetEffectDuration(const std::string& path) override {
    return path == "Sound/android/measured.wav" ? 3 : 0;
  }

  void PlayMusic(const std::string& path) override { log_.push_back(path); }
  void StopMusic(bool) override { log_.push_back("stop music"); }
  void PauseMusic() override {}
  void ResumeMusic() override {}
  void PreloadMusic(const std::string&) override {}
  void SetMusicVolume(float volume) override { log_.push_back("music " + Print(volume)); }

 private:
  // Two decimals are enough for the volumes here: 0.5 becomes "0.50".
  static std::string Print(float volume) { return std::to_string(volume).substr(0, 4); }
  std::vector<std::string>& log_;
  unsigned lastId_ = 0;
};

class AudioManagerTest : public RunTest {
 protected:
  ~AudioManagerTest() override {
    // Done in the destructor's body, while the log and the list of ended sounds still exist. As
    // members they are destroyed before audio_.
    if (audio_) audio_->Uninit();
  }

  void Start(const std::string& constants =
                 "<sound_activation>1</sound_activation>"
                 "<bgm_fade_time>2</bgm_fade_time>") {
    WriteResource("GameRes/common_const.xml", "<root>" + constants + "</root>");
    auto effect = [](const std::string& id, int priority, const std::string& more) {
      return "<audio_effect id='" + id + "'><file_name>" + id + "</file_name><priority>" +
             std::to_string(priority) + "</priority>" + more + "</audio_effect>";
    };
    // A limit of 20 for one effect is more than the 16 places for all, so the tests with many
    // sounds run into the shared limit first.
    const std::string many = "<play_limit_count>20</play_limit_count>", second = "<play_time>1</play_time>";
    WriteTable("audio_effect", effect("low", 1, many + second) + effect("mid", 5, many + second) +
                                   effect("high", 9, many + second) + effect("loop", 9, "<loop>1</loop>") +
                                   effect("never", 9, "<play_limit_count>0</play_limit_count>") +
                                   effect("rare", 1, many + "<rejection_time>0.5</rejection_time>") +
                                   effect("instant", 1, "") + effect("measured", 1, second));
    WriteTable("audio_bgm",
               "<audio_bgm id='lobby'><file>lobby.ogg</file></audio_bgm>"
               "<audio_bgm id='boss'><file>boss.ogg</file></audio_bgm>");
    StartRun();
    LobbyContext::GetGameOption().SetOptionBool("bgm", true);
    LobbyContext::GetGameOption().SetOptionBool("effect_sound", true);
    audio_ = std::make_unique<AudioManager>(std::make_unique<ListeningOutput>(log_));
    audio_->Init();
  }

  AudioManager::EndCallback Note() {
    return [this](const std::string& id) { ended_.push_back(id); };
  }
  // Empties the log as well, so the next check sees only what came after.
  std::vector<std::string> TakeLog() { return std::exchange(log_, {}); }

  std::unique_ptr<AudioManager> audio_;
  std::vector<std::string> log_, ended_;
};

TEST_F(AudioManagerTest, AMoreImportantEffectTakesTheOldestLeastImportantPlace) {
  Start();
  for (int i = 0; i < 15; ++i) EXPECT_NE(audio_->PlaySound("mid", Note()), AudioManager::kNoSound);
  // The sixteenth sound takes the last place. Another "low" finds nothing less important to
  // replace and is refused.
  EXPECT_EQ(audio_->PlaySound("low", Note()), 16u);
  EXPECT_EQ(audio_->PlaySound("low", Note()), AudioManager::kNoSound) << "equal ones stay";
  TakeLog();
  // "mid" pushes out sound 16, the only "low". Then only "mid" sounds are left, and "high"
  // replaces the oldest, number 1. The refused "low" used up no id, so these are 17 and 18.
  EXPECT_EQ(audio_->PlaySound("mid", Note()), 17u);
  EXPECT_EQ(audio_->PlaySound("high", Note()), 18u);
  EXPECT_THAT(TakeLog(), ElementsAre("stop 16", "play mid.wav", "stop 1", "play high.wav"));
  EXPECT_THAT(ended_, ElementsAre("low", "mid"));
}

TEST_F(AudioManagerTest, AnEndingEffectMayStartSoundsItself) {
  Start();
  // Starts another sound from within the end callback, until five have ended. Without that bound,
  // stopping everything could go on starting sounds.
  std::function<void(const std::string&)> again = [&](const std::string& id) {
    ended_.push_back(id);
    if (ended_.size() < 5) audio_->PlaySound("mid", again);
  };
  for (int i = 0; i < 16; ++i) audio_->PlaySound("mid", again);
  // Ends one "mid", whose callback asks for a new one at once. That one is refused, so nothing
  // else ends and the count stays at 1.
  EXPECT_NE(audio_->PlaySound("high", Note()), AudioManager::kNoSound);
  EXPECT_EQ(ended_.size(), 1u) << "what it asked for found no place";

  // The callbacks may start sounds while all are being stopped. The loop after it shows that
  // places are free again and that there are still no more than 16.
  audio_->StopAllSound();
  int playing = 0;
  while (audio_->PlaySound("high") != AudioManager::kNoSound) ++playing;
  EXPECT_LE(playing, 16);
  EXPECT_GT(playing, 0);
}

TEST_F(AudioManagerTest, EffectsEndWithTheirTime) {
  Start();
  audio_->Update(0);
  TakeLog();
  audio_->PlaySound("loop", Note());
  audio_->PlaySound("low", Note());
  audio_->PlaySound("instant", Note());
  audio_->PlaySound("measured", Note());
  // A row without a play limit allows one at a time, and a limit of 0 allows none.
  EXPECT_EQ(audio_->PlaySound("loop"), AudioManager::kNoSound) << "its only place is taken";
  EXPECT_EQ(audio_->PlaySound("never"), AudioManager::kNoSound);
  EXPECT_EQ(audio_->PlaySound("unknown"), AudioManager::kNoSound);
  // Even 10 doesn't end "low", which lasts 1, because its time starts with this update. "instant"
  // has no length and ends here.
  audio_->Update(10);  // the first update only marks the start
  EXPECT_THAT(ended_, ElementsAre("instant"));
  audio_->Update(1);
  EXPECT_THAT(ended_, ElementsAre("instant", "low"));
  // Makes 3 since the start: "measured" goes by the length of the file, not by the play time of 1
  // in its row.
  audio_->Update(2);
  EXPECT_THAT(ended_, ElementsAre("instant", "low", "measured"));
  // Sound 1 is the loop, which no time has ended. With false its callback isn't called, so the
  // count stays at 3.
  audio_->StopSound(1, false);
  EXPECT_EQ(ended_.size(), 3u);
}

TEST_F(AudioManagerTest, KeepsTheTimeBetweenTwoStarts) {
  Start();
  EXPECT_NE(audio_->PlaySound("rare"), AudioManager::kNoSound);
  // The row asks for 0.5 between two starts: 0.3 is too soon, 0.6 is enough.
  audio_->Update(0.3f);
  EXPECT_EQ(audio_->PlaySound("rare"), AudioManager::kNoSound);
  audio_->Update(0.3f);
  EXPECT_NE(audio_->PlaySound("rare"), AudioManager::kNoSound);
}

TEST_F(AudioManagerTest, MusicFadesOverAndFollowsTheOption) {
  Start();
  audio_->PlayBGM("lobby");
  EXPECT_THAT(TakeLog(), ElementsAre("Sound/BGM/lobby.ogg", "music 1.00"));
  audio_->ChangeBGMWithFade("boss");
  // The new music counts as playing from the moment of the change, though the device still plays
  // the old one.
  EXPECT_TRUE(audio_->IsPlayingBGM("boss") && !audio_->IsPlayingBGM("lobby"));
  TakeLog();
  // The fade time of 2 holds for each direction: 0.50 and 0.00 on the way out, then 0.50 and 1.00
  // on the way in. The file changes at silence.
  for (int i = 0; i < 4; ++i) audio_->Update(1);
  EXPECT_THAT(TakeLog(), ElementsAre("effects 1.00", "music 0.50", "Sound/BGM/boss.ogg", "music 0.00",
                                     "music 0.50", "music 1.00"));
  // Switching the option off mutes the music without stopping it. The second update logs nothing,
  // as the volume is sent only when it changes.
  LobbyContext::GetGameOption().SetOptionBool("bgm", false);
  audio_->Update(1);
  audio_->Update(1);
  EXPECT_THAT(TakeLog(), ElementsAre("music 0.00"));
  EXPECT_TRUE(audio_->IsPlayingBGM());

  audio_->ChangeBGMWithFade("lobby");
  audio_->PlayBGM("boss");  // takes the change back
  audio_->StopBGM(false);
  EXPECT_FALSE(audio_->IsPlayingBGM());
  // An unknown name starts nothing.
  audio_->PlayBGM("unknown");
  EXPECT_FALSE(audio_->IsPlayingBGM());
}

TEST_F(AudioManagerTest, WithoutAFadeTimeTheNextFrameSwitches) {
  Start("<sound_activation>1</sound_activation>");
  audio_->PlayBGM("lobby");
  audio_->ChangeBGMWithFade("boss");
  TakeLog();
  // Without a fade time there are no volumes in between: the new file starts at 0.00 and goes
  // straight to 1.00.
  audio_->Update(0);
  audio_->Update(0.01f);
  audio_->Update(0.01f);
  EXPECT_THAT(TakeLog(), ElementsAre("effects 1.00", "Sound/BGM/boss.ogg", "music 0.00", "music 1.00"));
}

TEST_F(AudioManagerTest, IsSilentUnlessSwitchedOn) {
  Start("");
  EXPECT_EQ(audio_->PlaySound("high"), AudioManager::kNoSound);
  audio_->PlayBGM("lobby");
  audio_->Update(1);
  // The log was never emptied here, so this covers the start too: not even a volume reaches the
  // device.
  EXPECT_THAT(log_, IsEmpty());
}

}  // namespace
