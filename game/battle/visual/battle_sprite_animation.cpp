/*
 * Collects the frames that can be found and loops them on one sprite, which starts with the first
 * of them. Size and batching depend on all frames, so the sprite is made after the list is
 * complete.
 */
#include "game/battle/visual/battle_sprite_animation.h"

#include <algorithm>

#include "engine/scene/action.h"
#include "game/battle/visual/picture_data.h"

void BattleSpriteAnimation::Prepare(const TemplateReader& data, const Place& place) {
  const float seconds = data.Number("frame_time");
  std::vector<engine::AnimationFrame> frames;
  engine::AtlasFrame first;
  engine::Size size;
  bool isOneTexture = true;
  for (const TemplateReader& frame : data.Children("frame")) {
    engine::AtlasFrame picture;
    if (!FindPicture(frame, picture)) {
      // A list that lacks one picture is broken, a single file may still come with a download.
      if (frame.Has("atlas_key")) return;
      continue;
    }
    if (frames.empty()) first = picture;
    // One frame from another texture settles it for the rest.
    isOneTexture = isOneTexture && picture.texture == first.texture;
    // Width and height grow separately: frames of 40 by 10 and 20 by 30 give 40 by 30.
    size = {std::max(size.width, picture.untrimmedSize.width),
            std::max(size.height, picture.untrimmedSize.height)};
    frames.push_back({picture.texture, picture.rect, picture.rotated, picture.untrimmedSize, seconds});
  }
  if (frames.empty()) return;

  MakeSprite(data, first);
  SetSize(size);
  const int zOrder = ReadZOrder(data);
  if (isOneTexture) {
    Show(GetSprite(), place, {zOrder, first.texture.get(), GetSprite()->GetBlendFunction()});
  } else {
    // A batch kind names one texture, so frames from several can't share a batch.
    ShowInEntity(GetSprite(), place, zOrder);
  }
  GetSprite()->RunAction(engine::RepeatForever(engine::Animate(std::move(frames))).get());
}
