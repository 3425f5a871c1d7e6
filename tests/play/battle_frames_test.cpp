// What a frame of a real battle may not do: read files, or ask for memory while nothing begins or ends.
#include <gmock/gmock.h>

#include <mutex>
#include <set>

#include "bench/allocations.h"
#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "game/app/config.h"
#include "game/app/scene_factory.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "tests/play/pilot.h"

namespace {

// Lets NoteFile() be called from several threads. The test clears and reads `files` without the
// lock, so the listener must be off while it does.
std::mutex mutex;
std::set<std::string> files;

void NoteFile(const std::string& path) {
  std::lock_guard lock(mutex);
  if (path.find("Sound/BGM/") == std::string::npos) files.insert(path);
}

// Lists the tags in the order of the inquiry. Two equal lists, taken before and after a frame,
// mean that no entity came or went.
std::vector<int> GetEntities() {
  std::vector<int> ids;
  BattlePlayground::Get()->InquireEntity([&](const BattleEntity* entity) {
    ids.push_back(entity->GetTag());
    return true;
  });
  return ids;
}

class BattleFrames : public testing::Test {
 protected:
  // The game is started once for the whole suite, so each test takes over what the one before left
  // running.
  static void SetUpTestSuite() {
    host::Options options;
    options.resourceFolder = host::GetProgramFolder() + "../content";
    options.battle.emplace();
    player_ = play::Player::Begin(options);
    ASSERT_TRUE(player_);
    ASSERT_EQ(player_->StartGame(), "");
  }
  static void TearDownTestSuite() { player_.reset(); }

  // The values are set before the running battle is closed, so that the next one finds them.
  // Without a coordinator there is no battle to close.
  static void StartBattle(const std::string& values) {
    Config::Get().battle_test_values = values;
    if (BattleCoordinator::Get()) BattleCoordinator::Get()->StartCloseBattle();
    ASSERT_EQ(player_->WaitForScene("battle-loading", 10), "");
    ASSERT_EQ(player_->WaitForScene("battle", 20), "");
  }

  static std::unique_ptr<play::Player> player_;
};
std::unique_ptr<play::Player> BattleFrames::player_;

// Everything came with the loading screen, whoever flies against whomever.
TEST_F(BattleFrames, ReadNothingButMusic) {
  // Counts on through both loops, so the 16 battles go through characters 1 to 5 in turn: the
  // first phase gets 1, 2, 3, 4, and the second 5, 1, 2, 3.
  int character = 0;
  for (const char* phase : {"1", "6", "11", "16"}) {
    for (const char* card : {"1", "3", "5", "7"}) {
      const std::string battle =
          std::string("seed=3 phase=") + phase + " character_no=" + std::to_string(1 + character++ % 5) +
          " fire_skill_selected_index=" + card + " water_skill_selected_index=" + card +
          " light_skill_selected_index=" + card;
      SCOPED_TRACE(battle);
      StartBattle(battle);
      // Recording starts only once the battle scene is up, so what the loading screen reads does
      // not count.
      files.clear();
      engine::SetReadListener(NoteFile);
      EXPECT_EQ(play::Pilot(*player_).FlyUntil("phase", 120), "");
      engine::SetReadListener(nullptr);
      EXPECT_THAT(files, testing::IsEmpty());
    }
  }
}

// Flies 3000 frames, 50 seconds of battle, and looks only at those that leave the entities
// unchanged. With 1000 such quiet frames, more than 500 must pass without an allocation.
TEST_F(BattleFrames, AskForNoMemoryWhileNothingBegins) {
  StartBattle("seed=3 phase=1");
  Bot bot(*BotKind::Find("master"), 1);
  int quiet = 0, free = 0;  // some of the quiet ones begin a movement or a sound
  for (int i = 0; i < 3000; ++i) {
    bot.Steer(1 / 60.f);
    const std::vector<int> before = GetEntities();
    // Read after GetEntities(), which allocates itself; for the same reason `isFree` is settled
    // before the second list is made.
    const long allocations = bench::allocations;
    engine::Director::Get().Frame(1 / 60.f);
    const bool isFree = bench::allocations == allocations;
    if (GetEntities() != before) continue;
    ++quiet;
    free += isFree;
  }
  EXPECT_GT(quiet, 500);
  EXPECT_GT(free, quiet / 2);
}

TEST_F(BattleFrames, AreNoneWithoutPhasesOrAShip) {
  StartBattle("phase=1");
  // Both set-ups below are meant to provoke these messages, so the player is told to accept them.
  player_->Allow("can't be played");
  player_->Allow("There is no entity template");
  const BattleInitData withoutPhases = {.phase_set_no = 999, .character_no = 1};
  const BattleInitData withoutShip = {.phase_set_no = 1, .character_no = 999};
  for (const BattleInitData& data : {withoutPhases, withoutShip}) {
    // Must be set before the loading scene is created. The battle scene is still reached, and the
    // game then has to leave it for the configuration screen by itself.
    BattleContext::SetBattleInitData(data);
    engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleLoadingScene().get());
    ASSERT_EQ(player_->WaitForScene("battle", 20), "");
    EXPECT_EQ(player_->WaitForScene("battle-test-config", 10), "");
  }
}

}  // namespace
