#pragma once

#include <vector>

class BattleEntity;

// A place in the tree of who made whom. Whoever ends leaves its children to its own maker.
class BattleEntityLink {
 public:
  explicit BattleEntityLink(BattleEntity* owner) : owner_(owner) {}
  BattleEntityLink(const BattleEntityLink&) = delete;
  BattleEntityLink& operator=(const BattleEntityLink&) = delete;
  ~BattleEntityLink();

  void SetParent(BattleEntityLink* parent);
  BattleEntity* GetRoot();  // an entity without a maker is its own

 private:
  BattleEntity* owner_;
  BattleEntityLink* parent_ = nullptr;
  std::vector<BattleEntityLink*> children_;
};
