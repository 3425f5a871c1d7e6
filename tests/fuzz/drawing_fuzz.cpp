#include <filesystem>
#include <fstream>

#include "engine/base/director.h"
#include "engine/draw/label.h"
#include "engine/storage/files.h"

// Any bytes as each file that something is drawn from: a picture, a list of pictures, a font that is a
// picture.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace engine;
  static const std::string folder = [] {
    std::string made = std::filesystem::temp_directory_path() / "vantor_fuzz_XXXXXX";
    made = std::string(mkdtemp(made.data())) + "/";
    SetResourceFolder(made);
    return made;
  }();
  for (const char* name : {"x.png", "x.plist", "x.fnt"})
    std::ofstream(folder + name, std::ios::binary).write(reinterpret_cast<const char*>(data), size);

  Texture::FromBytes(data, size);
  AtlasFrame frame;
  AtlasCache::Get().FindFrame("x.plist", "x", frame);
  Ref<BitmapLabel> label =
      BitmapLabel::create(std::string(reinterpret_cast<const char*>(data), size), "x.fnt");
  label->SetWidth(100);
  label->Draw(Director::Get().GetRenderer());
  label.Reset();
  AtlasCache::Get().RemoveAll();
  TextureCache::Get().RemoveAll();
  FreeDeadObjects();
  return 0;
}
