/*
 * Reads a request's parameters and builds its JSON reply. Handlers fetch parameters as text,
 * numbers or lists, and each typed Reply ends in the one that takes a JSON value, which stores it
 * in one shared document. Finish runs last: it writes the status, then either the refusal's
 * message or the stored members, followed by the sync rows of the asking player and of those named
 * by ReplyAbout.
 */
#include "server/call.h"

#include <algorithm>
#include <cstdlib>

#include "server/json.h"

namespace loopback {
namespace {

// Copies the text into the document's allocator, so the value outlives the caller's string.
rapidjson::Value ToJson(std::string_view text, rapidjson::Document& document) {
  return rapidjson::Value(text.data(), static_cast<rapidjson::SizeType>(text.size()),
                          document.GetAllocator());
}

void WriteSync(JsonWriter& writer, const std::string& userId, const std::string& operations) {
  writer.StartObject();
  writer.Key("user_id");
  writer.String(userId.c_str());
  writer.Key("sync_array");
  // The operations come as comma-separated JSON objects without brackets. RawValue writes them
  // unparsed, so they must already be valid JSON.
  const std::string array = "[" + operations + "]";
  writer.RawValue(array.data(), array.size(), rapidjson::kArrayType);
  writer.EndObject();
}

// Bosses come and go: the game must not keep those that are gone.
std::string WriteForOthers(const Player& player) {
  const std::string rows = player.WriteTables(
      {"tbl_user_deco", "tbl_play_info", "tbl_card", "tbl_card_slot", "tbl_character", "tbl_magicstone",
       "tbl_boss", "tbl_boss_play", "tbl_weekly_score", "tbl_weekly_league", "tbl_weekly_score_insane",
       "tbl_weekly_league_card", "tbl_game_option"});
  // The two boss entries stand before all rows. The comma depends on rows, since a trailing one
  // would break the array.
  return R"({"ct":{"tn":"tbl_boss"}},{"ct":{"tn":"tbl_boss_play"}})" + (rows.empty() ? "" : "," + rows);
}

}  // namespace

std::string Call::Text(const std::string& name) const {
  auto found = parameters_.find(name);
  return found == parameters_.end() ? "" : found->second;
}

int Call::Int(const std::string& name, int otherwise) const {
  auto found = parameters_.find(name);
  // The default is for an absent parameter only: one that is present but empty gives 0.
  return found == parameters_.end() ? otherwise : std::atoi(found->second.c_str());
}

std::vector<std::string> Call::Texts(const std::string& name) const {
  std::vector<std::string> texts;
  rapidjson::Document list;
  // An absent parameter reads as empty text, which fails to parse and so gives an empty list.
  if (!ParseJson(Text(name), list) || !list.IsArray()) return texts;
  for (const rapidjson::Value& element : list.GetArray()) {
    // Other elements are dropped, so positions can shift: ["3",4,"5"] gives "3" and "5".
    if (element.IsString()) texts.push_back(element.GetString());
  }
  return texts;
}

std::vector<int> Call::Ints(const std::string& name) const {
  std::vector<int> numbers;
  for (const std::string& text : Texts(name)) numbers.push_back(std::atoi(text.c_str()));
  return numbers;
}

void Call::Reply(std::string_view name, int value) {
  Reply(name, rapidjson::Value(value));
}

void Call::Reply(std::string_view name, bool value) {
  Reply(name, rapidjson::Value(value));
}

void Call::Reply(std::string_view name, const std::string& value) {
  Reply(name, ToJson(value, reply_));
}

void Call::Reply(std::string_view name, const std::vector<int>& values) {
  rapidjson::Value list(rapidjson::kArrayType);
  for (int value : values) list.PushBack(value, reply_.GetAllocator());
  Reply(name, std::move(list));
}

void Call::Reply(std::string_view name, const std::vector<std::string>& values) {
  rapidjson::Value list(rapidjson::kArrayType);
  for (const std::string& value : values) list.PushBack(ToJson(value, reply_), reply_.GetAllocator());
  Reply(name, std::move(list));
}

void Call::Reply(std::string_view name, const std::map<int, std::string>& values) {
  rapidjson::Value object(rapidjson::kObjectType);
  for (const auto& [key, value] : values) {
    // JSON keys are text, so 7 becomes "7".
    object.AddMember(ToJson(std::to_string(key), reply_), ToJson(value, reply_), reply_.GetAllocator());
  }
  Reply(name, std::move(object));
}

void Call::Reply(std::string_view name, rapidjson::Value value) {
  rapidjson::Value key = ToJson(name, reply_);
  // AddMember doesn't look for duplicates. Removing the old member first lets a later reply of the
  // same name replace the earlier one.
  reply_.RemoveMember(key);
  reply_.AddMember(std::move(key), std::move(value), reply_.GetAllocator());
}

void Call::ReplyAbout(const std::string& userId) {
  // The player's own rows go out separately in Finish, so SetPlayer has to come before this.
  bool isMe = player_ && player_->Id() == userId;
  if (!isMe && std::find(others_.begin(), others_.end(), userId) == others_.end()) others_.push_back(userId);
}

std::string Call::Finish() {
  rapidjson::StringBuffer buffer;
  JsonWriter writer(buffer);
  writer.StartObject();
  writer.Key("status");
  writer.String(std::to_string(static_cast<int>(refusal_)).c_str());
  // A refusal leaves the noted changes untaken and drops whatever the handler had replied.
  if (IsRefused()) {
    writer.Key("message");
    writer.String(crypto::ToBase64(GetText(refusal_, language_)).c_str());
  } else {
    for (const auto& [name, value] : reply_.GetObject()) {
      writer.Key(name.GetString());
      value.Accept(writer);
    }
    std::string mine = player_ && !holdsChanges_ ? player_->TakeChanges() : "";
    // The full tables replace the changes. This needs a player to be set.
    if (everything_) mine = player_->WriteTables();
    if (!mine.empty() || !others_.empty()) {
      writer.Key("user_sync_array");
      writer.StartArray();
      // Rows of one's own exist only with a player, so the pointer holds here.
      if (!mine.empty()) WriteSync(writer, player_->Id(), mine);
      for (const std::string& id : others_) {
        const Player& other = game.Meet(id);
        WriteSync(writer, id,
                  tellsStages_ ? other.WriteTables({"tbl_stage_friends"}) : WriteForOthers(other));
      }
      writer.EndArray();
    }
  }
  writer.EndObject();
  return buffer.GetString();
}

}  // namespace loopback
