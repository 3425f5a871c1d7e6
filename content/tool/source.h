#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <pugixml.hpp>
#include <string>
#include <unordered_map>

#include "content/tool/expression.h"

namespace content {

// An XML file under content/, and where its elements stand in it.
class Source {
 public:
  Source(const std::filesystem::path& root, const std::filesystem::path& relative);

  const std::filesystem::path& Path() const { return relative_; }
  pugi::xml_node Root() const { return document_.document_element(); }
  int LineOf(pugi::xml_node node) const;

 private:
  std::filesystem::path relative_;
  std::string text_;
  pugi::xml_document document_;
};

// "file:line" of elements that Sources has written, for those who must tell of them later.
using Places = std::unordered_map<const void*, std::string>;

// All XML sources, and the few elements with which they save words (see README.md):
//   <each NAME="1..9" ...>  <each rows="file.xml">  <part src="..." ...>  <inside/>  <set NAME="..."/>
//   <default NAME="..."/> <field name="..." value="..."/>
// and the attribute if="...".
class Sources {
 public:
  explicit Sources(std::filesystem::path root);

  const std::filesystem::path& Root() const { return root_; }
  const Source& Get(const std::filesystem::path& relative);  // may be called from any thread
  const Scope& Palette() const { return palette_; }

  // Appends the element's children to `to` with everything filled in. `scope` takes what they set.
  void ExpandChildren(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope,
                      Places* places = nullptr);
  // The same for a whole file: its root element with attributes and children.
  void ExpandFile(const Source& source, pugi::xml_document& to, Scope& scope, Places* places = nullptr);
  // Calls step with the attributes of each row of a file, as <each rows="..."> does.
  void ForEachRow(const std::string& file, const Scope& scope, const std::function<void(Scope&)>& step);

 private:
  void ExpandElement(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope,
                     Places* places);
  void ExpandEach(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope, Places* places);
  void ExpandPart(const Source& source, pugi::xml_node from, pugi::xml_node to, Scope& scope, Places* places);

  std::filesystem::path root_;
  std::mutex mutex_;
  std::map<std::filesystem::path, std::unique_ptr<Source>> files_;
  Scope palette_;
};

std::string ReadTextFile(const std::filesystem::path& path);

}  // namespace content
