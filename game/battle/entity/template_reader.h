#pragma once

#include <pugixml.hpp>
#include <set>
#include <string>
#include <utility>
#include <vector>

// Reads one element of an entity template. What the element lacks reads as the default, so does everything of
// an element that isn't there; a text in a number's place reads as 0.
class TemplateReader {
 public:
  TemplateReader() = default;
  explicit TemplateReader(pugi::xml_node element) : element_(element) {}

  explicit operator bool() const { return !element_.empty(); }
  std::string GetName() const { return element_.name(); }
  bool Has(const char* name) const { return !Find(name).empty(); }

  int Integer(const char* name, int otherwise = 0) const { return Find(name).as_int(otherwise); }
  float Number(const char* name, float otherwise = 0) const { return Find(name).as_float(otherwise); }
  bool Flag(const char* name, bool otherwise = false) const { return Find(name).as_bool(otherwise); }
  std::string Text(const char* name, const char* otherwise = "") const {
    return Find(name).as_string(otherwise);
  }

  // A length, speed or acceleration of the data's 640 wide window, in points of this one. It is scaled here
  // and nowhere else.
  float Length(const char* name, float otherwise = 0) const;
  // A height that the data counts from the window's upper edge.
  float FromTop(const char* name) const;

  TemplateReader Child(const char* name) const;
  std::vector<TemplateReader> Children(const char* name) const;
  std::vector<TemplateReader> Children() const;

  // For the few who keep an element or hand it on.
  pugi::xml_node GetElement() const { return element_; }

  // Tests learn here which attributes and elements anybody asked for: {"path of the element", "name"}. None
  // ends it.
  using Questions = std::set<std::pair<std::string, std::string>>;
  static void NoteQuestions(Questions* questions);

 private:
  pugi::xml_attribute Find(const char* name) const;
  void Note(const char* name) const;

  pugi::xml_node element_;
};
