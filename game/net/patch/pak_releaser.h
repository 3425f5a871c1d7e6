#pragma once

#include <string>
#include <vector>

// Unpacks a resource pack, a plain zip.
class PakReleaser {
 public:
  explicit PakReleaser(std::string pakPath) : pakPath_(std::move(pakPath)) {}

  // False when anything fails, also when an entry would land outside the folder; nothing is written then.
  bool ExtractAll(const std::string& folder) const;
  // Whether every file of the pack lies unpacked in the folder.
  bool IsExtracted(const std::string& folder) const;

 private:
  // Where the entries belong below `folder`, in the pack's order; false when the pack can't be read or an
  // entry leads elsewhere.
  bool ListTargets(const std::string& folder, std::vector<std::string>& targets) const;

  std::string pakPath_;
};
