/*
 * Builds a tree of conditions from the data and evaluates it in order on each update. Prepare
 * creates the members and Append readies and stores them; Update then asks them in turn and marks
 * the group as satisfied.
 */
#include "game/battle/script/and_or_operator.h"

#include "engine/base/log.h"
#include "game/battle/entity/battle_entity.h"

// Conditions come before groups, whatever their order in the data.
void BattleAndOrOperator::Prepare(const TemplateReader& data) {
  for (const auto& element : data.Children("condition")) {
    const std::string type = element.Text("type");
    if (auto condition = GetConditionFactory().Create(type, GetEntity(), GetTrigger())) {
      Append(std::move(condition), element);
    } else {
      // An unknown type is left out, and the group works with the remaining conditions.
      engine::LogProblem("Entity template %s has a condition of the unknown type \"%s\"",
                         GetEntity()->GetData().template_id.c_str(), type.c_str());
    }
  }
  for (const auto& [name, kind] : {std::pair("and", kAnd), std::pair("or", kOr)}) {
    for (const auto& element : data.Children(name)) {
      Append(std::make_unique<BattleAndOrOperator>(GetEntity(), GetTrigger(), kind), element);
    }
  }
}

void BattleAndOrOperator::Append(std::unique_ptr<BattleBaseCondition> condition, const TemplateReader& data) {
  condition->Prepare(data);
  condition->SetNotCondition(data.Flag("not_condition"));
  // Read after Prepare, because a nested group learns its scope there. The last member with a
  // definite scope decides.
  if (condition->GetScope() != Scope::kAny) scope_ = condition->GetScope();
  conditions_.push_back(std::move(condition));
}

void BattleAndOrOperator::Reset() {
  for (const auto& condition : conditions_) condition->Reset();
}

bool BattleAndOrOperator::HasLeftScope() const {
  return scope_ == Scope::kInBattle && !GetEntity()->IsInBattle();
}

void BattleAndOrOperator::Update(float dt) {
  // Starts as false for an empty group, which would otherwise hold at once.
  bool allHold = !conditions_.empty();
  for (const auto& condition : conditions_) {
    // Asked before each member, since updating the previous one may have changed whether the
    // entity is in battle.
    if (HasLeftScope()) return;
    // Once an "and" has failed, later members are updated only if they insist on it, but their
    // answers are still read and cleared.
    if (kind_ == kOr || allHold || condition->IsUpdatedAlways()) condition->Update(dt);
    const bool holds = condition->Satisfied();
    condition->SatisfiedClear();
    if (kind_ == kOr && holds) {
      satisfied_ = true;
      return;
    }
    allHold = allHold && holds;
  }
  if (kind_ == kAnd && allHold) satisfied_ = true;
}
