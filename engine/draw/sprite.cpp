/*
 * Shows a part of a texture as one quad, which is worked out only when it is needed. Setting a
 * texture, frame or size stores the values and marks the quad as stale; GetQuad rebuilds it and
 * Draw passes it to the renderer.
 */
#include "engine/draw/sprite.h"

namespace engine {

Ref<Sprite> Sprite::create() {
  return MakeInitialised<Sprite>();
}

Ref<Sprite> Sprite::create(Texture* texture) {
  auto sprite = create();
  sprite->SetTexture(texture);
  return sprite;
}

Ref<Sprite> Sprite::create(const AtlasFrame& frame) {
  auto sprite = create();
  sprite->SetFrame(frame);
  return sprite;
}

Ref<Sprite> Sprite::create(const std::string& path) {
  auto sprite = create();
  return sprite->SetPicture(path) ? sprite : nullptr;
}

Sprite::Sprite() {
  SetAnchor({0.5f, 0.5f});
}

void Sprite::SetTexture(Texture* texture) {
  texture_ = texture;
  const Size size = texture ? texture->GetSize() : Size{};
  SetTextureRect({0, 0, size.width, size.height}, false, size);
}

bool Sprite::SetPicture(const std::string& path) {
  if (path.empty()) return false;
  Ref<Texture> texture = TextureCache::Get().Load(path);
  if (!texture) return false;
  SetTexture(texture.get());
  return true;
}

// SetTexture takes over the texture's own size, so the old one is put back afterwards; GetQuad
// then stretches the picture to it.
void Sprite::FitTexture(Texture* texture) {
  const Size shown = GetContentSize();
  SetTexture(texture);
  SetContentSize(shown);
}

void Sprite::SetFrame(const AtlasFrame& frame) {
  texture_ = frame.texture;
  SetTextureRect(frame.rect, frame.rotated, frame.untrimmedSize);
}

void Sprite::SetTextureRect(const Rect& rect, bool rotated, Size untrimmedSize) {
  rect_ = rect;
  rotated_ = rotated;
  untrimmedSize_ = untrimmedSize;
  SetContentSize(untrimmedSize);
}

void Sprite::SetContentSize(Size size) {
  Node::SetContentSize(size);
  quadStale_ = true;
}

const Vertex* Sprite::GetQuad() {
  if (std::exchange(quadStale_, false)) {
    const Size size = GetContentSize();
    // Trimmed pictures keep their empty margins: with 100 untrimmed, a rect 80 wide and a content
    // size of 50, the scale is 0.5 and the picture 40 wide, starting at (50 - 40) / 2 = 5.
    const float scaleX = untrimmedSize_.width > 0 ? size.width / untrimmedSize_.width : 1;
    const float scaleY = untrimmedSize_.height > 0 ? size.height / untrimmedSize_.height : 1;
    const float width = rect_.width * scaleX, height = rect_.height * scaleY;
    SetQuad(quad_, {(size.width - width) / 2, (size.height - height) / 2, width, height}, rect_, rotated_,
            texture_ ? texture_->GetSize() : Size{});
  }
  // Compared at each call, so a change of colour need not mark anything. The group opacity is not
  // in it; the renderer multiplies that in.
  if (quadColor_ != GetColor() || quadOpacity_ != Node::GetOpacity()) {
    quadColor_ = GetColor();
    quadOpacity_ = Node::GetOpacity();
    SetQuadColor(quad_, quadColor_, quadOpacity_);
  }
  return quad_;
}

void Sprite::Draw(Renderer& renderer) {
  if (texture_) renderer.DrawQuads(GetQuad(), 1, texture_.get(), blend_, shader_.get());
}

Ref<SpriteBatchNode> SpriteBatchNode::create(Texture* texture, int) {
  auto node = MakeInitialised<SpriteBatchNode>();
  node->texture_ = texture;
  return node;
}

}  // namespace engine
