/*
 * Plays the named sequences of a layout from buttons and writes to the diary when one ends. The
 * page's timeline manager does the playing; EndTeller is its delegate and passes the ends on to
 * the page.
 */
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

class EndTeller : public TimelineDelegate {
 public:
  explicit EndTeller(GalleryPage* page) : page_(page) {}
  void OnSequenceEnded(const std::string& name) override {
    if (page_) page_.get()->Tell("\"" + name + "\" ended");
  }

 private:
  // Weak, so that the delegate doesn't keep the page alive and an end that comes after the page is
  // gone is passed over.
  WeakRef<GalleryPage> page_;
};

}  // namespace

void BuildSequences(Scene* scene) {
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "sequences.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  TimelineManager* sequences = page->GetSequences();
  sequences->SetDelegate(MakeRef<EndTeller>(page).get());

  page->On("Rise", [=](Object*) { sequences->RunSequence("rise"); });
  page->On("SpinThenFall", [=](Object*) {
    sequences->RunSequence("spin", 0.2f, [=] { page->Tell("a reserved fall follows"); });
    sequences->ReserveSequence("fall");
  });
  page->On("SpinThreeTimes", [=](Object*) {
    // The runs are started back to back, with no time for one to end before the next.
    for (int i = 0; i < 3; ++i) sequences->RunSequence("spin");
    page->Tell("three runs, one end");
  });
  page->On("Unknown", [=](Object*) { sequences->RunSequence("dance"); });
  page->On("Turn", [=](Object*) {
    Node* star = page->Find("star");
    // Adds to the present angle, so twelve presses make a full turn.
    star->SetRotation(star->GetRotation() + 30);
    page->Tell("turned by code, and it stays");
  });
}

}  // namespace gallery
