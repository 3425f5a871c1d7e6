#pragma once

#include <rapidjson/document.h>

#include <span>
#include <string>
#include <vector>

#include "engine/net/http_client.h"
#include "game/ui/ui_command_type.h"

class ServerCommunicator;

// Codes that the client itself makes; the rest of them are the server's.
inline constexpr const char* kStatusOk = "0";
inline constexpr const char* kStatusBadJson = "268435462";
inline constexpr const char* kStatusNetworkError = "268435463";
inline constexpr const char* kStatusTimeOut = "268435464";
inline constexpr const char* kStatusSessionInvalid = "33554436";

// A reply after it was deciphered and parsed. A failed transfer reads as a document with the client's status.
struct ServerReply {
  bool ok;
  const rapidjson::Document& document;
  const engine::HttpReply& http;

  std::string GetStatus() const;
  // No answer came, or none that can be read: the server may have acted all the same.
  bool IsLost() const;
  // Whether the game server itself has answered, kindly or not.
  bool IsFromServer() const;
};

// One kind of request to the game server. Unless it has an answer of its own, a good reply is applied to the
// player's data and announced by `onOk`; a bad one shows an error box and is announced by `onFailure`.
struct ServerRequest {
  using Answer = void (ServerCommunicator::*)(const ServerReply&);
  enum Rows { kApplyWhenOk, kApplyAlways, kNeverApply };

  const char* type;
  const char* path;
  std::vector<UiCommandType> onOk = {};
  std::vector<UiCommandType> onFailure = {};
  UiCommandType announce = UiCommandType::kNoCommand;  // after those, with a bool: whether it was good
  void (*applied)(const ServerReply&) = nullptr;       // after the rows of a good reply, before `onOk`
  Rows rows = kApplyWhenOk;
  bool failureBeforeBox = false;
  bool silent = false;  // no error box
  bool resend = false;  // the server does or tells it only once: when its reply is lost he sends it again
  UiCommandType errorReply = UiCommandType::kCloseOnly;
  const char* logName = nullptr;  // its outcome is written to the log
  Answer answer = nullptr;        // instead of all that
};

// The catalogue, by area.
std::span<const ServerRequest> GetSessionRequests();
std::span<const ServerRequest> GetBattleRequests();
std::span<const ServerRequest> GetCardRequests();
std::span<const ServerRequest> GetShopRequests();
std::span<const ServerRequest> GetPurchaseRequests();
std::span<const ServerRequest> GetMagicStoneRequests();
std::span<const ServerRequest> GetSocialRequests();
std::span<const ServerRequest> GetModeRequests();

namespace Util {
bool IsFailedByNetworkError(const rapidjson::Value& document);
}

// The network box for a reply that is lost, else the box with the server's words.
void ShowResponseErrorMessageBox(const rapidjson::Document& document, UiCommandType reply);
