#pragma once

#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "server/faults.h"
#include "server/game.h"
#include "server/notices.h"
#include "server/packs.h"
#include "server/pictures.h"
#include "server/protocol.h"

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

namespace loopback {

// The game's other side on 127.0.0.1. It can be stopped and started again: it keeps its port, its players and
// their sessions, so that to the game it was only out of reach.
class Server {
 public:
  explicit Server(const Options& options = {});
  ~Server();

  bool Start();
  void Stop();
  int GetPort() const { return port_; }
  std::string GetAddress() const { return "http://127.0.0.1:" + std::to_string(port_); }

  Faults& GetFaults() { return faults_; }

  // Everything below the door, for tests: what a player has can be read and set without the game's help.
  // Requests wait meanwhile.
  void Visit(const std::function<void(Game&)>& visitor);
  void Visit(const std::function<void(Notices&)>& visitor);
  void Visit(const std::function<void(const Protocol&)>& visitor);
  // How often a path was asked
  int CountRequests(const std::string& path);

 private:
  void Handle(const httplib::Request& request, const std::string& body, httplib::Response& response);
  Answer Ask(const httplib::Request& request, const std::string& body, const Faults::Plan* fault);
  std::filesystem::path FindFile(const std::string& path) const;  // a pack or a picture
  bool SendFile(const httplib::Request& request, httplib::Response& response);
  void Wait(int milliseconds);

  int port_ = 0;
  std::unique_ptr<httplib::Server> http_;
  std::thread thread_;

  std::mutex stopMutex_;
  std::condition_variable stop_;
  bool isStopping_ = false;

  std::mutex mutex_;  // one request at a time changes the game
  Game game_;
  Protocol protocol_;
  Notices notices_;
  Packs packs_;
  Pictures pictures_;
  Faults faults_;
  std::map<std::string, int> requests_;
};

}  // namespace loopback
