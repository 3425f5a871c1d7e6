// What each behaviour of the battle costs a frame, with ten monsters in view. One frame can have three
// hundred of them.
#include <filesystem>
#include <string>

#include "bench/allocations.h"
#include "bench/bench.h"
#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/storage/files.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/entity_control.h"
#include "game/data/client_db.h"
#include "tests/support/temporary_folder.h"

namespace {

// Times a single call of UpdateControl for each registered behaviour that has a template of its
// own name. Measure gives a behaviour twenty lives, each on a cleared playground with a ship and
// ten monsters around the subject. Only the subject's control runs under the clock; between these
// calls the playground updates with no time passing, so births and removals take effect. Frames
// that change the number of entities are left out, and the rest give the averages that are
// checked.
constexpr float kFrame = 1 / 60.f;
using Category = BattleEntityData::Category;

// The condition is true for every entity, so the inquiry goes on to the last one and count ends as
// their number.
int CountEntities() {
  int count = 0;
  BattlePlayground::Get()->InquireEntity([&](BattleEntity*) { return ++count > 0; });
  return count;
}

// Collects the entities first and tells them afterwards, so that nothing can change the list while
// it is walked. The update with no time then lets them go, and their memory is freed before the
// next life.
void Clear() {
  std::vector<BattleEntity*> all;
  BattlePlayground::Get()->InquireEntity([&](BattleEntity* entity) { return all.push_back(entity), true; });
  for (BattleEntity* entity : all) entity->BroadCastEvent(Remove{});
  BattlePlayground::Get()->Update(0);
  engine::FreeDeadObjects();
}

// The entity before ten monsters and a ship, as the behaviour needs it.
EntityRef SpawnSubject(const std::string& templateId) {
  // The ship comes first because the subject names it as its maker. The subject stands between it
  // and the monsters, which form a slanting row from 40, 800 to 580, 710.
  BattleEntity* ship = SpawnEntity({.templateId = "touch_move_control", .position = engine::Vec2{320, 170}});
  for (int i = 0; i < 10; ++i) {
    SpawnEntity({.templateId = "patrol", .position = engine::Vec2{40 + i * 60.f, 800.f - i * 10}});
  }
  return SpawnEntity({.templateId = templateId, .maker = ship, .position = engine::Vec2{320, 400}});
}

// Frames in which it makes others don't count: these cost by themselves.
void Measure(const std::string& controlClass) {
  using Clock = std::chrono::steady_clock;
  Clock::duration spent{};
  int frames = 0;
  long idleAllocations = 0;
  for (int life = 0; life < 20; ++life) {
    Clear();
    const EntityRef subject = SpawnSubject(controlClass);
    // At most one second of frames. A subject that has vanished or has no control ends its life
    // early, so both are asked before each frame.
    for (int age = 0; age < 60 && subject && subject.Get()->GetControl(); ++age) {
      const int population = CountEntities();
      const long before = bench::allocations;
      const auto start = Clock::now();
      subject.Get()->GetControl()->UpdateControl(kFrame);
      // The end is taken before the entities are counted again, so the counting is not in the
      // time.
      if (const auto end = Clock::now(); CountEntities() == population) {
        spent += end - start;
        idleAllocations += bench::allocations - before;
        ++frames;
      }
      BattlePlayground::Get()->Update(0);
    }
  }
  // Nothing to tell if there was no control or each frame made or removed something.
  if (frames == 0) return;
  const double microseconds = std::chrono::duration<double, std::micro>(spent).count() / frames;
  bench::Check((controlClass + ", microseconds a frame").c_str(), microseconds, 5);
  // Some search now and then, and a search may need memory.
  const double allocationsPerFrame = static_cast<double>(idleAllocations) / frames;
  // Up to one allocation in ten frames is let through: 120 in 1200 frames are silent, 121 are
  // reported. The limit of 0 then always fails.
  if (allocationsPerFrame > 0.1) {
    bench::Check((controlClass + ", allocations a frame though it makes nothing").c_str(),
                 allocationsPerFrame, 0);
  }
}

}  // namespace

int main() {
  // Found from the program's own place, so it doesn't matter from which folder it is started.
  const std::string content = std::filesystem::canonical("/proc/self/exe").parent_path() / "../content";
  const TemporaryFolder ownFolder;
  engine::SetResourceFolder(content);
  engine::SetPrivateFolder(ownFolder.GetPath());
  engine::Director& director = engine::Director::Get();
  director.SetFrameSize(640, 960);
  director.SetDesignSize(640, 960);
  ClientDb::Init();
  CommonContext::Init();
  BattleContext::Init();
  for (const char* name : {"behaviours", "battle_basics"}) BattleContext::LoadEntityTemplateDoc(name);
  CommonVars::SetBool(CommonVars::kBasicWeaponOn, true);
  Ref<engine::Scene> scene = engine::Scene::create();
  scene->AppendChild(BattlePlayground::Get());
  director.RunScene(scene.get());
  director.Frame(0);
  // From here on reported problems are dropped. It comes after the loading, so that problems there
  // are not hidden by it.
  engine::SetProblemListener([](const std::string&) {});

  for (const std::string& name : BattleEntityControlFactory::Get().GetNames()) {
    // The name of the control class is also taken as the name of the template; classes without
    // such a template are skipped.
    if (!BattleContext::GetEntityTemplate(name).empty()) Measure(name);
  }

  scene->DetachAllChildren();
  BattleContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
  return bench::Finish();
}
