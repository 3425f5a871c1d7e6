/*
 * Checks how the engine finds the bytes behind a resource path: in the app's folder, in an overlay
 * that goes before it, in packs or loose files of the writable folder as an XML list says, and in
 * the cache. Folders, pack use, the list and the cache belong to the whole process, so the fixture
 * sets the folders before each test and turns packs and overlay off after it.
 */
#include "engine/storage/files.h"

#include <gmock/gmock.h>
#include <minizip/zip.h>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/file_cache.h"
#include "engine/storage/resource_config.h"
#include "tests/support/temporary_folder.h"

using namespace engine;

namespace {

void WriteZip(const std::string& path, const std::string& entry, const std::string& bytes) {
  zipFile zip = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
  zipOpenNewFileInZip64(zip, entry.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6, 0);
  zipWriteInFileInZip(zip, bytes.data(), bytes.size());
  zipCloseFileInZip(zip);
  zipClose(zip, nullptr);
}

class FilesTest : public testing::Test {
 protected:
  FilesTest() {
    SetResourceFolder(app_.GetPath());
    SetWritableFolder(writable_.GetPath());
    SetProblemListener([this](const std::string& line) { problems_.push_back(line); });
  }
  // The listener holds a bare this and has to go before problems_ does; this body runs before any
  // member is destroyed.
  ~FilesTest() override {
    SetProblemListener(nullptr);
    SetUseResourcePacks(false);
    SetResourceOverlayFolder("");
    CloseResourcePack("");
    FileCache::Get().Purge();
  }
  void UsePacks(const char* list) {
    pugi::xml_document document;
    document.load_string(list);
    ResourceConfig& config = Director::Get().GetResourceConfigData();
    config = ResourceConfig();
    config.Init(document);
    SetUseResourcePacks(true);
  }

  TemporaryFolder app_, writable_, overlay_;
  std::vector<std::string> problems_;
};

TEST_F(FilesTest, ReadsTheAppsResourcesAndWhatLiesOverThem) {
  app_.Write("config.xml", "shipped");
  app_.Write("Graphics/a.png", "a");
  overlay_.Write("config.xml", "of this run");
  SetResourceOverlayFolder(overlay_.GetPath());

  EXPECT_EQ(ReadFile("config.xml"), "of this run");
  EXPECT_EQ(ReadFile("Graphics/a.png"), "a");
  EXPECT_EQ(ReadFile(app_.GetPath() + "config.xml"), "shipped");
  EXPECT_FALSE(ReadFile("Graphics"));
  // The path leaves the app's folder and comes back by its name, so the file exists and is refused
  // all the same. GetPath() ends in a slash, which parent_path() strips first, as filename() would
  // be empty otherwise.
  EXPECT_FALSE(ReadFile("../" + std::filesystem::path(app_.GetPath()).parent_path().filename().string() +
                        "/config.xml"));
  // With true a missing file adds no line, so problems_ holds just the two from before.
  EXPECT_FALSE(ReadFile("missing.xml", true));
  EXPECT_THAT(problems_,
              testing::ElementsAre("Can't read file (Graphics)", testing::HasSubstr("/config.xml")));
}

TEST_F(FilesTest, ResolvesPathsOnlyBelowTheirRoot) {
  // Both kinds of slash separate, and ".." takes back one part. In a/../../root2/x the second ".."
  // would leave /root; a mere comparison of text would let /root2/x pass, as it begins with /root
  // too. "refused" stands for an empty result.
  const struct {
    const char *path, *resolved;
  } cases[] = {{"a/b.png", "/root/a/b.png"},
               {"/a.png", "/root/a.png"},
               {"\\a\\b", "/root/a/b"},
               {"a/../b", "/root/b"},
               {"./a//b", "/root/a/b"},
               {"a/", "/root/a/"},
               {"", "/root/"},
               {"..", "refused"},
               {"a/../../root2/x", "refused"},
               {"..\\x", "refused"},
               {"a\\..\\..\\x", "refused"}};
  for (const auto& c : cases) {
    auto resolved = ResolveBelow("/root", c.path);
    EXPECT_EQ(resolved.value_or("refused"), c.resolved) << c.path;
  }
}

TEST_F(FilesTest, ReadsFromPacksAsTheResourceListSays) {
  app_.Write("Graphics/Test/a.png", "app");
  app_.Write("Graphics/b.png", "app");
  writable_.Write("Loose/c.png", "loose");
  // Path, major and minor version make the pack's name: Graphics\Test, 3 and 7 give
  // Graphics-Test-3-7.pak. The app has an a.png as well, and the pack's wins.
  WriteZip(writable_.GetPath() + "Graphics-Test-3-7.pak", "\\a.png", "packed");
  UsePacks(R"(<root major_ver="3">
    <link path="Graphics\Test" minor_ver="7" category="update" type="folder"/>
    <link path="Loose" minor_ver="1" category="update" type="folder_release"/>
    <link path="Gone" category="removed" type="folder"/>
    <link path="Graphics\..\..\x" category="update" type="folder"/></root>)");

  EXPECT_EQ(ReadFile("Graphics/Test/a.png"), "packed");
  EXPECT_TRUE(FileExists("Graphics/Test/a.png"));
  EXPECT_FALSE(FileExists("Graphics/Test/z.png"));
  EXPECT_EQ(ReadFile("Graphics/b.png"), "app");
  EXPECT_EQ(ReadFile("Loose/c.png"), "loose");
  EXPECT_FALSE(ReadFile("Gone/d.png"));

  // A replaced pack is read anew; a damaged entry is no file.
  std::string pack = writable_.GetPath() + "Graphics-Test-3-7.pak";
  WriteZip(pack, "/a.png", std::string(1000, 'n'));
  CloseResourcePack(pack);
  EXPECT_EQ(ReadFile("Graphics/Test/a.png"), std::string(1000, 'n'));
  // A zip entry begins with a header of 30 bytes and its name, here 6, so byte 40 lies in the
  // packed data, and the directory at the end of the zip stays whole.
  auto bytes = ReadFile(pack);
  (*bytes)[40] ^= 0x55;
  writable_.Write("Graphics-Test-3-7.pak", *bytes);
  CloseResourcePack(pack);
  EXPECT_FALSE(ReadFile("Graphics/Test/a.png"));
}

// A is listed after A/B and has to become its parent without displacing it. The deepest link wins,
// and rest is what follows it, with a backslash in front.
TEST_F(FilesTest, ALateLinkKeepsTheFoldersBelowIt) {
  UsePacks(R"(<root><link path="A/B" category="update" type="folder"/>
                    <link path="A" minor_ver="2" category="update" type="folder"/></root>)");
  ResourceConfig& config = Director::Get().GetResourceConfigData();
  std::string rest;
  const auto* below = config.GetResourceConfigData("A/B/C/x.png", rest);
  ASSERT_TRUE(below);
  EXPECT_EQ(below->path, "A\\B");
  EXPECT_EQ(rest, "\\C\\x.png");
  EXPECT_EQ(below->parent->minor_ver, 2);
  EXPECT_EQ(config.GetResourceConfigData("x.png", rest), nullptr);
}

TEST_F(FilesTest, TheCacheReadsAFileOnceAndLeavesItToItsReaders) {
  app_.Write("a.xml", "first");
  app_.Write("empty.xml", "");
  auto held = FileCache::Get().Load("a.xml");
  FileCache::Get().SetParsed("a.xml", std::make_shared<int>(5));
  app_.Write("a.xml", "second");
  // Compares pointers: the new text on disk stays unseen until Purge(), which drops the parsed
  // object too, while held keeps the old text alive.
  EXPECT_EQ(FileCache::Get().Load("a.xml"), held);
  EXPECT_EQ(FileCache::Get().Load("empty.xml"), nullptr);
  EXPECT_TRUE(FileCache::Get().GetParsed("a.xml"));

  FileCache::Get().Purge();
  EXPECT_EQ(*held, "first");
  EXPECT_EQ(*FileCache::Get().Load("a.xml"), "second");
  EXPECT_FALSE(FileCache::Get().GetParsed("a.xml"));
}

}  // namespace
