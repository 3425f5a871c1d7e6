#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/layout/node_loader.h"
#include "engine/layout/timeline_manager.h"
#include "engine/scene/node.h"

namespace engine {

struct LayoutOptions {
  std::optional<Size> parentSize;           // the base of relative values; default: the window
  float speed = 1;                          // divides all times of the sequences
  Ref<TimelineManager>* manager = nullptr;  // filled before the first node is made
};

// Makes the node tree of a layout file (content/LAYOUTS.md tells the format). None when it can't be read. A
// file is parsed once; the result stays in the file cache beside its bytes.
Ref<Node> ReadLayout(const std::string& path, const LayoutOptions& options = {});
Ref<Node> ReadLayoutFromBytes(const std::string& bytes, const LayoutOptions& options = {});

// Turns the picture paths of elements with `language="true"` into those of the player's language.
void SetLayoutPathConverter(std::function<std::string(const std::string&)> converter);

// Plays the sounds that sequences name.
void SetLayoutSoundPlayer(std::function<void(const std::string&)> player);

// What a layout names, without making it: for the content checker and the tests.
struct LayoutNames {
  struct Entry {
    std::string name, className;  // member or selector, and the class of the node that has it
    int line = 0;
  };
  std::string rootClass;
  std::vector<Entry> nodes, members, selectors;  // of nodes the class is the name
  std::vector<std::string> sequences, files, fonts;
  std::vector<std::string> pictures;  // paths; a property list with "#" and the frame's name
};
// Gives the mistakes found, each with its line; empty when the text is right.
std::vector<std::string> InspectLayout(const std::string& bytes, LayoutNames* names);

}  // namespace engine
