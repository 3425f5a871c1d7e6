/*
 * Tests the tools that turn the content folder into game files, from single expressions up to
 * whole folders. The catalogue tests write small XML, SVG and score sources into a temporary
 * folder, make every product into an "out" folder below it, then check the collected problems and
 * parse the made files again. The atlas and score tests call their functions directly and compare
 * numbers or samples. Problems are compared with their file and line, so the line breaks inside
 * the source strings matter.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <tuple>

#include "content/tool/atlas.h"
#include "content/tool/catalogue.h"
#include "content/tool/expression.h"
#include "content/tool/problem.h"
#include "content/tool/sound.h"
#include "content/tool/sound_level.h"
#include "engine/storage/languages.h"

namespace content {
namespace {

namespace fs = std::filesystem;
using testing::Contains;
using testing::HasSubstr;

// Each text is filled in from the same three values, all of which are stored as strings; "100"
// still counts as a number in sums and comparisons.
TEST(Expression, FillsInValues) {
  Scope scope;
  scope.Set("w", "100");
  scope.Set("name", "star");
  scope.Set("red", "#ff0000");
  // Worked examples: 100 / 2 - 3 is 47. Halfway between ff and 00 is 127.5, which rounds up to 80
  // in hex. (1 + 2) * 3 % 4 is 9 % 4, so 1. Two beats of 0.5 swing between -4 and 100 every 0.25
  // and end at 1 on a value without an easing. A doubled opening brace gives a plain one, and the
  // closing brace after it then stands for itself.
  const std::pair<const char*, const char*> cases[] = {
      {"plain", "plain"},
      {"{w / 2 - 3} {-w}", "47 -100"},
      {"a/{name + '_' + w}.png", "a/star_100.png"},
      {"{w > 50 and name == 'star' ? 'big' : 'small'}", "big"},
      {"{mix(red, '#0000ff', 0.5)}", "#800080"},
      {"{pad(7, 3)} {round(2.6)} {(1 + 2) * 3 % 4}", "007 3 1"},
      {"{beats(2, 0.5, -4, w)}", "0 -4 in-out; 0.25 100 in-out; 0.5 -4 in-out; 0.75 100 in-out; 1 -4"},
      {"{first(3)}", "0,1,2"},
      {"{{w} {w}", "{w} 100"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(FillIn(text, scope), expected) << text;
  // In turn: an unknown name, a missing operand, a brace that never closes, a division by zero, a
  // name that holds no colour, and text where a number is needed. Each must throw instead of
  // leaving odd text in a made file.
  for (const char* wrong : {"{h}", "{w +}", "{w", "{1 / 0}", "{dark(name, 1)}", "{sin('x')}"}) {
    EXPECT_THROW(FillIn(wrong, scope), Problem) << wrong;
  }
}

// A small content folder of its own.
class CatalogueTest : public testing::Test {
 protected:
  // Runs before each test, so the colour name "red" is at hand for any drawing, such as box.svg
  // below.
  CatalogueTest() { Write("art/palette.xml", "<palette><colour name='red' value='#ff0000'/></palette>"); }
  // The output lies below root_, so this removes it too. The next test in the same process uses
  // the same path and would otherwise find old sources.
  ~CatalogueTest() override { fs::remove_all(root_); }

  void Write(const std::string& path, const std::string& text) {
    fs::create_directories((root_ / path).parent_path());
    // The stream is a temporary and closes at the end of the statement, so the text is on disk
    // before anything reads it.
    std::ofstream(root_ / path) << text;
  }
  // Makes everything; returns the problems.
  std::vector<std::string> Make() {
    // Built afresh on each call, so a second Make in one test also sees the files written since
    // the first.
    Sources sources(root_);
    Catalogue catalogue(sources);
    catalogue.Read();
    for (const Product& product : catalogue.Products()) {
      // The folders of all files of a product must exist before make writes into them.
      for (const std::string& file : product.files) fs::create_directories((out_ / file).parent_path());
      // The result is dropped; the call is here so that the recipe of every product is worked out
      // at least once before it is made.
      product.recipe();
      product.make(out_);
    }
    // Asked for last, after reading and making, so that it can hold what went wrong in either.
    return catalogue.Problems();
  }
  std::string Made(const std::string& path) { return ReadTextFile(out_ / path); }

  // The process number keeps test programs that run at the same time out of each other's folders.
  const fs::path root_ = fs::path(testing::TempDir()) / ("content_test_" + std::to_string(getpid()));
  // Must stay below root_, because members are initialised in the order of their declaration.
  const fs::path out_ = root_ / "out";
};

// Three files in tables/item become one item.xml, and two files in the folder ui.xml become one
// ui.xml. The second half adds files that clash with these.
TEST_F(CatalogueTest, JoinsTheAreasOfAFile) {
  Write("tables/item/shop.xml", "<root><each no='1..2'><item id='potion_{no}' no='{no}'/></each></root>");
  Write("tables/item/quest.xml", "<root>\n<item id='key' no='3' price='5'/></root>");
  // With add='true' this row adds to the item "key" of quest.xml instead of being a second item of
  // that name.
  Write("tables/item/art.xml", "<root><item id='key' add='true'><image>key.png</image></item></root>");
  Write("files/GameRes/ui.xml/a.xml", "<root><ui_list scene_type='lobby'><ui ui_name='A'/></ui_list></root>");
  Write("files/GameRes/ui.xml/b.xml", "<root><ui_list scene_type='lobby'><ui ui_name='B'/></ui_list></root>");
  EXPECT_THAT(Make(), testing::IsEmpty());
  pugi::xml_document items;
  items.load_string(Made("GameRes/Db/item.xml").c_str());
  // The range 1..2 repeats the item, so the second pass gives potion_2 with no 2.
  EXPECT_TRUE(items.select_node("/root/item[@id='potion_2' and @no='2']"));
  // In this path, price and image have no @: the price was written as an attribute but comes out
  // as a child element, while id stays an attribute.
  EXPECT_TRUE(items.select_node("/root/item[@id='key' and price='5' and image='key.png']"));
  EXPECT_THAT(Made("GameRes/Db/db_list.xml"), HasSubstr("<table_name>item</table_name>"));
  pugi::xml_document ui;
  ui.load_string(Made("GameRes/ui.xml").c_str());
  EXPECT_EQ(ui.select_nodes("/root/ui_list[@scene_type='lobby']/ui").size(), 2u);

  Write("tables/item/other.xml", "<root>\n\n<item id='other' no='3'/></root>");
  // The same ui_name in the same scene as in a.xml, which is a clash as well.
  Write("files/GameRes/ui.xml/c.xml", "<root><ui_list scene_type='lobby'><ui ui_name='A'/></ui_list></root>");
  const auto problems = Make();
  EXPECT_THAT(problems, Contains(testing::AllOf(HasSubstr("other.xml:3"), HasSubstr("quest.xml:2"))));
  EXPECT_THAT(problems, Contains(testing::AllOf(HasSubstr("a.xml:1"), HasSubstr("c.xml:1"))));
}

TEST_F(CatalogueTest, MakesPicturesForEveryLanguageAndTellsOfMissingOnes) {
  // With w = 20 from the picture's row, the left 10 units of the drawing are filled.
  Write("art/box.svg",
        "<svg xmlns='http://www.w3.org/2000/svg' width='{w}' height='10'>"
        "<rect width='{w / 2}' height='10' fill='{red}'/></svg>");
  Write("pictures/a.xml",
        "<pictures><folder path='Graphics/kor'><picture file='a.png' art='box' w='20' eng='Yes' "
        "kor='Ja' jpn='Hai' schn='Shi'/></folder></pictures>");
  // Each sprite stands on a line of its own, 2 to 4, so that the problems below can be told apart
  // by line.
  Write("layouts/Graphics/both/x.ccbi",
        "<Layer>\n<Sprite picture='Graphics/kor/a.png'/>\n"
        "<Sprite picture='Graphics/{shape}/no.png'/>\n"
        "<Sprite text='a sprite has none'/></Layer>");
  const auto problems = Make();
  // The exact count also catches a problem too many, which the Contains checks below would let
  // pass.
  EXPECT_EQ(problems.size(), 6u);
  EXPECT_THAT(problems,
              Contains(HasSubstr("content/layouts/Graphics/both/x.ccbi:4: <Sprite> can't have text")));
  EXPECT_THAT(problems, Contains(HasSubstr("x.ccbi:2: <Sprite> shows words and needs language")));
  EXPECT_THAT(problems,
              Contains("content/layouts/Graphics/both/x.ccbi:3: there is no file Graphics/1_67/no.png"));
  // The source names the folder Graphics/kor once, yet a picture must be made in the folder of
  // each language.
  for (const engine::Language& language : engine::kLanguages) {
    Surface picture = ReadPicture(out_ / "Graphics" / language.folder / "a.png");
    // The size is told in layout units, but the surface has 1.5 pixels to a unit: 20 units are 30
    // pixels.
    EXPECT_EQ(GetSize(picture.get()), (engine::Size{20, 10}));
    EXPECT_EQ(cairo_image_surface_get_width(picture.get()), 30);
  }
}

// The title "no" goes from a.ccbi to popup.xml and from there as the picture to frame.xml, which
// asks for Graphics/no.png. The problem names the line with the mistake and the layout line where
// the chain began, not the popup between them.
TEST_F(CatalogueTest, TellsWhoUsesAPartWithAMistake) {
  Write("layouts/parts/frame.xml", "<frame><Sprite picture='Graphics/{picture}.png'/></frame>");
  Write("layouts/parts/popup.xml", "<popup><part src='layouts/parts/frame.xml' picture='{title}'/></popup>");
  Write("layouts/Graphics/a.ccbi", "<Layer>\n<part src='layouts/parts/popup.xml' title='no'/></Layer>");
  EXPECT_THAT(Make(), testing::ElementsAre("content/layouts/parts/frame.xml:1 (for content/layouts/Graphics/"
                                           "a.ccbi:2): there is no file Graphics/no.png"));
}

// The caption "a" gets its words from a row of pilots.xml, so the missing ones are blamed on that
// row and not on the caption. The caption "b" has words of its own and is named itself, with the
// languages given without their content_ prefix.
TEST_F(CatalogueTest, NamesTextsThatLackALanguage) {
  Write("art/pilots.xml",
        "<pilots>\n<pilot eng='Kai' kor='K' jpn='K' schn='K' eng_line='Hi' kor_line='H'/></pilots>");
  Write("tables/caption/a.xml",
        "<root><each rows='art/pilots.xml'>"
        "<caption id='a' eng='{eng_line}' kor='{kor_line}' jpn='{jpn_line}' schn='{schn_line}'/></each>\n"
        "<caption id='b'><content_eng>B</content_eng><content_schn>B</content_schn></caption></root>");
  EXPECT_THAT(Make(),
              testing::UnorderedElementsAre("content/art/pilots.xml:2: <pilot> lacks jpn_line schn_line",
                                            "content/tables/caption/a.xml:2: <caption> lacks kor jpn"));
}

// The file name holds {id}, so the rows 'a' and 'b' give two files, and each takes w from its own
// row.
TEST_F(CatalogueTest, MakesALayoutOfEachRow) {
  Write("art/figures.xml", "<figures><figure id='a' w='10'/><figure id='b' w='20'/></figures>");
  Write("layouts/Graphics/{id}.ccbi", "<each rows='art/figures.xml'><Node size='{w} 5'/></each>");
  EXPECT_THAT(Make(), testing::IsEmpty());
  EXPECT_THAT(Made("Graphics/a.ccbi"), HasSubstr("size=\"10 5\""));
  EXPECT_THAT(Made("Graphics/b.ccbi"), HasSubstr("size=\"20 5\""));
}

// What stands in a <part> belongs to the file that uses it, also when it passes it on to another part.
TEST_F(CatalogueTest, PartsHoldWhatStandsInside) {
  // The default 'own' must give way, because page.xml passes a name.
  Write("layouts/parts/frame.xml",
        "<frame><default name='own'/><Node member='{name}_{tall}'><inside/></Node></frame>");
  Write(
      "layouts/parts/page.xml",
      "<page><part src='layouts/parts/frame.xml' name='page'><Node member='{name}'/><inside/></part></page>");
  // Three nodes use {name} and each must see another value: the one in frame.xml 'page', the one
  // in page.xml 'title', and the one written here 'mine', since it belongs to this file although
  // it stands in a part named 'title'.
  Write("layouts/Graphics/both/x.ccbi",
        "<Layer><set name='mine'/><part src='layouts/parts/page.xml' name='title'><Node "
        "member='{name}'/></part>"
        "</Layer>");
  EXPECT_THAT(Make(), testing::IsEmpty());
  pugi::xml_document layout;
  // A layout under Graphics/both also comes out in Graphics/1_67, where {tall} is 1; hence
  // "page_1".
  layout.load_string(Made("Graphics/1_67/x.ccbi").c_str());
  const auto frame = layout.child("Layer").child("Node");
  EXPECT_STREQ(frame.attribute("member").value(), "page_1");
  // page.xml puts its own node before its <inside/>, so 'title' comes first and 'mine' last.
  EXPECT_STREQ(frame.first_child().attribute("member").value(), "title");
  EXPECT_STREQ(frame.last_child().attribute("member").value(), "mine");
}

// With inherit='true' the part may read {phase} from the loop around it without being handed it.
// The list '1..2 7' gives the phases 1, 2 and 7, and x comes from the default.
TEST_F(CatalogueTest, PartsMayKnowTheNamesAroundThem) {
  Write("art/row.xml", "<row inherit='true'><default x='5'/><monster at='{phase} {x}'/></row>");
  Write("files/waves.xml", "<root><each phase='1..2 7'><part src='art/row.xml'/></each></root>");
  EXPECT_THAT(Make(), testing::IsEmpty());
  pugi::xml_document waves;
  waves.load_string(Made("waves.xml").c_str());
  std::string found;
  for (auto monster : waves.child("root")) found += std::string(monster.attribute("at").value()) + ";";
  EXPECT_EQ(found, "1 5;2 5;7 5;");
}

// Only Read is called: it must collect the problems of several broken files rather than stop at
// the first.
TEST_F(CatalogueTest, TellsThePlaceOfAMistake) {
  Write("tables/item/a.xml", "<root>\n<item id='{nobody}'/></root>");
  Write("tables/item/b.xml", "<root>\n<item></root>");
  // The three fonts go to the languages in turn and run out at schn.
  Write("files/c.xml", "<root>\n<each of='{languages}' font='a b c'/></root>");
  Write("sounds/x.txt", "voice v\nv: C4 H4");
  Sources sources(root_);
  Catalogue catalogue(sources);
  catalogue.Read();
  EXPECT_THAT(catalogue.Problems(), Contains(HasSubstr("a.xml:2")));
  EXPECT_THAT(catalogue.Problems(), Contains(HasSubstr("b.xml:2")));
  EXPECT_THAT(catalogue.Problems(), Contains("content/files/c.xml:2: <each> with of=schn lacks its font"));
  // A score played by itself has no list to collect problems in, so the unknown note H4 throws.
  EXPECT_THROW(PlayScore("voice v\nv: C4 H4", "x.txt"), Problem);
}

// A frame is drawn about its centre, so what is cut off must be alike on opposite sides.
TEST(Atlas, TrimsOppositeSidesAlike) {
  const fs::path list = fs::path(testing::TempDir()) / "atlas_test.plist";
  std::vector<AtlasFrame> frames;
  // The dot covers 10 to 22 across and 18 to 22 down. There are 10 free columns on the left and 18
  // on the right, so 10 are cut on both sides, leaving 20; 18 rows go above and below, leaving 4.
  frames.push_back({"dot", DrawSvg("<svg xmlns='http://www.w3.org/2000/svg' width='40' height='40'>"
                                   "<rect x='10' y='18' width='12' height='4'/></svg>")});
  // Nothing is drawn here and the height is odd, so trimming has no edge to find and no even half.
  frames.push_back({"empty", NewSurface(30, 31)});
  WriteAtlas(list, std::move(frames));
  const std::string text = ReadTextFile(list);
  EXPECT_THAT(text, HasSubstr("{20,4}}</string>"));
  // The untrimmed size must be kept as well, or the frame could not be placed as it was drawn.
  EXPECT_THAT(text, HasSubstr("{40,40}"));
  std::vector<AtlasFrame> tooMuch;
  // These squares are filled to their edges, so trimming saves nothing and five of them are more
  // than an atlas takes.
  for (int i = 0; i < 5; ++i)
    tooMuch.push_back({std::to_string(i), DrawSvg("<svg xmlns='http://www.w3.org/2000/svg' width='600' "
                                                  "height='600'><rect width='600' height='600'/></svg>")});
  EXPECT_THROW(WriteAtlas(list, std::move(tooMuch)), Problem);
}

TEST(Score, LoopsHaveNoSeam) {
  const std::string score = "tempo 60\nloop 2\nvoice v wave=sine sustain=1 release=1 pan=0.5\nv: - A4\n";
  const Sound sound = PlayScore(score, "x.txt");
  EXPECT_EQ(sound.channels, 2);
  // Two beats at tempo 60 last 2 seconds, times two channels. The release must not make the sound
  // longer than its loop.
  EXPECT_EQ(sound.samples.size(), size_t{2 * kSampleRate * 2});
  float loudest = 0;  // the note's end rings at the beginning
  // The first beat is a rest, so only the tail of A4, carried round from the end, can sound here.
  // With two channels in turn, this many samples cover the first eighth of a second.
  for (int i = 0; i < kSampleRate / 4; ++i) loudest = std::max(loudest, std::abs(sound.samples[i]));
  EXPECT_GT(loudest, 0.03f);
}

TEST(Score, PatternsCanBeHigher) {
  const std::string voice = "tempo 60\nvoice v wave=sine sustain=1\n";
  const auto play = [&voice](const std::string& notes) { return PlayScore(voice + notes, "x.txt").samples; };
  // ^2 raises the pattern by two semitones, C4 to D4 and D4 to E4, and x2 repeats what is in the
  // brackets, rest included.
  EXPECT_EQ(play("let a C4 [ D4 - ]x2\nv: $a^2"), play("v: D4 E4 - E4 -"));
  const std::string score = "# two\ncopies low -12 high 0\n" + voice + "v: C4";
  ASSERT_EQ(GetCopies(score).size(), 2u);
  EXPECT_EQ(GetCopies(score)[0].suffix, "_low");
  // A shift of -12 is an octave, so C4 must give exactly the samples of C3. The shift is handed
  // over by the caller, not taken from the "copies" line.
  EXPECT_EQ(PlayScore(score, "x.txt", "button", -12).samples, play("v: C3"));
}

// The reference of the standard: a tone of 997 Hz in both channels is as loud as its level.
TEST(Score, LevelsAreThoseOfTheirKind) {
  Sound tone{.channels = 2};
  for (int i = 0; i < kSampleRate * 3; ++i) {
    const auto value = static_cast<float>(0.1 * std::sin(2 * M_PI * 997 * i / kSampleRate));
    tone.samples.insert(tone.samples.end(), {value, value});
  }
  // An amplitude of 0.1 is 20 * log10(0.1) = -20 dB. The other measure gives 3 less for the same
  // tone, so a level only means something together with its measure.
  EXPECT_NEAR(MeasureLoudness(tone), -20, 0.1);
  EXPECT_NEAR(MeasureLoudestTenth(tone), -23, 0.1);

  // Single strokes of a drum must not be lost to their peaks.
  const std::string drum = "voice v wave=noise decay=0.15 attack=0.001\nv: [ C4 C4 ]x4";
  // Each kind has its target level and the measure in which that target is told.
  const std::tuple<const char*, double, double (*)(const Sound&)> kKinds[] = {
      {"music", -20, MeasureLoudness}, {"boss", -18, MeasureLoudness}, {"voice", -14, MeasureLoudestTenth}};
  for (const auto& [kind, level, measure] : kKinds) {
    const Sound sound = PlayScore(drum, "x.txt", kind);
    EXPECT_NEAR(measure(sound), level, 0.7) << kind;
    // The level must be reached without the peaks passing 0.89, about 1 dB below full scale.
    EXPECT_LT(*std::max_element(sound.samples.begin(), sound.samples.end()), 0.89f) << kind;
  }
  EXPECT_THROW(PlayScore("level loud\n" + drum, "x.txt"), Problem);
}

}  // namespace
}  // namespace content
