/*
 * Keeps the players, the accounts that lead to them and the password hashes in maps, and carries
 * them to and from one JSON file. The constructor loads the file; later changes stay in memory
 * until Save is called. A player's id is the key of the map, and an account points to a player by
 * that id.
 */
#include "server/people.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <sstream>

#include "server/json.h"

namespace loopback {
namespace {

void SaveTexts(JsonWriter& writer, const char* name, const std::map<std::string, std::string>& texts) {
  writer.Key(name);
  writer.StartObject();
  for (const auto& [key, value] : texts) {
    writer.Key(key.c_str());
    writer.String(value.c_str());
  }
  writer.EndObject();
}

// A missing or wrongly typed member leaves the map as it is, and values that aren't strings are
// skipped.
void LoadTexts(const rapidjson::Document& json, const char* name, std::map<std::string, std::string>& texts) {
  if (!json.HasMember(name) || !json[name].IsObject()) return;
  for (const auto& [key, value] : json[name].GetObject()) {
    if (value.IsString()) texts[key.GetString()] = value.GetString();
  }
}

}  // namespace

People::People(std::filesystem::path file) : file_(std::move(file)) {
  Load();
}

// The pointer leads into the map. It survives the adding of other players, but not the removal of
// this one.
Player* People::Find(const std::string& id) {
  auto found = players_.find(id);
  return found == players_.end() ? nullptr : &found->second;
}

// An id that is already there gives the existing player, unchanged.
Player& People::Add(const std::string& id) {
  return players_.try_emplace(id, id).first->second;
}

void People::Replace(Player player) {
  // The id is copied before the player is moved from, since Id() refers to a string inside the
  // player.
  std::string id = player.Id();
  players_.insert_or_assign(id, std::move(player));
}

void People::Remove(const std::string& id) {
  players_.erase(id);
  // Accounts of the removed player go too, or AccountUser would still return an id that Find
  // doesn't know.
  std::erase_if(accounts_, [&](const auto& account) { return account.second == id; });
}

std::string People::AccountUser(const std::string& account) const {
  auto found = accounts_.find(account);
  return found == accounts_.end() ? "" : found->second;
}

// Accounts are keyed by their name, so looking for a user id means walking through them.
bool People::IsAccountUser(const std::string& userId) const {
  return std::any_of(accounts_.begin(), accounts_.end(),
                     [&](const auto& account) { return account.second == userId; });
}

void People::AddAccount(const std::string& account, const std::string& userId) {
  accounts_[account] = userId;
}

bool People::Save() const {
  // Without a file there is nothing to write, which counts as success.
  if (file_.empty()) return true;
  rapidjson::StringBuffer buffer;
  JsonWriter writer(buffer);
  writer.StartObject();
  writer.Key("last_no");
  writer.Int(lastNo_);
  SaveTexts(writer, "accounts", accounts_);
  SaveTexts(writer, "passwords", passwords_);
  writer.Key("players");
  writer.StartArray();
  for (const auto& [id, player] : players_) player.Save(writer);
  writer.EndArray();
  writer.EndObject();

  // The new text goes into a neighbouring file first, so a failed write leaves the previous file
  // in place.
  std::filesystem::path aside = file_;
  aside += ".new";
  std::error_code error;
  if (file_.has_parent_path()) std::filesystem::create_directories(file_.parent_path(), error);
  std::ofstream stream(aside, std::ios::binary | std::ios::trunc);
  stream.write(buffer.GetString(), static_cast<std::streamsize>(buffer.GetSize()));
  // Closing flushes the rest, so a full disk shows in the stream's state before the rename is
  // tried.
  stream.close();
  if (stream) std::filesystem::rename(aside, file_, error);
  if (!stream || error) {
    std::fprintf(stderr, "server: the players can't be written to %s\n", file_.c_str());
    return false;
  }
  return true;
}

void People::Load() {
  std::ifstream stream(file_, std::ios::binary);
  // No file yet, or no file name: the server starts without players.
  if (!stream) return;
  std::stringstream text;
  text << stream.rdbuf();
  rapidjson::Document json;
  if (!ParseJson(text.str(), json) || !json.IsObject() || !json.HasMember("players") ||
      !json["players"].IsArray()) {
    // Somebody may still want to mend it by hand.
    std::filesystem::path damaged = file_;
    damaged += ".damaged";
    std::error_code error;
    // Moved out of the way, because the next Save would otherwise replace it with the few players
    // known by then.
    std::filesystem::rename(file_, damaged, error);
    std::fprintf(stderr, "server: %s is damaged and now called %s\n", file_.c_str(), damaged.c_str());
    return;
  }
  if (json.HasMember("last_no") && json["last_no"].IsInt()) lastNo_ = json["last_no"].GetInt();
  LoadTexts(json, "accounts", accounts_);
  LoadTexts(json, "passwords", passwords_);
  for (const rapidjson::Value& stored : json["players"].GetArray()) {
    Player player;
    // An entry that can't be loaded is left out and the rest still count. Of two entries with one
    // id the later wins.
    if (player.Load(stored)) Replace(std::move(player));
  }
}

}  // namespace loopback
