/*
 * Feeds bytes to one of three readers of stored data. The resource list is parsed from memory,
 * while a pack and the settings go through one file, which each such run writes anew.
 */
#include <unistd.h>

#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/resource_pack.h"
#include "engine/storage/user_defaults.h"

namespace {

// In memory, one for each process.
const std::string& GetFolder() {
  static const std::string folder = [] {
    // mkdtemp writes the final name over the X's, so it needs a string that can be changed.
    std::string path = "/dev/shm/vantor_fuzz_XXXXXX";
    return std::string(mkdtemp(path.data())) + "/";
  }();
  return folder;
}

void ReadPack(const std::string& path) {
  if (auto pack = engine::ResourcePack::Open(path))
    for (const char* entry : {"a", "\\b\\c", ""}) pack->Read(entry);
}

void ReadResourceList(const std::string& bytes) {
  pugi::xml_document list;
  list.load_buffer(bytes.data(), bytes.size());
  engine::ResourceConfig config;
  config.Init(list);
  std::string rest;
  // Paths with either kind of slash, a doubled one and nothing but one try how the list splits a
  // name.
  for (const char* file : {"a/b/c", "a\\b", "/", "a//b/c"})
    if (const auto* folder = config.GetResourceConfigData(file, rest))
      folder->GetPakName(config.GetMajorVersion());
}

}  // namespace

// The first byte chooses: a pack, a resource list or the stored settings.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  const std::string bytes(reinterpret_cast<const char*>(data + 1), size - 1);
  if (data[0] == 'l') {
    ReadResourceList(bytes);
    return 0;
  }
  const std::string path = GetFolder() + "user_defaults.xml";
  engine::WriteFileAtomically(path, bytes.data(), bytes.size());
  if (data[0] == 'p') {
    ReadPack(path);
  } else {
    engine::SetPrivateFolder(GetFolder());
    // The settings object outlives a single input, so it has to be told to read the file again.
    engine::UserDefaults::Get().Reload();
  }
  return 0;
}
