#pragma once

#include <future>
#include <map>
#include <string>

namespace engine {

// Small values kept on the device. Setting does not write; Flush replaces the file in one step.
class UserDefaults {
 public:
  static UserDefaults& Get();

  bool Has(const std::string& key) const;
  bool GetBool(const std::string& key, bool otherwise = false) const;
  int GetInt(const std::string& key, int otherwise = 0) const;
  float GetFloat(const std::string& key, float otherwise = 0) const;
  double GetDouble(const std::string& key, double otherwise = 0) const;
  std::string GetString(const std::string& key, const std::string& otherwise = "") const;
  void SetBool(const std::string& key, bool value);
  void SetInt(const std::string& key, int value);
  void SetFloat(const std::string& key, float value);
  void SetDouble(const std::string& key, double value);
  void SetString(const std::string& key, const std::string& value);
  void Remove(const std::string& key);
  bool Flush();
  // Writes what stands now while the game goes on. Every later flush waits for it.
  void FlushInBackground();
  void FinishWriting();  // before the game may end
  void Reload();         // from the file, forgetting what was not flushed

 private:
  UserDefaults() { Reload(); }
  const std::string* Find(const std::string& key) const;

  using Values = std::map<std::string, std::string>;
  static bool Write(const Values& values, const std::string& path);

  Values values_;
  std::future<bool> writing_;
};

}  // namespace engine
