/*
 * Finds the picture that template data names, in an atlas or as a whole texture, and can load it
 * beforehand.
 */
#include "game/battle/visual/picture_data.h"

bool FindPicture(const TemplateReader& data, engine::AtlasFrame& picture) {
  const std::string file = data.Text("file"), key = data.Text("atlas_key");
  if (!key.empty()) return engine::AtlasCache::Get().FindFrame(file, key, picture);
  if (file.empty()) return false;
  picture.texture = engine::TextureCache::Get().Load(file);
  if (!picture.texture) return false;
  // A whole file is described as an unturned frame that covers all of its texture, so callers can
  // treat both cases alike.
  picture.untrimmedSize = picture.texture->GetSize();
  picture.rect = {0, 0, picture.untrimmedSize.width, picture.untrimmedSize.height};
  picture.rotated = false;
  return true;
}

void PrecachePicture(const TemplateReader& data) {
  const std::string file = data.Text("file");
  if (data.Has("atlas_key")) {
    engine::AtlasCache::Get().Load(file);
  } else if (!file.empty()) {
    engine::TextureCache::Get().Preload(file);
  }
}
