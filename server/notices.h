#pragma once

#include <map>
#include <string>
#include <vector>

#include "server/answer.h"
#include "server/options.h"

namespace loopback {

struct Notice {
  int idx = 0;
  std::string title;
  std::string content;  // of a text notice
  // Of an image notice: the addresses of its picture and of the small one in the list. One that begins with
  // "/" is this server's own; "{language}" in it becomes "eng", "kor", ...
  std::string picture;
  std::string icon;
  std::string url;
  int platform = 0;  // 0: every device
};

// The plain half of the conversation: which servers there are, what the players should know, and the device's
// push token.
class Notices {
 public:
  explicit Notices(const Options& options) : binaryVersion_(options.binaryVersion) {}

  void SetUrgent(const Notice& notice) { urgent_ = {notice}; }
  void AddText(const Notice& notice) { texts_.push_back(notice); }
  void AddImage(const Notice& notice) { images_.push_back(notice); }
  void Clear();
  void SetBinaryVersion(const std::string& version) { binaryVersion_ = version; }

  // False for a path that is not among them. The address is this server's own, the language that of the
  // request ("EN", "KO", ...).
  bool Handle(const std::string& path, const std::string& address, const std::string& language,
              Answer& answer) const;

 private:
  std::string binaryVersion_;  // that the game should have
  std::vector<Notice> urgent_;
  std::vector<Notice> texts_;
  std::vector<Notice> images_;
};

}  // namespace loopback
