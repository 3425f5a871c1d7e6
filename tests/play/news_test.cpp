// The publisher's news on the home page: texts first, then pictures, the latest before the older ones.

#include <gtest/gtest.h>

#include <filesystem>

#include "tests/play/world.h"
#include "tests/support/temporary_folder.h"

namespace {

TEST(NewsTest, ShowsTextsThenPictures) {
  TemporaryFolder folder;
  folder.Write("packs/resource_config.xml", "<root/>");
  std::filesystem::copy_file(host::GetProgramFolder() + "../content/Graphics/Monster/cloud_king.png",
                             folder.GetPath() + "packs/king.pak");
  play::World world({.packs = folder.GetPath() + "packs", .todayCards = 0});
  auto& [server, player] = world;
  // The server hands out files of this kind only; a picture is known by its bytes.
  const std::string picture = server.GetAddress() + "/packs/king.pak";
  server.Visit([&](loopback::Notices& notices) {
    notices.AddText({.idx = 1, .title = "Old", .content = "The runway is open."});
    notices.AddText(
        {.idx = 2, .title = "New", .content = "The king is back.", .url = "https://vantor.example"});
    notices.AddImage({.idx = 3, .picture = picture});
    notices.AddImage({.idx = 4, .picture = picture, .url = "https://vantor.example"});
    notices.AddImage({.idx = 5, .picture = picture, .url = "return_invite"});
  });
  ASSERT_EQ(player->StartGame(), "");

  ASSERT_EQ(player->WaitToSee("\"The king is back.\"", 60), "");
  ASSERT_EQ(player->Tap("big_two_box_btn_2_conn"), "");
  ASSERT_EQ(player->WaitToSee("\"The runway is open.\""), "");
  ASSERT_EQ(player->Tap("big_one_box_btn_1_conn"), "");

  // Friends are called back, and then the news goes on.
  ASSERT_EQ(player->Tap("two_btn_img_detail_btn"), "");
  ASSERT_EQ(player->Tap("PopupReturnUserInviteUi/ExitBtnSelector"), "");
  ASSERT_EQ(player->WaitToLose("PopupReturnUserInviteUi"), "");

  ASSERT_EQ(player->WaitToSee("two_btn_img_not_img"), "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->SavePicture("build/pictures/news_with_link.png"), "");
  ASSERT_EQ(player->Tap("two_btn_img_check_btn"), "");  // not again today
  ASSERT_EQ(player->Tap("two_btn_img_confirm_btn"), "");
  ASSERT_EQ(player->WaitToLose("two_btn_img_detail_btn"), "");
  ASSERT_EQ(player->WaitToSee("one_btn_img_not_img"), "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->SavePicture("build/pictures/news.png"), "");
  ASSERT_EQ(player->Tap("one_btn_img_confirm_btn"), "");
  EXPECT_EQ(player->WaitToSee("PopupAttendanceCheckUi"), "");
}

}  // namespace
