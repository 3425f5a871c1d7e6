/*
 * Draws a picture as up to nine quads, so that its corners keep their size while the rest
 * stretches. Each way of choosing a picture ends in SetFrame, and only creation from a frame or
 * path also sets the content size. Draw cuts both axes into three bands, pairs them into cells and
 * sends all visible cells in one call.
 */
#include "engine/draw/nine_slice.h"

#include <algorithm>

#include "engine/draw/renderer.h"

namespace engine {

Ref<NineSliceSprite> NineSliceSprite::create() {
  return MakeInitialised<NineSliceSprite>();
}

Ref<NineSliceSprite> NineSliceSprite::create(const std::string& path) {
  return create(path, {});
}

Ref<NineSliceSprite> NineSliceSprite::create(const std::string& path, const Rect& sourceRect) {
  Ref<Texture> texture = TextureCache::Get().Load(path);
  // A picture that does not load gives a null sprite, which callers must check for.
  if (!texture) return nullptr;
  const Size size = texture->GetSize();
  Rect rect{0, 0, size.width, size.height};
  if (sourceRect.width > 0 && sourceRect.height > 0) {
    // The part is cut to the texture: with a width of 100, x = 80 and width = 50 leave 20.
    rect.x = std::clamp(sourceRect.x, 0.f, size.width);
    rect.y = std::clamp(sourceRect.y, 0.f, size.height);
    rect.width = std::min(sourceRect.width, size.width - rect.x);
    rect.height = std::min(sourceRect.height, size.height - rect.y);
  }
  return create(AtlasFrame{texture, rect, false, {rect.width, rect.height}});
}

Ref<NineSliceSprite> NineSliceSprite::create(const AtlasFrame& frame) {
  auto sprite = create();
  sprite->SetFrame(frame);
  sprite->SetContentSize(frame.untrimmedSize);
  return sprite;
}

NineSliceSprite::NineSliceSprite() {
  SetAnchor({0.5f, 0.5f});
}

// On failure the former picture stays.
bool NineSliceSprite::SetPicture(const std::string& path) {
  if (path.empty()) return false;
  Ref<Texture> texture = TextureCache::Get().Load(path);
  if (!texture) return false;
  SetTexture(texture.get());
  return true;
}

void NineSliceSprite::SetFrame(const AtlasFrame& frame) {
  frame_ = frame;
}

void NineSliceSprite::SetTexture(Texture* texture) {
  const Size size = texture ? texture->GetSize() : Size{};
  SetFrame({texture, {0, 0, size.width, size.height}, false, size});
}

void NineSliceSprite::SetInsets(const Insets& pixels) {
  insets_ = pixels;
  // Tells insets of 0, which stretch the whole picture, from insets that were never set, which
  // Draw takes as thirds.
  insetsSet_ = true;
}

namespace {

// The three bands of one axis: where they end in the picture and on the screen.
struct Bands {
  float picture[4], place[4];
};

// Corners keep their size until there is no room for both.
Bands Divide(float pictureLength, float length, float low, float high) {
  low = std::clamp(low, 0.f, pictureLength);
  // The low side goes first and the high side gets what is left: 70 and 50 in a picture of 100
  // become 70 and 30.
  high = std::clamp(high, 0.f, pictureLength - low);
  // Insets of 30 and 30 on a length of 40 give 2/3, so both corners shrink to 20 and the middle
  // vanishes. The picture's bands stay as they are, so corners are scaled, not cropped.
  const float fit = low + high > length && low + high > 0 ? std::max(length, 0.f) / (low + high) : 1;
  return {{0, low, pictureLength - high, pictureLength}, {0, low * fit, length - high * fit, length}};
}

}  // namespace

void NineSliceSprite::Draw(Renderer& renderer) {
  if (!frame_.texture) return;
  const Size picture{frame_.rect.width, frame_.rect.height};
  Insets insets = insets_;
  if (!insetsSet_) insets = {picture.width / 3, picture.height / 3, picture.width / 3, picture.height / 3};
  const Bands x = Divide(picture.width, GetContentSize().width, insets.left, insets.right);
  const Bands y = Divide(picture.height, GetContentSize().height, insets.bottom, insets.top);

  Vertex quads[9 * 4];
  int count = 0;
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      const Rect place{x.place[column], y.place[row], x.place[column + 1] - x.place[column],
                       y.place[row + 1] - y.place[row]};
      if (place.width <= 0 || place.height <= 0) continue;
      // The part within the upright picture, counted from its top left corner.
      const float left = x.picture[column], width = x.picture[column + 1] - left;
      // Bands count from the bottom, the atlas from the top: with a height of 90 and insets of 30,
      // row 0 begins at 60.
      const float top = picture.height - y.picture[row + 1], height = y.picture[row + 1] - y.picture[row];
      Rect part{frame_.rect.x + left, frame_.rect.y + top, width, height};
      if (frame_.rotated) {
        // In a rotated frame the upright top lies at the right and the upright left at the top.
        // The size stays upright, since SetQuad swaps it.
        part.x = frame_.rect.x + picture.height - top - height;
        part.y = frame_.rect.y + left;
      }
      // The count rises only for visible cells, so the quads stay packed for the single draw call.
      SetQuad(&quads[4 * count++], place, part, frame_.rotated, frame_.texture->GetSize());
    }
  for (int i = 0; i < count; ++i) SetQuadColor(&quads[4 * i], GetColor(), Node::GetOpacity());
  renderer.DrawQuads(quads, count, frame_.texture.get(), kBlendNormal, shader_.get());
}

}  // namespace engine
