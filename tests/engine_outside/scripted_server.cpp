/*
 * Plays a web server with one thread that takes connections one after another, notes each request
 * and writes the bytes set for its path. The mutex guards requests_, which tests read meanwhile;
 * silent_ needs none, as the destructor touches it only after joining the thread.
 */
#include "tests/engine_outside/scripted_server.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdlib>

ScriptedServer::ScriptedServer(Answers answers) : answers_(std::move(answers)) {
  listener_ = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t length = sizeof address;
  // Port 0 lets the system choose a free one, which getsockname() then reads back.
  if (bind(listener_, reinterpret_cast<sockaddr*>(&address), length) != 0 || listen(listener_, 8) != 0 ||
      getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &length) != 0)
    std::abort();
  port_ = ntohs(address.sin_port);
  thread_ = std::thread([this] { Serve(); });
}

ScriptedServer::~ScriptedServer() {
  // Wakes the thread out of accept(), whose error ends Serve(); the socket is closed only after
  // that.
  shutdown(listener_, SHUT_RDWR);
  thread_.join();
  close(listener_);
  for (int connection : silent_) close(connection);
}

std::vector<std::string> ScriptedServer::GetRequests() const {
  std::lock_guard lock(mutex_);
  return requests_;
}

void ScriptedServer::Serve() {
  for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0;) Answer(connection);
}

void ScriptedServer::Answer(int connection) {
  std::string request;
  char chunk[4096];
  size_t whole = std::string::npos;
  while (request.size() < whole) {
    ssize_t length = read(connection, chunk, sizeof chunk);
    if (length <= 0) break;
    request.append(chunk, length);
    size_t headEnd = request.find("\r\n\r\n");
    if (headEnd == std::string::npos) continue;
    size_t bodyLength = request.find("Content-Length: ");
    // The 4 is the blank line, the 16 the length of "Content-Length: ". With headEnd at 100 and a
    // body of 3, reading stops at 107 bytes.
    whole = headEnd + 4 + (bodyLength < headEnd ? std::stoul(request.substr(bodyLength + 16)) : 0);
  }
  size_t pathBegin = request.find(' ') + 1;
  std::string path = request.substr(pathBegin, request.find(' ', pathBegin) - pathBegin);
  {
    // Noted before the answer goes out, so whoever has a reply also finds its request.
    std::lock_guard lock(mutex_);
    requests_.push_back(request);
  }
  auto answer = answers_.find(path);
  if (answer == answers_.end()) {
    silent_.push_back(connection);
    return;
  }
  if (write(connection, answer->second.data(), answer->second.size()) < 0) std::abort();
  close(connection);
}
