#include "game/net/patch/pak_releaser.h"

#include <minizip/unzip.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <optional>

namespace {

using ZipFile = std::unique_ptr<void, decltype(&unzClose)>;

ZipFile Open(const std::string& path) {
  return ZipFile(unzOpen64(path.c_str()), unzClose);
}

std::optional<std::string> GetEntryName(unzFile zip) {
  unz_file_info64 info;
  if (unzGetCurrentFileInfo64(zip, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return std::nullopt;
  std::string name(info.size_filename, '\0');
  if (unzGetCurrentFileInfo64(zip, &info, name.data(), name.size() + 1, nullptr, 0, nullptr, 0) != UNZ_OK) {
    return std::nullopt;
  }
  return name;
}

// The entry's place below the folder, with one separator before every part; none when it climbs out.
std::optional<std::string> Resolve(const std::string& folder, std::string entry) {
  std::replace(entry.begin(), entry.end(), '\\', '/');
  if (entry.find('\0') != std::string::npos) return std::nullopt;
  std::string target = folder;
  for (size_t start = 0; start <= entry.size();) {
    size_t end = std::min(entry.find('/', start), entry.size());
    std::string part = entry.substr(start, end - start);
    if (part == "..") return std::nullopt;
    if (!part.empty() && part != ".") target += "/" + part;
    start = end + 1;
  }
  if (!entry.empty() && entry.back() == '/') target += "/";
  return target;
}

// `aside` first: a file that lies in its place is whole, wherever the game was killed.
bool WriteEntry(unzFile zip, const std::string& aside, const std::string& target) {
  if (unzOpenCurrentFile(zip) != UNZ_OK) return false;
  std::FILE* file = std::fopen(aside.c_str(), "wb");
  bool ok = file != nullptr;
  char chunk[16384];
  while (ok) {
    int size = unzReadCurrentFile(zip, chunk, sizeof chunk);
    if (size == 0) break;
    ok = size > 0 && std::fwrite(chunk, 1, size, file) == static_cast<size_t>(size);
  }
  if (file) ok = std::fclose(file) == 0 && ok;
  ok = unzCloseCurrentFile(zip) == UNZ_OK && ok;  // tells a wrong checksum
  return ok && std::rename(aside.c_str(), target.c_str()) == 0;
}

}  // namespace

bool PakReleaser::ListTargets(const std::string& folder, std::vector<std::string>& targets) const {
  std::string root = folder;
  std::replace(root.begin(), root.end(), '\\', '/');
  ZipFile zip = Open(pakPath_);
  if (!zip || unzGoToFirstFile(zip.get()) != UNZ_OK) return false;
  int status = UNZ_OK;
  do {
    std::optional<std::string> name = GetEntryName(zip.get());
    std::optional<std::string> target = name ? Resolve(root, *name) : std::nullopt;
    if (!target) return false;
    targets.push_back(*target);
    status = unzGoToNextFile(zip.get());
  } while (status == UNZ_OK);
  return status == UNZ_END_OF_LIST_OF_FILE;
}

bool PakReleaser::ExtractAll(const std::string& folder) const {
  std::vector<std::string> targets;
  if (!ListTargets(folder, targets)) return false;
  ZipFile zip = Open(pakPath_);
  if (!zip || unzGoToFirstFile(zip.get()) != UNZ_OK) return false;
  for (const std::string& target : targets) {
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(target).parent_path(), error);
    if (error || (target.back() != '/' && !WriteEntry(zip.get(), pakPath_ + ".part", target))) return false;
    unzGoToNextFile(zip.get());
  }
  return true;
}

bool PakReleaser::IsExtracted(const std::string& folder) const {
  std::vector<std::string> targets;
  return ListTargets(folder, targets) &&
         std::all_of(targets.begin(), targets.end(), [](const std::string& target) {
           std::error_code error;
           return std::filesystem::exists(target, error);
         });
}
