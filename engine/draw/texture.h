#pragma once

#include <cstddef>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {

// A picture on the GPU. It remembers its path or its encoded bytes, to come back after a lost context.
class Texture : public Object {
 public:
  // From PNG or JPEG bytes; none when they do not decode, are empty or larger than the GL limit.
  static Ref<Texture> FromBytes(const void* data, size_t size);
  static Ref<Texture> FromPixels(const void* premultipliedRgba, int width, int height);
  ~Texture() override;

  int GetId() const { return id_; }  // a small running number that survives a reload
  Size GetSize() const { return size_; }
  const std::string& GetPath() const { return path_; }
  unsigned GetGlName() const { return glName_; }

 private:
  friend class TextureCache;
  Texture();
  template <class T, class... A>
  friend Ref<T> engine::MakeRef(A&&...);

  bool Upload(const void* premultipliedRgba, int width, int height);
  bool Reload();

  int id_;
  unsigned glName_ = 0;
  Size size_;
  std::string path_, bytes_;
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
  void ReloadAll();  // after a lost context; the old GL names are forgotten, never deleted
  size_t GetCount() const;

 private:
  TextureCache() = default;
};

}  // namespace engine
