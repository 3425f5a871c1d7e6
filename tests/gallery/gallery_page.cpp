/*
 * Connects a layout with the code of a gallery scene. While the layout is read, its nodes are
 * collected by name and its buttons get handlers that look up their action only when pressed, so
 * scenes can call On after Open.
 */
#include "tests/gallery/gallery_page.h"

#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/layout/layout_reader.h"

namespace gallery {

constexpr size_t kDiaryLines = 10;

Ref<GalleryPage> GalleryPage::Open(engine::Scene* scene, const std::string& layout) {
  // The class has to be known before the layout that names it is read.
  engine::NodeLoaderLibrary::Get().Register<GalleryPage>("GalleryPage");
  Ref<engine::Node> node = engine::ReadLayout("Graphics/Gallery/" + layout);
  if (node) scene->AppendChild(node.get());
  return dynamic_cast<GalleryPage*>(node.get());
}

bool GalleryPage::AssignMember(engine::Object*, const std::string& name, engine::Node* node) {
  // Several nodes may share a name; Find tells them apart by their place in the list.
  members_[name].push_back(node);
  return true;
}

engine::ControlHandler GalleryPage::ResolveControlHandler(engine::Object*, const std::string& selector) {
  return [this, selector](engine::Object* sender, unsigned) {
    if (auto action = actions_.find(selector); action != actions_.end()) action->second(sender);
  };
}

void GalleryPage::On(const std::string& selector, std::function<void(engine::Object*)> action) {
  actions_[selector] = std::move(action);
}

void GalleryPage::Tell(const std::string& line) {
  diary_.push_back(line);
  if (diary_.size() > kDiaryLines) diary_.erase(diary_.begin());
  std::string text;
  for (const std::string& each : diary_) text += each + "\n";
  // The layout must have a text label named "diary".
  Find<engine::TextLabel>("diary")->SetCaption(text);
}

engine::Node* GalleryPage::GetBoard() {
  if (!board_) {
    board_ = engine::Node::create();
    // The height is read only once, on the first call.
    board_->SetPosition(0, GetContentSize().height);
    board_->SetScale(engine::GetUiScale());
    AppendChild(board_.get());
  }
  return board_.get();
}

}  // namespace gallery
