/*
 * Stores notices by idx in maps that callers fill through the list getters, and hands them out
 * from the highest idx downwards. A caller starts with a GetRecent method and passes the idx it
 * got to the matching GetNextView method until that returns null. Picture downloads report back
 * through callbacks into this object, so it must stay at one address while they run.
 */
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

// The publisher's text and picture notices, and which pictures the player hid for the day.
class MorvaneNoticeInfo {
 public:
  struct TextNoticeData {
    int idx = 0;
    std::string title, url, content;
    int platform = 0;
    bool frequency = false;
    int frequency_time = 0;
  };
  struct ImageNoticeData {
    int idx = 0;
    std::string title, url, image_path, image_path2;
    bool frequency = false;
    int frequency_time = 0;
    int platform = 0;
  };

  MorvaneNoticeInfo();
  ~MorvaneNoticeInfo();  // its downloads call nobody any more

  // The map key decides the order of showing, so it should equal the notice's idx.
  std::map<int, TextNoticeData>& GetTextNoticeDataList() { return texts_; }
  std::map<int, ImageNoticeData>& GetImageNoticeDataList() { return images_; }
  const std::map<int, int>& GetNotShowImageNoticeDataList() const { return hidden_; }
  const TextNoticeData* GetTextNoticeData(int idx) const;
  const ImageNoticeData* GetImageNoticeData(int idx) const;
  const TextNoticeData* GetRecentTextNoticeData() const;
  const TextNoticeData* GetNextViewTextNoticeData(int idx) const;
  const ImageNoticeData* GetRecentImageNoticeData() const;
  const ImageNoticeData* GetNextViewImageNoticeData(int idx) const;
  // Also true for an idx that is not in the list; it tests only the hiding.
  bool CheckShowImageNoticeData(int idx) const;
  void SaveFromImageNoticeToNotShowImageData(int idx);
  void SaveNotShowImageNoticeData();
  void LoadNotShowImageNoticeData();

  bool IsDownloadingImageNoticeFile(const std::string& url) const;
  void TryDownLoadImageNoticeFileList(std::function<void()> onComplete);
  // Returns whether a request was started; the result itself comes later through onLoaded, with an
  // empty path on failure.
  bool TryDownLoadImageNoticeFile(std::function<bool(const std::string& path)> onLoaded,
                                  const std::string& url);

  void SetShowTextNoticeComplete(bool shown) { textsShown_ = shown; }
  bool GetShowTextNoticeComplete() const { return textsShown_; }
  void SetShowImageNoticeComplete(bool shown) { imagesShown_ = shown; }
  bool GetShowImageNoticeComplete() const { return imagesShown_; }

 private:
  void DownLoadImageNoticeFileList();  // the next one
  void OnPicture(int id, const unsigned char* data, int size, bool ok);
  void LoadRestInThreads();
  void OnLatePicture(int id, bool ok);

  std::map<int, TextNoticeData> texts_;
  std::map<int, ImageNoticeData> images_;
  std::map<int, int> hidden_;  // when the player hid it
  // Addresses the bulk download still owes, including the one being fetched.
  std::set<std::string> toLoad_;
  // Covers bulk, late and single downloads alike; the destructor cancels what is left in it.
  std::map<int, std::string> loading_;  // address by request
  // Empty once called.
  std::function<void()> onComplete_;
  int failures_ = 0;
  bool textsShown_ = false, imagesShown_ = false;
};
