/*
 * Holds what was fetched about platform friends: picture bytes, and for each stage the ids of the
 * friends there, with a flag for whether loading is done.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

// The downloaded picture of a platform friend.
struct ZaftonThumbnailImageData {
  ZaftonThumbnailImageData() = default;
  // The length is given, so zero bytes within the picture are kept.
  ZaftonThumbnailImageData(const void* data, size_t length) : bytes(static_cast<const char*>(data), length) {}

  std::string bytes;
};

// Which platform friends have reached each stage.
class ZaftonFriendStageInfo {
 public:
  // Drops the loaded flag along with the friends.
  void Init() { *this = ZaftonFriendStageInfo(); }
  void StoreZaftonFriendUserID(const std::string& userId, int stage) { friends_[stage].push_back(userId); }
  // Null for a stage without friends; the pointer is good until Init.
  const std::vector<std::string>* GetZaftonFriendUserIDList(int stage) const {
    auto found = friends_.find(stage);
    return found == friends_.end() ? nullptr : &found->second;
  }
  void SetLoaded(bool loaded) { loaded_ = loaded; }
  bool IsLoaded() const { return loaded_; }

 private:
  std::map<int, std::vector<std::string>> friends_;
  bool loaded_ = false;
};
