#pragma once

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

// The visualizers of the loaded files. Of two with one id the later one counts.
class VisualizerDocuments {
 public:
  void Load(const std::string& name);  // "GameRes/" + name + ".xml"
  void Clear();

  pugi::xml_node Find(const std::string& id) const;  // an empty one when there is none
  std::vector<std::string> GetIds() const;

 private:
  std::vector<std::unique_ptr<pugi::xml_document>> documents_;
  std::map<std::string, pugi::xml_node> visualizers_;
};
