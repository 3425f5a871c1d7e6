#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/layout/layout_client.h"
#include "engine/layout/timeline_manager.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"

namespace gallery {

// A page made from a layout. It knows its nodes and buttons by name, and writes a diary of what happens.
class GalleryPage : public engine::Layer, public engine::LayoutClient {
 public:
  // Reads the layout and shows it in the scene.
  static Ref<GalleryPage> Open(engine::Scene* scene, const std::string& layout);

  template <class T = engine::Node>
  T* Find(const std::string& member, size_t place = 0) const {
    auto found = members_.find(member);
    return found == members_.end() || place >= found->second.size()
               ? nullptr
               : dynamic_cast<T*>(found->second[place].get());
  }
  void On(const std::string& selector, std::function<void(engine::Object*)> action);
  void Tell(const std::string& line);
  // What code shows stands here: in points of a window 640 wide, y counted down (negative) from the top.
  engine::Node* GetBoard();
  engine::TimelineManager* GetSequences() const { return sequences_.get(); }

  bool AssignMember(engine::Object*, const std::string& name, engine::Node* node) override;
  engine::ControlHandler ResolveControlHandler(engine::Object*, const std::string& selector) override;
  void SetAnimationManager(engine::TimelineManager* manager) override { sequences_ = manager; }

 private:
  std::map<std::string, std::vector<Ref<engine::Node>>> members_;
  std::map<std::string, std::function<void(engine::Object*)>> actions_;
  std::vector<std::string> diary_;
  Ref<engine::Node> board_;
  Ref<engine::TimelineManager> sequences_;
};

}  // namespace gallery
