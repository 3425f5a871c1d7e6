#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <utility>

#include "engine/base/director.h"
#include "host/phone.h"

namespace {

// Where a desktop program keeps what belongs to its user.
std::string GetPlayerFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::string(data) + "/vantor";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/vantor";
}

bool IsMinimised() {
  SDL_Window* window = SDL_GL_GetCurrentWindow();
  return window && SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED;
}

}  // namespace

// Opens the game in a window and runs it until it ends.
int main(int argc, char** argv) {
  auto options = host::TakeOptions(argc, argv);
  if (!options || argc > 0) {
    std::fprintf(stderr, "vantor [options]\n%s", host::kOptionsHelp);
    return 2;
  }
  if (options->runFolder.empty() && !options->collector) options->runFolder = GetPlayerFolder();
  options->tutorial = true;
  // The first evening has enough to tell without the news.
  if (std::filesystem::exists(options->runFolder + "/players.json")) options->news = true;
  auto phone = host::Phone::SwitchOn(*options, false);
  if (!phone || !phone->StartGame()) return 1;

  for (bool wasMinimised = false; !engine::Director::Get().IsEnded();) {
    engine::Director::Get().Frame();
    if (std::exchange(wasMinimised, IsMinimised()) && !wasMinimised) phone->ShowAgain();
  }
  return 0;
}
