/*
 * Reads XML files and expands them into plain XML, filling in names from nested scopes. Each file
 * is parsed once and kept. ExpandElement decides what an element means and hands loops and parts
 * to their own methods, which make an inner scope and come back through ExpandChildren. A chain of
 * the parts being filled in, one for each thread, lets a part take in what its user wrote inside
 * it and lets messages name that user.
 */
#include "content/tool/source.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <fstream>
#include <sstream>
#include <utility>
#include <vector>

#include "content/tool/languages.h"
#include "content/tool/problem.h"

namespace content {
namespace {

int LineAt(const std::string& text, ptrdiff_t offset) {
  if (offset < 0) return 0;
  const auto end = text.begin() + std::min<ptrdiff_t>(offset, static_cast<ptrdiff_t>(text.size()));
  return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

// "1..9", or words.
std::vector<std::string> ToList(const std::string& text) {
  // "1..3 x" gives 1, 2, 3 and x. A range that runs backwards, such as "3..1", gives nothing.
  std::vector<std::string> list;
  std::istringstream words(text);
  for (std::string word; words >> word;) {
    const size_t dots = word.find("..");
    if (dots == std::string::npos) {
      list.push_back(word);
      continue;
    }
    const int last = std::atoi(word.c_str() + dots + 2);
    for (int i = std::atoi(word.c_str()); i <= last; ++i) list.push_back(std::to_string(i));
  }
  return list;
}

// Names inside one drawing (gradients, clips) must differ between two uses of a part: {uid} does.
std::string InnerUid(const Scope& scope, int number) {
  // Builds on the uid around it, so loops within loops stay apart: round 3 inside "u_0" is
  // "u_0_3".
  const std::string* outer = scope.Find("uid");
  return (outer != nullptr ? *outer : "u") + "_" + std::to_string(number);
}

using NamedList = std::pair<std::string, std::vector<std::string>>;

// Of two lists that should be equally long
std::string TellMissing(const NamedList& longer, const NamedList& shorter) {
  // The lists must differ in length, or the index below runs past the end. For x="1 2 3" and y="a
  // b" the place is 2, and the message says that x=3 lacks its y.
  const size_t place = shorter.second.size();
  if (place > longer.second.size()) return TellMissing(shorter, longer);
  return "<each> with " + longer.first + "=" + longer.second[place] + " lacks its " + shorter.first;
}

// What a row or a list doesn't say in some language is empty there: it is told once, not by all that use it.
void FillInLanguages(pugi::xml_node row, Scope& scope) {
  std::string kind;
  for (auto attribute : row.attributes()) {
    // Only texts in the first language count as a sign that the others are due.
    if (!IsTextIn(engine::kLanguages[0], attribute.name(), kind)) continue;
    for (const engine::Language& language : engine::kLanguages) {
      const std::string name = language.folder + kind;
      if (!row.attribute(name.c_str())) scope.Set(name, "");
    }
  }
}

// A <part> that is being filled in, for the place where its file says <inside/>.
struct OpenPart {
  const Source& source;
  pugi::xml_node element;
  Scope& scope;
  const OpenPart* around;
  int depth;
};
// Points at objects on the stack of ExpandPart, which WithOpenPart takes off again, also when a
// Problem is thrown.
thread_local const OpenPart* openPart = nullptr;

class WithOpenPart {
 public:
  explicit WithOpenPart(const OpenPart* part) : before_(std::exchange(openPart, part)) {}
  ~WithOpenPart() { openPart = before_; }

 private:
  const OpenPart* before_;
};

// "file:line", and for a common part also the place that uses it.
std::string TellPlace(const Source& source, pugi::xml_node node) {
  std::string place = source.Path().string() + ":" + std::to_string(source.LineOf(node));
  const OpenPart* user = openPart;
  while (user != nullptr && user->around != nullptr) user = user->around;
  // The outermost part is the one in the file being made. Comparing addresses is enough, as
  // Sources keeps one Source for a path.
  if (user != nullptr && &user->source != &source) {
    place += " (for " + user->source.Path().string() + ":" +
             std::to_string(user->source.LineOf(user->element)) + ")";
  }
  return place;
}

}  // namespace

std::string ReadTextFile(const std::filesystem::path& path) {
  // Binary, so that the bytes stay as they are in the file and offsets into them hold.
  std::ifstream in(path, std::ios::binary);
  if (!in) throw Problem(path, 0, "can't be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

Source::Source(const std::filesystem::path& root, const std::filesystem::path& relative)
    : relative_("content" / relative), text_(ReadTextFile(root / relative)) {
  // The parser reports offsets into this text, so text_ stays as it is for LineOf to count in.
  const auto result = document_.load_buffer(text_.data(), text_.size());
  if (!result) throw Problem(relative_, LineAt(text_, result.offset), result.description());
}

int Source::LineOf(pugi::xml_node node) const {
  return LineAt(text_, node.offset_debug());
}

Sources::Sources(std::filesystem::path root) : root_(std::move(root)) {
  // Read as it stands, without expanding, since expanding needs the palette.
  for (auto colour : Get("art/palette.xml").Root().children()) {
    palette_.Set(colour.attribute("name").value(), colour.attribute("value").value());
  }
  std::string languages;
  // A list with spaces between, as ToList splits it, so that <each> can run over it.
  for (const engine::Language& language : engine::kLanguages) languages += language.folder + std::string(" ");
  palette_.Set("languages", languages);
}

const Source& Sources::Get(const std::filesystem::path& relative) {
  // Held while the file is read, so two threads never load the same one twice. The Source lives
  // behind a pointer, so references to it stay good when the map grows. If reading throws, the
  // empty entry stays and the next call tries again.
  std::lock_guard lock(mutex_);
  auto& file = files_[relative];
  if (!file) file = std::make_unique<Source>(root_, relative);
  return *file;
}

void Sources::ExpandFile(const Source& source, pugi::xml_document& to, Scope& scope, Places* places) {
  pugi::xml_document unused;
  // The root's children are expanded again below, but by then these names are set and <default>
  // leaves them alone.
  for (auto child : source.Root().children("default")) {  // they hold for the root's own attributes, too
    ExpandElement(source, child, unused, scope, places);
  }
  ExpandElement(source, source.Root(), to, scope, places);
}

void Sources::ExpandChildren(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope,
                             Places* places) {
  for (pugi::xml_node child : from.children()) {
    if (child.type() == pugi::node_element) {
      ExpandElement(source, child, to, scope, places);
    } else if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) {
      try {
        // CDATA ends up as ordinary text, too.
        to.append_child(pugi::node_pcdata).set_value(FillIn(child.value(), scope).c_str());
      } catch (const Problem& problem) {
        throw Problem(source.Path(), source.LineOf(child), problem.what());
      }
    }
  }
}

void Sources::ExpandElement(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope,
                            Places* places) {
  const std::string name = from.name();
  auto fill = [&](const char* text) {
    try {
      return FillIn(text, scope);
    } catch (const Problem& problem) {
      throw Problem(source.Path(), source.LineOf(from), problem.what());
    }
  };
  // Comes before all else: where the condition is false, nothing else of the element is filled in,
  // so it may use names that exist only when the condition holds.
  if (auto condition = from.attribute("if"); condition && !IsTrue(fill(condition.value()))) return;
  if (name == "each") return ExpandEach(source, from, to, scope, places);
  if (name == "part") return ExpandPart(source, from, to, scope, places);
  if (name == "inside" && openPart != nullptr) {
    const OpenPart* part = openPart;
    // What the user wrote belongs to the user's file and scope. While it is expanded, the part
    // around the user is the open one, so an <inside/> in it means that part and not this one
    // again.
    const WithOpenPart around(part->around);
    return ExpandChildren(part->source, part->element, to, part->scope, places);
  }
  // Ordinary elements open no scope, so a name set inside a <g> still holds after it, up to the
  // end of the loop, part or file.
  if (name == "set" || name == "default") {
    for (auto attribute : from.attributes()) {
      if (std::strcmp(attribute.name(), "if") == 0) continue;
      if (name == "default" && scope.Find(attribute.name()) != nullptr) continue;
      scope.Set(attribute.name(), fill(attribute.value()));
    }
    return;
  }
  if (name == "field") {  // an element whose name is computed
    pugi::xml_node field = to.append_child(fill(from.attribute("name").value()).c_str());
    if (auto value = from.attribute("value")) field.text().set(fill(value.value()).c_str());
    // Keyed by the node's address in the document that is made, so the entries mean something only
    // as long as that document lives.
    if (places != nullptr) (*places)[field.internal_object()] = TellPlace(source, from);
    return ExpandChildren(source, from, field, scope, places);
  }
  pugi::xml_node made = to.append_child(name.c_str());
  if (places != nullptr) (*places)[made.internal_object()] = TellPlace(source, from);
  for (auto attribute : from.attributes()) {
    if (std::strcmp(attribute.name(), "if") == 0 || std::strcmp(attribute.name(), "row") == 0) continue;
    made.append_attribute(attribute.name()).set_value(fill(attribute.value()).c_str());
  }
  if (from.attribute("row").as_bool()) {  // everything that the row around it says
    // Walks outwards to the nearest row. A part that doesn't inherit has only the palette around
    // it, so the search ends there without finding its user's row.
    const Scope* row = &scope;
    while (row != nullptr && !row->Own().contains("is_row")) row = row->Outer();
    if (row == nullptr)
      throw Problem(source.Path(), source.LineOf(from), "there is no <each rows=...> around this");
    for (const auto& [key, value] : row->Own()) {
      // Attributes written on the element itself win over the row's. Names that a <set> added
      // straight to the row's scope are copied as well.
      if (key != "is_row" && key != "uid" && !made.attribute(key.c_str())) {
        made.append_attribute(key.c_str()).set_value(value.c_str());
      }
    }
  }
  ExpandChildren(source, from, made, scope, places);
}

void Sources::ForEachRow(const std::string& file, const Scope& scope,
                         const std::function<void(Scope&)>& step) {
  pugi::xml_document list;
  // The list sees the palette but not the names of the place that uses it, so it reads the same
  // everywhere.
  Scope listScope(&palette_);
  ExpandFile(Get(file), list, listScope);
  int count = 0;
  for (auto row : list.document_element().children()) {
    Scope inner(&scope);
    inner.Set("uid", InnerUid(scope, count++));
    inner.Set("is_row", "1");
    // Set after uid and is_row, so a row that has attributes of those names replaces them.
    for (auto attribute : row.attributes()) inner.Set(attribute.name(), attribute.value());
    FillInLanguages(row, inner);
    step(inner);
  }
}

void Sources::ExpandEach(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope,
                         Places* places) {
  if (auto rows = from.attribute("rows")) {
    ForEachRow(rows.value(), scope, [&](Scope& row) { ExpandChildren(source, from, to, row, places); });
    return;
  }
  std::vector<NamedList> lists;
  // The lists run side by side: x="1..3" y="a b c" makes three rounds, the first with x=1 and y=a.
  // Each list is held against the first one, and with no lists there are no rounds.
  for (auto attribute : from.attributes()) {
    if (std::strcmp(attribute.name(), "if") == 0) continue;
    lists.emplace_back(attribute.name(), ToList(FillIn(attribute.value(), scope)));
    if (lists.back().second.size() != lists.front().second.size()) {
      throw Problem(source.Path(), source.LineOf(from), TellMissing(lists.front(), lists.back()));
    }
  }
  for (size_t i = 0; !lists.empty() && i < lists.front().second.size(); ++i) {
    Scope inner(&scope);
    inner.Set("uid", InnerUid(scope, static_cast<int>(i)));
    for (const auto& [name, list] : lists) inner.Set(name, list[i]);
    FillInLanguages(from, inner);
    ExpandChildren(source, from, to, inner, places);
  }
}

void Sources::ExpandPart(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope,
                         Places* places) {
  const OpenPart open{source, from, scope, openPart, openPart != nullptr ? openPart->depth + 1 : 0};
  const Source* part = nullptr;
  std::map<std::string, std::string> values;
  try {
    // Filled in with the user's names before the inner scope exists, so x="{x}" hands on the
    // user's own x.
    for (auto attribute : from.attributes()) values[attribute.name()] = FillIn(attribute.value(), scope);
    std::string src = values["src"];
    // A part that uses itself would never end, so it is stopped here: the outermost has depth 0,
    // and depth 21 throws.
    if (src.empty() || open.depth > 20) throw Problem("<part> needs a src that ends");
    // A bare name is a drawing: "button" means art/button.svg. With a dot in it, it is taken as a
    // path.
    if (src.find('.') == std::string::npos) src = "art/" + src + ".svg";
    part = &Get(src);
  } catch (const Problem& problem) {
    throw Problem(source.Path(), source.LineOf(from), problem.what());
  }
  values.erase("src");

  const bool inherits = from.attribute("inherit").as_bool() || part->Root().attribute("inherit").as_bool();
  // Without `inherit` a part sees just the palette, the three names below and its own attributes,
  // so names of its user can't change it by accident. The attributes are set last and win.
  Scope inner(inherits ? &scope : &palette_);
  for (const char* known : {"shape", "tall", "lang"}) {  // of the file that is made, as README.md tells
    if (const std::string* value = scope.Find(known)) inner.Set(known, *value);
  }
  for (auto& [name, value] : values) inner.Set(name, std::move(value));
  // The element's offset in its file tells two uses apart, and the outer uid tells the rounds of a
  // loop apart: at offset 120 within "u_2" it is "u_2_120".
  inner.Set("uid", InnerUid(scope, static_cast<int>(from.offset_debug())));
  const WithOpenPart inside(&open);
  // Only the children of the part's root are taken over; the root element itself is left out.
  ExpandChildren(*part, part->Root(), to, inner, places);
}

}  // namespace content
