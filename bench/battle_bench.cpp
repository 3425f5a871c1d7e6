// What the battle costs a frame. A phone is about four times slower and needs half of its frame for drawing.
#include <string>
#include <vector>

#include "bench/allocations.h"
#include "bench/bench.h"
#include "engine/base/director.h"
#include "engine/draw/image.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/entity_control.h"
#include "game/data/client_db.h"
#include "tests/support/temporary_folder.h"

namespace {

// Times the battle in ever fuller settings and holds milliseconds and allocations against limits.
// main writes templates, looks, a layout and a picture into a temporary folder, sets up the
// contexts and runs the measures one after the other. They all share the one BattlePlayground, so
// their order counts: what one measure leaves behind is the crowd that the next one finds. Mover
// keeps this crowd flying in the field, and Spawn and RemoveAll change it between the timed parts.
constexpr float kFrame = 1 / 60.f;

// A shot does 1 damage against 1000000000 hp, so hits cost their time but kill no monster during
// the run. The templates without visualizer_id serve the measures of the bare battle, those called
// seen_ and the sparks name an entry of kLooks.
constexpr const char* kTemplates = R"(<root><entity_template_list>
    <entity_template id="monster" category="monster" control_class="bench_mover">
      <collider collision_type="circle"><circle_collision_data radius="20"/></collider>
      <collidee collision_type="box"><box_collision_data width="40" height="30"/></collidee>
      <attacker damage="1"/><attackee hp="1000000000"/><burn/><freeze/><shake on_damaged="true" duration="1"/>
      <bench_mover_control_data speed="30"/></entity_template>
    <entity_template id="shot" category="player_attack" control_class="bench_mover">
      <collider collision_type="box"><box_collision_data width="10" height="20"/></collider>
      <attacker damage="1" damage_interval="1" freezing_time="1" freezing_power="0.1"/>
      <bench_mover_control_data speed="200"/></entity_template>
    <entity_template id="champion" src_id="monster" grade="4"/>
    <entity_template id="seen_monster" src_id="monster" visualizer_id="monster"/>
    <entity_template id="seen_shot" src_id="shot" visualizer_id="shot"/>
    <entity_template id="sparks" category="decoration" control_class="bench_mover" visualizer_id="sparks">
      <bench_mover_control_data speed="200"/></entity_template>
    </entity_template_list></root>)";

constexpr const char* kLooks = R"(<root><visualizer_list>
    <visualizer id="monster"><element_list><element type="ccb_animation"><ccb_animation_data file="monster.ccbi"/></element></element_list></visualizer>
    <visualizer id="shot"><element_list><element type="sprite"><sprite_data file="a.png"/></element></element_list></visualizer>
    <visualizer id="sparks"><element_list>
      <element type="gravity_particle"><gravity_particle_data file="a.png" life="0.3" emit_per_sec="30" start_size="9" speed="90"/></element>
      <element type="motion_streak"><motion_streak_data file="a.png" fade="0.3" min_segment="6" stroke="9"/></element>
    </element_list></visualizer></visualizer_list></root>)";

// Ten sprites, two movements each.
std::string MakeMonsterLayout() {
  // The sequence is followed by itself, so the sprites never come to rest and every measured frame
  // has movements to work out. The keys end on the value they began with, so it goes round without
  // a leap.
  std::string layout = R"(<Node><sequence name="idle" length="1" next="idle" auto="true"/>)";
  for (int i = 0; i < 10; ++i) {
    layout +=
        R"(<Sprite picture="a.png"><keys sequence="idle" property="rotation" values="0 0; 0.5 20; 1 0"/>)"
        R"(<keys sequence="idle" property="scale" values="0 1; 0.5 1.1 0.9; 1 1"/></Sprite>)";
  }
  return layout + "</Node>";
}

// Flies up, and begins again at the bottom.
class Mover : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  // The speed is read once here, so the frames measure movement and not the reading of data.
  void Prepare() override { speed_ = ReadData().Length("speed"); }
  void UpdateControl(float dt) override {
    const float y = GetEntity()->GetPositionY() + speed_ * dt;
    // Coming back to 0 at 960 keeps the entity in the field, so the number of entities stays the
    // same however many frames are run. With a speed_ of 200 one frame moves it by 200 / 60, about
    // 3.3.
    GetEntity()->SetPositionY(y < 960 ? y : 0);
  }

 private:
  float speed_ = 0;
};

// Adds up the damage so that each event gives its hearers a little real work; events of another
// kind are passed over.
class Hearer : public BattleEntityEventHandler {
 public:
  void HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) override {
    if (const auto* hurt = event.As<Damaged>()) sum += hurt->damage;
  }
  long sum = 0;
};

// The places depend only on the index, so every run has the same crowd. A second call puts its
// entities on the starting places of the first.
void Spawn(const char* id, int count) {
  for (int i = 0; i < count; ++i) {
    // 37 has no factor in common with 640, nor 91 with 960, so the places spread over the field
    // before they repeat. Number 1 starts at 37, 91 and number 20 at 740 % 640 = 100, 1820 % 960 =
    // 860.
    SpawnEntity({.templateId = id, .position = engine::Vec2{i * 37 % 640 * 1.f, i * 91 % 960 * 1.f}});
  }
}

// Only sends the event. The callers let the playground update afterwards, and before they fill the
// field again the frame and birth measures also free the dead objects.
void RemoveAll(BattleEntityData::Category category) {
  for (BattleEntity* entity : BattlePlayground::Get()->GetEntityList(category))
    entity->BroadCastEvent(Remove{});
}

double ToMilliseconds(double seconds) {
  return seconds * 1000;
}

void MeasureFrames() {
  BattlePlayground* playground = BattlePlayground::Get();
  // Gives the fastest of 200 updates. These also serve as a warm-up: buffers have grown by the
  // time allocations are counted.
  const auto measure = [&] { return bench::Measure([&] { playground->Update(kFrame); }, 200); };
  Spawn("monster", 100);
  Spawn("shot", 200);
  const double frame = measure();
  bench::Check("100 monsters and 200 shots move and hit each other, ms", ToMilliseconds(frame), 0.3);
  // Set back only now, so that the spawning and the warm-up don't count.
  bench::allocations = 0;
  for (int i = 0; i < 100; ++i) playground->Update(kFrame);
  bench::Check("allocations in 100 such frames", bench::allocations, 0);
  // In turns: what else the machine does hits both.
  double single = 1e9, twice = 1e9;
  for (int turn = 0; turn < 10; ++turn) {
    // Each turn begins with an empty field, cleared outside the measured time; otherwise the crowd
    // would grow from turn to turn.
    RemoveAll(BattleEntityData::kMonster);
    RemoveAll(BattleEntityData::kPlayerAttack);
    playground->Update(kFrame);
    engine::FreeDeadObjects();
    // The first pass measures 100 monsters and 200 shots. The second adds as many again without
    // clearing, so it measures 200 and 400.
    for (double* best : {&single, &twice}) {
      Spawn("monster", 100);
      Spawn("shot", 200);
      *best = std::min(*best, measure());
    }
  }
  // Work that grows with the number of entities would give 2. Comparing each monster with each
  // shot would give nearer 4, since 100 * 200 pairs become 200 * 400.
  bench::Check("twice as many of each, times as long", twice / single, 2.5);
}

void MeasureBirths() {
  BattlePlayground* playground = BattlePlayground::Get();
  double death = 1e9;
  // Each of the five runs adds 100 more shots to those already there; nothing is removed in
  // between.
  const double birth = bench::Measure([] { Spawn("shot", 100); }, 5);
  for (int i = 0; i < 20; ++i) {
    RemoveAll(BattleEntityData::kPlayerAttack);
    // One run only, since the shots can leave just once; the loop does the repeating and keeps the
    // fastest. The first round also clears the shots left from before, the later ones have exactly
    // 100.
    death = std::min(death, bench::Measure([&] { playground->Update(kFrame); }, 1));
    engine::FreeDeadObjects();
    Spawn("shot", 100);
  }
  bench::Check("100 shots are born in a frame with 300 others, ms", ToMilliseconds(birth), 1);
  bench::Check("100 shots leave in one frame, ms", ToMilliseconds(death), 1);
}

// Sequences, sparks and trails belong to the frame, drawing goes nowhere.
void MeasureLooks() {
  BattlePlayground* playground = BattlePlayground::Get();
  for (const auto category : {BattleEntityData::kMonster, BattleEntityData::kPlayerAttack})
    RemoveAll(category);
  // Lets the removed ones go before the empty frame is measured.
  playground->Update(kFrame);
  const auto frame = [] { engine::Director::Get().Frame(kFrame); };
  // The cost of a frame with nothing to see. It is taken off below, so that the check tells what
  // the entities add.
  const double empty = bench::Measure(frame, 100);
  Spawn("seen_monster", 100);
  Spawn("seen_shot", 200);
  Spawn("sparks", 100);
  // One second of frames. Particles live 0.3 s and trails fade in 0.3 s, so by then both have
  // their full size: at 30 a second about 9 particles for each of the sparks.
  for (int i = 0; i < 60; ++i) frame();
  bench::Check("100 monsters, 200 shots, 200 effects are seen: their update, ms",
               ToMilliseconds(bench::Measure([&] { playground->Update(kFrame); }, 200)), 0.3);
  bench::Check("the same with the engine's whole frame, ms",
               ToMilliseconds(bench::Measure(frame, 200) - empty), 2);
  bench::allocations = 0;
  for (int i = 0; i < 100; ++i) playground->Update(kFrame);
  for (int i = 0; i < 100; ++i) frame();
  bench::Check("allocations in 100 such frames; a buffer may still grow", bench::allocations, 1);

  // These births stay in the field, so MeasureBattle later meets more than the crowd measured
  // above.
  const double birth = bench::Measure([] { Spawn("seen_shot", 100); }, 5);
  bench::Check("100 shots with a picture are born, ms", ToMilliseconds(birth), 1);
  const double monsters = bench::Measure([] { Spawn("seen_monster", 10); }, 5);
  bench::Check("10 monsters with a layout are born, ms", ToMilliseconds(monsters), 1);
}

// The coordinator's whole frame, and the one in which a champion takes everything along.
void MeasureBattle(engine::Scene* scene) {
  BattleCoordinator* battle = BattleCoordinator::Get();
  // The coordinator is prepared before it joins the scene and gets its first frame.
  battle->Prepare({});
  scene->AppendChild(battle);
  const auto frame = [&] { battle->Update(kFrame); };
  bench::Check("a battle's frame with all of them, ms", ToMilliseconds(bench::Measure(frame, 200)), 2);
  for (int i = 0; i < 2000; ++i) frame();  // until every shot has met whom it can meet
  bench::allocations = 0;
  for (int i = 0; i < 100; ++i) frame();
  bench::Check("allocations in 100 such frames", bench::allocations, 0);

  Spawn("champion", 1);
  // The champion was spawned just before, so it is the last in the list of monsters.
  BattleEntity* champion = BattlePlayground::Get()->GetEntityList(BattleEntityData::kMonster).back();
  // Event and frame are timed together, and only once, since the champion can fall only once.
  const double fall = bench::Measure(
      [&] {
        champion->BroadCastEvent(Destroyed{});
        frame();
      },
      1);
  bench::Check("the frame in which a champion falls, ms", ToMilliseconds(fall), 4);
}

void MeasureEvents() {
  // Needs a monster in the field, so this must run while the crowd of an earlier measure is still
  // there.
  BattleEntity* monster = BattlePlayground::Get()->GetEntityList(BattleEntityData::kMonster).front();
  // Made in full size at once: the monster keeps pointers to the hearers, which would break if the
  // vector grew afterwards.
  std::vector<Hearer> hearers(10);
  for (Hearer& hearer : hearers) monster->RegisterEventHandler(&hearer);
  const double events = bench::Measure([&] {
    for (int i = 0; i < 1000; ++i) monster->BroadCastEvent(Damaged{i, false, 0});
  });
  bench::Check("1,000 events to ten hearers, ms", ToMilliseconds(events), 0.5);
}

// Compares the shapes directly, without a playground: 150 shots against 100 monsters are the
// 15,000 pairs. The monsters are turned by 10 more from one to the next, the shots stand upright.
void MeasureShapes() {
  std::vector<BoxCollisionShape> monsters, shots;
  for (int i = 0; i < 100; ++i) {
    monsters.emplace_back(engine::Size{40, 30}).Place({i * 37 % 640 * 1.f, i * 91 % 960 * 1.f}, i * 10.f);
  }
  for (int i = 0; i < 150; ++i) {
    shots.emplace_back(engine::Size{10, 20}).Place({i * 53 % 640 * 1.f, i * 71 % 960 * 1.f}, 0);
  }
  // Using the sum afterwards keeps the comparisons from being optimised away.
  long contacts = 0;
  const double pairs = bench::Measure([&] {
    for (const BoxCollisionShape& shot : shots) {
      for (const BoxCollisionShape& monster : monsters) contacts += shot.Collide(&monster);
    }
  });
  // Without a single contact the limit becomes 0 and the check fails, since then the places would
  // no longer test boxes that meet.
  bench::Check("15,000 pairs of boxes are compared, ms", ToMilliseconds(pairs), contacts > 0 ? 0.15 : 0);
}

}  // namespace

int main() {
  TemporaryFolder folder;
  folder.Write("GameRes/bench.xml", kTemplates);
  folder.Write("GameRes/bench_looks.xml", kLooks);
  folder.Write("monster.ccbi", MakeMonsterLayout());
  // Eight by eight pixels of four bytes each, all 255: a white, opaque square.
  folder.Write("a.png", engine::EncodePng({8, 8, std::vector<uint8_t>(8 * 8 * 4, 255)}));
  engine::SetResourceFolder(folder.GetPath());
  engine::SetPrivateFolder(folder.GetPath());
  engine::Director& director = engine::Director::Get();
  // Frame and design have the same size, so nothing is scaled.
  director.SetFrameSize(640, 960);
  director.SetDesignSize(640, 960);
  ClientDb::Init();
  CommonContext::Init();
  BattleContext::Init();
  BattleContext::LoadEntityTemplateDoc("bench");
  BattleContext::LoadVisualizerDoc("bench_looks");
  // The templates name bench_mover as their control class, so it must be known before the first
  // Spawn.
  BattleEntityControlFactory::Get().Add<Mover>("bench_mover");
  Ref<engine::Scene> scene = engine::Scene::create();
  scene->AppendChild(BattlePlayground::Get());
  director.RunScene(scene.get());

  // From the bare battle to the full one; MeasureLooks clears monsters and shots first,
  // MeasureBattle takes over what it leaves.
  MeasureFrames();
  MeasureBirths();
  MeasureEvents();
  MeasureShapes();
  MeasureLooks();
  MeasureBattle(scene.get());

  // The playground and the coordinator leave the scene before the contexts end, which happens in
  // the reverse order of their beginning.
  scene->DetachAllChildren();
  BattleContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
  return bench::Finish();
}
