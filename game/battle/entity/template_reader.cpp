/*
 * Turns attributes and child elements into values and further readers, and notes each lookup by
 * name while a set for notes is installed. That set is shared by all readers and must outlive its
 * use.
 */
#include "game/battle/entity/template_reader.h"

#include "engine/base/window_size.h"
#include "game/app/common_const.h"

namespace {

TemplateReader::Questions* questions = nullptr;

}  // namespace

// The default is scaled too: with a scale of 2, a missing attribute with a default of 10 reads as
// 20.
float TemplateReader::Length(const char* name, float otherwise) const {
  return Number(name, otherwise) * CommonConst::Get().lengthScale;
}

float TemplateReader::FromTop(const char* name) const {
  return engine::GetWindowSize().height - Length(name);
}

TemplateReader TemplateReader::Child(const char* name) const {
  Note(name);
  return TemplateReader(element_.child(name));
}

std::vector<TemplateReader> TemplateReader::Children(const char* name) const {
  Note(name);
  std::vector<TemplateReader> children;
  for (const pugi::xml_node child : element_.children(name)) children.emplace_back(child);
  return children;
}

std::vector<TemplateReader> TemplateReader::Children() const {
  std::vector<TemplateReader> children;
  for (const pugi::xml_node child : element_.children()) {
    // Comments and plain text are nodes as well, and are passed over.
    if (child.type() != pugi::node_element) continue;
    Note(child.name());
    children.emplace_back(child);
  }
  return children;
}

void TemplateReader::NoteQuestions(Questions* notes) {
  questions = notes;
}

pugi::xml_attribute TemplateReader::Find(const char* name) const {
  Note(name);
  return element_.attribute(name);
}

void TemplateReader::Note(const char* name) const {
  // Questions to an element that isn't there leave no note, as it has no path.
  if (questions && element_) questions->emplace(element_.path(), name);
}
