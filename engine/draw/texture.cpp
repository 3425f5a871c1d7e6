#include "engine/draw/texture.h"

namespace engine {

Texture::Texture() : id_(0) {}
Texture::~Texture() = default;
Ref<Texture> Texture::FromBytes(const void*, size_t) {
  return nullptr;
}
Ref<Texture> Texture::FromPixels(const void*, int, int) {
  return nullptr;
}

TextureCache& TextureCache::Get() {
  static auto* cache = new TextureCache;
  return *cache;
}
Ref<Texture> TextureCache::Load(const std::string&) {
  return nullptr;
}
void TextureCache::Preload(const std::string&) {}
Texture* TextureCache::Find(const std::string&) const {
  return nullptr;
}
void TextureCache::Remove(const std::string&) {}
void TextureCache::RemoveUnreferenced() {}
void TextureCache::RemoveAll() {}
void TextureCache::ReloadAll() {}
size_t TextureCache::GetCount() const {
  return 0;
}

}  // namespace engine
