#include "content/tool/layout_check.h"

#include <algorithm>
#include <cctype>
#include <sstream>

#include "engine/layout/layout_reader.h"

namespace content {
namespace {

void CollectPlaces(const pugi::xml_node& node, const Places& places, std::vector<std::string>& found) {
  auto place = places.find(node.internal_object());
  found.push_back(place != places.end() ? place->second : "");
  for (const pugi::xml_node& child : node.children()) CollectPlaces(child, places, found);
}

}  // namespace

std::vector<std::string> CheckLayout(const std::string& text, const pugi::xml_document& document,
                                     const Places& places) {
  std::vector<std::string> mistakes = engine::InspectLayout(text, nullptr);
  if (mistakes.empty()) return mistakes;

  std::vector<std::string> elements, lines{""};
  CollectPlaces(document.document_element(), places, elements);
  std::istringstream stream(text);
  size_t next = 0;
  for (std::string line; std::getline(stream, line);) {
    size_t start = line.find('<');
    bool begins = start != std::string::npos && std::isalpha(static_cast<unsigned char>(line[start + 1]));
    lines.push_back(begins && next < elements.size() ? elements[next++] : lines.back());
  }
  for (std::string& mistake : mistakes) {
    size_t number = std::stoul(mistake.substr(mistake.find(' ')));  // "line 12: what is wrong"
    mistake = lines[std::min(number, lines.size() - 1)] + mistake.substr(mistake.find(':'));
  }
  return mistakes;
}

}  // namespace content
