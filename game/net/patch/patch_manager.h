#pragma once

#include <functional>
#include <memory>
#include <string>

enum class FileUpdateState : int {
  kNotStarted = 0,
  kLocalListLoaded = 1,
  kServerListRequested = 2,  // also told whenever downloads have been queued
  kDownloading = 3,
  kBadReply = 4,
  kPackFinished = 5,
  kPackNotWritten = 6,
  kPackNotUnpacked = 7,
  kWaitingForConsent = 8,  // no Wi-Fi: the player decides
  kNothingToDownload = 9,
};

enum class ResourceUpdateResultType : int { kPacksOff = 0, kUpToDate = 1 };

// Keeps the downloadable resource packs up to date when the game starts.
class PatchManager {
 public:
  static PatchManager& Get();

  // False when the list on the device can't be read.
  bool TryUpdateResourceFile(std::function<void(FileUpdateState)> onState,
                             std::function<void(float percent)> onFileProgress,
                             std::function<void(const std::string&)> onStepText,
                             std::function<void(float percent)> onStepPercent,
                             std::function<void(ResourceUpdateResultType)> onResult);
  void TryMultiUpdateResourceFile();
  int GetMinorVersion() const;
  int GetMajorVersion() const;
  static std::string GetPakFileName(const std::string& path, int major, int minor);

 private:
  PatchManager();
  ~PatchManager();
  struct State;
  std::unique_ptr<State> state_;
};
