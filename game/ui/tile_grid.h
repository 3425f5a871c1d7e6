#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "engine/input/scroll_view.h"
#include "engine/layout/node_loader.h"
#include "game/ui/ccb_pool.h"
#include "game/ui/hold_press.h"
#include "game/ui/layout_binder.h"

// Where the tiles of a list stand, in rows of five: the lower left corner of the first one, counted from the
// list's top, and the steps to its neighbours, in design units.
struct TileSteps {
  float left = 40, top = -110, width = 112, height = -110;
};

// What the grids of all kinds of tiles have in common.
class TileGridBase {
 public:
  // Fits the scroll view to the tiles and shows the first row.
  void ResetPosition();
  // A distance that the list's layout sets, unscaled: "left_margin", "top_margin", "width_margin" or
  // "height_margin".
  bool SetMargin(const std::string& name, float value);

 protected:
  TileGridBase(engine::Node* list, TileSteps steps);
  void Place(engine::Node* tile, size_t index);
  engine::ScrollView* GetScrollView() const;

  Ref<engine::Node> container_;

 private:
  engine::Node* list_;
  TileSteps steps_;  // scaled
};

// The tiles of a list, five in a row, from the pool and back to it. The list is the container of its scroll
// view and has the grid as a member:
//   TileGrid<MiddleCardButtonUi> grid_{this, &CardList::OnTapped, &CardList::OnHeld};
// It is filled by Clear, Add for each tile, and ResetPosition.
template <class Tile>
class TileGrid : public TileGridBase {
 public:
  template <class List>
  TileGrid(List* list, void (List::*tapped)(Tile*), void (std::type_identity_t<List>::*held)(Tile*) = nullptr,
           TileSteps steps = {})
      : TileGridBase(list, steps), press_(list, tapped, held) {}
  ~TileGrid() { Clear(); }

  // The next tile; the list says what it shows.
  Tile* Add() {
    const Ref<engine::Node> pooled = CCBPool::Get() ? CCBPool::Get()->AcquireCCB(GetKey()) : nullptr;
    Ref<Tile> tile = dynamic_cast<Tile*>(pooled.get());
    if (!tile) tile = LayoutBinder::MakeUnattached<Tile>();
    Place(tile.get(), tiles_.size());
    tiles_.push_back(tile);
    tile->SetVisible(true);
    tile->SetTouchEnabled(true);
    tile->SetParentScrollView(GetScrollView());
    tile->SetCallbackFunc([this](Tile* touched, unsigned event) { OnTouch(touched, event); });
    return tile.get();
  }

  void Clear() {
    press_.End();
    for (const Ref<Tile>& tile : tiles_) {
      tile->SetCallbackFunc(nullptr);
      tile->DetachFromParent(false);
      CCBPool::ReleaseCCB(GetKey(), tile.get());
    }
    tiles_.clear();
  }

  const std::vector<Ref<Tile>>& GetTiles() const { return tiles_; }
  // For lists that hear more of a touch than taps and holds, and set their own callback.
  void OnTouch(Tile* tile, unsigned event) { press_.OnTouch(tile, event); }

 private:
  static CCBPool::Key GetKey() { return CCBPool::Key(Tile::kLayout, Tile::kSize); }

  std::vector<Ref<Tile>> tiles_;
  HoldPress<Tile> press_;
};

// The list that the layout has put into a scroll view, or one that stands nowhere.
template <class List>
Ref<List> GetListIn(const engine::ScrollView* view) {
  const Ref<List> list = dynamic_cast<List*>(view->GetContainer());
  return list ? list : LayoutBinder::MakeUnattached<List>();
}

// Makes such lists from layouts, which may set the grid's distances. The list hands its grid out by GetGrid.
template <class List>
class TileGridLoader : public engine::LoaderOf<List> {
 public:
  bool HandleFloatProperty(engine::Node* node, const std::string& name, float value) override {
    auto* list = dynamic_cast<List*>(node);
    return (list && list->GetGrid().SetMargin(name, value)) ||
           engine::LoaderOf<List>::HandleFloatProperty(node, name, value);
  }
};
