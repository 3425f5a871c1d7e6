/*
 * Builds the surroundings of a run in the order in which they need each other: folder, server,
 * configuration, window, Java VM and guide. StartGame then tells the game about its surface, and
 * RenewSurface repeats that with a new context. On destruction the members go in reverse, so the
 * server ends before a temporary folder is removed.
 */
#include "host/phone.h"

#include <malloc.h>

#include <cstdlib>

#include "engine/base/director.h"
#include "engine/storage/languages.h"
#include "engine/storage/resource_config.h"
#include "host/java_machine.h"

namespace host {
namespace {

// As if it had been chosen in the settings.
void ChooseLanguage(const std::string& code) {
  engine::Director::Get().GetResourceConfigData().SetLanguageOption(engine::FindLanguage(code).number);
}

}  // namespace

std::unique_ptr<Phone> Phone::SwitchOn(Options options, bool headless) {
  // A fixed threshold also stops glibc from raising it as large blocks are freed.
  mallopt(M_MMAP_THRESHOLD, 128 * 1024);  // what a scene's pictures took goes back with them
  if (headless) setenv("SDL_AUDIODRIVER", "dummy", 0);
  auto phone = std::make_unique<Phone>();
  // Fills in options.runFolder, which the server's command line needs.
  phone->folder_ = std::make_unique<RunFolder>(options);
  if (options.serverUrl.empty() && !options.battle) {
    phone->server_ = LoopbackServer::Start(options);
    if (phone->server_) options.serverUrl = phone->server_->GetUrl();
  }
  // Writes the server's URL into the configuration, so it comes after the server's start.
  if (!phone->folder_->Prepare(options)) return nullptr;
  if (!options.language.empty()) ChooseLanguage(options.language);
  phone->window_ = Window::Open("Vantor", options.width, options.height, headless);
  if (!phone->window_ || !JavaMachine::Start(options)) return nullptr;
  if (options.collector || !options.page.empty()) phone->guide_ = std::make_unique<Guide>(options);
  return phone;
}

bool Phone::StartGame() {
  if (!JavaMachine::TellSurfaceCreated(window_->GetPixelWidth(), window_->GetPixelHeight())) return false;
  if (guide_) guide_->Begin();
  return JavaMachine::TellSurfaceChanged();
}

void Phone::OpenPage(const std::string& page) {
  // Only the page is set, so this guide leaves the greetings alone.
  guide_ = std::make_unique<Guide>(Options{.page = page});
  guide_->Begin();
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
