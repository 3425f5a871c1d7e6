// The faces of platform friends come from wherever the platform keeps them.

#include "game/screens/social/profile_picture.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <atomic>
#include <filesystem>
#include <thread>

#include "engine/base/director.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "game/platform/morvane_context.h"
#include "tests/play/player.h"

namespace {

// Has a whole picture and one that was cut off.
class PictureServer {
 public:
  PictureServer() {
    const std::string picture =
        engine::ReadFile(host::GetProgramFolder() + "../content/Graphics/Monster/kraken.png").value_or("");
    // The handler outlives this constructor, so it holds its own copy of the picture; only the
    // count is reached through this.
    server_.Get("/whole.png", [=, this](const httplib::Request&, httplib::Response& response) {
      ++requests;
      response.set_content(picture, "image/png");
    });
    server_.Get("/half.png", [=, this](const httplib::Request&, httplib::Response& response) {
      ++requests;
      response.set_content(picture.substr(0, picture.size() / 2), "image/png");
    });
    // Binding comes before the thread starts, so the port is known and GetAddress is right as soon
    // as the constructor returns.
    port_ = server_.bind_to_any_port("127.0.0.1");
    thread_ = std::thread([this] { server_.listen_after_bind(); });
  }
  ~PictureServer() {
    // stop() makes listen_after_bind return. Without it join would wait forever, and without join
    // the thread's destructor would end the process.
    server_.stop();
    thread_.join();
  }
  std::string GetAddress() const { return "http://127.0.0.1:" + std::to_string(port_); }

  // Atomic because the handlers count on the server's threads while the test reads on its own.
  std::atomic<int> requests = 0;

 private:
  httplib::Server server_;
  int port_ = 0;
  std::thread thread_;
};

// The address goes into the JSON as it is, so it must hold no quotes or backslashes. A failed
// ASSERT leaves only this helper, not the test that called it.
void MeetFriend(int key, const std::string& picture) {
  rapidjson::Document friends;
  friends.Parse(
      ("{\"friends_game\":[{\"f_userkey\":" + std::to_string(key) + ",\"profile_img\":\"" + picture + "\"}]}")
          .c_str());
  ASSERT_TRUE(MorvaneContext::Get()->LoadZaftonFriendsInfo(friends));
}

Ref<engine::Sprite> AddSprite() {
  const Ref<engine::Sprite> sprite = engine::Sprite::create();
  sprite->SetContentSize({80, 80});
  engine::Director::Get().GetRunningScene()->AppendChild(sprite.get());
  return sprite;
}

std::string GetPicture(const Ref<engine::Sprite>& sprite) {
  return std::filesystem::path(sprite->GetTexture()->GetPath()).filename();
}

TEST(ProfilePictureTest, ComesOnceForAllWhoShowItAndOnlyWhole) {
  PictureServer pictures;
  auto player =
      play::Player::Begin({.resourceFolder = host::GetProgramFolder() + "../content/", .collector = true});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->GoHome(), "");
  player->DrawEveryFrame();
  // The cut-off picture may be logged as a problem, which would otherwise fail the next step.
  player->Allow("picture");
  MeetFriend(2001, pictures.GetAddress() + "/whole.png");
  MeetFriend(2002, pictures.GetAddress() + "/half.png");

  const Ref<engine::Sprite> first = AddSprite(), second = AddSprite(), broken = AddSprite(),
                            hidden = AddSprite();
  hidden->SetVisible(false);
  ShowProfilePicture(first, "2001");
  ShowProfilePicture(second, "2001");
  ShowProfilePicture(broken, "2002");
  ShowProfilePicture(hidden, "2002");
  // No frame has passed since the calls, so the default face is still there.
  EXPECT_EQ(GetPicture(first), "friend_kakao_photo.png");
  ASSERT_EQ(player->WaitFor([&] { return GetPicture(first) == "whole_2001.png"; }, "the face"), "");
  EXPECT_EQ(GetPicture(second), "whole_2001.png");
  // The new texture must not resize the sprite: it stays 80 wide, whatever the picture measures.
  EXPECT_EQ(first->GetContentSize().width, 80);
  ASSERT_EQ(player->Run(0.5f), "");
  EXPECT_EQ(GetPicture(broken), "friend_kakao_photo.png");
  // Four sprites asked for two faces: 2001 twice and 2002 twice, the latter once by a hidden
  // sprite. Two requests in all show that they share.
  EXPECT_EQ(pictures.requests, 2);

  // It stays on the device.
  const Ref<engine::Sprite> later = AddSprite();
  ShowProfilePicture(later, "2001");
  // Checked without a frame in between, so the stored face must be set within the call itself.
  EXPECT_EQ(GetPicture(later), "whole_2001.png");
}

}  // namespace
