#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace content {

// One thing that the build makes: a picture, an atlas, a sound, a table.
struct Product {
  std::string place;               // where its description stands, for messages
  std::vector<std::string> files;  // what it becomes, relative to the resource folder

  // Everything that decides what the files hold, as text: they are made again only when it changes.
  std::function<std::string()> recipe;
  // Writes the files below `out`. Called after recipe, on the same thread.
  std::function<void(const std::filesystem::path& out)> make;
};

}  // namespace content
