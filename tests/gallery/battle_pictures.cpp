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
  explicit PictureRows(Node* board, float top = 0) : board_(board), y_(top - kGap) {}

  // All pictures of a list whose names have `part`.
  void Add(const std::string& plist, const std::string& part = "") {
    pugi::xml_document list;
    list.load_string(ReadFile(plist).value_or("").c_str());
    for (pugi::xml_node key : list.select_node("/plist/dict/dict").node().children("key")) {
      const std::string name = key.text().get();
      AtlasFrame frame;
      if (name.find(part) != name.npos && AtlasCache::Get().FindFrame(plist, name, frame))
        Add(Sprite::create(frame));
    }
  }
  float GetBottom() const { return y_ - height_; }

 private:
  void Add(Ref<Sprite> sprite) {
    const Size size = sprite->GetContentSize();
    if (x_ + size.width > 640 - kGap) {
      x_ = kGap;
      y_ = GetBottom() - kGap;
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
  float x_ = kGap, y_, height_ = 0;
};

constexpr const char* kSkills[] = {"sparks",  "beam",   "boomerang", "cat",   "bites", "gunner",
                                   "mines",   "guards", "bird",      "cloud", "bolt",  "swords",
                                   "funnels", "flame",  "dash",      "bean",  "strike"};

constexpr float kSmaller = 0.8f;  // so that all of an element have room

// The lands, one at a time, each with the skills of one element and rank.
class Lands {
 public:
  Lands(GalleryPage* page, float top) : page_(page) {
    for (const char* element : {"_water_1", "_fire_2", "_light_3", "_water_3"}) {
      skills_.push_back(Node::create());
      PictureRows rows(skills_.back().get(), top);
      for (const char* skill : kSkills)
        rows.Add("Graphics/Battle/Skill/" + std::string(skill) + ".plist", element);
      skills_.back()->SetScale(kSmaller);
      skills_.back()->SetPosition(0, top * (1 - kSmaller));
      page->GetBoard()->AppendChild(skills_.back().get());
    }
    Show(0);
  }

  void ShowNext() { Show((shown_ + 1) % skills_.size()); }

 private:
  void Show(size_t chosen) {
    shown_ = chosen;
    for (size_t i = 0; i < skills_.size(); ++i) {
      page_->Find("land", i)->SetVisible(i == chosen);
      skills_[i]->SetVisible(i == chosen);
    }
  }

  GalleryPage* page_;
  std::vector<Ref<Node>> skills_;
  size_t shown_ = 0;
};

}  // namespace

// All that flies in a battle, over each land. Whoever draws a new shot looks here: no two may be confused,
// also at half the size.
void BuildBattlePictures(Scene* scene) {
  Ref<GalleryPage> page = GalleryPage::Open(scene, "battle_pictures.ccbi");
  if (!page) return;
  PictureRows rows(page->GetBoard());
  for (const char* kind : {"bullets", "drops", "shots"})
    rows.Add("Graphics/Battle/" + std::string(kind) + ".plist");
  page->On("Next", [lands = Lands(page.get(), rows.GetBottom())](Object*) mutable { lands.ShowNext(); });
  page->On("Halve", [page = page.get()](Object*) { page->SetScale(page->GetScaleX() == 1 ? 0.5f : 1); });
}

}  // namespace gallery
