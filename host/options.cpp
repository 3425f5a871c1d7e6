#include "host/options.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

namespace host {

const char* const kOptionsHelp =
    "  --size WIDTHxHEIGHT   pixels of the window (540x900)\n"
    "  --resources FOLDER    the built content\n"
    "  --run FOLDER          where this player's files lie\n"
    "  --server URL          the game server; without it one is started\n"
    "  --clock SECONDS       a fixed time at the start, since 1970\n"
    "  --set NAME=VALUE      a setting of config.xml\n";

namespace {

bool SetOption(Options& options, const std::string& name, const std::string& value) {
  if (name == "--resources") {
    options.resourceFolder = value;
  } else if (name == "--run") {
    options.runFolder = value;
  } else if (name == "--server") {
    options.serverUrl = value;
  } else if (name == "--clock") {
    options.clock = std::atoi(value.c_str());
  } else if (name == "--size") {
    char end;
    return std::sscanf(value.c_str(), "%dx%d%c", &options.width, &options.height, &end) == 2 &&
           options.width > 0 && options.height > 0;
  } else if (name == "--set") {
    size_t equals = value.find('=');
    if (equals == 0 || equals == std::string::npos) return false;
    options.settings[value.substr(0, equals)] = value.substr(equals + 1);
  } else {
    return false;
  }
  return true;
}

}  // namespace

std::optional<Options> TakeOptions(int& argc, char**& argv) {
  Options options;
  options.resourceFolder = GetProgramFolder() + "../content";
  ++argv, --argc;
  while (argc > 0 && std::string(argv[0]).starts_with("--")) {
    if (std::string(argv[0]) == "--help") return std::nullopt;
    if (argc < 2 || !SetOption(options, argv[0], argv[1])) {
      std::fprintf(stderr, "Can't understand %s %s\n", argv[0], argc < 2 ? "" : argv[1]);
      return std::nullopt;
    }
    argv += 2, argc -= 2;
  }
  return options;
}

std::string GetProgramFolder() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/";
}

}  // namespace host
