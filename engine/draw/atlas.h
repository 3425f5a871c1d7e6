#pragma once

#include <map>
#include <string>

#include "engine/draw/texture.h"

namespace engine {

// A picture within a larger one, as a property list names it.
struct AtlasFrame {
  Ref<Texture> texture;
  Rect rect;             // in pixels of the texture, from its top left corner
  bool rotated = false;  // lies on its side in the texture, a quarter turn clockwise
  Size untrimmedSize;
};

// The frames of all property lists read so far.
class AtlasCache {
 public:
  static AtlasCache& Get();

  Ref<Texture> Load(const std::string& plistPath);  // none when the list or its picture can't be read
  // Loads the list on first use.
  bool FindFrame(const std::string& plistPath, const std::string& frameName, AtlasFrame& frame);
  void RemoveUnreferenced();  // lists whose texture only the caches hold
  void RemoveAll();

 private:
  struct List {
    std::string texturePath;
    std::map<std::string, AtlasFrame, std::less<>> frames;  // without their texture
  };
  AtlasCache() = default;
  List* FindList(const std::string& plistPath);

  std::map<std::string, List, std::less<>> lists_;
};

}  // namespace engine
