#include "tests/gallery/gallery.h"

namespace gallery {
namespace {

constexpr struct {
  const char* name;
  void (*build)(engine::Scene*);
} kScenes[] = {
    {"outside", BuildOutside},
};

}  // namespace

Ref<engine::Scene> MakeScene(const std::string& name) {
  for (const auto& entry : kScenes) {
    if (name != entry.name) continue;
    Ref<engine::Scene> scene = engine::Scene::create();
    entry.build(scene.get());
    return scene;
  }
  return nullptr;
}

std::vector<std::string> GetNames() {
  std::vector<std::string> names;
  for (const auto& entry : kScenes) names.push_back(entry.name);
  return names;
}

}  // namespace gallery
