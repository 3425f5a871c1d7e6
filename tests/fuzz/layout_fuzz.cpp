#include "engine/base/director.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/scene.h"

// Any text as a layout: inspected, read, played for three frames and taken away again.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace engine;
  Director& director = Director::Get();
  if (!director.GetRunningScene()) {
    director.SetFrameSize(640, 960);
    director.RunScene(Scene::create().get());
  }
  const std::string text(reinterpret_cast<const char*>(data), size);
  LayoutNames names;
  InspectLayout(text, &names);
  if (Ref<Node> root = ReadLayoutFromBytes(text)) {
    director.GetRunningScene()->AppendChild(root.get());
    for (int i = 0; i < 3; ++i) director.Frame(0.4f);
    root->DetachFromParent();
  }
  director.Frame(0.4f);
  return 0;
}
