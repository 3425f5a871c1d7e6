// What the engine costs a frame. It runs without a window: the GPU's part does not count.
#include <cmath>
#include <vector>

#include "bench/allocations.h"
#include "bench/bench.h"
#include "engine/base/director.h"
#include "engine/draw/sprite.h"
#include "engine/layout/layout_reader.h"
#include "engine/scene/scene.h"

namespace {

using namespace engine;

// Times the engine against plain loops and against itself at a tenth of the size, and counts
// allocations and draw calls while the Director runs frames. The order in main matters: the scene
// with 10,000 sprites gives way to one with 1,000 before allocations are counted, and that scene
// is then brought to rest for a second count. The allocation counter is global, so it is set to
// zero by hand right before each count.
constexpr float kFrame = 1 / 60.f;

class Mover : public Sprite {
 public:
  void Start() { Schedule(&Mover::Move); }

 private:
  void Move(float dt) {
    SetPosition(GetPositionX() + 10 * dt, GetPositionY() + 5 * dt);
    SetRotation(GetRotation() + 90 * dt);
  }
};

// The texture is made on the first call and shared by all movers of every scene, which lets a
// whole scene go out in one draw call. The pointer handed back is the director's running scene,
// asked for after three frames; the local reference ends here.
Scene* ShowMovers(int count) {
  static const Ref<Texture> texture = [] {
    const std::vector<uint8_t> pixels(4 * 64 * 64, 255);
    return Texture::FromPixels(pixels.data(), 64, 64);
  }();
  Ref<Scene> scene = Scene::create();
  for (int i = 0; i < count; ++i) {
    Ref<Mover> mover = MakeRef<Mover>();
    mover->SetFrame({texture, {8, 8, 32, 32}, false, {32, 32}});
    // Spreads the sprites over the window without random numbers: sprite 9,999 stands at x = 9999
    // % 640 = 399 and y = 999 % 960 = 39.
    mover->SetPosition(i % 640, i / 10 % 960);
    mover->Start();
    scene->AppendChild(mover.get());
  }
  Director::Get().RunScene(scene.get());
  for (int i = 0; i < 3; ++i) Director::Get().Frame(kFrame);
  return Director::Get().GetRunningScene();
}

// Layouts whose sequences run all the time, and begin anew within the frames that are counted.
Ref<Node> MakeDancers(int count) {
  Ref<Node> dancers = Node::create();
  for (int i = 0; i < count; ++i) {
    // The sequence names itself as the next one, so it starts again every 0.7 seconds, or 42
    // frames, and at least twice within 100 counted frames. Its name has 24 characters, too many
    // for the usual inline buffer of std::string, so a copy made on the way would show up as an
    // allocation.
    dancers->AppendChild(ReadLayoutFromBytes(R"(<Node>
        <sequence name="a dance with a long name" length="0.7" next="a dance with a long name" auto="true"/>
        <Sprite>
          <keys sequence="a dance with a long name" property="position" values="0 0 0; 0.3 50% 20s in-out; 0.7 0 0"/>
          <keys sequence="a dance with a long name" property="opacity" values="0 0; 0.7 255 out"/>
        </Sprite></Node>)")
                             .get());
  }
  return dancers;
}

// The same work without an engine: move, turn, transform, write the vertices.
auto MakeBareLoop(int count) {
  struct Thing {
    Vec2 position;
    float rotation = 0;
  };
  // Both vectors are allocated once and live in the closure, so a call allocates nothing. It has
  // to be mutable because each call goes on from the positions and angles of the call before, as
  // the sprites do.
  return [things = std::vector<Thing>(count), vertices = std::vector<Vertex>(4 * count)]() mutable {
    Vertex* out = vertices.data();
    for (Thing& thing : things) {
      thing.position = thing.position + Vec2{10, 5} * kFrame;
      thing.rotation += 90 * kFrame;
      const float angle = thing.rotation * 0.0174533f;
      const float cosine = std::cos(angle), sine = std::sin(angle);
      const Transform transform{cosine, -sine, sine, cosine, thing.position.x, thing.position.y};
      const Vec2 corners[] = {{-16, -16}, {16, -16}, {-16, 16}, {16, 16}};
      // i % 2 picks the side in x and i / 2 the side in y. Corner 0 gets u = 8/64 and v = 40/64,
      // corner 3 gets u = 40/64 and v = 8/64: the same 32 pixel square that ShowMovers cuts out.
      for (int i = 0; i < 4; ++i)
        *out++ = {transform.Apply(corners[i]), 255, 255, 255, 255, (8 + 32 * (i % 2)) / 64.f,
                  (40 - 32 * (i / 2)) / 64.f};
    }
  };
}

// The callback does next to nothing, so the time measured is the scheduler's own.
class Counter : public Object {
 public:
  void Count(float) { ++count_; }

 private:
  long count_ = 0;
};

// Objects are made and scheduled in the constructor, so a call measures one tick and nothing else.
struct Callbacks {
  explicit Callbacks(int count) : counters(count) {
    for (Ref<Counter>& counter : counters) {
      counter = MakeRef<Counter>();
      scheduler.Schedule(counter.get(), ToSelector(&Counter::Count));
    }
  }
  void operator()() { scheduler.Tick(kFrame); }

  Scheduler scheduler;
  std::vector<Ref<Counter>> counters;
};

// Each on a layout of its own, and all of them three times, as when a battle's wave appears.
struct Starts {
  explicit Starts(int count) : managers(count) {
    for (Ref<TimelineManager>& manager : managers) {
      LayoutOptions options;
      // The reader puts the layout's manager into this element. The vector already has its full
      // size, so the address stays good.
      options.manager = &manager;
      layouts->AppendChild(
          ReadLayoutFromBytes(R"(<Node><sequence name="come" length="1"/></Node>)", options).get());
    }
  }
  void operator()() {
    for (int i = 0; i < 3; ++i)
      for (const Ref<TimelineManager>& manager : managers) manager->RunSequence("come");
    // No time passes between the three starts, so the second and third meet a sequence that has
    // just begun. Stopping them all here keeps one call from leaving running sequences to the
    // next.
    for (const Ref<TimelineManager>& manager : managers) manager->StopSequence();
  }

  std::vector<Ref<TimelineManager>> managers;
  Ref<Node> layouts = Node::create();
};

}  // namespace

int main() {
  Director& director = Director::Get();
  director.SetFrameSize(640, 960);

  ShowMovers(10000);
  bench::Check("10,000 moving sprites, times a bare loop",
               bench::Compare([&] { director.Frame(kFrame); }, MakeBareLoop(10000)), 4);
  bench::Check("their draw calls", director.GetDrawCallCount(), 1);

  Scene* scene = ShowMovers(1000);
  Ref<Node> dancers = MakeDancers(100);
  scene->AppendChild(dancers.get());
  // One frame with the dancers goes by before the count, so that the work of taking them in is not
  // counted.
  director.Frame(kFrame);
  bench::allocations = 0;
  for (int i = 0; i < 100; ++i) director.Frame(kFrame);
  bench::Check("allocations in 100 frames, 1,000 moving sprites, 100 sequences", bench::allocations, 0);
  dancers->DetachFromParent();
  // The sprites stay on the scene but Move is no longer called. The frame after this is again left
  // out of the count.
  for (const Ref<Node>& child : scene->GetChildren()) child->UnscheduleAll();
  director.Frame(kFrame);
  bench::allocations = 0;
  for (int i = 0; i < 100; ++i) director.Frame(kFrame);
  bench::Check("allocations in 100 frames without a change", bench::allocations, 0);

  // Ten times the callbacks should take about ten times as long. 12 leaves a little room, while a
  // cost growing with the square would come near 100.
  bench::Check("10,000 callbacks, times 1,000", bench::Compare(Callbacks(10000), Callbacks(1000)), 12);
  bench::Check("starting 1,000 sequences, times 100", bench::Compare(Starts(1000), Starts(100)), 20);
  return bench::Finish();
}
