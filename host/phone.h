#pragma once

#include <memory>

#include "engine/base/geometry.h"
#include "host/guide.h"
#include "host/loopback_server.h"
#include "host/options.h"
#include "host/run_folder.h"
#include "host/window.h"

namespace host {

// The phone on which the game runs: this run's folder, a game server, a window and a Java VM. There is one in
// a process.
class Phone {
 public:
  // None after saying why. Headless it needs neither a display nor a sound device.
  static std::unique_ptr<Phone> SwitchOn(Options options, bool headless);

  bool StartGame();
  // "PAGE", or "PAGE/BUTTON" to press there, as soon as the home page stands or that page is open.
  void OpenPage(const std::string& page);
  engine::Size GetFrameSize() const;
  // After the window came back to the front.
  void ShowAgain();
  // The phone took the surface away while another app was in front; the game builds it up again.
  bool RenewSurface();

 private:
  std::unique_ptr<RunFolder> folder_;
  std::unique_ptr<LoopbackServer> server_;
  std::unique_ptr<Window> window_;
  std::unique_ptr<Guide> guide_;  // none when the player finds the way alone
};

}  // namespace host
