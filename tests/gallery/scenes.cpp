#include "engine/base/director.h"
#include "engine/draw/sprite.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

// A ship that belongs to one scene, and counts how many there are when its scene begins.
class Passenger : public Sprite {
 public:
  Passenger() { ++aboard; }
  ~Passenger() override { --aboard; }

  void OnEnter() override {
    Sprite::OnEnter();
    ++scenesSeen;
    if (page)
      page->Tell("Scene " + std::to_string(scenesSeen) + " begins with " + std::to_string(aboard) +
                 " passenger aboard");
  }

  GalleryPage* page = nullptr;
  static int aboard, scenesSeen;
};
int Passenger::aboard = 0, Passenger::scenesSeen = 0;

// Asks for the next scene while it is still entering.
class PassingScene : public Scene {
 public:
  void OnEnter() override {
    Scene::OnEnter();
    ++Passenger::scenesSeen;
    Ref<Scene> next = Scene::create();
    BuildScenes(next.get());
    Director::Get().ReplaceScene(next.get());
  }
};

}  // namespace

// Scenes that replace each other. Nothing of the old one lives when the new one begins.
void BuildScenes(Scene* scene) {
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "scenes.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  auto passenger = MakeRef<Passenger>();
  passenger->SetPicture("Graphics/Lobby/UI/Image/common/star_big_on.png");
  passenger->SetColor(Passenger::scenesSeen % 2 ? Color{150, 220, 255} : Color{255, 255, 255});
  passenger->SetPosition(320, -300);
  passenger->SetScale(2);
  passenger->page = page;
  page->GetBoard()->AppendChild(passenger.get());

  page->On("Next", [](Object*) {
    Ref<Scene> next = Scene::create();
    BuildScenes(next.get());
    Director::Get().ReplaceScene(next.get());
  });
  page->On("TwoOn", [](Object*) { Director::Get().ReplaceScene(MakeRef<PassingScene>().get()); });
}

}  // namespace gallery
