// Holds the place of the director and the atlas cache until their own files are here: weak, so that those win.
#include "engine/base/director.h"
#include "engine/draw/atlas.h"
#include "engine/storage/resource_config.h"

namespace engine {

[[gnu::weak]] Director& Director::Get() {
  alignas(Director) static char place[sizeof(Director)];
  return reinterpret_cast<Director&>(place);
}

[[gnu::weak]] ResourceConfig& Director::GetResourceConfigData() {
  static auto* config = new ResourceConfig;
  return *config;
}

[[gnu::weak]] bool Director::IsMainThread() const {
  return true;
}

[[gnu::weak]] void Director::PostToMainThread(std::function<void()> work) {
  work();
}

[[gnu::weak]] AtlasCache& AtlasCache::Get() {
  static auto* cache = new AtlasCache;
  return *cache;
}

[[gnu::weak]] bool AtlasCache::Load(const std::string&) {
  return false;
}

[[gnu::weak]] void AtlasCache::RemoveAll() {}

}  // namespace engine
