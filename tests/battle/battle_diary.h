#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/battle_entity_event.h"
#include "game/battle/entity/battle_event_handler.h"

// Writes down what entities send, one line an event: "damaged 10".
class BattleDiary : public BattleEntityEventHandler {
 public:
  struct Line {
    int entityId;
    std::string text;
  };

  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  // What one entity sent since it was last asked for.
  std::vector<std::string> Take(int entityId);
  const std::vector<Line>& GetLines() const { return lines_; }

 private:
  std::vector<Line> lines_;
};

// The event in words, with its values.
std::string Describe(const BattleEntityEventData& event);
