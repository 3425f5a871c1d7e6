#include <filesystem>
#include <fstream>

#include "engine/base/director.h"
#include "engine/draw/label.h"
#include "engine/storage/files.h"

namespace {

std::string folder;

void Write(const std::string& name, const uint8_t* data, size_t size) {
  std::ofstream(folder + name, std::ios::binary).write(reinterpret_cast<const char*>(data), size);
}

// Fonts stay once they are read, so each gets a name of its own.
void DrawWithFont(const uint8_t* data, size_t size) {
  static int count = 0;
  const std::string name = std::to_string(++count) + ".ttf";
  Write(name, data, size);
  Ref<engine::TextLabel> label = engine::TextLabel::create("Ag1 A", name, 20);
  label->SetDimensions({30, 0});
  label->Draw(engine::Director::Get().GetRenderer());
  std::filesystem::remove(folder + name);
}

}  // namespace

// Any bytes as each file that something is drawn from: a picture, a list of pictures, a font, a font that is
// a picture.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace engine;
  if (folder.empty()) {
    std::string made = std::filesystem::temp_directory_path() / "vantor_fuzz_XXXXXX";
    folder = std::string(mkdtemp(made.data())) + "/";
    SetResourceFolder(folder);
  }
  for (const char* name : {"x.png", "x.plist", "x.fnt"}) Write(name, data, size);

  Texture::FromBytes(data, size);
  AtlasFrame frame;
  AtlasCache::Get().FindFrame("x.plist", "x", frame);
  Ref<BitmapLabel> label =
      BitmapLabel::create(std::string(reinterpret_cast<const char*>(data), size), "x.fnt");
  label->SetWidth(100);
  label->Draw(Director::Get().GetRenderer());
  label.Reset();
  DrawWithFont(data, size);
  AtlasCache::Get().RemoveAll();
  TextureCache::Get().RemoveAll();
  FreeDeadObjects();
  return 0;
}
