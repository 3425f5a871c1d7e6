/*
 * Puts small pictures of pure colour on a stage, renders a frame and reads single pixels back, so
 * that each check is a colour at a computed point. Show places a node at (100, 100) and steps
 * once; a picture's edges follow from its size times its scale. Files are written into a temporary
 * resource folder, and the caches are emptied before each test because they belong to the process.
 * Besides colours, the tests compare draw calls, the sizes of text and the amount of unpacked
 * pixels.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/draw/font.h"
#include "engine/draw/label.h"
#include "engine/draw/line_break.h"
#include "engine/draw/motion_streak.h"
#include "engine/draw/nine_slice.h"
#include "engine/draw/particle_system.h"
#include "engine/draw/progress_timer.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/layer.h"
#include "engine/storage/file_cache.h"
#include "engine/storage/files.h"
#include "tests/support/stage.h"
#include "tests/support/temporary_folder.h"

namespace engine {
namespace {

constexpr Color kBlack{0, 0, 0}, kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kWhite{255, 255, 255};

Image MakeImage(int width, const std::vector<Color>& colors) {
  // The height follows from the number of colours, which must be a multiple of the width.
  Image image{width, static_cast<int>(colors.size()) / width, {}};
  for (Color color : colors) image.pixels.insert(image.pixels.end(), {color.r, color.g, color.b, 255});
  return image;
}

Ref<Texture> MakeTexture(int width, const std::vector<Color>& colors) {
  const Image image = MakeImage(width, colors);
  return Texture::FromPixels(image.pixels.data(), image.width, image.height);
}

struct DrawTest : tests::StageTest {
  DrawTest() {
    SetResourceFolder(folder.GetPath());
    // The tests use the same names, such as a.png, for different pictures, so nothing may be left
    // over from the test before.
    AtlasCache::Get().RemoveAll();
    TextureCache::Get().RemoveAll();
  }

  static Color At(float x, float y) { return tests::Stage::Get().GetColor({x, y}); }
  // The nearest pure colour: enlarged pixels run into each other.
  static Color PureAt(float x, float y) {
    const auto round = [](uint8_t part) -> uint8_t { return part < 128 ? 0 : 255; };
    const Color color = At(x, y);
    return {round(color.r), round(color.g), round(color.b)};
  }
  // Shows it in the middle of (100, 100).
  void Show(Node* node, float scale = 1) {
    node->SetPosition(100, 100);
    node->SetScale(scale);
    // Nodes shown earlier stay in the scene below this one, unless the test detaches them.
    scene->AppendChild(node);
    Step();
  }

  const TemporaryFolder folder;
};

// Nobody waits for what is not seen yet, and nothing is ever seen without its pictures.
TEST_F(DrawTest, UnpacksWhatIsNotSeenYetALargePictureAFrame) {
  constexpr int kSide = 1100;  // 4.8 MB
  const std::string packed = PackPixels(MakeImage(kSide, std::vector<Color>(kSide * kSide, kRed)));
  const auto add = [&](Node* parent, std::initializer_list<const char*> files, Vec2 position) {
    for (const char* file : files) {
      folder.Write(file, packed);
      Ref<Sprite> sprite = Sprite::create(file);
      sprite->SetPosition(position);
      parent->AppendChild(sprite.get());
    }
  };
  // Counts in whole pictures and from this moment on, so what was unpacked before does not matter.
  const auto countUnpacked = [before = Texture::GetUnpackedSize()] {
    return (Texture::GetUnpackedSize() - before) / (size_t{4} * kSide * kSide);
  };
  Ref<Node> coming = Node::create();
  // Three pictures are hidden by their parent's opacity and two lie far off to the side: five are
  // waiting, and one is unpacked per frame.
  coming->SetGroupOpacity(0);
  scene->AppendChild(coming.get());
  add(coming.get(), {"a", "b", "c"}, {300, 300});
  add(scene, {"d", "e"}, {3000, 300});
  for (const size_t count : {1, 2, 3}) {
    Step();
    EXPECT_EQ(countUnpacked(), count);
    EXPECT_EQ(At(300, 300), kBlack);
  }
  add(scene, {"f", "g"}, {300, 300});
  Step();
  // The two that are visible at once may not wait, and one of those waiting gets its turn as well:
  // 3 + 2 + 1.
  EXPECT_EQ(countUnpacked(), 6u);
  EXPECT_EQ(At(300, 300), kRed);
}

TEST_F(DrawTest, ShowsTheSamePictureAfterTheContextWasLost) {
  folder.Write("a.png", EncodePng(MakeImage(2, {kRed, kGreen})));
  scene->AppendChild(ColorLayer::create({40, 60, 90}, 255).get());
  const std::string encoded = EncodePng(MakeImage(1, {kBlue}));
  // Comes from memory and not from a file, so after the loss there is no file to read it from
  // again.
  Ref<Sprite> kept = Sprite::create(Texture::FromBytes(encoded.data(), encoded.size()).get());
  Ref<Sprite> sprite = Sprite::create("a.png");
  ASSERT_TRUE(sprite);
  const int id = sprite->GetTexture()->GetId();
  kept->SetPosition(300, 100);
  kept->SetScale(50);
  scene->AppendChild(kept.get());
  scene->AppendChild(TextLabel::create("안녕", "", 30).get());
  Show(sprite.get(), 50);
  // Taken with a layer, a picture from a file, one from memory and text on the stage, since each
  // of them has to be restored.
  const Image before = director.ReadPicture().value();
  EXPECT_EQ(At(10, 300), (Color{40, 60, 90}));
  EXPECT_EQ(At(60, 100), kRed);
  EXPECT_EQ(At(140, 100), kGreen);
  EXPECT_EQ(At(300, 100), kBlue);
  tests::Stage::Get().LoseContext();
  Step();
  EXPECT_EQ(director.ReadPicture()->pixels, before.pixels);
  // The texture is refilled under its old id, so an id that was noted before stays valid.
  EXPECT_EQ(sprite->GetTexture()->GetId(), id);
}

TEST_F(DrawTest, ShowsPartsOfAnAtlas) {
  // A picture of 2 x 1 on its side within 4 x 2, and the same upright. Both were trimmed from 4 x 3.
  folder.Write("atlas.png", EncodePng(MakeImage(4, {kRed, kBlue, kGreen, kBlack,  //
                                                    kGreen, kBlue, kRed, kGreen})));
  // The size of a turned frame is given as it looks upright: {2,1} takes up one column and two
  // rows of the atlas. The last frame has numbers that cannot be read and must be refused without
  // spoiling the others.
  folder.Write("atlas.plist", R"(<?xml version="1.0"?><plist version="1.0"><dict>
    <key>metadata</key><dict><key>textureFileName</key><string>atlas.png</string></dict>
    <key>frames</key><dict>
      <key>turned</key><dict><key>frame</key><string>{{0,0},{2,1}}</string><key>rotated</key><true/>
        <key>sourceSize</key><string>{4,3}</string></dict>
      <key>upright</key><dict><key>frame</key><string>{{2, 1}, {2, 1}}</string><key>rotated</key><false/>
        <key>sourceSize</key><string>{4,3}</string></dict>
      <key>broken</key><dict><key>frame</key><string>{{2,nan},{2}}</string></dict>
    </dict></dict></plist>)");
  for (const char* name : {"turned", "upright"}) {
    AtlasFrame frame;
    ASSERT_TRUE(AtlasCache::Get().FindFrame("atlas.plist", name, frame));
    Ref<Sprite> sprite = Sprite::create(frame);
    EXPECT_EQ(sprite->GetContentSize(), (Size{4, 3}));
    // At 20 times, the full 4 x 3 covers 60 to 140 across and 70 to 130 in height. The trimmed 2 x
    // 1 sits in its middle, from 80 to 120 and from 90 to 110.
    Show(sprite.get(), 20);
    EXPECT_EQ(PureAt(70, 100), kBlack) << name;  // trimmed away
    EXPECT_EQ(PureAt(83, 100), kRed) << name;
    EXPECT_EQ(PureAt(117, 100), kGreen) << name;
    EXPECT_EQ(PureAt(100, 115), kBlack) << name;
    scene->DetachAllChildren();
  }
  AtlasFrame frame;
  EXPECT_FALSE(AtlasCache::Get().FindFrame("atlas.plist", "broken", frame));
  EXPECT_FALSE(AtlasCache::Get().FindFrame("atlas.plist", "missing", frame));
  Step();
  TextureCache::Get().RemoveUnreferenced();
  // With the sprites gone, the atlas's own entry must not keep the picture in the cache.
  EXPECT_EQ(TextureCache::Get().GetCount(), 0u);
  EXPECT_TRUE(AtlasCache::Get().FindFrame("atlas.plist", "upright", frame));  // read again
}

TEST_F(DrawTest, BrokenFilesGiveNone) {
  const std::string png = EncodePng(MakeImage(4, std::vector<Color>(16, kRed)));
  // Nothing at all, plain text, half a PNG, and the first bytes of a JPEG with no picture behind
  // them.
  const std::string cases[] = {"", "not a picture", png.substr(0, png.size() / 2), "\xff\xd8\xff\xe0 cut"};
  for (const std::string& bytes : cases) {
    EXPECT_FALSE(Texture::FromBytes(bytes.data(), bytes.size()));
    folder.Write("a.png", bytes);
    folder.Write("a.plist", bytes + "<plist><dict><key>frames</key>");
    folder.Write("a.fnt", bytes);
    EXPECT_FALSE(Sprite::create("a.png"));
    AtlasFrame frame;
    EXPECT_FALSE(AtlasCache::Get().FindFrame("a.plist", "x", frame));
    Ref<BitmapLabel> label = BitmapLabel::create("12", "a.fnt");
    // Unlike the sprite, the label exists even without a usable font, and drawing it must do no
    // harm.
    Show(label.get());
  }
  folder.Write("a.png", png);  // a failure is not remembered
  EXPECT_TRUE(Sprite::create("a.png"));
}

// An update may arrive while the process lives.
TEST_F(DrawTest, ReadsFilesAnewAfterAnUpdate) {
  const std::string fonts = "/usr/share/fonts/opentype/noto/NotoSansCJK-";
  const auto update = [&](const char* weight, Color color, const char* width) {
    // A link cannot be created over an existing one, so the old one goes first.
    std::filesystem::remove(folder.GetPath() + "a.ttc");
    std::filesystem::create_symlink(fonts + weight + ".ttc", folder.GetPath() + "a.ttc");
    folder.Write("a.png", EncodePng(MakeImage(1, {color})));
    folder.Write("a.ccbi",
                 std::string("<Node size='") + width + " 1'><Sprite picture='a.png' scale='20'/></Node>");
    folder.Write("a.fnt", std::string("page id=0 file=\"a.png\"\nchar id=65 xadvance=") + width + "\n");
  };
  // Reads one thing of each kind: a layout, its picture, a font and a bitmap font. Every look is
  // added on top of the last, so the pixel shows the newest.
  const auto look = [&] {
    Ref<Node> layout = ReadLayout("a.ccbi");
    Show(layout.get());
    const float text = TextLabel::create("word", "a.ttc", 20)->GetContentSize().width;
    return std::tuple(layout->GetContentSize().width, At(100, 100), text,
                      BitmapLabel::create("A", "a.fnt")->GetContentSize().width);
  };
  update("Regular", kRed, "5");
  // These labels live through the update and hold on to the old fonts, which must not be handed to
  // labels made later.
  const Ref<TextLabel> kept = TextLabel::create("word", "a.ttc", 20);
  const Ref<BitmapLabel> alsoKept = BitmapLabel::create("A", "a.fnt");
  const auto old = look();
  update("Bold", kGreen, "7");
  // The files have changed already, but until they are asked to be read anew everything comes from
  // the caches.
  EXPECT_EQ(look(), old);
  ReadResourcesAnew();
  const auto [size, color, text, digits] = look();
  EXPECT_EQ(size, 7);
  EXPECT_EQ(color, kGreen);
  // The bold width depends on the font, so it is only expected to differ.
  EXPECT_NE(text, std::get<2>(old));
  EXPECT_EQ(digits, 7);
}

TEST_F(DrawTest, ACollectionHasAFaceForEachCountry) {
  std::filesystem::create_symlink("/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
                                  folder.GetPath() + "all.ttc");
  // Samples a grid of 6 x 6 points over one large character, enough to tell two shapes apart.
  const auto look = [&](const char* font) {
    scene->DetachAllChildren();
    Show(TextLabel::create("直", font, 100).get());
    std::vector<Color> pixels;
    for (float y = 60; y < 150; y += 15)
      for (float x = 60; x < 150; x += 15) pixels.push_back(At(x, y));
    return pixels;
  };
  const auto japanese = look("all.ttc");
  // Makes sure that a character was drawn at all; two empty pictures would be equal too.
  EXPECT_THAT(japanese, testing::Contains(kWhite));
  EXPECT_EQ(look("all.ttc#0"), japanese);
  // Chinese and Japanese share this character's code but write it differently, so another face of
  // the collection gives another shape.
  EXPECT_NE(look("all.ttc#2"), japanese);
}

TEST_F(DrawTest, ChangesItsPictureInThreeWays) {
  Ref<Texture> small = MakeTexture(2, {kRed, kRed}), large = MakeTexture(1, {kBlue, kBlue, kBlue});
  Ref<Sprite> sprite = Sprite::create(small.get());
  // A picture that cannot be found changes nothing: the old texture stays.
  EXPECT_FALSE(sprite->SetPicture("missing.png"));
  EXPECT_FALSE(sprite->SetPicture(""));
  EXPECT_EQ(sprite->GetTexture(), small.get());
  // Keeps the size of 2 x 1 and stretches the new picture into it, while SetTexture below takes
  // over the new picture's own 1 x 3.
  sprite->FitTexture(large.get());
  EXPECT_EQ(sprite->GetContentSize(), (Size{2, 1}));
  Show(sprite.get(), 40);
  EXPECT_EQ(At(65, 100), kBlue);
  EXPECT_EQ(At(100, 130), kBlack);
  sprite->SetTexture(large.get());
  EXPECT_EQ(sprite->GetContentSize(), (Size{1, 3}));
  sprite->SetTexture(nullptr);
  Step();
  EXPECT_EQ(At(100, 100), kBlack);
  // A sprite without a texture is skipped and does not cost an empty call.
  EXPECT_EQ(director.GetDrawCallCount(), 0);
}

TEST_F(DrawTest, BlendsAndFades) {
  scene->AppendChild(ColorLayer::create({100, 0, 0}, 255).get());
  Ref<Sprite> sprite = Sprite::create(MakeTexture(1, {kWhite}).get());
  sprite->SetColor({0, 200, 0});
  // 51 of 255 is a fifth: 200 / 5 = 40 of green, over the four fifths of the red that remain, 80.
  sprite->SetOpacity(51);
  Show(sprite.get(), 20);
  EXPECT_EQ(At(100, 100), (Color{80, 40, 0}));
  // Adds its 40 of green without taking anything from what lies below, so the red is back at 100.
  sprite->SetBlendFunction(kBlendAdditive);
  Step();
  EXPECT_EQ(At(100, 100), (Color{100, 40, 0}));
  // A group fades as a whole, whatever its parts do.
  scene->SetGroupOpacity(128);
  Step();
  EXPECT_EQ(At(100, 100), (Color{50, 20, 0}));
}

TEST_F(DrawTest, NineSlicesKeepTheirCorners) {
  Ref<NineSliceSprite> panel = NineSliceSprite::create();
  panel->SetTexture(MakeTexture(3, {kRed, kGreen, kRed, kGreen, kBlue, kGreen, kRed, kGreen, kRed}).get());
  panel->SetContentSize({30, 20});
  // 30 x 20 at 4 times covers 40 to 160 across and 60 to 140 in height.
  Show(panel.get(), 4);
  EXPECT_EQ(PureAt(42, 138), kRed);  // the corner is one pixel: 4 points
  EXPECT_EQ(PureAt(100, 138), kGreen);
  EXPECT_EQ(PureAt(42, 100), kGreen);
  EXPECT_EQ(PureAt(100, 100), kBlue);
  panel->SetInsets({50, 50, 50, 50});  // larger than the picture and the panel
  panel->SetContentSize({1, 1});
  // Nothing is compared here: insets that leave no middle only have to get through a frame.
  Step();
}

TEST_F(DrawTest, BarsFillFromTheirMidpoint) {
  Ref<Sprite> picture = Sprite::create(MakeTexture(2, {kRed, kGreen}).get());
  Ref<ProgressTimer> bar = ProgressTimer::create(picture.get());
  bar->SetPercentage(250);
  EXPECT_EQ(bar->GetPercentage(), 100);
  // The bar covers 60 to 140, so a quarter of it ends at 80.
  bar->SetPercentage(25);
  Show(bar.get(), 40);
  EXPECT_EQ(At(65, 100), kRed);
  EXPECT_EQ(At(85, 100), kBlack);
  // Now it fills from the right: the quarter is 120 to 140 and shows the green half of the
  // picture.
  bar->SetMidpoint({1, 0});
  Step();
  EXPECT_EQ(At(65, 100), kBlack);
  EXPECT_EQ(At(135, 100), kGreen);
}

TEST_F(DrawTest, ClipsByNestedBoxes) {
  class Window : public Node {
   public:
    explicit Window(Rect box) : box_(box) {}
    void DrawTree(Renderer& renderer) override {
      // The clip has to surround the drawing of the children and be taken off again, or it would
      // cut whatever is drawn next.
      renderer.PushClip(box_);
      Node::DrawTree(renderer);
      renderer.PopClip();
    }

   private:
    Rect box_;
  };
  scene = tests::Stage::Get().Clear({640, 960}, {800, 960});  // letterboxed
  // The inner box reaches to 150, but the outer one ends at 100. What remains is 50 to 100, and
  // the points tested lie just outside of it.
  auto outer = MakeRef<Window>(Rect{0, 0, 100, 100}), inner = MakeRef<Window>(Rect{50, 50, 100, 100});
  scene->AppendChild(outer.get());
  outer->AppendChild(inner.get());
  inner->AppendChild(ColorLayer::create(kRed, 255).get());
  Step();
  EXPECT_EQ(At(75, 75), kRed);
  for (Vec2 outside : {Vec2{49, 75}, Vec2{101, 75}, Vec2{75, 101}})
    EXPECT_EQ(At(outside.x, outside.y), kBlack);
  scene->DetachAllChildren();
  scene->AppendChild(ColorLayer::create(kRed, 255).get());
  // No clip may be left over from the frame before. The layer fills the stage but not the bars
  // beside it.
  Step();
  EXPECT_EQ(At(1, 5), kRed);
  EXPECT_EQ(At(-2, 5), kBlack);
}

TEST_F(DrawTest, WrapsAndAlignsText) {
  Ref<TextLabel> label = TextLabel::create("hello", "", 20);
  // The height of a single line, by which the expected heights below are counted.
  const Size one = label->GetContentSize();
  label->SetCaption("hello\nhello");
  EXPECT_FLOAT_EQ(label->GetContentSize().height, 2 * one.height);
  struct {
    const char* text;
    float width;
    int lines;
  } cases[] = {
      {"one two three", 80, 2},        {"안녕하세요여러분", 85, 2},
      {"漢字、漢字", 45, 3},           {"一二三…四五", 65, 3},  // no line begins with dots
      {"unbreakable", 50, 3},          {"", 80, 0},
      {"broken \xff\xc3 bytes", 0, 1},
  };
  // Width 0 means no wrapping, and height 0 lets the label grow with its text. A word that is too
  // long is cut, an empty text has no line, and bytes that are not UTF-8 still make one.
  for (const auto& [text, width, lines] : cases) {
    label->SetDimensions({width, 0});
    label->SetCaption(text);
    EXPECT_FLOAT_EQ(label->GetContentSize().height, lines * one.height) << text;
  }
  label->SetDimensions({200, 100});
  label->SetAlignment(TextAlign::kRight);
  label->SetVerticalAlignment(TextVerticalAlign::kBottom);
  label->SetCaption("hello");
  EXPECT_EQ(label->GetContentSize(), (Size{200, 100}));
  // The label keeps the size it was given, so only the text's own box shows the alignment.
  const Rect box = label->GetTextBox();
  EXPECT_FLOAT_EQ(box.MaxX(), 200);
  EXPECT_NEAR(box.y, 0, 1e-3);
}

TEST_F(DrawTest, KeepsWordsWithoutSpacesWhole) {
  // Each character is one wide, so the widths below are numbers of characters.
  const auto one = [](char32_t) { return 1.f; };
  const auto wrap = [&](const char* text, float width) {
    std::u32string lines;
    for (const TextLine& line : BreakLines(text, width, one)) lines.append(line.text) += U'|';
    return lines;
  };
  // Ten characters would fit into the first line, but the cut would fall inside the verb. The line
  // ends after five, where a phrase ends.
  EXPECT_EQ(wrap("雲の名前を知っています。", 10), U"雲の名前を|知っています。|");
  EXPECT_EQ(wrap("新しいお知らせが来ます", 10), U"新しいお知らせが|来ます|");
  EXPECT_EQ(wrap("친구를 불러 보세요", 9), U"친구를 불러|보세요|");
  EXPECT_EQ(wrap("六件稀有物品，售完即止。", 10), U"六件稀有物品，|售完即止。|");
  EXPECT_EQ(wrap("雲の名前を知って", 4), U"雲の名前|を知って|");  // two lines are better than three
}

TEST_F(DrawTest, CenteredTextLeavesNoWordAlone) {
  const auto one = [](char32_t) { return 1.f; };
  std::u32string lines;
  // Filled greedily, the first line would take 19 characters and leave "somewhere" alone. Centred,
  // the lines are evened out to 13 and 15.
  for (const TextLine& line : BreakLines("Thinks later, lands somewhere", 20, one, true)) {
    lines.append(line.text) += U'|';
  }
  EXPECT_EQ(lines, U"Thinks later,|lands somewhere|");
}

TEST_F(DrawTest, ShrinksTextThatDoesNotFit) {
  const Ref<TextLabel> label = TextLabel::create("one two three", "", 20, {90, 30}, TextAlign::kCenter);
  // The text wraps into two lines at full size, so half of this is one full line.
  const float two = label->GetTextBox().height;
  label->SetShrinks(true);
  EXPECT_LT(label->GetTextBox().height, two / 2);
  // The size is worked out anew for each caption, so a short one must not stay as small as the
  // long one before it.
  label->SetCaption("one");
  EXPECT_FLOAT_EQ(label->GetTextBox().height, two / 2);  // large again
}

TEST_F(DrawTest, OutlinesLieBehindAllLetters) {
  Show(ReadLayoutFromBytes("<TextLabel text='II' font-size='60' outline='#ff0000'/>").get());
  std::vector<Color> passed;
  for (float x = 74; x < 128; x += 2) {
    const Color color = PureAt(x, 100);
    // Notes a colour only where it changes, so the row does not depend on how wide the strokes
    // are. White appears twice and unbroken: the second letter's outline does not cover the first
    // letter.
    if (passed.empty() || passed.back() != color) passed.push_back(color);
  }
  EXPECT_THAT(passed, testing::ElementsAre(kBlack, kRed, kWhite, kRed, kWhite, kRed, kBlack));
}

TEST_F(DrawTest, SpacesBitmapFonts) {
  folder.Write("f.png", EncodePng(MakeImage(2, {kRed, kGreen})));
  folder.Write("f.fnt",
               "info face=\"f\"\ncommon lineHeight=4 base=3\npage id=0 file=\"f.png\"\n"
               "char id=49 x=0 y=0 width=1 height=1 xoffset=0 yoffset=0 xadvance=2 page=0\n"
               "char id=50 x=1 y=0 width=1 height=1 xoffset=0 yoffset=0 xadvance=2 page=0\n");
  class Narrow : public BitmapLabel {
   protected:
    void BuildCharacters() override {
      // Set while the characters are being built: it has to count for the build under way and must
      // not start another one without end.
      SetExtraSpacing(3);
      BitmapLabel::BuildCharacters();
    }
  };
  auto label = MakeRef<Narrow>();
  label->SetFont("f.fnt");
  label->SetCaption("12?");
  // Each of the three characters brings the spacing of 3, even the '?' that the font lacks, and
  // the two known ones advance by 2: 9 + 4 = 13.
  EXPECT_EQ(label->GetContentSize(), (Size{13, 4}));
  // With the anchor in the corner, x = 100 is the label's left edge and ten points are one unit.
  label->SetAnchor({0, 0});
  Show(label.get(), 10);
  EXPECT_EQ(PureAt(135, 135), kRed);    // one character, moved by the spacing
  EXPECT_EQ(PureAt(185, 135), kGreen);  // 2 + 3 further on
  EXPECT_EQ(PureAt(105, 135), kBlack);
}

TEST_F(DrawTest, ParticlesAndTrailsStayWhereTheyWere) {
  Ref<Texture> white = MakeTexture(1, {kWhite});
  ParticleSettings settings;
  // There is room for one particle, and it lives for 100 seconds. Once it is out, no other can
  // appear at the place the system moves to.
  settings.count = 1;
  settings.emissionRate = 100;
  settings.life = {100, 0};
  settings.startSize = {20, 0};
  settings.startColor.value = settings.endColor.value = {1, 0, 0, 1};
  Ref<ParticleSystem> sparks = ParticleSystem::create(settings, white.get());
  Show(sparks.get());
  sparks->SetPosition(300, 100);
  Ref<MotionStreak> streak = MotionStreak::create(10, 1, 10, kGreen, white.get());
  // Added while still at (0, 0) and moved before its first frame. A trail drawn from there to
  // (100, 300) would pass through (50, 150), which is checked below.
  scene->AppendChild(streak.get());
  for (float x : {100.f, 150.f, 200.f}) {
    streak->SetPosition(x, 300);
    Step();
  }
  EXPECT_EQ(sparks->GetParticleCount(), 1);
  EXPECT_EQ(At(100, 100), kRed);
  EXPECT_EQ(At(300, 100), kBlack);
  EXPECT_GT(At(150, 300).g, 240);
  EXPECT_EQ(At(50, 150), kBlack);  // nothing comes from (0, 0)

  // Radius mode: it begins at its angle, and circles.
  settings.radiusMode = true;
  settings.startRadius = settings.endRadius = {50, 0};
  settings.degreesPerSecond = {90, 0};
  settings.angle = {0, 0};
  sparks->SetSettings(settings);
  // The old particle would otherwise hold the only place for a long time yet.
  sparks->Restart();
  Step();
  EXPECT_EQ(At(350, 100), kRed);
  sparks->SetActive(false);
  // One second at 90 degrees per second: from the right of the centre, (350, 100), to above it.
  // Being inactive only stops new particles; the one that is out goes on circling.
  Step(2, 0.5f);
  EXPECT_EQ(At(300, 150), kRed);
  sparks->PauseSchedules();
  // Paused, the particle stands still but is still drawn. Another second of motion would have
  // taken it on to (250, 100).
  Step(1, 1);
  EXPECT_EQ(At(300, 150), kRed);
}

TEST_F(DrawTest, DrawsWithItsOwnShader) {
  auto program = MakeRef<ShaderProgram>();
  const char* vertex =
      "attribute vec4 a_position; uniform mat4 u_matrix; void main() { gl_Position = u_matrix * a_position; "
      "}";
  const char* fragment =
      "uniform mediump float u_green; void main() { gl_FragColor = vec4(0, u_green, 0, 1); }";
  // The attribute has to be bound before linking, because that is when OpenGL fixes its place.
  // Uniforms can be looked up and set only after it.
  const auto initialise = [&](const char* fragmentSource) {
    program->Reset();
    if (!program->InitWithSources(vertex, fragmentSource)) return;
    program->AddAttribute("a_position", ShaderProgram::kPositionAttribute);
    program->Link();
    program->UpdateUniforms();
    program->SetUniform("u_green", 1);
  };
  Ref<Sprite> sprite = Sprite::create(MakeTexture(1, {kRed}).get());
  // The program is still empty here; the sprite holds the object itself, so each later
  // initialisation reaches it.
  sprite->SetShader(program.get());
  initialise(fragment);
  Show(sprite.get(), 20);
  EXPECT_EQ(At(100, 100), kGreen);
  initialise("broken");
  Step();
  // Reset has emptied the program and the source does not compile, so the sprite falls back to its
  // normal look.
  EXPECT_EQ(At(100, 100), kRed);
  initialise(fragment);  // again in place
  Step();
  EXPECT_EQ(At(100, 100), kGreen);
}

TEST_F(DrawTest, OneTextureIsOneDrawCall) {
  Ref<Texture> texture = MakeTexture(1, {kWhite});
  Ref<SpriteBatchNode> group = SpriteBatchNode::create(texture.get());
  scene->AppendChild(group.get());
  for (int i = 0; i < 1000; ++i)
    (i % 2 ? static_cast<Node*>(scene) : group.get())->AppendChild(Sprite::create(texture.get()).get());
  Step();
  EXPECT_EQ(director.GetDrawCallCount(), 1);
}

TEST_F(DrawTest, SmallPicturesAreDrawnTogetherAndKeepTheirEdges) {
  for (int i = 0; i < 9; ++i) {
    Ref<Sprite> sprite = Sprite::create(MakeTexture(1, {i % 2 ? kRed : kGreen}).get());
    sprite->SetScale(20);
    sprite->SetPosition(20 + 20 * i, 100);
    scene->AppendChild(sprite.get());
  }
  Step();
  // Nine separate textures in one call, which works only if small pictures lie together on a
  // shared page.
  EXPECT_EQ(director.GetDrawCallCount(), 1);
  for (int i = 0; i < 9; ++i) {
    // Two points inside each edge the colour must be exact, with nothing mixed in from a neighbour
    // on the page.
    for (float x : {-8, 8}) EXPECT_EQ(At(20 + 20 * i + x, 108), i % 2 ? kRed : kGreen) << i;
  }
}

TEST_F(DrawTest, AListNeedsNoMoreCallsThanARow) {
  constexpr int kSide = 400;  // too large for a shared page
  const Ref<Texture> card = MakeTexture(kSide, std::vector<Color>(kSide * kSide, kBlue));
  const Ref<Texture> panel = MakeTexture(1, {kRed}), mark = MakeTexture(1, {kGreen});
  for (int row = 0; row < 8; ++row) {
    // The panel and the mark are small enough to share a page, the card is not. Drawn strictly in
    // order, every row would need its own three calls.
    for (const auto& [texture, scale] : {std::pair{panel, 90.f}, {card, 60.f / kSide}, {mark, 30.f}}) {
      Ref<Sprite> sprite = Sprite::create(texture.get());
      sprite->SetScale(scale);
      // The rows are 110 apart and the largest picture is 90 high. As rows never overlap, their
      // parts can be gathered across the list.
      sprite->SetPosition(100, 60 + 110 * row);
      scene->AppendChild(sprite.get());
    }
  }
  Step();
  EXPECT_EQ(director.GetDrawCallCount(), 3);
  for (int row = 0; row < 8; ++row) {
    const float y = 60 + 110 * row;
    // Within a row the order must hold: the mark reaches 15 from the middle, the card 30 and the
    // panel 45.
    EXPECT_EQ(At(100, y), kGreen);
    EXPECT_EQ(At(122, y), kBlue);
    EXPECT_EQ(At(140, y), kRed);
  }
}

TEST_F(DrawTest, TextIsDrawnTogetherWithSmallPictures) {
  // Letters left from earlier tests would already have their places on pages, and the outcome
  // would depend on the order of the tests.
  Font::ClearGlyphs();
  Ref<Texture> small = MakeTexture(1, {kWhite});
  std::vector<Ref<Texture>> others;
  for (float size : {20, 200}) {  // the large letters take several pages
    for (const char* text : {"some", "LETTERS"}) {
      scene->AppendChild(TextLabel::create(text, "", size).get());
      scene->AppendChild(Sprite::create(small.get()).get());
    }
    Step();
    // Text and sprites alternate, and the first round's nodes are still in the scene during the
    // second. It stays one call even when the letters are spread over several pages.
    EXPECT_EQ(director.GetDrawCallCount(), 1) << size;
    // Held until the end of the test, so the large letters of the next round have to find room
    // beside them.
    for (int i = 0; i < 40; ++i) others.push_back(Texture::MakeBlank(300));
  }
}

}  // namespace
}  // namespace engine
