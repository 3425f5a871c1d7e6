#pragma once

#include <sys/types.h>

#include <memory>
#include <string>

#include "host/options.h"

namespace host {

// The game server of this computer, as long as this lives.
class LoopbackServer {
 public:
  // On a free port. The players are kept beside this player's own files. None when it can't start.
  static std::unique_ptr<LoopbackServer> Start(const Options& options);
  ~LoopbackServer();

  const std::string& GetUrl() const { return url_; }

 private:
  LoopbackServer() = default;

  pid_t process_ = 0;
  int input_ = -1;  // the server ends when this closes, so also when the game dies
  std::string url_;
};

}  // namespace host
