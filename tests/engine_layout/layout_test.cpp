/*
 * Reads layouts from text and checks the nodes that come out, the order in which their classes are
 * called, and the problems that are reported. A test hands text to Show, which reads it and puts
 * the result on the stage, or writes files that other layouts include. Widget and its loader log
 * each call through a shared pointer to a string of the fixture, so one comparison covers the
 * whole sequence. The last tests feed the reader broken, endless and huge input, where coming back
 * at all is most of the result.
 */
#include <gmock/gmock.h>

#include <random>

#include "engine/draw/label.h"
#include "engine/input/scroll_view.h"
#include "engine/layout/layout_client.h"
#include "engine/scene/layer.h"
#include "tests/engine_layout/layout_stage.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The loader library makes the widgets, so they can't be handed the log. The fixture points this
// at its own string before any layout is read.
std::string* heard = nullptr;

// Writes down how its layout is read.
class Widget : public Node, public LayoutClient {
 public:
  // Logs whether the node already has a parent and whether the target is another object. It
  // answers false and stores nothing.
  bool AssignMember(Object* target, const std::string& name, Node* node) override {
    *heard += "member " + GetName() + "." + name + (node->GetParent() ? "" : " (no parent)") +
              (target == static_cast<Object*>(this) ? "" : " (not mine)") + "\n";
    return false;
  }
  ControlHandler ResolveControlHandler(Object*, const std::string& selector) override {
    *heard += "selector " + selector + "\n";
    // The handler runs long after this call, when the button is tapped, so it keeps its own copy
    // of the selector.
    return [selector](Object*, unsigned) { *heard += "call " + selector + "\n"; };
  }
  void SetAnimationManager(TimelineManager* manager) override {
    *heard += "manager " + std::to_string(manager->HasSequence("idle")) + "\n";
  }
  void OnLayoutLoaded(Node*, NodeLoader*) override {
    *heard += "loaded " + GetName() + " " + std::to_string(static_cast<int>(GetContentSize().width)) +
              " with " + std::to_string(GetChildren().size()) + "\n";
  }
};

class WidgetLoader : public LoaderOf<Widget> {
 public:
  bool HandleFloatProperty(Node*, const std::string& name, float value) override {
    *heard += name + "=" + std::to_string(static_cast<int>(value)) + "\n";
    return true;
  }
};

class LayoutTest : public LayoutStage {
 protected:
  LayoutTest() {
    heard = &heard_;
    NodeLoaderLibrary::Get().Register("Widget", std::make_unique<WidgetLoader>());
  }
  // Takes the class out of the shared library again, so that it doesn't outlive the test.
  ~LayoutTest() override { NodeLoaderLibrary::Get().Purge(); }

  std::string heard_;
};

}  // namespace

TEST_F(LayoutTest, CallsEverybodyInOrder) {
  WriteLayout("inner.ccbi", R"(<Widget size="50 50" float.gap="3">
      <sequence name="idle" length="1" next="idle"/>
      <Node member="icon"/>
    </Widget>)");
  Ref<Node> root = Show(R"(<Widget size="100% 50%" member="screen">
      <Node member="row" tag="1"><Widget member="lone"/></Node>
      <Node member="row" tag="2"/>
      <file src="inner.ccbi" member="card" size="parent-20s 10" tag="7" float.gap="4"/>
      <ControlButton selector="Close" size="40 40"/>
    </Widget>)");
  // Reading goes depth first. A member is announced before the node's children are read, and
  // "loaded" comes after them, so lone is finished before the second row begins. Both nodes named
  // row are reported. For the included file its own gap of 3 comes first and the 4 of the
  // including element second, so the including one wins. Its inner member goes to card, not to
  // screen. Each file's manager is handed over just before its root is loaded, while lone, being
  // no root, gets none.
  EXPECT_EQ(heard_,
            "member screen.screen (no parent)\n"
            "member screen.row\n"
            "member screen.lone\n"
            "loaded lone 0 with 0\n"
            "member screen.row\n"
            "gap=3\n"
            "gap=4\n"
            "member screen.card\n"
            "member card.icon\n"
            "manager 1\n"
            "loaded card 697 with 1\n"
            "selector Close\n"
            "manager 0\n"
            "loaded screen 720 with 4\n");
  EXPECT_TRUE(root->GetChildByTag(7));
  heard_.clear();
  // The button has no position, so its 40 x 40 box starts in the corner that is tapped.
  Tap(0, 0);
  EXPECT_EQ(heard_, "call Close\n");
  EXPECT_THAT(problems_, ElementsAre());
}

TEST_F(LayoutTest, ResolvesValues) {
  struct Case {
    const char* attributes;
    Rect box;  // in a parent of 400 x 200
  };
  // An "s" stands for 1.125 at this design size: 10s is 11.25 and 8s is 9. A corner moves the
  // origin, so -400 -200 from the top right of 400 x 200 is 0 0. With "parent/s-40" the width is
  // 400 / 1.125 - 40 = 315.56, which the scale of 1s turns into 355. In the last case 10 x 10
  // grows to 22.5 x 40 around its middle, which puts the lower left at -11.25, -20.
  const Case cases[] = {
      {R"(size="10 20" position="30 40")", {30, 40, 10, 20}},
      {R"(size="10s 50%" position="50% 8s")", {200, 9, 11.25f, 100}},
      {R"(size="parent-40 parent-8s" corner="top-right" position="-400 -200")", {0, 0, 360, 191}},
      {R"(size="parent/s-40 10" scale="1s")", {0, 0, 355, 11.25f}},
      {R"(size="10 10" corner="top-left")", {0, 200, 10, 10}},
      {R"(size="10 10" anchor="0.5 0.5" scale="2s 4")", {-11.25f, -20, 22.5f, 40}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.attributes);
    Ref<Node> parent = Show("<Node size=\"400 200\"><Node " + std::string(each.attributes) + "/></Node>");
    EXPECT_EQ(parent->GetChildren()[0]->GetBoxInParent(), each.box);
  }
  // At a width of 640 an "s" is worth 1, so 10s is 10. The percentages of a root refer to the
  // design size unless the options name a parent size.
  director_.SetDesignSize(640, 960);
  EXPECT_EQ(Show(R"(<Node size="100% 10s"/>)")->GetContentSize(), (Size{640, 10}));
  EXPECT_EQ(Show(R"(<Node size="100% 10s"/>)", {.parentSize = Size{50, 50}})->GetContentSize(),
            (Size{50, 10}));
  director_.SetDesignSize(720, 1280);
}

TEST_F(LayoutTest, SetsWhatEachClassTakes) {
  Ref<Node> root = Show(R"(<Layer touch="true">
      <TextLabel text="two&#10;lines" font-size="20s" color="#ff8000" opacity="128" z="-3"/>
      <ControlButton size="100 50" title="Start" title-disabled="Wait" title-color="#102030" enabled="false"/>
      <ScrollView view-size="300 400" direction="both"><Node size="300 900" member="list"/></ScrollView>
      <ColorLayer color="#0000ff" z="2147483647" visible="false"/>
    </Layer>)");
  EXPECT_TRUE(root->IsTouchEnabled());
  auto* label = dynamic_cast<TextLabel*>(root->GetChildren()[0].get());
  EXPECT_EQ(label->GetCaption(), "two\nlines");
  EXPECT_EQ(label->GetFontSize(), 22.5f);
  EXPECT_EQ(label->GetColor(), (Color{255, 128, 0}));
  auto* button = dynamic_cast<ControlButton*>(root->GetChildren()[1].get());
  // The button is disabled, so it shows the title meant for that state.
  EXPECT_EQ(button->GetTitleLabel()->GetCaption(), "Wait");
  EXPECT_EQ(button->GetTitleLabel()->GetColor(), (Color{0x10, 0x20, 0x30}));
  auto* view = dynamic_cast<ScrollView*>(root->GetChildren()[2].get());
  EXPECT_EQ(view->GetContainer()->GetParent(), view);
  // The content is 900 high in a view of 400, so it has to sit 400 - 900 = -500 lower for its top
  // to show.
  EXPECT_EQ(view->GetContentOffset(), (Vec2{0, -500}));  // the top is in view
  // Without a size of its own a ColorLayer fills the design size. Its z is the largest int, which
  // must be taken as it is.
  EXPECT_EQ(root->GetChildren()[3]->GetContentSize(), (Size{720, 1280}));
  EXPECT_FALSE(root->GetChildren()[3]->IsVisible());
  EXPECT_THAT(problems_, ElementsAre());
}

TEST_F(LayoutTest, TellsMistakesWithTheirLines) {
  LayoutNames names;
  std::vector<std::string> mistakes = InspectLayout(R"(<MyScreen>
  <sequence name="open" length="1" next="idel"/>
  <keys sequence="open" property="scale" values="0 1"/>
  <Sprite picture="a.png" text="no" member="icon">
    <keys sequence="open" property="position" values="0 1 2; 0.5 10% 3s out; 1 x"/>
  </Sprite>
  <Node position="1"/>
  <file member="nothing"/>
  <ControlButton selector="Go" atlas="b.plist" frame="f" size="1e30 0"/>
</MyScreen>)",
                                                    &names);
  EXPECT_THAT(mistakes,
              ElementsAre(HasSubstr("line 2: there is no sequence 'idel'"), HasSubstr("line 3:"),
                          HasSubstr("line 4: <Sprite> can't have text"), HasSubstr("line 5: ' 1 x'"),
                          HasSubstr("line 7:"), HasSubstr("line 8:"), HasSubstr("line 9:")));
  EXPECT_EQ(names.rootClass, "MyScreen");
  EXPECT_EQ(names.members[0].name + names.members[0].className, "iconSprite");
  EXPECT_EQ(names.selectors[0].line, 9);
  EXPECT_THAT(names.pictures, ElementsAre("a.png", "b.plist#f"));
}

TEST_F(LayoutTest, SurvivesHostileFiles) {
  std::string deep;
  for (int i = 0; i < 5000; ++i) deep += "<Node>";
  for (int i = 0; i < 5000; ++i) deep += "</Node>";
  // Nesting of 5000 levels must neither exhaust the stack nor lose the root.
  EXPECT_TRUE(Show(deep));
  EXPECT_TRUE(Show("<NoSuchClass size=\"1 1\"/>"));
  EXPECT_FALSE(Show(""));
  // The file isn't written yet, so there is nothing to show. Once it exists and includes itself,
  // reading still has to end and return its outer node.
  EXPECT_FALSE(Show("<file src='self.ccbi'/>"));
  WriteLayout("self.ccbi", "<Node><file src='self.ccbi'/></Node>");
  EXPECT_TRUE(ReadLayout("self.ccbi"));
  EXPECT_FALSE(ReadLayout("missing.ccbi"));
  // Each level doubles the nodes.
  for (int i = 0; i < 40; ++i) {
    std::string next = "<file src='f" + std::to_string(i + 1) + "'/>";
    WriteLayout("f" + std::to_string(i), "<Node>" + next + next + "</Node>");
  }
  WriteLayout("f40", "<Node/>");
  EXPECT_TRUE(ReadLayout("f0"));
  EXPECT_GE(problems_.size(), 6u);

  const std::string sound = R"(<Layer><sequence name="a" length="1" next="a" auto="true"/>
      <TextLabel text="x" font-size="20s" dimensions="50% 0" position="10 10"/>
      <ParticleSystem particles="50" life="2" start-color="#ffffffff"/>
      <ScrollView view-size="10 10"><ControlButton size="9 9" title="t" int.x="4"/></ScrollView>
      <Sprite><keys sequence="a" property="position" values="0 0 0; 0.5 10s 5% in; 1 0 0"/></Sprite></Layer>)";
  // A fixed seed breaks the text in the same way on each run, so a failure can be repeated.
  std::mt19937 random(1);
  for (int i = 0; i < 3000; ++i) {
    // Every third text is cut at a random place, and i % 5 single bits are flipped after that.
    // Round 3 is cut and has three flips, while round 5 stays whole. A cut may leave nothing,
    // hence the check for empty before the modulo.
    std::string broken = sound.substr(0, i % 3 ? sound.size() : random() % sound.size());
    for (int flips = i % 5; flips > 0 && !broken.empty(); --flips) {
      broken[random() % broken.size()] ^= static_cast<char>(1 << random() % 8);
    }
    // Whether a node comes out doesn't matter here. If one does, a frame is run, so that its
    // sequence, particles and label work with the odd values too.
    if (Ref<Node> node = Show(broken)) {
      Step();
      node->DetachFromParent();
    }
  }
}
