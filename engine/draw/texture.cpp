/*
 * Makes textures from bytes, pixels or the last frame, keeps those loaded by path in a cache, and
 * brings pixels back when needed. Load may store just a size and packed bytes; GetPlace then
 * decodes them at the first drawing, through Reload and Upload. Constructor and destructor keep a
 * list of living textures, which ReloadAll and PackUnseen walk, so these two also reach textures
 * outside the cache.
 */
#include "engine/draw/texture.h"

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// Every texture there is. Never destroyed: textures may be held by other statics.
std::vector<Texture*>& AllTextures() {
  static auto* all = new std::vector<Texture*>;
  return *all;
}

// Grows with each Upload and is never lowered, so the difference between two readings is what was
// unpacked in between.
size_t unpackedSize = 0;

}  // namespace

Texture::Texture() {
  static int count = 0;
  id_ = ++count;
  AllTextures().push_back(this);
}

Texture::~Texture() {
  std::erase(AllTextures(), this);
}

Ref<Texture> Texture::FromBytes(const void* data, size_t size) {
  std::optional<Image> image = DecodeImage(data, size, GetLongestTextureSide());
  if (!image) return nullptr;
  auto texture = MakeRef<Texture>();
  texture->encoded_.assign(static_cast<const char*>(data), size);
  texture->Upload(*image);
  return texture;
}

Ref<Texture> Texture::FromPixels(const void* premultipliedRgba, int width, int height) {
  if (!premultipliedRgba || width <= 0 || height <= 0 || std::max(width, height) > GetLongestTextureSide())
    return nullptr;
  auto texture = MakeRef<Texture>();
  const auto* bytes = static_cast<const uint8_t*>(premultipliedRgba);
  // The product is made as size_t because int would overflow: a square of 32768 has 4294967296
  // bytes. The copy is kept because there is no file or encoded form to reload from.
  texture->pixels_ = {width, height, {bytes, bytes + size_t{4} * width * height}};
  texture->Upload(texture->pixels_);
  return texture;
}

Ref<Texture> Texture::MakeBlank(int side) {
  auto texture = MakeRef<Texture>();
  texture->place_ = std::make_unique<PagePlace>(side, side);
  texture->size_ = {static_cast<float>(side), static_cast<float>(side)};
  return texture;
}

Ref<Texture> Texture::FromFrame(int width, int height) {
  auto texture = MakeRef<Texture>();
  // Not shared, because copying the frame defines the storage of the whole page anew and would
  // wipe out neighbours.
  texture->place_ = std::make_unique<PagePlace>(width, height, false);
  texture->place_->CopyFrame();
  texture->size_ = {static_cast<float>(width), static_cast<float>(height)};
  return texture;
}

const PagePlace& Texture::GetPlace() {
  if (!place_) Reload();
  wasDrawn_ = true;
  return *place_;
}

void Texture::SetPart(int x, int y, const Image& part) {
  place_->WritePart(x, y, part.width, part.height, part.pixels.data());
}

void Texture::Upload(const Image& image) {
  // A reload at the same size keeps its place, so boxes on the page stay valid and neighbours are
  // not disturbed.
  if (!place_ || place_->GetWidth() != image.width || place_->GetHeight() != image.height)
    place_ = std::make_unique<PagePlace>(image.width, image.height);
  place_->Write(image.pixels.data());
  size_ = image.GetSize();
  unpackedSize += image.pixels.size();
}

size_t Texture::GetUnpackedSize() {
  return unpackedSize;
}

void Texture::Reload() {
  if (!pixels_.pixels.empty()) return Upload(pixels_);
  const std::string file = encoded_.empty() ? ReadFile(path_).value_or("") : "";
  const std::string& bytes = encoded_.empty() ? file : encoded_;
  std::optional<Image> image = DecodeImage(bytes.data(), bytes.size(), GetLongestTextureSide());
  // What can't be read any more is not seen any more.
  Upload(image ? *image : Image{1, 1, std::vector<uint8_t>(4)});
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
  Ref<Texture> texture;
  // If the size can be told without decoding, decoding waits for GetPlace.
  if (const auto size = ReadPackedSize(bytes->data(), bytes->size(), GetLongestTextureSide())) {
    texture = MakeRef<Texture>();
    texture->size_ = *size;
    texture->encoded_ = *std::move(bytes);
  } else {
    texture = Texture::FromBytes(bytes->data(), bytes->size());
    if (!texture) {
      LogProblem("Not a picture: %s", path.c_str());
      return nullptr;
    }
    // The path suffices for a reload. Swapping frees the memory, which clearing would keep; with
    // nothing encoded, PackUnseen leaves this texture's pixels alone.
    std::string().swap(texture->encoded_);
  }
  texture->path_ = path;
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
  // The map itself holds one reference, so a count of 1 means nobody else has it.
  std::erase_if(textures_, [](const auto& entry) { return entry.second->GetHoldCount() == 1; });
}

void TextureCache::RemoveAll() {
  textures_.clear();
}

void TextureCache::ReloadAll() {
  for (Texture* texture : std::vector(AllTextures()))
    if (texture->GetHoldCount() > 0 && texture->HasPlace()) texture->Reload();
}

void TextureCache::PackUnseen() {
  // The exchange comes first so that the mark is cleared for each texture, packed or not. One
  // drawn before this call keeps its place now and loses it at the next call if not drawn in
  // between.
  for (Texture* texture : AllTextures())
    if (!std::exchange(texture->wasDrawn_, false) && !texture->encoded_.empty()) texture->place_.reset();
}

size_t TextureCache::GetCount() const {
  return textures_.size();
}

}  // namespace engine
