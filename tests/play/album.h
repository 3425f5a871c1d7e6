#pragma once

#include <cstdio>
#include <memory>
#include <set>
#include <string>

namespace play {

// Of which screens there are saved pictures. All runs of a file share it, though each is a process of its
// own.
class Album {
 public:
  void AddWhatIsSeen();
  // The screens of "GameRes/ui.xml" of which there is no picture yet.
  std::set<std::string> FindMissing();

 private:
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> names_{std::tmpfile(), std::fclose};
};

}  // namespace play
