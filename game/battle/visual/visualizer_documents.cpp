/*
 * Reads visualizer descriptions from XML files and finds them by id; the map holds mere handles
 * into the documents, so both are kept and cleared together.
 */
#include "game/battle/visual/visualizer_documents.h"

#include "game/app/util_file.h"

void VisualizerDocuments::Load(const std::string& name) {
  auto document = std::make_unique<pugi::xml_document>();
  Util::LoadXmlDoc("GameRes/" + name + ".xml", *document);
  for (const pugi::xml_node element : document->child("root").child("visualizer_list").children("visualizer"))
    visualizers_[element.attribute("id").value()] = element;
  // The handles point into this document's memory. Moving the unique_ptr leaves the document at
  // its address, so they stay valid.
  documents_.push_back(std::move(document));
}

void VisualizerDocuments::Clear() {
  visualizers_.clear();
  documents_.clear();
}

pugi::xml_node VisualizerDocuments::Find(const std::string& id) const {
  const auto found = visualizers_.find(id);
  return found == visualizers_.end() ? pugi::xml_node() : found->second;
}

std::vector<std::string> VisualizerDocuments::GetIds() const {
  std::vector<std::string> ids;
  for (const auto& [id, element] : visualizers_) ids.push_back(id);
  return ids;
}
