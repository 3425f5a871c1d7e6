#include "engine/draw/sprite.h"
#include "engine/scene/layer.h"
#include "tests/support/stage.h"

namespace engine {
namespace {

struct DrawTest : tests::StageTest {
  static Color At(float x, float y) { return tests::Stage::Get().GetColor({x, y}); }
};

TEST_F(DrawTest, ShowsTheSamePictureAfterTheContextWasLost) {
  scene->AppendChild(ColorLayer::create({40, 60, 90}, 255).get());
  const uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255};
  Ref<Sprite> sprite = Sprite::create(Texture::FromPixels(pixels, 2, 1).get());
  sprite->SetPosition(100, 100);
  sprite->SetScale(50);
  scene->AppendChild(sprite.get());
  for (bool lost : {false, true}) {
    if (lost) tests::Stage::Get().LoseContext();
    Step();
    EXPECT_EQ(At(10, 10), (Color{40, 60, 90}));
    EXPECT_EQ(At(60, 100), (Color{255, 0, 0}));
    EXPECT_EQ(At(140, 100), (Color{0, 255, 0}));
    EXPECT_EQ(director.GetDrawCallCount(), 2);
  }
}

}  // namespace
}  // namespace engine
