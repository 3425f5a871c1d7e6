/*
 * Stacks tiles into a column and lets it sink. PushTile scales a tile to the window, gives its
 * sprites the shared shader and puts it on top. Update adds to offset_, from which UpdatePosition
 * places the whole column anew, and then hides the sprites outside the window. The order of tiles_
 * is the order on screen, so moving a tile to the end moves it to the top.
 */
#include "game/battle/visual/background_layer.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "engine/layout/layout_reader.h"
#include "game/app/common_vars.h"

namespace {

// The surplus hangs over both edges: in a window 1000 wide a tile is 1150 wide and starts at -75.
constexpr float kWiderThanWindow = 1.15f;

bool IsInWindow(const engine::Rect& box) {
  const engine::Size window = engine::GetWindowSize();
  return box.x <= window.width && box.y <= window.height && box.x + box.width >= 0 && box.y + box.height >= 0;
}

}  // namespace

engine::Size BattleBackgroundLayer::Tile::GetSize() const {
  const engine::Size size = node->GetContentSize();
  return {size.width * node->GetScaleX(), size.height * node->GetScaleY()};
}

void BattleBackgroundLayer::PushTile(const std::string& file, int tag) {
  Tile tile;
  if (file.ends_with(".ccbi")) {
    tile.node = engine::ReadLayout(file);
  } else {
    tile.node = engine::Sprite::create(file);
  }
  // The scale below divides by the width.
  if (!tile.node || tile.node->GetContentSize().width <= 0) return;
  tile.node->SetAnchor({0, 0});
  tile.node->SetTag(tag);
  tile.node->SetScale(engine::GetWindowSize().width / tile.node->GetContentSize().width * kWiderThanWindow);
  CollectSprites(tile.node.get(), tile.sprites);
  AppendChild(tile.node.get());
  tiles_.push_back(std::move(tile));
  UpdatePosition();
}

void BattleBackgroundLayer::CollectSprites(engine::Node* node, std::vector<engine::Sprite*>& sprites) const {
  if (node->IsKind(engine::Kind::kSprite)) {
    sprites.push_back(static_cast<engine::Sprite*>(node));
    sprites.back()->SetShader(shader_.get());
  }
  for (const Ref<engine::Node>& child : node->GetChildren()) CollectSprites(child.get(), sprites);
}

void BattleBackgroundLayer::Update(float dt) {
  offset_ += speed_ * CommonVars::GetFloat(CommonVars::kBackgroundSpeed) * dt;
  UpdatePosition();
  UpdateVisibility();
}

void BattleBackgroundLayer::UpdatePosition() {
  while (!tiles_.empty() && tiles_.front().GetSize().height < offset_) {
    // With the offset at zero no height is below it, so the loop ends after one tile.
    offset_ = 0;
    // Compared before the rotation, which changes both ends. A lone tile matches itself and so
    // comes back.
    const bool comesBack = tiles_.front().node->GetTag() == tiles_.back().node->GetTag();
    std::rotate(tiles_.begin(), tiles_.begin() + 1, tiles_.end());
    if (comesBack) continue;
    DetachChild(tiles_.back().node.get());
    tiles_.pop_back();
  }
  // With tiles 500 high and an offset of 120, the lowest starts at -120 and the next at 380.
  float y = -offset_;
  for (const Tile& tile : tiles_) {
    const engine::Size size = tile.GetSize();
    tile.node->SetPosition((engine::GetWindowSize().width - size.width) / 2, y);
    y += size.height;
  }
}

void BattleBackgroundLayer::UpdateVisibility() {
  for (const Tile& tile : tiles_) {
    // Sprites are tested one by one, as a tall layout may be partly in view.
    for (engine::Sprite* sprite : tile.sprites) sprite->SetVisible(IsInWindow(sprite->GetBoxInWindow()));
  }
}

void BattleBackgroundLayer::OnExit() {
  // Drops the pointers to sprites before the children that hold them go.
  tiles_.clear();
  offset_ = 0;
  DetachAllChildren();
  Layer::OnExit();
}
