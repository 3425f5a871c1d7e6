/*
 * Maps a request for a PNG picture to an existing file under the folder, and refuses paths that
 * contain "..".
 */
#include "server/pictures.h"

namespace loopback {

std::filesystem::path Pictures::Find(const std::string& path) const {
  constexpr std::string_view kPrefix = "/pictures/";
  if (!path.starts_with(kPrefix) || !path.ends_with(".png") || path.find("..") != std::string::npos)
    return {};
  const std::filesystem::path file = folder_ / path.substr(kPrefix.size());
  std::error_code error;
  return std::filesystem::is_regular_file(file, error) ? file : std::filesystem::path();
}

}  // namespace loopback
