#pragma once

#include <functional>
#include <map>
#include <string>

#include "game/net/patch/patch_list.h"
#include "game/net/server/retry_timer.h"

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
  // Of the server's list: the newest pack, and the whole set.
  int GetMinorVersion() const;
  int GetMajorVersion() const { return server_.major_ver; }

 private:
  PatchManager() = default;

  bool LoadLocalList();
  void RequestServerList();
  void OnServerList(const unsigned char* data, int size, bool ok);
  void DecideWhatToFetch();
  void DecideAbout(const std::string& path, const PatchFileData& link, PatchFileInfo& discarded);
  void RequestPack(const std::string& path);
  void OnPack(const std::string& path, const std::string& pack, bool ok);
  void RetryPack(const std::string& path, const std::string& pack);
  bool IsPackThere(const std::string& path, const PatchFileData& link) const;
  void DeletePacks(const PatchFileInfo& list) const;
  std::string GetPakPath(const std::string& path, int minor) const;
  static std::string GetReleaseFolder(const std::string& path);
  void TellProgress();
  void TellStep(const std::string& text);
  void SaveCurrentList() const;

  PatchFileInfo local_, server_;
  PatchFileInfo update_;   // still to fetch
  PatchFileInfo current_;  // what the device holds; this one is saved
  // In this run: how many packs have come, and which are on their way or wait for their next try, by file.
  int fetched_ = 0;
  std::map<std::string, Ref<RetryTimer>> fetching_;
  bool mayFetch_ = false;  // over Wi-Fi, or the player agreed
  bool isListAsked_ = false;
  Ref<RetryTimer> listRetry_;

  std::function<void(FileUpdateState)> onState_;
  std::function<void(const std::string&)> onStepText_;
  std::function<void(float)> onStepPercent_;
  std::function<void(ResourceUpdateResultType)> onResult_;
};
