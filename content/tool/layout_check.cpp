/*
 * Turns the reader's complaints about lines of the generated layout into complaints about places
 * in the sources. CheckLayout lists the places in document order, gives each line of the text the
 * place of the element last begun, and swaps the line number in each message for that place. Its
 * own search for Korean pictures runs last, as those messages carry their places already.
 */
#include "content/tool/layout_check.h"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <sstream>

#include "engine/layout/layout_reader.h"

namespace content {
namespace {

void CollectPlaces(const pugi::xml_node& node, const Places& places, std::vector<std::string>& found) {
  auto place = places.find(node.internal_object());
  // An unknown place still takes an entry, or the later ones would shift against the lines.
  found.push_back(place != places.end() ? place->second : "");
  for (const pugi::xml_node& child : node.children()) CollectPlaces(child, places, found);
}

// Without a word about its language, a picture with words is Korean for everybody.
void FindKoreanForAll(const pugi::xml_node& node, const Places& places, std::vector<std::string>& mistakes) {
  // A keys element is judged by the language attribute of its parent.
  const bool isKeys = std::strcmp(node.name(), "keys") == 0;
  const bool tellsLanguage = (isKeys ? node.parent() : node).attribute("language");
  for (const pugi::xml_attribute& attribute : node.attributes()) {
    if (tellsLanguage || !std::strstr(attribute.value(), "/kor/")) continue;
    const auto place = places.find(node.internal_object());
    mistakes.push_back((place != places.end() ? place->second : "") + ": <" + node.name() +
                       "> shows words and needs language=\"true\"");
    break;
  }
  for (const pugi::xml_node& child : node.children()) FindKoreanForAll(child, places, mistakes);
}

}  // namespace

std::vector<std::string> CheckLayout(const std::string& text, const pugi::xml_document& document,
                                     const Places& places) {
  std::vector<std::string> mistakes = engine::InspectLayout(text, nullptr);

  // Lines are counted from 1, so entry 0 is a filler.
  std::vector<std::string> elements, lines{""};
  CollectPlaces(document.document_element(), places, elements);
  std::istringstream stream(text);
  size_t next = 0;
  for (std::string line; std::getline(stream, line);) {
    size_t start = line.find('<');
    // A closing tag has a slash here instead of a letter, so it uses up no element and its line
    // repeats the place before.
    bool begins = start != std::string::npos && std::isalpha(static_cast<unsigned char>(line[start + 1]));
    lines.push_back(begins && next < elements.size() ? elements[next++] : lines.back());
  }
  for (std::string& mistake : mistakes) {
    size_t number = std::stoul(mistake.substr(mistake.find(' ')));  // "line 12: what is wrong"
    mistake = lines[std::min(number, lines.size() - 1)] + mistake.substr(mistake.find(':'));
  }
  FindKoreanForAll(document.document_element(), places, mistakes);
  return mistakes;
}

}  // namespace content
