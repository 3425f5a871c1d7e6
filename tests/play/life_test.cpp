// The real game on a phone that puts it aside, takes its surface away and ends it.
#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "engine/base/director.h"
#include "engine/base/object.h"
#include "game/app/common_context.h"
#include "game/app/context_manager.h"
#include "game/ui/ui_manager.h"
#include "tests/play/player.h"

namespace {

// Returns the bytes of the file. Each call writes over the same path, so the caller keeps the
// result and not the file.
std::string ReadPicture(play::Player& player) {
  const std::string path = "build/pictures/life.png";
  EXPECT_EQ(player.SavePicture(path), "");
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

TEST(LifeTest, LooksTheSameAfterALostSurfaceAndLeavesNothingBehind) {
  auto player = play::Player::Begin(
      {.resourceFolder = host::GetProgramFolder() + "../content", .clock = 1'750'000'000});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->GoHome(), "");

  engine::Director& director = engine::Director::Get();
  const std::string before = ReadPicture(*player);
  // The surface is renewed while the game is in the background, so whatever was drawn with the old
  // one has to be restored before the second picture.
  director.EnterBackground();
  EXPECT_TRUE(player->GetPhone().RenewSurface());
  director.EnterForeground();
  // Compared inside EXPECT_TRUE, because EXPECT_EQ would print both pictures byte by byte on a
  // failure.
  EXPECT_TRUE(before == ReadPicture(*player));

  ContextManager::ExitGame();
  EXPECT_EQ(player->WaitForEnd(), "");
  EXPECT_EQ(UiManager::Get(), nullptr);
  EXPECT_EQ(CommonContext::Get(), nullptr);
  // Counted only after the game has ended, when no object may be left alive.
  EXPECT_EQ(engine::Object::GetLiveCount(), 0);
}

}  // namespace
