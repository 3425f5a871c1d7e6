#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>

namespace content {

// Something wrong in a source file, told so that its writer finds the place.
class Problem : public std::runtime_error {
 public:
  explicit Problem(const std::string& what) : std::runtime_error(what) {}
  Problem(const std::filesystem::path& file, int line, const std::string& what)
      : std::runtime_error(file.string() + (line > 0 ? ":" + std::to_string(line) : "") + ": " + what) {}
};

}  // namespace content
