#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/data/game_types.h"

// How a request and a reply look on the wire. All of it lives in memory only.

// What the handshake gave: the session's name and the key that every message uses.
class ServerSession {
 public:
  using Params = std::map<std::string, std::string>;

  // False, with nothing changed, when the texts do not give a session.
  bool Set(const std::string& id, const std::string& hexKey, const std::string& hexIv);

  std::string EncodeRequest(const Params& params, LanguageOption language) const;
  std::optional<std::string> DecodeReply(const std::string& body) const;

 private:
  std::string id_;
  std::array<unsigned char, 32> key_{};
  std::array<unsigned char, 16> iv_{};
};

// Leaves letters, digits and "-._~"; all else becomes %XX.
std::string EscapeForUrl(const std::string& text);

// A list parameter: the text of a JSON array of strings.
std::string ToJsonTextArray(const std::vector<std::string>& texts);
