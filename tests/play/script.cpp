/*
 * Reads a script file and turns its lines into calls on a Player. ReadRuns goes through the file
 * first and splits it into runs, each with its options and its range of lines; RunScript then
 * reads the file again and hands the lines of one run to RunStep. Step takes a line apart word by
 * word, so the order of the calls on it is the order of the words. A Fault is a message and an
 * empty one means success, so the first step that fails ends its run.
 */
#include "tests/play/script.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iomanip>
#include <set>
#include <sstream>

#include "engine/base/director.h"
#include "tests/play/album.h"
#include "tests/play/pilot.h"

namespace play {

const char* const kScriptHelp =
    R"(Steps, one a line; seconds are the game's own. The game starts with the first of them.
  tap NAME|"TEXT" [SECONDS]       as soon as it can be touched
  tap X Y                         a point of the window, without its black bars, counted from the lower left corner
  drag NAME DX DY [SECONDS]       from its middle
  press X Y, move X Y [SECONDS], release
  type "TEXT", return, back
  see NAME|"TEXT" [SECONDS]       wait until it is there
  lose NAME|"TEXT" [SECONDS]      wait until it is gone
  home [SECONDS]                  from the icon to the home page, whatever a new player meets on the way
  follow FOLDER [SECONDS]         from the icon by the hand of the tutorial, to its end; a picture of each step
  page PAGE[/BUTTON]              from the home page: open it and press there, also where no way leads
                                  (in place of --page, which "home" can't lead back from)
  scene TYPE [SECONDS]            wait for lobby, battle, logo, initial, intro, ...
  end [SECONDS]                   wait until the game has ended
  run SECONDS
  fly SECONDS|MOMENT [SECONDS]    steer the ship well, until hit, skill, champion, fall, phase, offer or end
  crash MOMENT [SECONDS]          steer it into whatever hurts
  gallery NAME                    show a scene of tests/gallery instead of the game
  save FILE.png
  texts                           print what can be read
  complete [SCREEN ...]           all runs of the file saved each screen of "GameRes/ui.xml", but for these
  allow "PART OF A LINE"          a problem that is expected from here on
  background, foreground, surface (the last one: lost and made anew)
The first lines may be options, as above; with several such lines the file is played once for each,
and x.png becomes x_1.png, x_2.png:
  options --collector --size 540x810 --language ko
Options further down begin a new part with a new phone; "again" instead goes on with the last one:
  again --clock 1750700000
NAME is a layout's member or a class, also with those around it (MessageBoxUi/btn_1); NAME#2 is the second.
)";

namespace {

constexpr const char *kOptions = "options", *kAgain = "again";

Album album;  // opened before any run has a process of its own

// The words of a line. A quoted one keeps its first quotation mark, so that it can be told from a name.
class Step {
 public:
  explicit Step(const std::string& line) : words_(line) {}

  std::string TakeWord() {
    words_ >> std::ws;
    if (words_.peek() != '"') {
      std::string word;
      words_ >> word;
      // A word that starts with # reads as the end of the line, so a remark may follow a step.
      // "ok_btn#2" is not affected.
      return word.starts_with('#') ? "" : word;
    }
    std::string text;
    words_ >> std::quoted(text);
    // Both marks are put back, since ScreenView::Find tells text from a name by the first and cuts
    // off the last.
    return '"' + text + '"';
  }
  std::string TakeText() {
    std::string word = TakeWord();
    return word.starts_with('"') ? word.substr(1, word.size() - 2) : word;
  }
  float TakeNumber(float otherwise) {
    float number;
    auto before = words_.tellg();
    if (words_ >> number) return number;
    // A failed read would block everything after it, so the stream is cleared and set back; the
    // word that was no number can still be taken.
    words_.clear();
    words_.seekg(before);
    return otherwise;
  }
  engine::Vec2 TakePoint() {
    // x is taken before y, and a missing coordinate becomes 0.
    float x = TakeNumber(0);
    return {x, TakeNumber(0)};
  }
  // Tells "tap 270 200" from "tap ok_btn" and takes nothing but the blanks.
  bool IsNumberNext() { return std::isdigit((words_ >> std::ws).peek()); }

 private:
  std::istringstream words_;
};

Fault PrintTexts(const Player& player) {
  for (const std::string& text : player.GetTexts()) std::printf("%s\n", text.c_str());
  return "";
}

// "a/home.png" of the second run is "a/home_2.png".
std::string NumberPicture(const std::string& path, int run) {
  // Without a dot rfind gives npos, which the size caps, so "home" becomes "home_2".
  const size_t end = std::min(path.rfind('.'), path.size());
  return run == 0 ? path : path.substr(0, end) + "_" + std::to_string(run) + path.substr(end);
}

Fault SavePicture(Player& player, const std::string& path) {
  // What is seen goes into the album with each picture; CheckAlbum later asks it which screens are
  // missing.
  album.AddWhatIsSeen();
  return player.SavePicture(path);
}

Fault CheckAlbum(Step& step) {
  std::set<std::string> missing = album.FindMissing();
  // The screens named in the step are excused.
  for (std::string name; !(name = step.TakeWord()).empty();) missing.erase(name);
  Fault fault;
  for (const std::string& screen : missing) fault += "There is no picture of " + screen + "\n";
  return fault;
}

Fault RunStep(Player& player, Step step, int run) {
  const float patience = Player::kPatience;
  std::string verb = step.TakeWord();
  // Blank lines and remarks do nothing, and ReadRuns has already dealt with the option lines
  // inside a run's range.
  if (verb.empty() || verb == kOptions || verb == kAgain) return "";
  if (verb == "allow") return player.Allow(step.TakeText()), "";
  // The first step that needs the game starts it. "allow" has returned before this, so it can also
  // cover problems of the start, and "gallery" does without the game.
  if (verb != "gallery" && !engine::Director::Get().GetApplication()) {
    Fault fault = player.StartGame();
    if (!fault.empty()) return fault;
  }
  // Points and names share the verb, so this must be asked before a name is taken; otherwise the
  // first number would be read as one.
  if (verb == "tap" && step.IsNumberNext()) return player.TapAt(step.TakePoint());
  if (verb == "press") return player.Press(step.TakePoint());
  if (verb == "release") return player.Release();
  if (verb == "return") return player.PressReturn();
  if (verb == "back") return player.PressBack();
  if (verb == "type") return player.Type(step.TakeText());
  if (verb == "run") return player.Run(step.TakeNumber(0));
  if (verb == "fly" && step.IsNumberNext()) return Pilot(player).Fly(step.TakeNumber(0));
  if (verb == "save") return SavePicture(player, NumberPicture(step.TakeText(), run));
  if (verb == "complete") return CheckAlbum(step);
  if (verb == "texts") return PrintTexts(player);
  if (verb == "home") return player.GoHome(step.TakeNumber(60));
  if (verb == "end") return player.WaitForEnd(step.TakeNumber(patience));
  if (verb == "background") return engine::Director::Get().EnterBackground(), "";
  if (verb == "foreground") return engine::Director::Get().EnterForeground(), "";
  if (verb == "surface") return player.GetPhone().RenewSurface() ? "" : "No new surface";
  if (verb == "move") {
    // Taken in a statement of its own, because C++ doesn't fix the order in which arguments are
    // evaluated and the seconds stand after the point.
    engine::Vec2 point = step.TakePoint();
    return player.MoveTo(point, step.TakeNumber(0));
  }
  // The remaining steps all begin with a name. A misspelt verb ends here if nothing follows it,
  // else at the last line.
  std::string name = step.TakeWord();
  if (name.empty()) return "Can't understand the step " + verb;
  if (verb == "tap") return player.Tap(name, step.TakeNumber(patience));
  if (verb == "see") return player.WaitToSee(name, step.TakeNumber(patience));
  if (verb == "lose") return player.WaitToLose(name, step.TakeNumber(patience));
  if (verb == "scene") return player.WaitForScene(name, step.TakeNumber(patience));
  if (verb == "gallery") return player.ShowGallery(name);
  if (verb == "fly" || verb == "crash") {
    Pilot pilot(player);
    // "fly" and "crash" differ only in this; both give up after 60 seconds unless the step says
    // otherwise.
    pilot.SetReckless(verb == "crash");
    return pilot.FlyUntil(name, step.TakeNumber(60));
  }
  if (verb == "follow")
    return player.FollowTutorial(run == 0 ? name : name + "_" + std::to_string(run), nullptr,
                                 step.TakeNumber(120));
  if (verb == "page") return player.GetPhone().OpenPage(name), "";
  if (verb == "drag") {
    engine::Vec2 by = step.TakePoint();
    return player.DragFrom(name, by, step.TakeNumber(0.3f));
  }
  return "Can't understand the step " + verb;
}

}  // namespace

std::vector<Run> ReadRuns(const std::string& path, const host::Options& options) {
  std::vector<Run> runs;
  size_t part = 0;  // its first run
  bool hasSteps = false;
  int number = 0;
  const auto endPart = [&] {
    const bool isAlone = runs.size() - part == 1;
    for (size_t i = part; i < runs.size(); ++i) {
      // A run alone in its part gets 0, so its pictures keep their names; three runs get 1, 2 and
      // 3.
      runs[i].number = isAlone ? 0 : static_cast<int>(i - part) + 1;
      runs[i].last = number;
    }
    part = runs.size();
    hasSteps = false;
  };
  std::ifstream file(path);
  // Counting in the loop header includes the lines that "continue" skips.
  for (std::string line; std::getline(file, line); ++number) {
    Step step(line);
    const std::string verb = step.TakeWord();
    if (verb != kOptions && verb != kAgain) {
      hasSteps = hasSteps || !verb.empty();
      continue;
    }
    // Steps above the first option line make a run with the caller's options.
    if (hasSteps && runs.empty()) runs.push_back({.options = options});
    // Option lines that follow each other stay in one part; only steps between them end it.
    if (hasSteps) endPart();
    std::vector<std::string> words;
    for (std::string word; !(word = step.TakeText()).empty();) words.push_back(word);
    runs.push_back({.options = options, .again = verb == kAgain, .first = number + 1});
    // Each line starts from the caller's options, not from those of the line before. A word left
    // over makes the whole file invalid, and the empty list tells the caller so.
    if (!host::TakeOptions(words, runs.back().options) || !words.empty()) {
      std::fprintf(stderr, "%s: %s\n", path.c_str(), line.c_str());
      return {};
    }
  }
  // A file without option lines is still played once.
  if (runs.empty()) runs.push_back({.options = options});
  endPart();
  return runs;
}

Fault RunScript(Player& player, const std::string& path, const Run& run) {
  std::ifstream file(path);
  if (!file) return "Can't read " + path;
  int number = 0;
  for (std::string line; std::getline(file, line) && number < run.last;) {
    // Earlier lines are read but not played, so that number stays the line's place in the file for
    // the message below.
    if (++number < run.first) continue;
    Fault fault = RunStep(player, Step(line), run.number);
    if (!fault.empty()) return path + ":" + std::to_string(number) + ": " + line + "\n" + fault;
  }
  return "";
}

}  // namespace play
