#pragma once

#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/scene/layer.h"

// A column of tiles that sinks for ever. A tile that has left the window below comes back on top.
class BattleBackgroundLayer : public engine::Layer {
 public:
  explicit BattleBackgroundLayer(engine::ShaderProgram* shader) : shader_(shader) {}

  // A picture or a layout on top of the others; one that can't be read is left out. Tiles of another tag than
  // the last one's don't come back.
  void PushTile(const std::string& file, int tag = 0);
  void SetScrollSpeed(float speed) { speed_ = speed; }
  void Update(float dt);
  void OnExit() override;

 private:
  struct Tile {
    Ref<engine::Node> node;
    std::vector<engine::Sprite*> sprites;  // of the whole tree
    engine::Size GetSize() const;
  };

  void CollectSprites(engine::Node* node, std::vector<engine::Sprite*>& sprites) const;
  void UpdatePosition();
  void UpdateVisibility();

  Ref<engine::ShaderProgram> shader_;
  std::vector<Tile> tiles_;  // from the lowest upwards
  float offset_ = 0;         // how far the lowest one has sunk
  float speed_ = 300;
};
