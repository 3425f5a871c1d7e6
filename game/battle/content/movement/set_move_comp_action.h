#pragma once

#include <string>
#include <vector>

#include "game/battle/script/action.h"

// Switches the laws of motion below "move": on with those whose id is listed, off with the others.
class BattleSetMoveCompAction : public BattleBaseAction {
 public:
  using BattleBaseAction::BattleBaseAction;
  void Prepare(const TemplateReader& data) override;
  void DoAction() override;

 private:
  std::vector<std::string> ids_;
};
