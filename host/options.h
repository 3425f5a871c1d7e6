#pragma once

#include <map>
#include <optional>
#include <string>

namespace host {

// How a run of the game was asked for.
struct Options {
  int width = 540, height = 900;  // pixels of the window
  std::string resourceFolder;     // default: the content that was built beside the program
  std::string runFolder;          // this player's files; "": a new folder, gone at the end
  std::string serverUrl;          // without a "/" at its end; "": the host starts one
  std::optional<int> clock;       // a fixed time at the start, in seconds since 1970: such runs repeat
  std::map<std::string, std::string> settings;  // of "config.xml", over those that the host writes
};

extern const char* const kOptionsHelp;

// Takes the options off the front of the arguments; `argv` and `argc` keep the rest. None when one is wrong,
// after saying so, or when help is asked for.
std::optional<Options> TakeOptions(int& argc, char**& argv);

// The folder of the program, with "/" at its end.
std::string GetProgramFolder();

}  // namespace host
