#include "engine/draw/atlas.h"

namespace engine {

AtlasCache& AtlasCache::Get() {
  static auto* cache = new AtlasCache;
  return *cache;
}
bool AtlasCache::Load(const std::string&) {
  return false;
}
bool AtlasCache::FindFrame(const std::string&, const std::string&, AtlasFrame&) {
  return false;
}
void AtlasCache::RemoveUnreferenced() {}
void AtlasCache::RemoveAll() {}

}  // namespace engine
