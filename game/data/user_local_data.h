#pragma once

#include <rapidjson/document.h>

#include <optional>
#include <string>

// Small values that stay on the device, apart for every player who logs in on it. Setting does not write yet.
class UserLocalData {
 public:
  void SetUserId(const std::string& id) { userId_ = id; }
  void Flush();
  void FlushInBackground();  // in the middle of a fight, where writing would cost a frame

  bool GetBoolForKey(const std::string& key, bool otherwise) const;
  void SetBoolForKey(const std::string& key, bool value);
  // Without `perUser` the value is the device's.
  int GetIntegerForKey(const std::string& key, int otherwise, bool perUser) const;
  void SetIntegerForKey(const std::string& key, int value, bool perUser);
  float GetFloatForKey(const std::string& key, float otherwise) const;
  void SetFloatForKey(const std::string& key, float value);
  double GetDoubleForKey(const std::string& key, double otherwise) const;
  void SetDoubleForKey(const std::string& key, double value);
  std::string GetStringForKey(const std::string& key, const std::string& otherwise) const;
  void SetStringForKey(const std::string& key, const std::string& value);

  // A record that players should not edit: JSON, scrambled. None when it was never set or can't be read.
  std::optional<rapidjson::Document> GetRecordForKey(const std::string& key) const;
  void SetRecordForKey(const std::string& key, const rapidjson::Value& record);

  std::string MakeRealKey(const std::string& key) const;

 private:
  std::string userId_;
};
