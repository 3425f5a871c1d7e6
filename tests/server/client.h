#pragma once

#include <rapidjson/document.h>

#include <map>
#include <string>
#include <vector>

#include "server/crypto.h"

// A game reduced to its voice: it speaks the protocol with keys of its own and keeps the rows that it is
// told.
class Client {
 public:
  using Parameters = std::map<std::string, std::string>;

  explicit Client(int port) : port_(port) {}

  // HTTP status, or -1 when no whole answer came
  int Post(const std::string& path, const std::string& body, std::string& answer,
           const std::string& range = "") const;

  bool Handshake();
  // From the handshake to the lobby; gives the login's status.
  std::string Login(const std::string& userId);

  // The "status" of the reply; "" when it can't be read. The reply's rows are kept.
  std::string Ask(const std::string& path, Parameters parameters = {});
  // Any text in place of the parameters
  std::string AskJson(const std::string& path, const std::string& json);
  // The same bytes once more
  std::string AskAgain();
  const rapidjson::Document& Reply() const { return reply_; }
  // The member as a number; -1 when it is none
  int Number(const char* name) const;

  // A field of a row that the server has told of this or another player: 0 or "" when unknown
  int Get(const std::string& table, const std::string& field, int key = 1,
          const std::string& user = "") const;
  std::string GetText(const std::string& table, const std::string& field, int key = 1,
                      const std::string& user = "") const;
  std::vector<int> Keys(const std::string& table, const std::string& user = "") const;
  int FindKey(const std::string& table, const std::string& field, int value) const;
  // What an operation changed in the last reply, as "table/key/field"
  bool HasChanged(const std::string& table, const std::string& operation) const;

 private:
  using Row = std::vector<std::string>;  // the JSON of each value

  std::string Send();
  void Keep(const rapidjson::Value& sync);

  int port_;
  std::string session_;
  loopback::crypto::SessionKey key_;
  std::string userId_;
  std::string token_;
  int index_ = 0;
  std::string lastPath_;
  std::string lastBody_;
  rapidjson::Document reply_;
  std::map<std::string, std::map<std::string, std::map<int, Row>>> users_;
  std::vector<std::pair<std::string, std::string>> changes_;
};
