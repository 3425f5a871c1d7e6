/*
 * Runs an entity's triggers: the list updates them in data order, and each passes the time to its
 * tree of conditions and does its actions if the tree holds. Conditions that wait for an event
 * enter the same path through SatisfyNow. Actions can set off triggers before they return, so
 * MayFire bounds such chains. Prepare builds the tree and has to come before Update.
 */
#include "game/battle/script/trigger.h"

#include "engine/base/log.h"
#include "game/battle/entity/battle_entity.h"

namespace {

// A script that sets itself off again and again ends here.
constexpr int kMaxDepth = 50, kMaxCount = 1000;
// Shared by all triggers: the firings now under way, and the number of outermost firings so far.
int openFirings = 0, firingRound = 0;

}  // namespace

void BattleBaseCondition::SatisfyNow() {
  satisfied_ = true;
  // Asks the whole tree, so the other conditions of the trigger still have a say.
  trigger_->Update(0);
}

void BattleTriggerComp::Prepare(const TemplateReader& data) {
  repeated_ = data.Flag("repeated");
  repeatedCoolTime_ = data.Number("repeated_cooltime");
  // With initial_off a single-shot trigger waits for Reset, a repeated one for its first cooldown.
  fired_ = data.Flag("initial_off");
  PrepareConditions(data);
  for (const auto& element : data.Children("action")) {
    const std::string type = element.Text("type");
    if (auto action = GetActionFactory().Create(type, GetEntity())) {
      action->Prepare(element);
      actions_.push_back(std::move(action));
    } else {
      engine::LogProblem("Entity template %s has an action of the unknown type \"%s\"",
                         GetEntity()->GetData().template_id.c_str(), type.c_str());
    }
  }
}

// Without a group of its own the trigger is one itself.
void BattleTriggerComp::PrepareConditions(const TemplateReader& data) {
  const TemplateReader any = data.Child("or"), all = data.Child("and");
  const TemplateReader& root = any ? any : all ? all : data;
  root_ = std::make_unique<BattleAndOrOperator>(GetEntity(), this,
                                                any ? BattleAndOrOperator::kOr : BattleAndOrOperator::kAnd);
  root_->Prepare(root);
  root_->SetNotCondition(root.Flag("not_condition"));
}

void BattleTriggerComp::Update(float dt) {
  timeSinceFired_ += dt;
  root_->Update(dt);
  const bool holds = root_->Satisfied();
  // Comes before the actions, as these can lead back into this Update.
  root_->SatisfiedClear();
  if (holds) NotifyConditionSatisfied();
}

void BattleTriggerComp::NotifyConditionSatisfied() {
  if (!MayFire()) return;
  ++depth_;
  ++openFirings;
  for (const auto& action : actions_) action->DoAction();
  --openFirings;
  --depth_;
  // Set only after the actions; until then depth_ keeps a single-shot trigger from firing inside
  // itself.
  fired_ = true;
  timeSinceFired_ = 0;
}

// A repeated trigger with a cooldown of 2 is refused at 1.5 seconds and passes at 2. count_ starts
// again with each outermost firing, so one chain holds at most 1000 firings of a trigger, no more
// than 50 of them nested.
bool BattleTriggerComp::MayFire() {
  const bool isFired = fired_ || (depth_ > 0 && !repeated_);
  if (isFired && (!repeated_ || repeatedCoolTime_ > timeSinceFired_)) return false;
  if (openFirings == 0) ++firingRound;
  if (std::exchange(round_, firingRound) != firingRound) count_ = 0;
  return depth_ < kMaxDepth && ++count_ <= kMaxCount;
}

void BattleTriggerComp::Reset() {
  root_->Reset();
  // With fired_ off the cooldown is not asked, so timeSinceFired_ can stay as it is.
  fired_ = false;
}

void BattleTriggerList::Prepare(const TemplateReader& data) {
  for (const auto& element : data.Children("trigger")) {
    triggers_.push_back(std::make_unique<BattleTriggerComp>(GetEntity()));
    triggers_.back()->Prepare(element);
  }
}

void BattleTriggerList::Update(float dt) {
  for (const auto& trigger : triggers_) trigger->Update(dt);
}

const std::vector<std::unique_ptr<BattleTriggerComp>>& BattleEntity::GetTriggerComps() const {
  static const std::vector<std::unique_ptr<BattleTriggerComp>> none;
  const auto* list = static_cast<const BattleTriggerList*>(GetComponent(BattleComponent::kTriggers));
  return list ? list->GetTriggers() : none;
}

void BattleEntity::ResetTriggerAt(int index) {
  const auto& triggers = GetTriggerComps();
  if (index >= 0 && index < static_cast<int>(triggers.size())) triggers[index]->Reset();
}
