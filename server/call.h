#pragma once

#include <rapidjson/document.h>

#include <array>
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/languages.h"
#include "server/crypto.h"
#include "server/game.h"
#include "server/refusal.h"

namespace loopback {

// What one handshake began. A newer login of the same player ends it.
struct Session {
  crypto::SessionKey key;
  std::string provenUserId;  // a guest or test account that this session may use
  std::string userId;        // empty until the login
  std::string token;         // "session_id" of every request after the login
  // The last ones by path and "request_idx", for requests that are sent again
  std::deque<std::pair<std::string, std::string>> replies;
};

// One request under way: what the game sent, whom it is about, and the reply as it grows.
class Call {
 public:
  Call(Game& game, Session& session, std::map<std::string, std::string> parameters, std::string language)
      : game(game), session(session), parameters_(std::move(parameters)), language_(std::move(language)) {
    reply_.SetObject();
  }

  Game& game;
  Session& session;

  // The player who asks. Requests before the login have none.
  Player& Me() { return *player_; }
  bool HasPlayer() const { return player_ != nullptr; }
  void SetPlayer(Player* player) { player_ = player; }
  const std::string& Language() const { return language_; }
  // What somebody writes to the player, in the language of the request
  std::string Say(const std::string& english, const std::string& korean, const std::string& japanese,
                  const std::string& chinese) const {
    const std::array texts{&english, &korean, &japanese, &chinese};
    static_assert(texts.size() == engine::kLanguages.size(), "a language lacks its text");
    return *texts[engine::FindLanguage(language_).number - 1];
  }

  bool Has(const std::string& name) const { return parameters_.contains(name); }
  std::string Text(const std::string& name) const;
  int Int(const std::string& name, int otherwise = 0) const;
  // A list travels as the text of a JSON array of texts.
  std::vector<std::string> Texts(const std::string& name) const;
  std::vector<int> Ints(const std::string& name) const;

  void Reply(std::string_view name, int value);
  void Reply(std::string_view name, bool value);
  void Reply(std::string_view name, const std::string& value);
  void Reply(std::string_view name, const char* value) { Reply(name, std::string(value)); }
  void Reply(std::string_view name, const std::vector<int>& values);
  void Reply(std::string_view name, const std::vector<std::string>& values);
  void Reply(std::string_view name, const std::map<int, std::string>& values);
  void Reply(std::string_view name, rapidjson::Value value);
  rapidjson::Document::AllocatorType& Allocator() { return reply_.GetAllocator(); }

  // Tells the game all about the player who asks, not only what changed.
  void ReplyEverything() { everything_ = true; }
  // Tells the game what one player may know of another.
  void ReplyAbout(const std::string& userId);
  // ... or only at which stage they stand. The game adds whomever a reply names there, so one reply alone
  // does.
  void ReplyOnlyStages() { tellsStages_ = true; }

  // For replies whose rows the game doesn't read: the changes go out with the next one.
  void HoldChanges() { holdsChanges_ = true; }

  void Refuse(Refusal refusal) { refusal_ = refusal; }
  bool IsRefused() const { return refusal_ != Refusal::kNone; }

  // The whole reply as JSON. The player's noted changes go out with it.
  std::string Finish();

 private:
  Player* player_ = nullptr;
  std::map<std::string, std::string> parameters_;
  std::string language_;
  rapidjson::Document reply_;
  std::vector<std::string> others_;
  bool everything_ = false;
  bool tellsStages_ = false;
  bool holdsChanges_ = false;
  Refusal refusal_ = Refusal::kNone;
};

using Handler = void (*)(Call&);

}  // namespace loopback
