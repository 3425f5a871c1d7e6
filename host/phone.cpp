#include "host/phone.h"

#include <cstdlib>

#include "host/java_machine.h"
#include "host/run_folder.h"

namespace host {

std::unique_ptr<Phone> Phone::SwitchOn(const Options& options, bool headless) {
  if (headless) setenv("SDL_AUDIODRIVER", "dummy", 0);
  if (!PrepareRunFolder(options)) return nullptr;
  auto phone = std::make_unique<Phone>();
  phone->window_ = Window::Open("Vantor", options.width, options.height, headless);
  if (!phone->window_ || !JavaMachine::Start(options)) return nullptr;
  return phone;
}

bool Phone::StartGame() {
  return JavaMachine::TellSurfaceCreated(window_->GetPixelWidth(), window_->GetPixelHeight()) &&
         JavaMachine::TellSurfaceChanged();
}

void Phone::ShowAgain() {
  JavaMachine::TellSurfaceChanged();
}

bool Phone::RenewSurface() {
  return window_->RecreateContext() && StartGame();
}

}  // namespace host
