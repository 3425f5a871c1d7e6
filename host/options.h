#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace host {

// How a run of the game was asked for.
struct Options {
  int width = 540, height = 900;  // pixels of the window
  std::string resourceFolder;     // default: the content that was built beside the program
  std::string runFolder;          // this player's files; "": a new folder, gone at the end
  std::string serverUrl;          // without a "/" at its end; "": the host starts one
  std::optional<int> clock;       // a fixed time at the start, in seconds since 1970: such runs repeat
  std::string language = {};      // "en", "ko", ...; "": the one chosen before, or the system's
  bool collector = false;         // a new player has everything and was greeted today
  bool tutorial = false;          // a new player is led through the lobby
  bool news = false;              // the publisher has news with pictures
  std::string page = {};  // shown as soon as the home page stands: "PAGE", or "PAGE/BUTTON" to press there
  std::optional<std::string> battle;  // "phase=1 seed=7": no game but test battles, without server and login
  std::map<std::string, std::string> settings;  // of "config.xml", over those that the host writes
};

extern const char* const kOptionsHelp;

// Takes the options off the beginning of `words`. False after saying what was not understood.
bool TakeOptions(std::vector<std::string>& words, Options& options);
// A program's own: what is left of argv are the arguments behind the options. None to show the help.
std::optional<Options> TakeOptions(int& argc, char**& argv);

// Where the programs of this build lie, with a "/" at the end.
std::string GetProgramFolder();

}  // namespace host
