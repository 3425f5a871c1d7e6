#include "host/phone.h"

#include <cstdlib>

#include "host/java_machine.h"

namespace host {

std::unique_ptr<Phone> Phone::SwitchOn(Options options, bool headless) {
  if (headless) setenv("SDL_AUDIODRIVER", "dummy", 0);
  auto phone = std::make_unique<Phone>();
  phone->folder_ = std::make_unique<RunFolder>(options);
  if (options.serverUrl.empty()) {
    phone->server_ = LoopbackServer::Start(options);
    if (phone->server_) options.serverUrl = phone->server_->GetUrl();
  }
  if (!phone->folder_->Prepare(options)) return nullptr;
  phone->window_ = Window::Open("Vantor", options.width, options.height, headless);
  if (!phone->window_ || !JavaMachine::Start(options)) return nullptr;
  return phone;
}

bool Phone::StartGame() {
  return JavaMachine::TellSurfaceCreated(window_->GetPixelWidth(), window_->GetPixelHeight()) &&
         JavaMachine::TellSurfaceChanged();
}

engine::Size Phone::GetFrameSize() const {
  return {float(window_->GetPixelWidth()), float(window_->GetPixelHeight())};
}

void Phone::ShowAgain() {
  JavaMachine::TellSurfaceChanged();
}

bool Phone::RenewSurface() {
  return window_->RecreateContext() && StartGame();
}

}  // namespace host
