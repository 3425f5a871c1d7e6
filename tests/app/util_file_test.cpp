/*
 * Checks the helpers for files, folders and the names of downloaded pictures, on a real folder
 * that is made for each test. The folder is also set as the engine's writable one, so functions
 * that take just a name work inside it. Paths built from addresses and keys must stay within their
 * picture folder.
 */
#include "game/app/util_file.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/storage/files.h"
#include "tests/support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;

class UtilFile : public testing::Test {
 protected:
  UtilFile() { engine::SetWritableFolder(folder_); }
  void Put(const std::string& name, const std::string& text = "x") { temporary_.Write(name, text); }

  TemporaryFolder temporary_;
  // Taken from temporary_, so it must stay declared after it.
  const std::string folder_ = temporary_.GetPath();
};

TEST_F(UtilFile, WritesWholeFilesOrNone) {
  std::string path = folder_ + "a.bin";
  EXPECT_FALSE(Util::WriteFile(path, "abc", 0));
  EXPECT_FALSE(Util::WriteFile(path, nullptr, 3));
  EXPECT_FALSE(Util::WriteFile(folder_ + "absent/a.bin", "abc", 3));
  // The failed writes leave no partial file behind.
  EXPECT_TRUE(fs::is_empty(folder_));

  EXPECT_TRUE(Util::WriteFile(path, "long text", 9));
  // The shorter text replaces the longer one whole; no tail of the nine bytes remains.
  EXPECT_TRUE(Util::WriteFile(path, "abc", 3));
  EXPECT_EQ(engine::ReadFile(path), "abc");
  // A single entry: writing leaves no helper file beside the result.
  EXPECT_EQ(std::distance(fs::directory_iterator(folder_), {}), 1);
}

TEST_F(UtilFile, EmptiesAndRemovesFolders) {
  Put("outside/kept");
  Put("down/a");
  Put("down/deep/deeper/b");
  fs::create_directory_symlink(folder_ + "outside", folder_ + "down/link");
  // 0 empties the folder but keeps it, 1 removes it too.
  Util::DeleteFolderAndFile(folder_ + "down", 0);
  EXPECT_TRUE(fs::is_empty(folder_ + "down"));
  EXPECT_TRUE(fs::exists(folder_ + "outside/kept")) << "links are never followed";
  Util::DeleteFolderAndFile(folder_ + "down", 1);
  EXPECT_FALSE(fs::exists(folder_ + "down"));
  Util::DeleteFolderAndFile(folder_ + "absent", 1);

  EXPECT_TRUE(Util::CreateDir(folder_ + "new"));
  // A folder that exists counts as success, but a missing parent, as below, is not created.
  EXPECT_TRUE(Util::CreateDir(folder_ + "new"));
  struct stat status;
  ASSERT_EQ(stat((folder_ + "new").c_str(), &status), 0);
  // With the usual umask of 022 a plain mkdir would give 0755, so the rights must be set apart
  // from it.
  EXPECT_EQ(status.st_mode & 0777, 0777u);
  EXPECT_FALSE(Util::CreateDir(folder_ + "absent/new"));
  EXPECT_EQ(Util::AccessFolderOrFile(folder_ + "new", 0), 0);
}

TEST_F(UtilFile, ReadsXmlFromTheWritableFolder) {
  pugi::xml_document document;
  EXPECT_FALSE(Util::LoadXmlFromWriteablePath("absent.xml", document));
  Put("bad.xml", "no xml");
  // The result tells whether the file could be read, not whether it is XML. Callers have to look
  // for the root element.
  EXPECT_TRUE(Util::LoadXmlFromWriteablePath("bad.xml", document));
  EXPECT_FALSE(document.document_element());
  Put("good.xml", "<root a='1'/>");
  EXPECT_TRUE(Util::LoadXmlFromWriteablePath("good.xml", document));
  EXPECT_EQ(document.child("root").attribute("a").as_int(), 1);
}

TEST_F(UtilFile, NamesPicturesFromTheNetwork) {
  EXPECT_EQ(Util::GetFileNameFromURL("a/b/c.png?x=1"), "c.png?x=1");
  EXPECT_EQ(Util::GetFileNameFromURL("c.png"), "");

  std::string notices = folder_ + "ImageNoticeFileDown/", profiles = folder_ + "ZaftonProfileImage/";
  struct Case {
    const char *url, *key;
    std::string expected;
  };
  // The query is dropped and the key goes between name and extension: abc.jpg with K becomes
  // abc_K.jpg. An address without an extension gives no path, nor does a key with a separator,
  // which could lead out of the folder.
  const Case cases[] = {
      {"http://x/abc.jpg?v=2", "K", profiles + "abc_K.jpg"},
      {"http://x/abc.jpg", "", ""},
      {"http://x/abc", "K", ""},
      {"", "K", ""},
      {"http://x/abc.jpg", "../../K", ""},
      {"http://x/abc.jpg", "a\\b", ""},
  };
  for (const Case& c : cases) EXPECT_EQ(Util::GetZaftonProfileImgFilePathFromURL(c.url, c.key), c.expected);
  EXPECT_EQ(Util::GetZaftonProfileImgFilePathFromURL("x/a.jpg", std::string("k\0k", 3)), "");
  // Unlike profile pictures, notices keep the query in their name.
  EXPECT_EQ(Util::GetImageNoticeFilePathFromURL("http://x/n.png?v=1"), notices + "n.png?v=1");
  for (const char* url : {"http://x/", "http://x/..", "http://x/.", "http://x/..\\n.png", ""}) {
    EXPECT_EQ(Util::GetImageNoticeFilePathFromURL(url), "") << url;
  }
}

}  // namespace
