// Everything that can go wrong between the logo and the lobby, in one unlucky player's life: each fault shows
// its box, and the box's button leads on.

#include <gmock/gmock.h>

#include <fstream>

#include "engine/base/director.h"
#include "engine/java/java.h"
#include "engine/storage/files.h"
#include "game/app/scene_factory.h"
#include "game/app/text_data_in_init_scene.h"
#include "server/server.h"
#include "tests/play/player.h"
#include "tests/support/pack.h"
#include "tests/support/temporary_folder.h"

namespace {

using loopback::Fault;

// The parent's name matters: once the start-up is past, boxes hang below "MessageBoxUi" instead,
// and this path does not lead to them.
constexpr const char* kButton = "MessageBoxUiInInitScene/one_box_btn_1_conn";

class StartUpBoxesTest : public testing::Test {
 protected:
  // The order counts here. The packs are written before the server is told of their folder, and
  // the server runs before the player begins, since its address is one of the player's settings.
  StartUpBoxesTest() {
    std::string resources = host::GetProgramFolder() + "../content/";
    folder_.Write("packs/resource_config.xml",
                  "<root major_ver='1'><link path='Extra' minor_ver='1' type='folder'/></root>");
    tests::WritePack(folder_.GetPath() + "packs/Extra-1-1.pak", {{"/a.txt", "a"}});

    server_ = std::make_unique<loopback::Server>(
        loopback::Options{.content = resources, .packs = folder_.GetPath() + "packs"});
    // An ASSERT cannot stand in a constructor, because it returns; a missing player is caught by
    // the first line of the test.
    EXPECT_TRUE(server_->Start());
    player_ =
        play::Player::Begin({.resourceFolder = resources,
                             .runFolder = folder_.GetPath() + "run",
                             .serverUrl = server_->GetAddress(),
                             .settings = {{"use_resource_pack", "true"}, {"check_urgent_notice", "true"}}});
  }

  // The message "trouble" goes along with each fault, and the test looks for it in the box of the
  // urgent notice.
  void FailAtServer(const char* path, Fault fault, int value = 0) {
    server_->GetFaults().Fail(path, fault, {.value = value, .message = "trouble"});
  }
  static void FailAtPlatform(const char* request, int code) {
    // The signature asks for a string and an int and returns nothing; the arguments must keep to
    // that order and those types.
    engine::Java::CallVoid("com/morvane/zafton/ZaftonManager", "failNext", "(Ljava/lang/String;I)V",
                           {std::string(request), code});
  }
  static void SetOnMobileNetwork(bool mobile) {
    engine::Java::CallVoid("com/morvane/common/Game", "setOnMobileNetwork", "(Z)V", {mobile});
  }

  // Waits for the box with this start-up text, of which only what comes before its first number or line end
  // counts; `detail` too must stand there.
  void ExpectBox(const char* textId, const std::string& detail = "") {
    std::string text = TextDataInInitScene::GetCaption(textId);
    // A caption like "Error %d" is looked for as "Error ", since the number is filled in only on
    // the screen. Without a "%" or a line end, find_first_of gives npos and the whole caption
    // stays.
    text = text.substr(0, text.find_first_of("%\n"));
    SCOPED_TRACE(text);
    ASSERT_EQ(player_->WaitToSee("\"" + text + "\"", 20), "");
    ASSERT_EQ(player_->WaitToSee("\"" + detail + "\""), "");
  }
  void PressButton() { ASSERT_EQ(player_->Tap(kButton), ""); }

  // Only the scene is replaced. Player, server and the files of the run stay as they are, so one
  // start leaves its traces for the next.
  static void StartAgain() { engine::Director::Get().ReplaceScene(SceneFactory::CreateLogoScene().get()); }

  // Members go in reverse order: first the player, then the server it talks to, and last the
  // folder that both use.
  TemporaryFolder folder_;
  std::unique_ptr<loopback::Server> server_;
  std::unique_ptr<play::Player> player_;
};

TEST_F(StartUpBoxesTest, EveryFaultHasItsBox) {
  ASSERT_TRUE(player_);
  ASSERT_EQ(player_->StartGame(), "");

  // Those whose button ends the game
  FailAtServer("/redirect", Fault::kGarbage);
  ExpectBox("client_unkown_error", "10001");
  server_->Visit([](loopback::Notices& notices) {
    notices.SetUrgent({.title = "Closed today", .content = "We repair the runway."});
  });
  // The button of the box on the screen is left alone, as it would end the game; the next start
  // simply takes the place of this one.
  StartAgain();
  // These words come from the server and not from the start-up captions, so ExpectBox cannot look
  // them up.
  ASSERT_EQ(player_->WaitToSee("\"We repair the runway.\"", 20), "");
  server_->Visit([](loopback::Notices& notices) {
    // The urgent notice has to go first, or its box would come up again at the next start.
    notices.Clear();
    notices.SetBinaryVersion("2.0");
  });
  StartAgain();
  ExpectBox("must_update_app_desc");
  server_->Visit([](loopback::Notices& notices) { notices.SetBinaryVersion("1.0"); });
  player_->Allow("resource_config_original.xml");
  StartAgain();
  ExpectBox("client_unkown_error", "10002");  // the app came without its list of packs
  folder_.Write("run/overlay/resource_config_original.xml", "<root major_ver='1'/>");

  // Those that lead on, in the order of the road
  FailAtPlatform("zone", 500);
  FailAtServer("/redirect", Fault::kCloseConnection);
  FailAtServer("/urgent-notice/info", Fault::kCloseConnection);
  SetOnMobileNetwork(true);
  StartAgain();
  ExpectBox("zafton_error_msg", "10019");
  PressButton();
  ExpectBox("response_failed_desc");
  PressButton();
  // Two boxes in a row have the same text. Waiting for the fourth request for the notice makes
  // sure that the road has passed /redirect, so that the first box is not taken for the second.
  ASSERT_EQ(player_->WaitFor([&] { return server_->CountRequests("/urgent-notice/info") == 4; }, "notice"),
            "");
  ExpectBox("response_failed_desc");
  // From here on each next fault is set while a box still waits, because the press that follows
  // sets the road in motion again.
  FailAtServer("/urgent-notice/info", Fault::kStatus, 77);
  PressButton();
  ExpectBox("urgent_notice_error_desc", "trouble");
  PressButton();

  ExpectBox("wifi_warning_msg");
  PressButton();
  // The list is lost before it is read.
  const std::string list = folder_.GetPath() + "run/files/resource_config.xml";
  // WaitFor asks this again and again. A file that is missing or lacks "Extra" gives false; once
  // the fetched list is there it is removed, and only a successful removal gives true.
  auto loseList = [&] {
    std::ifstream file(list);
    const std::string text(std::istreambuf_iterator<char>(file), {});
    return text.find("Extra") != std::string::npos && std::filesystem::remove(list);
  };
  ASSERT_EQ(player_->WaitFor(loseList, "the fetched list"), "");
  ExpectBox("resource_error_desc");
  // Back to the other network before the press, so that the warning about it does not come between
  // the next boxes.
  SetOnMobileNetwork(false);
  FailAtPlatform("login", -110);
  PressButton();

  ExpectBox("zafton_error_msg", "10016");
  FailAtPlatform("profile", 3);
  PressButton();
  ExpectBox("zafton_error_msg", "10017");
  FailAtPlatform("friends", 4);
  PressButton();
  ExpectBox("zafton_error_msg", "10018");
  FailAtServer("/image-notice/list", Fault::kStatus, 5);
  PressButton();
  ExpectBox("image_notice_error_desc");
  // The player has given up the account. He logs out, and the road begins again.
  FailAtServer("/api/login.php", Fault::kStatus, 33554440);
  PressButton();
  // By now the ordinary message box has taken over, with a button of its own, so PressButton would
  // not find it.
  ASSERT_EQ(player_->WaitToSee("MessageBoxUi", 20), "");
  ASSERT_EQ(player_->Tap("MessageBoxUi/big_one_box_btn_1_conn"), "");
  ASSERT_EQ(player_->WaitForScene("intro", 60), "");

  // The same fault as at the beginning, but now its button is pressed; as that ends the game, it
  // has to come last.
  FailAtServer("/redirect", Fault::kGarbage);
  StartAgain();
  ExpectBox("client_unkown_error", "10001");
  PressButton();
  EXPECT_EQ(player_->WaitForEnd(), "");
}

}  // namespace
