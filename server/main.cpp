// vantor_server: the game server of this computer.

#include <poll.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "server/server.h"

namespace {

constexpr char kUsage[] =
    "vantor_server [options]\n"
    "  --port N          the port on 127.0.0.1; 0, the default, takes a free one\n"
    "  --content FOLDER  the game's resources, with GameRes in it\n"
    "  --players FILE    where the players are kept\n"
    "  --packs FOLDER    resource packs and their list\n"
    "  --clock SECONDS   a fixed time in seconds since 1970\n"
    "  --seed N          the same seed gives the same luck\n"
    "  --tutorial        lead new players through the lobby\n"
    "  --collector       give new players everything\n"
    "  --news            have news with pictures\n"
    "  --with-stdin      end when the standard input closes\n"
    "It prints the line \"port N\" once it can be asked, and ends on SIGTERM.\n";

// The type that a signal handler may write while the main loop reads it.
volatile std::sig_atomic_t hasToEnd = 0;

void End(int) {
  hasToEnd = 1;
}

// Returns when a signal came, or the starter has gone.
void WaitForEnd(bool withStdin) {
  while (!hasToEnd) {
    pollfd input = {STDIN_FILENO, POLLIN, 0};
    // Without stdin, poll watches nothing and merely sleeps. A timeout or an interrupting signal
    // leads back to the flag, which is thus looked at at least every 200 ms while no input comes.
    if (poll(&input, withStdin ? 1 : 0, 200) <= 0) continue;
    char ignored[256];
    // What arrives is thrown away; only the end of the input or an error counts.
    if (read(STDIN_FILENO, ignored, sizeof(ignored)) <= 0) return;
  }
}

}  // namespace

int main(int count, char** arguments) {
  loopback::Options options;
  bool withStdin = false;
  for (int i = 1; i < count; ++i) {
    std::string_view name = arguments[i];
    if (name == "--tutorial") {
      options.tutorial = true;
      continue;
    }
    if (name == "--collector") {
      options.collector = true;
      continue;
    }
    if (name == "--news") {
      options.news = true;
      continue;
    }
    if (name == "--with-stdin") {
      withStdin = true;
      continue;
    }
    // The remaining options take the next argument as their value. If there is none, the null
    // value falls through to the usage text, as an unknown name does.
    const char* value = i + 1 < count ? arguments[++i] : nullptr;
    if (value && name == "--port") {
      options.port = std::atoi(value);
    } else if (value && name == "--content") {
      options.content = value;
    } else if (value && name == "--players") {
      options.players = value;
    } else if (value && name == "--packs") {
      options.packs = value;
    } else if (value && name == "--clock") {
      options.clock = std::atoi(value);
    } else if (value && name == "--seed") {
      options.seed = static_cast<unsigned>(std::atoi(value));
    } else {
      std::fputs(kUsage, stderr);
      return 2;
    }
  }

  // Set before the server starts, so a signal during the start is kept in the flag and ends the
  // wait at once.
  std::signal(SIGTERM, End);
  std::signal(SIGINT, End);
  loopback::Server server(options);
  if (!server.Start()) {
    std::fprintf(stderr, "server: port %d can't be used\n", options.port);
    return 1;
  }
  // Asks the server for its port, since the option may be 0 for a free one.
  std::printf("port %d\n", server.GetPort());
  // Output into a pipe is buffered, so without the flush a starter could wait for this line in
  // vain.
  std::fflush(stdout);
  WaitForEnd(withStdin);
  server.Stop();
  return 0;
}
