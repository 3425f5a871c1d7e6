/*
 * Shows samples of what the engine can draw, from atlas frames and nine slices to particles and a
 * custom shader. BuildDrawing opens the page and lets a short-lived DrawingBoard fill the page's
 * board: the Make functions each build one node, and Place puts it into the next cell of a grid
 * with a caption. A null node takes no cell. Below the grid come a line of text and a field of a
 * thousand sprites.
 */
#include <cmath>

#include "engine/base/notification_center.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/draw/particle_system.h"
#include "engine/draw/progress_timer.h"
#include "engine/scene/action.h"
#include "engine/storage/files.h"
#include "tests/gallery/gallery.h"
#include "tests/gallery/gallery_page.h"

namespace gallery {
namespace {

using namespace engine;

const std::string kPictures = "Graphics/Lobby/UI/Image/common/";

// Everything that draws, side by side, each with its name below.
class DrawingBoard {
 public:
  // The page owns the board and has to outlive this object, which keeps a bare pointer.
  explicit DrawingBoard(GalleryPage* page) : board_(page->GetBoard()) {}

  void Fill() {
    // The backdrop goes in first and not through Place, so it uses up no cell and gets no caption.
    if (Ref<NineSliceSprite> night = NineSliceSprite::create(kPictures + "panel_dark.png")) {
      night->SetContentSize({600, 650});
      night->SetPosition(320, -425);
      board_->AppendChild(night.get());
    }
    AtlasFrame drop;
    if (AtlasCache::Get().FindFrame("Graphics/Battle/drops.plist", "elemental_fire.png", drop))
      Place("atlas", Sprite::create(drop), 1);
    Place("on its side", MakeTurned(), 1);
    PlaceGlows();
    if (Ref<NineSliceSprite> panel = NineSliceSprite::create(kPictures + "panel.png")) {
      panel->SetContentSize({110, 70});
      Place("nine slices", panel, 1);
    }
    if (Ref<Sprite> picture = Sprite::create(kPictures + "bar_green_small.png")) {
      Ref<ProgressTimer> bar = ProgressTimer::create(picture.get());
      bar->RunAction(RepeatForever(ProgressFromTo(2, 0, 100)).get());
      bar->SetPercentage(60);
      Place("progress", bar, 1);
    }
    Place("spaced digits", MakeSpacedDigits(), 1);
    Place("gravity", MakeFountain(), 1);
    Place("radius", MakeWheel(), 1);
    Place("own shader", MakeShaded(), 1);
    Ref<TextLabel> text =
        TextLabel::create("하늘을 나는 작은 비행사들의 이야기가 지금 시작됩니다. 雲の上へ、出発！",
                          "Fonts/round.ttf", 24, {560, 0}, TextAlign::kCenter);
    text->SetPosition(320, -700);
    board_->AppendChild(text.get());
  }

 private:
  // Cells run left to right, three to a row. With count_ at 4, 4 % 3 = 1 gives x = 320 and the
  // whole division 4 / 3 = 1 gives y = -355. Null is turned away before count_ grows, so a missing
  // picture leaves no gap. The caption is a child of the board, not of the node, so the node's
  // scale doesn't touch it.
  void Place(const std::string& name, Ref<Node> node, float scale) {
    if (!node) return;
    const float x = 120 + 200 * (count_ % 3), y = -180 - 175 * (count_ / 3);
    ++count_;
    node->SetPosition(x, y);
    node->SetScale(scale);
    board_->AppendChild(node.get());
    Ref<TextLabel> caption = TextLabel::create(name, "Fonts/round.ttf", 20);
    caption->SetColor({190, 205, 240});
    caption->SetPosition(x, y - 76);
    board_->AppendChild(caption.get());
  }

  // The star, lying on its side in its texture as an atlas may keep it.
  static Ref<Node> MakeTurned() {
    const std::string bytes = ReadFile(kPictures + "star_big_on.png").value_or("");
    const std::optional<Image> upright = DecodeImage(bytes.data(), bytes.size(), 4096);
    if (!upright) return nullptr;
    // Width and height change places. Pixel (x, y), 4 bytes long, moves to column height - 1 - y
    // of row x, a quarter turn clockwise. In a picture 3 wide and 2 high, (0, 0) lands in column 1
    // of row 0 and (2, 1) in column 0 of row 2.
    Image side{upright->height, upright->width, std::vector<uint8_t>(upright->pixels.size())};
    for (int y = 0; y < upright->height; ++y)
      for (int x = 0; x < upright->width; ++x)
        std::copy_n(&upright->pixels[4 * (y * upright->width + x)], 4,
                    &side.pixels[4 * (x * side.width + upright->height - 1 - y)]);
    const Size size{float(upright->width), float(upright->height)};
    return Sprite::create(AtlasFrame{Texture::FromPixels(side.pixels.data(), side.width, side.height),
                                     {0, 0, size.width, size.height},
                                     true,
                                     size});
  }

  // Additive light fades with its opacity.
  void PlaceGlows() {
    Ref<Node> group = Node::create();
    for (int i = 0; i < 3; ++i) {
      Ref<Sprite> glow = Sprite::create(kPictures + "glow.png");
      // One missing glow gives up the whole group, which is placed only after the loop.
      if (!glow) return;
      glow->FitTexture(glow->GetTexture());
      glow->SetContentSize({90, 90});
      glow->SetPosition(-50 + 50 * i, 0);
      glow->SetColor({255, 150, 60});
      // The shift halves the opacity from left to right: 255, 127, 63.
      glow->SetOpacity(uint8_t(255 >> i));
      glow->SetBlendFunction(kBlendAdditive);
      group->AppendChild(glow.get());
    }
    Place("additive fade", group, 1);
  }

  static Ref<Node> MakeSpacedDigits() {
    Ref<BitmapLabel> digits = BitmapLabel::create("", "Fonts/gold_28.fnt");
    digits->SetExtraSpacing(4);
    digits->SetCaption("12,345");
    return digits;
  }

  static Ref<Node> MakeFountain() {
    ParticleSettings settings;
    settings.count = 80;
    // With 60 a second and at most 1.1 + 0.2 seconds of life, about 78 exist at once, just under
    // the count of 80.
    settings.emissionRate = 60;
    settings.life = {1.1f, 0.2f};
    settings.angle = {90, 25};
    settings.speed = {150, 30};
    settings.gravity = {0, -220};
    settings.startSize = {22, 6};
    settings.endSize = {8, 0};
    settings.startColor.value = {1, 0.9f, 0.4f, 1};
    settings.endColor.value = {1, 0.3f, 0.2f, 0};
    return ParticleSystem::create(settings, TextureCache::Get().Load(kPictures + "star_on.png").get());
  }

  static Ref<Node> MakeWheel() {
    ParticleSettings settings;
    settings.count = 60;
    // 40 a second times 1.5 seconds of life is exactly the count of 60. In that time each one
    // turns by 200 * 1.5 = 300 degrees while its radius shrinks from 60 to 4.
    settings.emissionRate = 40;
    settings.life = {1.5f, 0};
    settings.angle = {0, 180};
    settings.radiusMode = true;
    settings.startRadius = {60, 0};
    settings.endRadius = {4, 0};
    settings.degreesPerSecond = {200, 0};
    settings.startSize = {26, 0};
    settings.endSize = {6, 0};
    settings.startColor.value = {0.5f, 0.8f, 1, 0};
    settings.endColor.value = {1, 1, 1, 1};
    settings.additive = true;
    return ParticleSystem::create(settings, TextureCache::Get().Load(kPictures + "glow.png").get());
  }

  // A program of the game's own comes back by itself after the surface was lost.
  static Ref<Node> MakeShaded() {
    Ref<Sprite> sprite = Sprite::create(kPictures + "star_big_on.png");
    if (!sprite) return nullptr;
    auto program = MakeRef<ShaderProgram>();
    // Runs once below and again on each kEventComeToForeground. It rebuilds the same object, so
    // the sprite needs no new shader.
    const auto initialise = [program = program.get()] {
      program->Reset();
      // All four channels are multiplied by the texture's alpha, so the colour is premultiplied:
      // v_place.x = 0.25 with alpha 0.5 gives (0.125, 0.15, 0.375, 0.5).
      program->InitWithSources(R"(
          attribute vec4 a_position; attribute vec2 a_texCoord; uniform mat4 u_matrix; varying mediump vec2 v_place;
          void main() { gl_Position = u_matrix * a_position; v_place = a_texCoord; })",
                               R"(
          precision mediump float; uniform sampler2D u_texture; varying vec2 v_place;
          void main() {
            float alpha = texture2D(u_texture, v_place).a;
            gl_FragColor = vec4(v_place.x, 0.3, 1.0 - v_place.x, 1.0) * alpha;
          })");
      // In OpenGL ES attribute places take effect at linking, and uniforms can be looked up only
      // in a linked program, hence this order.
      program->AddAttribute("a_position", ShaderProgram::kPositionAttribute);
      program->AddAttribute("a_texCoord", ShaderProgram::kTexCoordAttribute);
      program->Link();
      program->UpdateUniforms();
    };
    initialise();
    NotificationCenter::Get().AddObserver(program.get(), kEventComeToForeground, initialise);
    sprite->SetShader(program.get());
    return sprite;
  }

  Node* board_;
  int count_ = 0;
};

}  // namespace

void BuildDrawing(Scene* scene) {
  Ref<GalleryPage> page = GalleryPage::Open(scene, "drawing.ccbi");
  if (!page) return;
  DrawingBoard(page.get()).Fill();

  // A thousand pictures of one texture, drawn at once.
  Ref<Texture> star = TextureCache::Get().Load(kPictures + "star_on.png");
  // The root keeps the density even, and 2.4 radians is close to the golden angle. The last
  // distance is about 3.8 * 31.6 = 120; with x stretched twofold the field spans roughly 80 to 560
  // across and -1022 to -782 in y.
  for (int i = 0; i < 1000; ++i) {
    Ref<Sprite> sprite = Sprite::create(star.get());
    const float angle = i * 2.4f, distance = 3.8f * std::sqrt(float(i));  // like the seeds of a sunflower
    sprite->SetPosition(320 + 2 * distance * std::cos(angle), -902 + distance * std::sin(angle));
    sprite->SetScale(0.4f);
    sprite->SetRotation(i * 7.f);
    page->GetBoard()->AppendChild(sprite.get(), 1);
  }
}

}  // namespace gallery
