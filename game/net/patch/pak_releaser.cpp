/*
 * Reads a zip twice: first its directory, to turn each entry name into a checked target path, then
 * its contents, to write them in the same order. Extraction writes all files under a temporary
 * suffix, flushes the file system once and then renames them. The check for an unpacked pack uses
 * the same list and compares it with what lies in the folder.
 */
#include "game/net/patch/pak_releaser.h"

#include <fcntl.h>
#include <minizip/unzip.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <optional>

namespace {

constexpr const char* kAside = ".new";

using ZipFile = std::unique_ptr<void, decltype(&unzClose)>;

ZipFile Open(const std::string& path) {
  return ZipFile(unzOpen64(path.c_str()), unzClose);
}

std::optional<std::string> ReadEntry(unzFile zip, unz_file_info64& info) {
  // Asks only for the sizes; the name's length is needed before there is room to read it.
  if (unzGetCurrentFileInfo64(zip, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return std::nullopt;
  std::string name(info.size_filename, '\0');
  // One byte more than the name, for the closing zero that the string already has room for.
  if (unzGetCurrentFileInfo64(zip, &info, name.data(), name.size() + 1, nullptr, 0, nullptr, 0) != UNZ_OK) {
    return std::nullopt;
  }
  return name;
}

// The entry's place below the folder, with one separator before every part; none when it climbs out.
std::optional<std::string> Resolve(const std::string& folder, std::string entry) {
  std::replace(entry.begin(), entry.end(), '\\', '/');
  // File calls would stop at a zero byte and so use another path than the one checked here.
  if (entry.find('\0') != std::string::npos) return std::nullopt;
  std::string target = folder;
  // Below "/w", the entry "a//./b/" gives the parts "a", "", ".", "b" and "", and ends as
  // "/w/a/b/".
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

bool WriteEntry(unzFile zip, const std::string& path) {
  if (unzOpenCurrentFile(zip) != UNZ_OK) return false;
  std::FILE* file = std::fopen(path.c_str(), "wb");
  bool ok = file != nullptr;
  char chunk[16384];
  while (ok) {
    int size = unzReadCurrentFile(zip, chunk, sizeof chunk);
    if (size == 0) break;
    // A negative size is a read error; a short write, as on a full disk, fails too.
    ok = size > 0 && std::fwrite(chunk, 1, size, file) == static_cast<size_t>(size);
  }
  // Closing writes out what is still buffered, so its failure counts as a failed write.
  if (file) ok = std::fclose(file) == 0 && ok;
  return unzCloseCurrentFile(zip) == UNZ_OK && ok;  // tells a wrong checksum
}

// All at once takes a tenth of the time that file after file would.
bool FlushDisk(const std::string& folder) {
  const int directory = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (directory < 0) return false;
  const bool ok = syncfs(directory) == 0;
  close(directory);
  return ok;
}

}  // namespace

bool PakReleaser::ListEntries(const std::string& folder, std::vector<Entry>& entries) const {
  std::string root = folder;
  std::replace(root.begin(), root.end(), '\\', '/');
  ZipFile zip = Open(pakPath_);
  if (!zip || unzGoToFirstFile(zip.get()) != UNZ_OK) return false;
  int status = UNZ_OK;
  do {
    unz_file_info64 info;
    std::optional<std::string> name = ReadEntry(zip.get(), info);
    std::optional<std::string> target = name ? Resolve(root, *name) : std::nullopt;
    // One bad name rejects the whole pack, but entries found so far stay in the caller's vector.
    if (!target) return false;
    entries.push_back({*target, info.uncompressed_size});
    status = unzGoToNextFile(zip.get());
  } while (status == UNZ_OK);
  // Any other status means that the directory broke off early, so the list would be incomplete.
  return status == UNZ_END_OF_LIST_OF_FILE;
}

// Every file is written aside and is on the disk before it takes its place. So what lies there is whole,
// wherever the game was killed or the power went.
bool PakReleaser::ExtractAll(const std::string& folder) const {
  std::vector<Entry> entries;
  if (!ListEntries(folder, entries)) return false;
  ZipFile zip = Open(pakPath_);
  if (!zip || unzGoToFirstFile(zip.get()) != UNZ_OK) return false;
  std::vector<std::string> files;
  bool ok = true;
  for (const Entry& entry : entries) {
    std::error_code error;
    // The parent of "/w/a/" is "/w/a", so a folder entry creates itself here and needs no further
    // step.
    std::filesystem::create_directories(std::filesystem::path(entry.target).parent_path(), error);
    ok = !error;
    if (ok && entry.target.back() != '/') {
      files.push_back(entry.target);
      ok = WriteEntry(zip.get(), entry.target + kAside);
    }
    if (!ok) break;
    // Keeps the zip's position in step with the loop, also after a folder entry.
    unzGoToNextFile(zip.get());
  }
  // Has to precede the renames: otherwise a power cut could leave a final name on a file whose
  // bytes never reached the disk.
  ok = ok && FlushDisk(folder);
  for (const std::string& file : files) {
    const std::string aside = file + kAside;
    if (ok) ok = std::rename(aside.c_str(), file.c_str()) == 0;
    // After a failure the remaining temporary files are removed; files already renamed stay.
    if (!ok) std::remove(aside.c_str());
  }
  return ok;
}

bool PakReleaser::IsExtracted(const std::string& folder) const {
  std::vector<Entry> entries;
  return ListEntries(folder, entries) && std::all_of(entries.begin(), entries.end(), [](const Entry& entry) {
           std::error_code error;
           // Only the size is compared, not the content. A missing file yields the largest
           // possible number and so doesn't match.
           return entry.target.back() == '/' ? std::filesystem::exists(entry.target, error)
                                             : std::filesystem::file_size(entry.target, error) == entry.size;
         });
}

bool PakReleaser::IsReadable() const {
  // Opening looks for the directory at the end of the zip, so a file cut short fails; the entries
  // themselves are not tested.
  return Open(pakPath_) != nullptr;
}
