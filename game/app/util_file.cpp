/*
 * Reads XML into documents, handles files and folders, and derives local paths for pictures from
 * their addresses. Failures are reported through return values: false, an empty string or an empty
 * document. Paths for downloaded pictures pass through one check of the file name before they are
 * joined to the writable folder.
 */
#include "game/app/util_file.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <vector>

#include "engine/storage/files.h"

namespace Util {
namespace {

namespace fs = std::filesystem;

// Names come from addresses and user keys that a server sends. "" for one that would lead elsewhere.
std::string GetPathInFolder(const char* folder, const std::string& fileName) {
  // The length 3 is given because the set contains a zero byte, at which a plain C string would
  // end. With separators refused, the name can't reach another folder.
  bool usable = !fileName.empty() && fileName != "." && fileName != ".." &&
                fileName.find_first_of(std::string("/\\\0", 3)) == std::string::npos;
  return usable ? engine::GetWritableFolder() + folder + "/" + fileName : "";
}

bool IsRealFolder(const fs::path& path) {
  std::error_code error;
  // Looks at the entry itself, so a link to a folder does not count as one.
  return fs::symlink_status(path, error).type() == fs::file_type::directory;
}

// A cut file would leave the part before the cut.
void ParseXml(const std::string& bytes, pugi::xml_document& document) {
  if (!document.load_buffer(bytes.data(), bytes.size())) document.reset();
}

}  // namespace

bool LoadXmlDoc(const std::string& resourcePath, pugi::xml_document& document) {
  // Emptied first, so that a failed read doesn't leave the previous content behind.
  document.reset();
  auto bytes = engine::ReadFile(engine::GetFullPath(resourcePath));
  if (!bytes) return false;
  ParseXml(*bytes, document);
  // True means that the file was read; if it didn't parse, the document is empty all the same.
  return true;
}

bool LoadXmlFromWriteablePath(const std::string& name, pugi::xml_document& document) {
  document.reset();
  auto bytes = engine::ReadFile(engine::GetWritableFolder() + name, true);
  if (!bytes) return false;
  ParseXml(*bytes, document);
  return true;
}

int AccessFolderOrFile(const std::string& path, int mode) {
  return access(path.c_str(), mode);
}

bool CreateDir(const std::string& path) {
  // The mode is set afterwards: the process's mask cuts it, and changing the mask would reach the files that
  // other threads create meanwhile.
  if (mkdir(path.c_str(), 0777) == 0) return chmod(path.c_str(), 0777) == 0;
  std::error_code error;
  // Reached when mkdir fails, which includes a folder that exists already; a plain file of that
  // name gives false.
  return fs::is_directory(path, error);
}

// Lists the entries before removing them, so that the iterator doesn't run over a folder that is
// changing. Each level down raises the depth, so subfolders are removed even when the top folder
// is kept.
void DeleteFolderAndFile(const std::string& folder, int depth) {
  std::error_code error;
  std::vector<fs::path> entries;
  for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
    entries.push_back(it->path());
  }
  // If the listing breaks off, nothing in this folder is deleted.
  if (error) return;
  for (const fs::path& entry : entries) {
    if (!IsRealFolder(entry)) {  // a link is removed, never followed
      unlink(entry.c_str());
    } else if (entry.filename() != "lost+found") {
      DeleteFolderAndFile(entry, depth + 1);
    }
  }
  // Removes only an empty folder; one that still holds "lost+found" or an entry that could not be
  // deleted remains.
  if (depth > 0) rmdir(folder.c_str());
}

bool RenameFile(const std::string& from, const std::string& to) {
  return std::rename(from.c_str(), to.c_str()) == 0;
}

bool RemoveFile(const std::string& path) {
  return std::remove(path.c_str()) == 0;
}

bool WriteFile(const std::string& path, const void* data, size_t size) {
  return !path.empty() && data && size > 0 && engine::WriteFileAtomically(path, data, size);
}

// Keeps what follows the last slash, a query included: "a/b.png?x=1" gives "b.png?x=1". An address
// that ends in a slash gives "".
std::string GetFileNameFromURL(const std::string& url) {
  size_t slash = url.rfind('/');
  return slash == std::string::npos ? "" : url.substr(slash + 1);
}

std::string GetImageNoticeFilePathFromURL(const std::string& url) {
  return GetPathInFolder("ImageNoticeFileDown", GetFileNameFromURL(url));
}

// Puts the user key before the extension and drops the query behind it: "me.jpg?s=1" with key "42"
// becomes "me_42.jpg". The key is part of the name when that is checked, so a key with a slash
// gives "".
std::string GetZaftonProfileImgFilePathFromURL(const std::string& url, const std::string& userKey) {
  std::string name = GetFileNameFromURL(url);
  size_t point = name.rfind('.');
  if (userKey.empty() || point == std::string::npos) return "";
  // Without a "?" find returns npos, and the minimum keeps the full length.
  name.resize(std::min(name.find('?', point), name.size()));
  return GetPathInFolder("ZaftonProfileImage", name.insert(point, "_" + userKey));
}

Ref<engine::Texture> CreateTextureFromUrlData(const void* data, size_t size) {
  return engine::Texture::FromBytes(data, size);
}

}  // namespace Util
