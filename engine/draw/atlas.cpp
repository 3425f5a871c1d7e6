/*
 * Reads property lists that name the pictures within a larger texture, and remembers them by path.
 * FindFrame and Load both go through FindList, which parses a list on its first use. A list that
 * can't be read isn't remembered, so the next request tries the file again. The frames are kept
 * without a texture, which FindFrame fetches from TextureCache each time; so a remembered list
 * keeps no texture alive.
 */
#include "engine/draw/atlas.h"

#include <cmath>
#include <cstdlib>
#include <cstring>
#include <pugixml.hpp>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// A property list writes each entry of a dictionary as a <key> and the value behind it.
pugi::xml_node FindValue(pugi::xml_node dictionary, const char* key) {
  for (pugi::xml_node entry : dictionary.children("key"))
    if (std::strcmp(entry.child_value(), key) == 0) return entry.next_sibling();
  // An empty node can be searched again and reads as "", so callers chain lookups without checking
  // each step.
  return {};
}

// The numbers of a text such as "{{2,2},{64,32}}"; false unless there are exactly `count`.
bool ReadNumbers(const char* text, float* numbers, int count) {
  int found = 0;
  while (*text) {
    if (!std::strchr("0123456789-.", *text)) {
      ++text;
      continue;
    }
    char* end = nullptr;
    const float number = std::strtof(text, &end);
    // A lone "-" or "." gives no number: strtof then leaves `end` at `text`, and without this
    // check the loop would never move on.
    if (end == text || found == count || !std::isfinite(number)) return false;
    numbers[found++] = number;
    text = end;
  }
  return found == count;
}

bool ReadFrame(pugi::xml_node dictionary, AtlasFrame& frame) {
  float rect[4], size[2];
  if (!ReadNumbers(FindValue(dictionary, "frame").child_value(), rect, 4)) return false;
  frame.rect = {rect[0], rect[1], rect[2], rect[3]};
  // A boolean is an empty element, <true/> or <false/>, so its name is the value.
  frame.rotated = std::strcmp(FindValue(dictionary, "rotated").name(), "true") == 0;
  if (!ReadNumbers(FindValue(dictionary, "sourceSize").child_value(), size, 2)) {
    // Without a readable sourceSize the picture counts as untrimmed.
    size[0] = rect[2];
    size[1] = rect[3];
  }
  frame.untrimmedSize = {size[0], size[1]};
  return rect[2] >= 0 && rect[3] >= 0 && size[0] >= 0 && size[1] >= 0;
}

}  // namespace

AtlasCache& AtlasCache::Get() {
  static auto* cache = new AtlasCache;
  return *cache;
}

// The result points into `lists_` and stays good until RemoveUnreferenced or RemoveAll drops that
// list.
AtlasCache::List* AtlasCache::FindList(const std::string& plistPath) {
  if (auto known = lists_.find(plistPath); known != lists_.end()) return &known->second;
  std::optional<std::string> bytes = ReadFile(plistPath);
  if (!bytes) return nullptr;

  pugi::xml_document document;
  document.load_buffer(bytes->data(), bytes->size());
  pugi::xml_node top = document.child("plist").child("dict");
  const char* fileName = FindValue(FindValue(top, "metadata"), "textureFileName").child_value();
  if (!*fileName) {
    LogProblem("Not a list of pictures: %s", plistPath.c_str());
    return nullptr;
  }
  List list;
  // The picture is looked for beside its list: "ui/a.plist" with "a.png" gives "ui/a.png". Without
  // a slash, npos + 1 wraps to 0 and the folder is empty.
  list.texturePath = plistPath.substr(0, plistPath.rfind('/') + 1) + fileName;
  for (pugi::xml_node key : FindValue(top, "frames").children("key")) {
    AtlasFrame frame;
    if (ReadFrame(key.next_sibling(), frame))
      list.frames[key.child_value()] = frame;
    else
      LogProblem("Broken picture in %s: %s", plistPath.c_str(), key.child_value());
  }
  return &(lists_[plistPath] = std::move(list));
}

Ref<Texture> AtlasCache::Load(const std::string& plistPath) {
  List* list = FindList(plistPath);
  return list ? TextureCache::Get().Load(list->texturePath) : nullptr;
}

bool AtlasCache::FindFrame(const std::string& plistPath, const std::string& frameName, AtlasFrame& frame) {
  List* list = FindList(plistPath);
  if (!list) return false;
  auto found = list->frames.find(frameName);
  if (found == list->frames.end()) {
    LogProblem("No picture \"%s\" in %s", frameName.c_str(), plistPath.c_str());
    return false;
  }
  Ref<Texture> texture = TextureCache::Get().Load(list->texturePath);
  if (!texture) return false;
  frame = found->second;
  frame.texture = texture;
  return true;
}

void AtlasCache::RemoveUnreferenced() {
  std::erase_if(lists_, [](const auto& entry) {
    Texture* texture = TextureCache::Get().Find(entry.second.texturePath);
    // The one hold is TextureCache's own. A list also goes when its texture is no longer in that
    // cache.
    return !texture || texture->GetHoldCount() == 1;
  });
}

void AtlasCache::RemoveAll() {
  lists_.clear();
}

}  // namespace engine
