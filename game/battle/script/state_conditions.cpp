/*
 * Judges a variable's existence and an entity's height or sideways movement: Prepare reads the
 * data, the position conditions note their starting point in Reset, and each Update writes
 * satisfied_ anew.
 */
#include "game/battle/script/state_conditions.h"

#include "game/battle/entity/battle_entity.h"

void BattleExistCondition::Prepare(const TemplateReader& data) {
  isKnownKind_ = data.Text("specify") == "variable";
  name_ = data.Text("name");
}

void BattleExistCondition::Update(float) {
  satisfied_ = isKnownKind_ && VariableStorageHelper::IsExist(name_, GetEntity()) == exists_;
}

void BattlePosYApproachCond::Prepare(const TemplateReader& data) {
  line_ = Vary(data.FromTop("pos_y_inv"), data.Length("pos_y_inv_var"));
  Reset();
}

void BattlePosYApproachCond::Reset() {
  // Only the starting side is remembered: from 500 towards a line at 300, y <= 300 satisfies.
  // Starting exactly on the line counts as reached.
  isUpward_ = line_ > GetEntity()->GetPositionY();
}

void BattlePosYApproachCond::Update(float) {
  const float y = GetEntity()->GetPositionY();
  satisfied_ = isUpward_ ? y >= line_ : y <= line_;
}

void BattleEntityXMoveCond::Reset() {
  x_ = GetEntity()->GetPositionX();
}

void BattleEntityXMoveCond::Update(float) {
  satisfied_ = GetEntity()->GetPositionX() != x_;
}
