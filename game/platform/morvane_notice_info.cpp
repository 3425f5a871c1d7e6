/*
 * Chooses which notice to show, remembers the hidden ones and brings the pictures to disk. The
 * bulk download works through toLoad_ one address at a time, each reply starting the next request.
 * After too many failures the rest is requested together and the caller's completion runs without
 * waiting for it. Replies are matched to addresses through loading_, and one whose id is not there
 * is ignored.
 */
#include "game/platform/morvane_notice_info.h"

#include <rapidjson/document.h>

#include <filesystem>

#include "engine/base/clock.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/app/util_crypto.h"
#include "game/app/util_file.h"
#include "game/app/util_json.h"
#include "game/data/lobby_context.h"
#include "game/data/user_local_data.h"
#include "game/net/patch/download_client.h"
#include "game/net/patch/file_downloader.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr const char* kHiddenKey = "not_show_img_notice";
constexpr const char* kPictureFolder = "ImageNoticeFileDown";
// Counted over the whole run, not per picture, and a success does not reset it. Failures 1 and 2
// lead to another try; the third makes 3 > 2 and ends the one-by-one download.
constexpr int kFailuresBeforeGivingUp = 2;

template <class Notice>
const Notice* Find(const std::map<int, Notice>& notices, int idx) {
  auto found = notices.find(idx);
  return found == notices.end() ? nullptr : &found->second;
}

// The nearest one below `idx` that passes.
template <class Notice, class Test>
const Notice* FindBelow(const std::map<int, Notice>& notices,
                        typename std::map<int, Notice>::const_iterator place, Test passes) {
  // Stepping back before looking means `place` itself is not tested, so end() may be passed to
  // search the whole map. With keys 3, 5 and 9, starting at 9 tries 5, then 3.
  while (place != notices.begin()) {
    --place;
    if (passes(place->first)) return &place->second;
  }
  return nullptr;
}

bool Any(int) {
  return true;
}

bool IsLoaded(const std::string& url) {
  std::error_code error;
  // With the error argument a file system failure counts as "not there" instead of throwing.
  return std::filesystem::exists(Util::GetImageNoticeFilePathFromURL(url), error);
}

}  // namespace

MorvaneNoticeInfo::MorvaneNoticeInfo() = default;

MorvaneNoticeInfo::~MorvaneNoticeInfo() {
  // The callbacks capture this, so requests still open must not outlive the object. Those from
  // LoadRestInThreads are in loading_ too.
  for (const auto& [id, url] : loading_) FileDownloader::Cancel(id);
}

// -- Looking up

const MorvaneNoticeInfo::TextNoticeData* MorvaneNoticeInfo::GetTextNoticeData(int idx) const {
  return Find(texts_, idx);
}

const MorvaneNoticeInfo::ImageNoticeData* MorvaneNoticeInfo::GetImageNoticeData(int idx) const {
  return Find(images_, idx);
}

const MorvaneNoticeInfo::TextNoticeData* MorvaneNoticeInfo::GetRecentTextNoticeData() const {
  return FindBelow(texts_, texts_.end(), Any);
}

const MorvaneNoticeInfo::TextNoticeData* MorvaneNoticeInfo::GetNextViewTextNoticeData(int idx) const {
  auto found = texts_.find(idx);
  // A notice that has left the list has no place to go on from, so the sequence ends.
  return found == texts_.end() ? nullptr : FindBelow(texts_, found, Any);
}

const MorvaneNoticeInfo::ImageNoticeData* MorvaneNoticeInfo::GetRecentImageNoticeData() const {
  return FindBelow(images_, images_.end(), [this](int idx) { return CheckShowImageNoticeData(idx); });
}

const MorvaneNoticeInfo::ImageNoticeData* MorvaneNoticeInfo::GetNextViewImageNoticeData(int idx) const {
  auto found = images_.find(idx);
  if (found == images_.end()) return nullptr;
  return FindBelow(images_, found, [this](int below) { return CheckShowImageNoticeData(below); });
}

// -- Hidden for the day

bool MorvaneNoticeInfo::CheckShowImageNoticeData(int idx) const {
  auto hidden = hidden_.find(idx);
  // Calendar days are compared, not 24 hours: a picture hidden at 23:50 on day 40 is back at 00:10
  // on day 41.
  return hidden == hidden_.end() || engine::GetLocalDay(hidden->second).dayOfYear !=
                                        engine::GetLocalDay(LobbyContext::GetCurTime()).dayOfYear;
}

void MorvaneNoticeInfo::SaveFromImageNoticeToNotShowImageData(int idx) {
  if (!images_.contains(idx)) return;
  hidden_[idx] = LobbyContext::GetCurTime();
  SaveNotShowImageNoticeData();
}

void MorvaneNoticeInfo::SaveNotShowImageNoticeData() {
  UserLocalData* local = CommonContext::GetUserLocalData();
  if (!local) return;
  // Keeps the stored list from growing with notices long gone. images_ must therefore be filled
  // before saving, or every entry is lost.
  std::erase_if(hidden_, [this](const auto& entry) { return !images_.contains(entry.first); });
  rapidjson::Document list(rapidjson::kArrayType);
  for (const auto& [idx, time] : hidden_) {
    rapidjson::Value entry(rapidjson::kObjectType);
    entry.AddMember("idx", idx, list.GetAllocator());
    entry.AddMember("time", time, list.GetAllocator());
    list.PushBack(entry, list.GetAllocator());
  }
  // LoadNotShowImageNoticeData undoes these steps in reverse: decode, XOR, parse. Change both
  // together, or stored lists become unreadable.
  local->SetStringForKey(kHiddenKey, base64_encode(Util::XOROperation(Util::ToPrettyJson(list))));
  local->Flush();
}

void MorvaneNoticeInfo::LoadNotShowImageNoticeData() {
  // Cleared before reading, so missing or unreadable data leaves nothing hidden.
  hidden_.clear();
  UserLocalData* local = CommonContext::GetUserLocalData();
  std::string stored = local ? local->GetStringForKey(kHiddenKey, "") : "";
  rapidjson::Document list;
  if (stored.empty() || !Util::ParseJson(Util::XOROperation(base64_decode(stored)), list)) return;
  if (!list.IsArray()) return;
  for (const rapidjson::Value& entry : list.GetArray()) {
    hidden_[Util::GetJsonInt(entry, "idx")] = Util::GetJsonInt(entry, "time");
  }
}

// -- Pictures

bool MorvaneNoticeInfo::IsDownloadingImageNoticeFile(const std::string& url) const {
  // True for addresses still waiting as well as the one in progress. Downloads started by
  // TryDownLoadImageNoticeFile are not counted.
  return toLoad_.contains(url);
}

void MorvaneNoticeInfo::TryDownLoadImageNoticeFileList(std::function<void()> onComplete) {
  Util::CreateDir(engine::GetWritableFolder() + kPictureFolder);
  onComplete_ = std::move(onComplete);
  for (const auto& [idx, notice] : images_) {
    for (const std::string& url : {notice.image_path, notice.image_path2}) {
      // An address without a file path is left out, and the set merges one used by several
      // notices.
      if (!Util::GetImageNoticeFilePathFromURL(url).empty() && !IsLoaded(url)) toLoad_.insert(url);
    }
  }
  failures_ = 0;
  DownLoadImageNoticeFileList();
}

void MorvaneNoticeInfo::DownLoadImageNoticeFileList() {
  if (toLoad_.empty()) {
    // The member is emptied before the call, so the callback runs once and may itself start a new
    // run. With nothing to load it runs before TryDownLoadImageNoticeFileList returns.
    if (auto onComplete = std::exchange(onComplete_, nullptr)) onComplete();
    return;
  }
  const std::string url = *toLoad_.begin();
  int id = FileDownloader::Get()->Request(url, [this](int request, const unsigned char* data, int size,
                                                      bool ok) { OnPicture(request, data, size, ok); });
  // OnPicture finds the address by this id, so the reply has to come after this line.
  loading_[id] = url;
}

void MorvaneNoticeInfo::OnPicture(int id, const unsigned char* data, int size, bool ok) {
  auto found = loading_.find(id);
  if (found == loading_.end()) return;
  // Copied, because erasing the entry destroys the string.
  const std::string url = found->second;
  loading_.erase(found);
  if (ok && Util::WriteFile(Util::GetImageNoticeFilePathFromURL(url), data, size)) {
    // Removed only once the file is written. After a failure the address is still first in the
    // set, so the next request tries it again.
    toLoad_.erase(url);
  } else if (++failures_ > kFailuresBeforeGivingUp) {
    LoadRestInThreads();
    if (auto onComplete = std::exchange(onComplete_, nullptr)) onComplete();
    return;
  }
  DownLoadImageNoticeFileList();
}

// The login goes on without these; whoever looks at such a notice hears when its picture has come.
void MorvaneNoticeInfo::LoadRestInThreads() {
  for (const std::string& url : toLoad_) {
    int id = FileDownloader::Get()->TestRequest(
        url, Util::GetImageNoticeFilePathFromURL(url),
        [this](int request, const unsigned char*, int, bool ok) { OnLatePicture(request, ok); });
    loading_[id] = url;
  }
  // Called once, after the whole batch has been requested and noted in loading_.
  DownloadClient::Get()->DoDownload();
}

void MorvaneNoticeInfo::OnLatePicture(int id, bool ok) {
  auto found = loading_.find(id);
  if (found == loading_.end()) return;
  const std::string url = found->second;
  loading_.erase(found);
  // Success or not, the address is given up here, so IsDownloadingImageNoticeFile turns false for
  // it.
  toLoad_.erase(url);
  if (UiManager::Get() && UiManager::Get()->GetActiveUiId() == UiId::kHomePageMainUi) {
    PostUiCommand(UiCommandType::kImageNoticeDownloaded, ok, url);
  }
}

bool MorvaneNoticeInfo::TryDownLoadImageNoticeFile(std::function<bool(const std::string&)> onLoaded,
                                                   const std::string& url) {
  // False means no request was made and onLoaded will not be called.
  if (url.empty()) return false;
  int id = FileDownloader::Get()->Request(
      url, [this, onLoaded = std::move(onLoaded)](int request, const unsigned char* data, int size, bool ok) {
        auto found = loading_.find(request);
        if (found == loading_.end()) return;
        std::string path = Util::GetImageNoticeFilePathFromURL(found->second);
        loading_.erase(found);
        bool written = ok && !path.empty() && Util::WriteFile(path, data, size);
        // An empty path tells the caller that the download or the writing failed. The callback's
        // own result is not used.
        onLoaded(written ? path : "");
      });
  loading_[id] = url;
  return true;
}
