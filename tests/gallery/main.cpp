// Shows one scene of the gallery in a window: ./play --gallery NAME.
#include <cstdio>

#include "engine/base/director.h"
#include "host/phone.h"
#include "tests/gallery/gallery.h"

// Runs one gallery scene until the director ends. After TakeOptions only the scene name may be
// left, as argv[0]. The phone is switched on before Show, which needs its frame size. Returns 2
// for wrong usage and 1 without a phone or scene.
int main(int argc, char** argv) {
  auto options = host::TakeOptions(argc, argv);
  if (!options || argc != 1) {
    std::fprintf(stderr, "gallery [options] NAME\n%sScenes:\n", host::kOptionsHelp);
    for (const std::string& name : gallery::GetNames()) std::fprintf(stderr, "  %s\n", name.c_str());
    return 2;
  }
  auto phone = host::Phone::SwitchOn(*options, false);
  if (!phone) return 1;
  if (!gallery::Show(argv[0], phone->GetFrameSize())) {
    std::fprintf(stderr, "There is no scene %s\n", argv[0]);
    return 1;
  }
  engine::Director& director = engine::Director::Get();
  while (!director.IsEnded()) director.Frame();
  return 0;
}
