/*
 * Compares the list on the device with the server's list, deletes outdated packs and fetches the
 * missing ones. Each server list sorts the packs into those to fetch and those already held; a
 * finished download moves its pack from the first group to the second and saves the second to
 * disk. Failed packs are retried one by one, and after several failures the server list is asked
 * for again, which repeats the sorting. Downloads start at once over Wi-Fi; otherwise they wait
 * until TryMultiUpdateResourceFile is called.
 */
#include "game/net/patch/patch_manager.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "game/app/config.h"
#include "game/app/text_data_in_init_scene.h"
#include "game/app/util_file.h"
#include "game/app/util_text.h"
#include "game/net/patch/file_downloader.h"
#include "game/net/patch/pak_releaser.h"
#include "game/platform/platform_helper.h"

namespace {

constexpr const char* kSavedList = "resource_config.xml";
constexpr const char* kShippedList = "resource_config_original.xml";
// Up to this many retries of a pack pass without a word to the player and without a new server
// list.
constexpr int kNoticeableRetries = 2;

std::string Caption(const char* id) {
  return TextDataInInitScene::GetCaption(id);
}

bool Exists(const std::string& path) {
  std::error_code error;
  return std::filesystem::exists(path, error);
}

}  // namespace

PatchManager& PatchManager::Get() {
  static PatchManager manager;
  return manager;
}

int PatchManager::GetMinorVersion() const {
  int newest = 0;
  // Stays 0 while no server list has been read, or when it is empty.
  for (const auto& [path, link] : server_.links) newest = std::max(newest, link.minor_ver);
  return newest;
}

std::string PatchManager::GetPakPath(const std::string& path, int minor) const {
  // Uses the server's major version, so it is only right once the server list has been read. Packs
  // of an older major version need their name built from their own list, as DeletePacks does.
  return engine::GetWritableFolder() + PatchFileInfo::GetPakFileName(path, server_.major_ver, minor);
}

std::string PatchManager::GetReleaseFolder(const std::string& path) {
  std::string folder = engine::GetWritableFolder() + path;
  std::replace(folder.begin(), folder.end(), '\\', '/');
  return folder;
}

// -- The lists

bool PatchManager::TryUpdateResourceFile(std::function<void(FileUpdateState)> onState,
                                         std::function<void(float)>,
                                         std::function<void(const std::string&)> onStepText,
                                         std::function<void(float)> onStepPercent,
                                         std::function<void(ResourceUpdateResultType)> onResult) {
  if (!engine::IsUsingResourcePacks()) {
    // Reported at once, and none of the callbacks is kept.
    if (onResult) onResult(ResourceUpdateResultType::kPacksOff);
    return true;
  }
  onState_ = std::move(onState);
  onStepText_ = std::move(onStepText);
  onStepPercent_ = std::move(onStepPercent);
  onResult_ = std::move(onResult);
  // Counters and timers belong to one run; consent is withdrawn too, so a new run has to obtain it
  // again.
  fetched_ = 0;
  fetching_.clear();
  mayFetch_ = isListAsked_ = false;
  listRetry_ = MakeRef<RetryTimer>();
  TellStep(Caption("be_confirming_update"));
  // The local list has to be there first, as the server's reply is judged against it.
  if (!LoadLocalList()) return false;
  RequestServerList();
  return true;
}

bool PatchManager::LoadLocalList() {
  pugi::xml_document document;
  // On a first start, or when the saved list can't be read, the list shipped with the game takes
  // its place.
  if (Util::LoadXmlFromWriteablePath(kSavedList, document) && local_.Parse(document)) return true;
  return Util::LoadXmlDoc(kShippedList, document) && local_.Parse(document);
}

void PatchManager::RequestServerList() {
  // Several failing packs may ask at nearly the same time; while one request is open the others do
  // nothing.
  if (std::exchange(isListAsked_, true)) return;
  FileDownloader::Get()->Request(
      Config::Get().resource_config_url,
      [this](int, const unsigned char* data, int size, bool ok) { OnServerList(data, size, ok); });
}

void PatchManager::OnServerList(const unsigned char* data, int size, bool ok) {
  // Lowered before anything else, or the retry below would be taken for a second request and
  // dropped.
  isListAsked_ = false;
  pugi::xml_document document;
  if (!ok || !document.load_buffer(data, size) || !server_.Parse(document)) {
    if (mayFetch_) return;  // the next pack that fails asks again
    TellStep(Caption("be_confirming_update") + "\n" + Caption("be_retrying"));
    // Before any download has begun nothing else would ask again, so the list needs its own timer.
    listRetry_->Retry([this] { RequestServerList(); });
    return;
  }
  LoadLocalList();  // packs may have come since
  DecideWhatToFetch();
  // Once downloads were allowed in this run, a repeated list doesn't ask for consent again.
  if (update_.links.empty() || mayFetch_ || IsWifiConnected()) {
    TryMultiUpdateResourceFile();
  } else if (onState_) {
    onState_(FileUpdateState::kWaitingForConsent);
  }
}

void PatchManager::DecideWhatToFetch() {
  const std::string& language = engine::Director::Get().GetResourceConfigData().GetLanguageId();
  // Both groups are built anew for each server list, so a pack that the server has withdrawn
  // disappears from the downloads.
  update_.Init(server_.major_ver);
  current_.Init(server_.major_ver);
  PatchFileInfo discarded;
  discarded.Init(local_.major_ver);

  if (local_.major_ver != server_.major_ver) {
    // A new major version keeps nothing: going from 3 to 4, every local pack is discarded and
    // every pack for this language is fetched.
    discarded.links = local_.links;
    for (const auto& [path, link] : server_.links) {
      if (link.BelongsTo(language)) update_.links[path] = link;
    }
  } else {
    for (const auto& [path, link] : server_.links) DecideAbout(path, link, discarded);
    for (const auto& [path, link] : local_.links) {
      // Packs that the server no longer names are dropped.
      if (!server_.links.contains(path)) discarded.links[path] = link;
    }
  }

  DeletePacks(discarded);
  // Only now: what was deleted may have taken files of an unpacked pack with it.
  for (auto link = current_.links.begin(); link != current_.links.end();) {
    const auto& [path, data] = *link;
    PakReleaser pack(GetPakPath(path, data.minor_ver));
    std::string folder = GetReleaseFolder(path);
    // The order matters: a pack is unpacked again only if its files are missing or of the wrong
    // size.
    if (data.IsUnpacked() && data.BelongsTo(language) && !pack.IsExtracted(folder) &&
        !pack.ExtractAll(folder)) {
      // The pack can't be unpacked, so it is fetched anew. The copy has to come before the erase,
      // because path and data refer to the entry that is erased.
      update_.links[path] = data;
      link = current_.links.erase(link);
    } else {
      ++link;
    }
  }
  SaveCurrentList();
}

void PatchManager::DecideAbout(const std::string& path, const PatchFileData& link, PatchFileInfo& discarded) {
  const std::string& language = engine::Director::Get().GetResourceConfigData().GetLanguageId();
  auto local = local_.links.find(path);
  if (local == local_.links.end()) {
    // New on the server: fetched if it suits the player's language, otherwise ignored.
    if (link.BelongsTo(language)) update_.links[path] = link;
  } else if (!local->second.BelongsTo(language)) {
    // Kept for another language as it is, with its old version, and not updated now.
    current_.links[path] = local->second;
  } else if (local->second.minor_ver != link.minor_ver) {
    // With 4 on the device and 7 on the server, 7 is fetched and the file of 4 deleted. A lower
    // number on the server counts as a change too.
    update_.links[path] = link;
    discarded.links[path] = local->second;
  } else if (IsPackThere(path, link)) {
    // Takes the server's entry, so that a changed address or checksum reaches the saved list.
    current_.links[path] = link;
  } else {
    std::error_code ignored;  // what a former way of downloading left
    std::filesystem::remove(GetPakPath(path, link.minor_ver) + ".brk", ignored);
    // Listed on the device with the right version, but the file is missing or unreadable.
    update_.links[path] = link;
  }
}

// A power cut may have left a file that is no pack.
bool PatchManager::IsPackThere(const std::string& path, const PatchFileData& link) const {
  const std::string pack = GetPakPath(path, link.minor_ver);
  // Packs have to open as a zip; for other types the file merely has to exist.
  return link.IsPack() ? PakReleaser(pack).IsReadable() : Exists(pack);
}

void PatchManager::DeletePacks(const PatchFileInfo& list) const {
  for (const auto& [path, link] : list.links) {
    if (!link.IsPack()) continue;
    // The name needs the list's own major version: the discarded packs may be older than the
    // server's list.
    std::string pack =
        engine::GetWritableFolder() + PatchFileInfo::GetPakFileName(path, list.major_ver, link.minor_ver);
    if (Exists(pack)) Util::RemoveFile(pack);
    if (link.IsUnpacked() && Exists(GetReleaseFolder(path)))
      Util::DeleteFolderAndFile(GetReleaseFolder(path), 0);
  }
}

// -- The packs

void PatchManager::TryMultiUpdateResourceFile() {
  if (update_.links.empty()) {
    if (onState_) onState_(FileUpdateState::kNothingToDownload);
    if (onResult_) onResult_(ResourceUpdateResultType::kUpToDate);
    return;
  }
  mayFetch_ = true;
  for (const auto& [path, link] : update_.links) {
    // Creates an empty entry for a new file. One that already has a timer is loading or waiting
    // for its retry, so calling this again doesn't request it twice.
    Ref<RetryTimer>& retry = fetching_[GetPakPath(path, link.minor_ver)];
    if (retry) continue;
    retry = MakeRef<RetryTimer>();
    RequestPack(path);
  }
  if (onState_) onState_(FileUpdateState::kServerListRequested);
  TellProgress();
}

void PatchManager::RequestPack(const std::string& path) {
  auto link = update_.links.find(path);
  if (link == update_.links.end()) return;  // the publisher has withdrawn it, or another run began
  const std::string pack = GetPakPath(path, link->second.minor_ver);
  FileDownloader::Get()->TestRequest(
      link->second.url, pack,
      [this, path, pack](int, const unsigned char*, int, bool ok) { OnPack(path, pack, ok); });
}

void PatchManager::OnPack(const std::string& path, const std::string& pack, bool ok) {
  auto found = update_.links.find(path);
  if (found == update_.links.end()) return;
  // A copy, as the entry is erased below while its data is still needed.
  const PatchFileData link = found->second;
  if (pack != GetPakPath(path, link.minor_ver)) return;  // of a run before, which wanted another version
  // Comes before the file is unpacked, tested or removed.
  engine::CloseResourcePack(pack);
  // A successful transfer isn't enough: an unpacked pack must extract completely, any other must
  // pass the same test as at the start.
  if (ok && (link.IsUnpacked() ? !PakReleaser(pack).ExtractAll(GetReleaseFolder(path))
                               : !IsPackThere(path, link))) {
    Util::RemoveFile(pack);  // broken: fetched anew
    ok = false;
  }
  if (!ok) {
    RetryPack(path, pack);
    return;
  }
  ++fetched_;
  // The pack changes groups and the list is saved after each one, so a game killed midway doesn't
  // have to fetch finished packs again.
  current_.links[path] = link;
  update_.links.erase(path);
  fetching_.erase(pack);
  SaveCurrentList();
  TellProgress();
  if (update_.links.empty() && onResult_) onResult_(ResourceUpdateResultType::kUpToDate);
}

void PatchManager::RetryPack(const std::string& path, const std::string& pack) {
  // Holds its own reference, so the timer outlives any change to the map during this call.
  const Ref<RetryTimer> retry = fetching_[pack];
  retry->Retry([this, path] { RequestPack(path); });
  if (retry->GetRetryCount() > kNoticeableRetries) {
    engine::Log("fail file down-(URL): %s", update_.links[path].url.c_str());
    // Consent exists by now, so a failed reply starts no list timer; the next failing pack asks
    // again.
    RequestServerList();  // the publisher may have withdrawn it
  }
  if (onState_) onState_(FileUpdateState::kServerListRequested);
  TellProgress();
}

void PatchManager::SaveCurrentList() const {
  // A failed save is only logged; the run goes on with what is in memory.
  if (!current_.Save(engine::GetWritableFolder() + kSavedList))
    engine::LogProblem("Can't write %s", kSavedList);
}

// -- What the player reads

void PatchManager::TellStep(const std::string& text) {
  if (onStepText_ && !text.empty()) onStepText_(text);
}

void PatchManager::TellProgress() {
  // With 3 packs fetched and 5 to go, the total is 8 and the percentage 37.5. The total can change
  // when a new server list adds or withdraws packs.
  const int total = fetched_ + static_cast<int>(update_.links.size());
  std::string text = Util::FormatText(Caption("be_updating"), {fetched_, total});
  bool slow = std::any_of(fetching_.begin(), fetching_.end(), [](const auto& retry) {
    return retry.second->GetRetryCount() > kNoticeableRetries;
  });
  if (slow) text += "\n" + Caption("be_retrying");
  TellStep(text);
  // Without any pack there is no percentage, and the division would be by zero.
  if (onStepPercent_ && total > 0) onStepPercent_(fetched_ * 100.0f / total);
}
