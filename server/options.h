#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace loopback {

struct Options {
  int port = 0;                   // 0: a free one
  std::filesystem::path content;  // the game's resource folder, with "GameRes" in it
  std::filesystem::path players;  // the file of the players; empty: they are forgotten at the end
  std::filesystem::path packs;    // resource packs and their list; empty: no packs
  std::optional<int> clock;       // a fixed time in seconds since 1970
  std::optional<unsigned> seed;   // the same seed gives the same cards

  std::string binaryVersion = "1.0";
  int todayCards = 3;      // with none, the home page shows no popup about them
  bool tutorial = false;   // whether new players are led through the lobby
  bool collector = false;  // whether new players have everything
  bool news = false;       // whether the publisher has news with pictures
};

}  // namespace loopback
