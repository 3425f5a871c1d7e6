/*
 * Finds resources by path, reads them and writes files by replacing them whole. Locate turns a
 * path into a plain file or an entry of a pack, and reading, checking and finding all go through
 * it. Relative paths are resolved as text by ResolveBelow, which refuses those that climb out of
 * their folder. Packs are opened on first use and stay open until CloseResourcePack.
 */
#include "engine/storage/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <map>
#include <memory>
#include <mutex>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/resource_pack.h"

namespace engine {
namespace {

struct Folders {
  std::string resources = "./", overlay, writable = "./", privateFiles = "./";
  bool usePacks = false;
  // Guards the packs alone. The folders and usePacks are read without it, so set them before
  // another thread starts reading.
  std::mutex packsMutex;  // pictures may be read ahead by another thread
  std::map<std::string, std::unique_ptr<ResourcePack>> packs;
};
Folders& GetFolders() {
  static auto* folders = new Folders;
  return *folders;
}

// Atomic because any reading thread may load it; the listener runs on that thread.
std::atomic<void (*)(const std::string&)> readListener;

std::string AsFolder(std::string path) {
  // An empty path stays empty, which for the overlay means that there is none.
  if (!path.empty() && path.back() != '/') path += '/';
  return path;
}

bool IsPlainFile(const std::string& path) {
  struct stat info;
  return stat(path.c_str(), &info) == 0 && S_ISREG(info.st_mode);
}

std::optional<std::string> ReadPlainFile(const std::string& path) {
  // Opening a folder for reading can succeed, so it is ruled out first.
  if (!IsPlainFile(path)) return std::nullopt;
  std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
  if (!file) return std::nullopt;
  std::string bytes;
  // Only a hint that saves growing the string; the loop reads to the end whatever the size was.
  if (struct stat info; fstat(fileno(file.get()), &info) == 0) bytes.reserve(info.st_size);
  char chunk[65536];
  while (size_t length = std::fread(chunk, 1, sizeof chunk, file.get())) bytes.append(chunk, length);
  // fread returns 0 at the end and on an error alike. Half a file is not handed out.
  if (std::ferror(file.get())) return std::nullopt;
  return bytes;
}

// Where a path leads: a file, or an entry of a pack.
struct Location {
  // With an empty packEntry, file is the plain file itself, otherwise the pack that holds the
  // entry.
  std::string file, packEntry;
};

std::optional<Location> LocateInApp(const std::string& path) {
  const Folders& folders = GetFolders();
  if (!folders.overlay.empty()) {
    auto above = ResolveBelow(folders.overlay, path);
    // The overlay wins only where it has the file. The resource folder's path is returned
    // unchecked, and a missing file shows when it is read.
    if (above && IsPlainFile(*above)) return Location{*above, ""};
  }
  auto file = ResolveBelow(folders.resources, path);
  if (!file) return std::nullopt;
  return Location{*file, ""};
}

std::optional<Location> Locate(const std::string& path) {
  // A zero byte would cut the name short in the system calls.
  if (path.empty() || path.find('\0') != std::string::npos) return std::nullopt;
  if (path.front() == '/') return Location{path, ""};
  const Folders& folders = GetFolders();
  if (!folders.usePacks) return LocateInApp(path);

  const ResourceConfig& config = Director::Get().GetResourceConfigData();
  std::string rest;
  const auto* folder = config.GetResourceConfigData(path, rest);
  // Folders that the configuration doesn't know come with the app, as do those marked "install".
  // Those marked "update" lie in the writable folder, in a pack if one is named, and any other
  // category leads nowhere.
  if (!folder || folder->category == "install") return LocateInApp(path);
  if (folder->category != "update") return std::nullopt;
  std::string packName = folder->GetPakName(config.GetMajorVersion());
  if (!packName.empty()) return Location{folders.writable + packName, rest};
  auto file = ResolveBelow(folders.writable, path);
  if (!file) return std::nullopt;
  return Location{*file, ""};
}

// Call with packsMutex held. A pack that fails to open is not remembered, so the next request
// tries again.
ResourcePack* FindPack(const std::string& path) {
  auto& packs = GetFolders().packs;
  auto found = packs.find(path);
  if (found != packs.end()) return found->second.get();
  auto pack = ResourcePack::Open(path);
  return pack ? packs.emplace(path, std::move(pack)).first->second.get() : nullptr;
}

std::optional<std::string> ReadLocation(const Location& location) {
  if (location.packEntry.empty()) return ReadPlainFile(location.file);
  // Held through the read, so that CloseResourcePack can't free the pack in the middle of it.
  std::lock_guard lock(GetFolders().packsMutex);
  ResourcePack* pack = FindPack(location.file);
  return pack ? pack->Read(location.packEntry) : std::nullopt;
}

bool WriteAll(int file, const char* data, size_t size) {
  // write may take only part: after 60 of 100 bytes the loop goes on with the other 40. An
  // interrupted call is repeated, while 0 counts as failure and so can't loop forever.
  while (size > 0) {
    ssize_t written = write(file, data, size);
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    data += written;
    size -= written;
  }
  return true;
}

}  // namespace

void SetResourceFolder(const std::string& folder) {
  GetFolders().resources = AsFolder(folder);
}

void SetResourceOverlayFolder(const std::string& folder) {
  GetFolders().overlay = AsFolder(folder);
}

void SetWritableFolder(const std::string& folder) {
  GetFolders().writable = AsFolder(folder);
}

void SetPrivateFolder(const std::string& folder) {
  GetFolders().privateFiles = AsFolder(folder);
}

const std::string& GetWritableFolder() {
  return GetFolders().writable;
}

const std::string& GetPrivateFolder() {
  return GetFolders().privateFiles;
}

std::optional<std::string> ReadFile(const std::string& path, bool quiet) {
  // Called before the search, so the listener also hears of paths that can't be read.
  if (const auto listener = readListener.load()) listener(path);
  auto location = Locate(path);
  auto bytes = location ? ReadLocation(*location) : std::nullopt;
  if (!bytes && !quiet) LogProblem("Can't read file (%s)", path.c_str());
  return bytes;
}

void SetReadListener(void (*listener)(const std::string& path)) {
  readListener = listener;
}

bool FileExists(const std::string& path) {
  auto location = Locate(path);
  if (!location) return false;
  if (location->packEntry.empty()) return IsPlainFile(location->file);
  std::lock_guard lock(GetFolders().packsMutex);
  ResourcePack* pack = FindPack(location->file);
  return pack && pack->Has(location->packEntry);
}

std::string FindPlainFile(const std::string& path) {
  auto location = Locate(path);
  // An entry of a pack gives "" like a missing file, since it has no path of its own to open.
  return location && location->packEntry.empty() && IsPlainFile(location->file) ? location->file : "";
}

std::string GetFullPath(const std::string& path) {
  return path;
}

void SetUseResourcePacks(bool use) {
  GetFolders().usePacks = use;
}

bool IsUsingResourcePacks() {
  return GetFolders().usePacks;
}

void CloseResourcePack(const std::string& packPath) {
  // Packs are kept under the path that Locate builds, the writable folder followed by the pack's
  // name, so packPath must be spelled the same way. An empty one closes them all.
  std::lock_guard lock(GetFolders().packsMutex);
  if (packPath.empty())
    GetFolders().packs.clear();
  else
    GetFolders().packs.erase(packPath);
}

// Writes beside the target and renames over it, so that path holds either the old content or all
// of the new. The data is synced before the rename, and any failure removes the file aside and
// leaves the target alone.
bool WriteFileAtomically(const std::string& path, const void* data, size_t size) {
  std::string aside = path + ".new";
  int file = open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return false;
  bool written = WriteAll(file, static_cast<const char*>(data), size) && fsync(file) == 0;
  // close comes first in the condition, so that the file is closed even after a failed write.
  written = close(file) == 0 && written;
  if (written && std::rename(aside.c_str(), path.c_str()) == 0) return true;
  unlink(aside.c_str());
  return false;
}

// Builds the path part by part, always ending in a slash: below "data", "a/../b//c" goes through
// "data/a/", "data/" and "data/b/" to "data/b/c". A leading slash is just an empty part, so "/x"
// stays below the root too.
std::optional<std::string> ResolveBelow(const std::string& root, const std::string& relativePath) {
  if (relativePath.find('\0') != std::string::npos) return std::nullopt;
  std::string path = AsFolder(root);
  size_t rootLength = path.size();
  for (size_t begin = 0; begin < relativePath.size();) {
    size_t end = std::min(relativePath.find_first_of("/\\", begin), relativePath.size());
    std::string part = relativePath.substr(begin, end - begin);
    begin = end + 1;
    if (part.empty() || part == ".") continue;
    if (part == "..") {
      // Nothing is left to go up from but the root itself.
      if (path.size() == rootLength) return std::nullopt;
      // The search starts before the closing slash: "data/a/b/" becomes "data/a/".
      path.erase(path.find_last_of('/', path.size() - 2) + 1);
      continue;
    }
    path += part + '/';
  }
  // A folder keeps the slash with which it was asked for.
  bool asksForFolder = !relativePath.empty() && relativePath.find_last_of("/\\") == relativePath.size() - 1;
  if (path.size() > rootLength && !asksForFolder) path.pop_back();
  return path;
}

}  // namespace engine
