/*
 * Shows in which order the layout reader calls a nested widget. While layouts.ccbi is read, each
 * Badge writes its calls into the shared list; afterwards BuildLayouts copies the list to the
 * page's diary, because the page can't be written to before it is open.
 */
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/layout/layout_reader.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

// One entry per badge, begun by SetTitle. The other callbacks append to the last entry, so the
// title has to come first.
std::vector<std::string> calls;

// A widget with a layout of its own, which others place. It writes down in which order it is read.
class Badge : public Node, public LayoutClient {
 public:
  void SetTitle(const std::string& title) {
    title_ = title;
    calls.push_back(title + ": its property");
  }
  bool AssignMember(Object*, const std::string& name, Node* node) override {
    if (name == "name") label_ = dynamic_cast<TextLabel*>(node);
    calls.back() += ", " + name;
    return true;
  }
  void SetAnimationManager(TimelineManager*) override { calls.back() += ", sequences"; }
  void OnLayoutLoaded(Node*, NodeLoader*) override {
    // Title and label arrive in separate calls, so they are joined only here, when both are
    // present.
    label_->SetCaption(title_);
    calls.back() += ", loaded";
  }

 private:
  std::string title_;
  Ref<TextLabel> label_;
};

class BadgeLoader : public LoaderOf<Badge> {
 public:
  bool HandleStringProperty(Node* node, const std::string& name, const std::string& value) override {
    if (name == "title") static_cast<Badge*>(node)->SetTitle(value);
    // Tells the caller whether the property was taken.
    return name == "title";
  }
};

}  // namespace

void BuildLayouts(Scene* scene) {
  NodeLoaderLibrary::Get().Register("GalleryBadge", std::make_unique<BadgeLoader>());
  // "Again" builds the page anew, and the old entries must not show up twice.
  calls.clear();
  Ref<GalleryPage> page = GalleryPage::Open(scene, "layouts.ccbi");
  if (!page) return;
  for (const std::string& call : calls) page->Tell(call);
  Size window = engine::GetWindowSize();
  char text[80];
  std::snprintf(text, sizeof text, "%.0f points wide: s is %g", window.width, engine::GetUiScale());
  page->Find<TextLabel>("width")->SetCaption(text);
  page->On("Again", [scene, page = page.get()](Object*) {
    page->DetachFromParent();
    BuildLayouts(scene);
  });
}

}  // namespace gallery
