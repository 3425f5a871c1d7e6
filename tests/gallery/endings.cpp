/*
 * Tries out nodes that leave the tree while their own callback is still running. Each handler
 * detaches its node, frees dead objects at once instead of waiting, and then writes to the diary
 * what became of the node.
 */
#include "engine/draw/sprite.h"
#include "engine/scene/action.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

// Repeats until a pass reports nothing freed, since freeing one object may release the last hold
// on another.
void FreeTheDead() {
  while (FreeDeadObjects()) continue;
}

// Falls, and is taken away by the last step of its own fall.
void DropStar(GalleryPage* page) {
  Ref<Sprite> made = Sprite::create("Graphics/Lobby/UI/Image/common/star_big_on.png");
  if (!made) return;
  // The closure below takes a bare pointer; a Ref in it would let the star's own action keep the
  // star alive.
  Sprite* star = made.get();
  star->SetPosition(320, -150);
  page->GetBoard()->AppendChild(star);
  star->RunAction(Sequence({MoveTo(0.8f, {320, -330}), CallFunction([=] {
                              star->DetachFromParent();
                              FreeTheDead();
                              page->Tell("The star's last step took it away");
                            })})
                      .get());
}

}  // namespace

// What ends while it is being called: buttons in their own touch, a star in its own action.
void BuildEndings(Scene* scene) {
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "endings.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  page->On("Close", [=](Object* sender) {
    // A weak reference shows whether the button lives without prolonging its life. It is asked
    // twice: right after the freeing, still inside the touch, and 0.1 seconds later, when the
    // touch is over. The page runs the delay because the button has left the tree.
    const WeakRef<Node> button = static_cast<Node*>(sender);
    button.get()->DetachFromParent();
    FreeTheDead();
    page->Tell(button ? "The button is closed, but not under its own feet" : "The button died too early");
    page->RunAction(Sequence({Delay(0.1f), CallFunction([=] {
                                page->Tell(button ? "Somebody still holds it" : "Now it is gone");
                              })})
                        .get());
  });
  page->On("Return", [=](Object* sender) {
    // This Ref is what carries the button over the time without a parent.
    Ref<Node> button = static_cast<Node*>(sender);
    button->DetachFromParent(false);
    FreeTheDead();
    page->AppendChild(button.get());
    page->Tell("The button left and came back");
  });
  page->On("Drop", [=](Object*) { DropStar(page); });
}

}  // namespace gallery
