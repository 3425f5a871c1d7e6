#include <filesystem>
#include <string>
#include <vector>

#include "engine/storage/files.h"
#include "game/app/context_manager.h"
#include "game/app/util_crypto.h"
#include "game/battle/battle_result.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/net/server/server_request.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_wrapper.h"
#include "game/ui/ui_manager.h"

namespace {

// The game as it waits for its first reply, without content.
void BeginGame() {
  std::string folder = std::filesystem::temp_directory_path() / "vantor_fuzz_XXXXXX";
  folder = std::string(mkdtemp(folder.data())) + "/";
  engine::SetResourceFolder(folder);
  engine::SetWritableFolder(folder);
  engine::SetPrivateFolder(folder);
  MorvaneContext::Init();
  UiManager::Init();  // first: the contexts' services listen for commands
  ContextManager::InitContexts();
  ServerCommunicator::Get();
  MorvaneCommunicator::Get();
  LobbyContext::SetMyUserId("me");
  LobbyContext::GetMyUserData()->InitMyUser();
}

std::vector<std::string> ListTags() {
  std::vector<std::string> tags = {"mv_urgent_notice", "mv_text_notice", "mv_image_notice",
                                   "mv_push_token_setting", "mv_branch_get_zone"};
  for (auto requests :
       {GetSessionRequests(), GetBattleRequests(), GetCardRequests(), GetShopRequests(),
        GetPurchaseRequests(), GetMagicStoneRequests(), GetSocialRequests(), GetModeRequests()}) {
    for (const ServerRequest& request : requests) tags.push_back(request.type);
  }
  return tags;
}

void Answer(const std::string& tag, const std::string& json) {
  // Before the handshake the session's key is empty.
  constexpr unsigned char kNoKey[32] = {};
  const bool isNotice = tag.starts_with("mv_");
  auto request = MakeRef<engine::HttpRequest>();
  request->tag = tag;
  const std::string body =
      isNotice ? json : base64_encode(Util::AESEncrypt(json, kNoKey, kNoKey, Util::kAes256).value_or(""));
  ServerConnector::Get()->Response({.request = request, .succeeded = true, .body = body, .status = 200});
}

void AnswerFromPhone(const std::string& json) {
  for (int request : {MorvaneType::kRequestProfile, MorvaneType::kRequestFriends}) {
    MorvaneWrapper::sharedMorvaneWrapper()->HandleResponseFromZafton(
        {.requestCode = request, .responseJson = json});
  }
}

}  // namespace

// Any text as the answer to the request that the first byte chooses, from the phone's platform, and as a
// stored battle.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  static const std::vector<std::string> tags = (BeginGame(), ListTags());
  const std::string json(reinterpret_cast<const char*>(data + 1), size - 1);
  Answer(tags[data[0] % tags.size()], json);
  AnswerFromPhone(json);
  BattleResult().ReadFrom(base64_encode(Util::XOROperation(json)));
  // What the game asks for next is not sent.
  if (engine::HttpClient::GetPendingCount() > 0) engine::HttpClient::Destroy();
  engine::FreeDeadObjects();
  return 0;
}
