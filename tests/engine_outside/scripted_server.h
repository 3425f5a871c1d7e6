#pragma once

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A server on a free port of this computer that answers each path with the bytes that a test gives it, and
// then closes. An unknown path gets no answer at all.
class ScriptedServer {
 public:
  using Answers = std::map<std::string, std::string>;
  explicit ScriptedServer(Answers answers);
  ~ScriptedServer();

  std::string GetUrl() const { return "http://127.0.0.1:" + std::to_string(port_); }
  std::vector<std::string> GetRequests() const;  // as they came, with head and body

 private:
  void Serve();
  void Answer(int connection);

  Answers answers_;
  int listener_, port_ = 0;
  mutable std::mutex mutex_;
  std::vector<std::string> requests_;
  std::vector<int> silent_;
  std::thread thread_;
};
