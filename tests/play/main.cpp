// Plays the steps of a file without a window: ./play --headless FILE.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>

#include "host/run_folder.h"
#include "tests/play/script.h"

namespace {

// A fault ends with 1 after a picture was tried and the words on the screen were listed, so that
// whoever reads the log can tell where the steps stopped. A player that can't begin gives 1
// without a word from here.
int Play(const play::Run& run, const std::string& file) {
  auto player = play::Player::Begin(run.options);
  if (!player) return 1;
  play::Fault fault = play::RunScript(*player, file, run);
  if (fault.empty()) return 0;
  const char* kPicture = "build/pictures/fault.png";
  bool isSaved = player->SavePicture(kPicture).empty();
  std::fprintf(stderr, "%s\nIt could be seen%s%s:\n", fault.c_str(), isSaved ? ", also in " : "",
               isSaved ? kPicture : "");
  for (const std::string& text : player->GetTexts()) std::fprintf(stderr, "  %s\n", text.c_str());
  return 1;
}

// A process has one phone, so each of several runs has a process of its own.
int PlayApart(const play::Run& run, const std::string& file) {
  const pid_t child = fork();
  // The child has to leave here, or it would go on in the loop of main() and play the later runs
  // too.
  if (child == 0) std::exit(Play(run, file));
  // Starting at 1 makes a fork that failed count as a failed run.
  int status = 1;
  if (child > 0) waitpid(child, &status, 0);
  if (status != 0)
    std::fprintf(stderr, "That was run %d of its steps in %s\n", std::max(1, run.number), file.c_str());
  return status == 0 ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  auto options = host::TakeOptions(argc, argv);
  // What is left after the options has to be the file alone, which then stands in argv[0].
  if (!options || argc != 1) {
    std::fprintf(stderr, "play_script [options] FILE\n%s%s", host::kOptionsHelp, play::kScriptHelp);
    return 2;
  }
  std::vector<play::Run> runs = play::ReadRuns(argv[0], *options);
  if (runs.empty()) return 2;
  if (runs.size() == 1) return Play(runs[0], argv[0]);
  int result = 0;
  std::string folderBefore;
  std::unique_ptr<host::RunFolder> folder;
  for (play::Run& run : runs) {
    // A run that goes on from the one before takes over its folder, which is why folder outlives a
    // single turn of the loop.
    if (run.again) {
      run.options.runFolder = folderBefore;
    } else {
      folder = std::make_unique<host::RunFolder>(run.options);
      folderBefore = run.options.runFolder;
    }
    if ((result = PlayApart(run, argv[0])) != 0) break;
  }
  return result;
}
