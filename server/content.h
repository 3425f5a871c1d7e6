#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace loopback {

// One row of a game table. A field that is absent reads as the given default.
class ContentRow {
 public:
  ContentRow() = default;
  ContentRow(int no, std::string id, std::map<std::string, std::string, std::less<>> fields)
      : no_(no), id_(std::move(id)), fields_(std::move(fields)) {}

  int No() const { return no_; }
  const std::string& Id() const { return id_; }

  int Int(std::string_view field, int otherwise = 0) const;
  double Number(std::string_view field, double otherwise = 0) const;
  std::string Text(std::string_view field) const;
  bool Flag(std::string_view field, bool otherwise = false) const;

 private:
  int no_ = 0;
  std::string id_;
  std::map<std::string, std::string, std::less<>> fields_;
};

// A game table in the order of its file; empty when the game has no such table.
class ContentTable {
 public:
  void Add(ContentRow row) { rows_.push_back(std::move(row)); }

  const std::vector<ContentRow>& Rows() const { return rows_; }
  // An empty row when there is none: its fields read as defaults.
  const ContentRow& Find(int no) const;
  const ContentRow& Find(std::string_view id) const;
  const ContentRow& FindWhere(std::string_view field, std::string_view value) const;

 private:
  std::vector<ContentRow> rows_;
};

// The game's own tables and constants, read from the folder that the game reads: prices, rewards and ranks
// are the same on both sides.
class Content {
 public:
  explicit Content(std::filesystem::path folder) : folder_(std::move(folder)) {}

  // Read at its first use.
  const ContentTable& Get(const std::string& table) const;

  // "GameRes/shared_config.xml". Throws when the file lacks it: a lost price must not make things free.
  int Constant(std::string_view key) const;
  // "GameRes/lobby_const.xml"
  int LobbyConstant(std::string_view key, int otherwise = 0) const;

 private:
  const ContentRow& Constants(const std::string& file) const;

  std::filesystem::path folder_;
  mutable std::map<std::string, ContentTable> tables_;
  mutable std::map<std::string, ContentRow> constants_;
};

}  // namespace loopback
