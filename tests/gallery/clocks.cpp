/*
 * Demonstrates the director's two schedulers and the life of actions. Two stars fly with trails,
 * one on each clock, so that slowing or pausing the first leaves the second as a comparison. The
 * other buttons turn a card over and hand one action from star to star. Since clocks and scales
 * belong to the director and not to the page, they have to be put back after use.
 */
#include "engine/base/director.h"
#include "engine/draw/motion_streak.h"
#include "engine/draw/sprite.h"
#include "engine/scene/action_manager.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

constexpr const char* kPictures = "Graphics/Lobby/UI/Image/common/";

// Flies from side to side on one of the two clocks and draws its trail.
class Flyer : public Sprite {
 public:
  static void Launch(Node* board, int clock, float y, Color color) {
    Director& director = Director::Get();
    // The choice applies to the whole director and covers what is made, run and scheduled until it
    // is set back below; otherwise the rest of the page would land on the second clock.
    director.SetUpdateSelection(clock);
    auto flyer = MakeRef<Flyer>();
    flyer->SetPicture(std::string(kPictures) + "star_on.png");
    flyer->SetPosition(80, y);
    Ref<Texture> texture = TextureCache::Get().Load(std::string(kPictures) + "white.png");
    flyer->trail_ = MotionStreak::create(0.6f, 3, 22, color, texture.get());
    board->AppendChild(flyer->trail_.get(), -1);
    board->AppendChild(flyer.get());
    // 480 units in one second each way, so a round takes two seconds of the star's own clock.
    flyer->RunAction(RepeatForever(Sequence({MoveTo(1, {560, y}), MoveTo(1, {80, y})})).get());
    flyer->Schedule(&Flyer::Follow);
    director.SetUpdateSelection(0);
  }

 private:
  // The trail is a sibling of the star, so both positions are in the board's space and can be
  // copied as they are.
  void Follow(float) { trail_->SetPosition(GetPosition()); }
  Ref<MotionStreak> trail_;
};

class PageEnd : public Node {
 public:
  void OnExit() override {
    // If the page is left while the clock is slow, whatever is shown next would run at a quarter
    // too.
    Director::Get().GetScheduler(0).SetTimeScale(1);
    Node::OnExit();
  }
};

Ref<Sprite> AddStar(Node* board, float x) {
  Ref<Sprite> star = Sprite::create(std::string(kPictures) + "star_big_on.png");
  // A missing picture gives an empty sprite, so callers need no check for null.
  if (!star) star = Sprite::create();
  star->SetPosition(x, -395);
  board->AppendChild(star.get());
  return star;
}

}  // namespace

// The two clocks, and what actions do when they are paused, shared or turned over.
void BuildClocks(Scene* scene) {
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "clocks.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  Node* board = page->GetBoard();
  board->AppendChild(MakeRef<PageEnd>().get());
  Flyer::Launch(board, 0, -170, {255, 220, 90});
  Flyer::Launch(board, 1, -260, {130, 230, 150});

  page->On("Slow", [=](Object*) {
    Scheduler& first = Director::Get().GetScheduler(0);
    first.SetTimeScale(first.GetTimeScale() == 1 ? 0.25f : 1);
    page->Tell(first.GetTimeScale() == 1 ? "The first clock is back" : "The first clock runs at a quarter");
  });

  // Shared, as the handler must keep the paused set from one press to the next, and its own copies
  // are constant.
  auto paused = std::make_shared<Ref<ActionManager::PausedSet>>();
  page->On("Pause", [=](Object*) {
    ActionManager& actions = Director::Get().GetScheduler(0).GetActions();
    if (*paused) {
      actions.Resume(paused->get());
      paused->Reset();
      page->Tell("It flies on");
      return;
    }
    *paused = actions.PauseAllRunning();
    // Started after the pause, so its actions are not in the paused set.
    AddStar(board, 320)
        ->RunAction(Sequence({ScaleTo(0.2f, 1.6f), FadeOut(0.5f),
                              CallFunction([=] { page->Tell("What starts later runs"); })})
                        .get());
  });

  constexpr const char* kFace = "Graphics/Lobby/Card/small/phoenix_3.png";
  Ref<Sprite> card = AddStar(board, 160);
  page->On("Flip", [=, card = card.get()](Object*) {
    const auto turn = [=] {
      const bool showsFace = card->GetTexture() == TextureCache::Get().Find(kFace);
      card->SetPicture(showsFace ? std::string(kPictures) + "star_big_on.png" : kFace);
      page->Tell(showsFace ? "Face down" : "Face up");
    };
    // The picture changes at 90 degrees, when only the edge is seen; the second half then comes
    // from 270 to 360.
    card->RunAction(Sequence({CardFlip(0.2f, 0, 90), CallFunction(turn), CardFlip(0.2f, 270, 90)}).get());
  });

  Ref<Action> zoom = Sequence({ScaleTo(0.1f, 1.3f), ScaleTo(0.1f, 1)});
  Ref<Sprite> left = AddStar(board, 420), right = AddStar(board, 540);
  page->On("Share", [=, left = left.get(), right = right.get()](Object*) {
    left->RunAction(zoom.get());
    left->StopAllActions();
    // The handler keeps a reference of its own, so a count of 1 means that no star or manager
    // holds the action any more.
    page->Tell(zoom->GetHoldCount() == 1 ? "Stopped, it is free at once" : "Somebody still holds it");
    right->RunAction(zoom.get());
  });
}

}  // namespace gallery
