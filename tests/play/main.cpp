// Plays the steps of a file without a window: ./play --headless FILE.
#include <cstdio>

#include "tests/play/script.h"

int main(int argc, char** argv) {
  auto options = host::TakeOptions(argc, argv);
  if (!options || argc != 1) {
    std::fprintf(stderr, "play_script [options] FILE\n%s%s", host::kOptionsHelp, play::kScriptHelp);
    return 2;
  }
  auto player = play::Player::Begin(*options);
  if (!player) return 1;
  play::Fault fault = play::RunScript(*player, argv[0]);
  if (fault.empty()) return 0;
  const char* kPicture = "build/pictures/fault.png";
  bool isSaved = player->SavePicture(kPicture).empty();
  std::fprintf(stderr, "%s\nIt could be seen%s%s:\n", fault.c_str(), isSaved ? ", also in " : "",
               isSaved ? kPicture : "");
  for (const std::string& text : player->GetTexts()) std::fprintf(stderr, "  %s\n", text.c_str());
  return 1;
}
