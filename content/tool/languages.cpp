/*
 * Finds texts that are given in some languages but not in others. FindMissingTexts walks the tree
 * from the root; for each element the names of its attributes and content_ children are split into
 * language and kind, and a kind that lacks a language gives one message.
 */
#include "content/tool/languages.h"

#include <cctype>
#include <cstring>
#include <map>
#include <set>

namespace content {
namespace {

// Tables may write a text as an element, too: <content_eng>.
constexpr std::string_view kElementPrefix = "content_";

// The languages of each kind of text that an element has.
using Known = std::map<std::string, std::set<std::string>>;

// An empty text counts as absent. If a kind is empty in every language it isn't entered at all,
// and nothing is reported for it.
void Note(const std::string& name, const char* text, Known& known) {
  std::string kind;
  for (const engine::Language& language : engine::kLanguages) {
    if (*text != '\0' && IsTextIn(language, name, kind)) known[kind].insert(language.folder);
  }
}

void FindMissing(const Source& source, pugi::xml_node node, std::vector<std::string>& missing) {
  Known known;
  for (auto attribute : node.attributes()) Note(attribute.name(), attribute.value(), known);
  for (auto child : node.children()) {
    const std::string name = child.name();
    // The text belongs to the parent: content_eng beside an attribute kor="..." fills the same
    // kind.
    if (name.starts_with(kElementPrefix)) Note(name.substr(kElementPrefix.size()), child.text().get(), known);
    FindMissing(source, child, missing);
  }
  // With eng_line and kor_line given, the kind _line is reported as lacking the other languages,
  // each written as the full name to add.
  for (const auto& [kind, languages] : known) {
    std::string lacking;
    for (const engine::Language& language : engine::kLanguages) {
      if (!languages.contains(language.folder)) lacking += " " + (language.folder + kind);
    }
    if (lacking.empty()) continue;
    missing.push_back(source.Path().string() + ":" + std::to_string(source.LineOf(node)) + ": <" +
                      node.name() + "> lacks" + lacking);
  }
}

}  // namespace

bool IsTextIn(const engine::Language& language, const std::string& name, std::string& kind) {
  const size_t length = std::strlen(language.folder);
  // The language must end where the letters end: "eng" and "eng_line" pass, "english" doesn't. For
  // "eng" itself the index reaches the string's closing zero, which is no letter.
  if (!name.starts_with(language.folder) || std::isalpha(name[length])) return false;
  kind = name.substr(length);
  return true;
}

std::vector<std::string> FindMissingTexts(const Source& source) {
  std::vector<std::string> missing;
  FindMissing(source, source.Root(), missing);
  return missing;
}

}  // namespace content
