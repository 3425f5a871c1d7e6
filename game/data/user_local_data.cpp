/*
 * Stores small typed values in the engine's UserDefaults under keys that carry the current user's
 * id. The getters and setters go through MakeRealKey, except for integers asked for without
 * `perUser`. SetUserId therefore has to come before any value of a player is read or written, or
 * it lands under another key. Records are built on top of the string pair.
 */
#include "game/data/user_local_data.h"

#include "engine/storage/user_defaults.h"
#include "game/app/util_crypto.h"
#include "game/app/util_json.h"

using engine::UserDefaults;

void UserLocalData::Flush() {
  UserDefaults::Get().Flush();
}

void UserLocalData::FlushInBackground() {
  UserDefaults::Get().FlushInBackground();
}

bool UserLocalData::GetBoolForKey(const std::string& key, bool otherwise) const {
  return UserDefaults::Get().GetBool(MakeRealKey(key), otherwise);
}

void UserLocalData::SetBoolForKey(const std::string& key, bool value) {
  UserDefaults::Get().SetBool(MakeRealKey(key), value);
}

int UserLocalData::GetIntegerForKey(const std::string& key, int otherwise, bool perUser) const {
  // The two kinds of key are separate entries, so a value must be read with the same `perUser` it
  // was written with.
  return UserDefaults::Get().GetInt(perUser ? MakeRealKey(key) : key, otherwise);
}

void UserLocalData::SetIntegerForKey(const std::string& key, int value, bool perUser) {
  UserDefaults::Get().SetInt(perUser ? MakeRealKey(key) : key, value);
}

float UserLocalData::GetFloatForKey(const std::string& key, float otherwise) const {
  return UserDefaults::Get().GetFloat(MakeRealKey(key), otherwise);
}

void UserLocalData::SetFloatForKey(const std::string& key, float value) {
  UserDefaults::Get().SetFloat(MakeRealKey(key), value);
}

double UserLocalData::GetDoubleForKey(const std::string& key, double otherwise) const {
  return UserDefaults::Get().GetDouble(MakeRealKey(key), otherwise);
}

void UserLocalData::SetDoubleForKey(const std::string& key, double value) {
  UserDefaults::Get().SetDouble(MakeRealKey(key), value);
}

std::string UserLocalData::GetStringForKey(const std::string& key, const std::string& otherwise) const {
  return UserDefaults::Get().GetString(MakeRealKey(key), otherwise);
}

void UserLocalData::SetStringForKey(const std::string& key, const std::string& value) {
  UserDefaults::Get().SetString(MakeRealKey(key), value);
}

std::optional<rapidjson::Document> UserLocalData::GetRecordForKey(const std::string& key) const {
  // Undoes SetRecordForKey in reverse order; applying the same XOR a second time restores the
  // JSON. Text that doesn't parse gives no record.
  const std::string json = Util::XOROperation(base64_decode(GetStringForKey(key, "")));
  rapidjson::Document record;
  if (!Util::ParseJson(json, record)) return std::nullopt;
  return record;
}

void UserLocalData::SetRecordForKey(const std::string& key, const rapidjson::Value& record) {
  // XOR can yield any byte, so base64 turns the result into plain text before it is stored as a
  // string.
  SetStringForKey(key, base64_encode(Util::XOROperation(Util::ToPrettyJson(record))));
}

std::string UserLocalData::MakeRealKey(const std::string& key) const {
  // User "42" and key "sound" give "_42_sound". Changing this format would cut players off from
  // the values already stored.
  return "_" + userId_ + "_" + key;
}
