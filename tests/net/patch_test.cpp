/*
 * Runs the game's resource update against packs that the tests write into the server's folder.
 * Offer() publishes a list of links and MakePack() the packs they lead to; Start() begins an
 * update and Finish() steps frames until it reports its end. The tests judge the outcome by the
 * files in the writable folder and by how often the server was asked for each pack. Lists and
 * packs may be replaced while an update is running.
 */
#include <fstream>

#include "engine/storage/files.h"
#include "game/app/config.h"
#include "game/net/patch/patch_manager.h"
#include "tests/net/net_test.h"
#include "tests/support/pack.h"

namespace {

using loopback::Fault;

// Starts of the game with resource packs on
class PatchTest : public NetTest {
 protected:
  // The base class has already started the server, so its address is known here.
  PatchTest() {
    folder_.Write("resource_config_original.xml", "<root major_ver='1'/>");
    engine::SetUseResourcePacks(true);
    Config::Get().resource_config_url = server_->GetAddress() + "/resource_config.xml";
  }
  // The setting is global and would otherwise carry over to the tests that follow.
  ~PatchTest() override { engine::SetUseResourcePacks(false); }

  // Replaces the whole list, so whatever a new call leaves out is thereby withdrawn.
  void Offer(const std::string& links) {
    folder_.Write("packs/resource_config.xml", "<root major_ver='1'>" + links + "</root>");
  }
  // The name must follow from the link: path "Sound\Wind", major version 1 and minor version 2
  // give "Sound-Wind-1-2.pak".
  void MakePack(const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
    tests::WritePack(folder_ / ("packs/" + name), files);
  }

  // Without Wi-Fi the player is asked first; here the answer is yes.
  void Start() {
    // Reset before the update begins, since the flag of an earlier run would let Finish() return
    // at once. The callback sets it whatever the result was.
    done_ = false;
    auto onState = [](FileUpdateState state) {
      if (state == FileUpdateState::kWaitingForConsent) PatchManager::Get().TryMultiUpdateResourceFile();
    };
    ASSERT_TRUE(PatchManager::Get().TryUpdateResourceFile(
        onState, nullptr, nullptr, nullptr, [this](ResourceUpdateResultType) { done_ = true; }));
  }
  bool Finish() {
    return WaitUntil([this] { return done_; });
  }

  // A file that does not exist reads as "", just like an empty one; the tests use this to check
  // that old files are gone.
  std::string Read(const std::string& path) {
    std::ifstream file(folder_ / ("writable/" + path), std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
  }

 private:
  bool done_ = false;
};

// The types differ in what is left on the device: "folder" keeps the pack as a file, while
// "folder_release" unpacks it into the folder named by the path.
constexpr char kLinks[] = R"(<link path="Graphics\Sky" minor_ver="1" type="folder"/>)"
                          R"(<link path="Sound\Wind" minor_ver="2" type="folder_release"/>)";

TEST_F(PatchTest, FetchesPacksOnceAndDropsOldOnes) {
  Offer(kLinks);
  MakePack("Graphics-Sky-1-1.pak", {{"/cloud.png", "a cloud"}});
  MakePack("Sound-Wind-1-2.pak", {{"/soft/breeze.wav", "whoosh"}});
  Start();
  ASSERT_TRUE(Finish());
  EXPECT_NE(Read("Graphics-Sky-1-1.pak"), "");  // stays a pack
  EXPECT_EQ(Read("Sound/Wind/soft/breeze.wav"), "whoosh");

  // With an unchanged list the second start must download nothing, so both counts stay at 1.
  Start();
  ASSERT_TRUE(Finish());
  EXPECT_EQ(server_->CountRequests("/packs/Graphics-Sky-1-1.pak"), 1);
  EXPECT_EQ(server_->CountRequests("/packs/Sound-Wind-1-2.pak"), 1);

  // The new list leaves out the sky and raises the wind from 2 to 3. The old pack and the files of
  // version 2 must go, even though the wind's folder itself stays in use.
  Offer(R"(<link path="Sound\Wind" minor_ver="3" type="folder_release"/>)");
  MakePack("Sound-Wind-1-3.pak", {{"/storm.wav", "roar"}});
  Start();
  ASSERT_TRUE(Finish());
  EXPECT_EQ(Read("Graphics-Sky-1-1.pak"), "");
  EXPECT_EQ(Read("Sound/Wind/soft/breeze.wav"), "");
  EXPECT_EQ(Read("Sound/Wind/storm.wav"), "roar");
}

TEST_F(PatchTest, ResumesACutOffPack) {
  // Random bytes hardly compress, so the pack stays large enough to be cut off in the middle.
  std::string noise = loopback::crypto::RandomBytes(300000);
  Offer(R"(<link path="Graphics\Sky" minor_ver="1" type="folder_release"/>)");
  MakePack("Graphics-Sky-1-1.pak", {{"/noise", noise}});
  // The list fails first and the pack after it, so a single start has to recover from both.
  server_->GetFaults().Fail("/resource_config.xml", Fault::kGarbage);
  server_->GetFaults().Fail("/packs/Graphics-Sky-1-1.pak", Fault::kCutOff);
  Start();
  ASSERT_TRUE(Finish());
  EXPECT_EQ(Read("Graphics/Sky/noise"), noise);
  EXPECT_EQ(server_->CountRequests("/packs/Graphics-Sky-1-1.pak"), 2);
}

// A power cut leaves files in their place that are empty or cut off.
TEST_F(PatchTest, MendsWhatAPowerCutLeft) {
  // The first start installs everything properly; then two files are emptied but left in place, so
  // that their mere existence proves nothing. "/silence.wav" is empty by right.
  Offer(kLinks);
  MakePack("Graphics-Sky-1-1.pak", {{"/cloud.png", "a cloud"}});
  MakePack("Sound-Wind-1-2.pak", {{"/soft/breeze.wav", "whoosh"}, {"/silence.wav", ""}});
  Start();
  ASSERT_TRUE(Finish());
  const std::string pack = Read("Graphics-Sky-1-1.pak");

  for (const char* file : {"Graphics-Sky-1-1.pak", "Sound/Wind/soft/breeze.wav"}) {
    folder_.Write("writable/" + std::string(file), "");
  }
  Start();
  ASSERT_TRUE(Finish());
  EXPECT_EQ(Read("Graphics-Sky-1-1.pak"), pack);
  EXPECT_EQ(Read("Sound/Wind/soft/breeze.wav"), "whoosh");
  // The count is still 1, so the sound was restored from what the device already had and not by a
  // new download.
  EXPECT_EQ(server_->CountRequests("/packs/Sound-Wind-1-2.pak"), 1);
}

TEST_F(PatchTest, GoesOnWithoutAWithdrawnPack) {
  Offer(kLinks);
  MakePack("Sound-Wind-1-2.pak", {{"/breeze.wav", "whoosh"}});
  Start();
  // The sky's pack was never made. The second request for it shows that the update is retrying,
  // and only then is the link withdrawn, so the running update has to read the list again.
  ASSERT_TRUE(WaitUntil([&] { return server_->CountRequests("/packs/Graphics-Sky-1-1.pak") >= 2; }));
  Offer(R"(<link path="Sound\Wind" minor_ver="2" type="folder_release"/>)");
  ASSERT_TRUE(Finish());
  EXPECT_EQ(Read("Sound/Wind/breeze.wav"), "whoosh");
  EXPECT_EQ(server_->CountRequests("/packs/Sound-Wind-1-2.pak"), 1);
}

// Covers two ways out of the folder. A link whose path climbs is never requested, and a pack with
// a climbing entry is refused and asked for again until it is replaced.
TEST_F(PatchTest, StaysInItsFolder) {
  Offer(R"(<link path="..\outside" minor_ver="1" type="folder_release"/>)"
        R"(<link path="Graphics\Sky" minor_ver="1" type="folder_release"/>)");
  MakePack("..-outside-1-1.pak", {{"/evil", "1"}});
  // Seen from writable/Graphics/Sky, the three steps up lead to the test folder itself, where
  // "evil" would appear. The paths checked at the end also cover climbs that stop one or two steps
  // up.
  MakePack("Graphics-Sky-1-1.pak", {{"/fine", "1"}, {"/../../../evil", "1"}});
  Start();
  ASSERT_TRUE(WaitUntil([&] { return server_->CountRequests("/packs/Graphics-Sky-1-1.pak") >= 2; }));
  // The content changes from "1" to "2", so the check below can tell the mended pack from the
  // first one.
  MakePack("Graphics-Sky-1-1.pak", {{"/fine", "2"}});  // the publisher mends it
  ASSERT_TRUE(Finish());
  EXPECT_EQ(Read("Graphics/Sky/fine"), "2");
  EXPECT_EQ(server_->CountRequests("/packs/..-outside-1-1.pak"), 0);
  for (const char* path : {"evil", "outside", "writable/evil", "writable/Graphics/evil"}) {
    EXPECT_FALSE(std::filesystem::exists(folder_ / path)) << path;
  }
}

}  // namespace
