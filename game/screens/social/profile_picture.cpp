/*
 * Puts a friend's picture into a sprite and fetches it over the net when the device has no copy. A
 * hidden child node of the sprite remembers the friend; being drawn is its sign that the picture
 * is really needed. Fetch keeps one request per user for all such nodes, saves the result and
 * posts a command, at which the nodes for that user load the file.
 */
#include "game/screens/social/profile_picture.h"

#include <map>
#include <memory>

#include "game/app/context_manager.h"
#include "game/app/util_file.h"
#include "game/app/util_game.h"
#include "game/net/patch/file_downloader.h"
#include "game/platform/morvane_context.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr const char* kDefaultPicture = "Graphics/Lobby/UI/Image/FriendPage/friend_kakao_photo.png";

std::string GetAddress(const std::string& userId) {
  const auto* friendData = MorvaneContext::Get()->GetZaftonGameFriendData(userId);
  return friendData ? friendData->profile_img : "";
}

std::string GetFile(const std::string& userId) {
  return Util::GetZaftonProfileImgFilePathFromURL(GetAddress(userId), userId);
}

// Asks for the picture unless somebody did already. False when others come first: it's worth another try.
bool Fetch(const std::string& userId) {
  static std::map<std::string, std::weak_ptr<bool>> underWay;  // as long as the downloader knows of it
  // No file path means nothing to fetch, and true ends the asking. An expired entry means that no
  // request holds its flag any more, so a new one may start.
  if (GetFile(userId).empty() || !underWay[userId].expired()) return true;
  const auto download = std::make_shared<bool>(true);
  const int request = FileDownloader::Get()->LimitedRequestByRequestCount(
      GetAddress(userId), [userId, download](int, const unsigned char* data, int size, bool ok) {
        underWay.erase(userId);
        const bool saved = ok && Util::CreateTextureFromUrlData(data, size) &&
                           Util::SaveZaftonProfileImageData(userId, data, size);
        PostUiCommand(UiCommandType::kPlatformFriendPictureDownloaded, userId, saved);
      });
  // A negative number means that the request wasn't taken. Nothing is noted then, and the portrait
  // tries again when next drawn.
  if (request >= 0) underWay[userId] = download;
  return request >= 0;
}

// Hangs in the sprite, and is drawn only when the sprite is.
class Portrait : public engine::Node, public UiCommandHandler {
 public:
  Portrait() { Hear(UiCommandType::kPlatformFriendPictureDownloaded, this, &Portrait::OnPictureDownloaded); }

  void ShowUser(const std::string& userId) {
    userId_ = userId;
    const std::string file = GetFile(userId);
    // A file that is there but can't be loaded as a texture counts as missing, so it is fetched
    // anew.
    const bool isHere = Util::AccessFolderOrFile(file, 0) == 0 && ShowPicture(file);
    if (!isHere) ShowPicture(kDefaultPicture);
    isWanted_ = !isHere;
  }

  void DrawTree(engine::Renderer&) override {
    // Before the login the wish simply stays open, and later draws look again.
    if (isWanted_ && ContextManager::Get().GetZaftonLoginFlag()) isWanted_ = !Fetch(userId_);
  }

 private:
  bool ShowPicture(const std::string& path) {
    const Ref<engine::Texture> texture = engine::TextureCache::Get().Load(path);
    if (texture) static_cast<engine::Sprite*>(GetParent())->FitTexture(texture.get());
    return static_cast<bool>(texture);
  }

  void OnPictureDownloaded(const std::string& userId, bool saved) {
    // The command reaches portraits of other friends too, and a row may have changed its friend
    // since asking, so the id decides. After a failure the default picture stays until ShowUser is
    // called again.
    if (saved && userId == userId_) ShowUser(userId);
  }

  std::string userId_;
  bool isWanted_ = false;
};

}  // namespace

void ShowProfilePicture(const Ref<engine::Sprite>& sprite, const std::string& userId) {
  Ref<Portrait> portrait;
  for (const auto& child : sprite->GetChildren()) {
    if (auto* found = dynamic_cast<Portrait*>(child.get())) portrait = found;
  }
  if (!portrait) {
    portrait = MakeRef<Portrait>();
    // It must hang in the sprite before ShowUser, which finds the sprite through GetParent().
    sprite->AppendChild(portrait.get());
  }
  portrait->ShowUser(userId);
}
