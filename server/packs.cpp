/*
 * Serves a folder of resource packs in two steps. GetList reads the list from the disk at each
 * call and gives its links an address on this server; Find later turns the path of such an address
 * back into a file. Both rely on the same prefix.
 */
#include "server/packs.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

namespace loopback {
namespace {

constexpr std::string_view kPrefix = "/packs/";

// Graphics\Battle in version 2.5 is Graphics-Battle-2-5.pak
std::string FileNameOf(std::string path, const std::string& majorVersion, const std::string& minorVersion) {
  std::replace_if(
      path.begin(), path.end(), [](char letter) { return letter == '\\' || letter == '/'; }, '-');
  return path + "-" + majorVersion + "-" + minorVersion + ".pak";
}

}  // namespace

std::string Packs::GetList(const std::string& address) const {
  pugi::xml_document list;
  if (folder_.empty() || !list.load_file((folder_ / "resource_config.xml").c_str())) {
    // Without a folder or a readable list the client still gets a well-formed list, just one
    // without links.
    return "<root major_ver=\"1\"/>";
  }
  pugi::xml_node root = list.child("root");
  for (pugi::xml_node link : root.children("link")) {
    std::string name = FileNameOf(link.attribute("path").value(), root.attribute("major_ver").value(),
                                  link.attribute("minor_ver").value());
    // Removed first, so that a "url" already in the list doesn't stand beside the new one.
    link.remove_attribute("url");
    link.append_attribute("url") = (address + std::string(kPrefix) + name).c_str();
  }
  std::stringstream text;
  list.save(text);
  return text.str();
}

std::filesystem::path Packs::Find(const std::string& path) const {
  if (folder_.empty() || !path.starts_with(kPrefix)) return {};
  std::string name = path.substr(kPrefix.size());
  // Without separators the name stays a single part directly under the folder.
  if (!name.ends_with(".pak") || name.find_first_of("/\\") != std::string::npos) return {};
  std::error_code error;
  return std::filesystem::is_regular_file(folder_ / name, error) ? folder_ / name : std::filesystem::path();
}

}  // namespace loopback
