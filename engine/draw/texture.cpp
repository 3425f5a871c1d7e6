#include "engine/draw/texture.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstring>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// Every texture there is. Never destroyed: textures may be held by other statics.
std::vector<Texture*>& AllTextures() {
  static auto* all = new std::vector<Texture*>;
  return *all;
}

int GetMaximumSide() {
  GLint side = 0;
  if (HasGl()) glGetIntegerv(GL_MAX_TEXTURE_SIZE, &side);
  return side > 0 ? side : 4096;
}

}  // namespace

Texture::Texture() {
  static int count = 0;
  id_ = ++count;
  AllTextures().push_back(this);
}

Texture::~Texture() {
  DeleteGlName();
  std::erase(AllTextures(), this);
}

Ref<Texture> Texture::FromBytes(const void* data, size_t size) {
  std::optional<Image> image = DecodeImage(data, size, GetMaximumSide());
  if (!image) return nullptr;
  auto texture = MakeRef<Texture>();
  texture->size_ = {static_cast<float>(image->width), static_cast<float>(image->height)};
  texture->encoded_.assign(static_cast<const char*>(data), size);
  texture->Upload(image->pixels.data());
  return texture;
}

Ref<Texture> Texture::FromPixels(const void* premultipliedRgba, int width, int height) {
  if (!premultipliedRgba || width <= 0 || height <= 0 || std::max(width, height) > GetMaximumSide())
    return nullptr;
  auto texture = MakeRef<Texture>();
  texture->size_ = {static_cast<float>(width), static_cast<float>(height)};
  const auto* bytes = static_cast<const uint8_t*>(premultipliedRgba);
  texture->pixels_.assign(bytes, bytes + size_t{4} * width * height);
  texture->Upload(bytes);
  return texture;
}

Ref<Texture> Texture::MakeBlank(int side) {
  auto texture = MakeRef<Texture>();
  texture->size_ = {static_cast<float>(side), static_cast<float>(side)};
  texture->pixels_.resize(size_t{4} * side * side);
  texture->Upload(texture->pixels_.data());
  return texture;
}

void Texture::SetPart(int x, int y, const Image& part) {
  const int width = static_cast<int>(size_.width), height = static_cast<int>(size_.height);
  if (pixels_.empty() || x < 0 || y < 0 || x + part.width > width || y + part.height > height) return;
  for (int row = 0; row < part.height; ++row)
    std::memcpy(&pixels_[size_t{4} * ((y + row) * width + x)], &part.pixels[size_t{4} * row * part.width],
                size_t{4} * part.width);
  if (!GetGlName()) return;
  glBindTexture(GL_TEXTURE_2D, glName_.name);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                  part.pixels.data());
}

void Texture::Upload(const void* premultipliedRgba) {
  if (!HasGl()) return;
  DeleteGlName();
  unsigned name = 0;
  glGenTextures(1, &name);
  glName_ = GlName::Of(name);
  glBindTexture(GL_TEXTURE_2D, name);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, static_cast<int>(size_.width), static_cast<int>(size_.height), 0,
               GL_RGBA, GL_UNSIGNED_BYTE, premultipliedRgba);
}

void Texture::DeleteGlName() {
  if (glName_.IsAlive() && HasGl()) glDeleteTextures(1, &glName_.name);
  glName_ = {};
}

void Texture::Reload() {
  if (!pixels_.empty()) {
    Upload(pixels_.data());
    return;
  }
  const std::string bytes = path_.empty() ? encoded_ : ReadFile(path_).value_or("");
  std::optional<Image> image = DecodeImage(bytes.data(), bytes.size(), GetMaximumSide());
  if (!image) {
    DeleteGlName();
    return;
  }
  size_ = {static_cast<float>(image->width), static_cast<float>(image->height)};
  Upload(image->pixels.data());
}

TextureCache& TextureCache::Get() {
  static auto* cache = new TextureCache;
  return *cache;
}

Ref<Texture> TextureCache::Load(const std::string& path) {
  if (path.empty()) return nullptr;
  if (Texture* known = Find(path)) return known;
  std::optional<std::string> bytes = ReadFile(path);
  if (!bytes) return nullptr;
  Ref<Texture> texture = Texture::FromBytes(bytes->data(), bytes->size());
  if (!texture) {
    LogProblem("Not a picture: %s", path.c_str());
    return nullptr;
  }
  texture->path_ = path;
  texture->encoded_ = {};
  textures_[path] = texture;
  return texture;
}

void TextureCache::Preload(const std::string& path) {
  Load(path);
}

Texture* TextureCache::Find(const std::string& path) const {
  auto place = textures_.find(path);
  return place == textures_.end() ? nullptr : place->second.get();
}

void TextureCache::Remove(const std::string& path) {
  textures_.erase(path);
}

void TextureCache::RemoveUnreferenced() {
  std::erase_if(textures_, [](const auto& entry) { return entry.second->GetHoldCount() == 1; });
}

void TextureCache::RemoveAll() {
  textures_.clear();
}

void TextureCache::ReloadAll() {
  for (Texture* texture : std::vector(AllTextures()))
    if (texture->GetHoldCount() > 0) texture->Reload();
}

size_t TextureCache::GetCount() const {
  return textures_.size();
}

}  // namespace engine
