#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/draw/image.h"
#include "engine/draw/texture_page.h"

namespace engine {

// A picture on the GPU. It remembers its path or its encoded bytes, to come back after a lost context. The
// app's own ones stay packed until they are drawn.
class Texture : public Object {
 public:
  // From PNG or JPEG bytes; none when they do not decode, are empty or larger than the GL limit.
  static Ref<Texture> FromBytes(const void* data, size_t size);
  static Ref<Texture> FromPixels(const void* premultipliedRgba, int width, int height);
  static Ref<Texture> MakeBlank(int side);               // to be filled part by part
  static Ref<Texture> FromFrame(int width, int height);  // what was drawn last, upside down
  // Only of a blank one, which keeps no copy: it is filled anew after a lost context.
  void SetPart(int x, int y, const Image& part);
  ~Texture() override;

  int GetId() const { return id_; }       // a small running number that survives a reload
  Size GetSize() const { return size_; }  // in points
  const std::string& GetPath() const { return path_; }
  const PagePlace& GetPlace();  // for drawing: now it needs its pixels
  bool HasPlace() const { return place_ != nullptr; }
  // Of all pictures since the start, in bytes: what a frame adds makes it long.
  static size_t GetUnpackedSize();

 private:
  friend class TextureCache;
  template <class T, class... A>
  friend Ref<T> engine::MakeRef(A&&...);

  Texture();
  void Upload(const Image& image);
  void Reload();

  int id_;
  std::unique_ptr<PagePlace> place_;
  bool wasDrawn_ = false;  // since `PackUnseen`
  Size size_;
  // One of these brings it back.
  std::string path_, encoded_;
  Image pixels_;
};

// Textures by path.
class TextureCache {
 public:
  static TextureCache& Get();

  Ref<Texture> Load(const std::string& path);  // none when it can't be read; that is not remembered
  void Preload(const std::string& path);
  Texture* Find(const std::string& path) const;
  void Remove(const std::string& path);
  void RemoveUnreferenced();
  void RemoveAll();
  void PackUnseen();  // takes the pixels of those that were not drawn since it was last called
  void ReloadAll();   // after a lost context: every texture there is, also those that others hold
  size_t GetCount() const;

 private:
  TextureCache() = default;
  std::map<std::string, Ref<Texture>, std::less<>> textures_;
};

}  // namespace engine
