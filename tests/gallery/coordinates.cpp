/*
 * Shows how position, anchor, scale and rotation work together, with a row and a star whose
 * positions are marked by red points. The points are children of the board and stay where they are
 * while the buttons change row and star. The places told on the page are computed by going from
 * the node's own space to the window and back into the board's.
 */
#include <cmath>

#include "engine/draw/nine_slice.h"
#include "engine/draw/sprite.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

constexpr const char* kPictures = "Graphics/Lobby/UI/Image/common/";

// A red point that marks a place in the parent.
void Mark(Node* parent, Vec2 place) {
  Ref<Sprite> point = Sprite::create(std::string(kPictures) + "white.png");
  if (!point) return;
  point->SetContentSize({10, 10});
  point->SetColor({235, 50, 60});
  point->SetPosition(place);
  parent->AppendChild(point.get());
}

std::string Write(Vec2 place) {
  // Rounded to whole numbers, halves away from zero: 12.5 becomes 13 and -12.5 becomes -13.
  return std::to_string(std::lround(place.x)) + ", " + std::to_string(std::lround(place.y));
}

}  // namespace

// Where things stand: a row that grows from its corner, a star that turns about its anchor.
void BuildCoordinates(Scene* scene) {
  Ref<GalleryPage> holder = GalleryPage::Open(scene, "coordinates.ccbi");
  if (!holder) return;
  GalleryPage* page = holder.get();
  Node* board = page->GetBoard();

  Ref<Node> row = Node::create();  // its anchor is the lower left corner
  row->SetContentSize({500, 120});
  row->SetPosition(30, -280);
  board->AppendChild(row.get());
  if (Ref<NineSliceSprite> plate = NineSliceSprite::create(std::string(kPictures) + "row.png")) {
    plate->SetContentSize(row->GetContentSize());
    // Half of 500 by 120: the plate is placed by its middle, the row by its corner.
    plate->SetPosition(250, 60);
    row->AppendChild(plate.get());
  }
  Mark(board, row->GetPosition());

  Ref<Sprite> star = Sprite::create(std::string(kPictures) + "star_big_on.png");
  if (!star) return;
  star->SetPosition(320, -385);
  star->SetScale(1.4f);
  board->AppendChild(star.get());
  Mark(board, star->GetPosition());

  page->On("ScaleRow", [=, row = row.get()](Object*) {
    row->SetScale(row->GetScale() == 1 ? 1.125f : 1);
    // Scaling goes about the anchor, so this corner stays at 30, -280 at either scale.
    page->Tell("The row's corner stands at " + Write(board->FromWindow(row->ToWindow({0, 0}))));
  });
  page->On("Turn", [=, star = star.get()](Object*) {
    star->SetRotation(star->GetRotation() + 30);
    // The top is the middle of the upper edge, given in the star's unscaled size; ToWindow adds
    // scale, rotation and anchor.
    page->Tell("Turned to " + std::to_string(std::lround(star->GetRotation())) + " degrees, its top is at " +
               Write(board->FromWindow(
                   star->ToWindow({star->GetContentSize().width / 2, star->GetContentSize().height}))));
  });
  page->On("MoveAnchor", [=, star = star.get()](Object*) {
    // Only the anchor changes, not the position: the star shifts so that its feet or its middle
    // stand on the red point.
    star->SetAnchor(star->GetAnchor().y == 0.5f ? Vec2{0.5f, 0} : Vec2{0.5f, 0.5f});
    page->Tell("It now turns about " + std::string(star->GetAnchor().y == 0 ? "its feet" : "its middle"));
  });
}

}  // namespace gallery
