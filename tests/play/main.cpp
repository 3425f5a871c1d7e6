// Plays the steps of a file without a window: ./play --headless FILE.
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "tests/play/script.h"

namespace {

int Play(const host::Options& options, const std::string& file, int run) {
  auto player = play::Player::Begin(options);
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
int PlayApart(const host::Options& options, const std::string& file, int run) {
  const pid_t child = fork();
  if (child == 0) std::exit(Play(options, file, run));
  int status = 1;
  if (child > 0) waitpid(child, &status, 0);
  if (status != 0) std::fprintf(stderr, "That was run %d of %s\n", run, file.c_str());
  return status == 0 ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  auto options = host::TakeOptions(argc, argv);
  if (!options || argc != 1) {
    std::fprintf(stderr, "play_script [options] FILE\n%s%s", host::kOptionsHelp, play::kScriptHelp);
    return 2;
  }
  const std::vector<host::Options> runs = play::ReadRuns(argv[0], *options);
  if (runs.empty()) return 2;
  if (runs.size() == 1) return Play(runs[0], argv[0], 0);
  int result = 0;
  for (size_t i = 0; i < runs.size() && result == 0; ++i) {
    result = PlayApart(runs[i], argv[0], static_cast<int>(i) + 1);
  }
  return result;
}
