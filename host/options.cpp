/*
 * Reads the command line into Options and finds the program's folder. The vector form walks over
 * the leading words that start with two dashes, handles the switches and the battle's values
 * itself and passes options with one value to SetOption. Only when all are understood does it
 * remove them; the argc form wraps it for a main function.
 */
#include "host/options.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/storage/languages.h"

namespace host {

const char* const kOptionsHelp =
    "  --size WIDTHxHEIGHT   pixels of the window (540x900)\n"
    "  --resources FOLDER    the built content\n"
    "  --run FOLDER          where this player's files lie\n"
    "  --server URL          the game server; without it one is started\n"
    "  --clock SECONDS       a fixed time at the start, since 1970; without a window it is always fixed\n"
    "  --language CODE       as a phone names it: en, ko, ...\n"
    "  --collector           begin as somebody who has everything, in a folder of his own\n"
    "  --tutorial            lead a new player through the lobby, as a window does\n"
    "  --news                have news with pictures, as a window does from the second start on\n"
    "  --page PAGE[/BUTTON]  open this page as soon as the home page stands, and press a button there\n"
    "  --battle [NAME=VALUE ...]  test battles without server and login; with values the first one begins "
    "at\n"
    "                        once (phase=1 character_no=2 use_item1=true seed=7)\n"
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
  } else if (name == "--language") {
    options.language = value;
    // A code counts only if the language found carries exactly the same one.
    return engine::FindLanguage(value).code == value;
  } else if (name == "--page") {
    options.page = value;
  } else if (name == "--size") {
    char end;
    // The extra %c catches trailing text: "540x900" fills two fields and passes, "540x900px" fills
    // three and fails.
    return std::sscanf(value.c_str(), "%dx%d%c", &options.width, &options.height, &end) == 2 &&
           options.width > 0 && options.height > 0;
  } else if (name == "--set") {
    size_t equals = value.find('=');
    // The name must not be empty, but the value may be, and only the first equals sign divides:
    // "a=b=c" sets a to "b=c".
    if (equals == 0 || equals == std::string::npos) return false;
    options.settings[value.substr(0, equals)] = value.substr(equals + 1);
  } else {
    return false;
  }
  return true;
}

// NAME=VALUE, and no file's name
bool IsValue(const std::string& word) {
  const size_t equals = word.find('=');
  // A dash, slash or dot before the equals sign rules a word out: "phase=1" is a value, "dir/a=1"
  // is not.
  return equals != std::string::npos && word.find_first_of("-/.") > equals;
}

}  // namespace

bool TakeOptions(std::vector<std::string>& words, Options& options) {
  auto word = words.begin();
  while (word != words.end() && word->starts_with("--")) {
    const std::string& name = *word++;
    if (name == "--help") return false;
    if (name == "--battle") {
      // Without values the string stays empty but present, which still asks for test battles.
      options.battle.emplace();
      for (; word != words.end() && IsValue(*word); ++word) *options.battle += *word + " ";
    } else if (name == "--collector") {
      options.collector = true;
    } else if (name == "--tutorial") {
      options.tutorial = true;
    } else if (name == "--news") {
      options.news = true;
    } else if (word == words.end() || !SetOption(options, name, *word++)) {
      std::fprintf(stderr, "Can't understand %s\n", name.c_str());
      return false;
    }
  }
  words.erase(words.begin(), word);
  return true;
}

std::optional<Options> TakeOptions(int& argc, char**& argv) {
  Options options;
  options.resourceFolder = GetProgramFolder() + "../content";
  std::vector<std::string> words(argv + 1, argv + argc);
  if (!TakeOptions(words, options)) return std::nullopt;
  // With argc 5 and two words left, argv moves on by 3 and argc becomes 2, so argv[0] is then the
  // first word left and no longer the program.
  argv += argc - words.size();
  argc = static_cast<int>(words.size());
  return options;
}

std::string GetProgramFolder() {
  // The link names the running program itself, so the working directory plays no part.
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/";
}

}  // namespace host
