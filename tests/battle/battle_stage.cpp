/*
 * Sets up a battle playground that tests drive frame by frame. The constructor writes empty tables
 * and constants, and the first call that needs the playground goes through Begin, which starts the
 * run, hooks up the diary and the problem listener and shows a scene that passes each tick on to
 * the playground. Spawn and Define write templates into numbered resource files and load them
 * before an entity is made. End leaves the scene before the battle context is torn down.
 */
#include "tests/battle/battle_stage.h"

#include <cstdlib>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/entity/entity_control.h"

namespace {

// Moves evenly.
class MovingControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override { speed_ = {ReadData().Length("x"), ReadData().Length("y")}; }
  void UpdateControl(float dt) override {
    GetEntity()->SetPosition(GetEntity()->GetPosition() + speed_ * dt);
  }

 private:
  engine::Vec2 speed_;
};

class PlaygroundScene : public engine::Scene {
 public:
  PlaygroundScene() {
    AppendChild(BattlePlayground::Get());
    Schedule(&PlaygroundScene::Update);
  }

 private:
  void Update(float dt) { BattlePlayground::Get()->Update(dt); }
};

}  // namespace

BattleStage::BattleStage() {
  // Counters are global, so what an earlier test left in them is dropped first.
  CommonVars::Release();
  engine::Director::Get().SetFrameSize(640, 960);
  engine::Director::Get().SetDesignSize(640, 960);
  // Empty tables let a test write just those that it uses, in place of these.
  for (const char* table : {"card", "card_combination", "character", "phase", "phase_set", "stage"}) {
    WriteTable(table, "");
  }
  WriteConstants("");
  srand48(1);
}

BattleStage::~BattleStage() {
  // The battle ends before the problems are looked at, so those logged while it is taken down
  // count too.
  End();
  EXPECT_THAT(TakeProblems(), testing::IsEmpty());
  // The listener holds this stage by pointer and would outlive it.
  engine::SetProblemListener(nullptr);
}

void BattleStage::Begin() {
  // Spawn, Define, Step and GetPlayground come through here each time, so calls after the first
  // must do nothing.
  if (std::exchange(begun_, true)) return;
  StartRun();
  BattleContext::Init();
  // The run itself misses its files.
  engine::SetProblemListener([this](const std::string& problem) { problems_.push_back(problem); });
  BattleCoordinator::Get()->RegisterEntityEventHandler(&diary_);
  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<MovingControl>("moving_control");
  engine::Director::Get().RunScene(MakeRef<PlaygroundScene>().get());
  // A scene switch can wait for the next frame. A frame of no length carries it out without moving
  // the battle's clock.
  if (engine::Director::Get().IsSwitchPending()) engine::Director::Get().Frame(0);
}

void BattleStage::End() {
  if (!std::exchange(begun_, false)) return;
  // An empty scene takes over first, so the playground's scene is no longer ticked when the
  // context goes.
  engine::Director::Get().RunScene(engine::Scene::create().get());
  engine::Director::Get().Frame(0);
  BattleContext::Uninit();
}

void BattleStage::Define(const std::string& templates) {
  Begin();
  // The number grows with each call, so a later Define never overwrites the file of an earlier
  // one.
  const std::string name = "stage_" + std::to_string(++files_);
  WriteResource("GameRes/" + name + ".xml",
                "<root><entity_template_list>" + templates + "</entity_template_list></root>");
  BattleContext::LoadEntityTemplateDoc(name);
}

BattleEntity* BattleStage::Spawn(const std::string& entityTemplate, engine::Vec2 position) {
  return Spawn(entityTemplate, {.position = position});
}

BattleEntity* BattleStage::Spawn(const std::string& entityTemplate, EntityBirth birth) {
  pugi::xml_document document;
  document.load_string(entityTemplate.c_str());
  pugi::xml_node element = document.document_element();
  if (!element.attribute("id")) {
    // Define raises the number afterwards, so the next template without an id gets another one:
    // template_0 goes into the file stage_1.
    element.append_attribute("id") = ("template_" + std::to_string(files_)).c_str();
  }
  // Printed only now, so the file holds the same id that the birth asks for below.
  std::ostringstream text;
  element.print(text);
  Define(text.str());
  birth.templateId = element.attribute("id").value();
  return SpawnEntity(birth);
}

std::vector<BattleEntity*> BattleStage::FindAll(const std::string& templateId) {
  std::vector<BattleEntity*> found;
  GetPlayground()->InquireEntity([&](BattleEntity* entity) {
    if (entity->IsInBattle() && entity->GetData().template_id == templateId) found.push_back(entity);
    // True keeps the walk going to the last entity.
    return true;
  });
  return found;
}

void BattleStage::Step(int frames, float dt) {
  Begin();
  for (int i = 0; i < frames; ++i) engine::Director::Get().Frame(dt);
}

std::vector<std::string> BattleStage::TakeProblems() {
  return std::exchange(problems_, {});
}

BattlePlayground* BattleStage::GetPlayground() {
  Begin();
  return BattlePlayground::Get();
}
