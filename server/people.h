#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "server/player.h"

namespace loopback {

// The players of this server, kept in one file that is written aside and renamed, so that they are still
// there tomorrow.
class People {
 public:
  explicit People(std::filesystem::path file);

  Player* Find(const std::string& id);
  Player& Add(const std::string& id);
  void Replace(Player player);
  void Remove(const std::string& id);
  const std::map<std::string, Player>& All() const { return players_; }

  // The user id of a guest or test account ("guest:install id"); empty for an unknown one.
  std::string AccountUser(const std::string& account) const;
  bool IsAccountUser(const std::string& userId) const;
  void AddAccount(const std::string& account, const std::string& userId);
  const std::string& PasswordHash(const std::string& account) { return passwords_[account]; }
  void SetPasswordHash(const std::string& account, std::string hash) {
    passwords_[account] = std::move(hash);
  }

  // Numbers that are unique among all players: bosses, and the ids of accounts made here.
  int NextNo() { return ++lastNo_; }

  bool Save() const;

 private:
  void Load();

  std::filesystem::path file_;
  int lastNo_ = 0;
  std::map<std::string, Player> players_;
  std::map<std::string, std::string> accounts_;
  std::map<std::string, std::string> passwords_;
};

}  // namespace loopback
