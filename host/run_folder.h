#pragma once

#include "host/options.h"

namespace host {

// The folder of one run: downloads, the player's settings, and what lies over the app's resources
// ("config.xml" with the server's address).
class RunFolder {
 public:
  explicit RunFolder(Options& options);  // fills in a new folder when none was asked for
  ~RunFolder();                          // takes the new one away

  // Tells the engine where everything lies. False after saying why.
  bool Prepare(const Options& options);

 private:
  std::string temporary_;
};

}  // namespace host
