#pragma once

#include "host/options.h"

namespace host {

// The Java VM in this process, with the classes of host/java. They read the server's address from the
// property "vantor.server" and this run's private folder from "vantor.folder".
class JavaMachine {
 public:
  static bool Start(const Options& options);  // the phone's renderer loads the game library

  static bool TellSurfaceCreated(int width, int height);
  static bool TellSurfaceChanged();
};

}  // namespace host
