/*
 * Reads entries of a zip through minizip, using an index from name to position that Open builds
 * once. Has asks only the index, and Read jumps straight to the stored position. Names pass
 * through ToEntryName when listed and when looked up, or they would not match. Reading moves the
 * one current file of zip_, so two reads must not overlap.
 */
#include "engine/storage/resource_pack.h"

#include <minizip/unzip.h>

#include <algorithm>

namespace engine {
namespace {

std::string ToEntryName(std::string name) {
  std::replace(name.begin(), name.end(), '\\', '/');
  // "\a\b.png" becomes "a/b.png"; a name of slashes alone becomes empty.
  return name.substr(std::min(name.find_first_not_of('/'), name.size()));
}

}  // namespace

struct ResourcePack::Place {
  unz64_file_pos position;
};

ResourcePack::ResourcePack() = default;

ResourcePack::~ResourcePack() {
  unzClose(zip_);
}

std::unique_ptr<ResourcePack> ResourcePack::Open(const std::string& path) {
  std::unique_ptr<ResourcePack> pack(new ResourcePack);
  pack->zip_ = unzOpen64(path.c_str());
  if (!pack->zip_) return nullptr;
  pack->ListEntries();
  return pack;
}

// An error ends the listing early, but the entries found before it stay readable.
void ResourcePack::ListEntries() {
  for (int status = unzGoToFirstFile(zip_); status == UNZ_OK; status = unzGoToNextFile(zip_)) {
    unz_file_info64 info;
    // The first call tells the length of the name, the second fills it in.
    if (unzGetCurrentFileInfo64(zip_, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return;
    std::string name(info.size_filename, '\0');
    Place place;
    if (unzGetCurrentFileInfo64(zip_, &info, name.data(), name.size(), nullptr, 0, nullptr, 0) != UNZ_OK ||
        unzGetFilePos64(zip_, &place.position) != UNZ_OK)
      return;
    // Of two entries with the same resulting name, the first stays.
    places_.emplace(ToEntryName(name), place);
  }
}

bool ResourcePack::Has(const std::string& entry) const {
  return places_.contains(ToEntryName(entry));
}

std::optional<std::string> ResourcePack::Read(const std::string& entry) {
  auto found = places_.find(ToEntryName(entry));
  if (found == places_.end()) return std::nullopt;
  unz_file_info64 info;
  if (unzGoToFilePos64(zip_, &found->second.position) != UNZ_OK ||
      unzGetCurrentFileInfo64(zip_, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK ||
      unzOpenCurrentFile(zip_) != UNZ_OK)
    return std::nullopt;
  // No memory is taken on the zip's word alone: the bytes are counted as they come.
  std::string bytes;
  char chunk[16384];
  int length;
  while ((length = unzReadCurrentFile(zip_, chunk, sizeof chunk)) > 0) bytes.append(chunk, length);
  // Closing checks the sum, but only of entries that did not end early.
  bool isWhole = unzCloseCurrentFile(zip_) == UNZ_OK && length == 0 && bytes.size() == info.uncompressed_size;
  if (!isWhole) return std::nullopt;
  return bytes;
}

}  // namespace engine
