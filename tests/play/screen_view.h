#pragma once

#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/scene/node.h"

namespace play {

// What a player sees at this moment: the shown nodes from back to front.
class ScreenView {
 public:
  struct Part {
    engine::Node* node = nullptr;
    engine::Node* screen = nullptr;  // the scene's child to which it belongs
    engine::Rect box;                // in the window
    engine::Rect clip;               // what the scroll views around it leave of the window
  };
  struct Text {
    std::string words;
    engine::Rect box;
    const Part* part;
  };

  ScreenView();

  // A part by the name that its layout gives it, by its class, or by both on the way down to it
  // ("FriendListPageUi/row/ok_btn"). "ok_btn#2" is the second of that name; words in quotation marks find the
  // text that contains them.
  const Part* Find(const std::string& name) const;
  std::vector<Text> GetTexts() const;
  // The control that would take a finger there.
  const Part* FindTouched(engine::Vec2 point) const;

  // Texts that leave the window or lie over another one of their screen, each as a line.
  std::vector<std::string> FindBadTexts() const;

 private:
  void Collect(engine::Node* node, engine::Node* screen, engine::Rect clip);
  bool IsCovered(const engine::Rect& box, const Part* below, const Part* above) const;

  std::vector<Part> parts_;
};

// As the code spells it, without its namespace.
const std::string& GetClassName(const engine::Node& node);
// The names and classes that lead to the node, as Find takes them.
std::string GetPath(const engine::Node& node);

}  // namespace play
