/*
 * Checks what entities look like in a battle, from still pictures, animations and layouts to
 * sparks, trails and the scrolling land. The fixture writes pictures and element lists as
 * resources, loads them as a visualizer and spawns an entity that uses it. The tests then send
 * events to the entity, let frames pass with Step and search the nodes under the playground for
 * the effects. Checks on Damaged or Remove come after a Step, so that the change has reached the
 * nodes. TakeProblems is called where a test names missing files on purpose.
 */
#include "engine/base/director.h"
#include "engine/draw/label.h"
#include "engine/draw/motion_streak.h"
#include "engine/draw/particle_system.h"
#include "engine/draw/sprite.h"
#include "engine/scene/scene.h"
#include "engine/storage/file_cache.h"
#include "game/app/common_vars.h"
#include "game/app/util_scene.h"
#include "game/battle/battle_context.h"
#include "game/battle/visual/background.h"
#include "game/battle/visual/visualizer.h"
#include "tests/battle/battle_stage.h"

namespace {

using engine::Color;
using engine::Node;
using engine::Sprite;
using engine::Vec2;

constexpr Color kWhite, kRed{177, 77, 77}, kBlue{133, 133, 177};

// Entities with looks.
class Looks : public BattleStage {
 protected:
  // Googletest builds a new fixture for each test, so looks_ starts at 0 again and names such as
  // look_1 return with other contents. The purge keeps a test from meeting the files of an earlier
  // one.
  Looks() { engine::FileCache::Get().Purge(); }

  void WritePicture(const std::string& path, int width, int height) {
    engine::Image image{width, height, std::vector<uint8_t>(4 * width * height, 255)};
    WriteResource(path, engine::EncodePng(image));
  }

  // An entity that looks like these elements.
  BattleEntity* Show(const std::string& elements, const std::string& category = "monster") {
    Begin();
    // A fresh id for each look lets one test load several visualizers; with a fixed id the later
    // file would overwrite the earlier one.
    const std::string id = "look_" + std::to_string(++looks_);
    WriteResource("GameRes/" + id + ".xml", "<root><visualizer_list><visualizer id='" + id +
                                                "'><element_list>" + elements +
                                                "</element_list></visualizer></visualizer_list></root>");
    BattleContext::LoadVisualizerDoc(id);
    return Spawn("<entity_template category='" + category +
                 "' control_class='empty_control' visualizer_id='" + id + "'/>");
  }
  BattleEntity* ShowLayout(const std::string& layout, const std::string& attributes = "") {
    // A further call overwrites this file, so a test that shows several layouts has only the
    // latest one on disk.
    WriteResource("look.ccbi", layout);
    return Show("<element type='ccb_animation'><ccb_animation_data file='look.ccbi' " + attributes +
                "/></element>");
  }

  // In drawing order, wherever they lie.
  template <class T>
  std::vector<T*> FindEffects() {
    std::vector<T*> found;
    Collect(GetPlayground(), found);
    return found;
  }
  // Compares the texture shown at this moment, so an animation is found only under the path of its
  // current frame. Sprites without a texture are dropped before a path is asked for.
  std::vector<Sprite*> FindAll(const std::string& picture) {
    std::vector<Sprite*> sprites = FindEffects<Sprite>();
    std::erase_if(sprites, [&](const Sprite* sprite) {
      return !sprite->GetTexture() || sprite->GetTexture()->GetPath() != picture;
    });
    return sprites;
  }
  Sprite* Find(const std::string& picture) {
    const std::vector<Sprite*> found = FindAll(picture);
    return found.empty() ? nullptr : found.front();
  }

 private:
  template <class T>
  static void Collect(Node* node, std::vector<T*>& found) {
    // A node comes before its children, and siblings keep their order, which is what front(),
    // back() and the indexes in the tests rely on.
    if (auto* effect = dynamic_cast<T*>(node)) found.push_back(effect);
    for (const Ref<Node>& child : node->GetChildren()) Collect(child.get(), found);
  }

  int looks_ = 0;
};

TEST_F(Looks, PicturesFollowTheirEntity) {
  WritePicture("a.png", 20, 10);
  WritePicture("b.png", 8, 30);
  BattleEntity* entity = Show(R"(
      <element type="sprite" pos_x="10" scale="2" scale_x="3"><sprite_data file="a.png"/></element>
      <element type="sprite" scale="1" scale_x="3"><sprite_data file="b.png" additive="true" opacity="80"/></element>
      <element type="sprite"><sprite_data file="missing.png"/></element>
      <element type="unknown"/>)");
  TakeProblems();
  // The box takes the largest width and height among the pictures, before scaling: 20 from a.png,
  // although it is drawn at twice its size, and 30 from b.png.
  EXPECT_EQ(entity->GetBoundingBoxSize().width, 20);
  EXPECT_EQ(entity->GetBoundingBoxSize().height, 30);
  EXPECT_FALSE(entity->NeedNodeRender());
  Sprite *a = Find("a.png"), *b = Find("b.png");
  EXPECT_EQ(a->GetPosition(), Vec2(330, 480));  // also before the first frame
  // A uniform scale other than 1 wins over scale_x, so a.png gets 2 and not 3. With a scale of 1,
  // b.png gets its 3 in x alone.
  EXPECT_EQ(a->GetScaleX(), 2);
  EXPECT_EQ(b->GetScaleX(), 3);
  EXPECT_EQ(b->GetScaleY(), 1);
  EXPECT_EQ(b->GetOpacity(), 80);

  // The offset is scaled and turned with the entity: 10 becomes 20, and a clockwise quarter turn
  // points it down, from y 480 to 460. The scales multiply, 2 by 2.
  entity->SetRotation(90);
  entity->SetScale(2, 1);
  Step();
  EXPECT_NEAR(a->GetPositionX(), 320, 0.01f);
  EXPECT_NEAR(a->GetPositionY(), 460, 0.01f);
  EXPECT_EQ(a->GetRotation(), 90);
  EXPECT_EQ(a->GetScaleX(), 4);

  entity->SetOpacity(100);
  // The entity's opacity replaces the 80 from the element; a product of the two would give about
  // 31.
  EXPECT_EQ(b->GetOpacity(), 100);
  entity->GetVisualizer()->SetVisible(false);
  EXPECT_FALSE(a->IsVisible());

  entity->BroadCastEvent(Remove{});
  Step();
  EXPECT_EQ(Find("a.png"), nullptr);
}

TEST_F(Looks, AHitShowsAtOnceAndIsOverSoon) {
  WritePicture("a.png", 20, 10);
  const std::string still = R"(<element type="sprite"><sprite_data file="a.png"/></element>)";
  BattleEntity* monster = Show(still);
  Sprite* sprite = Find("a.png");
  monster->BroadCastEvent(Damaged{1, false, 0});
  Step();
  EXPECT_EQ(sprite->GetColor(), kRed);
  Step();
  EXPECT_GT(sprite->GetColor().g, kRed.g);
  Step(2);
  EXPECT_EQ(sprite->GetColor(), kWhite);

  // Ice hides it.
  monster->BroadCastEvent(Frozen{0.1f});
  monster->BroadCastEvent(Damaged{1, false, 0});
  Step(6);
  EXPECT_EQ(sprite->GetColor(), kBlue);
  Step(2);
  EXPECT_EQ(sprite->GetColor(), kWhite);
  monster->BroadCastEvent(Remove{});

  // A still picture on a drop item keeps its color when hit, while an animation flashes even if it
  // has a single frame.
  struct {
    const char* look;
    Color expected;
  } const drops[] = {
      {"<element type='sprite'><sprite_data file='a.png'/></element>", kWhite},
      {"<element type='sprite_animation'><sprite_animation_data><frame "
       "file='a.png'/></sprite_animation_data></element>",
       kRed},
  };
  for (const auto& [look, expected] : drops) {
    // Lets the preceding Remove take effect; otherwise Find could return the sprite of the former
    // entity.
    Step();
    BattleEntity* drop = Show(look, "drop_item");
    drop->BroadCastEvent(Damaged{1, false, 0});
    Step();
    EXPECT_EQ(Find("a.png")->GetColor(), expected) << look;
    drop->BroadCastEvent(Remove{});
  }
}

TEST_F(Looks, FramesFollowEachOther) {
  WritePicture("a.png", 20, 10);
  WritePicture("b.png", 8, 30);
  const auto show = [&](const std::string& frames) {
    return Show("<element type='sprite_animation'><sprite_animation_data frame_time='0.1'>" + frames +
                "</sprite_animation_data></element>");
  };
  BattleEntity* entity = show("<frame file='a.png'/><frame file='missing.png'/><frame file='b.png'/>");
  EXPECT_EQ(entity->GetBoundingBoxSize().height, 30);
  EXPECT_TRUE(entity->NeedNodeRender());  // two textures can't lie in one batch
  EXPECT_TRUE(entity->IsVisible());
  EXPECT_TRUE(Find("a.png"));
  // Seven frames are about 0.117 s, just past one frame_time. The missing picture takes no turn of
  // its own, or b.png would come only after 0.2 s.
  Step(7);
  EXPECT_TRUE(Find("b.png"));
  entity->BroadCastEvent(Remove{});
  Step();

  EXPECT_FALSE(show("<frame file='a.png'/><frame file='a.png'/>")->NeedNodeRender());
  // A frame that is missing from an atlas takes the whole animation away, unlike the missing
  // picture file above, which is skipped.
  show("<frame file='b.png'/><frame file='list.plist' atlas_key='missing.png'/>");
  EXPECT_FALSE(Find("b.png"));
  TakeProblems();
}

TEST_F(Looks, ALayoutPlaysItsEnd) {
  WritePicture("a.png", 20, 10);
  const std::string layout = R"(<Node><sequence name="idle" length="1" next="idle" auto="true"/>
      <sequence name="end" length="0.1"/><sequence name="other" length="0.1"/><Sprite picture="a.png"/></Node>)";
  // Without an end it is gone at once.
  BattleEntity* entity = ShowLayout(layout);
  // Destroyed hides the layout within the call itself; the nodes leave with the next frame.
  entity->BroadCastEvent(Destroyed{});
  EXPECT_FALSE(Find("a.png")->GetParent()->IsVisible());
  Step();
  EXPECT_FALSE(Find("a.png"));

  // The glide into the end takes 0.1 s.
  entity = ShowLayout(layout, "disappear_condition_sequence_name='end'");
  EXPECT_FALSE(entity->GetVisualizer()->IsCleared());
  entity->BroadCastEvent(Destroyed{});
  // Glide and end take 0.1 s each, twelve frames together, so the sprite is still there after
  // eleven and gone after fourteen.
  Step(11);
  EXPECT_TRUE(Find("a.png"));
  Step(3);
  EXPECT_FALSE(Find("a.png"));

  // A script that plays something else does not keep it for ever.
  entity = ShowLayout(layout, "disappear_condition_sequence_name='end'");
  entity->BroadCastEvent(Destroyed{});
  entity->BroadCastEvent(RunSequence{"other"});
  Step(2);
  EXPECT_FALSE(Find("a.png"));
}

// Most monsters die in the moment of their last flash.
TEST_F(Looks, ALayoutIsBornAnewFromThePool) {
  WritePicture("a.png", 20, 10);
  WritePicture("shadow.png", 20, 10);
  WriteResource("wings.ccbi", R"(<Node><sequence name="beat" length="1" next="beat" auto="true"/>
      <Sprite picture="a.png"><keys sequence="beat" property="rotation" values="0 0; 1 360"/></Sprite></Node>)");
  const std::string layout = R"(<Node><sequence name="idle" length="1" next="idle" auto="true"/>
      <Sprite picture="a.png" color="#ff8000" tag="5"/><Sprite picture="shadow.png" tag="0" position="3 3"/>
      <BitmapLabel tag="7" text="old"/><file src="wings.ccbi"/></Node>)";
  // The state the layout describes. Find returns the layout's own a.png here, because it is drawn
  // before the one in the wings.
  const auto isNew = [&] {
    Sprite* sprite = Find("a.png");
    return sprite->GetColor() == Color{255, 128, 0} && sprite->GetScaleX() == 1 &&
           sprite->GetGroupOpacity() == 255;
  };
  BattleEntity* monster = ShowLayout(layout);
  Node* label = Util::FindObjFromNode(GetPlayground(), 7);
  ASSERT_TRUE(isNew());
  monster->SetOpacity(100);
  monster->BroadCastEvent(SetNodeScaleX{5, 0.5f});
  monster->BroadCastEvent(SetCaption{7, "new"});
  monster->BroadCastEvent(Damaged{1, false, 0});
  Step();
  Sprite* sprite = Find("a.png");
  // The flash is multiplied into the sprite's own color: 128 * 77 / 255 gives 38, and 0 stays 0.
  // The shadow below takes neither the tint nor the opacity.
  EXPECT_EQ(sprite->GetColor(), (Color{177, 38, 0}));
  EXPECT_EQ(sprite->GetGroupOpacity(), 100);
  EXPECT_EQ(sprite->GetScaleX(), 0.5f);
  EXPECT_EQ(Find("shadow.png")->GetColor(), kWhite);
  EXPECT_EQ(Find("shadow.png")->GetGroupOpacity(), 255);
  EXPECT_EQ(Find("shadow.png")->GetPosition(), Vec2());
  // The battle is left in this moment, and another one begins.
  const Ref<Node> scene = GetPlayground()->GetParent();
  GetPlayground()->DetachFromParent();
  scene->AppendChild(GetPlayground());
  ShowLayout(layout);
  // The same address shows that the sprite was reused. Without this check a freshly built layout
  // would pass as new, too.
  EXPECT_EQ(Find("a.png"), sprite);
  EXPECT_TRUE(isNew());
  EXPECT_EQ(dynamic_cast<engine::TextInterface*>(label)->GetCaption(), "old");
  // The last a.png in drawing order belongs to the wings; its turning shows that the nested layout
  // plays again after the reuse.
  const float before = FindAll("a.png").back()->GetRotation();
  Step(2);
  EXPECT_NE(FindAll("a.png").back()->GetRotation(), before);
}

TEST_F(Looks, SparksAndTrailsOutliveTheirEntity) {
  WritePicture("a.png", 20, 10);
  BattleEntity* entity = Show(R"(
      <element type="gravity_particle" pos_y="10" scale="2"><gravity_particle_data file="a.png" life="0.5" emit_per_sec="10"
          angle="90" start_size="10" speed="100" pos_x_var="3" apply_entity_scale="true"/></element>
      <element type="radial_particle"><radial_particle_data file="a.png" life="0.1" emit_per_sec="10" start_radius="8"
          end_size="5" start_size_var="4"/></element>
      <element type="motion_streak"><motion_streak_data file="a.png" fade="0.2" stroke="5"/></element>
      <element type="gravity_particle"><gravity_particle_data file="missing.png"/></element>)");
  TakeProblems();
  EXPECT_FALSE(entity->NeedNodeRender());
  EXPECT_TRUE(entity->GetVisualizer()->IsCleared());
  EXPECT_EQ(entity->GetOpacity(), 255);

  const std::vector<engine::ParticleSystem*> systems = FindEffects<engine::ParticleSystem>();
  ASSERT_EQ(systems.size(), 2);
  EXPECT_EQ(systems[0]->GetParent(), systems[1]->GetParent());  // alike, so drawn in one go
  // Sizes, speed and spread get the element's scale of 2: 10 to 20, 100 to 200, 3 to 6. The count
  // fits 10 a second over the longest life of 0.5 + 0.5 s, plus one.
  const engine::ParticleSettings& sparks = systems[0]->GetSettings();
  EXPECT_EQ(sparks.count, 11);
  EXPECT_EQ(sparks.life.variance, 0.5f);
  EXPECT_EQ(sparks.angle.value, 0);
  EXPECT_EQ(sparks.startSize.value, 20);
  EXPECT_EQ(sparks.endSize.value, -1);
  EXPECT_EQ(sparks.speed.value, 200);
  EXPECT_EQ(sparks.positionVariance.x, 6);
  EXPECT_TRUE(systems[1]->GetSettings().radiusMode);
  EXPECT_EQ(systems[1]->GetSettings().startRadius.value, 8);
  EXPECT_EQ(systems[1]->GetSettings().startSize.variance, 4);
  const Ref<Node> group = systems[0]->GetParent();

  entity->SetRotation(90);
  entity->SetScale(2);
  Step();
  // The offset of 10 upwards is doubled and turned clockwise to the right, which gives 320 + 20.
  EXPECT_NEAR(systems[0]->GetPositionX(), 340, 0.01f);
  EXPECT_EQ(FindEffects<engine::MotionStreak>().size(), 1);

  entity->BroadCastEvent(Destroyed{});
  Step();
  EXPECT_FALSE(systems[0]->IsActive());
  // The trail fades in 0.2 s. One frame and 0.15 s make about 0.167, so it still shows; 0.06 s
  // more make 0.227 and it is gone.
  Step(1, 0.15f);
  EXPECT_EQ(FindEffects<engine::MotionStreak>().size(), 1);
  Step(1, 0.06f);
  EXPECT_EQ(FindEffects<engine::MotionStreak>().size(), 0);
  EXPECT_EQ(FindEffects<engine::ParticleSystem>().size(), 1);
  // Now more than 1 s has passed since the end, beyond the longest life of 0.5 + 0.5 s.
  Step(1, 0.8f);
  EXPECT_EQ(FindEffects<engine::ParticleSystem>().size(), 0);
  EXPECT_FALSE(group->IsVisible());
}

TEST_F(Looks, ALayoutDescribesSparks) {
  WritePicture("a.png", 20, 10);
  WriteResource("sparks.ccbi",
                R"(<ParticleSystem picture="a.png" start-color="#ffffff80" end-color="#ffffff00"/>)");
  BattleEntity* entity = Show(
      "<element type='ccb_particle'><ccb_particle_data file='sparks.ccbi' opacity='51'/></element>"
      "<element type='ccb_particle'><ccb_particle_data file='missing.ccbi'/></element>");
  TakeProblems();
  const engine::ParticleSettings& settings = FindEffects<engine::ParticleSystem>().front()->GetSettings();
  EXPECT_EQ(entity->GetOpacity(), 51);
  // The alpha of hex 80 is 128 / 255, about 0.5, and an opacity of 51 is a fifth of 255, which
  // leaves 0.1. Later changes start from the layout's alpha again, not from this product.
  EXPECT_NEAR(settings.startColor.value.a, 0.1f, 0.001f);
  entity->SetOpacity(255);
  EXPECT_NEAR(settings.startColor.value.a, 0.5f, 0.005f);
}

TEST_F(Looks, TheLandPassesByForEver) {
  WritePicture("low.png", 640, 1000);
  WritePicture("high.png", 640, 2000);
  WriteConstants(R"(<background_list><background id="land"><background_layer speed="100">
      <tile file="low.png"/><tile file="missing.png"/><tile file="high.png"/></background_layer></background>
      </background_list>)");
  Begin();
  BattleBackground* land = BattleBackground::Get();
  engine::Director::Get().GetRunningScene()->AppendChild(land);
  land->Prepare({});
  TakeProblems();
  const Node* layer = land->GetChildren().front().get();
  const Node *low = layer->GetChildren()[0].get(), *high = layer->GetChildren()[1].get();
  // At 1.15 the width of 640 becomes 736; the surplus of 96 is split between both sides, hence x =
  // -48.
  EXPECT_FLOAT_EQ(low->GetScale(), 1.15f);
  EXPECT_EQ(low->GetPosition(), Vec2(-48, 0));

  CommonVars::SetFloat(CommonVars::kBackgroundSpeed, 2);
  land->Update(1);
  // The layer's speed of 100 is doubled by the variable. As low.png is 1150 high when scaled,
  // high.png now stands at 1150 - 200 = 950.
  EXPECT_FLOAT_EQ(low->GetPositionY(), -200);
  EXPECT_FLOAT_EQ(high->GetPositionY(), 950);
  EXPECT_TRUE(high->IsVisible());
  // This would move the land by 960, but only 950 of low.png are left. The extra 10 are dropped:
  // high.png starts at exactly 0, and low.png goes on top of it, at 2000 * 1.15 = 2300.
  land->Update(4.8f);
  EXPECT_EQ(high->GetPositionY(), 0);
  EXPECT_FLOAT_EQ(low->GetPositionY(), 2300);
  EXPECT_FALSE(low->IsVisible());
  End();
  EXPECT_TRUE(land->GetChildren().empty());
}

}  // namespace
