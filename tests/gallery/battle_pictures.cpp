#include <pugixml.hpp>

#include "engine/base/director.h"
#include "engine/draw/atlas.h"
#include "engine/draw/sprite.h"
#include "engine/storage/files.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

// Sets pictures side by side, row below row.
class PictureRows {
 public:
  explicit PictureRows(Node* board) : board_(board) {}

  void AddAll(const std::string& plist) {
    pugi::xml_document list;
    list.load_string(ReadFile(plist).value_or("").c_str());
    for (pugi::xml_node name : list.select_node("/plist/dict/dict").node().children("key")) {
      AtlasFrame frame;
      if (AtlasCache::Get().FindFrame(plist, name.text().get(), frame)) Add(Sprite::create(frame));
    }
  }

 private:
  void Add(Ref<Sprite> sprite) {
    const Size size = sprite->GetContentSize();
    if (x_ + size.width > 640 - kGap) {
      x_ = kGap;
      y_ -= height_ + kGap;
      height_ = 0;
    }
    sprite->SetAnchor({0, 1});
    sprite->SetPosition(x_, y_);
    board_->AppendChild(sprite.get());
    x_ += size.width + kGap;
    height_ = std::max(height_, size.height);
  }

  static constexpr float kGap = 6;
  Node* board_;
  float x_ = kGap, y_ = -kGap, height_ = 0;
};

void ShowLand(GalleryPage* page, size_t chosen) {
  for (size_t i = 0; Node* land = page->Find("land", i); ++i) land->SetVisible(i == chosen);
}

}  // namespace

// All that flies in a battle, over each land. Whoever draws a new shot looks here: no two may be confused,
// also at half the size.
void BuildBattlePictures(Scene* scene) {
  Ref<GalleryPage> page = GalleryPage::Open(scene, "battle_pictures.ccbi");
  if (!page) return;
  PictureRows rows(page->GetBoard());
  for (const char* kind : {"bullets", "drops", "shots"})
    rows.AddAll("Graphics/Battle/" + std::string(kind) + ".plist");

  ShowLand(page.get(), 0);
  page->On("Next", [page = page.get(), land = size_t(0)](Object*) mutable {
    land = page->Find("land", land + 1) ? land + 1 : 0;
    ShowLand(page, land);
  });
  page->On("Halve", [page = page.get()](Object*) { page->SetScale(page->GetScaleX() == 1 ? 0.5f : 1); });
}

}  // namespace gallery
