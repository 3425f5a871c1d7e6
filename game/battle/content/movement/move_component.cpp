/*
 * Moves one entity by several small controls at once. Each control leaves its step in
 * displacement; the component collects one step per control type, adds them up and sets the
 * position once. A control marked onlyAlone replaces the sum whenever its step isn't zero.
 */
#include "game/battle/content/movement/move_component.h"

#include <array>

#include "game/battle/entity/battle_entity.h"

BattleMoveComp* BattleEntity::GetMoveComp() const {
  return static_cast<BattleMoveComp*>(GetComponent(BattleComponent::kMove));
}

BattleMoveControlFactory& GetMoveControlFactory() {
  // Built at the first call, so registration can't come before the factory exists.
  static BattleMoveControlFactory factory;
  return factory;
}

void BattleMoveComp::Prepare(const TemplateReader& data) {
  for (const TemplateReader& element : data.Children()) {
    std::unique_ptr<BattleMoveControl> control =
        GetMoveControlFactory().Create(element.GetName(), GetEntity());
    if (!control) continue;
    control->id = element.Text("id");
    control->on = element.Flag("on", true);
    control->onlyAlone = element.Flag("only_alone");
    control->Prepare(element);
    controls_.push_back(std::move(control));
  }
}

void BattleMoveComp::Update(float dt) {
  BattleEntity* entity = GetEntity();
  if (!entity->IsInBattle()) return;
  struct Part {
    engine::Vec2 way;
    bool onlyAlone = false;
  };
  std::array<Part, BattleMoveControlType::kCount> parts;  // of two controls of a type the later one counts
  for (const auto& control : controls_) {
    if (!control->on) continue;
    control->Update(dt);
    // Taking the step also clears it, so a control that returns early from its Update doesn't
    // repeat the last frame's step.
    parts[control->GetType()] = {std::exchange(control->displacement, {}), control->onlyAlone};
  }

  engine::Vec2 way;
  for (const Part& part : parts) {
    // A lone control that stands still doesn't block the others. Among several that move, the
    // lowest type number wins.
    if (part.onlyAlone && part.way != engine::Vec2()) {
      entity->SetPosition(entity->GetPosition() + part.way);
      return;
    }
    way = way + part.way;
  }
  entity->SetPosition(entity->GetPosition() + way);
}

void BattleMoveComp::Finalize() {
  for (const auto& control : controls_) control->Finalize();
  controls_.clear();
}
