/*
 * Keeps the bytes of files by path together with what was parsed from them, and empties the
 * resource caches when files are to be read anew. Bytes are shared, so a purge takes them from no
 * one who still holds them.
 */
#include "engine/storage/file_cache.h"

#include "engine/draw/atlas.h"
#include "engine/draw/bitmap_font.h"
#include "engine/draw/font.h"
#include "engine/sound/sound_engine.h"
#include "engine/storage/files.h"

namespace engine {

FileCache& FileCache::Get() {
  static auto* cache = new FileCache;
  return *cache;
}

std::shared_ptr<const std::string> FileCache::Load(const std::string& path) {
  auto found = files_.find(path);
  if (found != files_.end()) return found->second.bytes;
  auto bytes = ReadFile(path);
  if (!bytes || bytes->empty()) return nullptr;
  return files_[path].bytes = std::make_shared<const std::string>(std::move(*bytes));
}

Ref<Texture> FileCache::LoadAtlas(const std::string& plistPath) {
  return AtlasCache::Get().Load(plistPath);
}

std::shared_ptr<void> FileCache::GetParsed(const std::string& path) const {
  auto found = files_.find(path);
  return found == files_.end() ? nullptr : found->second.parsed;
}

void FileCache::SetParsed(const std::string& path, std::shared_ptr<void> parsed) {
  auto found = files_.find(path);
  // Load must have kept the path first. After a failed load or a purge the parsed object is
  // dropped, so that it can't outlive the entry for its bytes.
  if (found != files_.end()) found->second.parsed = std::move(parsed);
}

void FileCache::Purge() {
  files_.clear();
  AtlasCache::Get().RemoveAll();
}

void ReadResourcesAnew() {
  FileCache::Get().Purge();
  TextureCache::Get().RemoveAll();
  BitmapFont::ForgetAll();
  Font::ReadAllAnew();
  SoundEngine::Get().UnloadAll();
}

}  // namespace engine
