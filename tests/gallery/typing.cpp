/*
 * Builds a page with two edit boxes, one plain and one for a secret, and a counter of back keys.
 * Each Field owns its box and listens to it as its delegate, and reports to the page when the
 * typing ends. HiddenPage lies beside the page in the scene, unseen, and writes its count into a
 * label of the page.
 */
#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "engine/input/edit_box.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

constexpr const char* kFont = "Fonts/round.ttf";
constexpr Color kInk{0x27, 0x33, 0x5c};

// Tells of its typing. It hears its own edit box, so neither outlives the other.
class Field : public Node, public EditBoxDelegate {
 public:
  Field(GalleryPage* page, EditBoxFlag flag) : page_(page), isSecret_(flag == EditBoxFlag::kPassword) {
    box_ =
        EditBox::create({400, 60}, NineSliceSprite::create("Graphics/Lobby/UI/Image/common/inset.png").get());
    box_->SetScale(engine::GetUiScale());
    box_->SetFont(kFont, 28);
    box_->SetFontColor(kInk);
    box_->SetPlaceHolder("Tap here");
    box_->SetInputFlag(flag);
    box_->SetInputMode(EditBoxMode::kSingleLine);
    box_->SetMaximumLength(8);
    box_->SetZoomOnTouch(false);
    box_->SetEditDelegate(this);
    // As in the game's own name field.
    box_->GetLabel()->SetDimensions({400, 40});
    box_->GetLabel()->SetAlignment(TextAlign::kCenter);
    AppendChild(box_.get());
  }
  // Others may hold the box by a Ref as well, so it must forget its delegate before the Field is
  // gone.
  ~Field() override { box_->SetEditDelegate(nullptr); }

  void OnEditingBegan(EditBox* box) override { box->SetCaption(""); }
  void OnReturn(EditBox* box) override {
    // The caption of a secret box is kept out of the message; only the fact of the return is told.
    if (page_) page_.get()->Tell(isSecret_ ? "Return: a secret" : "Return: " + box->GetCaption());
  }

 private:
  // Weak, because the Field hangs below the page: a Ref back to it would make a ring that keeps
  // both alive.
  WeakRef<GalleryPage> page_;
  bool isSecret_;
  Ref<EditBox> box_;
};

// Counts the back keys that reach a layer which is invisible but has its keys enabled. The first
// one shows as 1.
class HiddenPage : public Layer {
 public:
  explicit HiddenPage(BitmapLabel* presses) : presses_(presses) {
    SetKeyEnabled(true);
    SetVisible(false);
  }
  void OnBackKey() override { presses_->SetCaption(std::to_string(++count_)); }

 private:
  // A Ref, since this layer is a child of the scene and not of the page that holds the label.
  Ref<BitmapLabel> presses_;
  int count_ = 0;
};

}  // namespace

void BuildTyping(Scene* scene) {
  Ref<GalleryPage> page = GalleryPage::Open(scene, "typing.ccbi");
  if (!page) return;
  page->Find("name_place")->AppendChild(MakeRef<Field>(page.get(), EditBoxFlag::kSensitive).get());
  page->Find("secret_place")->AppendChild(MakeRef<Field>(page.get(), EditBoxFlag::kPassword).get());
  scene->AppendChild(MakeRef<HiddenPage>(page->Find<BitmapLabel>("presses")).get());
  page->Tell("Return or a tap elsewhere ends the typing.");
}

}  // namespace gallery
