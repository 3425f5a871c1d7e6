/*
 * Builds a page on which a finger can drag an island or a list while taps still reach the buttons.
 * The layout supplies the nodes; BuildTouches finds them by name and ties a handler to each button
 * name. Helm turns the steps of one finger into steps of the island.
 */
#include "engine/input/scroll_view.h"
#include "engine/layout/node_loader.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

// Steers something with the fingers that no button takes.
class Helm : public Node {
 public:
  Helm() { touchEnabled_ = true; }
  void Steer(Node* node) { steered_ = node; }

  TouchRole GetTouchRole() const override { return TouchRole::kListener; }
  // The first finger gets true and holds the helm; another gets false until OnTouchEnded lets go,
  // so two fingers never pull at the node together.
  bool OnTouchBegan(const Touch&) override { return !std::exchange(isHeld_, true); }
  void OnTouchMoved(const Touch& touch) override {
    if (steered_)
      steered_.get()->SetPosition(steered_.get()->GetPosition() + touch.location - touch.previous);
  }
  void OnTouchEnded(const Touch&) override { isHeld_ = false; }

 private:
  WeakRef<Node> steered_;
  bool isHeld_ = false;
};

}  // namespace

void BuildTouches(Scene* scene) {
  // Comes before Open, so that the class is known by the time the layout is loaded and Find can
  // hand out a Helm.
  NodeLoaderLibrary::Get().Register<Helm>("GalleryHelm");
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "touches.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  page->Find<Helm>("helm")->Steer(page->Find("island"));
  page->Tell("Drag the island, or the list. A drag is no tap.");

  page->On("Row", [=](Object* row) {
    page->Tell("Tapped " + static_cast<ControlButton*>(row)->GetTitle(ControlState::kNormal));
  });
  page->On("Grow", [=](Object*) {
    // The list grows at its end, also in the middle of a drag.
    auto* list = page->Find<ScrollView>("list");
    Node* rows = list->GetContainer();
    // The list needs at least one row here, as the new one copies its size, scale and place from
    // the last.
    Ref<Node> last = rows->GetChildren().back();
    float height = last->GetContentSize().height * last->GetScaleY() * 1.08f;
    // All rows go up to free the lowest place. With a height of 54, a last row at 30 moves to 84,
    // and the new one is put at 84 - 54 = 30.
    for (const Ref<Node>& row : rows->GetChildren()) row->SetPositionY(row->GetPositionY() + height);
    auto row = ControlButton::create();
    row->SetPicture(ControlState::kNormal, "Graphics/Lobby/UI/Image/common/row_selected.png");
    row->SetContentSize(last->GetContentSize());
    row->SetScale(last->GetScale());
    row->SetPosition(last->GetPositionX(), last->GetPositionY() - height);
    rows->AppendChild(row.get());
    list->SetScrollContentSize({rows->GetContentSize().width, rows->GetContentSize().height + height});
    // Undoes the rise on the screen, so the rows don't jump under a finger: 30 at offset -200 and
    // 84 at offset -254 both come to -170.
    list->SetContentOffset(list->GetContentOffset() - Vec2{0, height});
  });
  page->On("Cover", [=](Object*) { page->Find("popup")->SetVisible(true); });
  page->On("Close", [=](Object*) { page->Find("popup")->SetVisible(false); });
  page->On("Behind", [=](Object*) { page->Tell("The cover took it"); });
}

}  // namespace gallery
